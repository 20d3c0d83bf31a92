/*
 * Checks ForgeQuestions with fixed examples and with random exercises. The examples pin ids,
 * French texts and readable answers; fast-check draws exercises from one shared generator and
 * tests what must hold for each, such as surviving storage and having correct arithmetic in the
 * explanation. Other tests change one field of a valid exercise or pass in broken random sources.
 */
import fc from "fast-check";
import { describe, expect, it, test } from "vitest";
import { CHALLENGES } from "./challenges.ts";
import { ForgeQuestions } from "./forge-questions.ts";

// A fraction that only restates the division is refused although its value is right: 42/6 is 7.
// Another fraction of equal value counts, so 14/2 answers a quarter of 28.
test.each([
  ["ce2", "divide", { a: 42, b: 6 }, "42/6", "7"],
  ["cm1", "fraction", { numerator: 1, denominator: 4, total: 28 }, "28 / 4", "14/2"],
  ["ce1", "half", { a: 38 }, "38/2", "19/1"],
  ["ce1", "subtract", { a: 8, b: 4 }, "1/4", "8/2"],
])("%s: repeating the question is no answer to %s %o", (level, kind, operands, asked, right) => {
  // This runs after the whole module is evaluated, so the constants destructured below are ready.
  // Calling them inside the table above would throw.
  const question = fromParameters({ level, action: "mine", kind, operands, isStory: false });
  expect([matches(question, asked), matches(question, right)]).toEqual([false, true]);
});

const { create, fromParameters, LEVELS, matches, parseAnswer, valid } = ForgeQuestions;
const lowest = () => 0;

/**
 * Each draw takes the last number left in the array, and 0 once all six are used. The range
 * includes 1, which Math.random never returns, to test the upper edge.
 */
const exercises = fc
  .record({
    level: fc.constantFrom(...LEVELS),
    action: fc.constantFrom(...CHALLENGES),
    index: fc.nat(9),
    draws: fc.array(fc.double({ min: 0, max: 1, noNaN: true }), { minLength: 6, maxLength: 6 }),
  })
  .map(({ level, action, index, draws }) => create(level, action, index, () => draws.pop() ?? 0));

describe("the exercises that stored games and translations know", () => {
  it.each([
    [
      create("ce1", "mine", 0, lowest),
      "fq1-ce1-1pcjpzv",
      "Dans la mine, la réserve contient 2 minerais. Tu en ajoutes 2. Combien y en a-t-il maintenant ?",
      4,
      "2 + 2 = 4. On réunit les deux quantités.",
    ],
    [
      create("ce1", "mine", 1, lowest),
      "fq1-ce1-1v5ytb0",
      "Calcule 3 − 2.",
      1,
      "3 − 2 = 1. On retire la quantité utilisée.",
    ],
    [
      fromParameters({ level: "5eme", action: "temper", kind: "equation", operands: { a: -5, b: 3 }, isStory: false }),
      "fq1-5eme-128c7gf",
      "Trouve x : x − 5 = 3.",
      8,
      "On ajoute 5 aux deux membres : x = 3 − (-5) = 8.",
    ],
    [
      fromParameters({
        level: "terminale",
        action: "expedition",
        kind: "sequence",
        operands: { start: 2, step: 2, n: 3 },
        isStory: true,
      }),
      "fq1-terminale-1u5n0uh",
      "La production de l’expédition suit une suite arithmétique. Avec u₀ = 2 et une raison de 2, combien vaut u3 ?",
      8,
      "uₙ = u₀ + n × r. Donc u3 = 2 + 3 × 2 = 8.",
    ],
  ])("%#", (question, id, prompt, answer, explanation) => {
    expect(question).toMatchObject({ id, prompt, answer, explanation });
  });
});

test("every exercise can be stored, read again and answered", () => {
  fc.assert(
    fc.property(exercises, (question) => {
      // The JSON round trip leaves only what storage keeps, and the extra field shows that valid
      // tolerates unknown ones.
      const stored = { ...JSON.parse(JSON.stringify(question)), note: "kept by a later version" };
      expect(valid(stored), question.prompt).toBe(true);
      expect(matches(stored, String(question.answer).replace(".", ","))).toBe(true);
      expect(`${question.prompt} ${question.explanation}`).not.toMatch(/NaN|undefined|\d\.\d|-0\b/);
    }),
    { numRuns: 5000 },
  );
});

/** "2 × (-4)² − 3" as a number; undefined for words and unknowns. */
function calculate(text: string): number | undefined {
  if (!/^[-\d ,()²^+−×÷/]+$/.test(text)) return;
  // The brackets stay around a negative base, because JavaScript rejects -4**2 as a syntax error.
  // "2 × (-4)² − 3" becomes "2 * (-4)**2 - 3", which is 29.
  const squared = text.replace(/(\(-\d+\)|\d+)²/g, "$1**2").replaceAll("^", "**");
  const script = squared.replaceAll(",", ".").replaceAll("−", "-").replaceAll("×", "*").replaceAll("÷", "/");
  return new Function(`return ${script}`)();
}

test("worked solutions are right", () => {
  fc.assert(
    fc.property(exercises, ({ explanation, answer }) => {
      // Cuts only at punctuation followed by a space, so the decimal comma in "2,5" survives.
      // "Donc u3 = 2 + 3 × 2 = 8" gives undefined, 8 and 8; the undefined side is dropped and the
      // others must agree.
      for (const sentence of explanation.split(/[.:,] |\.$| pièces| cm| donc /)) {
        const sides = sentence.split(" = ").map(calculate);
        const known = sides.filter((side) => side !== undefined);
        for (const side of known) expect(side, explanation).toBeCloseTo(known[0]!, 6);
      }
      expect(explanation).toContain(String(answer).replace(".", ","));
    }),
    { numRuns: 5000 },
  );
});

test("refuses an exercise that was changed", () => {
  const question = create("ce1", "mine", 1, lowest);
  // Each change is laid over a valid "3 − 2", so that change alone causes the refusal.
  // "constructor" is a name that plain objects inherit, and the changed prompt differs only in its
  // minus sign.
  for (const change of [
    { operands: { a: 3, b: 2, c: 1 } },
    { operands: { a: 2.5, b: 2 } },
    { operands: { a: 2, b: 2 } },
    { operands: [3, 2] },
    { kind: "constructor" },
    { kind: "multiply" },
    { prompt: "Calcule 3 - 2." },
    { answer: 5001 },
    { operation: "addition" },
    { id: "fq1-ce1-1v5ytb1" },
    { level: "ce2" },
    { version: 2 },
    { isStory: 0 },
  ])
    expect(valid({ ...question, ...change }), JSON.stringify(change)).toBe(false);
  expect([null, [], "x"].map(valid)).toEqual([false, false, false]);
  const slope = {
    level: "2nde",
    action: "mine",
    kind: "slope",
    operands: { x1: 0, y1: 0, x2: 2, y2: 3 },
    isStory: false,
  };
  expect(fromParameters(slope)).toBeNull();
});

test("makes exercises with a failing random source too", () => {
  const middle = create("cm1", "craft", 0, () => 0.5);
  // Not a number, a string and an exception must each act like a draw of 0.5.
  const sources = [
    () => Number.NaN,
    () => "0.1" as never,
    () => {
      throw new Error("no source");
    },
  ];
  for (const source of sources) expect(create("cm1", "craft", 0, source)).toEqual(middle);
  expect(valid(create("concours", "temper", 2, () => 7))).toBe(true);
  expect(create("constructor", "sell", -1, lowest)).toEqual(create("ce1", "craft", 0, lowest));
});

test.each([
  ["1 234,5", 1234.5],
  ["1 000 000", 1_000_000],
  ["1\u202f234", 1234],
  ["1000001", Number.NaN],
  [" −3 ", -3],
  ["+5", 5],
  [",5", 0.5],
  ["3/4", 0.75],
  ["-6 / 4", -1.5],
  ["1/0", Number.NaN],
  ["12 34", Number.NaN],
  ["1e3", Number.NaN],
  ["2,1234567", Number.NaN],
  ["", Number.NaN],
  ["0".repeat(81), Number.NaN],
  [1_000_000.5, Number.NaN],
  [null, Number.NaN],
])("reads the answer %j", (typed, value) => {
  // toBe compares with Object.is, so NaN matches NaN here, which === would not allow.
  expect(parseAnswer(typed)).toBe(value);
});
