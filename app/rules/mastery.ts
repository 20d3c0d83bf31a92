// Limits for good results, the same for pupils, parents and teachers.

/** All answers to one operation. */
interface Answers {
  games: number;
  right: number;
  total: number;
}

const rateOf = ({ right, total }: Answers): number => (total > 0 ? Math.round((100 * right) / total) : 0);

export const isProven = (answers: Answers, pct: number): boolean => answers.games >= 5 && rateOf(answers) >= pct;

/** The skill in an operation: 0 before the first game, 3 when it is mastered. Used for pupils, badges and parents. */
export function skillLevel(answers: Answers): 0 | 1 | 2 | 3 {
  if (!answers.games) return 0;
  if (isProven(answers, 90)) return 3;
  return answers.games >= 3 && rateOf(answers) >= 70 ? 2 : 1;
}

/** From this percentage of right answers on, an operation needs no practice. */
export const MASTERED = 80;

export type Mastery = "good" | "fair" | "weak";

const rate = (pct: number, fairFrom: number): Mastery => (pct >= MASTERED ? "good" : pct >= fairFrom ? "fair" : "weak");

/** The rating that pupils and parents read. */
export const masteryOf = (pct: number): Mastery => rate(pct, 50);

/** The rating that teachers read. They help earlier, before half of the answers are wrong. */
export const masteryInClass = (pct: number): Mastery => rate(pct, 60);

interface Rated {
  pct: number;
}

/**
 * Both functions expect the best result first. Only good results are praised, and only weaker ones are suggested for practice.
 */
export const praised = <Item extends Rated>(rated: readonly Item[]) => rated.find(({ pct }) => pct >= MASTERED);
export const toPractise = <Item extends Rated>(rated: readonly Item[]) => rated.findLast(({ pct }) => pct < MASTERED);
