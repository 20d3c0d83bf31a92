/*
 * Draws puzzles of the short games in large numbers and expects not a single faulty one, then
 * checks fixed inputs and their results. The faults helper runs a generator at every level and
 * passes each draw to a predicate that is true for a bad puzzle. The predicates work out the value
 * of the puzzle's texts again, mostly with worth, and compare it with the numbers stored beside
 * them.
 */
import { expect, test } from "vitest";
import { LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { generateDetectiveCalculation } from "./detective-puzzles.ts";
import { generateMemoryCalculations } from "./memory-cards.ts";
import { worth } from "./players.fixture.ts";
import { generateNumberTarget, numberTargetOperation, type Operation } from "./target-puzzles.ts";

/** Draws many puzzles at every level and returns those for which `faultOf` returns a truthy value. */
function faults<Drawn>(
  times: number,
  draw: (niveau: Niveau, place: number) => Drawn,
  faultOf: (drawn: Drawn) => unknown,
) {
  // Level and puzzle are kept as text, so a failing comparison with [] prints the draw itself.
  // JSON leaves out functions such as the hint of a target.
  const found: string[] = [];
  for (const niveau of LEVELS)
    for (let place = 0; place < times; place++) {
      const drawn = draw(niveau, place);
      if (faultOf(drawn)) found.push(`${niveau} ${JSON.stringify(drawn)}`);
    }
  // Three examples keep the failure message short, and an empty list stays empty.
  return found.slice(0, 3);
}

// For 4 pairs there must be 8 different texts but only 4 different values. The last condition
// drops the pair from the value: "0 12" and "1 12" differ as a whole, yet share the result 12, so
// a card would fit two partners.
test("no two cards have the same text, and only a calculation and its result have the same value", () => {
  const deck = (niveau: Niveau, place: number) => generateMemoryCalculations(niveau, 2 + (place % 7));
  const found = faults(3000, deck, (cards) => {
    const values = cards.map(({ pair, text }) => `${pair} ${worth(text)}`);
    const distinct = (list: unknown[]) => new Set(list).size;
    const pairs = cards.length / 2;
    return (
      distinct(cards.map(({ text }) => text)) !== cards.length ||
      distinct(values) !== pairs ||
      distinct(values.map((value) => value.split(" ")[1])) !== pairs
    );
  });
  expect(found).toEqual([]);
  const youngest = Array.from({ length: 500 }, () => generateMemoryCalculations("ce1", 8)).flat();
  expect(youngest.filter(({ text }) => worth(text) > 20 || /[−×÷/]/.test(text))).toEqual([]);
});

// Without a usable number the deck has 4 pairs. Others are cut to a whole number and kept between
// 2 and 8, and each pair gives two cards.
test.each([
  [undefined, 4],
  [0, 4],
  [Number.NaN, 4],
  [1, 2],
  [5.7, 5],
  [9, 8],
])("%s pairs requested give %i", (wanted, pairs) => {
  expect(generateMemoryCalculations("5eme", wanted)).toHaveLength(2 * pairs);
});

// Each step stores its right value; the wrong number is kept apart in wrongValue and must differ
// from the step at errorIndex.
test("exactly one step of a case is wrong, and its number is never negative", () => {
  const found = faults(
    9000,
    generateDetectiveCalculation,
    ({ goal, steps, errorIndex, wrongValue }) =>
      steps.some(({ prefix, value }) => worth(prefix.replace(" = ", "")) !== value) ||
      !steps.some(({ value }) => value === worth(goal)) ||
      wrongValue === steps[errorIndex]!.value ||
      wrongValue < 0,
  );
  expect(found).toEqual([]);
});

test("the stated solution of a target uses each number once", () => {
  const found = faults(9000, generateNumberTarget, ({ numbers, target, solution, operations }) => {
    // "(3 + 4) × 2 = 14" gives a = 3, b = 4, c = 2 and the signs "+×", so 7 × 2 = 14 is compared.
    // With three numbers d is undefined, which matters only for "÷+×".
    const [way, end] = solution.split(" = ") as [string, string];
    const [a, b, c, d] = way.match(/\d+/g)!.map(Number) as [number, number, number, number];
    const signs = way.match(/[+−×÷]/g)!;
    const value = { "++": a + b + c, "+×": (a + b) * c, "÷+×": a / b + c * d }[signs.join("")];
    // An unknown order of signs gives undefined and thus counts as a fault. Both number lists are
    // sorted as text, so only their content is compared.
    return (
      value !== target ||
      Number(end) !== target ||
      String(way.match(/\d+/g)!.sort()) !== String(numbers.map(String).sort()) ||
      signs.some((sign) => !operations.includes(sign as Operation))
    );
  });
  expect(found).toEqual([]);
});

test.each([
  [5, "−", 3, 2],
  [3, "−", 5, "Le résultat doit être un entier positif ou nul, inférieur à un million."],
  [7, "÷", 2, "Dans ce jeu, une division doit donner un nombre entier."],
  [7, "÷", 0, "On ne peut pas diviser par zéro."],
  [1000, "×", 1000, 1_000_000],
  [1001, "×", 1000, "Le résultat doit être un entier positif ou nul, inférieur à un million."],
] as const)("%i %s %i gives %s", (left, sign, right, expected) => {
  const result = numberTargetOperation(left, sign, right);
  // A refusal is returned as a function, which is called here to compare its text.
  expect(typeof result === "function" ? result() : result).toBe(expected);
});
