/**
 * A typed number, as pupils write it: with a comma or a point, with a blank between thousands, and whichever minus sign
 * their keyboard has. NaN for every other text.
 */
export function typedNumber(typed: string | undefined): number {
  const text = (typed ?? "")
    .trim()
    .replace("−", "-")
    .replace(/^([+-]?\d{1,3})((?:\s\d{3})+)(?!\d)/, (_, first, groups) => first + groups.replace(/\s/g, ""))
    .replace(",", ".");
  return /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)$/.test(text) ? Number(text) : Number.NaN;
}
