// The question and the explanation of a long division.
import { labelled } from "../../core/language/joined-texts.ts";
import { _ti18nFormat, type TextKey, t } from "../../core/language/legacy-text.ts";
import { getUiLanguage, type UiValues } from "../../core/language/localisation.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { unbroken } from "../../core/language/unbroken.ts";
import { html, type Markup, trusted } from "../../core/screen/markup.ts";
import type { HiddenValue, LongDivisionProblem } from "./division-questions.ts";

/** The question in the player's language, with its key words in bold. */
export const divisionPoseePromptHtml = (problem: LongDivisionProblem): Markup =>
  html`${unbroken(prompt(problem))
    .split("*")
    .map((words, i) => (i % 2 ? html`<strong>${words}</strong>` : words))}`;

export const divisionPromptText = (problem: LongDivisionProblem): string => prompt(problem).replaceAll("*", "");

/** In English and Chinese the calculation is added to the question, because the French layout is not known there. */
function prompt({ dividend, divisor, hidden }: LongDivisionProblem): string {
  const asked = askedFor(hidden);
  const knowsLayout = ["fr", "es"].includes(getUiLanguage());
  return knowsLayout ? asked : labelled(`${dividend} ÷ ${divisor}`, asked);
}

/** Key words are marked by stars, because these texts cannot contain tags. */
function askedFor(hidden: HiddenValue): string {
  switch (hidden.type) {
    case "quotient":
      return runtimeUi("Quel est le *quotient* de la division ?");
    case "reste":
      return runtimeUi("Quel est le *reste* de la division ?");
    case "sub_step":
      return runtimeUi(
        "Quelle est la valeur de la *ligne soustraite* à l'étape {step} ? (= chiffre du quotient × diviseur)",
        { step: hidden.index + 1 },
      );
    case "mid_step":
      return runtimeUi("Quelle est la valeur intermédiaire à l'étape {step} ? (après descente du chiffre suivant)", {
        step: hidden.index + 1,
      });
    case "quotient_digit":
      return hidden.index
        ? runtimeUi("Quel est le *{position}e chiffre* du quotient ?", { position: hidden.index + 1 })
        : runtimeUi("Quel est le *1er chiffre* du quotient ?");
  }
}

const written = (key: TextKey, values: UiValues): string => unbroken(_ti18nFormat(t(key), values));

/** A list item for each step, and one for the result. */
export function buildDivisionExplanationHtml({
  dividend,
  divisor,
  quotient,
  remainder,
  steps,
}: LongDivisionProblem): Markup {
  const digits = String(dividend);
  const items = steps.quotientDigits.map((q, i) => {
    const column = steps.stepColEnd[i]!;
    const values = {
      divisor,
      q,
      before: steps.beforeStepValues[i],
      sub: steps.subtractions[i],
      after: steps.afterStepValues[i],
    };
    const prefix = digits.slice(0, column + 1);
    const taken = { n: prefix.length, prefix };
    const text = i
      ? written("dp_step_continue", { ...values, descent: digits[column] })
      : written("dp_step_first", {
          ...values,
          prefixText: written(column ? "dp_first_digits" : "dp_first_digit", taken),
        });
    // Keeps each calculation on one line.
    const calculations = text.replace(/ (?=[=×−])/g, "\u00a0");
    return `<li><strong>${written("dp_step", { n: i + 1 })}</strong> — ${calculations}</li>`;
  });
  const result = { q: quotient, r: remainder, d: divisor, sum: quotient * divisor + remainder, dividend };
  // The colours in this text are only readable on a dark background.
  const final = written("dp_result", result).replace(/ style="color:[^"]*"/g, "");
  return trusted(`${items.join("")}<li class="dp-final">${final}</li>`);
}
