/** A whole number from min to max, both included. Each call asks the source once, so a series can be repeated. */
export type Draw = (min: number, max: number) => number;

export type RandomSource = () => number;

/** When the source fails, the middle number is drawn, so that the game goes on. */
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

/** For draws that need not be the same on page and server. */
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

/** Usually enough to find the one item of a hundred that is still missing. */
const TRIES = 100;

/**
 * Draws the item that came least often until now, and never the same one twice in a row, because some kinds have few questions
 * for the youngest. `before` contains the names of the items drawn so far.
 */
export function drawOther<T>(before: readonly string[], draw: () => T, nameOf: (item: T) => string): T {
  const timesOf = (item: T): number => {
    const name = nameOf(item);
    return name === before.at(-1) ? Number.POSITIVE_INFINITY : before.filter((other) => other === name).length;
  };
  let found = draw();
  let least = timesOf(found);
  for (let tries = 1; tries < TRIES && least > 0; tries++) {
    const other = draw();
    const times = timesOf(other);
    if (times < least) [found, least] = [other, times];
  }
  return found;
}

/** `draw` gets the item's index in the series. */
export function drawSeries<T>(length: number, draw: (place: number) => T, nameOf: (item: T) => string): T[] {
  const series: T[] = [];
  while (series.length < length) series.push(drawOther(series.map(nameOf), () => draw(series.length), nameOf));
  return series;
}
