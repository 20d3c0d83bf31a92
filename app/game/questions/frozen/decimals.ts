/*
 * Makes sums, differences, products and quotients with decimal numbers. The type of question, the
 * number of decimals and the whole factors or divisors come from the shared random functions,
 * while the decimal operands come from Math.random. Each result is rounded to the decimals it can
 * really have, then decimal() writes the text with commas and marks the question as decimal.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";

/**
 * Rounding also removes the noise of binary fractions: 0.1 + 0.2 comes back as 0.3.
 */
const round = (value: number, decimals: number) => Math.round(value * 10 ** decimals) / 10 ** decimals;

/**
 * An operand from the platform's own random source, also in a shared round. All clients do this, and a seeded draw here would
 * change every later question of the round.
 */
const ownDecimal = (low: number, high: number, decimals: number) => round(low + Math.random() * (high - low), decimals);

/**
 * Trailing zeros are not written, so an operand of 3.0 appears as "3".
 */
const comma = (n: number) => String(n).replace(".", ",");

const decimal = (a: number, sign: string, b: number, result: number): Question => ({
  texte: `${comma(a)}  ${sign}  ${comma(b)}`,
  reponse: result,
  _decimal: true,
});

const sum = (a: number, b: number, decimals: number) => decimal(a, "+", b, round(a + b, decimals));
const difference = (a: number, b: number, decimals: number) =>
  decimal(Math.max(a, b), "−", Math.min(a, b), round(Math.abs(a - b), decimals));

export function genDecimale(bonus: number): Question {
  if (state.niveau === "6eme") return atSixieme(rand(0, 2), bonus);
  if (state.niveau === "5eme") return atCinquieme(rand(0, 3), bonus);
  return atOtherLevels(rand(0, 3), bonus);
}

function atSixieme(type: number, bonus: number): Question {
  if (type === 0) return sum(ownDecimal(1, 20 + 2 * bonus, 1), ownDecimal(1, 10 + bonus, 1), 1);
  if (type === 1) return difference(ownDecimal(5, 25 + 2 * bonus, 1), ownDecimal(1, 10 + bonus, 1), 1);
  const a = ownDecimal(0.1, 10, rand(1, 2));
  const factor = pick([10, 100]);
  return decimal(a, "×", factor, round(a * factor, 2));
}

function atCinquieme(type: number, bonus: number): Question {
  // The two rand calls for the decimals belong to the seeded sequence and must stay, even though
  // the operands differ between clients.
  if (type === 0) return sum(ownDecimal(1, 50 + 5 * bonus, rand(1, 2)), ownDecimal(1, 30 + 3 * bonus, rand(1, 2)), 2);
  if (type === 1) {
    return difference(ownDecimal(5, 50 + 5 * bonus, rand(1, 2)), ownDecimal(1, 25 + 2 * bonus, rand(1, 2)), 2);
  }
  if (type === 2) {
    const a = ownDecimal(1, 15 + bonus, 1);
    const factor = rand(2, 9);
    return decimal(a, "×", factor, round(a * factor, 1));
  }
  const a = ownDecimal(1, 999, 0);
  const divisor = pick([10, 100, 1000]);
  // Three decimals are enough for a whole number divided by at most 1000: 7 ÷ 1000 = 0,007.
  return decimal(a, "÷", divisor, round(a / divisor, 3));
}

function atOtherLevels(type: number, bonus: number): Question {
  if (type === 0) return sum(ownDecimal(1, 100 + 10 * bonus, 2), ownDecimal(1, 50 + 5 * bonus, 2), 2);
  if (type === 1) return difference(ownDecimal(5, 100 + 10 * bonus, 2), ownDecimal(1, 50 + 5 * bonus, 2), 2);
  if (type === 2) {
    const a = ownDecimal(1, 20 + 2 * bonus, 1);
    const b = ownDecimal(1, 10 + bonus, 1);
    return decimal(a, "×", b, round(a * b, 2));
  }
  const quotient = ownDecimal(0.5, 15, 1);
  const divisor = rand(2, 8 + Math.min(bonus, 5));
  // The quotient is drawn first and the dividend calculated, so the division ends after one
  // decimal: 2.5 and 4 give 10 ÷ 4.
  return decimal(round(quotient * divisor, 1), "÷", divisor, quotient);
}
