/*
 * Makes power, root and trigonometry questions for shared rounds. genPuissance reads the level
 * from the game state, draws a kind of question listed for it and then the numbers, while genTrigo
 * draws a ready text with its answer. Neither takes the bonus.
 */
import { state } from "../../../core/game-state.ts";
import type { Question } from "../../../core/question.ts";
import { pick, rand } from "../../../core/random.ts";

export const superscript = (n: number): string => String(n).replace(/\d/g, (digit) => "⁰¹²³⁴⁵⁶⁷⁸⁹"[Number(digit)]!);

type Power = "square" | "cube" | "tens" | "root" | "compound";

const POWERS: Record<string, readonly Power[]> = {
  "5eme": ["square", "cube"],
  "4eme": ["square", "tens", "root"],
  "3eme": ["square", "cube", "tens", "root"],
  "2nde": ["square", "cube", "tens", "root", "compound"],
  "1ere": ["square", "cube", "tens", "root", "compound"],
  terminale: ["square", "cube", "tens", "root", "compound"],
  concours: ["square", "cube", "tens", "root", "compound"],
};
/**
 * A level without an entry takes the fallback written at the draw: squares go up to 25² at 2nde,
 * but up to 30² at 1ere.
 */
const LARGEST_SQUARE: Record<string, number> = { "5eme": 12, "4eme": 15, "3eme": 20, "2nde": 25 };
const LARGEST_CUBE: Record<string, number> = { "5eme": 10, "3eme": 10 };
const LARGEST_ROOT: Record<string, number> = { "4eme": 12, "3eme": 15 };

export function genPuissance(): Question {
  const niveau = state.niveau ?? "";
  // A level that is null or has no row, such as cm2, gets squares alone, with n from 2 to 30.
  switch (pick(POWERS[niveau] ?? (["square"] as const))) {
    case "square": {
      const n = rand(2, LARGEST_SQUARE[niveau] ?? 30);
      return { texte: `${n}²`, reponse: n ** 2 };
    }
    case "cube": {
      const n = rand(2, LARGEST_CUBE[niveau] ?? 12);
      return { texte: `${n}³`, reponse: n ** 3 };
    }
    case "root": {
      // The answer is drawn first and squared for the text, so the root is a whole number: n = 12
      // gives √144.
      const n = rand(2, LARGEST_ROOT[niveau] ?? 20);
      return { texte: `√${n ** 2}`, reponse: n };
    }
    case "tens": {
      const small = niveau === "4eme";
      // This draw chooses between a bare power of ten and a multiple, which needs two more draws,
      // factor before exponent. The largest results are 10⁵ = 100000 and 9 × 10⁴ = 90000.
      if (rand(0, 1) === 1) {
        const exponent = rand(2, small ? 4 : 5);
        return { texte: `10${superscript(exponent)}`, reponse: 10 ** exponent };
      }
      const factor = rand(2, small ? 5 : 9);
      const exponent = rand(2, small ? 3 : 4);
      return { texte: `${factor} × 10${superscript(exponent)}`, reponse: factor * 10 ** exponent };
    }
    case "compound": {
      const base = rand(2, 5);
      const exponent = rand(3, 5);
      return { texte: `${base}${superscript(exponent)}`, reponse: base ** exponent };
    }
  }
}

const TRIGO: readonly (readonly [string, number])[] = [
  ["sin(0) = ?", 0],
  ["cos(0) = ?", 1],
  ["tan(0) = ?", 0],
  ["sin(π) = ?", 0],
  ["cos(π) = ?", -1],
  ["tan(π) = ?", 0],
  ["sin(π/2) = ?", 1],
  ["cos(π/2) = ?", 0],
  ["sin(2π) = ?", 0],
  ["cos(2π) = ?", 1],
  ["2 × sin(π/2) = ?", 2],
  ["3 × cos(0) = ?", 3],
  ["5 × cos(π) = ?", -5],
  ["4 × sin(π) = ?", 0],
  ["7 × sin(0) = ?", 0],
  ["sin²(π/2) + cos²(π/2) = ?", 1],
  ["sin²(0) + cos²(0) = ?", 1],
  ["cos(−π) = ?", -1],
  ["sin(−π/2) = ?", -1],
];

export function genTrigo(): Question {
  const [texte, reponse] = pick(TRIGO);
  return { texte, reponse };
}
