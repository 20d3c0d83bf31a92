// The streak of a player who has several devices.
import { listOf, mergeStreakFreezeClaims, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { daysBetween } from "../../core/record/streak-days.ts";

const isText = (value: unknown): value is string => typeof value === "string";
const isNumber = (value: unknown): value is number => Number.isFinite(value);
const textOf = (value: unknown) => (isText(value) ? value : "");
const numberOf = (value: unknown) => (isNumber(value) ? value : 0);

/** A streak may break and a freeze be spent, so both follow the device that played last: the larger would revive them. */
export function mergeStreak({ stats, from }: { stats: UnknownRecord; from: UnknownRecord }): void {
  const [local, remote] = [textOf(stats["lastPlayedDate"]), textOf(from["lastPlayedDate"])];
  if (remote < local) return;
  const known = new Set(listOf(stats["streakFreezeClaims"]));
  const isNothingNew =
    remote === local &&
    Array.isArray(stats["streakFreezeClaims"]) &&
    Array.isArray(from["streakFreezeClaims"]) &&
    mergeStreakFreezeClaims(from["streakFreezeClaims"]).every((day) => known.has(day));
  const { streakDays, streakFreezes } = from;
  if (isNumber(streakDays)) stats["streakDays"] = Math.max(streakDays, 0);
  if (isNumber(streakFreezes)) {
    const stock = Math.max(streakFreezes, 0);
    stats["streakFreezes"] = isNothingNew ? Math.min(Math.max(numberOf(stats["streakFreezes"]), 0), stock) : stock;
  }
  if (remote) stats["lastPlayedDate"] = remote;
}

/**
 * A day that was played without a network looks like a gap to the other device, which then begins a new streak. Once the
 * days of both stand together, they say how long it really is. A gap that a freeze has bridged stays bridged.
 */
export function countJoinedDays(stats: UnknownRecord, known: readonly unknown[]): void {
  const days = listOf(stats["activityDays"]).filter(isText);
  const last = textOf(stats["lastPlayedDate"]);
  if (days.length === known.length || !days.includes(last)) return;
  let bridges = listOf(stats["streakFreezeClaims"]).length - numberOf(stats["streakFreezes"]);
  let streak = 1;
  for (let i = days.indexOf(last); i > 0; i--) {
    const gap = daysBetween(days[i - 1]!, days[i]!);
    if (gap > 1 && !(gap === 2 && bridges-- > 0)) break;
    streak++;
  }
  stats["streakDays"] = Math.max(numberOf(stats["streakDays"]), streak);
  stats["bestStreak"] = Math.max(numberOf(stats["bestStreak"]), streak);
}
