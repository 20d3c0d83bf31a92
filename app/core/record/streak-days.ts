// The length of a streak on a given day. It is calculated from the days on which the player played, because the last game may
// have been played with a wrong clock, and days from other devices may arrive later.
import { DAY_MS } from "../durations.ts";
import { collectionCounter, isProgressDateKey, listOf, textOf, type UnknownRecord } from "./record-shapes.ts";

/**
 * The number of days between two day keys. Both are read as midnight UTC, so that changes between summer and winter time do not
 * matter. NaN if one of them is invalid.
 */
export const daysBetween = (from: string, to: string): number =>
  Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS);

const dayAfter = (day: string, days = 1): string =>
  new Date(Date.parse(day) + days * DAY_MS).toISOString().slice(0, 10);

/**
 * How many days a device's clock may have been wrong without ending the streak. It is unknown on which of these days the player
 * really played.
 */
const WRONG_CLOCK_DAYS = 7;

/** The streak that the games of each day have recorded. */
export type NotedStreaks = ReadonlyMap<string, number>;

interface Standing {
  streak: number;
  /** The number of days without a game since the last game; negative on the day of the last game. */
  missed: number;
}

/** Returns undefined before the first game. */
export function standingOn(
  stats: Readonly<UnknownRecord>,
  day: string,
  noted: NotedStreaks = new Map(),
): Standing | undefined {
  const streak = collectionCounter(stats.streakDays);
  const last = textOf(stats.lastPlayedDate);
  const days = new Set([...listOf(stats.activityDays), last].filter(isProgressDateKey));
  // In the time zone of the last game it may already be tomorrow.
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
 * The streak on a day: consecutive days are added to the streak recorded before them. A device that started without a record
 * did not know the earlier days. Any other jump was recorded with a clock that was behind.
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

/** Returns 0 from the day on which a game can no longer continue the streak. */
export function streakOn(stats: Readonly<UnknownRecord>, day: string): number {
  const { streak, missed } = standingOn(stats, day) ?? { streak: 0, missed: 0 };
  return missed > (collectionCounter(stats.streakFreezes) > 0 ? 1 : 0) ? 0 : streak;
}
