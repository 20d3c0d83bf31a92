// What a start finds in the stored state and nobody can use any more.
import { getDayKey, getWeekStart } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { mayEnd } from "./trusted-clock.ts";

/** Homework of classes that are gone, which earlier versions left behind, and the ratings of ended weeks and days. */
export function sweepAtStart(server: ServerContext): void {
  const { teacherClasses, homeworks, homeworkRequests, weeklyScores, dailyScores, now } = server;
  const isStray = ({ classId }: { classId: string }) => !teacherClasses.has(classId);
  const [week, day] = [getWeekStart(now()), getDayKey(now())];
  let isChanged = false;
  const sweep = <Row>(table: Map<string, Row>, isOver: (row: Row) => boolean) => {
    for (const [key, row] of table) if (isOver(row)) isChanged = table.delete(key);
  };
  sweep(homeworks, isStray);
  sweep(homeworkRequests, isStray);
  if (mayEnd(server)) {
    sweep(weeklyScores, (entry) => entry?.weekStart !== week);
    sweep(dailyScores, (entry) => entry?.dayStart !== day);
  }
  if (isChanged) markRankingsDirty(server);
}
