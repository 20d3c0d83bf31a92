import {
  digitOf,
  freeIn,
  put,
  setsOf,
  sudokuHasConflict,
  sudokuSpec,
  sudokuValidValues,
  take,
} from "./sudoku-board.ts";

interface SudokuSolveResult {
  /** The number of solutions found, at most the number asked for. */
  count: number;
  solution: number[] | null;
  /** The search was stopped early, so `count` proves nothing. */
  exhausted: boolean;
}

/** With the usual limit, a `count` of 1 means exactly one solution, if the search was not stopped early. */
export function solveSudoku(board: unknown, size: unknown, limit = 2, budget = 20_000): SudokuSolveResult {
  const result: SudokuSolveResult = { count: 0, solution: null, exhausted: false };
  const format = sudokuSpec(size);
  if (!format || !sudokuValidValues(board, size)) return result;
  if (board.some((_, cell) => sudokuHasConflict(board, size, cell))) return result;

  const values = [...board];
  const sets = setsOf(values, format);
  let visits = 0;

  const visit = (): void => {
    if (result.count >= limit || result.exhausted) return;
    if (++visits > budget) {
      result.exhausted = true;
      return;
    }
    // The cell with the fewest possible values, because most wrong guesses end there at once.
    let [chosen, choices, fewest] = [-1, 0, 10];
    for (let cell = 0; cell < values.length && fewest > 1; cell++) {
      if (values[cell]) continue;
      const free = freeIn(sets, cell);
      if (!free) return;
      const count = countOf(free);
      if (count < fewest) [chosen, choices, fewest] = [cell, free, count];
    }
    if (chosen < 0) {
      result.count++;
      result.solution ??= [...values];
      return;
    }
    for (let rest = choices; rest && result.count < limit && !result.exhausted; rest &= rest - 1) {
      const bit = rest & -rest;
      values[chosen] = digitOf(bit);
      put(sets, chosen, bit);
      visit();
      take(sets, chosen, bit);
    }
    values[chosen] = 0;
  };
  visit();
  return result;
}

/** How many values a set holds. */
function countOf(set: number): number {
  let count = 0;
  for (let rest = set; rest; rest &= rest - 1) count++;
  return count;
}
