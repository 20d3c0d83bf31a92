// Earlier versions let the weeks of contests begin on Sunday and end with the year. What they have stored goes on in
// the weeks of today.
import { DAY_MS } from "../../core/durations.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { getWeekKey } from "../week-keys.ts";

/** Week 01 holds 1 January. */
function sundayWeekOf(now: number): string {
  const year = new Date(now).getFullYear();
  const newYear = new Date(year, 0, 1);
  const days = Math.floor((now - newYear.getTime()) / DAY_MS);
  return `${year}-W${String(Math.ceil((days + newYear.getDay() + 1) / 7)).padStart(2, "0")}`;
}

/** The week of today that holds most of it. What is running goes on, also on a Sunday. */
export function fromSundayWeek(key: string, now: number): string {
  const [year, week] = String(key).split("-W").map(Number) as [number, number];
  if (!week) return key;
  if (key === sundayWeekOf(now)) return getWeekKey(now);
  const sunday = 1 - new Date(year, 0, 1).getDay() + 7 * (week - 1);
  return getWeekKey(new Date(year, 0, sunday + 3).getTime());
}

export function leaveSundayWeeks(server: ServerContext): void {
  const { clock, schoolWarData, classBattleData, ascensionRankings, now } = server;
  if (clock.weeksBegin === "monday") return;
  clock.weeksBegin = "monday";
  const time = now();
  const rename = <Week extends { week: string }>(named: Week): Week =>
    Object.assign(named, { week: fromSundayWeek(named.week, time) });
  for (const data of [schoolWarData, classBattleData]) rename(data);
  schoolWarData.history = schoolWarData.history.map(rename);
  classBattleData.battles.changeEach(({ history }) => history.map(rename).length > 0);
  ascensionRankings.changeEach((entry) => {
    if (entry) entry.weekStart = fromSundayWeek(entry.weekStart, time);
    return true;
  });
  markRankingsDirty(server);
}
