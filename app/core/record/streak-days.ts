// What stands of a streak when somebody looks at it. It was stored with the player's last game.
import { DAY_MS } from "../durations.ts";
import { collectionCounter, type UnknownRecord } from "./record-shapes.ts";

/** Whole days between two day keys, which both count as midnight in universal time: no change of the clocks makes a day
 * longer. Not a number where one of them is no day. */
export const daysBetween = (from: string, to: string): number =>
  Math.round((Date.parse(to) - Date.parse(from)) / DAY_MS);

/** None from the day on which no game can continue it any more. */
export function streakOn(stats: Readonly<UnknownRecord>, day: string): number {
  const away = daysBetween(String(stats.lastPlayedDate || day), day);
  const bridged = collectionCounter(stats.streakFreezes) > 0 ? 2 : 1;
  return away > bridged ? 0 : collectionCounter(stats.streakDays);
}
