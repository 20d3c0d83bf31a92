/*
 * Checks validateSudokuRun with one valid 4 × 4 run and variants of it. The valid run must come
 * back with its solution, contradictory ones must give null, and small faults must be repaired.
 * The variants are spread into new objects, so the shared run stays the same for each test.
 */
import { expect, test } from "vitest";
import { type SudokuRun, validateSudokuRun } from "./sudoku-run.ts";

const grid = (text: string) => [...text.replaceAll(" ", "")].map(Number);
/**
 * Cells 3 and 9 are empty, and their solutions are 4 and 1.
 */
const givens = grid("1230 3412 2043 4321");
const notes = () => givens.map((): number[] => []);

const run: SudokuRun = {
  ...{ version: 1, id: "sudoku-1700000000000-ABCDEFGHJKLM", size: 4, difficulty: "facile", niveau: "cm1", givens },
  ...{
    values: givens,
    notes: notes(),
    selected: 9,
    notesMode: false,
    history: [],
    assistedCells: [],
    mistakeCells: [],
  },
  ...{ hintsUsed: 0, playedMs: 5000, completed: false, hypothesis: null },
};
const solution = grid("1234 3412 2143 4321");
const step = { values: givens, notes: notes() };

test("a stored grid is read unchanged, with its solution", () => {
  expect(validateSudokuRun(JSON.parse(JSON.stringify(run)))).toEqual({ ...run, solution });
});

// Each change is laid over the valid run, so the refusal comes from that change. The 31 steps are
// one more than allowed.
test.each<[string, object]>([
  ["too many steps back", { history: Array(31).fill(step) }],
  ["a trial on a complete grid", { completed: true, values: solution, hypothesis: { ...step, ...run } }],
  ["an incomplete grid that is marked as complete", { completed: true }],
  ["fewer hints than revealed cells", { hintsUsed: 1, assistedCells: [3, 9] }],
  ["more than a day of play", { playedMs: 86_400_001 }],
  ["a grid with two solutions", { givens: grid("1000 0000 0000 0000"), values: grid("1000 0000 0000 0000") }],
  ["a given that was changed", { values: grid("2230 3412 2043 4321") }],
  ["a note on a given", { notes: notes().with(0, [2]) }],
  ["a step back that changes a given", { history: [{ ...step, values: grid("4230 3412 2043 4321") }] }],
  ["a size that is a text", { size: "4" }],
  ["an id with foreign characters", { id: "sudoku-1-<img>" }],
])("refuses %s", (_, change) => {
  expect(validateSudokuRun({ ...run, ...change })).toBeNull();
});

test("repairs harmless faults", () => {
  const old = { ...run, assistedCells: [9, 9, 3], hintsUsed: undefined, selected: -1, niveau: "cp" };
  // The duplicate 9 is dropped, the two remaining cells give the missing hint count, and the
  // selection falls back to the first empty cell.
  expect(validateSudokuRun(old)).toMatchObject({ assistedCells: [9, 3], hintsUsed: 2, selected: 3, niveau: "ce1" });
  expect(validateSudokuRun({ ...run, hintsUsed: undefined })).toMatchObject({ hintsUsed: null });
});
