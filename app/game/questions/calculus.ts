// Derivatives, exponentials and logarithms with whole results.
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel } from "./level-draws.ts";

/**
 * A kind draws its own numbers and returns text and answer together. Those that do not depend on
 * the bonus simply leave out the parameter.
 */
type Kind = (bonus: number) => Question;

/** Another term of a polynomial: " + 3x", " − 3x", or nothing for 0. */
const term = (n: number, unknown: string): string => (n ? ` ${n < 0 ? "−" : "+"} ${Math.abs(n)}${unknown}` : "");

/**
 * Whole coefficients and a whole x keep each derivative whole. The leading coefficient is at least
 * 1, so the highest term never disappears.
 */
const DERIVATIVES: readonly Kind[] = [
  (bonus) => {
    // The constant c has no effect on the answer. With a = 3, b = -2 and x = 2, the derivative 2ax
    // + b is 12 - 2 = 10.
    const [a, b, c, x] = [rand(1, 5 + bonus), rand(-5, 5), rand(-9, 9), rand(1, 5)];
    return { texte: `f(x) = ${a}x²${term(b, "x")}${term(c, "")}, f′(${x}) = ?`, reponse: 2 * a * x + b };
  },
  (bonus) => {
    // The bonus counts for at most 3 here, because a is multiplied by 3x². With a = 2, b = -1 and
    // x = 3, the answer is 54 - 1 = 53.
    const [a, b, x] = [rand(1, 3 + Math.min(bonus, 3)), rand(-4, 4), rand(1, 3)];
    return { texte: `f(x) = ${a}x³${term(b, "x")}, f′(${x}) = ?`, reponse: 3 * a * x * x + b };
  },
  (bonus) => {
    // The slope is the same everywhere, so the x in the question does not matter.
    const [a, b, x] = [rand(2, 9 + bonus), rand(1, 9), rand(1, 9)];
    return { texte: `f(x) = ${a}x + ${b}, f′(${x}) = ?`, reponse: a };
  },
  () => {
    const k = rand(2, 7);
    return { texte: `f(x) = ${k}·e^x, f′(0) = ?`, reponse: k };
  },
];

/**
 * The derivative is n/x, which is n at 1. It is kept out of DERIVATIVES because it needs
 * logarithms.
 */
const DERIVATIVE_OF_LN: Kind = () => {
  const n = rand(1, 6);
  return { texte: `f(x) = ${n}·ln(x), définie pour x > 0. f′(1) = ?`, reponse: n };
};

const EXPONENTIALS: readonly Kind[] = [
  () => ({ texte: "e⁰ = ?", reponse: 1 }),
  () => {
    const [a, b] = [rand(1, 6), rand(1, 6)];
    return { texte: `e^${a} × e^${b} = e^? ; quel est l'exposant ?`, reponse: a + b };
  },
  () => {
    const a = rand(2, 9);
    // b is at most a, so the exponent of the quotient is never negative; equal exponents give 0.
    const b = rand(1, a);
    return { texte: `e^${a} ÷ e^${b} = e^? ; quel est l'exposant ?`, reponse: a - b };
  },
  () => {
    // x is drawn first and the right side follows from it: a = 4 and x = 3 show e^7.
    const [a, x] = [rand(1, 6), rand(1, 6)];
    return { texte: `e^(x + ${a}) = e^${a + x}. x = ?`, reponse: x };
  },
];

/**
 * Each question reduces to an exponent or to the number inside, so no answer needs rounding.
 */
const LOGARITHMS: readonly Kind[] = [
  (bonus) => {
    const n = rand(2, 8 + bonus);
    return { texte: `ln(e^${n}) = ?`, reponse: n };
  },
  (bonus) => {
    const n = rand(2, 15 + bonus);
    return { texte: `e^(ln ${n}) = ?`, reponse: n };
  },
  () => {
    const [a, b] = [rand(1, 6), rand(1, 6)];
    return { texte: `ln(e^${a} × e^${b}) = ?`, reponse: a + b };
  },
  () => {
    const a = rand(2, 9);
    // As for the quotient of exponentials, b ≤ a keeps the answer at 0 or above: 8 and 3 give 5.
    const b = rand(1, a);
    return { texte: `ln(e^${a} / e^${b}) = ?`, reponse: a - b };
  },
  () =>
    pick([
      { texte: "ln(1) = ?", reponse: 0 },
      { texte: "ln(e) = ?", reponse: 1 },
    ]),
];

/** Logarithms are only taught in the last school year. */
const knowsLogarithms = (): boolean => currentLevel() !== "1ere";

/**
 * Every level except "1ere" also gets the logarithm question. The list is copied, so DERIVATIVES
 * itself stays unchanged.
 */
export const genDerivee = (bonus: number): Question =>
  pick(knowsLogarithms() ? [...DERIVATIVES, DERIVATIVE_OF_LN] : DERIVATIVES)(bonus);

export const genLogExp = (bonus: number): Question =>
  pick(knowsLogarithms() ? [...EXPONENTIALS, ...LOGARITHMS] : EXPONENTIALS)(bonus);
