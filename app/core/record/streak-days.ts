// What stands of a streak on a day. It is counted from the days that were played, because the last game may have been
// played under a wrong clock, and the days of another device arrive later.
import { DAY_MS } from "../durations.ts";
import { collectionCounter, isProgressDateKey, listOf, textOf, type UnknownRecord } from "./record-shapes.ts";

/** Whole days between two day keys, which both count as midnight in universal time: no change of the clocks makes a day
 * longer. Not a number where one of them is no day. */
export const daysBetween = (from: string, to: string): number =>
  Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS);

const dayAfter = (day: string, days = 1): string =>
  new Date(Date.parse(day) + days * DAY_MS).toISOString().slice(0, 10);

/** As long as a clock may be wrong before the streak is over. Nobody can tell on which days he played meanwhile. */
const WRONG_CLOCK_DAYS = 7;

/** The streak of each day, as its games have noted it. */
export type NotedStreaks = ReadonlyMap<string, number>;

interface Standing {
  streak: number;
  /** Days without a game since the last one that was played; below 0 on that day itself. */
  missed: number;
}

/** Undefined before the first game. */
export function standingOn(
  stats: Readonly<UnknownRecord>,
  day: string,
  noted: NotedStreaks = new Map(),
): Standing | undefined {
  const streak = collectionCounter(stats.streakDays);
  const last = textOf(stats.lastPlayedDate);
  const days = new Set([...listOf(stats.activityDays), last].filter(isProgressDateKey));
  // It may be tomorrow already where he has played.
  const latest = [...days]
    .filter((played) => played <= dayAfter(day))
    .sort()
    .at(-1);
  if (!latest) return last ? { streak, missed: -1 } : undefined;
  const missed = daysBetween(latest, day) - 1;
  if (Math.abs(daysBetween(last, latest)) <= 1) return { streak, missed };
  return {
    streak: Math.max(streak, streakAt(latest, days, noted)),
    missed: missed > WRONG_CLOCK_DAYS ? missed : Math.min(missed, 0),
  };
}

/**
 * How long the streak was on a day: the days in a row add up to what was noted before them. Where a device began anew, it
 * had not heard of the days before. Any other leap was noted under a clock that was behind.
 */
export function streakAt(latest: string, days: ReadonlySet<unknown>, noted: NotedStreaks): number {
  let streak = 0;
  let since = 0;
  let isBeginning = true;
  for (let day = latest; isProgressDateKey(day) && days.has(day); day = dayAfter(day, -1)) {
    const note = noted.get(day);
    const sum = (note ?? 1) + since++;
    if (isBeginning || sum <= streak + 1) streak = Math.max(streak, sum);
    if (note !== undefined) isBeginning = note <= 1;
  }
  return streak;
}

/** None from the day on which no game can continue it any more. */
export function streakOn(stats: Readonly<UnknownRecord>, day: string): number {
  const { streak, missed } = standingOn(stats, day) ?? { streak: 0, missed: 0 };
  return missed > (collectionCounter(stats.streakFreezes) > 0 ? 1 : 0) ? 0 : streak;
}
