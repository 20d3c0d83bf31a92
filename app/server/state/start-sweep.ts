// Deletes outdated stored data when the server starts.
import { dropStrayHomework } from "../classes/homework.ts";
import { getDayKey, getWeekStart } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import type { ReadonlyRow, StoredTable } from "./stored-table.ts";
import { mayEnd } from "./trusted-clock.ts";

/** Homework whose class no longer exists, and the ratings of weeks and days that are over. */
export function sweepAtStart(server: ServerContext): void {
  const { weeklyScores, dailyScores, now } = server;
  const [week, day] = [getWeekStart(now()), getDayKey(now())];
  let isChanged = dropStrayHomework(server);
  const sweep = <Row>(table: StoredTable<Row>, isOver: (row: ReadonlyRow<Row>) => boolean) => {
    for (const [key, row] of table) if (isOver(row)) isChanged = table.delete(key);
  };
  if (mayEnd(server)) {
    sweep(weeklyScores, (entry) => entry?.weekStart !== week);
    sweep(dailyScores, (entry) => entry?.dayStart !== day);
  }
  if (isChanged) markRankingsDirty(server);
}
