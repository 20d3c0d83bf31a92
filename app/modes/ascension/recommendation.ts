// Recommends what to practise before the next climb: the level with the most errors, and the operation that was wrong there.

import {
  ASCENSION_QUESTIONS_PER_LEVEL,
  isOperationAllowedForLevel,
  LEVELS,
  type Niveau,
} from "../../core/catalogue/tables.ts";
import type { AnswerResult } from "../../core/question.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { dailyPracticeLevel } from "../../game/progress/practice-stats.ts";
import { learningReviewOperationFor } from "../../game/results/learning-review.ts";

export interface AscensionRecommendation {
  level: Niveau;
  operation: string;
}

const ADULTS = ["adulte", "parent", "enseignant"];

/** Pupils can practise levels up to their own. */
export function getAscensionPracticeLevels(data: Readonly<SavedData>): Niveau[] {
  if (ADULTS.includes(data.settings.userType as string)) return [...LEVELS];
  return LEVELS.slice(0, LEVELS.indexOf(dailyPracticeLevel(data)) + 1);
}

/** `answers` are in the order of the climb. Returns null when there is none at a level that the player can practise. */
export function getAscensionPracticeRecommendation(
  answers: readonly AnswerResult[],
  data: Readonly<SavedData>,
): AscensionRecommendation | null {
  const stages = getAscensionPracticeLevels(data).flatMap((level, i) => {
    const given = answers.slice(i * ASCENSION_QUESTIONS_PER_LEVEL, (i + 1) * ASCENSION_QUESTIONS_PER_LEVEL);
    const wrong = given.filter(({ correct }) => !correct);
    return given.length ? [{ level, wrong, share: wrong.length / given.length }] : [];
  });
  // Equal levels keep their order. Without any error the time was too short, so the last level is practised.
  const [weakest] = stages
    .filter(({ wrong }) => wrong.length)
    .sort((a, b) => b.share - a.share || b.wrong.length - a.wrong.length);
  const stage = weakest ?? stages.at(-1);
  return stage ? { level: stage.level, operation: mostMissed(stage.wrong, stage.level) } : null;
}

function mostMissed(wrong: readonly AnswerResult[], level: Niveau): string {
  const counts = new Map<string, number>();
  for (const answer of wrong) {
    const operation = learningReviewOperationFor(answer, answer.operation);
    if (isOperationAllowedForLevel(operation, level)) counts.set(operation, (counts.get(operation) ?? 0) + 1);
  }
  return [...counts].sort(([, a], [, b]) => b - a)[0]?.[0] ?? "melange";
}
