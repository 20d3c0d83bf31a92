/*
 * Checks the making, solving and explaining of grids against each other. New grids of each size
 * and difficulty are examined for a correct solution, enough givens and the expected reasoning.
 * `countSolutions` tries values without the real solver, to confirm independently that there is
 * only one solution. Small fixed grids then pin down the order of hints, the limits of the solver
 * and the shape of the blocks.
 */
import { describe, expect, it, test } from "vitest";
import { sudokuCandidates, sudokuCompletedUnits, sudokuHasConflict, sudokuUnits } from "./sudoku-board.ts";
import { sudokuLogicalHint, sudokuSolveLogically } from "./sudoku-logic.ts";
import { generateSudoku } from "./sudoku-maker.ts";
import { solveSudoku } from "./sudoku-solver.ts";

/**
 * Spaces only separate the rows for the reader, and 0 is an empty cell.
 */
const grid = (text: string) => [...text.replace(/\s/g, "")].map(Number);

/** Counts solutions by simply trying all values. */
function countSolutions(board: number[], size: number): number {
  const cell = board.indexOf(0);
  if (cell < 0) return 1;
  let count = 0;
  // Stops once a second solution is known, because the tests only ask whether there is exactly
  // one.
  for (let value = 1; value <= size && count < 2; value++) {
    board[cell] = value;
    // Checking the new cell is enough, as the rest of the grid had no conflict before.
    if (!sudokuHasConflict(board, size, cell)) count += countSolutions(board, size);
  }
  // Emptied again so that the caller can go on with its next value. The board is changed during
  // the search, so tests pass a copy.
  board[cell] = 0;
  return count;
}

describe.each([
  [4, { facile: 8, normal: 6, defi: 4 }],
  [6, { facile: 20, normal: 16, defi: 12 }],
  [9, { facile: 42, normal: 34, defi: 28 }],
] as const)("a new grid of %i", (size, fewest) => {
  it.each(["facile", "normal", "defi"] as const)("%s has one solution, as hard as it should be", (difficulty) => {
    // Grids are random, so each case is repeated.
    for (let i = 0; i < 50; i++) {
      const { givens, solution, technique } = generateSudoku(String(size), difficulty);
      expect(sudokuCompletedUnits(solution, size)).toEqual(sudokuUnits(size));
      expect(givens.every((value, cell) => value === 0 || value === solution[cell])).toBe(true);
      expect(givens.filter(Boolean).length).toBeGreaterThanOrEqual(fewest[difficulty]);
      expect(solveSudoku(givens, size)).toEqual({ count: 1, solution, exhausted: false });
      // Trying all values is slow, so only the first ten grids are checked this way.
      if (i < 10) expect(countSolutions([...givens], size)).toBe(1);
      const reasoned = sudokuSolveLogically(givens, size, difficulty !== "facile");
      // A "defi" grid may need guesses, so reasoning is not required to finish it.
      if (difficulty !== "defi") expect(reasoned).toEqual({ solved: true, technique, values: solution });
    }
  });
});

test("explains the easiest step first, and rows before columns before blocks", () => {
  // The first row has 1, 2 and 3, which leaves only 4 for its last cell.
  const naked = grid("1230 0000 0000 0200");
  expect(sudokuLogicalHint(naked, 4)).toMatchObject({ index: 3, value: 4, kind: "single" });
  // In row 2, the block rules out 1 in the first two cells and column 3 rules it out in the third,
  // so it goes in the fourth. Column 4 and the block lead to the same cell, but rows are searched
  // first.
  const hidden = grid("1000 0000 0010 0000");
  expect(sudokuLogicalHint(hidden, 4, false)).toBeNull();
  expect(sudokuLogicalHint(hidden, 4)).toEqual({
    index: 7,
    value: 1,
    kind: "hidden",
    message: "Dans la ligne 2, le 1 ne peut aller que ligne 2, colonne 4. Les autres cases l’excluent.",
  });
});

test("stops at the given number of solutions, and tells when it has stopped early", () => {
  expect(solveSudoku(Array(81).fill(0), 9)).toMatchObject({ count: 2, exhausted: false });
  // Each visit fills at most one cell, so 50 visits cannot complete 81 empty cells.
  expect(solveSudoku(Array(81).fill(0), 9, 2, 50)).toEqual({ count: 0, solution: null, exhausted: true });
  // Two equal numbers in a row are refused before the search, so it does not count as stopped
  // early.
  expect(solveSudoku(grid("1100 0000 0000 0000"), 4)).toEqual({ count: 0, solution: null, exhausted: false });
  expect(solveSudoku([1, 2], 4)).toEqual({ count: 0, solution: null, exhausted: false });
});

test("knows the blocks of a grid of six, which are wider than high", () => {
  const board = grid("123000 000000 000000 000000 000000 000000");
  // Cell 6 starts the second row and shares a block with 1, 2 and 3. Cell 9, three columns
  // further, is already in the next block.
  expect(sudokuCandidates(board, 6, 6)).toEqual([4, 5, 6]);
  expect(sudokuCandidates(board, 6, 9)).toEqual([1, 2, 3, 4, 5, 6]);
  expect(sudokuCandidates(board, 6, 0)).toEqual([]);
  expect(() => generateSudoku(5)).toThrow("Format de Sudoku inconnu.");
  expect(generateSudoku(6, "constructor").difficulty).toBe("facile");
});
