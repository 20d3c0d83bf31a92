// Names that only have to be recognised, in a fifth of their length. They are folded into one text, ten letters each.

const LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
const MARK_LENGTH = 10;

/** 60 bits: among all names of all players, hardly two are ever alike. Stored texts hang on every number here. */
function markOf(name: string): string {
  let a = 0x811c9dc5;
  let b = 0x41c6ce57;
  for (let i = 0; i < name.length; i++) {
    const unit = name.charCodeAt(i);
    a = Math.imul(a ^ unit, 0x01000193);
    a ^= a >>> 15;
    b = Math.imul(b ^ unit, 0x85ebca6b);
    b ^= b >>> 13;
  }
  let mark = "";
  for (const half of [a, b]) for (let bit = 0; bit < 30; bit += 6) mark += LETTERS[(half >>> bit) & 63];
  return mark;
}

/** Adds the names. The oldest go when there are more than `most`. */
export const foldNames = (folded: string, names: readonly string[], most: number): string =>
  (folded + names.map(markOf).join("")).slice(-most * MARK_LENGTH);

export function isFolded(folded: string, name: string): boolean {
  const mark = markOf(name);
  let at = folded.indexOf(mark);
  // Across the border of two marks it means nothing.
  while (at > 0 && at % MARK_LENGTH) at = folded.indexOf(mark, at + 1);
  return at >= 0;
}
