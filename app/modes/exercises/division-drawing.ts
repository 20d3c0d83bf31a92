// Draws a long division in the French layout, one digit in each square: on the left the dividend and the subtractions, on the
// right the divisor above the quotient.
import { sentences } from "../../core/language/joined-texts.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";
import type { HiddenValue, LongDivisionProblem } from "./division-questions.ts";

interface DivisionLayoutLine {
  type: "dividende" | "sub" | "mid" | "reste";
  value: string;
  /** The index of the step that the line belongs to. The dividend has none. */
  stepIdx?: number;
  /** The column of the dividend under which the last digit is written. */
  colEnd: number;
}

/** The left side from top to bottom. The rest of a step is written once, together with the next digit that is brought down. */
export function buildDivisionLines({ dividend, steps }: LongDivisionProblem): DivisionLayoutLine[] {
  const { subtractions, beforeStepValues, afterStepValues, stepColEnd } = steps;
  const last = subtractions.length - 1;
  return [
    { type: "dividende", value: String(dividend), colEnd: steps.dividendLength - 1 },
    ...subtractions.flatMap((value, i): DivisionLayoutLine[] => {
      const colEnd = stepColEnd[i]!;
      return [
        { type: "sub", value: String(value), stepIdx: i, colEnd },
        i < last
          ? { type: "mid", value: String(beforeStepValues[i + 1]), stepIdx: i + 1, colEnd: stepColEnd[i + 1]! }
          : { type: "reste", value: String(afterStepValues[i]), stepIdx: i, colEnd },
      ];
    }),
  ];
}

/** With `withAnswer` the division is complete, and the missing value is highlighted. */
export function renderDivisionPoseeVisual(problem: LongDivisionProblem, withAnswer = false): Markup {
  const { divisor, quotient, hidden, steps } = problem;
  const gap = (value: string) =>
    withAnswer
      ? html`<strong class="dp-found">${squares(value)}</strong>`
      : html`<span class="dp-hidden"><span>?</span></span>`;
  const lines = buildDivisionLines(problem);
  const left = lines.map((line) => {
    const sign = line.type === "sub" && html`<span>−</span>`;
    const shift = steps.dividendLength - 1 - line.colEnd;
    return html`<div class="dp-line dp-${line.type}" style="--shift:${shift}">${sign}${isHidden(line, hidden) ? gap(line.value) : squares(line.value)}</div>`;
  });
  const digits = [...String(quotient)].map((digit, i) =>
    hidden.type === "quotient_digit" && hidden.index === i ? gap(digit) : squares(digit),
  );
  const rightWidth = Math.max(String(divisor).length, withAnswer || hidden.type !== "quotient" ? digits.length : 1);
  const label = withAnswer ? runtimeUi("Division posée") : runtimeUi("Division posée avec une valeur masquée");
  return html`<div class="dp-frame-wrap" style="--rows:${lines.length};--columns:${steps.dividendLength + 1 + rightWidth}">
<div class="dp-frame num" role="math" aria-label="${label}" aria-describedby="dpRead">
<div class="dp-left">${left}</div><div class="dp-divider"></div>
<div class="dp-right"><div class="dp-line dp-diviseur">${squares(String(divisor))}</div><div class="dp-line dp-quotient">${hidden.type === "quotient" ? gap(String(quotient)) : digits}</div></div>
</div>
<p class="sr-only" id="dpRead">${readDivision(problem, withAnswer)}</p></div>`;
}

const squares = (value: string): Fragment => [...value].map((digit) => html`<span>${digit}</span>`);

const isHidden = ({ type, stepIdx }: DivisionLayoutLine, hidden: HiddenValue): boolean =>
  type === LINE_OF[hidden.type] && (!("index" in hidden) || hidden.index === stepIdx);

const LINE_OF: Readonly<Record<HiddenValue["type"], DivisionLayoutLine["type"] | undefined>> = {
  quotient: undefined,
  quotient_digit: undefined,
  reste: "reste",
  sub_step: "sub",
  mid_step: "mid",
};

/** The division as a text for screen readers, which would read the squares as one row of digits. */
export function readDivision(
  { dividend, divisor, quotient, remainder, steps, hidden }: LongDivisionProblem,
  withAnswer = false,
): string {
  const unless = (isMissing: boolean, value: string | number): string | number =>
    isMissing && !withAnswer ? runtimeUi("la valeur à trouver") : value;
  const missing = (type: HiddenValue["type"], index: number) =>
    hidden.type === type && "index" in hidden && hidden.index === index;
  const digits = [...String(quotient)].map((digit, i) => unless(missing("quotient_digit", i), digit));
  return sentences(
    runtimeUi("{dividend} divisé par {divisor}.", { dividend, divisor }),
    runtimeUi("Quotient : {quotient}.", {
      quotient: unless(hidden.type === "quotient", hidden.type === "quotient_digit" ? digits.join(", ") : quotient),
    }),
    ...steps.subtractions.map((sub, i) =>
      runtimeUi("Étape {step} : {before} moins {sub}.", {
        step: i + 1,
        before: unless(missing("mid_step", i), steps.beforeStepValues[i]!),
        sub: unless(missing("sub_step", i), sub),
      }),
    ),
    runtimeUi("Reste : {remainder}.", { remainder: unless(hidden.type === "reste", remainder) }),
  );
}
