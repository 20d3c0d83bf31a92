/*
 * Makes questions with decimal numbers for one randomly chosen kind of calculation that suits the
 * level. Operands are drawn as whole counts of tenths or hundredths and then scaled down. The
 * result is computed in floating point and rounded to the places it can really have. Every
 * question passes through ask(), which writes the operands with a decimal comma and marks the
 * question as decimal.
 */
import type { Niveau } from "../../core/catalogue/tables.ts";
import { state } from "../../core/game-state.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { choose, currentLevel, isFromLevel } from "./level-draws.ts";

type Kind = "add" | "sub" | "mult10" | "div10" | "mult_integer" | "mult" | "div_integer";

/**
 * Levels that are not listed use LAST_KINDS.
 */
const KINDS: Partial<Record<Niveau, readonly Kind[]>> = {
  cm1: ["add", "sub", "mult10"],
  cm2: ["add", "sub", "mult_integer", "mult10"],
  "6eme": ["add", "sub", "mult_integer", "mult", "div_integer", "mult10", "div10"],
  "5eme": ["add", "sub", "mult_integer", "div10"],
};
const LAST_KINDS: readonly Kind[] = ["add", "sub", "mult", "div_integer", "div10"];

/** Draws a whole number of the smallest decimal unit, so that no rounding error of binary fractions appears. */
const decimal = (max: number, places: number): number => rand(1, max * 10 ** places) / 10 ** places;
/**
 * Flips the sign half of the time, but only if signs are allowed.
 */
const signed = (n: number, signs: boolean): number => (signs && rand(0, 1) === 1 ? -n : n);
/** All results have at most this many decimal places, so rounding only removes errors of binary fractions. */
const exact = (n: number, places = 2): number => Math.round(n * 10 ** places) / 10 ** places;

/**
 * The answer stays a number with a point; only the text gets a comma. -2.5 is written "(-2,5)".
 */
const written = (n: number): string => (n < 0 ? `(${n})` : String(n)).replace(".", ",");
const ask = (a: number, sign: string, b: number, reponse: number): Question => ({
  texte: `${written(a)}  ${sign}  ${written(b)}`,
  reponse,
  _decimal: true,
});

export function genDecimale(bonus: number): Question {
  const level = currentLevel();
  const primary = !isFromLevel("6eme");
  const kind = pick(KINDS[level] ?? LAST_KINDS);
  // cm1 works with tenths only. Some kinds below set their own number of places.
  const places = level === "cm1" ? 1 : rand(1, 2);

  if (kind === "add" || kind === "sub") {
    const signs = state.negatifs && isFromLevel("5eme");
    // The bonus adds at most 3 before 6eme, but 2 per step from there on: a bonus of 4 gives 38.
    const max = primary ? 10 + Math.min(bonus, 3) : 30 + 2 * bonus;
    const a = signed(decimal(max, places), signs);
    const b = signed(decimal(primary ? 10 : max, places), signs);
    // Without rounding, 0.1 + 0.2 would give 0.30000000000000004.
    if (kind === "add") return ask(a, "+", b, exact(a + b));
    // Without signs the operands are swapped if needed, so the result is not negative: 2.5 and 7.1
    // become 7,1 − 2,5 = 4.6.
    return a < b && !signs ? ask(b, "−", a, exact(b - a)) : ask(a, "−", b, exact(a - b));
  }
  if (kind === "mult10") {
    const a = decimal(10, places);
    const factor = choose(level === "cm1" ? [10] : [10, 100]);
    return ask(a, "×", factor, exact(a * factor));
  }
  if (kind === "div10") {
    const a = decimal(99, 1);
    const divisor = pick(level === "5eme" ? [10, 100] : [10, 100, 1000]);
    // One place divided by up to 1000 needs four: 45.7 ÷ 1000 = 0.0457. The default of two would
    // lose digits.
    return ask(a, "÷", divisor, exact(a / divisor, 4));
  }
  if (kind === "mult_integer") {
    const a = decimal(primary ? 10 : 15, level === "cm2" ? places : 1);
    const factor = rand(2, 9);
    return ask(a, "×", factor, exact(a * factor));
  }
  // Only "mult" and "div_integer" get this far.
  const signs = state.negatifs && isFromLevel("4eme");
  const a = signed(decimal(10, 1), signs);
  if (kind === "mult") {
    const b = signed(decimal(10, 1), signs);
    // One place times one place gives at most two: 2.3 × 4.7 = 10.81.
    return ask(a, "×", b, exact(a * b));
  }
  const divisor = signed(rand(2, 9), signs);
  // Works backwards from the quotient a, so the division comes out even: a = 3.7 and divisor 4
  // show 14,8 ÷ 4. The product needs rounding because it is printed.
  return ask(exact(a * divisor, 1), "÷", divisor, a);
}
