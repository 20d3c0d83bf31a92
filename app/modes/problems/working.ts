// The working of word problems, line by line. The last line has no result, because `wordProblem` adds the answer.
import { formatReponse } from "../../core/language/answer-text.ts";
import { withMinus } from "../../core/language/minus.ts";

export type Working = string | readonly string[];

/** Converts to a smaller unit and adds the rest, for example hours and minutes: "2 × 60 = 120", "120 + 15". */
export function inSmallerUnits(units: number, size: number, ...others: readonly number[]): string[] {
  const rest = others.filter(Boolean).map((other) => ` + ${other}`);
  if (!rest.length) return [`${units} × ${size}`];
  return units === 1 ? [size + rest.join("")] : [`${units} × ${size} = ${units * size}`, units * size + rest.join("")];
}

/** Adds minutes and subtracts the full hours: "45 + 40 = 85", "85 − 60". */
export function minutesOfSum(minutes: number, others: number): string[] {
  const sum = minutes + others;
  return sum < 60
    ? [`${minutes} + ${others}`]
    : [`${minutes} + ${others} = ${sum}`, `${sum} − ${60 * Math.floor(sum / 60)}`];
}

/** A price after a reduction or an increase by a percentage. */
export function pricedAnew(price: number, percent: number, sign: "−" | "+"): string[] {
  const change = (price * percent) / 100;
  return [`${price} × ${percent} ÷ 100 = ${change}`, `${price} ${sign} ${change}`];
}

export function meanOf(values: readonly number[]): string[] {
  const sum = values.reduce((total, value) => total + value);
  return [`${values.join(" + ")} = ${sum}`, `${sum} ÷ ${values.length}`];
}

/** Solves a x + b = result. */
export function solved(a: number, b: number, result: number): string[] {
  const product = result - b;
  const undone = b && `${a}x = ${result} ${b < 0 ? "+" : "−"} ${Math.abs(b)} = ${product}`;
  return [...(undone ? [undone] : []), `x = ${product} ÷ ${a}`];
}

/** The lines as they are shown, with brackets, minus signs and the decimal mark of the language: "−4 + 2 × (−3) = −10". */
export const shownWorking = (lines: readonly string[]): string[] =>
  lines.map((line) =>
    withMinus(
      line.replace(/([+−×÷] )(-\d+)/g, "$1($2)").replace(/\d+\.\d+/g, (number) => formatReponse(Number(number))),
    ),
  );
