// The clock of a question and the clock of a whole game. Both use the monotonic time, so that delayed or missing frames give no
// additional time.

import { type Groupe, isNiveau, NIVEAUX } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { withTenths } from "../../core/language/answer-text.ts";
import { page } from "../../core/page.ts";
import { addToPage } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { SFX } from "../sound/sfx.ts";
import { comboFactor } from "./answer-rules.ts";
import { getExamTimeLimit, isExamMode } from "./exam-rules.ts";

const SECONDS: Partial<Record<Groupe, number>> = { Primaire: 30, Collège: 20 };
const OTHER_SECONDS = 15;

/** The time limit of the current question in seconds. Infinite if there is none. */
export function getQuestionTimeLimit(): number {
  if (isExamMode()) return getExamTimeLimit() || Number.POSITIVE_INFINITY;
  if (state.style === "calme") return Number.POSITIVE_INFINITY;
  const base = (isNiveau(state.niveau) && SECONDS[NIVEAUX[state.niveau].groupe]) || OTHER_SECONDS;
  const limit = state.questionMode === "bonus" ? Math.max(3, Math.ceil(base / 2)) : base;
  return limit + (state._timeBonusActive ? 5 : 0);
}

export const isTimedQuestion = (): boolean => Number.isFinite(getQuestionTimeLimit());

/** These games end by the clock, not by a number of questions. */
export const hasGameClock = (): boolean => ["contre_montre", "survival", "ascension"].includes(state.style ?? "");

/** Whether a clock is running. After an answer, only the clock of a whole game continues. */
export const isClockRunning = (): boolean => hasGameClock() || state.timerId !== null;

export const secondsSince = (start: number): number => (performance.now() - start) / 1000;

/** A calm game and an exam have no combos. */
export const hasCombo = (): boolean => state.style !== "calme" && !isExamMode();

export const getComboMultiplier = (): number => (hasCombo() ? comboFactor(state.combo) : 1);

const urgency = (left: number, soon: number, last: number) => (left <= last ? "last" : left <= soon ? "soon" : "calm");

/** Only changes the page if the text or the style is new, because a slow computer needs time for each change. */
function write(element: HTMLElement, text: string, look: string): void {
  const words = element.lastElementChild ?? element;
  if (words.textContent === text) return;
  words.textContent = text;
  if (element.dataset["time"] !== look) element.dataset["time"] = look;
}

/** Updates the clock and plans the next update. Calling it between two updates does not start a second clock. */
export function updateTimer(): void {
  if (state.timerId !== null) cancelAnimationFrame(state.timerId);
  state.timerId = null;
  const limit = getQuestionTimeLimit();
  const timer = document.getElementById("timer");
  if (!timer || !Number.isFinite(limit)) return;

  const left = Math.max(0, limit - secondsSince(state.tempsDebut));
  warn(left);
  const bar = document.getElementById("timerBar");
  // The text is only formatted when the tenth of a second changes, not in every frame.
  const tenths = left.toFixed(1);
  if (tenths !== timer.dataset["left"]) {
    timer.dataset["left"] = tenths;
    write(timer, `${withTenths(left)}s`, urgency(left, 6, 3));
    if (bar) bar.style.transform = `scaleX(${left / limit})`;
  }
  if (left > 0) {
    state.timerId = requestAnimationFrame(updateTimer);
  } else {
    SFX.timeout();
    page.validerReponse?.(true);
  }
}

function warn(left: number): void {
  const second = Math.ceil(left);
  if (second < 1 || second > 3 || second === state.lastTickSecond) return;
  state.lastTickSecond = second;
  SFX.tick();
  if (second !== 3 || state._vibrated3sThisQuestion) return;
  state._vibrated3sThisQuestion = true;
  navigator.vibrate?.(40);
}

/** The same for the clock of the game. */
export function updateGlobalTimer(): void {
  if (state.contreMontreTimerId !== null) cancelAnimationFrame(state.contreMontreTimerId);
  state.contreMontreTimerId = null;
  const clock = document.getElementById("globalTimer");
  if (!clock) return;

  const left = Math.max(0, -secondsSince(state.contreMontreFin));
  const seconds = Math.floor(left);
  const padded = String(seconds % 60).padStart(2, "0");
  write(clock, `${Math.floor(seconds / 60)}:${padded}`, urgency(left, 30, 15));
  if (left > 0) state.contreMontreTimerId = requestAnimationFrame(updateGlobalTimer);
  else page.afficherResultats?.();
}

/** Shows how an answer has changed the game's clock. It is above the page, because the question is replaced at once. */
export function afficherPopupTimerSurvival(seconds: number): void {
  const clock = document.getElementById("globalTimer");
  if (!clock) return;
  const { left, bottom } = clock.getBoundingClientRect();
  const label = addToPage(
    html`<div class="time-change ${seconds > 0 ? "is-gain" : "is-loss"}" style="left:${left}px;top:${bottom}px">${seconds > 0 && "+"}${seconds}s</div>`,
  );
  setTimeout(() => label.remove(), 900);
}

/** Hidden pages get no frames. If the time has ended in the meantime, it counts before the player can type an answer. */
export function catchUpClocks(): void {
  if (document.hidden) return;
  if (state.timerId !== null) updateTimer();
  if (state.contreMontreTimerId !== null) updateGlobalTimer();
}
