/** A whole number from min to max, both included. Each call asks the source once, so series can be replayed. */
export type Draw = (min: number, max: number) => number;

export type RandomSource = () => number;

/** A source that fails stops no game: its numbers come from the middle. */
export function drawFrom(random: unknown): Draw {
  const source = typeof random === "function" ? (random as RandomSource) : Math.random;
  const fraction = () => {
    try {
      const value = source();
      return Number.isFinite(value) ? Math.min(Math.max(value, 0), 1 - Number.EPSILON) : 0.5;
    } catch {
      return 0.5;
    }
  };
  return (min, max) => min + Math.floor(fraction() * (max - min + 1));
}

export const drawOne = <T>(draw: Draw, list: readonly T[]): T => list[draw(0, list.length - 1)]!;

/** For what no two sides need to agree on. */
export const chance: Draw = drawFrom(() => Math.random());

/** A copy in random order, each order equally likely. */
export function shuffled<T>(list: readonly T[], draw: Draw = chance): T[] {
  const copy = [...list];
  for (let last = copy.length - 1; last > 0; last--) {
    const other = draw(0, last);
    [copy[last], copy[other]] = [copy[other]!, copy[last]!];
  }
  return copy;
}
