// Parts of a written exercise without a clock, as in the forge and the academy. It can be tried until the answer is right, and
// is then explained.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { spokenMaths } from "../../core/language/spoken-maths.ts";
import { wholeCalculations } from "../../core/language/unbroken.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { uiActionAttrs } from "../../core/screen/actions.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { bringIntoView } from "../../core/screen/shared-height.ts";
import { sayStep } from "./aloud.ts";
import { focusNext } from "./focus-next.ts";
import { mathsText } from "./maths-text.ts";

/** The message about the player's last step. */
interface Said {
  message: string;
  isError: boolean;
  /** Counts the messages, because the same text can be a new message. */
  messages?: number;
}

interface AnswerEntry {
  /** The id of the input field. */
  id: string;
  label?: string;
  help: string;
  /** The text that is already in the field. */
  typed: string;
  check: () => unknown;
  /** The answer is chosen from a few options and can also be typed as a number. There is no keypad. */
  isChoice?: boolean;
  isOff?: boolean;
}

/** The length from which a prompt is shown as a text. Shorter prompts are calculations and are shown large. */
const STORY_FROM = 26;

const answerField = () => document.querySelector<HTMLInputElement>(".exercise .answer-input");
export const typedAnswer = (): string => answerField()?.value.trim() ?? "";

export function exercisePrompt(prompt: string, isStory = prompt.length > STORY_FROM): Markup {
  const said = spokenMaths(prompt);
  return html`<h3 class="question-text ${isStory && "is-long"}" ${said !== prompt && html`aria-label="${said}"`} style="--len:${prompt.length}" data-task="${prompt}">${mathsText(prompt)}</h3>`;
}

/** "Exercice 2 sur 3", for `data-task`: screen readers would read "2/3" as a fraction. */
export const stepAloud = (number: number, count: number): string =>
  runtimeUi("Exercice {v0}{v1}", { v0: number, v1: runtimeUi(" sur {v0}", { v0: count }) });

/**
 * Announces the result of the last step, and the exercise if it is a new one. The exercise is composed of all elements with
 * `data-task`, in their order.
 */
export function sayExercise(screen: Element, message: string): void {
  const solved = [...screen.querySelectorAll(".method p")].map(({ textContent }) => textContent);
  const parts = [...screen.querySelectorAll<HTMLElement>("[data-task]")].map(({ dataset }) => dataset["task"]!);
  // A message with the focus is already being read.
  const isRead = document.activeElement?.matches(".said");
  // A solved exercise has no choices any more, but it is still the same exercise.
  sayStep(
    screen,
    isRead ? "" : message || (solved.length > 0 && sentences(...solved)),
    solved.length ? "" : sentences(...parts),
  );
}

/** The number of characters in a line. Longer calculations would be wider than a phone. */
const ONE_LINE = 20;

export const exerciseSolved = (explanation: string): Markup =>
  html`<div class="method" data-answer="right"><p class="exercise-verdict"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Bien joué !")}</p><p>${mathsText(wholeCalculations(explanation, ONE_LINE))}</p></div>`;

export const exerciseSaid = ({ message, isError }: Said): Fragment =>
  message && html`<p class="said ${isError && "is-error"}">${mathsText(message)}</p>`;

/** The same message outside of exercises, where it can get the focus. */
export const said = ({ message, isError, messages = 0 }: Said): Fragment =>
  message && html`<p class="said ${isError && "is-error"}" tabindex="-1" data-key="${messages}">${message}</p>`;

export function answerEntry({ id, label, help, typed, check, isChoice, isOff }: AnswerEntry): Markup {
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="decimal"`;
  return html`<div class="answer-row"><label for="${id}">${label ?? runtimeUi("Votre réponse")}</label>
<input class="form-input answer-input" id="${id}" type="text" placeholder=" " value="${typed}" maxlength="40" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" aria-describedby="${id}Help" ${typing}>
${!(IS_MOBILE_APP && !isChoice) && html`<button type="button" class="validate-btn" ${isOff && "disabled"} ${uiActionAttrs(check)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`}</div>
<small class="answer-help" id="${id}Help">${help}</small>
${!isChoice && buildNumpad(id, check)}`;
}

/** The button for the next exercise, shown after the right answer. */
export const nextButton = (label: string, next: () => unknown): Markup =>
  html`<button type="button" class="validate-btn exercise-next" ${uiActionAttrs(next)}>${label}</button>`;

/** Focuses the button for the next exercise, or the field with its text selected, so that a wrong answer can be replaced. */
export function focusExercise(screen: Element): void {
  const next = screen.querySelector<HTMLElement>(".exercise-next");
  if (next) return void focusNext(next);
  const field = answerField();
  field?.focus({ preventScroll: true });
  if (field?.value) field.select();
  // Below a long explanation these elements would be outside the window, so the header scrolls away instead.
  bringIntoView(...screen.querySelectorAll(".exercise-choices, .answer-row, .numpad"));
}
