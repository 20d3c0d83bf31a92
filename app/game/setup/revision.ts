// Short practices after a game, which earn nothing: the errors again, or five suitable new questions.

import { startActivity } from "../../core/activity.ts";
import { isOperationAllowedForLevel, knownOperation, type Operation } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import type { AnswerResult, Question } from "../../core/question.ts";
import { drawSeries } from "../../rules/draws.ts";
import { cleanupSpecialModes } from "../play/clean-up.ts";
import { classicGameSessionOwned } from "../play/game-owner.ts";
import { soloGame } from "../play/leave-replay.ts";
import { isLearningReviewRestrictedContext, questionSuivante } from "../play/question-screen.ts";
import { resetGame } from "../play/start.ts";
import { genererQuestionStandard } from "../questions/operations.ts";
import { buildLearningSessionReview, learningReviewOperationFor, type Practice } from "../results/learning-review.ts";
import { BGM } from "../sound/bgm.ts";
import { verifierAccesJeuParental } from "../stand-ins.ts";

interface RevisionPractice {
  kind: "errors" | Practice;
  operation: Operation | null;
  /** The errors of a single operation are repeated without a clock. */
  untimed?: boolean;
  niveau?: string | null;
}

declare module "../../core/game-state.ts" {
  interface GameState {
    _learningReviewPractice?: RevisionPractice | null;
  }
}

const mayPlay = (): boolean => classicGameSessionOwned() && verifierAccesJeuParental();

/** Repeats the errors of the last game, all of them or those of one operation. */
export function lancerRetryErreurs(operation: string | null = null): boolean {
  if (!mayPlay()) return false;
  const errors = state.resultats.filter(
    (answer) => !answer.correct && (!operation || learningReviewOperationFor(answer, state.operation) === operation),
  );
  const practice = {
    kind: "errors",
    operation: knownOperation(operation) ?? state.operation,
    // If the game had no clock, its revision has none either.
    untimed: Boolean(operation) || state.style === "calme",
  } as const;
  return demarrerRevisionQuestions(errors.map(askAgain), practice);
}

const askAgain = (answer: AnswerResult): Question => ({
  texte: answer.question,
  reponse: answer.reponseCorrecte,
  html: answer.questionHtml,
  fracDen: answer.reponseFracDen,
  accept: answer.reponseAccept && [...answer.reponseAccept],
  _decimal: answer.isDecimal,
  operation: knownOperation(learningReviewOperationFor(answer, state.operation)),
});

const ADAPTED_QUESTIONS = 5;

export function lancerEntrainementAdapte(kind: RevisionPractice["kind"], operation: string): boolean {
  if (!["consolidate", "steady", "challenge"].includes(kind) || !state._resultsPersisted || !mayPlay()) return false;
  if (state._learningReviewRestricted || isLearningReviewRestrictedContext()) return false;

  const { niveau } = state;
  const asked = isOperationAllowedForLevel(operation, niveau) ? operation : state.operation;
  const { recommendation } = buildLearningSessionReview(state.resultats, state);
  // The button may be outdated. Harder questions are only given if they still suit the latest answers.
  if (!recommendation || (kind === "challenge" && recommendation !== "challenge")) return false;
  const bonus = kind === "challenge" ? 2 : 0;
  const questions = drawSeries(
    ADAPTED_QUESTIONS,
    () => genererQuestionStandard(asked, bonus),
    ({ texte }) => texte,
  );
  return demarrerRevisionQuestions(questions, { kind, operation: asked, niveau });
}

export function demarrerRevisionQuestions(
  questions: readonly Question[],
  practice: RevisionPractice | null = null,
): boolean {
  if (!questions.length || !mayPlay()) return false;
  // Repeating the errors of a homework does not end the homework, so the next game still counts for it.
  if (practice?.kind === "errors" && state._homeworkReplay) state._keepHomework = true;
  cleanupSpecialModes();
  if (!verifierAccesJeuParental()) return false;
  BGM.game();
  const calm = practice && (practice.untimed || practice.kind !== "errors");
  if (practice?.operation) state.operation = practice.operation;
  resetGame(calm ? "calme" : "normal", questions.length);
  startActivity(soloGame);
  state._learningReviewPractice = practice;
  state._retryMode = true;
  state._retryQueue = questions.map((question) => ({ ...question, accept: question.accept && [...question.accept] }));
  page.demarrerSuiviTempsClassiqueParental?.();
  questionSuivante();
  return true;
}
