// The members of classes and families, and the adults responsible for them.

import { isNiveau, type Niveau } from "../../core/catalogue/tables.ts";
import { sanitizeNumber, shortText } from "../request/sanitize.ts";
import { asRead, numbered } from "../rooms/shown-pupils.ts";
import type { ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import type { ClassStudent, TeacherClass } from "./class-table.ts";

export const isFamily = ({ type }: ReadonlyRow<TeacherClass>): boolean => type === "family";

export const pupilOf = ({ students }: ReadonlyRow<TeacherClass>, playerId: string): ClassStudent | undefined =>
  students.find((student) => student.playerId === playerId);

/** Classes are managed by their teacher, families by both parents. */
export const isManagedBy = ({ teacherId, type, parentIds }: ReadonlyRow<TeacherClass>, playerId: string): boolean =>
  teacherId === playerId || (type === "family" && Boolean(parentIds?.includes(playerId)));

export function managedClass(
  server: ServerContext,
  classId: string,
  adultId: string,
): ReadonlyRow<TeacherClass> | undefined {
  const entry = server.teacherClasses.peek(classId);
  return entry && isManagedBy(entry, adultId) ? entry : undefined;
}

export const findFamilyByParentId = ({ teacherClasses }: ServerContext, parentId: string): TeacherClass | undefined =>
  teacherClasses.find((entry) => isFamily(entry) && Boolean(entry.parentIds?.includes(parentId)));

/** What the children call this parent. `hasOwn`, because a player id may be "toString". */
export const labelOfParent = ({ parentLabels = {} }: ReadonlyRow<TeacherClass>, parentId: string): string =>
  (Object.hasOwn(parentLabels, parentId) && parentLabels[parentId]) || "Parent";

/** "" before the first synchronisation of the profile. */
export const firstName = (account: AccountEntry | undefined): string => shortText(account?._syncedProfile?.studentName);

/** The name under which the pupil plays; "" if he has chosen none. */
export const pseudoOf = (account: AccountEntry | undefined): string =>
  shortText(account?._syncedProfile?.onlinePseudo) ||
  (account && account.playerName !== "Joueur" ? String(account.playerName || "") : "");

/** The first name if it is known, otherwise the player name. For the adults responsible for the pupil. */
export const pupilName = (account: AccountEntry | undefined, fallback = ""): string =>
  String(firstName(account) || pseudoOf(account) || fallback || account?.playerName || "Inconnu");

/** The names shown to the teacher, by player id. If two pupils share a first name, their player names are added. */
export function pupilNames(
  { rankings }: ServerContext,
  { students }: ReadonlyRow<TeacherClass>,
): ReadonlyMap<string, string> {
  const pupils = students.map(({ playerId, playerName }) => {
    const account = rankings.peek(playerId);
    return { playerId, name: pupilName(account, playerName), pseudo: pseudoOf(account) };
  });
  const read = pupils.map(({ name }) => asRead(name));
  const isShared = (name: string) => read.indexOf(name) !== read.lastIndexOf(name);
  const names = new Map(
    pupils.map(({ playerId, name, pseudo }, i) => [
      playerId,
      pseudo && asRead(pseudo) !== read[i] && isShared(read[i]!) ? `${name} (${pseudo})` : name,
    ]),
  );
  return new Map([...names, ...numbered(names)]);
}

/** The selected school level, or else the level of the last game; "" before the first synchronisation. */
export const schoolLevelOf = ({ _syncedProfile }: Partial<AccountEntry> = {}): Niveau | "" =>
  [_syncedProfile?.["defaultLevel"], _syncedProfile?.classe].find(isNiveau) ?? "";

/** A pupil in the list of his class or family. `playerName` is his name from `pupilNames`. */
export function pupilView({ rankings, soloRankings }: ServerContext, student: ClassStudent, playerName: string) {
  const { playerId, addedAt, recoveryHelpAllowed } = student;
  const account = rankings.peek(playerId);
  const solo = soloRankings.peek(playerId);
  const { level, xp } = account?._syncedProfile ?? {};
  return {
    playerId,
    addedAt,
    playerName,
    canHelpRecovery: recoveryHelpAllowed !== false,
    level: sanitizeNumber(level) || 1,
    xp: sanitizeNumber(xp),
    schoolLevel: schoolLevelOf(account),
    lastPlayedDate: lastGameOf(account, solo),
    gamesPlayed: gamesOf(account, solo),
  };
}

/** The date of the last game. `lastPlayedAt` of an account also changes with a synchronisation, so it is not used. */
function lastGameOf(account?: Partial<AccountEntry>, solo?: { lastPlayedAt: string }): string {
  const { lastPlayedDate: day } = account?._syncedProfile ?? {};
  // Noon UTC is on the same calendar day in nearly every time zone.
  const synced = typeof day === "string" && day ? `${day.slice(0, 10)}T12:00:00.000Z` : "";
  const ranked = solo?.lastPlayedAt ?? "";
  return ranked.slice(0, 10) >= synced.slice(0, 10) ? ranked : synced;
}

/** The number of all games played. Without synchronised progress, only duels and ranked solo games are known. */
export const gamesOf = (account?: Partial<AccountEntry>, solo?: { gamesPlayed: number }): number =>
  Math.max(
    Number(account?._syncedProfile?.totalParties) || 0,
    (solo?.gamesPlayed || 0) + (account?.wins || 0) + (account?.losses || 0),
  );
