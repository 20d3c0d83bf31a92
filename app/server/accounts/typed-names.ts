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
  chosen: string,
): string {
  const kept = known?.playerName || NOBODY;
  const name = normalizePseudo(chosen);
  if (!name || name === normalizePseudo(kept)) return chosen;
  return validatePlayerName(chosen).ok && isPseudoAvailable(server, chosen, playerId) ? chosen : kept;
}

/**
 * Whether the name among all this is an older one than the account's. A page sends its name when it was typed since it last heard
 * of the account. Older ones, and those that come for the first time, send all they hold: they hear first what another device says.
 */
export const bringsOldName = (
  { _devices: devices }: Partial<AccountEntry>,
  deviceHash: string,
  sent: object,
): boolean =>
  Object.hasOwn(sent, "rgpdConsentDate") &&
  devices?.find(({ tokenHash }) => tokenHash === deviceHash)?.hasOldName === true;

/** After the device has heard the name of the account. */
export function noteHeardName({ _devices: devices = [] }: AccountEntry, deviceHash: string, isNew: boolean): void {
  for (const device of devices)
    if (device.tokenHash === deviceHash) delete device.hasOldName;
    else if (isNew) device.hasOldName = true;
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
