// What a player got wrong lately, operation by operation: the ground of smart review and of the daily practice.

import { isNiveau, isOperationAllowedForLevel, type Niveau } from "../../core/catalogue/tables.ts";
import { DAY_MS } from "../../core/durations.ts";
import { isWhole } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

export interface PracticeOperationStat {
  operation: string;
  /** Questions, and those answered wrong. */
  total: number;
  errors: number;
  /** Place of its last game among the games looked at: the higher, the more recent. */
  recency: number;
}

/** The level at which the player practises. */
export const dailyPracticeLevel = ({ settings, profile }: SavedData): Niveau =>
  [settings.defaultLevel, profile.teacherClassLevel].find(isNiveau) ?? "ce1";

const WINDOW_MS = 30 * DAY_MS;
/** From the last `limit` classic games at the level, in the 30 days up to the end of `day`. */
export function recentPracticeStats(
  { historique }: SavedData,
  day: string,
  level: Niveau,
  limit = 12,
): PracticeOperationStat[] {
  const end = Date.parse(`${day}T23:59:59.999`); // of the player's own day: no Z
  const games = historique.filter(({ niveau, activityId, operation, total, correctes, date }) => {
    const played = Date.parse(date ?? "");
    return (
      niveau === level &&
      !activityId &&
      operation !== "melange" &&
      isOperationAllowedForLevel(operation, level) &&
      isWhole(total, 1, 10_000) &&
      isWhole(correctes, 0, total) &&
      played >= end - WINDOW_MS &&
      played <= end
    );
  });
  const stats = new Map<string, PracticeOperationStat>();
  for (const [recency, { operation, total, correctes }] of games.slice(-limit).entries()) {
    const before = stats.get(operation) ?? { total: 0, errors: 0 };
    stats.set(operation, {
      operation,
      total: before.total + total,
      errors: before.errors + total - correctes,
      recency,
    });
  }
  return [...stats.values()];
}

/** The operations with errors, the highest share of errors first, then the one played last. */
export const weakestFirst = (stats: readonly PracticeOperationStat[]): PracticeOperationStat[] =>
  stats
    .filter(({ errors }) => errors > 0)
    .sort((a, b) => b.errors / b.total - a.errors / a.total || b.recency - a.recency);

/** What to work on at a level where nothing went wrong. */
export function defaultFocus(level: Niveau): string {
  if (level === "ce1") return "complement";
  return ["ce2", "cm1", "cm2"].includes(level) ? "multiplication" : "melange";
}
