/** A typed whole number, or NaN: "3,9" is no answer where whole numbers are asked, "12,0" is 12. */
export function parseIntegerAnswer(raw: unknown): number {
  const text = String(raw ?? "")
    .trim()
    .replace(",", ".");
  const value = /^[+-]?\d+(\.0+)?$/.test(text) ? Number(text) : Number.NaN;
  return Number.isSafeInteger(value) ? value + 0 : Number.NaN;
}
