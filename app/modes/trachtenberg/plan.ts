// Calculates a multiplication column by column, from right to left.

import { columnTerms, type TrachtenbergPlan, type TrachtenbergStep } from "./columns.ts";
import { getLesson, type TrachtenbergLesson } from "./lessons.ts";
import { frenchWords, PLAN_NOTE } from "./step-words.ts";

const VERSION = 1;
/**
 * The limit is included. Six digits give seven columns.
 */
export const MAX_NUMBER = 999_999;

/** Throws an error for an unknown lesson. */
export function knownLesson(id: unknown): TrachtenbergLesson {
  const lesson = getLesson(id);
  if (!lesson) throw new RangeError("Choisissez une multiplication de ce chapitre.");
  return lesson;
}

/**
 * Needs a whole number that is not negative, as a sign would become NaN. 207 gives [2, 0, 7], and
 * 0 gives [0].
 */
const digitsOf = (number: number) => Array.from(String(number), Number);

export function explain(number: number, lessonId: string): TrachtenbergPlan {
  const { id, multiplier } = knownLesson(lessonId);
  // Comes before the range check, because Number.isInteger is also false for a text and would give
  // the other error.
  if (typeof number !== "number") throw new TypeError("Écrivez un nombre entier entre 0 et 999 999.");
  if (!Number.isInteger(number) || number < 0 || number > MAX_NUMBER)
    throw new RangeError("Le nombre doit être un entier de 0 à 999 999.");

  const inputDigits = digitsOf(number);
  // The right zero is the neighbour of the units, and the left one is the current digit of the
  // last column: 23 becomes [0, 2, 3, 0].
  const paddedDigits = [0, ...inputDigits, 0];
  const steps: TrachtenbergStep[] = [];
  // Goes from right to left, because each column takes its carry and the digits already written
  // from the step before it.
  for (let place = inputDigits.length; place >= 0; place--)
    steps.push(stepAt(place, paddedDigits, multiplier, steps.at(-1)));
  // The last partial text is the whole product, so the result comes from the columns and not from
  // a multiplication.
  const result = Number(steps.at(-1)!.partial);
  return {
    version: VERSION,
    lessonId: id,
    number,
    multiplier,
    result,
    inputDigits,
    paddedDigits,
    resultDigits: digitsOf(result),
    steps,
    note: PLAN_NOTE,
  };
}

function stepAt(
  inputPosition: number,
  padded: readonly number[],
  multiplier: number,
  before: TrachtenbergStep | undefined,
): TrachtenbergStep {
  const kind = !before ? "units" : inputPosition ? "digit" : "leading";
  const neighborPosition = inputPosition + 1;
  const current = padded[inputPosition]!;
  const neighbor = padded[neighborPosition]!;
  const terms = columnTerms(multiplier, current, neighbor, kind);
  const carryIn = before?.carryOut ?? 0;
  const base = terms.reduce((sum, { value }) => sum + value, 0);
  const total = base + carryIn;
  const digit = total % 10;
  const isLast = kind === "leading";
  // The leading column writes its whole total: 99 with times11 ends with 10 in front of 89, giving
  // 1089. A total of 0 writes nothing.
  const written = isLast ? String(total || "") : String(digit);
  const partial = written + (before?.partial ?? "");
  const sums = { kind, terms, carryIn, total, carryOut: Math.floor(total / 10), digit, written } as const;
  return {
    index: before ? before.index + 1 : 0,
    sourceIndex: inputPosition - 1,
    inputPosition,
    neighborPosition,
    current,
    neighbor,
    base,
    partial: isLast ? partial.replace(/^0+(?=\d)/, "") : partial,
    ...sums,
    ...frenchWords(sums),
  };
}
