// The cells that explain a hint. They are marked on the grid, so that a child sees the reason before reading it.
import {
  type SudokuBoard,
  type SudokuSize,
  type SudokuUnit,
  sudokuCandidates,
  sudokuUnits,
} from "../../../rules/puzzles/sudoku-board.ts";
import type { SudokuHint } from "../../../rules/puzzles/sudoku-logic.ts";

interface SudokuClues {
  /** The row, column or block in which only one cell is left for the number. */
  group: readonly number[];
  /** Cells with the numbers that exclude all other possibilities. */
  reasons: readonly number[];
}

export function cluesOf({ index, value, kind }: SudokuHint, values: SudokuBoard, size: SudokuSize): SudokuClues {
  const units = sudokuUnits(size);
  const seenFrom = (cell: number) => units.filter(({ cells }) => cells.includes(cell)).flatMap(({ cells }) => cells);
  if (kind === "single") {
    const around = seenFrom(index);
    const others = Array.from({ length: size }, (_, i) => i + 1).filter((other) => other !== value);
    return { group: [], reasons: others.map((other) => around.find((cell) => values[cell] === other)!) };
  }
  if (kind !== "hidden") return { group: [], reasons: [] };
  const isAlone = ({ cells }: SudokuUnit) =>
    cells.every((cell) => (cell === index) === sudokuCandidates(values, size, cell).includes(value));
  // The search for hints checks the units in the same order.
  const group = units.find(isAlone)!.cells;
  const closed = group.filter((cell) => cell !== index && !values[cell]);
  return { group, reasons: closed.map((cell) => seenFrom(cell).find((other) => values[other] === value)!) };
}
