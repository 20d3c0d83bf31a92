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
