/*
 * Makes right-triangle and proportional-length questions from fixed tables of whole numbers. Each
 * generator draws the table row first and the length to ask second, and a larger bonus opens later
 * rows.
 */
import type { Question } from "../../../core/question.ts";
import { rand } from "../../../core/random.ts";

const TRIPLES = [
  [3, 4, 5],
  [5, 12, 13],
  [6, 8, 10],
  [8, 15, 17],
  [7, 24, 25],
  [9, 12, 15],
  [9, 40, 41],
  [12, 16, 20],
  [15, 20, 25],
  [20, 21, 29],
] as const;

export function genPythagore(bonus: number): Question {
  // Bonus 0 reaches indexes 0 to 4, and from bonus 5 the cap of 9 keeps the index inside the ten
  // rows.
  const [a, b, c] = TRIPLES[rand(0, Math.min(9, 4 + bonus))]!;
  const asked = rand(0, 2);
  // The spelling "Hypétenuse" must stay: all clients make the same text, and it is the key of the translations.
  if (asked === 0) return { texte: `Triangle rectangle : a = ${a}, b = ${b}. Hypétenuse c = ?`, reponse: c };
  if (asked === 1) return { texte: `Triangle rectangle : a = ${a}, c = ${c}. Côté b = ?`, reponse: b };
  return { texte: `Triangle rectangle : b = ${b}, c = ${c}. Côté a = ?`, reponse: a };
}

/** AB, AC, DE, DF. */
const RATIOS = [
  [3, 5, 6, 10],
  [4, 6, 8, 12],
  [2, 5, 4, 10],
  [3, 7, 9, 21],
  [5, 8, 15, 24],
  [6, 10, 9, 15],
  [4, 10, 6, 15],
  [3, 9, 5, 15],
] as const;

export function genThales(bonus: number): Question {
  // AB/AC equals DE/DF in each row, as in 3/5 = 6/10. Bonus 0 reaches four rows, bonus 4 or more
  // all eight.
  const [ab, ac, de, df] = RATIOS[rand(0, Math.min(7, 3 + bonus))]!;
  return rand(0, 1) === 0
    ? { texte: `Thalès : AB = ${ab}, AC = ${ac}, DE = ${de}. DF = ?`, reponse: df }
    : { texte: `Thalès : AB = ${ab}, AC = ${ac}, DF = ${df}. DE = ?`, reponse: de };
}
