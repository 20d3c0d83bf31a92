// Who belongs to a class or a family, and who looks after it.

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

/** Its teacher; of a family, both parents. */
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

/** What his children call him. A player may be named "toString". */
export const labelOfParent = ({ parentLabels = {} }: ReadonlyRow<TeacherClass>, parentId: string): string =>
  (Object.hasOwn(parentLabels, parentId) && parentLabels[parentId]) || "Parent";

/** Empty before his profile has come. */
export const firstName = (account: AccountEntry | undefined): string => shortText(account?._syncedProfile?.studentName);

/** Under which he plays; "" when he has chosen none. */
export const pseudoOf = (account: AccountEntry | undefined): string =>
  shortText(account?._syncedProfile?.onlinePseudo) ||
  (account && account.playerName !== "Joueur" ? String(account.playerName || "") : "");

/** Adults know a pupil by his first name, others by the name under which he plays. */
export const pupilName = (account: AccountEntry | undefined, fallback = ""): string =>
  String(firstName(account) || pseudoOf(account) || fallback || account?.playerName || "Inconnu");

/** By the pupils' ids, as their teacher reads them: where some share a first name, the name under which each plays stands beside it. */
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

/** What he has chosen, else what he last played; "" before his profile has come. */
export const schoolLevelOf = ({ _syncedProfile }: Partial<AccountEntry> = {}): Niveau | "" =>
  [_syncedProfile?.["defaultLevel"], _syncedProfile?.classe].find(isNiveau) ?? "";

/** How a pupil stands in the list of his class or family. */
export function pupilView({ rankings, soloRankings }: ServerContext, student: ClassStudent) {
  const { playerId, playerName, addedAt, recoveryHelpAllowed } = student;
  const account = rankings.peek(playerId);
  const solo = soloRankings.peek(playerId);
  const { level, xp } = account?._syncedProfile ?? {};
  return {
    playerId,
    addedAt,
    playerName: pupilName(account, playerName),
    canHelpRecovery: recoveryHelpAllowed !== false,
    level: sanitizeNumber(level) || 1,
    xp: sanitizeNumber(xp),
    schoolLevel: schoolLevelOf(account),
    lastPlayedDate: lastGameOf(account, solo),
    gamesPlayed: gamesOf(account, solo),
  };
}

/** `lastPlayedAt` of an account moves with every synchronisation, also of somebody who has only looked in. */
function lastGameOf(account?: Partial<AccountEntry>, solo?: { lastPlayedAt: string }): string {
  const { lastPlayedDate: day } = account?._syncedProfile ?? {};
  // At noon it is that day everywhere.
  const synced = typeof day === "string" && day ? `${day.slice(0, 10)}T12:00:00.000Z` : "";
  const ranked = solo?.lastPlayedAt ?? "";
  return ranked.slice(0, 10) >= synced.slice(0, 10) ? ranked : synced;
}

/** All that he has played; of who brings no progress, at least his duels and the solo games that were ranked. */
export const gamesOf = (account?: Partial<AccountEntry>, solo?: { gamesPlayed: number }): number =>
  Math.max(
    Number(account?._syncedProfile?.totalParties) || 0,
    (solo?.gamesPlayed || 0) + (account?.wins || 0) + (account?.losses || 0),
  );
