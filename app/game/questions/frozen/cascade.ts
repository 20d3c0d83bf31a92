/*
 * Makes calculations that train brackets and operator priority, and equations with a missing
 * number. The level from the shared state selects the ranges and the patterns, and the bonus
 * widens many of them. In the cascades the numbers are drawn first, then a pattern is chosen, and
 * a result that may not be negative is exchanged for a sum of the numbers already drawn. The
 * equations work the other way round: the answer or its parts are drawn, and the visible result is
 * calculated from them.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { rand } from "../../../core/random.ts";

/**
 * Limits n to the range from low to high: 9 with the bounds 2 and 5 becomes 5.
 */
const between = (low: number, n: number, high: number) => Math.max(low, Math.min(n, high));

// The bracketed sums write "-", the priority sums "−". This must not change, because all clients of a round make the same
// texts.
export function genCascade(bonus: number): Question {
  const { niveau } = state;
  if (niveau === "cm1") {
    const a = rand(2, 20 + 2 * bonus);
    const b = rand(2, 10 + bonus);
    const c = rand(2, 10 + bonus);
    const pattern = rand(0, 2);
    if (pattern === 1) return { texte: `${a} + (${b} + ${c})`, reponse: a + b + c };
    // Only the final result is tested, so a bracket may still be negative: 6 + (4 - 9) = 1 is
    // kept. This level does not look at state.negatifs.
    if (a + b - c < 0) return onlySums(a, b, c);
    return { texte: pattern === 0 ? `(${a} + ${b}) - ${c}` : `${a} + (${b} - ${c})`, reponse: a + b - c };
  }
  if (niveau === "cm2" || niveau === "6eme") {
    const a = rand(5, 40 + 3 * bonus);
    const b = rand(2, 15 + bonus);
    const c = rand(2, 12 + bonus);
    // Small factors are made from c instead of a new draw, which keeps the count of random numbers
    // the same for all four patterns.
    const upTo5 = between(2, c, 5);
    const upTo4 = between(2, c, 4);
    const question = [
      { texte: `(${a} + ${b}) - ${c}`, reponse: a + b - c },
      { texte: `${a} + (${b} × ${upTo5})`, reponse: a + b * upTo5 },
      { texte: `(${a} - ${b}) + ${c}`, reponse: a - b + c },
      { texte: `(${a} + ${b}) × ${upTo4}`, reponse: (a + b) * upTo4 },
    ][rand(0, 3)]!;
    return question.reponse < 0 && !state.negatifs ? onlySums(a, b, c) : question;
  }

  const [lowA, highA, low, high] = priorityBounds(niveau, bonus);
  const a = rand(lowA, highA);
  const b = rand(low, high);
  const c = rand(low, high);
  const patterns = [
    { texte: `${a} + ${b} × ${c}`, reponse: a + b * c },
    { texte: `${a} × ${b} + ${c}`, reponse: a * b + c },
    { texte: `${a} × ${b} − ${c}`, reponse: a * b - c },
    { texte: `${a} − ${b} × ${c}`, reponse: a - b * c },
  ];
  if (niveau === "2nde" || niveau === "1ere" || niveau === "terminale" || niveau === "concours") {
    // The fourth number is drawn before the pattern is chosen, so these levels use five random
    // numbers even when d is not in the text.
    const d = rand(2, 10);
    patterns.push(
      { texte: `${a} + ${b} × ${c} − ${d}`, reponse: a + b * c - d },
      { texte: `${b} × ${c} + ${a} × ${d}`, reponse: b * c + a * d },
    );
  }
  const question = patterns[rand(0, patterns.length - 1)]!;
  // The first pattern is a sum with a product and cannot be negative. Without negative numbers, 20
  // − 3 × 8 = −4 turns into 20 + 3 × 8 = 44.
  return question.reponse < 0 && !state.negatifs ? patterns[0]! : question;
}

/** Replaces a question with a negative result, without another random number. */
const onlySums = (a: number, b: number, c: number): Question => ({
  texte: `(${a} + ${b}) + ${c}`,
  reponse: a + b + c,
});

function priorityBounds(niveau: string | null, bonus: number): [number, number, number, number] {
  if (niveau === "5eme") return [2, 20 + 3 * bonus, 2, 10 + bonus];
  if (niveau === "4eme") return [5, 30 + 5 * bonus, 2, 15 + 2 * bonus];
  if (niveau === "3eme" || niveau === "2nde") return [10, 50 + 5 * bonus, 3, 20 + 2 * bonus];
  return [10, 99, 3, 25];
}

const LARGEST_FACTOR: Record<string, number> = { ce1: 2, ce2: 5, cm1: 6, cm2: 9 };

export function genTrou(bonus: number): Question {
  const niveau = state.niveau ?? "";
  const type = rand(0, 3);
  if (type === 0) {
    const answer = rand(1, largestTerm(niveau, bonus));
    const b = rand(1, largestTerm(niveau, bonus));
    return { texte: `?  +  ${b}  =  ${answer + b}`, reponse: answer };
  }
  if (type === 1) {
    const largest = Math.min(largestTerm(niveau, bonus), 500);
    const b = rand(1, largest);
    const c = rand(1, largest);
    return { texte: `?  −  ${b}  =  ${c}`, reponse: b + c };
  }
  // Levels outside the table get factors up to 12, and up to 17 with the bonus.
  const largest = LARGEST_FACTOR[niveau] ?? 12 + Math.min(bonus, 5);
  const b = rand(2, largest);
  const other = rand(2, largest + 3);
  // In a division the unknown is the dividend, so the answer is the product: ? ÷ 4 = 7 gives 28.
  return type === 2
    ? { texte: `?  ×  ${b}  =  ${other * b}`, reponse: other }
    : { texte: `?  ÷  ${b}  =  ${other}`, reponse: other * b };
}

function largestTerm(niveau: string, bonus: number): number {
  switch (niveau) {
    case "ce1":
      return 20 + 2 * Math.min(bonus, 6);
    case "ce2":
      return 60 + 3 * Math.min(bonus, 8);
    case "cm1":
      return 50 + 3 * Math.min(bonus, 10);
    case "cm2":
      return 200 + 10 * bonus;
    case "6eme":
      return 300 + 15 * bonus;
    case "5eme":
      return 500 + 20 * bonus;
    default:
      return 1000 + 50 * bonus;
  }
}
