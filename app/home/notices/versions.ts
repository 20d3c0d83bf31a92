// What the page believes of the messages about new versions.

/** 1 when `a` is higher, -1 when it is lower. Missing pieces count as 0, and only leading digits count. */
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

/** An address that a link may open, or undefined: what the network sends could also be a script. */
export function webAddress(raw: unknown): string | undefined {
  try {
    const address = new URL(String(raw));
    return /^https?:$/.test(address.protocol) ? address.href : undefined;
  } catch {
    return;
  }
}
