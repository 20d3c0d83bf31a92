// The clock of a computer may be wrong, because children change it or an old computer forgets the date. So no data expires
// while the clock is more than a month away from the last trusted day, whether the server was running in between or not. A
// clock that keeps the new date is trusted after the server has run on several days; a corrected clock is trusted at once.
import { DAY_MS } from "../../core/durations.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";

const MONTH = 31;

const dayOf = (time: number): number => Math.floor(time / DAY_MS);
const isNear = (a: number, b: number): boolean => Math.abs(a - b) <= MONTH;

/** The number of days on which the server has run since the clock jumped; infinite while the clock is trusted. */
function daysSinceJump(server: ServerContext): number {
  const { clock, now } = server;
  const today = dayOf(now());
  if (today === clock.day) return Number.POSITIVE_INFINITY;
  clock.day ||= today;
  if (isNear(today, clock.day)) {
    Object.assign(clock, { day: today, dayInDoubt: 0, daysInDoubt: 0 });
    markRankingsDirty(server);
    return Number.POSITIVE_INFINITY;
  }
  if (today !== clock.dayInDoubt) {
    clock.daysInDoubt = isNear(today, clock.dayInDoubt) ? clock.daysInDoubt + 1 : 1;
    clock.dayInDoubt = today;
    markRankingsDirty(server);
  }
  if (clock.daysInDoubt > DAYS_TO_PURGE) clock.day = today;
  return clock.daysInDoubt;
}

const DAYS_TO_PURGE = 7;

/** Whether players who have been away for years may be deleted. */
export const mayPurge = (server: ServerContext): boolean => daysSinceJump(server) > DAYS_TO_PURGE;

/** Whether a week of scores or a lesson may expire. After long holidays, this is the case from the second day on. */
export const mayEnd = (server: ServerContext): boolean => daysSinceJump(server) > 1;
