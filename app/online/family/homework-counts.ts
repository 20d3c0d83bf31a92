// Counts the family's homework for each child, and how much of it is done.

import type { Owner } from "../../core/record/owner.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { Family, TeacherHomework } from "../../rules/replies/class-replies.ts";
import { RoomClient } from "../client/room-client.ts";

export interface HomeworkCount {
  active: number;
  done: number;
}

/** Without an answer from the server the children are shown without homework. */
export async function countHomework(
  family: Family,
  { playerId, accountToken }: Owner,
): Promise<ReadonlyMap<string, HomeworkCount>> {
  const counts = new Map(family.students.map((child) => [child.playerId, { active: 0, done: 0 }]));
  const reply = await RoomClient.fetchTeacherHomeworks(ONLINE_SERVER_URL, playerId, accountToken).catch(() => null);
  const running = reply?.homeworks.filter(({ classId, isExpired }) => classId === family.id && !isExpired) ?? [];
  await Promise.all(
    running.map(async (homework) => {
      const doneBy = await whoHasDone(homework, playerId, accountToken);
      for (const [childId, count] of counts)
        if (!homework.targetStudents.length || homework.targetStudents.includes(childId))
          count[doneBy(childId) ? "done" : "active"]++;
    }),
  );
  return counts;
}

/** The list only contains numbers. The names are requested when some but not all children have finished. */
async function whoHasDone(
  { id, completedCount, studentCount }: TeacherHomework,
  playerId: string,
  accountToken: string,
): Promise<(childId: string) => boolean> {
  if (completedCount === 0 || completedCount >= studentCount) return () => completedCount > 0;
  const reply = await RoomClient.fetchHomeworkResults(ONLINE_SERVER_URL, playerId, accountToken, id).catch(() => null);
  const done = new Set(reply?.students.filter(({ completed }) => completed).map((child) => child.playerId));
  return (childId) => done.has(childId);
}
