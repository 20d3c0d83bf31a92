import { typedNumber } from "../../core/language/typed-number.ts";

/** Reads a typed integer, or returns NaN. "3,9" is not accepted, and "12,0" is 12. */
export function parseIntegerAnswer(raw: unknown, rightAnswer: number): number {
  const value = typedNumber(String(raw ?? ""), rightAnswer);
  return Number.isSafeInteger(value) ? value + 0 : Number.NaN;
}
