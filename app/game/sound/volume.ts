/** From 0 to 1. What does not read as a number gives the usual volume. */
export function readVolume(value: unknown, usual: number): number {
  const wanted = Number.parseFloat(String(value));
  return Number.isFinite(wanted) ? Math.min(1, Math.max(0, wanted)) : usual;
}
