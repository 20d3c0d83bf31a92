// The loop of a classic game: shows a question and handles its answer.

import { clearTimer } from "../../core/clocks.ts";
import { IS_MOBILE_APP } from "../../core/device.ts";
import { fieldsOfQuestion, gameRules, live, state } from "../../core/game-state.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { page } from "../../core/page.ts";
import type { Question } from "../../core/question.ts";
import { getActiveMode } from "../../core/record/active-mode.ts";
import { announce } from "../../core/screen/announcer.ts";
import { removeKeyHandler } from "../../core/screen/menu-keys.ts";
import { handleNumpadHardwareKey } from "../../core/screen/numpad.ts";
import { bringIntoView } from "../../core/screen/shared-height.ts";
import { stopVoiceAnswerCapture } from "../../core/screen/voice.ts";
import { presentClassicQuestion } from "../../texts/classic-questions.ts";
import { spelledOut } from "../questions/question-layout.ts";
import { genererQuestion } from "../questions/question-maker.ts";
import { SFX } from "../sound/sfx.ts";
import { _validerReponseImpl } from "./answer.ts";
import { isExamMode } from "./exam-rules.ts";
import { OWN_ENTER, prepareMascot } from "./feedback.ts";
import { renderGameScreen } from "./game-frame.ts";
import { _installerGardesPartie } from "./guards.ts";
import { hasGameClock, updateGlobalTimer, updateTimer } from "./question-clocks.ts";
import { knownLength, renderQuestion } from "./question-view.ts";

/** Shows the next question, or ends the game if there is none. */
export function questionSuivante(): void {
  clearTimer();
  removeKeyHandler();
  state._validating = false;
  state.questionNum++;
  if (state.questionNum === 1) {
    noteLearningReview();
    prepareMascot();
  }
  if (isOver()) {
    page.afficherResultats?.();
    return;
  }

  stopVoiceAnswerCapture({ silent: true });
  const drawn = _genererQuestionOuRetry();
  const question = gameRules().adapt?.(drawn) ?? drawn;
  // The question stays French here, because answers, results and records rely on its wording.
  Object.assign(state, fieldsOfQuestion(question));
  if (["bonus", "loot"].includes(state.questionMode)) SFX.bonus();
  state.tempsDebut = performance.now();
  const view = presentClassicQuestion(question);
  renderGameScreen(renderQuestion(view, () => validerReponse()));
  gameRules().asked?.();

  const field = document.getElementById("answerInput");
  if (!field) return;
  // On phones, the focus would open the system's keyboard above the page's own keypad.
  if (IS_MOBILE_APP) field.blur();
  else {
    field.focus({ preventScroll: true });
    // On an enlarged page, the question could otherwise be below the window.
    bringIntoView(field.parentElement);
  }
  field.addEventListener("keydown", handleClassicAnswerKeydown);
  catchStrayKeys(field);
  _installerGardesPartie();
  updateTimer();
  if (hasGameClock()) updateGlobalTimer();

  const length = knownLength();
  const total = length === null ? "" : runtimeUi(" sur {v0}", { v0: length });
  announce(
    runtimeUi("Question {v0}{v1} : {v2}", {
      v0: state.questionNum,
      v1: total,
      v2: spokenMaths(spelledOut(view.texte)),
    }),
  );
}

/** Decided at the start of the game: whether the results may suggest a practice. */
function noteLearningReview(): void {
  state._learningReviewRestricted = isLearningReviewRestrictedContext();
  if (!state._retryMode) state._learningReviewPractice = null;
}

/** No practice is suggested if other people have chosen the questions or wait for the result. */
export const isLearningReviewRestrictedContext = (): boolean =>
  Boolean(
    state.sharedRoundId ||
      (state.activity && !gameRules().reviewed) ||
      state._homeworkId ||
      state._homeworkContext ||
      state._homeworkReplay ||
      state._examConfig ||
      isExamMode(),
  ) || getActiveMode() === "classroom";

const isOver = (): boolean =>
  state.questionNum > (state.totalQuestions ?? Number.POSITIVE_INFINITY) ||
  (hasGameClock() && performance.now() >= state.contreMontreFin) ||
  (state.style === "vies" && state.vies <= 0) ||
  gameRules().isOver?.() === true;

function _genererQuestionOuRetry(): Question {
  const again = state._retryMode && state._retryQueue.shift();
  return again ? { ...again, html: again.html ?? "" } : genererQuestion();
}

/** A click, the Enter key and the end of the time may coincide, but a question is answered only once. */
export function validerReponse(timeout = false): void {
  if (state._validating) return;
  state._validating = true;
  try {
    if (timeout) ignoreEnterForAMoment();
    _validerReponseImpl(timeout);
  } catch (error) {
    console.error("[validerReponse] erreur :", error);
    state._validating = false;
    throw error;
  }
}

const MOMENT_MS = 500;

const typedText = (): string => (document.getElementById("answerInput") as HTMLInputElement | null)?.value ?? "";

/** If the time ends while the player is typing, the next Enter is meant for the answer. It must not skip the feedback. */
function ignoreEnterForAMoment(): void {
  if (!typedText()) return;
  const ignore = (event: KeyboardEvent) => {
    if (event.key !== "Enter") return;
    event.preventDefault();
    event.stopImmediatePropagation();
  };
  window.addEventListener("keydown", ignore, true);
  setTimeout(() => window.removeEventListener("keydown", ignore, true), MOMENT_MS);
}

/**
 * After a click beside the field, or on a tablet with a keyboard, the field does not have the focus. Typed digits still go into
 * the answer.
 */
function catchStrayKeys(field: HTMLElement): void {
  live.keyHandler = (event) => {
    const { key, target } = event;
    if (event.ctrlKey || event.altKey || event.metaKey || !(target instanceof Element)) return;
    if (key === "Enter") {
      if (!target.closest(OWN_ENTER)) handleClassicAnswerKeydown(event);
    } else if (/^(\S|Backspace)$/u.test(key) && !target.closest("input, select, textarea, dialog, [role='dialog']")) {
      field.focus({ preventScroll: true });
      handleNumpadHardwareKey(event);
    }
  };
  document.addEventListener("keydown", live.keyHandler);
}

function handleClassicAnswerKeydown(event: KeyboardEvent): void {
  if (event.key !== "Enter" || event.isComposing || event.keyCode === 229) return;
  // The feedback listens for Enter from now on and must not receive this event.
  event.preventDefault();
  event.stopPropagation();
  // Enter pressed twice on the feedback must not answer the next question.
  const stray = !typedText() && performance.now() - state.tempsDebut < MOMENT_MS;
  if (!event.repeat && !stray) validerReponse();
}
