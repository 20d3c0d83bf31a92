/** From 0 to 1. Invalid values give the default volume. */
export function readVolume(value: unknown, usual: number): number {
  const wanted = Number.parseFloat(String(value));
  return Number.isFinite(wanted) ? Math.min(1, Math.max(0, wanted)) : usual;
}
