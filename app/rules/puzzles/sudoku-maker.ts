/*
 * Makes a puzzle by filling a whole grid and then emptying cells in a random order. A cell stays
 * empty only if the solver still finds exactly one solution and the grid can be solved in the way
 * the difficulty asks for. The finished grid is solved once more by reasoning, to record the
 * technique it needs.
 */
import { shuffled } from "../draws.ts";
import { type SudokuBoard, type SudokuFormat, type SudokuSize, sudokuSpec } from "./sudoku-board.ts";
import { type SudokuTechnique, sudokuSolveLogically } from "./sudoku-logic.ts";
import { solveSudoku } from "./sudoku-solver.ts";

export type SudokuDifficulty = "facile" | "normal" | "defi";

interface SudokuPuzzle {
  size: SudokuSize;
  difficulty: SudokuDifficulty;
  givens: number[];
  solution: number[];
  technique: SudokuTechnique;
}

/**
 * A lower bound, not a promise: a grid keeps more numbers when no other cell can be emptied.
 */
const FEWEST_GIVENS: Record<SudokuDifficulty, Record<SudokuSize, number>> = {
  facile: { 4: 8, 6: 20, 9: 42 },
  normal: { 4: 6, 6: 16, 9: 34 },
  defi: { 4: 4, 6: 12, 9: 28 },
};

/** Whether a player can solve the grid with the reasoning that the difficulty expects. */
const FALLS_TO: Record<SudokuDifficulty, (givens: SudokuBoard, size: SudokuSize) => boolean> = {
  // Without hidden singles, each step must be a cell with only one possible value.
  facile: (givens, size) => sudokuSolveLogically(givens, size, false).solved,
  normal: (givens, size) => sudokuSolveLogically(givens, size).solved,
  defi: () => true,
};

const upTo = (count: number) => Array.from({ length: count }, (_, index) => index);

/** The lines in a random order. The lines of a block stay together. */
const shuffledLines = (size: number, together: number) =>
  shuffled(upTo(size / together)).flatMap((group) => shuffled(upTo(together)).map((line) => group * together + line));

/**
 * Each row is the same series of digits, shifted. In size 4 the shifts are 0, 2, 1, 3, so the two
 * rows of a block never repeat a digit. Shuffling lines inside their blocks, and whole groups of
 * lines, keeps this true.
 */
function fullGrid({ size, rows, cols }: SudokuFormat): number[] {
  const digits = shuffled(upTo(size));
  const columns = shuffledLines(size, cols);
  return shuffledLines(size, rows).flatMap((row) =>
    columns.map((column) => digits[(row * cols + Math.floor(row / rows) + column) % size]! + 1),
  );
}

/** A grid with exactly one solution. */
export function generateSudoku(size: unknown = 4, difficulty: unknown = "facile"): SudokuPuzzle {
  const format = sudokuSpec(size);
  if (!format) throw new Error("Format de Sudoku inconnu.");
  // Any other value, even the name of an inherited property, becomes "facile", so the table
  // lookups below find an entry.
  const known = difficulty === "normal" || difficulty === "defi" ? difficulty : "facile";

  const solution = fullGrid(format);
  const givens = [...solution];
  let remaining = givens.length;
  for (const cell of shuffled(upTo(givens.length))) {
    if (remaining <= FEWEST_GIVENS[known][format.size]) break;
    givens[cell] = 0;
    // A search that was stopped early proves nothing, so its cell gets its number back.
    const { count, exhausted } = solveSudoku(givens, format.size);
    if (count === 1 && !exhausted && FALLS_TO[known](givens, format.size)) remaining--;
    else givens[cell] = solution[cell]!;
  }
  const { solved, technique } = sudokuSolveLogically(givens, format.size);
  return { size: format.size, difficulty: known, givens, solution, technique: solved ? technique : "hypotheses" };
}
