// Parts around every exercise of the academy, also around those for the school.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { renderUiIcon } from "../../core/look/icons.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import { answerEntry, stepAloud, typedAnswer } from "../../modes/session/exercise-parts.ts";
import type { AcademySession } from "./academy-session.ts";
import type { AcademyView } from "./tabs.ts";

interface Steps {
  /** Number of completed steps, out of `count`. */
  index: number;
  count: number;
  /** Accessible name of the list. */
  label: string;
  stepName: (number: number) => string;
  /** The current step is also completed, and its result is still on the screen. */
  isSolved?: boolean;
}

export const academySteps = ({ index, count, label, stepName, isSolved }: Steps): Markup =>
  html`<ol class="academy-steps" aria-label="${label}">${Array.from({ length: count }, (_, i) => {
    const isDone = i < index || (i === index && isSolved);
    return html`<li class="${isDone && "is-done"}" ${i === index && html`aria-current="step" data-task="${stepAloud(i + 1, count)}"`}><span aria-hidden="true">${isDone ? renderUiIcon("check") : i + 1}</span><span class="sr-only">${stepName(i + 1)}</span></li>`;
  })}</ol>`;

interface ExerciseHeading extends Omit<Steps, "stepName"> {
  kicker: Fragment;
  title: string;
}

export const exerciseHeading = ({ kicker, title, ...steps }: ExerciseHeading): Markup => {
  const stepName = (v0: number) => runtimeUi("Exercice {v0}/{v1}", { v0, v1: steps.count });
  return html`<header class="academy-order"><p class="panel-kicker">${kicker}</p>
<h2>${title}</h2>
${academySteps({ ...steps, stepName })}</header>`;
};

interface AcademyEntry {
  check: (session: AcademySession, answer: string) => unknown;
  /** The player chooses one of three seals. */
  hasSeals?: boolean;
  isOff?: boolean;
}

export const academyEntry = ({ session, act }: AcademyView, { check, hasSeals, isOff }: AcademyEntry): Markup =>
  answerEntry({
    id: "academyAnswer",
    ...(hasSeals && { label: runtimeUi("Numéro du sceau choisi"), isChoice: true }),
    help: hasSeals
      ? runtimeUi("Touchez le sceau de votre choix ou entrez son numéro : 1, 2 ou 3.")
      : runtimeUi("Entier, nombre décimal ou fraction."),
    typed: session.typed,
    check: act((open) => check(open, typedAnswer())),
    ...(isOff && { isOff }),
  });
