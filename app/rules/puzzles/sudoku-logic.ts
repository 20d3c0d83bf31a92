// Solves a grid as people do: first cells with only one possible value, then values with only one possible cell.
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import {
  bitOf,
  digitOf,
  freeIn,
  put,
  type SudokuBoard,
  type SudokuSets,
  type SudokuSize,
  type SudokuUnit,
  setsOf,
  sudokuSpec,
  sudokuUnits,
  sudokuValidValues,
} from "./sudoku-board.ts";

export interface SudokuHint {
  index: number;
  /** 0: the player should erase the cell. */
  value: number;
  kind: "single" | "hidden" | "correction" | "hypotheses";
  message: string;
}

export type SudokuTechnique = "single" | "hidden" | "hypotheses";

interface Deduction {
  cell: number;
  value: number;
  /**
   * The row, column or block in which the value fits only in this cell; undefined when it is the cell's only possible value.
   */
  unit?: SudokuUnit;
}

const isSingle = (set: number) => set !== 0 && (set & (set - 1)) === 0;

function nakedSingle(board: SudokuBoard, sets: SudokuSets): Deduction | undefined {
  for (let cell = 0; cell < board.length; cell++) {
    const free = board[cell] ? 0 : freeIn(sets, cell);
    if (isSingle(free)) return { cell, value: digitOf(free) };
  }
  return;
}

function hiddenSingle(board: SudokuBoard, size: SudokuSize, sets: SudokuSets): Deduction | undefined {
  for (const unit of sudokuUnits(size)) {
    // The values that fit in at least one cell, and those that fit in several.
    let [once, often] = [0, 0];
    for (const cell of unit.cells) {
      const free = board[cell] ? 0 : freeIn(sets, cell);
      often |= once & free;
      once |= free;
    }
    const alone = once & ~often;
    if (!alone) continue;
    const bit = alone & -alone;
    const cell = unit.cells.find((index) => !board[index] && freeIn(sets, index) & bit)!;
    return { cell, value: digitOf(bit), unit };
  }
  return;
}

const deduce = (board: SudokuBoard, size: SudokuSize, sets: SudokuSets, allowHidden: boolean) =>
  nakedSingle(board, sets) ?? (allowHidden ? hiddenSingle(board, size, sets) : undefined);

const UNIT_TEXTS = {
  ligne: () => runtimeUi("la ligne"),
  colonne: () => runtimeUi("la colonne"),
  bloc: () => runtimeUi("le bloc"),
};

/** The next step by reasoning, with its explanation. Assumes that the values in the grid are right. */
export function sudokuLogicalHint(board: unknown, size: unknown, allowHidden = true): SudokuHint | null {
  const format = sudokuSpec(size);
  if (!format || !sudokuValidValues(board, size)) return null;
  const found = deduce(board, format.size, setsOf(board, format), allowHidden);
  if (!found) return null;
  const { cell: index, value, unit } = found;
  const place = { row: Math.floor(index / format.size) + 1, column: (index % format.size) + 1, value };
  if (unit) {
    const message = runtimeUi(
      "Dans {unit} {number}, le {value} ne peut aller que ligne {row}, colonne {column}. Les autres cases l’excluent.",
      { ...place, unit: UNIT_TEXTS[unit.kind](), number: unit.number },
    );
    return { index, value, kind: "hidden", message };
  }
  const message = runtimeUi(
    "Ligne {row}, colonne {column} : les autres nombres sont déjà présents dans sa ligne, sa colonne ou son bloc. Seul le {value} reste possible.",
    place,
  );
  return { index, value, kind: "single", message };
}

export function sudokuSolveLogically(
  board: SudokuBoard,
  size: unknown,
  allowHidden = true,
): { solved: boolean; technique: "single" | "hidden"; values: number[] } {
  const values = [...board];
  const format = sudokuSpec(size);
  let technique: "single" | "hidden" = "single";
  if (!format || !sudokuValidValues(board, size)) return { solved: false, technique, values };
  const sets = setsOf(values, format);
  for (let left = values.filter((value) => value === 0).length; left > 0; left--) {
    const found = deduce(values, format.size, sets, allowHidden);
    if (!found) return { solved: false, technique, values };
    if (found.unit) technique = "hidden";
    values[found.cell] = found.value;
    put(sets, found.cell, bitOf(found.value));
  }
  return { solved: true, technique, values };
}
