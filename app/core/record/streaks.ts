// Days in a row with at least one game, on the player's own calendar. A freeze bridges one missed day.
import { toLocalDateString } from "./ids-dates.ts";
import { collectionCounter, listOf, mergeStreakFreezeClaims, sectionOf, type UnknownRecord } from "./record-shapes.ts";
import { daysBetween, streakOn } from "./streak-days.ts";

const MAX_FREEZES = 3;
const DAYS_PER_FREEZE = 7;
const ACTIVITY_DAYS_KEPT = 90;

/** Repairs the stock of freezes and the days that paid one, and gives those days. */
export function normalizeStreakFreezeClaims(record: UnknownRecord): Set<string> {
  const stats = sectionOf(record, "stats");
  const streak = collectionCounter(stats.streakDays);
  // Records from before the claims were kept may have paid the freeze of their last milestone already.
  const paidBefore = !Array.isArray(stats.streakFreezeClaims) && streak > 0 && streak % DAYS_PER_FREEZE === 0;
  const claims = mergeStreakFreezeClaims(stats.streakFreezeClaims, paidBefore ? [stats.lastPlayedDate] : []);
  stats.streakFreezeClaims = claims;
  stats.streakFreezes = Math.min(collectionCounter(stats.streakFreezes), MAX_FREEZES);
  return new Set(claims);
}

export const currentStreak = (stats: Readonly<UnknownRecord>): number => streakOn(stats, toLocalDateString(new Date()));

/** Counts the game that is being saved. */
export function updateStreak(record: UnknownRecord, isoDate: string): void {
  const claims = normalizeStreakFreezeClaims(record);
  const stats = sectionOf(record, "stats");
  const today = toLocalDateString(isoDate);
  const previous = stats.lastPlayedDate ? String(stats.lastPlayedDate) : null;
  const before = collectionCounter(stats.streakDays);
  let freezes = stats.streakFreezes as number;
  let streak = before;

  if (previous === null) streak = 1;
  else if (previous === today) streak = Math.max(before, 1);
  else {
    const gap = daysBetween(previous, today);
    if (gap === 1) streak = before + 1;
    else if (gap === 2 && freezes > 0) {
      freezes -= 1;
      streak = before + 1;
    } else if (gap > 0) streak = 1;
  }

  if (streak > before && streak % DAYS_PER_FREEZE === 0 && !claims.has(today)) {
    stats.streakFreezeClaims = mergeStreakFreezeClaims([...claims, today]);
    freezes = Math.min(freezes + 1, MAX_FREEZES);
  }

  stats.streakDays = streak;
  stats.streakFreezes = freezes;
  stats.lastPlayedDate = today;
  stats.bestStreak = Math.max(collectionCounter(stats.bestStreak), streak);

  const oldest = new Date();
  oldest.setDate(oldest.getDate() - ACTIVITY_DAYS_KEPT);
  const cutoff = oldest.toISOString().slice(0, 10);
  const days = listOf(stats.activityDays);
  stats.activityDays = (days.includes(today) ? days : [...days, today]).filter(
    (day) => typeof day === "string" && day >= cutoff,
  );
}
