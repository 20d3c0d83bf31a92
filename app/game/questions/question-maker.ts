// Chooses who makes the next question of a classic game.
import { gameRules, state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { rand } from "../../core/random.ts";
import { isExamMode } from "../play/exam-rules.ts";
import { genererQuestionPartageeLegacy046 } from "./frozen/frozen-engine.ts";
import { isFromLevel } from "./level-draws.ts";
import { genererQuestionStandard } from "./operations.ts";
import {
  genBonusQuestion,
  genBossQuestion,
  genLootQuestion,
  genPiegeQuestion,
  genQuestionMiroir,
} from "./special-questions.ts";

/** Call it after `questionNum` went up and before `questionMode` takes the new question's kind. */
export function genererQuestion(): Question {
  // Without the bonus of a good run: whoever plays the round gets the same questions.
  if (state.sharedRoundId) return genererQuestionPartageeLegacy046(state.operation, 0);
  return gameRules().question?.() ?? genererQuestionPourNiveauCourant();
}

const _isCalmMode = (): boolean => state.style === "calme" || gameRules().plainQuestions === true;

const allowsSpecials = (): boolean => !state.sharedRoundId && !isExamMode() && !_isCalmMode();
const happens = (timesIn101: number): boolean => rand(0, 100) < timesIn101;

const canTriggerBossQuestion = (): boolean =>
  allowsSpecials() && state.style !== "contre_montre" && state.questionNum >= 7 && state.questionNum % 7 === 0;

const canTriggerQuestionMiroir = (): boolean =>
  allowsSpecials() && state.recentCorrectAnswers.length >= 3 && state.questionNum >= 4 && state.questionNum % 5 === 0;

const canTriggerBonusQuestion = (): boolean =>
  allowsSpecials() && state.questionNum >= 3 && !["bonus", "loot"].includes(state.questionMode) && happens(8);

const canTriggerPiegeQuestion = (): boolean =>
  allowsSpecials() &&
  state.operation === "melange" &&
  isFromLevel("6eme") &&
  state.questionNum >= 3 &&
  state.questionMode === "normal" &&
  happens(10);

const canTriggerLootQuestion = (): boolean =>
  allowsSpecials() && state.questionNum >= 5 && state.questionMode === "normal" && happens(12);

function genererQuestionPourNiveauCourant(): Question {
  if (gameRules().evenQuestions) return genererQuestionStandard(state.operation, 0);
  if (canTriggerBossQuestion()) return genBossQuestion();
  if (canTriggerQuestionMiroir()) return genQuestionMiroir();
  if (canTriggerBonusQuestion()) return genBonusQuestion();
  if (canTriggerPiegeQuestion()) return genPiegeQuestion();
  if (canTriggerLootQuestion()) return genLootQuestion();
  return genererQuestionStandard(state.operation, state.difficulteBonus);
}
