// The player's recent errors, by operation. Used by the smart review and the daily practice.

import { isNiveau, isOperationAllowedForLevel, type Niveau } from "../../core/catalogue/tables.ts";
import { DAY_MS } from "../../core/durations.ts";
import { isWhole } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

export interface PracticeOperationStat {
  operation: string;
  /** The numbers of questions and of wrong answers. */
  total: number;
  errors: number;
  /** The position of the operation's last game in the list: a higher number is more recent. */
  recency: number;
}

/** The level at which the player practises. */
export const dailyPracticeLevel = ({ settings, profile }: SavedData): Niveau =>
  [settings.defaultLevel, profile.teacherClassLevel].find(isNiveau) ?? "ce1";

const WINDOW_MS = 30 * DAY_MS;
/** Counts the last `limit` classic games at the level within the 30 days until the end of `day`. */
export function recentPracticeStats(
  { historique }: SavedData,
  day: string,
  level: Niveau,
  limit = 12,
): PracticeOperationStat[] {
  const end = Date.parse(`${day}T23:59:59.999`); // local time, so without a "Z"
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

/** The operations with errors, sorted by their error rate and then by their last game. */
export const weakestFirst = (stats: readonly PracticeOperationStat[]): PracticeOperationStat[] =>
  stats
    .filter(({ errors }) => errors > 0)
    .sort((a, b) => b.errors / b.total - a.errors / a.total || b.recency - a.recency);

/** The suggested operation if the player made no errors at this level. */
export function defaultFocus(level: Niveau): string {
  if (level === "ce1") return "complement";
  return ["ce2", "cm1", "cm2"].includes(level) ? "multiplication" : "melange";
}
