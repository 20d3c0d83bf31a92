// Chooses the operations of the day's two series: first one that the player knows well, then one with recent mistakes.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import {
  dailyPracticeLevel,
  defaultFocus,
  type PracticeOperationStat,
  recentPracticeStats,
  weakestFirst,
} from "../../game/progress/practice-stats.ts";
import {
  type DailyPracticePlan,
  dailyPracticeId,
  dailyPracticeOwner,
  dailyPracticeSteps,
  STEP_QUESTIONS,
  storedPlan,
} from "./daily-plan.ts";

interface PracticeRecommendation {
  operations: [confidence: string, focus: string];
  /** The numbers of the second operation; 0 when there were no mistakes. */
  observedErrors: number;
  observedTotal: number;
}

const MOST_ERRORS = 0.2;
const errorRate = ({ errors, total }: PracticeOperationStat) => errors / total;

export function dailyPracticeRecommendation(data: SavedData, day: string, level: Niveau): PracticeRecommendation {
  const stats = recentPracticeStats(data, day, level);
  const weak = weakestFirst(stats)[0];
  const focus = weak?.operation ?? defaultFocus(level);
  const strong = stats
    .filter((stat) => stat.operation !== focus && stat.total >= STEP_QUESTIONS && errorRate(stat) <= MOST_ERRORS)
    .sort((a, b) => errorRate(a) - errorRate(b) || b.recency - a.recency)[0];
  const confidence = strong?.operation ?? (focus === "addition" ? "double_moitie" : "addition");
  return {
    operations: [confidence, focus],
    observedErrors: weak?.errors ?? 0,
    observedTotal: weak?.total ?? 0,
  };
}

/** Returns the stored plan of today, which must not change after its first game, or a new one. Nothing is saved here. */
export function buildDailyPracticePlan(data: SavedData): DailyPracticePlan {
  const stored = storedPlan(data);
  if (stored) return stored;
  const [day, owner, level] = [toLocalDateString(new Date()), dailyPracticeOwner(data), dailyPracticeLevel(data)];
  const { operations, ...observed } = dailyPracticeRecommendation(data, day, level);
  return {
    schema: 1,
    id: dailyPracticeId(day, owner, level, operations),
    day,
    owner,
    level,
    steps: dailyPracticeSteps(operations),
    completed: [],
    pending: null,
    ...observed,
  };
}
