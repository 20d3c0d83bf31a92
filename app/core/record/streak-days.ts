// What stands of a streak when somebody looks at it. It was stored with the player's last game.
import { collectionCounter, type UnknownRecord } from "./record-shapes.ts";

/** Whole days between two day keys; counted in universal time, so that a change of the clocks makes none longer. */
export function daysBetween(from: string, to: string): number {
  const midnight = (key: string) => {
    const [year = Number.NaN, month = 1, day = 1] = key.split("-").map(Number);
    return Date.UTC(year, month - 1, day);
  };
  return Math.round((midnight(to) - midnight(from)) / 86_400_000);
}

/** None from the day on which no game can continue it any more. */
export function streakOn(stats: Readonly<UnknownRecord>, day: string): number {
  const away = daysBetween(String(stats["lastPlayedDate"] || day), day);
  const bridged = collectionCounter(stats["streakFreezes"]) > 0 ? 2 : 1;
  return away > bridged ? 0 : collectionCounter(stats["streakDays"]);
}
