// Calculations with several operations, and equations with a missing number.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel, drawRange, isFromLevel, type Range, upperBound } from "./level-draws.ts";

/**
 * The text and its result are written side by side and must be changed together, since nothing
 * evaluates the text.
 */
type Pattern = readonly [texte: string, reponse: number];

const ask = ([texte, reponse]: Pattern): Question => ({ texte, reponse });

/** Uses `replacement` for a negative result if the pupil does not know negative numbers yet. */
const askWithin = (pattern: Pattern, replacement: Pattern): Question =>
  ask(pattern[1] < 0 && !state.negatifs ? replacement : pattern);

/**
 * Chooses by level: priorities of operations from 5eme, brackets with products for cm2 and 6eme,
 * and sums and differences in brackets below that.
 */
export function genCascade(bonus: number): Question {
  if (isFromLevel("5eme")) return priorities(bonus);
  return isFromLevel("cm2") ? brackets(bonus) : easyBrackets(bonus);
}

function easyBrackets(bonus: number): Question {
  const a = rand(2, 20 + 2 * bonus);
  const b = rand(2, 10 + bonus);
  // c is at most b, so the inner difference is never negative and no replacement is needed: 12, 7
  // and 4 give 12 + (7 - 4) = 15.
  const c = rand(2, b);
  return ask(
    pick([
      [`(${a} + ${b}) - ${c}`, a + b - c],
      [`${a} + (${b} + ${c})`, a + b + c],
      [`${a} + (${b} - ${c})`, a + b - c],
    ]),
  );
}

function brackets(bonus: number): Question {
  const a = rand(5, 40 + 3 * bonus);
  // b is at most a, so (a - b) + c stays positive.
  const b = rand(2, Math.min(a, 15 + bonus));
  const c = rand(2, 12 + bonus);
  // Smaller factors for the products, to keep them easy: c = 9 becomes 5 in one pattern and 4 in
  // the other.
  const [upTo5, upTo4] = [Math.min(c, 5), Math.min(c, 4)];
  // Only the first pattern can fall below 0: (5 + 2) - 12 = -5. Without negative numbers it
  // becomes (5 + 2) + 12 = 19.
  return askWithin(
    pick([
      [`(${a} + ${b}) - ${c}`, a + b - c],
      [`${a} + (${b} × ${upTo5})`, a + b * upTo5],
      [`(${a} - ${b}) + ${c}`, a - b + c],
      [`(${a} + ${b}) × ${upTo4}`, (a + b) * upTo4],
    ]),
    [`(${a} + ${b}) + ${c}`, a + b + c],
  );
}

/** The range of the first operand, then that of the two others. */
const PRIORITY_RANGES: Partial<Record<Niveau, readonly [Range, Range]>> = {
  "5eme": [
    [2, 20, 3],
    [2, 10, 1],
  ],
  "4eme": [
    [5, 30, 5],
    [2, 15, 2],
  ],
  "3eme": [
    [10, 50, 5],
    [3, 20, 2],
  ],
  "2nde": [
    [10, 50, 5],
    [3, 20, 2],
  ],
};
/**
 * For the levels that have no entry above.
 */
const LAST_PRIORITY_RANGES: readonly [Range, Range] = [
  [10, 99],
  [3, 25],
];

/**
 * Draws three numbers, prepares every pattern with them, then picks one.
 */
function priorities(bonus: number): Question {
  const [first, others] = PRIORITY_RANGES[currentLevel()] ?? LAST_PRIORITY_RANGES;
  const [a, b, c] = [drawRange(first, bonus), drawRange(others, bonus), drawRange(others, bonus)];
  // The last two patterns can be negative. The first one is a sum of positive terms and must stay
  // first, because it serves as the replacement: 4 − 3 × 5 = -11 becomes 4 + 3 × 5 = 19.
  const patterns: Pattern[] = [
    [`${a} + ${b} × ${c}`, a + b * c],
    [`${a} × ${b} + ${c}`, a * b + c],
    [`${a} × ${b} − ${c}`, a * b - c],
    [`${a} − ${b} × ${c}`, a - b * c],
  ];
  if (isFromLevel("2nde")) {
    const d = rand(2, 10);
    // Added at the end, so the replacement keeps its place.
    patterns.push([`${a} + ${b} × ${c} − ${d}`, a + b * c - d], [`${b} × ${c} + ${a} × ${d}`, b * c + a * d]);
  }
  return askWithin(pick(patterns), patterns[0]!);
}

/**
 * Only the upper bound is used, since genTrou draws its terms from 1.
 */
const TERM_RANGES: Partial<Record<Niveau, Range>> = {
  ce1: [1, 20, 2, 6],
  ce2: [1, 60, 3, 8],
  cm1: [1, 50, 3, 10],
  cm2: [1, 200, 10],
  "6eme": [1, 300, 15],
  "5eme": [1, 500, 20],
};

/**
 * Draws the numbers of the solved equation first and hides one of them, so the answer is always
 * whole. The types are 0 for +, 1 for −, 2 for × and 3 for ÷; ce1 gets only the first two.
 */
export function genTrou(bonus: number): Question {
  const type = rand(0, currentLevel() === "ce1" ? 1 : 3);
  const largestTerm = upperBound(TERM_RANGES[currentLevel()] ?? [1, 1000, 50], bonus);
  if (type === 0) {
    const [missing, b] = [rand(1, largestTerm), rand(1, largestTerm)];
    return { texte: `?  +  ${b}  =  ${missing + b}`, reponse: missing };
  }
  if (type === 1) {
    // The hidden number is the sum of both draws, so this limit keeps it at 1000 or less.
    const top = Math.min(largestTerm, 500);
    const [b, result] = [rand(1, top), rand(1, top)];
    return { texte: `?  −  ${b}  =  ${result}`, reponse: b + result };
  }
  const college = isFromLevel("6eme");
  const largestFactor = college ? 12 + Math.min(bonus, 5) : 9;
  // b starts at 2, which avoids dividing by 0 or 1. The same pair serves both types: with b = 6
  // and other = 7, the answer is 7 for ? × 6 = 42, and 42 for ? ÷ 6 = 7.
  const [b, other] = [rand(2, largestFactor), rand(1, college ? largestFactor + 3 : 10)];
  return type === 2
    ? { texte: `?  ×  ${b}  =  ${other * b}`, reponse: other }
    : { texte: `?  ÷  ${b}  =  ${other}`, reponse: other * b };
}
