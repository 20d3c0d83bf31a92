// Chooses the generator for the next question of a classic game.
import { gameRules, live, state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { rand, seededRandom } from "../../core/random.ts";
import { drawOther } from "../../rules/draws.ts";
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

/** Must be called after `questionNum` was increased and before `questionMode` is set for the new question. */
export function genererQuestion(): Question {
  if (state.sharedRoundId) return questionOfRound();
  return gameRules().question?.() ?? genererQuestionPourNiveauCourant();
}

/** The adaptive bonus is not used, so that all players of the round get the same questions. */
const drawForRound = (): Question => genererQuestionPartageeLegacy046(state.operation, 0);

/** More random numbers than a round uses, so that the replacement is not one of the next questions. */
const FAR_AHEAD = 1000;

/**
 * The round's seed may give the same calculation twice in a row. Then another one is drawn from a copy of the stream. The
 * stream itself does not change, so that the next questions are the same for every client.
 */
function questionOfRound(): Question {
  const question = drawForRound();
  const asked = state.resultats.map((result) => result.question);
  if (question.texte !== asked.at(-1)) return question;
  const stream = live.sharedRoundRngState;
  try {
    for (let i = 0; i < FAR_AHEAD; i++) seededRandom();
    return drawOther(asked, drawForRound, ({ texte }) => texte);
  } finally {
    live.sharedRoundRngState = stream;
  }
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
