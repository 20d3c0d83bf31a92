// First and last names that pages once registered as the name for everybody. They stay with the player's own adults.
import type { ServerContext } from "../server-context.ts";
import type { AccountEntry, SyncedProfile } from "../state/account-records.ts";
import { hasAccountCredentials } from "./accounts.ts";
import { normalizePseudo } from "./player-names.ts";

const NOBODY = "Joueur";

/** The name as others may read it. */
export function nameForOthers(profile: SyncedProfile | undefined, name: string): string {
  const { studentName, onlinePseudo } = profile ?? {};
  const given = normalizePseudo(name);
  if (!given || given !== normalizePseudo(studentName) || given === normalizePseudo(onlinePseudo)) return name;
  return typeof onlinePseudo === "string" && onlinePseudo.trim() ? onlinePseudo.trim() : NOBODY;
}

/** Such an account has no other name yet, and the one it has may be the typed one. */
const neverCameBack = (entry: AccountEntry) =>
  hasAccountCredentials(entry) && !entry._syncedProfile && !entry.wins && !entry.losses;

/** Takes the typed names out of everything that rankings show. True when there were some. */
export function hideTypedNames(server: ServerContext): boolean {
  const { rankings, weeklyScores, dailyScores, soloRankings, ascensionRankings, leagueData } = server;
  let changed = false;
  // A damaged row may be nothing at all.
  const hide = (row: { playerName: string } | null, name: string): boolean => {
    if (!row || row.playerName === name) return false;
    row.playerName = name;
    changed = true;
    return true;
  };
  const hideAs = (playerId: string, row: { playerName: string } | null) =>
    hide(row, nameForOthers(rankings.peek(playerId)?._syncedProfile, row?.playerName ?? ""));
  for (const table of [weeklyScores, dailyScores, soloRankings, ascensionRankings])
    table.changeEach((row: { playerName: string }, playerId) => hideAs(playerId, row));
  leagueData.leagues.changeEach(({ players }) =>
    [...(players ?? [])].map(([playerId, member]) => hideAs(playerId, member)).includes(true),
  );
  rankings.changeEach((entry, playerId) => (neverCameBack(entry) ? hide(entry, NOBODY) : hideAs(playerId, entry)));
  return changed;
}
