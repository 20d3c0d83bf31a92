// What counts as going well, alike for pupils, parents and teachers.

/** All answers to one operation. */
interface Answers {
  games: number;
  right: number;
  total: number;
}

const rateOf = ({ right, total }: Answers): number => (total > 0 ? Math.round((100 * right) / total) : 0);

export const isProven = (answers: Answers, pct: number): boolean => answers.games >= 5 && rateOf(answers) >= pct;

/** How well an operation is known: 0 before the first game, 3 when it is mastered. Pupils, badges and parents go by it. */
export function skillLevel(answers: Answers): 0 | 1 | 2 | 3 {
  if (!answers.games) return 0;
  if (isProven(answers, 90)) return 3;
  return answers.games >= 3 && rateOf(answers) >= 70 ? 2 : 1;
}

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

/** Expect the best result first. Only good results are praised, and only weaker ones suggested for practice. */
export const praised = <Item extends Rated>(rated: readonly Item[]) => rated.find(({ pct }) => pct >= MASTERED);
export const toPractise = <Item extends Rated>(rated: readonly Item[]) => rated.findLast(({ pct }) => pct < MASTERED);
