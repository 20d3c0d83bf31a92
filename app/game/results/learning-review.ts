// Derives from a game what the player does well, what needs practice, and which practice is suitable next.
import type { AnswerResult } from "../../core/question.ts";
import { kindOfCalculation } from "../play/hints.ts";

/** The answers of one operation. */
export interface LearningReviewGroup {
  operation: string;
  total: number;
  correct: number;
  errors: AnswerResult[];
}

export type Practice = "consolidate" | "steady" | "challenge";

export interface LearningSessionReview {
  total: number;
  correct: number;
  strength?: LearningReviewGroup | undefined;
  target?: LearningReviewGroup | undefined;
  /** Undefined if nothing was answered. */
  recommendation?: Practice | undefined;
}

const OPERATION_ID = /^[a-z_]{1,48}$/;

/** In a mixed game, each answer contains its operation. Without it, the operation is found by the sign in the question. */
export const learningReviewOperationFor = (
  { operation, question, reponseCorrecte }: AnswerResult,
  fallback: string | null = "melange",
): string =>
  OPERATION_ID.test(operation) ? operation : (kindOfCalculation(question, reponseCorrecte) ?? fallback ?? "melange");

export function buildLearningSessionReview(
  answers: readonly AnswerResult[],
  { operation }: { operation: string | null },
): LearningSessionReview {
  const groups = new Map<string, LearningReviewGroup>();
  for (const answer of answers) {
    const id = learningReviewOperationFor(answer, operation);
    const group = groups.get(id) ?? { operation: id, total: 0, correct: 0, errors: [] };
    groups.set(id, group);
    group.total++;
    if (answer.correct) group.correct++;
    else group.errors.push(answer);
  }
  const [total, correct] = [answers.length, answers.filter((answer) => answer.correct).length];
  // Operations with equal results stay in the order of the game.
  const ranked = [...groups.values()];
  return {
    total,
    correct,
    strength: ranked
      .filter((group) => group.correct > 0)
      .sort((a, b) => shareOf(b) - shareOf(a) || b.correct - a.correct)[0],
    target: ranked
      .filter(({ errors }) => errors.length > 0)
      .sort((a, b) => b.errors.length - a.errors.length || shareOf(a) - shareOf(b))[0],
    recommendation: total > 0 ? recommend(answers, correct / total) : undefined,
  };
}

const shareOf = ({ correct, total }: LearningReviewGroup): number => correct / total;

/** Two errors at the end count like a weak game, because the player may be tired or the level too high. */
function recommend(answers: readonly AnswerResult[], share: number): Practice {
  if (share <= 0.6 || answers.slice(-2).filter(({ correct }) => !correct).length === 2) return "consolidate";
  return answers.length >= 5 && share >= 0.9 ? "challenge" : "steady";
}
