// Children set clocks forward, and old computers forget the year. So nothing goes by its age while the clock stands more than
// a month away from where it stood last, be it that the server ran or was off: only when it has run like that for some days.
// A clock that is set right again is trusted at once.
import { DAY_MS } from "../../core/durations.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";

const MONTH = 31;

const dayOf = (time: number): number => Math.floor(time / DAY_MS);
const isNear = (a: number, b: number): boolean => Math.abs(a - b) <= MONTH;

/** On how many days the server has run since the clock jumped. Infinite: it has not. */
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

/** Whether people who have been away for long may be forgotten. */
export const mayPurge = (server: ServerContext): boolean => daysSinceJump(server) > DAYS_TO_PURGE;

/** Whether what has had its time may end: a week's scores, a lesson. After the holidays that waits for the second day. */
export const mayEnd = (server: ServerContext): boolean => daysSinceJump(server) > 1;
