/** A typed number, with a comma or a point; NaN for every other text. */
export function typedNumber(typed: string | undefined): number {
  const text = (typed ?? "").trim().replace(",", ".");
  return text ? Number(text) : Number.NaN;
}
