// Contests begin anew every week.
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { getWeekKey } from "../week-keys.ts";

/** At the first request of a new week. `end` archives the scores of the old one, whose key is empty at the very first. */
export function turnWeek(server: ServerContext, contest: { week: string }, end: (week: string) => void): void {
  const week = getWeekKey(server.now());
  if (contest.week === week) return;
  end(contest.week);
  contest.week = week;
  markRankingsDirty(server);
}
