// Handles an answer, from reading it to the feedback, without waiting in between.

import { SURVIVAL_BONUS, SURVIVAL_MALUS } from "../../core/catalogue/tables.ts";
import { clearTimer } from "../../core/clocks.ts";
import { gameRules, state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import type { AnswerResult } from "../../core/question.ts";
import { loadData } from "../../core/record/storage.ts";
import { comboEffect, type MascotFace, showMascot } from "../../core/screen/effects.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { stopVoiceAnswerCapture } from "../../core/screen/voice.ts";
import { sendRoomPresence } from "../stand-ins.ts";
import { BONUS_FACTOR, basePointsFor, type ReadAnswer, readAnswer, SPECIAL_POINTS } from "./answer-rules.ts";
import { isExamMode } from "./exam-rules.ts";
import { afficherFeedback } from "./feedback.ts";
import {
  afficherPopupTimerSurvival,
  getComboMultiplier,
  getQuestionTimeLimit,
  hasGameClock,
  secondsSince,
} from "./question-clocks.ts";

/**
 * Shared by late answers and by a page without an answer field. The caller only takes the values
 * out, so one object is enough.
 */
const NOTHING_READ: ReadAnswer = { given: null, correct: false };
/**
 * Upper end of `difficulteBonus`; the lower end is 0.
 */
const HARDEST = 15;

/** Only called by `validerReponse`, once per question. */
export function _validerReponseImpl(timeout = false): void {
  // An answer at exactly the limit is still in time. With an infinite limit, only the `timeout`
  // argument can make it late.
  const limit = getQuestionTimeLimit();
  const elapsed = secondsSince(state.tempsDebut);
  // The displayed clock stops while the page is hidden or busy. The elapsed time does not.
  const late = timeout || elapsed > limit;
  clearTimer();
  removeKeyHandler();
  stopVoiceAnswerCapture({ silent: true });

  // The points depend on the elapsed time, because other players may be answering the same questions.
  const temps = Math.min(elapsed, limit);
  // Without a time limit, the time while the page was hidden does not count as play time.
  const played = Number.isFinite(limit) ? temps : (playClock() - playClock(state.tempsDebut)) / 1000;
  // A late answer is not read at all, so even a right entry is recorded as null.
  const { given, correct } = late ? NOTHING_READ : readField();
  // `spendShield` uses up a shield when it is called, so it must not run for a right answer. A
  // time-out counts as an error and can use one too.
  const shielded = correct ? false : spendShield();
  // This has to come before the scoring and the difficulty, which both use the new combo.
  if (correct) countRightAnswer(temps);
  else if (!shielded) state.combo = 0;
  // Written for each answer, so it describes only the latest one.
  state._shieldUsed = shielded;
  if (!shielded) moveGameClock(correct ? SURVIVAL_BONUS : -SURVIVAL_MALUS);

  const { basePoints, multiplier, points } = scoreOf(correct, temps);
  state.score += points;
  // The third right answer in a row is the first to raise the difficulty. An error lowers it by 2
  // even if a shield was used: 5 becomes 3, and 1 becomes 0.
  state.difficulteBonus = correct
    ? Math.min(HARDEST, state.difficulteBonus + (state.combo >= 3 ? 1 : 0))
    : Math.max(0, state.difficulteBonus - 2);
  const lost = !correct && !shielded;
  if (state.style === "vies" && lost) state.vies--;

  // Built after the combo and the points have changed, so `combo` is the value after this answer.
  // The accepted alternatives are copied, which keeps the result separate from the list in the
  // state.
  const answer: AnswerResult = {
    num: state.questionNum,
    question: state.questionTexte,
    questionHtml: state.questionHtml,
    operation: state.questionOperation || state.operation || "",
    reponseFracDen: state.reponseFracDen ?? null,
    reponseAccept: state.reponseAccept ? [...state.reponseAccept] : null,
    isDecimal: Boolean(state._isDecimal),
    reponseCorrecte: state.reponseCorrecte,
    reponseJoueur: given,
    correct,
    temps: Math.round(played * 10) / 10,
    points,
    timeout: late,
    combo: state.combo,
    multiplier: correct ? multiplier : 1,
    questionMode: state.questionMode,
    miroirBonus: correct && state.questionMode === "miroir" ? SPECIAL_POINTS["miroir"]! : 0,
    bossBonus: correct && state.questionMode === "boss" ? SPECIAL_POINTS["boss"]! : 0,
  };
  state.resultats.push(answer);

  // The hook runs once the score and the result are in the state. It receives the time capped at
  // the limit, in milliseconds, not the play time stored in `temps`.
  gameRules().answered?.(answer, Math.round(temps * 1000));
  if (state.sharedRoundId && state.questionNum % 3 === 0)
    sendRoomPresence(loadData().profile, "playing_round", state.score);
  react(correct);

  // The result was already added, so the length includes this answer. A game with its own clock
  // does not end by count, and without `totalQuestions` the count has no end.
  const over =
    (state.style === "expert" && lost) ||
    (state.style === "vies" && state.vies <= 0) ||
    (!hasGameClock() && state.resultats.length >= (state.totalQuestions ?? Number.POSITIVE_INFINITY));
  afficherFeedback(correct, points, temps, basePoints, multiplier, over);
}

/**
 * Without a field the answer counts as wrong, with nothing recognised.
 */
function readField(): ReadAnswer {
  const field = document.getElementById("answerInput") as HTMLInputElement | null;
  if (!field) return NOTHING_READ;
  const { questionTexte: texte, reponseCorrecte: reponse, reponseFracDen: fracDen, reponseAccept: accept } = state;
  return readAnswer(field.value, { texte, reponse, fracDen, accept });
}

/** A shield cancels the error: the combo, the lives and the clock do not change, and the game continues. */
function spendShield(): boolean {
  if (state.powerups.shield <= 0) return false;
  state.powerups.shield--;
  return true;
}

/**
 * Only called for right answers, before the points are calculated. A power-up won here can first
 * help with the next question.
 */
function countRightAnswer(temps: number): void {
  state.combo++;
  state.meilleurCombo = Math.max(state.meilleurCombo, state.combo);
  if (temps < 2) state.reponsesRapides++;
  // Keeps the last three answers: 4, 9, 12 followed by 15 becomes 9, 12, 15.
  state.recentCorrectAnswers = [...state.recentCorrectAnswers, state.reponseCorrecte].slice(-3);
  if (state.questionMode === "miroir") state.miroirReussies++;
  else if (state.questionMode === "boss") state.bossReussies++;
  else if (state.questionMode === "bonus") state.bonusReussies++;
  else if (state.questionMode === "loot" && state._currentLootId) state.powerups[state._currentLootId]++;
}

/**
 * The end of the game is a moment in milliseconds, so a gain of 3 seconds moves it 3000 later.
 * Other styles return before anything changes or is shown.
 */
function moveGameClock(seconds: number): void {
  if (state.style !== "survival" && state.style !== "ascension") return;
  state.contreMontreFin += seconds * 1000;
  afficherPopupTimerSurvival(seconds);
}

/** The combo already includes this answer, so the fifth right answer in a row counts twice. */
function scoreOf(correct: boolean, temps: number): { basePoints: number; multiplier: number; points: number } {
  const multiplier = getComboMultiplier();
  if (!correct) return { basePoints: 0, multiplier, points: 0 };
  // An exam gives one point whatever the speed, combo, question mode or factor of the activity.
  if (isExamMode()) return { basePoints: 1, multiplier, points: 1 };
  const basePoints = basePointsFor(temps);
  const factor = state.questionMode === "bonus" ? BONUS_FACTOR : 1;
  // Special points are added after the multiplication. A boss question answered in 3.2 s as the
  // fifth in a row gives 7 × 2 + 10 = 24. The factor of the activity then multiplies this sum.
  const points = basePoints * multiplier * factor + (SPECIAL_POINTS[state.questionMode] ?? 0);
  return { basePoints, multiplier, points: points * (gameRules().factor?.() ?? 1) };
}

function react(correct: boolean): void {
  const { combo, questionMode } = state;
  const { SFX } = page;
  if (!correct) {
    SFX?.wrong?.();
    showMascotLater("sad");
    return;
  }
  // The order decides which single sound is played: a bonus question comes before the combo, and a
  // multiple of five before the general sound from three upwards.
  if (questionMode === "bonus") (SFX?.bonus ?? SFX?.combo)?.();
  else if (combo % 5 === 0) SFX?.combo?.();
  else if (combo >= 3 && SFX?.correctCombo) SFX.correctCombo(combo);
  else SFX?.correct?.();
  comboEffect(combo);
  showMascotLater(combo >= 10 ? "celebrate" : combo >= 5 ? "happy" : "idle");
}

/** The feedback is drawn first. */
const showMascotLater = (face: MascotFace): unknown => setTimeout(showMascot, 0, face);
