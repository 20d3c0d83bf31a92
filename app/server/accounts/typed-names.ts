// Names that come with a synchronisation, and what others read instead of those that are not for them: first and last names
// that pages once registered as the name for everybody, and what no page would have taken.
import { isUnfitForOthers, validatePlayerName } from "../../rules/player-names.ts";
import { isPseudoAvailable } from "../request/abuse-guards.ts";
import type { ServerContext } from "../server-context.ts";
import type { AccountEntry, SyncedProfile } from "../state/account-records.ts";
import { hasAccountCredentials } from "./accounts.ts";
import { normalizePseudo } from "./player-names.ts";

const NOBODY = "Joueur";

const isTyped = ({ studentName, onlinePseudo }: SyncedProfile, name: string): boolean => {
  const given = normalizePseudo(name);
  return given !== "" && given === normalizePseudo(studentName) && given !== normalizePseudo(onlinePseudo);
};

/** The name as others may read it. */
export function nameForOthers(profile: SyncedProfile = {}, name: string): string {
  if (!isTyped(profile, name) && !isUnfitForOthers(name)) return name;
  const pseudo = typeof profile.onlinePseudo === "string" ? profile.onlinePseudo.trim() : "";
  return pseudo && !isUnfitForOthers(pseudo) ? pseudo : NOBODY;
}

/**
 * The name that the account gets with a synchronisation. One that would be refused in a field, or that somebody else has, costs
 * nobody his progress: he keeps the name that he had.
 */
export function syncedName(
  server: ServerContext,
  playerId: string,
  known: AccountEntry | undefined,
  sent: string,
): string {
  const kept = known?.playerName || NOBODY;
  const name = normalizePseudo(sent);
  if (!name || name === normalizePseudo(kept)) return sent;
  // His device asks with every synchronisation, and whose a name is takes a look at everybody.
  if (name === normalizePseudo(known?._syncedProfile?.onlinePseudo)) return kept;
  return validatePlayerName(sent).ok && isPseudoAvailable(server, sent, playerId) ? sent : kept;
}

/** Why others read another name than the one that he has chosen; "" when they read that one. */
export function nameRefusal(shown: string, chosen: string): string {
  const name = normalizePseudo(chosen);
  if (!name || name === normalizePseudo(NOBODY) || name === normalizePseudo(shown)) return "";
  const check = validatePlayerName(chosen);
  return check.ok ? "Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre." : check.error;
}

/** Such an account has no other name yet, and the one it has may be the typed one. */
const neverCameBack = (entry: AccountEntry) =>
  hasAccountCredentials(entry) && !entry._syncedProfile && !entry.wins && !entry.losses;

/** Takes the typed names out of everything that rankings show. True when there were some. */
export function hideTypedNames(server: ServerContext): boolean {
  const { rankings, weeklyScores, dailyScores, soloRankings, ascensionRankings, leagueData } = server;
  let changed = false;
  // A damaged row may be nothing at all, and its name a number: neither keeps the server from starting.
  const hide = (row: { playerName: string } | null, name: string): boolean => {
    if (!row || row.playerName === name) return false;
    row.playerName = name;
    changed = true;
    return true;
  };
  const hideAs = (playerId: string, row: { playerName: string } | null) =>
    hide(row, nameForOthers(rankings.peek(playerId)?._syncedProfile, String(row?.playerName ?? "")));
  for (const table of [weeklyScores, dailyScores, soloRankings, ascensionRankings])
    table.changeEach((row: { playerName: string }, playerId) => hideAs(playerId, row));
  leagueData.leagues.changeEach(({ players }) =>
    [...(players ?? [])].map(([playerId, member]) => hideAs(playerId, member)).includes(true),
  );
  rankings.changeEach((entry, playerId) => (neverCameBack(entry) ? hide(entry, NOBODY) : hideAs(playerId, entry)));
  return changed;
}
