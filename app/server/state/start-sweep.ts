// What a start finds in the stored state and nobody can use any more.
import { dropStrayHomework } from "../classes/homework.ts";
import { getDayKey, getWeekStart } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { StoredTable } from "./stored-table.ts";
import { mayEnd } from "./trusted-clock.ts";

/** Homework that earlier versions left behind with its class, and the ratings of ended weeks and days. */
export function sweepAtStart(server: ServerContext): void {
  const { weeklyScores, dailyScores, now } = server;
  const [week, day] = [getWeekStart(now()), getDayKey(now())];
  let isChanged = dropStrayHomework(server);
  const sweep = <Row>(table: StoredTable<Row>, isOver: (row: Readonly<Row>) => boolean) => {
    for (const [key, row] of table) if (isOver(row)) isChanged = table.delete(key);
  };
  if (mayEnd(server)) {
    sweep(weeklyScores, (entry) => entry?.weekStart !== week);
    sweep(dailyScores, (entry) => entry?.dayStart !== day);
  }
  if (isChanged) markRankingsDirty(server);
}
