// A compact set of names that are only compared, never read. Each name is stored as ten letters.

const LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
const MARK_LENGTH = 10;

/**
 * A hash of 60 bits, so that two different names practically never have the same one. The constants must not change, because
 * stored texts depend on them.
 */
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

/** Adds the names. Beyond `most` names, the oldest ones are removed. */
export const foldNames = (folded: string, names: readonly string[], most: number): string =>
  (folded + names.map(markOf).join("")).slice(-most * MARK_LENGTH);

export function isFolded(folded: string, name: string): boolean {
  const mark = markOf(name);
  let at = folded.indexOf(mark);
  // A match across the border between two hashes does not count.
  while (at > 0 && at % MARK_LENGTH) at = folded.indexOf(mark, at + 1);
  return at >= 0;
}
