// The cells of a sudoku and their marks.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import {
  type SudokuFormat,
  sudokuCandidates,
  sudokuCompletedUnits,
  sudokuSpec,
  sudokuUnits,
} from "../../../rules/puzzles/sudoku-board.ts";
import { cluesOf } from "./sudoku-clues.ts";
import type { SudokuFeedback, SudokuSession } from "./sudoku-session.ts";

/** The board has one click listener, because eighty-one actions for each move would take longer than the drawing. */
export function sudokuCells(session: SudokuSession, feedback: SudokuFeedback | null): Markup[] {
  const { values, notes, givens, solution, size, selected, hypothesis, hint, showErrors } = session;
  const { rows, cols } = sudokuSpec(size) as SudokuFormat;
  const complete = new Set(sudokuCompletedUnits(values, size).flatMap(({ cells }) => cells));
  // The row, the column and the block of the selected cell. The set removes the cells that belong
  // to two of them, and the selected cell itself is included.
  const related = new Set(
    sudokuUnits(size)
      .filter(({ cells }) => cells.includes(selected))
      .flatMap(({ cells }) => cells),
  );
  const clues = hint && cluesOf(hint, values, size);
  // Cells whose number occurs again in the same row, column or block. Both cells of a pair are
  // marked, and empty cells are left out because 0 is not a number to compare.
  const doubled = new Set(
    sudokuUnits(size).flatMap(({ cells }) =>
      cells.filter((cell) => values[cell] && cells.some((other) => other !== cell && values[other] === values[cell])),
    ),
  );

  return values.map((value, cell) => {
    const noted = notes[cell]!;
    const [row, column] = [Math.floor(cell / size), cell % size];
    // The comparison with the solution needs showErrors. A doubled number is marked without it,
    // since the player can see that on the grid.
    const isWrong = value !== 0 && showErrors && value !== solution[cell];
    const isConflict = isWrong || doubled.has(cell);
    // The hypothesis holds the grid from before the trial. Notes are compared as text, because two
    // arrays with the same content are not equal: [1, 3] becomes "1,3" on both sides.
    const isTried =
      hypothesis !== null && (value !== hypothesis.values[cell] || String(noted) !== String(hypothesis.notes[cell]));
    const isRecent = feedback?.cell === cell;
    // The block lines skip the outer edge: with 9 cells and blocks of 3 columns, columns 2 and 5
    // get block-right, while column 8 does not because 8 + 1 is not below 9.
    const marks = {
      "is-given": givens[cell] !== 0,
      "is-entered": givens[cell] === 0 && value !== 0,
      "is-selected": cell === selected,
      "is-related": related.has(cell),
      "is-same": value !== 0 && value === values[selected],
      "is-conflict": isConflict,
      "is-hypothesis-entry": isTried,
      "is-unit-complete": complete.has(cell),
      "is-unit-pulse": Boolean(feedback?.completed.has(cell)),
      "is-recent-entry": isRecent && feedback.kind === "entry",
      "is-recent-notes": isRecent && feedback.kind === "notes",
      "is-hint-group": Boolean(clues?.group.includes(cell)),
      "is-hint-reason": Boolean(clues?.reasons.includes(cell)),
      "block-right": (column + 1) % cols === 0 && column + 1 < size,
      "block-bottom": (row + 1) % rows === 0 && row + 1 < size,
    };
    const said =
      value || (noted.length ? runtimeUi("notes {values}", { values: noted.join(", ") }) : runtimeUi("vide"));
    const label = runtimeUi("Ligne {row}, colonne {column}, {status}, {value}{review}", {
      row: row + 1,
      column: column + 1,
      status: givens[cell] ? runtimeUi("donnée") : runtimeUi("modifiable"),
      value: said,
      review: isConflict ? runtimeUi(", à revoir") : "",
    });
    const classes = Object.entries(marks).flatMap(([name, holds]) => (holds ? [name] : []));
    // Only the selected cell has tabindex 0. The Tab key therefore enters the grid once, and the
    // arrow keys move inside it.
    return html`<button type="button" class="sudoku-cell ${classes.join(" ")}" tabindex="${cell === selected ? 0 : -1}" aria-pressed="${String(cell === selected)}" aria-label="${label}${isTried && runtimeUi(", modification en hypothèse")}">${
      value
        ? html`<b data-key="${value}">${value}</b>`
        : noted.length > 0 && html`<span class="sudoku-notes">${notesOf(session, cell, cols)}</span>`
    }</button>`;
  });
}

/** Each note has a fixed position in its cell. Notes that the grid has ruled out since are drawn in a lighter colour. */
function notesOf({ values, notes, size, selected }: SudokuSession, cell: number, cols: number): Markup[] {
  // Computed from the numbers now on the grid, so a note can be out of date although it was
  // possible when written.
  const free = sudokuCandidates(values, size, cell);
  return notes[cell]!.map((value) => {
    // Line and column in the small grid of the cell, both counted from 1. With 3 columns, 6 gives
    // floor(5 / 3) + 1 = 2 and 5 % 3 + 1 = 3, so "2/3".
    const place = `${Math.floor((value - 1) / cols) + 1}/${((value - 1) % cols) + 1}`;
    const marks = `${free.includes(value) ? "" : "is-out"} ${value === values[selected] ? "is-same" : ""}`;
    return html`<i class="${marks}" style="grid-area:${place}" data-drawn="${value}"></i>`;
  });
}
