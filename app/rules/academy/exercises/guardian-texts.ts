// The riddles for a missing number and for the next number of a sequence. Answer and texts depend on the operands
// alone, so that a stored riddle can be checked.
import { factor, term, withComma } from "../../forge/exercise-kind.ts";
import type { Mechanic } from "./academy-question.ts";

/**
 * The prompt must lead to exactly this answer, and the explanation repeats the calculation with
 * the same numbers.
 */
export interface Riddle {
  answer: number;
  prompt: string;
  explanation: string;
}

/** All operand names that riddles use. The operands of one exercise have only the names of its kind. */
export type RiddleOperands = Readonly<
  Record<"a" | "b" | "c" | "count" | "cost" | "n" | "scale" | "start" | "step" | "x", number>
>;

/** `known`: the answer of the forge's own exercise. */
type Render = (operands: RiddleOperands, known: number) => Riddle;

/**
 * Six decimals are more than a scale of 10 or 100 needs, so no digit is lost: 25 / 100 stays 0.25.
 */
const rounded = (value: number): number => Math.round(value * 1_000_000) / 1_000_000;

const riddle = (answer: number, prompt: string, explanation: string): Riddle => ({ answer, prompt, explanation });

/**
 * Keyed by kind. The string keys are not checked by the compiler, so a kind added to
 * GUARDIAN_KINDS needs a renderer here too.
 */
const missing: Readonly<Record<string, Render>> = {
  add: ({ a, b }) =>
    riddle(b, `Complète la case : ${a} + □ = ${a + b}.`, `${a + b} − ${a} = ${b}. Donc ${a} + ${b} = ${a + b}.`),

  multiply: ({ a, b }) =>
    riddle(b, `Complète la case : ${a} × □ = ${a * b}.`, `${a * b} ÷ ${a} = ${b}. Donc ${a} × ${b} = ${a * b}.`),

  // The integers are added before the division, which keeps the total free of binary rounding
  // errors. With a = 3, b = 5 and scale = 10, the riddle is 0,3 + □ = 0,8 and the answer 0.5.
  decimal({ a, b, scale }) {
    const [x, y, total] = [a, b, a + b].map((value) => withComma(value / scale));
    return riddle(rounded(b / scale), `Complète la case : ${x} + □ = ${total}.`, `${total} − ${x} = ${y}.`);
  },

  proportion({ count, cost }) {
    // Whole for drawn operands, because the cost is drawn as a multiple of the count: 28 coins for
    // 4 books give 7.
    const price = cost / count;
    return riddle(
      price,
      `${count} grimoires identiques coûtent ${cost} pièces. Complète le prix d’un grimoire : □ pièces.`,
      `On partage le prix entre les ${count} grimoires : ${cost} ÷ ${count} = ${price} pièces.`,
    );
  },

  // The forge's operands are read as □ + a = b. With a = −3 and b = 4 the answer is 4 − (−3) = 7.
  equation: ({ a, b }) =>
    riddle(
      b - a,
      `Complète la case : □ ${term(a)} = ${b}.`,
      `On effectue l’opération inverse : ${b} − ${factor(a)} = ${b - a}.`,
    ),

  affine({ a, b, c }) {
    // Drawn operands build c from a whole x, so the division leaves no remainder: a = 3, b = −2
    // and c = 10 give 12 / 3 = 4.
    const x = (c - b) / a;
    return riddle(
      x,
      `Complète la case : ${a} × □ ${term(b)} = ${c}.`,
      `On retire ${factor(b)}, puis on divise par ${a} : (${c} − ${factor(b)}) ÷ ${a} = ${x}.`,
    );
  },

  // The exercise is turned round: its result u₄ = 17 is given, and with a step of 3 the start 17 −
  // 12 = 5 is asked.
  sequence: ({ start, step, n }, known) =>
    riddle(
      start,
      `Une suite arithmétique a pour raison ${step} et u${n} = ${known}. Complète son premier terme : u₀ = □.`,
      `u₀ = u${n} − ${n} × ${step} = ${known} − ${n * step} = ${start}.`,
    ),

  // The constant c disappears in the derivative. For a = 2, b = 1 and x = 3 the known value is 13,
  // and 4x + 1 = 13 leads back to 3. A drawn a is never 0, so there is one solution.
  derivative: ({ a, b, c, x }, known) =>
    riddle(
      x,
      `Soit f(x) = ${a}x² ${term(b)}x ${term(c)}. Complète la case : f’(□) = ${known}.`,
      `f’(x) = ${2 * a}x ${term(b)}. Résoudre ${2 * a}x ${term(b)} = ${known} donne x = ${x}.`,
    ),

  // The bounds 4 and 15 in the prompt repeat the range in drawOperands by hand, so both must
  // change together. With n = 6 there are 6 × 5 ÷ 2 = 15 pairs.
  combinations: ({ n }, known) =>
    riddle(
      n,
      `On peut former ${known} paires différentes à partir d’un groupe. Complète le nombre de personnes : □. Le nombre recherché est un entier positif entre 4 et 15.`,
      `Avec ${n} personnes : ${n} × ${n - 1} ÷ 2 = ${known} paires. Sur les entiers positifs, ce nombre de paires augmente avec le groupe.`,
    ),
};

const sequence: Readonly<Record<string, Render>> = {
  add: ({ a, b }) =>
    riddle(
      a + 3 * b,
      `Règle : ajoute ${b} à chaque étape. Complète la suite : ${a} ; ${a + b} ; ${a + 2 * b} ; □.`,
      `On ajoute encore ${b} au dernier nombre : ${a + 2 * b} + ${b} = ${a + 3 * b}.`,
    ),

  decimal({ a, b, scale }) {
    // The change comes first, then four terms. Three are shown and the fourth appears only in the
    // explanation: 1,2 ; 1,7 ; 2,2 and then 2,7 for a = 12, b = 5 and scale = 10.
    const [change, ...terms] = [b, a, a + b, a + 2 * b, a + 3 * b].map((value) => withComma(value / scale));
    return riddle(
      rounded((a + 3 * b) / scale),
      `Règle : ajoute ${change} à chaque étape. Complète la suite : ${terms.slice(0, 3).join(" ; ")} ; □.`,
      `On garde la même différence : ${terms[2]} + ${change} = ${terms[3]}.`,
    );
  },

  // The rule names the direction in words and therefore prints the absolute value. From a = −7 and
  // b = −3 comes "soustrais 3", with −7 ; −10 ; −13 and the answer −16.
  signed: ({ a, b }) =>
    riddle(
      a + 3 * b,
      `Règle : ${b < 0 ? "soustrais" : "ajoute"} ${Math.abs(b)} à chaque étape. Complète la suite : ${a} ; ${a + b} ; ${a + 2 * b} ; □.`,
      `On applique encore la variation ${b < 0 ? b : `+${b}`} : ${a + 2 * b} + ${factor(b)} = ${a + 3 * b}.`,
    ),

  // Images at 0, 1 and 2 form a row with step a. For a = 2 and b = −1 they are −1, 1 and 3, so
  // f(3) is 5.
  affine: ({ a, b }) =>
    riddle(
      3 * a + b,
      `La fonction f(x) = ${a}x ${term(b)} donne f(0) = ${b}, f(1) = ${a + b}, f(2) = ${2 * a + b}. Complète la suite des images : f(3) = □.`,
      `On remplace x par 3 : f(3) = ${a} × 3 ${term(b)} = ${3 * a + b}.`,
    ),

  // Three terms are printed, up to u₂. Drawn values of n start at 3, so the asked term is not
  // among them.
  sequence: ({ start, step, n }) =>
    riddle(
      start + n * step,
      `Règle : u₀ = ${start} et on ajoute ${step} à chaque étape. Début : ${start} ; ${start + step} ; ${start + 2 * step} ; … Complète u${n} = □.`,
      `u${n} = u₀ + ${n} × ${step} = ${start} + ${n * step} = ${start + n * step}.`,
    ),
};

/**
 * "target" is left out because its riddle is made from the forge's own text in
 * exercise-parameters.ts.
 */
export const riddles: Readonly<Record<Exclude<Mechanic, "target">, typeof missing>> = { missing, sequence };
