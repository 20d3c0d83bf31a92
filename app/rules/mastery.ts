// What counts as going well, alike for pupils, parents and teachers.

/** Right answers in per cent, from which nothing needs work. */
export const MASTERED = 80;

export type Mastery = "good" | "fair" | "weak";

const rate = (pct: number, fairFrom: number): Mastery => (pct >= MASTERED ? "good" : pct >= fairFrom ? "fair" : "weak");

/** As pupils and parents read it. */
export const masteryOf = (pct: number): Mastery => rate(pct, 50);

/** As teachers read it: they help before half of the answers are wrong. */
export const masteryInClass = (pct: number): Mastery => rate(pct, 60);

interface Rated {
  pct: number;
}

/** Praise needs good results, and work needs mistakes. The best comes first. */
export const praised = <Item extends Rated>(rated: readonly Item[]) => rated.find(({ pct }) => pct >= MASTERED);
export const toPractise = <Item extends Rated>(rated: readonly Item[]) => rated.findLast(({ pct }) => pct < MASTERED);
