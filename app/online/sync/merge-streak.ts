// The streak of a player who has several devices.
import { getTodayKey } from "../../core/record/ids-dates.ts";
import {
  isNumber,
  listOf,
  mergeStreakFreezeClaims,
  numberOf,
  textOf,
  type UnknownRecord,
} from "../../core/record/record-shapes.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { daysBetween, streakAt } from "../../core/record/streak-days.ts";
import { notedStreaks } from "../../core/record/streaks.ts";

/** A streak may break and a freeze be spent, so both follow the device that played last: the larger would revive them. */
export function mergeStreak({ stats, from }: { stats: UnknownRecord; from: UnknownRecord }): void {
  const [local, remote] = [textOf(stats.lastPlayedDate), textOf(from.lastPlayedDate)];
  // Where this device knows the account's last day and names another one, its clock was wrong: the next game mends that.
  if (Math.abs(daysBetween(local, remote)) > 1 && listOf(stats.activityDays).includes(remote)) return;
  // A day still to come would hold off the other devices until then.
  if (remote < local && (!remote || local <= getTodayKey())) return;
  const known = new Set(listOf(stats.streakFreezeClaims));
  const isNothingNew =
    remote === local &&
    Array.isArray(stats.streakFreezeClaims) &&
    Array.isArray(from.streakFreezeClaims) &&
    mergeStreakFreezeClaims(from.streakFreezeClaims).every((day) => known.has(day));
  const { streakDays, streakFreezes } = from;
  if (isNumber(streakDays)) stats.streakDays = Math.max(streakDays, 0);
  if (isNumber(streakFreezes)) {
    const stock = Math.max(streakFreezes, 0);
    stats.streakFreezes = isNothingNew ? Math.min(Math.max(numberOf(stats.streakFreezes), 0), stock) : stock;
  }
  if (remote) stats.lastPlayedDate = remote;
}

/**
 * A day that was played without a network looks like a gap to the other device, which then begins a new streak. Once the
 * days and games of both stand together, they say how long it really is: each game knows the streak of its day.
 */
export function countJoinedDays(stats: UnknownRecord, games: readonly GameRecord[]): void {
  const days = new Set(listOf(stats.activityDays));
  const streak = Math.max(
    numberOf(stats.streakDays),
    streakAt(textOf(stats.lastPlayedDate), days, notedStreaks(games)),
  );
  stats.streakDays = streak;
  stats.bestStreak = Math.max(numberOf(stats.bestStreak), streak);
}
