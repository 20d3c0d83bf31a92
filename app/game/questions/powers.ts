/*
 * Makes questions on squares, cubes, powers of ten, roots and higher powers. genPuissance picks
 * one of the kinds open to the current level and calls it, and that function then draws its own
 * numbers within limits for the level.
 */
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { Question } from "../../core/question.ts";
import { pick, rand } from "../../core/random.ts";
import { currentLevel, isFromLevel } from "./level-draws.ts";

const superscript = (n: number): string => String(n).replace(/\d/g, (digit) => "⁰¹²³⁴⁵⁶⁷⁸⁹"[Number(digit)]!);

/**
 * The functions are named here before their declarations, which works because function
 * declarations are hoisted. As const arrow functions they would fail when the module loads.
 */
const KINDS: Partial<Record<Niveau, readonly (() => Question)[]>> = {
  "5eme": [square, cube],
  "4eme": [square, powerOfTen, root],
  "3eme": [square, cube, powerOfTen, root],
};

export function genPuissance(): Question {
  // Levels below 5eme have no entry and get squares alone. An unknown level counts as concours, so
  // it gets all five kinds.
  const kinds = isFromLevel("2nde") ? [square, cube, powerOfTen, root, compoundPower] : KINDS[currentLevel()];
  return pick(kinds ?? [square])();
}

function square(): Question {
  const largest: Partial<Record<Niveau, number>> = { "5eme": 12, "4eme": 15, "3eme": 20, "2nde": 25 };
  const n = rand(2, largest[currentLevel()] ?? 30);
  return { texte: `${n}²`, reponse: n ** 2 };
}

function cube(): Question {
  const n = rand(2, isFromLevel("2nde") ? 12 : 10);
  return { texte: `${n}³`, reponse: n ** 3 };
}

function root(): Question {
  const largest: Partial<Record<Niveau, number>> = { "4eme": 12, "3eme": 15 };
  // Drawing the root and showing its square keeps the answer whole: 15 gives √225.
  const n = rand(2, largest[currentLevel()] ?? 20);
  return { texte: `√${n ** 2}`, reponse: n };
}

function powerOfTen(): Question {
  const beginner = currentLevel() === "4eme";
  if (rand(0, 1) === 1) {
    const exponent = rand(2, beginner ? 4 : 5);
    return { texte: `10${superscript(exponent)}`, reponse: 10 ** exponent };
  }
  // The factor is drawn before the exponent. At 4eme the largest result is 5 × 10³ = 5000,
  // elsewhere 9 × 10⁴ = 90000.
  const [n, exponent] = [rand(2, beginner ? 5 : 9), rand(2, beginner ? 3 : 4)];
  return { texte: `${n} × 10${superscript(exponent)}`, reponse: n * 10 ** exponent };
}

function compoundPower(): Question {
  // Results run from 2³ = 8 to 5⁵ = 3125.
  const [n, exponent] = [rand(2, 5), rand(3, 5)];
  return { texte: `${n}${superscript(exponent)}`, reponse: n ** exponent };
}
