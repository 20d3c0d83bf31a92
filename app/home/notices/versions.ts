// Checks the values in messages about new versions.

/**
 * Returns 1 if `a` is higher and -1 if it is lower. Missing parts count as 0, and only the digits at the start of a part count.
 */
export function compareVersionsSimple(a: unknown, b: unknown): -1 | 0 | 1 {
  const pieces = (version: unknown) =>
    String(version || "0")
      .split(".")
      .map((piece) => Number.parseInt(piece, 10) || 0);
  const [left, right] = [pieces(a), pieces(b)];
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference) return difference > 0 ? 1 : -1;
  }
  return 0;
}

/** Returns the address if it is a web page, otherwise undefined: an address from the network could also contain a script. */
export function webAddress(raw: unknown): string | undefined {
  try {
    const address = new URL(String(raw));
    return /^https?:$/.test(address.protocol) ? address.href : undefined;
  } catch {
    return;
  }
}
