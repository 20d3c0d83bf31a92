/*
 * Checks typed results of multiplications and draws random exercises for practice. A typed text is
 * reduced to a plain number before it is compared with the result of a plan, and text that cannot
 * be read becomes NaN, which equals nothing. The exercises are complete plans built by `explain`,
 * so their results can go straight into the comparison.
 */
import type { TrachtenbergPlan } from "./columns.ts";
import { explain, knownLesson, MAX_NUMBER } from "./plan.ts";

/**
 * 12 is the highest multiplier of the rules.
 */
const MAX_ANSWER = MAX_NUMBER * 12;

const isAnswer = (value: unknown): value is number =>
  Number.isInteger(value) && (value as number) >= 0 && (value as number) <= MAX_ANSWER;

/** Reads a typed result, or returns NaN. Spaces between groups of three digits and decimals such as ",00" are allowed. */
export function parseAnswer(input: unknown): number {
  if (typeof input === "string" && input.length <= 80) {
    const text = input.trim().replace(/[\u00a0\u202f]/g, " ");
    // "1 234,00" becomes "1234,00" and then 1234. "12 34" is not grouped in threes, keeps its
    // space and ends as NaN.
    const plain = /^\+?\d{1,3}(?: \d{3})+(?:[.,]0{1,6})?$/.test(text) ? text.replaceAll(" ", "") : text;
    return /^\+?\d{1,8}(?:[.,]0{1,6})?$/.test(plain) ? parseAnswer(Number(plain.replace(",", "."))) : Number.NaN;
  }
  return isAnswer(input) ? input : Number.NaN;
}

export function matches(expected: TrachtenbergPlan | number, input: unknown): boolean {
  const result = typeof expected === "number" ? expected : expected.result;
  return isAnswer(result) && parseAnswer(input) === result;
}

interface PracticeOptions {
  /** The number of digits, from 1 to 6. */
  digits?: number | null;
  /** The number of exercises, from 1 to 20. */
  count?: number | null;
}

const within = (value: number, most: number) => Number.isInteger(value) && value >= 1 && value <= most;

/** Creates multiplications for practice. Numbers may be repeated. */
export function createPractice(
  lessonId: string,
  options: PracticeOptions = {},
  random: () => number = Math.random,
): TrachtenbergPlan[] {
  knownLesson(lessonId);
  if (typeof options !== "object" || options === null || Array.isArray(options))
    throw new TypeError("Les options des exercices doivent être un objet.");
  const digits = options.digits ?? 2;
  const count = options.count ?? 5;
  if (!within(digits, 6) || !within(count, 20)) throw new RangeError("Choisissez 1 à 6 chiffres et 1 à 20 exercices.");
  if (typeof random !== "function") throw new TypeError("La source des exercices doit être une fonction.");

  const least = 10 ** (digits - 1);
  return Array.from({ length: count }, () => {
    const drawn = random();
    // Written as a negation so that NaN is refused too.
    if (!(drawn >= 0 && drawn < 1))
      throw new RangeError("La source des exercices doit produire une valeur de 0 inclus à 1 exclu.");
    // With two digits `least` is 10: a draw of 0.5 gives 10 + 45 = 55, and the range is 10 to 99.
    // One digit gives 1 to 9, without 0.
    return explain(least + Math.floor(drawn * 9 * least), lessonId);
  });
}
