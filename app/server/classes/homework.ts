// Who has to do a homework, and who may read it.
import { shownText } from "../request/sanitize.ts";
import type { ServerContext } from "../server-context.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { findFamilyByParentId, managedClass } from "./class-members.ts";
import type { ClassStudent } from "./class-table.ts";
import type { Homework } from "./homework-table.ts";

const MAX_NAME = 40;

/** The pupil's name as adults read it. "" if it is not fit to be shown. */
export const sentPupilName = (value: unknown): string => shownText(value, "", MAX_NAME);

/** `now` and `deadline` are ISO times. At the exact time of the deadline, the homework is still open. */
export const isExpired = ({ deadline }: ReadonlyRow<Homework>, now: string): boolean => deadline < now;

export const isMeantFor = ({ targetStudents }: ReadonlyRow<Homework>, playerId: string): boolean =>
  !targetStudents?.length || targetStudents.includes(playerId);

/** Deletes homework and requests of deleted classes, which no screen shows any more. True if there were some. */
export function dropStrayHomework({ teacherClasses, homeworks, homeworkRequests }: ServerContext): boolean {
  let isAnyGone = false;
  for (const table of [homeworks, homeworkRequests])
    for (const [id, { classId }] of table) if (!teacherClasses.has(classId)) isAnyGone = table.delete(id);
  return isAnyGone;
}

/** The pupils of this homework for whom the adult is still responsible: a parent who has left the family sees none. */
export const recipientsFor = (
  server: ServerContext,
  homework: ReadonlyRow<Homework>,
  adultId: string,
): ClassStudent[] =>
  (managedClass(server, homework.classId, adultId)?.students ?? []).filter(({ playerId }) =>
    isMeantFor(homework, playerId),
  );

/** Homework may be read by the adult who set it, and in a family by both parents. */
export function homeworkReader(server: ServerContext, adultId: string): (homework: ReadonlyRow<Homework>) => boolean {
  const family = findFamilyByParentId(server, adultId);
  return ({ teacherId, classId }) => teacherId === adultId || classId === family?.id;
}
