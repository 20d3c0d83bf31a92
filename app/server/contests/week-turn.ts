// The weekly restart of contests.
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { getWeekKey } from "../week-keys.ts";

/** Called with every request. In a new week `end` archives the scores of the old one, whose key is "" the first time. */
export function turnWeek(server: ServerContext, contest: { week: string }, end: (week: string) => void): void {
  const week = getWeekKey(server.now());
  if (contest.week === week) return;
  end(contest.week);
  contest.week = week;
  markRankingsDirty(server);
}
