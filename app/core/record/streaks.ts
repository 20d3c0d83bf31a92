// Streaks: consecutive days with at least one game, in local time. A freeze replaces one missed day.
import { toLocalDateString } from "./ids-dates.ts";
import {
  collectionCounter,
  isProgressDateKey,
  listOf,
  mergeStreakFreezeClaims,
  numberOf,
  sectionOf,
  type UnknownRecord,
} from "./record-shapes.ts";
import type { GameRecord } from "./saved-data-types.ts";
import { type NotedStreaks, standingOn, streakOn } from "./streak-days.ts";

const MAX_FREEZES = 3;
const DAYS_PER_FREEZE = 7;
const ACTIVITY_DAYS_KEPT = 90;

/** Repairs the number of freezes and the list of days on which one was earned, and returns these days. */
export function normalizeStreakFreezeClaims(record: UnknownRecord): Set<string> {
  const stats = sectionOf(record, "stats");
  const streak = collectionCounter(stats.streakDays);
  // A record without a list of claims may have paid the freeze for its last milestone already.
  const paidBefore = !Array.isArray(stats.streakFreezeClaims) && streak > 0 && streak % DAYS_PER_FREEZE === 0;
  const claims = mergeStreakFreezeClaims(stats.streakFreezeClaims, paidBefore ? [stats.lastPlayedDate] : []);
  stats.streakFreezeClaims = claims;
  stats.streakFreezes = Math.min(collectionCounter(stats.streakFreezes), MAX_FREEZES);
  return new Set(claims);
}

export const currentStreak = (stats: Readonly<UnknownRecord>): number => streakOn(stats, toLocalDateString(new Date()));

export function notedStreaks(games: readonly GameRecord[]): NotedStreaks {
  const noted = new Map<string, number>();
  for (const { date, streakDays } of games) {
    const day = toLocalDateString(date ?? "");
    noted.set(day, Math.max(noted.get(day) ?? 0, numberOf(streakDays)));
  }
  return noted;
}

/** Updates the streak for the game that is being saved. The game is not in the history yet. */
export function updateStreak(record: UnknownRecord, isoDate: string): void {
  const claims = normalizeStreakFreezeClaims(record);
  const stats = sectionOf(record, "stats");
  const today = toLocalDateString(isoDate);
  const before = collectionCounter(stats.streakDays);
  const standing = standingOn(stats, today, notedStreaks(listOf(record.historique) as GameRecord[]));
  let freezes = stats.streakFreezes as number;
  let streak = 1;
  if (standing && standing.missed < 0) streak = Math.max(standing.streak, 1);
  else if (standing && standing.missed <= (freezes > 0 ? 1 : 0)) {
    freezes -= standing.missed;
    streak = standing.streak + 1;
  }

  if (streak > before && streak % DAYS_PER_FREEZE === 0 && !claims.has(today)) {
    stats.streakFreezeClaims = mergeStreakFreezeClaims([...claims, today]);
    freezes = Math.min(freezes + 1, MAX_FREEZES);
  }

  stats.streakDays = streak;
  stats.streakFreezes = freezes;
  stats.lastPlayedDate = today;
  stats.bestStreak = Math.max(collectionCounter(stats.bestStreak), streak);
  // The limit is a number of days, not an age, because with a wrong clock all other days would be too old.
  stats.activityDays = [...new Set([...listOf(stats.activityDays), today])]
    .filter(isProgressDateKey)
    .sort()
    .slice(-ACTIVITY_DAYS_KEPT);
}
