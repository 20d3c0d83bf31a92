/*
 * Checks that questions in a shared round stay the same for a given seed, and that their answers
 * are right. play() puts the global state into a round with a known generator state, ask() makes a
 * question, and draws() measures how far the generator moved. Some tests pin exact texts and
 * counts, others go through all levels and operations and solve the text independently. The state
 * is shared by all tests, so it is restored after each one.
 */
import { afterEach, expect, test } from "vitest";
import { levelOfRound, operationsOfRound } from "../../../core/catalogue/round-levels.ts";
import { LEVELS, OPERATIONS, type Operation } from "../../../core/catalogue/tables.ts";
import { type GameState, live, state } from "../../../core/game-state.ts";
import { seededRandom } from "../../../core/random.ts";
import { genererQuestionStandard } from "../operations.ts";
import { genererQuestionPartageeLegacy046 as ask } from "./frozen-engine.ts";

const fresh = structuredClone(state);
afterEach(() => {
  // The snapshot is cloned again each time, so a test that changes nested data cannot spoil it for
  // the next.
  Object.assign(state, structuredClone(fresh));
  live.sharedRoundRngState = null;
});

function play(niveau: string, seed: number, more: Partial<GameState> = {}) {
  Object.assign(state, { niveau, sharedRoundId: "round", ...more });
  live.sharedRoundRngState = seed;
}

/** How many random numbers were used since the seed. */
function draws(seed: number) {
  const now = live.sharedRoundRngState;
  // Goes back to the seed and steps forward until the state found at the start is reached again,
  // which also leaves the generator where it was. A result of 99 means that the state was not met.
  live.sharedRoundRngState = seed;
  let count = 0;
  while (live.sharedRoundRngState !== now && ++count < 99) seededRandom();
  return count;
}

/**
 * These results hold nothing but the correct flag, hence the cast.
 */
const rightAnswers = (count: number) => Array(count).fill({ correct: true }) as GameState["resultats"];

test("a mixed round at ce1 asks the same as ever", () => {
  play("ce1", 1);
  const texts = Array.from({ length: 6 }, () => ask("melange", 0).texte);
  expect(texts).toEqual(["10  −  5", "1  +  ?  =  10", "17  −  6", "7  +  4", "?  ×  2  =  4", "Moitié de 8"]);
  // The final state catches an extra or missing random number that these six texts would not
  // reveal.
  expect(live.sharedRoundRngState).toBe(1403919595);
});

// The columns are level, operation, seed, text, answer, count of random numbers and extra state.
// Some seeds are chosen for rare paths: 131 at cm1 draws eight pairs of numerators before they
// differ, which makes 18 with the two picks before them.
test.each<[string, Operation, number, string, number, number, Partial<GameState>?]>([
  ["ce1", "melange", 0, "9  −  8", 1, 3],
  ["cm1", "melange", 0, "3  ×  8", 24, 3],
  ["ce1", "multiplication", 0, "20  ×  35", 700, 2],
  ["ce1", "division", 0, "220  ÷  10", 22, 2],
  ["5eme", "melange", 0, "5  ×  13", 65, 5],
  ["cm2", "soustraction", 7, "276  −  458", -182, 2, { negatifs: true }],
  ["cm2", "soustraction", 7, "458  −  276", 182, 2],
  ["6eme", "puissance", 0, "10²", 100, 2],
  ["terminale", "puissance", 0, "5³", 125, 2],
  ["1ere", "trigo", 0, "cos(π) = ?", -1, 1],
  ["4eme", "durees", 0, "1 h 35 min + 35 min = 2 h ? min", 10, 4],
  ["ce2", "durees", 0, "1 h 46 min = ? minutes en tout", 106, 3],
  ["ce1", "pythagore", 0, "Triangle rectangle : a = 5, b = 12. Hypétenuse c = ?", 13, 2],
  ["3eme", "thales", 0, "Thalès : AB = 3, AC = 5, DE = 6. DF = ?", 10, 2],
  ["terminale", "derivee", 0, "f(x) = 2x² + 4x + 3, f′(2) = ?", 12, 5],
  ["terminale", "logexp", 0, "e^(ln 5) = ?", 5, 2],
  ["cm1", "cascade", 0, "6 + (4 - 9)", 1, 4],
  ["2nde", "cascade", 0, "19 × 8 − 17", 135, 5],
  ["ce1", "cascade", 0, "31 × 9 − 21", 258, 4],
  ["ce1", "trou", 0, "?  +  17  =  23", 6, 3],
  ["5eme", "complement", 0, "279  +  ?  =  1000", 721, 2],
  ["2nde", "double_moitie", 0, "Moitié de 1464", 732, 2],
  ["4eme", "ordre_grandeur", 0, "Arrondi de 23683 à la centaine", 23700, 2],
  ["cm1", "fraction", 0, "2/3 + 1/3 = ?/3", 3, 4],
  ["cm1", "fraction", 131, "2/2 est plus grand que 1/2 ? (1=oui, 2=non)", 1, 18],
  ["cm2", "fraction", 0, "3/3 − 2/3 = ?/3", 1, 4],
  ["6eme", "fraction", 0, "6/4 − 4/4 = ?/4", 2, 4],
  ["5eme", "fraction", 0, "5/4 + 5/4 = ?/4", 10, 4],
  ["2nde", "fraction", 955, "19/15 − 13/15 = ?/15", 6, 5],
  ["2nde", "fraction", 1972, "2/2 + 1/5 = ?/10", 12, 6],
])("%s %s from %i", (niveau, operation, seed, texte, reponse, count, more) => {
  play(niveau, seed, more);
  expect(ask(operation, 0)).toMatchObject({ texte, reponse });
  expect(draws(seed)).toBe(count);
});

test("decimal operands may differ between clients, but the state of the random generator does not", () => {
  play("5eme", 0);
  const texts = new Set<string>();
  for (let client = 0; client < 20; client++) {
    // Every client starts from the same seed, and only the operands from Math.random can differ.
    live.sharedRoundRngState = 0;
    const { texte, reponse, _decimal } = ask("decimale", 0);
    const [a, b] = texte.replaceAll(",", ".").split("  +  ").map(Number);
    expect(reponse).toBeCloseTo(a! + b!, 9);
    expect(_decimal).toBe(true);
    // One number chooses the type and two choose the decimals of the operands.
    expect(draws(0)).toBe(3);
    texts.add(texte);
  }
  expect(texts.size).toBeGreaterThan(1);
});

test.each([
  ["4eme", 49, "4eme"],
  ["4eme", 50, "3eme"],
  ["4eme", 60, "2nde"],
  ["terminale", 90, "concours"],
])("an expert at %s with %i right answers plays at %s", (niveau, right, played) => {
  play(played, 5);
  // The expected question is made at the target level in the normal style. The expert then starts
  // from the same seed and must get an equal one.
  const expected = ask("soustraction", 0);
  play(niveau, 5, { style: "expert", resultats: rightAnswers(right) });
  expect(ask("soustraction", 0)).toEqual(expected);
  // The higher level only applies while asking and must not remain in the state.
  expect(state.niveau).toBe(niveau);
});

/** Calculates the answer from the text of the question. */
function solve(texte: string): number | null {
  const sum = texte.replaceAll("−", "-").replaceAll("×", "*").replaceAll("÷", "/").replaceAll(",", ".");
  const fractions = /^(\d+)\/(\d+) ([-+]) (\d+)\/(\d+) = \?\/(\d+)$/.exec(sum);
  if (fractions) {
    const [a, b, sign, c, d, whole] = fractions.slice(1);
    // The value of the left side times the denominator on the right gives the missing numerator:
    // 1/2 + 1/3 = ?/6 gives 5.
    return (Number(a) / Number(b) + (Number(c) / Number(d)) * (sign === "+" ? 1 : -1)) * Number(whole);
  }
  // Texts with words, a question mark or powers cannot be calculated here and return null. The
  // rest holds only digits, brackets and operators, and JavaScript gives these the same priority
  // as the question does.
  if (!/^[\d\s()+*/.-]+$/.test(sum)) return null;
  return Function(`return ${sum}`)();
}

test("at every level, bonus and operation the answer is the solution of the text", () => {
  // Faults are collected instead of stopping at the first, so one run lists them all.
  const faults: string[] = [];
  let solved = 0;
  for (const niveau of LEVELS) {
    play(niveau, 20);
    for (const { id: operation } of OPERATIONS) {
      for (let i = 0; i < 300; i++) {
        const { texte, reponse, _decimal } = ask(operation, i % 16);
        const wanted = solve(texte);
        if (wanted !== null) solved++;
        // A text that cannot be solved counts as right here. The small tolerance allows for
        // floating-point noise and rounded results.
        const right = wanted === null || Math.abs(wanted - reponse) < 0.006;
        // A point followed by a digit means that a decimal was written without its comma.
        const written = !/undefined|NaN|\.\d/.test(texte);
        if (!right || !written || !(_decimal ? Number.isFinite(reponse) : Number.isInteger(reponse))) {
          faults.push(`${niveau} ${operation}: ${texte} → ${reponse}`);
        }
      }
    }
  }
  expect(faults).toEqual([]);
  // Without this minimum the test would also pass if solve() understood almost nothing.
  expect(solved).toBeGreaterThan(10_000);
});

test.each(["ce1", "ce2", "cm1", "cm2"])("a class of %s meets in a round what its pupils calculate alone", (niveau) => {
  // Takes the median size of 999 answers, so a few very large ones have no influence.
  const size = (make: () => { reponse: number }) =>
    Array.from({ length: 999 }, () => Math.abs(make().reponse)).sort((a, b) => a - b)[499]!;
  for (const { id } of operationsOfRound(niveau)) {
    play(niveau, 1, { sharedRoundLevel: levelOfRound(niveau, id) });
    const together = size(() => ask(id, 0));
    // The round may ask for at most about twice the usual size. The added 3 leaves room where the
    // answers are small.
    expect(together, id).toBeLessThan(2 * size(() => genererQuestionStandard(id, 0)) + 3);
  }
});

test("there are no logarithms in Première", () => {
  play("1ere", 1);
  // Takes 99 questions from each operation offered in a round at this level, since one draw could
  // miss a logarithm.
  const texts = operationsOfRound("1ere").flatMap(({ id }) => Array.from({ length: 99 }, () => ask(id, 0).texte));
  expect(texts.filter((text) => text.includes("ln"))).toEqual([]);
});
