import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";

/** Sorted by difficulty. Each point of the bonus allows the next one. */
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
  const [a, b, c] = pick(TRIPLES.slice(0, 5 + bonus));
  // The spelling "Hypétenuse" must stay, because translations and stored questions contain it.
  return pick([
    { texte: `Triangle rectangle : a = ${a}, b = ${b}. Hypétenuse c = ?`, reponse: c },
    { texte: `Triangle rectangle : a = ${a}, c = ${c}. Côté b = ?`, reponse: b },
    { texte: `Triangle rectangle : b = ${b}, c = ${c}. Côté a = ?`, reponse: a },
  ]);
}

export function genThales(bonus: number): Question {
  const [scale, ad, ae] = [rand(2, Math.min(4, 2 + bonus)), rand(2, 6), rand(2, 8)];
  const [ab, ac] = [ad * scale, ae * scale];
  const [measures, reponse] = pick([
    [`AC = ${ac} cm. AE = ? cm`, ae],
    [`AE = ${ae} cm. AC = ? cm`, ac],
  ] as const);
  return {
    texte:
      "Dans le triangle ABC, D appartient à [AB], E à [AC] et (DE) est parallèle à (BC). " +
      `AD = ${ad} cm, AB = ${ab} cm, ${measures}`,
    reponse,
  };
}

/** Only values that are whole numbers, because the keypad has no square root. */
const REMARKABLE_VALUES = [
  ["sin(0)", 0],
  ["cos(0)", 1],
  ["tan(0)", 0],
  ["sin(π)", 0],
  ["cos(π)", -1],
  ["tan(π)", 0],
  ["sin(π/2)", 1],
  ["cos(π/2)", 0],
  ["sin(2π)", 0],
  ["cos(2π)", 1],
  ["2 × sin(π/2)", 2],
  ["3 × cos(0)", 3],
  ["5 × cos(π)", -5],
  ["4 × sin(π)", 0],
  ["7 × sin(0)", 0],
  ["sin²(π/2) + cos²(π/2)", 1],
  ["sin²(0) + cos²(0)", 1],
  ["cos(−π)", -1],
  ["sin(−π/2)", -1],
] as const;

export function genTrigo(): Question {
  const [expression, reponse] = pick(REMARKABLE_VALUES);
  return { texte: `${expression} = ?`, reponse };
}
