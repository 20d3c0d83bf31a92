/*
 * Checks puzzle generation from end to end, then the validation and hints that a player gets. Two
 * shared helpers carry most of the load: one tests that a puzzle is consistent with its equations,
 * the other replays the reasoning steps and proves each deduced number unique. Random generation
 * is covered by repetition over the combinations of difficulty, level and screen, and by fixed
 * values of Math.random. The last group uses a small hand-made grid, whose blanks are numbered in
 * the order in which they are listed.
 */
import { afterEach, describe, expect, it, test, vi } from "vitest";
import { type CrossmathBoard, getCrossmathHint, getCrossmathValidation } from "./crossmath-check.ts";
import { createCrossmathEquationGenerator, isCrossmathCalculationAllowed } from "./crossmath-equations.ts";
import { genererGrilleSecoursChiffresCroises } from "./crossmath-fallback.ts";
import { type CrossmathPuzzle, cellAt, createCrossmathGrid, numberCells, numbersOf } from "./crossmath-grid.ts";
import { CROSSMATH_CALCULATIONS, CROSSMATH_DIFFICULTIES, getCrossmathCalculationConfig } from "./crossmath-levels.ts";
import { genererGrilleChiffresCroises } from "./crossmath-maker.ts";
import { crossmathExpertReasoningValid, crossmathMissingValue, getCrossmathReasoning } from "./crossmath-reasoning.ts";

// Without this, a fixed Math.random would leak into the tests that follow.
afterEach(() => vi.restoreAllMocks());

/**
 * Two screens, five difficulties and three levels give 30 combinations.
 */
const everyKind = (["wide", "narrow"] as const).flatMap((screen) =>
  Object.keys(CROSSMATH_DIFFICULTIES).flatMap((difficulty) =>
    Object.keys(CROSSMATH_CALCULATIONS).map((level) => [difficulty, level, screen] as const),
  ),
);

/** The conditions that every puzzle must meet, however it was made. */
function expectSound(puzzle: CrossmathPuzzle): void {
  const { grid, equations, blanks, answers, difficulty, calculationLevel } = puzzle;
  // Shown when an assertion fails, so that a random grid can be identified, for example "h0,0
  // 1+7=8".
  const text = equations.map(({ dir, row, col, a, op, b, r }) => `${dir}${row},${col} ${a}${op}${b}=${r}`).join(" ");
  for (const equation of equations) {
    const cells = [0, 1, 2, 3, 4].map((step) => cellAt(equation, step)).map(([row, col]) => grid[row]![col]!);
    expect(
      cells.map(({ value }) => value),
      text,
    ).toEqual([equation.a, equation.op, equation.b, "=", equation.r]);
  }
  // The position in `blanks` and the index stored in the cell must agree, because answers and
  // placed numbers are looked up by that index.
  expect(blanks.every(({ gridRow, gridCol }, index) => grid[gridRow]![gridCol]!.blankIdx === index)).toBe(true);
  // The generator's own answers must be accepted. Without a comparator, toSorted orders by text
  // (10 before 9), so the bank need not follow the order of the blanks.
  expect(getCrossmathValidation({ grid, equations, placed: answers, bank: answers.toSorted() })).toMatchObject({
    valid: true,
    incorrect: new Set(),
  });
  // Only equations with at least one blank count: an operation that is entirely visible asks
  // nothing of the player.
  const asked = equations.filter((equation) =>
    numbersOf(equation).some(({ place: [row, col] }) => !grid[row]![col]!.fixed),
  );
  // For "initiation" and "facile" the slice is empty, so nothing more is demanded of them.
  if (calculationLevel !== "classique")
    for (const op of CROSSMATH_DIFFICULTIES[difficulty].ops.slice(2))
      expect(asked.map((equation) => equation.op)).toContain(op);
}

/** Solves the grid through equations that lack one number, and checks that no other number fits there. */
function expectDeducible(puzzle: CrossmathPuzzle): void {
  const reasoning = getCrossmathReasoning(puzzle);
  expect(crossmathExpertReasoningValid(reasoning)).toBe(true);
  // Filled in the order of the steps, so each step can use only what earlier ones have found.
  const known: (number | undefined)[] = [];
  for (const { equationIndex, index, value } of reasoning.steps) {
    const equation = puzzle.equations[equationIndex]!;
    const numbers = numbersOf(equation).map(({ place: [row, col] }) => {
      const cell = puzzle.grid[row]![col]!;
      return cell.fixed ? (cell.value as number) : known[cell.blankIdx!];
    });
    expect(numbers.filter((number) => number === undefined)).toHaveLength(1);
    // Tries all numbers from 1 to 999 instead of trusting the solver's arithmetic. Division is
    // checked as a product, so that no fraction can slip through.
    const fitting = Array.from({ length: 999 }, (_, i) => i + 1).filter((candidate) => {
      const [a, b, r] = numbers.map((number) => number ?? candidate) as [number, number, number];
      return { "+": a + b === r, "−": a - b === r, "×": a * b === r, "÷": a === b * r }[equation.op];
    });
    expect(fitting).toEqual([value]);
    known[index] = value;
  }
  expect(known).toEqual(puzzle.answers);
}

test.each(everyKind)("%s, %s, on a %s screen: sound grids of their size", (difficulty, level, screen) => {
  // The cast only satisfies the compiler, since Object.keys returns plain strings.
  const { gridSize, eqTarget } = CROSSMATH_DIFFICULTIES[difficulty as "facile"][screen];
  for (let i = 0; i < 12; i++) {
    const puzzle = genererGrilleChiffresCroises(difficulty, level, screen);
    expectSound(puzzle);
    expect(puzzle).toMatchObject({
      difficulty,
      gridSize,
      calculationLevel: difficulty === "initiation" ? "classique" : level,
    });
    expect(puzzle.equations.length).toBeGreaterThanOrEqual(eqTarget[0]);
    expect(puzzle.equations.length).toBeLessThanOrEqual(eqTarget[1]);
  }
  // The random search may succeed every time, so the fallback is called directly. Only its lower
  // limit of equations is checked.
  const plain = genererGrilleSecoursChiffresCroises(difficulty, level, screen);
  expectSound(plain);
  expect(plain.equations.length).toBeGreaterThanOrEqual(eqTarget[0]);
  if (difficulty === "expert") expectDeducible(plain);
});

test("200 expert grids can be solved without guessing", () => {
  const levels = Object.keys(CROSSMATH_CALCULATIONS);
  // The remainders by 3 and by 2 together run through all six pairs of level and screen.
  for (let i = 0; i < 200; i++)
    expectDeducible(genererGrilleChiffresCroises("expert", levels[i % 3], i % 2 ? "wide" : "narrow"));
});

test("most grids below expert can be solved without guessing too", () => {
  const levels = Object.keys(CROSSMATH_CALCULATIONS);
  for (const difficulty of ["facile", "moyen", "difficile"]) {
    const puzzles = Array.from({ length: 60 }, (_, i) =>
      genererGrilleChiffresCroises(difficulty, levels[i % 3], i % 2 ? "wide" : "narrow"),
    );
    // The maker may return a grid that needs guessing once its choices run out, so at least 51 of
    // 60 is demanded rather than all.
    expect(puzzles.filter((puzzle) => getCrossmathReasoning(puzzle).solved).length, difficulty).toBeGreaterThan(50);
  }
});

// With a constant source, repeated attempts may bring nothing new, so the limits on the searches
// and the fallback have to end the work.
test.each([0, 0.5, 0.999])("a random source stuck at %d still gives a grid", (value) => {
  vi.spyOn(Math, "random").mockReturnValue(value);
  for (const [difficulty, level, screen] of everyKind)
    expectSound(genererGrilleChiffresCroises(difficulty, level, screen));
});

test("makes only equations that the level allows", () => {
  for (const level of Object.keys(CROSSMATH_CALCULATIONS)) {
    const profile = getCrossmathCalculationConfig("expert", level);
    // Taken out of the generator object, so both functions must work without `this`.
    const { free, withValue } = createCrossmathEquationGenerator(profile);
    for (let value = 1; value < 1000; value++) {
      expect(isCrossmathCalculationAllowed(free(), profile)).toBe(true);
      for (const position of [0, 1, 2] as const) {
        const found = withValue(value, position);
        // A null is accepted here, as some values fit no equation in a given position. A result
        // must respect the limits and keep the value where it was asked for.
        if (found)
          expect([isCrossmathCalculationAllowed(found, profile), [found.a, found.b, found.r][position]]).toEqual([
            true,
            value,
          ]);
      }
    }
    // 0 and 1000 lie just outside the range of numbers, and 3 is no position.
    expect([withValue(0, 0), withValue(1000, 2), withValue(5, 3 as 2)]).toEqual([null, null, null]);
  }
  // For "facile", 12 replaces the operand limit of 25, while the divisor limit of 9 is already
  // lower.
  expect(getCrossmathCalculationConfig("facile")).toMatchObject({ maxOperand: 12, mulAMax: 12, divisorMax: 9 });
  // 5 ÷ 0 gives Infinity, which is not an integer and so counts as no solution.
  expect(crossmathMissingValue([null, 0, 5], "×")).toBeNull();
});

describe("the player's equations", () => {
  // ? + ? = 8 across, and down from the 8: 8 − ? = 1
  const equations = [
    { dir: "h", row: 0, col: 0, a: 1, op: "+", b: 7, r: 8 },
    { dir: "v", row: 0, col: 4, a: 8, op: "−", b: 7, r: 1 },
  ] as const;
  // Blanks 0 and 1 are the two terms of the sum, and blank 2 is the number subtracted. The shared
  // 8 stays visible.
  const hidden = [
    [0, 0],
    [0, 2],
    [2, 4],
  ] as const;
  const { grid } = createCrossmathGrid(equations, 5, "facile", hidden);
  const board = (placed: (number | null)[], bank = [1, 7, 7]): CrossmathBoard => ({ grid, equations, placed, bank });

  // 7 + 1 = 8 is as good as 1 + 7 = 8. A bank with a single 7 makes two placed 7s wrong. With one
  // term open, the sum is not judged, while 8 − 7 = 1 already counts as correct.
  it.each<[string, CrossmathBoard, object]>([
    [
      "another solution than the generator's",
      board([7, 1, 7]),
      { complete: true, valid: true, correct: new Set([0, 1, 2]) },
    ],
    ["a number used too often", board([1, 7, 7], [1, 4, 7]), { valid: false, incorrect: new Set([0, 1, 2]) }],
    ["a wrong sum", board([7, 7, 1]), { complete: true, valid: false, incorrect: new Set([0, 1, 2]) }],
    [
      "one still open",
      board([1, null, 7]),
      { complete: false, valid: false, correct: new Set([2]), incorrect: new Set() },
    ],
    ["no equation at all", { ...board([1, 7, 7]), equations: [] }, { valid: false, correct: new Set() }],
  ])("%s", (_, session, verdict) => {
    expect(getCrossmathValidation(session)).toMatchObject(verdict);
  });

  // With all blanks open, the sum lacks two numbers, so the hint turns to the subtraction, which
  // lacks one.
  it.each([
    [[1, 7, 7], "Toutes les égalités sont déjà correctes."],
    [[1, null, null], "Une solution possible : 1 + ? = 8. Pour trouver le nombre manquant, calcule 8 − 1 = 7."],
    [[null, null, null], "Une solution possible : 8 − ? = 1. Pour trouver le nombre manquant, calcule 8 − 1 = 7."],
    [[7, 7, 1], "Vérifie cette égalité : 7 + 7 = 8. Retire un nombre pour chercher le nombre manquant."],
  ])("with %j, explains the next step", (placed, hint) => {
    expect(getCrossmathHint(board(placed))).toBe(hint);
  });

  it("suggests to start at the crossings when every equation lacks several numbers", () => {
    const across = { ...board([null, null, null]), equations: equations.slice(0, 1) };
    expect(getCrossmathHint(across)).toMatch(/^Cherche d’abord une égalité/);
    // Two equations hold six numbers, but the 8 at their crossing is counted once.
    expect(numberCells(equations)).toHaveLength(5);
  });
});
