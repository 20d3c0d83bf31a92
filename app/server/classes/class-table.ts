/*
 * Keeps classes and families in one stored table, as entries of the same shape keyed by id. Each
 * entry loses its secrets both when it is written and when it is read. When players leave, the
 * table decides for each entry whether it stays as it is, changes or goes, and leaveClass does the
 * actual removal.
 */
import { associationWithoutSecrets } from "../accounts/association-secrets.ts";
import { type Departure, removeWhere } from "../state/departures.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface ClassStudent {
  playerId: string;
  playerName: string;
  addedAt: string;
  /** In families, the parent who added the child. */
  addedBy?: string;
  recoveryHelpAllowed?: boolean;
}

/** A teacher's class, or a family when `type` is "family". */
export interface TeacherClass {
  id: string;
  type?: "family";
  /**
   * In a family, the parent who owns it. This passes to another parent when the owner leaves.
   */
  teacherId: string;
  /**
   * In order of joining, which decides who inherits the family.
   */
  parentIds?: string[];
  parentLabels?: Record<string, string>;
  className: string;
  niveau: string;
  students: ClassStudent[];
  inviteCode?: string;
  createdAt: string;
}

/**
 * Builds new objects and leaves the given entry as it is. An entry without a list of students gets
 * an empty one.
 */
const teacherClassWithoutSecrets = (value: TeacherClass): TeacherClass => ({
  ...associationWithoutSecrets(value),
  students: (value.students ?? []).map(associationWithoutSecrets),
});

/** Removes the players. False when the class has no teacher or parent left and must be deleted. */
export function leaveClass(entry: TeacherClass, { playerIds }: Pick<Departure, "playerIds">): boolean {
  removeWhere(entry.students, (student) => playerIds.has(student?.playerId));
  const isOwnerGone = playerIds.has(entry.teacherId);
  // A class has a single teacher and no heir, so it ends with him.
  if (entry.type !== "family") return !isOwnerGone;
  // If only children left, the parents need no update and the family stays.
  if (!removeWhere(entry.parentIds, (id) => playerIds.has(id)) && !isOwnerGone) return true;
  for (const playerId of playerIds) delete entry.parentLabels?.[playerId];
  const [heir] = entry.parentIds ?? [];
  // With parents ana and bob and owner ana, her leaving makes bob the owner. If bob leaves, ana
  // simply stays the owner.
  if (heir && isOwnerGone) entry.teacherId = heir;
  return heir !== undefined;
}

/**
 * Lets forget report "unchanged" for entries that none of the departing players belongs to.
 */
const isAnyOf = ({ playerIds }: Departure, { teacherId, parentIds, students }: TeacherClass) =>
  playerIds.has(teacherId) ||
  parentIds?.some((id) => playerIds.has(id)) ||
  students?.some((student) => playerIds.has(student?.playerId));

export const teacherClasses = section("teacherClasses", () =>
  createStoredTable<TeacherClass, [id: string, entry: TeacherClass]>({
    forget(entry, departure, id) {
      const { classIds } = departure;
      if (!classIds.has(id)) {
        if (!isAnyOf(departure, entry)) return false;
        if (leaveClass(entry, departure)) return true;
        // Adds the class to the departure itself, so that code which handles the same departure
        // later sees this class as gone too.
        classIds.add(id);
      }
      return "gone";
    },
    keyOf: ([id]) => id,
    write: (entry, id) => [id, teacherClassWithoutSecrets(entry)],
    read: ([, entry]) => teacherClassWithoutSecrets(entry),
  }),
);
