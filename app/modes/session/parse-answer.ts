import { typedNumber } from "../../core/language/typed-number.ts";

/** A typed whole number, or NaN: "3,9" is no answer where whole numbers are asked, "12,0" is 12. */
export function parseIntegerAnswer(raw: unknown, rightAnswer: number): number {
  const value = typedNumber(String(raw ?? ""), rightAnswer);
  return Number.isSafeInteger(value) ? value + 0 : Number.NaN;
}
