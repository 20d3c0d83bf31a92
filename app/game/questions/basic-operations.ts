// Addition, subtraction, multiplication and exact division. The adaptive bonus allows larger numbers.

import type { Niveau } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import { formaterNombreAleatoire } from "../../core/language/number-words.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel, drawRange, isFromLevel, type Range } from "./level-draws.ts";
import { buildVerticalQuestionHtml } from "./question-layout.ts";

/**
 * Either a range that the bonus can affect, or a fixed list of numbers that ignores it.
 */
type Operand = Range | { oneOf: readonly number[] };

/**
 * Every level needs an entry in `operands`, since there is no fallback range.
 */
interface BasicOperation {
  sign: string;
  /** The first level with signed operands, if the player has chosen negative numbers. */
  signedFrom: Niveau;
  /** The ranges of the two operands; for a division, of the divisor and the quotient. */
  operands: Record<Niveau, readonly [Operand, Operand]>;
}

/**
 * For operations that draw both operands in the same way. The two are still drawn separately.
 */
const twice = (operand: Operand): [Operand, Operand] => [operand, operand];

/**
 * `satisfies` checks each entry but keeps the four exact keys, from which genBasicOperation takes
 * the type of its `id`. An operation added here also needs its result computed there, or it is
 * treated as an addition.
 */
const BASIC_OPERATIONS = {
  addition: {
    sign: "+",
    signedFrom: "5eme",
    operands: {
      ce1: twice([2, 9, 1, 5]),
      ce2: twice([5, 30, 1, 8]),
      cm1: twice([2, 50, 3, 10]),
      cm2: twice([10, 500, 20]),
      "6eme": twice([10, 500, 20]),
      "5eme": twice([50, 1000, 50]),
      "4eme": twice([100, 2000, 100]),
      "3eme": twice([100, 5000, 200]),
      "2nde": twice([500, 10000, 500]),
      "1ere": twice([1000, 20000, 1000]),
      terminale: twice([5000, 50000, 2000]),
      concours: twice([100, 9999]),
    },
  },
  soustraction: {
    sign: "−",
    signedFrom: "5eme",
    // biome-ignore format: a table
    operands: {
      ce1: [[5, 20, 1, 6], [1, 9, 1, 4]],
      ce2: [[10, 50, 1, 10], [2, 20, 1, 6]],
      cm1: [[10, 99, 3, 10], [2, 50, 2, 10]],
      cm2: [[50, 999, 20], [10, 500, 10]],
      "6eme": [[50, 1000, 20], [10, 500, 12]],
      "5eme": [[100, 2000, 50], [50, 1000, 25]],
      "4eme": [[200, 5000, 100], [100, 3000, 50]],
      "3eme": [[500, 10000, 200], [200, 5000, 100]],
      "2nde": [[1000, 20000, 500], [500, 10000, 250]],
      "1ere": [[2000, 30000, 1000], [1000, 15000, 500]],
      terminale: [[5000, 80000, 2000], [2000, 40000, 1000]],
      concours: twice([100, 9999]),
    },
  },
  multiplication: {
    sign: "×",
    signedFrom: "4eme",
    // biome-ignore format: a table
    operands: {
      ce1: [{ oneOf: [2, 3, 4, 5] }, [1, 10]],
      ce2: [[2, 9], [1, 10]],
      cm1: [[2, 9], [1, 10]],
      cm2: [[2, 9], [1, 10]],
      "6eme": twice([2, 12, 1, 5]),
      "5eme": twice([2, 15, 1, 5]),
      "4eme": [[3, 20, 1, 10], [3, 25, 1, 10]],
      "3eme": [[5, 25, 1, 10], [5, 30, 1, 10]],
      "2nde": twice([11, 30, 1]),
      "1ere": twice([12, 40, 1]),
      terminale: twice([15, 50, 1]),
      concours: [[11, 50, 1], [11, 99]],
    },
  },
  division: {
    sign: "÷",
    signedFrom: "4eme",
    // biome-ignore format: a table
    operands: {
      ce1: [{ oneOf: [2, 5, 10] }, [1, 5]],
      ce2: [[2, 9], [1, 10]],
      cm1: [[2, 9], [1, 10]],
      cm2: [[2, 9], [1, 10]],
      "6eme": twice([2, 12, 1, 3]),
      "5eme": [[2, 12, 1, 5], [3, 15, 1, 5]],
      "4eme": [[3, 15, 1, 5], [5, 20, 1, 5]],
      "3eme": [[5, 20, 1, 5], [5, 25, 1, 5]],
      "2nde": [[7, 25, 1], [7, 30, 1]],
      "1ere": [[9, 30, 1], [9, 35, 1]],
      terminale: [[11, 40, 1], [11, 45, 1]],
      concours: [[6, 25], [11, 50]],
    },
  },
} satisfies Record<string, BasicOperation>;

const draw = (operand: Operand, bonus: number): number =>
  "oneOf" in operand ? pick(operand.oneOf) : drawRange(operand, bonus);

/**
 * Brackets keep a negative operand apart from the sign of the operation: 5 and -7 give "5  +
 * (-7)".
 */
const written = (n: number): string => (n < 0 ? `(${n})` : formaterNombreAleatoire(n));

/**
 * Draws two operands for the current level, gives them signs if allowed, then derives the result
 * and, for a division, the number to divide.
 */
export function genBasicOperation(id: keyof typeof BASIC_OPERATIONS, bonus: number): Question {
  const { sign, signedFrom, operands }: BasicOperation = BASIC_OPERATIONS[id];
  const [first, second] = operands[currentLevel()];
  let [a, b] = [draw(first, bonus), draw(second, bonus)];
  // Both conditions are needed: the player's choice and a level that is high enough.
  const signs = state.negatifs && isFromLevel(signedFrom);
  // Each operand gets its sign independently, so both, one or neither can be negative.
  if (signs) [a, b] = [rand(0, 1) ? -a : a, rand(0, 1) ? -b : b];

  // The sum is the default, and the other three operations overwrite it.
  let reponse = a + b;
  if (id === "soustraction") {
    // Without signs the larger number goes first, so the result is never negative: 12 and 15
    // become 15 − 12 = 3. With signs the order stays, and 12 − 15 = -3 is a valid question.
    if (a < b && !signs) [a, b] = [b, a];
    reponse = a - b;
  }
  if (id === "multiplication") reponse = a * b;
  // The draws are the divisor and the quotient, so the division always comes out even: 4 and 7
  // become 28 ÷ 4 = 7. The right side is evaluated before anything is assigned, so the product
  // uses the old values.
  if (id === "division") [a, b, reponse] = [a * b, a, b];

  // Only the levels below cm1 get the column layout. It must be built after the swap above, so
  // that the larger number is on top.
  const inColumns = id !== "division" && !isFromLevel("cm1");
  return {
    texte: `${written(a)}  ${sign}  ${written(b)}`,
    reponse,
    html: inColumns ? buildVerticalQuestionHtml(a, b, sign) : "",
  };
}
