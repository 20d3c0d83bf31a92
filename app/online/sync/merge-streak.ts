// Merges the streaks of a player's devices.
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

/** A streak can break and a freeze can be spent, so the values of the device that played last count, not the larger ones. */
export function mergeStreak({ stats, from }: { stats: UnknownRecord; from: UnknownRecord }): void {
  const [local, remote] = [textOf(stats.lastPlayedDate), textOf(from.lastPlayedDate)];
  // The device already knows the account's last day but names a distant one as its own last day: its clock was wrong. The next
  // game repairs the date.
  if (Math.abs(daysBetween(local, remote)) > 1 && listOf(stats.activityDays).includes(remote)) return;
  // A local date in the future is replaced: otherwise later games on other devices would be ignored until then.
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
 * A day played offline looks like a gap to the other device, which then starts a new streak. The joined days and games show the
 * real length, because each game stores the streak of its day.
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
