/*
 * Checks the conquest rules through `ConquestRules`, the same object that the server decides with.
 * Whole boards come from `createBoard` with a seeded series, so a failing seed can be run again.
 * Single rules are checked on small cases: `puzzle` and `step` build calculations by hand, and
 * `boardOf` turns a picture of 25 signs into a board. The last test plays rounds one after the
 * other and passes the claimed bonuses on, as a match does.
 */
import { expect, test } from "vitest";
import type { ConquestCell, ConquestTeam } from "./board.ts";
import type { ConquestPuzzle, StepRequest } from "./calculation.ts";
import { ConquestRules } from "./conquest-rules.ts";

const { applyRound, applyStep, createBoard, getLegalCells, getLevelConfig, initialCalculation } = ConquestRules;
const { LEVELS, previewCapture, validateSolution } = ConquestRules;

/** A repeatable series of numbers. */
function seeded(seed: number): () => number {
  // The state must start between 1 and 2147483646: from 0 it would stay 0. It then stays in that
  // range, so each number lies strictly between 0 and 1, and `drawFromSource` throws for a 1. Seed
  // 1 first gives 16807 / 2147483647.
  let state = seed;
  return () => {
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
}

test.each(LEVELS)("makes fair boards of sound puzzles for %s", (level) => {
  const { maxNumber, maxResult } = getLevelConfig(level);
  for (let seed = 1; seed <= 100; seed++) {
    const board = createBoard(level, seeded(seed));
    expect(board.filter(({ star }) => star)).toHaveLength(5);
    // Cell 12 is the middle of the five by five cells and its own mirror image, since 24 - 12 =
    // 12.
    expect(board[12]!.star).toBe(true);
    for (const { index, base, star, target, puzzle } of board) {
      // A half turn maps cell 1 to cell 23, so both teams meet the same targets and puzzles from
      // their own corner.
      const mirrored = board[24 - index]!;
      expect(mirrored).toMatchObject({ base, star, target });
      expect(mirrored.puzzle).toEqual(puzzle);
      if (!puzzle) continue;
      expect(Math.max(...puzzle.numbers)).toBeLessThanOrEqual(maxNumber);
      expect(target).toBeLessThanOrEqual(maxResult);
      // The steps are calculated again, so a stored target that they do not reach fails here.
      expect(validateSolution(puzzle, puzzle.solutionSteps)).toMatchObject({ ok: true, value: target });
      // The space before the target matters: a text that ends in "= 118" does not pass for 18.
      expect(puzzle.solution).toMatch(new RegExp(` = ${target}$`));
    }
  }
});

/**
 * The solution stays empty because each test brings its own steps. The operations come from the
 * level, which is why "ce1" refuses "×".
 */
const puzzle = (level: string, numbers: number[], target: number): ConquestPuzzle => {
  const { operations } = getLevelConfig(level);
  return { level, numbers, target, operations, solutionSteps: [], solution: "" };
};

/**
 * The parameters are `unknown` so that wrong input, such as the text "0" or the letter "x", can be
 * passed too.
 */
const step = (left: unknown, operation: unknown, right: unknown): StepRequest => ({ left, operation, right });

test("builds a target from three numbers in two steps", () => {
  const asked = puzzle("ce2", [4, 2, 3], 18);
  const first = applyStep(asked, initialCalculation(asked), step(0, "+", 1));
  // The numbers have the ids 0 to 2, and the first result gets 3. The list must match in length,
  // so tokens 0 and 1 have to be gone.
  expect(first).toMatchObject({ calculation: { tokens: [{ id: 2 }, { id: 3, value: 6, expression: "(4 + 2)" }] } });
  const steps = [step(0, "+", 1), step(3, "*", 2)];
  expect(validateSolution(asked, steps)).toMatchObject({ ok: true, value: 18, expression: "((4 + 2) × 3)" });

  // Tokens that a client sends are ignored: they follow from the steps.
  const forged = { ...initialCalculation(asked), tokens: [{ id: 0, value: 18, expression: "18", used: [0, 1, 2] }] };
  // The same step must give 4 + 2 = 6 again, although the forged token 0 claims to be worth 18.
  expect(applyStep(asked, forged, step(0, "+", 1))).toEqual(first);
});

const TWICE = "Ce nombre a déjà été utilisé. Choisissez un nombre disponible.";
const BOUNDS = "Le résultat doit rester un entier positif ou nul dans les limites du niveau.";
const SAME = "Choisissez deux nombres disponibles différents.";
const NOT_OFFERED = "Cette opération n'est pas proposée pour ce niveau.";

// All steps before the refused one must be possible. In the division by zero, 5 - 5 becomes token
// 3 with the value 0, and then token 2 is divided by it. In "ce2", 81 × 2 = 162 exceeds the limit
// of 100.
test.each<[what: string, level: string, numbers: number[], steps: StepRequest[], error: string]>([
  ["a number with itself", "cm1", [4, 2, 3], [step(0, "+", 0)], SAME],
  ["a number by its text", "cm1", [4, 2, 3], [step("0", "+", 1)], SAME],
  ["a number that is used up", "cm1", [4, 2, 3], [step(0, "+", 1), step(0, "+", 2)], TWICE],
  ["an operation of a later school year", "ce1", [4, 2, 3], [step(0, "×", 1)], NOT_OFFERED],
  ["a letter instead of a sign", "cm1", [4, 2, 3], [step(0, "x", 1)], NOT_OFFERED],
  ["a fraction", "cm1", [7, 2, 3], [step(0, "÷", 1)], "La division doit donner un nombre entier."],
  ["a division by zero", "cm1", [5, 5, 3], [step(0, "-", 1), step(2, "/", 3)], "On ne peut pas diviser par zéro."],
  ["a negative number", "cm1", [2, 5, 3], [step(0, "−", 1)], BOUNDS],
  ["a number that is too large for the level", "ce2", [81, 2, 3], [step(0, "×", 1)], BOUNDS],
  ["only one step", "cm1", [4, 2, 3], [step(0, "+", 1)], "Utilisez les trois nombres, une seule fois chacun."],
  [
    "another result",
    "cm1",
    [5, 5, 3],
    [step(0, "-", 1), step(3, "+", 2)],
    "Le résultat n'atteint pas encore la cible.",
  ],
  ["a third step", "cm1", [4, 2, 3], [step(0, "+", 1), step(3, "+", 2), step(4, "+", 0)], "Construction invalide"],
])("refuses %s", (_, level, numbers, steps, error) => {
  expect(validateSolution(puzzle(level, numbers, 18), steps)).toMatchObject({ ok: false, error });
});

/** R and B are cells of the red and the blue team, * is a star. */
function boardOf(picture: string): ConquestCell[] {
  // The spaces only separate the rows. Without them, a sign's position is the index of its cell.
  const signs = [...picture.replace(/\s/g, "")];
  const owners: Record<string, ConquestTeam> = { R: "red", B: "blue" };
  return createBoard("ce1", seeded(7)).map((cell) => {
    const sign = signs[cell.index]!;
    return { ...cell, owner: owners[sign] ?? null, star: sign === "*" };
  });
}

const START = "R.... ..... ..... ..... ....B";

test("a team can choose free cells that share a side with its territory", () => {
  expect(getLegalCells(boardOf(START), "red")).toEqual([1, 5]);
  expect(getLegalCells(boardOf(START), "blue")).toEqual([19, 23]);
  // Cell 5 follows cell 4 in the list but lies in the next row, so it is no neighbour of it. It
  // does touch cell 0, but blue holds it.
  expect(getLegalCells(boardOf("R...R B.... ..... ..... ....B"), "red")).toEqual([1, 3, 9]);
  // A board of 24 cells is invalid and offers nothing, instead of throwing.
  expect(getLegalCells(boardOf(START).slice(1), "red")).toEqual([]);
});

// A cell gives 1 point, a star 2, and a new line of three adds 3: the star in the column gives 2 +
// 3 = 5. Cell 10 would complete the diagonal 2, 6, 10, but touches no red cell and gives 0.
test.each([
  ["a free cell", START, 1, 1, []],
  ["a star", "R*... ..... ..... ..... ....B", 1, 2, []],
  ["a diagonal", "RR... .RR.. ..R.. ..... ....B", 13, 4, [1, 7, 13]],
  ["the middle of a column, a star", "RR... .*... .R... ..... ....B", 6, 5, [1, 6, 11]],
  ["a cell out of reach", "R.R.. .RR.. ..... ..... ....B", 10, 0, []],
  ["a line through the base", "RR... ..... ..... ..... ....B", 2, 1, []],
])("counts the points of %s", (_, picture, cell, points, alignment) => {
  expect(previewCapture(boardOf(picture), "red", cell)).toMatchObject({ points, alignment });
});

const choice = (cell: number | null, success = true) => ({ cell, success });

test("a cell that both teams have solved goes to the team that has priority in this round", () => {
  const board = boardOf("RRR.. ..... ..*BB ..... ....B");
  const both = { red: choice(7), blue: choice(7) };
  const before = structuredClone(board);
  const contested = boardOf("RRR.. ...B. ..... ..... ....B");
  // Red solved the cell too, so its success stays true although it captures nothing.
  expect(applyRound(contested, both, 2)).toMatchObject({
    ...{ priority: "blue", conflict: true, successes: { red: true, blue: true } },
    ...{ captures: { red: null, blue: 7 }, points: { red: 0, blue: 1 } },
  });
  expect(applyRound(contested, both, 3)).toMatchObject({ conflict: true, captures: { red: 7, blue: null } });

  const apart = applyRound(board, { red: choice(3), blue: choice(12) }, 1);
  expect(apart).toMatchObject({
    ...{ captures: { red: 3, blue: 12 }, points: { red: 4, blue: 5 }, conflict: false },
    ...{ alignments: { red: [1, 2, 3], blue: [12, 13, 14] }, bonusClaimed: { red: true, blue: true } },
  });
  expect(board).toEqual(before);
  // Red reaches cell 8 from cell 3, which it took in the round before. Blue names its own cell 24,
  // which is not free, so its reported success does not count.
  const later = applyRound(apart.board, { red: choice(8), blue: choice(24) }, 2, apart.bonusClaimed);
  expect(later).toMatchObject({ points: { red: 1, blue: 0 }, successes: { red: true, blue: false } });
  expect(() => applyRound(board, both, 7)).toThrow("Manche invalide");
});
