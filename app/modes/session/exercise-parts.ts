// A written exercise without a clock, as the forge and the academy show it: tried until it is right, then explained.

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

/** What came of the player's last step. */
interface Said {
  message: string;
  isError: boolean;
  /** How many there were: the same words again are a new message. */
  messages?: number;
}

interface AnswerEntry {
  /** Id of the field. */
  id: string;
  label?: string;
  help: string;
  /** What stands in the field already. */
  typed: string;
  check: () => unknown;
  /** The answer is chosen among a few and can be typed as its number: no keypad. */
  isChoice?: boolean;
  isOff?: boolean;
}

/** Calculations are the largest thing on the page, stories are read. */
const STORY_FROM = 26;

const answerField = () => document.querySelector<HTMLInputElement>(".exercise .answer-input");
export const typedAnswer = (): string => answerField()?.value.trim() ?? "";

export function exercisePrompt(prompt: string, isStory = prompt.length > STORY_FROM): Markup {
  const said = spokenMaths(prompt);
  return html`<h3 class="question-text ${isStory && "is-long"}" ${said !== prompt && html`aria-label="${said}"`} style="--len:${prompt.length}" data-task="${prompt}">${mathsText(prompt)}</h3>`;
}

/** "Exercice 2 sur 3", for `data-task`: a number with a stroke would be heard as a fraction. */
export const stepAloud = (number: number, count: number): string =>
  runtimeUi("Exercice {v0}{v1}", { v0: number, v1: runtimeUi(" sur {v0}", { v0: count }) });

/**
 * What is heard after each step: what came of it, and the exercise, if it is another one. It is put together from all
 * elements with `data-task`, in their order.
 */
export function sayExercise(screen: Element, message: string): void {
  const solved = [...screen.querySelectorAll(".method p")].map(({ textContent }) => textContent);
  const parts = [...screen.querySelectorAll<HTMLElement>("[data-task]")].map(({ dataset }) => dataset["task"]!);
  // Whoever is led to the message hears it there.
  const isRead = document.activeElement?.matches(".said");
  // A solved one has no choices any more, and is the same.
  sayStep(
    screen,
    isRead ? "" : message || (solved.length > 0 && sentences(...solved)),
    solved.length ? "" : sentences(...parts),
  );
}

/** In characters. Longer calculations would be wider than a phone. */
const ONE_LINE = 20;

export const exerciseSolved = (explanation: string): Markup =>
  html`<div class="method" data-answer="right"><p class="exercise-verdict"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Bien joué !")}</p><p>${mathsText(wholeCalculations(explanation, ONE_LINE))}</p></div>`;

export const exerciseSaid = ({ message, isError }: Said): Fragment =>
  message && html`<p class="said ${isError && "is-error"}">${mathsText(message)}</p>`;

/** The same around the exercises, where it can take the focus. */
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

/** The way on once the answer is right. */
export const nextButton = (label: string, next: () => unknown): Markup =>
  html`<button type="button" class="validate-btn exercise-next" ${uiActionAttrs(next)}>${label}</button>`;

/** On to the next exercise, or into the field, where a wrong answer can be typed over. */
export function focusExercise(screen: Element): void {
  const next = screen.querySelector<HTMLElement>(".exercise-next");
  if (next) return void focusNext(next);
  const field = answerField();
  field?.focus({ preventScroll: true });
  if (field?.value) field.select();
  // Below a long explanation they would end under the window; the head of the page gives way instead.
  bringIntoView(...screen.querySelectorAll(".exercise-choices, .answer-row, .numpad"));
}
