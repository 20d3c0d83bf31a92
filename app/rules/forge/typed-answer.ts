/**
 * Turns typed text into numbers. `parseAnswer` unifies minus signs and spaces, then tries a
 * decimal and finally a fraction.
 */
const LIMIT = 1_000_000;
const GROUPED = /^[+-]?[0-9]{1,3}(?: [0-9]{3})+(?:[.,][0-9]{1,6})?$/;
const DECIMAL = /^[+-]?(?:[0-9]{1,9}(?:[.,][0-9]{1,6})?|[.,][0-9]{1,6})$/;
const FRACTION = /^([+-]?[0-9]{1,6})\s*\/\s*([+-]?[0-9]{1,6})$/;

const within = (value: number) => (Math.abs(value) <= LIMIT ? value : Number.NaN);

/** The numerator and the denominator of a typed fraction. */
export function typedFraction(input: unknown): readonly [number, number] | null {
  const [, numerator, denominator] = (typeof input === "string" && FRACTION.exec(input.trim())) || [];
  // Tests the matched text, so "3/0" still gives [3, 0].
  return denominator ? [Number(numerator), Number(denominator)] : null;
}

/** Reads typed numbers such as "1 234,5", "−3" and "3/4". NaN when the text is no number. */
export function parseAnswer(input: unknown): number {
  if (typeof input === "number") return within(input);
  if (typeof input !== "string" || input.length > 80) return Number.NaN;
  let text = input
    .trim()
    .replaceAll("−", "-")
    .replace(/[\u00a0\u202f]/g, " ");
  // Spaces go only where they separate groups of three digits; "12 34" keeps its space and ends as
  // NaN.
  if (GROUPED.test(text)) text = text.replaceAll(" ", "");
  if (DECIMAL.test(text)) return within(Number(text.replace(",", ".")));
  const [, numerator, denominator] = FRACTION.exec(text) ?? [];
  // A missing or zero denominator gives NaN.
  return Number(denominator) ? Number(numerator) / Number(denominator) : Number.NaN;
}
