/*
 * Makes questions on derivatives and on logarithms with exponentials. Both exported functions pick
 * one small generator from a list and call it with the bonus, which widens some of the ranges. The
 * generator draws its numbers, then builds the text and the answer from the same values, so the
 * two agree. The answers are whole numbers.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";
import { superscript } from "./operations.ts";

/** Another term of a polynomial, or nothing for 0. */
const term = (n: number, unknown = "") => (n === 0 ? "" : ` ${n > 0 ? "+" : "−"} ${Math.abs(n)}${unknown}`);

const DERIVATIVES: readonly ((bonus: number) => Question)[] = [
  (bonus) => {
    const a = rand(1, 5 + bonus);
    const b = rand(-5, 5);
    const c = rand(-9, 9);
    const x = rand(1, 5);
    // The derivative is 2ax + b, and c only appears in the text. With a = 2, b = 4, c = 3 and x =
    // 2 the answer is 2 × 2 × 2 + 4 = 12.
    return { texte: `f(x) = ${a}x²${term(b, "x")}${term(c)}, f′(${x}) = ?`, reponse: 2 * a * x + b };
  },
  (bonus) => {
    const a = rand(1, 3 + Math.min(bonus, 3));
    const b = rand(-4, 4);
    const x = rand(1, 3);
    return { texte: `f(x) = ${a}x³${term(b, "x")}, f′(${x}) = ?`, reponse: 3 * a * x * x + b };
  },
  (bonus) => {
    const a = rand(2, 9 + bonus);
    const b = rand(1, 9);
    const x = rand(1, 9);
    return { texte: `f(x) = ${a}x + ${b}, f′(${x}) = ?`, reponse: a };
  },
];

function exponentialAtZero(): Question {
  const k = rand(2, 7);
  return { texte: `f(x) = ${k}·e^x, f′(0) = ?`, reponse: k };
}

export const genDerivee = (bonus: number): Question =>
  pick(state.niveau === "terminale" ? [...DERIVATIVES, exponentialAtZero] : DERIVATIVES)(bonus);

const LOGARITHMS: readonly ((bonus: number) => Question)[] = [
  (bonus) => {
    const n = rand(2, 8 + bonus);
    return { texte: `ln(e${superscript(n)}) = ?`, reponse: n };
  },
  (bonus) => {
    const n = rand(2, 15 + bonus);
    return { texte: `e^(ln ${n}) = ?`, reponse: n };
  },
  () => {
    const a = rand(1, 6);
    const b = rand(1, 6);
    return { texte: `ln(e${superscript(a)} × e${superscript(b)}) = ?`, reponse: a + b };
  },
  () => {
    const a = rand(2, 9);
    // b stops at a, so the answer is 0 or more.
    const b = rand(1, a);
    return { texte: `ln(e${superscript(a)} / e${superscript(b)}) = ?`, reponse: a - b };
  },
  () => (rand(0, 1) === 0 ? { texte: "ln(1) = ?", reponse: 0 } : { texte: "ln(e) = ?", reponse: 1 }),
  () => ({ texte: "e⁰ = ?", reponse: 1 }),
];

export const genLogExp = (bonus: number): Question => pick(LOGARITHMS)(bonus);
