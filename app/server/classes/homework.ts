// Who has to do a homework, and who may read it.
import { shownText } from "../request/sanitize.ts";
import type { ServerContext } from "../server-context.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { findFamilyByParentId, managedClass } from "./class-members.ts";
import type { ClassStudent } from "./class-table.ts";
import type { Homework } from "./homework-table.ts";

const MAX_NAME = 40;

/** Adults read it beside the pupil's work. "" stands for one that nobody should read. */
export const sentPupilName = (value: unknown): string => shownText(value, "", MAX_NAME);

/** `now`: an ISO time, like the deadline. At its last millisecond the homework is still open. */
export const isExpired = ({ deadline }: ReadonlyRow<Homework>, now: string): boolean => deadline < now;

export const isMeantFor = ({ targetStudents }: ReadonlyRow<Homework>, playerId: string): boolean =>
  !targetStudents?.length || targetStudents.includes(playerId);

/** Homework and requests of a class that is gone: no screen shows them any more. True: there were some. */
export function dropStrayHomework({ teacherClasses, homeworks, homeworkRequests }: ServerContext): boolean {
  let isAnyGone = false;
  for (const table of [homeworks, homeworkRequests])
    for (const [id, { classId }] of table) if (!teacherClasses.has(classId)) isAnyGone = table.delete(id);
  return isAnyGone;
}

/** Those of today's class whom this adult still follows: a parent who has left reads no more of the children. */
export const recipientsFor = (
  server: ServerContext,
  homework: ReadonlyRow<Homework>,
  adultId: string,
): ClassStudent[] =>
  (managedClass(server, homework.classId, adultId)?.students ?? []).filter(({ playerId }) =>
    isMeantFor(homework, playerId),
  );

/** Whoever has set it; in a family, both parents. */
export function homeworkReader(server: ServerContext, adultId: string): (homework: ReadonlyRow<Homework>) => boolean {
  const family = findFamilyByParentId(server, adultId);
  return ({ teacherId, classId }) => teacherId === adultId || classId === family?.id;
}
