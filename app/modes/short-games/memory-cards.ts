// The cards of the memory game. Every calculation has exactly one result in the deck, and no two cards have the same text.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { chance, drawOne, shuffled } from "../../rules/draws.ts";

/**
 * Builds the shuffled deck of the memory game, with two cards for each pair, linked by the index
 * of the pair. Depending on the level, some pairs are fractions or squares, and whole-number
 * answers fill the remaining places. The answers are chosen first, without repeats, and
 * calculationOf then works backwards to a calculation that gives each one. That order is what
 * keeps a result from fitting two calculations.
 */
export interface MemoryCard {
  /** The index of the pair that the card belongs to. */
  pair: number;
  kind: "calculation" | "result";
  text: string;
}

interface Pair {
  calculation: string;
  result: string;
}

const PRIMARY: readonly string[] = ["ce1", "ce2", "cm1", "cm2"];
const FRACTIONS = [
  [1, 2],
  [1, 4],
  [3, 4],
  [1, 5],
  [2, 5],
  [3, 5],
  [4, 5],
  [1, 10],
] as const;

/**
 * Both ends are included: upTo(2, 9) gives eight numbers.
 */
const upTo = (from: number, to: number): number[] => Array.from({ length: to - from + 1 }, (_, i) => from + i);

/** Creates 2 to 8 pairs. */
export function generateMemoryCalculations(niveau: Niveau, pairCount = 4): MemoryCard[] {
  // Something that is not a number, or 0, becomes 4. The rest is rounded down and held between 2
  // and 8, so 5.7 gives 5, 1 gives 2 and 20 gives 8.
  const count = Math.min(Math.max(Math.floor(Number(pairCount)) || 4, 2), 8);
  const isPrimary = PRIMARY.includes(niveau);
  const withFractions = !["ce1", "ce2"].includes(niveau);
  const withSquares = !isPrimary && niveau !== "6eme";

  const fractions = withFractions ? shuffled(FRACTIONS).slice(0, Math.max(1, Math.floor(count / 3))) : [];
  const bases = withSquares ? shuffled(upTo(2, 9)).slice(0, Math.max(1, Math.floor(count / 4))) : [];
  const squares = bases.map((base) => base ** 2);
  const most = niveau === "ce1" ? 20 : isPrimary ? 50 : 100;
  // Squares are taken out, since a 16 drawn here would repeat the result of 4².
  const answers = shuffled(upTo(3, most).filter((value) => !squares.includes(value)));

  const pairs: Pair[] = [
    ...fractions.map(([top, bottom]) => ({
      calculation: `${top}/${bottom}`,
      result: isPrimary ? `${2 * top}/${2 * bottom}` : `${(100 * top) / bottom} %`,
    })),
    ...bases.map((base) => ({ calculation: `${base}²`, result: String(base ** 2) })),
    ...answers
      .slice(0, count - fractions.length - bases.length)
      .map((value, i) => ({ calculation: calculationOf(value, i, niveau, isPrimary), result: String(value) })),
  ];
  return shuffled(
    pairs.flatMap(({ calculation, result }, pair): MemoryCard[] => [
      { pair, kind: "calculation", text: calculation },
      { pair, kind: "result", text: result },
    ]),
  );
}

/** The operations alternate. */
function calculationOf(value: number, place: number, niveau: Niveau, isPrimary: boolean): string {
  const turn = niveau === "ce1" ? 0 : place % 3;
  if (turn === 1) {
    // The quotient must be at least 2, which rules out 1 × 7. For 12 the factors are 2, 3, 4 and
    // 6; a prime has none and becomes a subtraction instead.
    const factors = upTo(2, 9).filter((factor) => value % factor === 0 && value / factor >= 2);
    if (factors.length) {
      const factor = drawOne(chance, factors);
      return `${value / factor} × ${factor}`;
    }
    const taken = chance(2, isPrimary ? 15 : 50);
    return `${value + taken} − ${taken}`;
  }
  // At primary levels this turn falls through to an addition.
  if (turn === 2 && !isPrimary) {
    const divisor = chance(2, 9);
    return `${value * divisor} ÷ ${divisor}`;
  }
  // Answers start at 3, so both terms can be at least 1.
  const first = chance(1, value - 1);
  return `${first} + ${value - first}`;
}
