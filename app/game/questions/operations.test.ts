/*
 * Tests the standard question generators, and for translation also those of shared rounds. Seeded
 * cases pin exact texts and answers, while a broad sweep over levels, signs and bonuses
 * recalculates each text that can be read as arithmetic. The remaining tests cover Chinese texts,
 * the choice of operations and the limits of the bonus. They all work by changing the shared game
 * state, which is put back after each test.
 */
import { afterEach, expect, test } from "vitest";
import { LEVELS, type Niveau, OPERATIONS, type Operation } from "../../core/catalogue/tables.ts";
import { live, state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import type { Question } from "../../core/question.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";
import { genererQuestionPartageeLegacy046 } from "./frozen/frozen-engine.ts";
import { classicDifficultyBonus } from "./level-draws.ts";
import { classicOperationPool, genererQuestionStandard } from "./operations.ts";

/**
 * The level is read when the module loads, before a test changes it.
 */
const atStart = { niveau: state.niveau, negatifs: false, sharedRoundId: null };
afterEach(() => {
  Object.assign(state, atStart);
  live.sharedRoundRngState = null;
  // The translation test replaces this function, and without the deletion later tests would still
  // run in Chinese.
  delete page.savedLanguage;
});

/** Returns the question made with this state of the seeded generator. */
function questionFrom(seed: number, operation: Operation, niveau: Niveau, negatifs = false): Question {
  // Level, signs and seed are all set before the call, because the expected text depends on every
  // draw. An extra draw or a new order of draws in a generator can change the cases below.
  Object.assign(state, { niveau, negatifs, sharedRoundId: "round" });
  live.sharedRoundRngState = seed;
  return genererQuestionStandard(operation, 0);
}

/**
 * A case without a seed runs with seed 0. The others name a seed that leads to another form of the
 * operation, such as the comparison of fractions at 131.
 */
type Case = [operation: Operation, niveau: Niveau, texte: string, reponse: number, seed?: number, signs?: true];
const cases: Case[] = [
  ["puissance", "terminale", "5³", 125],
  ["trigo", "1ere", "cos(π) = ?", -1],
  ["durees", "ce2", "1 h 46 min = ? minutes en tout", 106],
  ["durees", "4eme", "1 h 35 min + 35 min = 2 h ? min", 10],
  ["pythagore", "4eme", "Triangle rectangle : a = 5, b = 12. Hypétenuse c = ?", 13],
  [
    "thales",
    "3eme",
    "Dans le triangle ABC, D appartient à [AB], E à [AC] et (DE) est parallèle à (BC). AD = 3 cm, AB = 6 cm, AE = 7 cm. AC = ? cm",
    14,
  ],
  ["derivee", "terminale", "f(x) = 1x³ + 3x, f′(3) = ?", 30],
  ["logexp", "terminale", "e^4 ÷ e^4 = e^? ; quel est l'exposant ?", 0],
  ["cascade", "cm1", "6 + (4 - 4)", 6],
  ["cascade", "2nde", "19 × 8 − 17", 135],
  ["trou", "ce1", "?  +  17  =  23", 6],
  ["complement", "5eme", "279  +  ?  =  1000", 721],
  ["double_moitie", "2nde", "Moitié de 1464", 732],
  ["ordre_grandeur", "4eme", "Arrondi de 23683 à la centaine", 23700],
  ["fraction", "cm1", "2/3 + 1/3 = ?/3", 3],
  ["fraction", "cm1", "2/2 est plus grand que 1/2 ? (1=oui, 2=non)", 1, 131],
  ["fraction", "cm2", "3/3 − 2/3 = ?/3", 1],
  ["fraction", "6eme", "6/4 − 4/4 = ?/4", 2],
  ["fraction", "5eme", "2/3 − 2/3 = ?/3", 0],
  ["fraction", "4eme", "-2/3 − -1/3 = ?/3", -1, 0, true],
  ["decimale", "cm1", "2,8  +  8,2", 11],
  ["decimale", "cm2", "8,2  +  6,7", 14.9],
  ["decimale", "cm2", "4,28  ×  100", 428, 1327],
  ["decimale", "6eme", "24,6  −  20,1", 4.5],
  ["decimale", "6eme", "2  +  20", 22, 1972],
  ["decimale", "6eme", "72,5  ÷  1000", 0.0725, 1621],
  ["decimale", "6eme", "54,6  ÷  7", 7.8, 866],
  ["decimale", "4eme", "4,6  ×  (-3)", -13.8, 423, true],
  ["decimale", "5eme", "(-1,65)  −  21,23", -22.88, 50, true],
];

test.each<Case>(cases)("%s at %s asks: %s", (operation, niveau, texte, reponse, seed = 0, signs) => {
  expect(questionFrom(seed, operation, niveau, signs)).toMatchObject({ texte, reponse, operation, niveau });
});

/** Checks a written calculation. Returns null for other texts, such as sentences, words, Roman numerals and functions. */
function isRight({ texte, reponse }: Question): boolean | null {
  // Turns the French notation into JavaScript. Fractions get parentheses so that they stay whole
  // next to other operators: "2/3 + 1/3 = ?/3" becomes "(2/3) + (1/3) = (?/3)".
  const expression = texte
    .replace(/(\d),(\d)/g, "$1.$2")
    .replace(/(-?\d+|\?)\/(-?\d+|\?)/g, "($&)")
    .replace(" de ", "*")
    .replaceAll("×", "*")
    .replaceAll("÷", "/")
    .replaceAll("−", "-")
    .replaceAll("²", "**2")
    .replaceAll("³", "**3");
  // Whatever is left besides digits and operators, such as a letter, √ or ⁴, means that the text
  // cannot be calculated here.
  if (/[^-\d.\s?=+*/()]/.test(expression)) return null;
  // The answer takes the place of the question mark, in parentheses because it may be negative: "?
  // + 17 = 23" with 6 compares 6 + 17 with 23. A text without an equals sign is compared with the
  // answer itself.
  const [left, right = reponse] = expression
    .split("=")
    .map((side): number => new Function(`return ${side.replace("?", `(${reponse})`)}`)());
  // Decimal operands are not exact in binary, so strict equality could reject a right answer.
  return Math.abs(left! - right) < 1e-9;
}

test("every written calculation holds, at every level, bonus and choice of signs", () => {
  const workedOut = new Set<string>();
  for (const niveau of LEVELS)
    for (const negatifs of [false, true])
      for (const bonus of [0, 15]) {
        // Bonus 0 and bonus 15 test both ends, since 15 is above the cap of every level.
        Object.assign(state, { niveau, negatifs });
        for (const operation of classicOperationPool())
          for (let i = 0; i < 60; i++) {
            const question = genererQuestionStandard(operation, bonus);
            const right = isRight(question);
            // Null and false both stay out of this set, but only false fails the question below.
            if (right) workedOut.add(operation);
            const whole = Boolean(question._decimal) || Number.isInteger(question.reponse);
            // Derivatives and trigonometry may be negative even without the choice of signs, as
            // cos(π) = -1 is.
            const known = question.reponse >= 0 || negatifs || ["derivee", "trigo"].includes(operation);
            if (right === false || !whole || !known)
              expect.fail(`${operation} at ${niveau}: ${question.texte} gives ${question.reponse}`);
          }
      }
  // Guards the check itself: if isRight began to return null for all texts of one of these
  // operations, its name would be missing here instead of the sweep passing unnoticed.
  expect([...workedOut].sort().join(" ")).toBe(
    "addition cascade complement decimale division fraction multiplication puissance soustraction trou",
  );
});

const MATHEMATICAL = ["cm", "sin", "cos", "tan", "ln"];

test.each([
  ["played alone", genererQuestionStandard],
  ["of a shared round", genererQuestionPartageeLegacy046],
])("every question %s has its row in texts/classic-rows.ts: in Chinese no French word is left", (_, generate) => {
  page.savedLanguage = () => "zh";
  for (const { id } of OPERATIONS)
    for (const niveau of LEVELS) {
      // The standard generator turns an operation that the level lacks into an addition, whereas
      // the one for shared rounds makes the requested operation at any level.
      Object.assign(state, { niveau, negatifs: true });
      for (let i = 0; i < 60; i++) {
        const shown = presentClassicText(generate(id, 0).texte);
        // A word is a letter followed by at least one lowercase letter, so a lone x or f passes,
        // and so do Chinese characters, which have no case.
        const words = (shown.match(/\p{L}\p{Ll}+/gu) ?? []).filter((word) => !MATHEMATICAL.includes(word));
        expect(words, `${id} at ${niveau}: ${shown}`).toEqual([]);
      }
    }
});

test("an operation that the level does not have becomes an addition, and an unknown level is an error", () => {
  state.niveau = "cm1";
  expect(genererQuestionStandard("pythagore", 0).operation).toBe("addition");
  state.niveau = "cp";
  expect(() => genererQuestionStandard("addition", 0)).toThrow(new RangeError("Niveau scolaire inconnu"));
});

test("a mixed game uses the operations of the level", () => {
  const sizes = LEVELS.map((niveau) => {
    state.niveau = niveau;
    return classicOperationPool().length;
  });
  // The counts follow the order of LEVELS. They do not only grow: the last level has 15 operations
  // after 18 at the two before it.
  expect(sizes).toEqual([5, 8, 12, 12, 12, 13, 14, 15, 15, 18, 18, 15]);
});

// The value is rounded down, then held between 0 and the cap of the level: 4.9 gives 4, -2 gives
// 0, and 15 gives 3 at ce1. Text that is not a number counts as 0.
test.each([
  ["ce1", 15, 3],
  ["4eme", 15, 12],
  ["cm2", 4.9, 4],
  ["cm2", -2, 0],
  ["cm2", "beaucoup", 0],
])("at %s the bonus %s counts as %s", (niveau, bonus, counted) => {
  state.niveau = niveau;
  expect(classicDifficultyBonus(bonus)).toBe(counted);
});
