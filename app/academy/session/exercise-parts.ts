// What every exercise of the academy is drawn from, whoever sets it.

import { IS_MOBILE_APP } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { buildNumpad } from "../../core/screen/numpad.ts";
import { mathsText } from "../../modes/forge/maths-text.ts";
import type { AcademySession } from "./academy-session.ts";
import type { AcademyStep, AcademyView } from "./tabs.ts";

/** Calculations are the largest thing on the page, stories are read. */
const STORY_FROM = 26;

export const academyAnswer = (): HTMLInputElement | null => document.querySelector("#academyAnswer");
export const typedAnswer = () => academyAnswer()?.value.trim() ?? "";

export interface ExerciseHeading {
  kicker: Fragment;
  title: string;
  /** Exercises solved, of how many. */
  index: number;
  count: number;
  /** What the steps are, for whoever hears them. */
  label: string;
}

export const exerciseHeading = ({ kicker, title, index, count, label }: ExerciseHeading): Markup =>
  html`<header class="academy-order"><p class="panel-kicker">${kicker}</p>
<h2>${title}</h2>
<ol class="academy-steps" aria-label="${label}">${Array.from({ length: count }, (_, i) => {
    const isDone = i < index;
    return html`<li class="${isDone && "is-done"}" ${i === index && html`aria-current="step"`}><span aria-hidden="true">${isDone ? renderUiIcon("check") : i + 1}</span><span class="sr-only">${runtimeUi("Exercice {v0}/{v1}", { v0: i + 1, v1: count })}</span></li>`;
  })}</ol></header>`;

export const exercisePrompt = (prompt: string, isStory = prompt.length > STORY_FROM): Markup =>
  html`<h3 class="question-text ${isStory && "is-long"}" style="--len:${prompt.length}">${mathsText(prompt)}</h3>`;

export const exerciseSolved = (explanation: string): Markup =>
  html`<div class="method" data-answer="right"><p class="academy-verdict"><span class="verdict-mark">${renderUiIcon("check")}</span>${runtimeUi("Bien joué !")}</p><p>${mathsText(explanation)}</p></div>`;

export const exerciseSaid = ({ message, isError }: AcademySession): Fragment =>
  message && html`<p class="academy-said ${isError && "is-error"}">${mathsText(message)}</p>`;

export interface AnswerEntry {
  check: AcademyStep;
  /** The answer is chosen among a few and can be typed as its number. */
  hasSeals?: boolean;
  isOff?: boolean;
}

export function answerEntry({ session, act, does }: AcademyView, { check, hasSeals, isOff }: AnswerEntry): Markup {
  const typing = IS_MOBILE_APP ? html`readonly inputmode="none"` : html`inputmode="decimal"`;
  return html`<div class="answer-row"><label for="academyAnswer">${hasSeals ? runtimeUi("Numéro du sceau choisi") : runtimeUi("Votre réponse")}</label>
<input class="form-input answer-input" id="academyAnswer" type="text" value="${session.typed}" maxlength="40" autocomplete="off" autocapitalize="off" autocorrect="off" spellcheck="false" enterkeyhint="done" aria-describedby="academyAnswerHelp" ${typing}>
${!(IS_MOBILE_APP && !hasSeals) && html`<button type="button" class="validate-btn" ${isOff && "disabled"} ${does(check)}>${renderUiIcon("check")}${runtimeUi("Valider")}</button>`}</div>
<small id="academyAnswerHelp">${hasSeals ? runtimeUi("Touchez le sceau de votre choix ou entrez son numéro : 1, 2 ou 3.") : runtimeUi("Entier, nombre décimal ou fraction.")}</small>
${!hasSeals && buildNumpad("academyAnswer", act(check))}`;
}
