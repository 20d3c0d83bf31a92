// The moves on a sudoku grid. They return false when nothing has changed. Wrong numbers are accepted and only remembered for
// the result.

import { sentences } from "../../../core/language/joined-texts.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { sudokuCandidates, sudokuCompletedUnits, sudokuDoubles } from "../../../rules/puzzles/sudoku-board.ts";
import { type SudokuHint, sudokuLogicalHint } from "../../../rules/puzzles/sudoku-logic.ts";
import { copySnapshot, MOST_HINTS, MOST_STEPS_BACK } from "./sudoku-run.ts";
import type { SudokuSession } from "./sudoku-session.ts";

/**
 * Cells are numbered row by row from 0, whereas messages count from 1. With size 4, cell 9 gives
 * floor(9 / 4) + 1 = row 3 and 9 % 4 + 1 = column 2.
 */
const placeOf = ({ size }: SudokuSession, cell: number) => ({
  row: Math.floor(cell / size) + 1,
  column: (cell % size) + 1,
});

/**
 * An empty cell is not wrong, so a half-filled grid can still be free of mistakes.
 */
const isWrong = ({ values, solution }: SudokuSession, cell: number): boolean =>
  values[cell] !== 0 && values[cell] !== solution[cell];

export const isSolved = ({ values, solution }: SudokuSession): boolean =>
  values.every((value, cell) => value === solution[cell]);

/**
 * Must run before a move writes to the grid, because it stores the state to return to. The copy is
 * deep, so later writes into values and notes leave the step untouched. With 30 steps stored,
 * another one pushes out the oldest, since validateSudokuRun refuses a longer history.
 */
function remember(session: SudokuSession): void {
  session.history = [...session.history, copySnapshot(session)].slice(-MOST_STEPS_BACK);
}

export function selectSudokuCell(session: SudokuSession, cell: number): boolean {
  // Tests whether the index exists, so -1 or a number past the last cell is refused and the other
  // moves can rely on selected.
  if (!(cell in session.values)) return false;
  session.selected = cell;
  // applySudokuHint writes into the selected cell, so a hint kept after a change of selection
  // would put its number in the wrong place.
  session.hint = null;
  return true;
}

/** 0 erases the cell. In notes mode the number is added to the notes or removed from them. */
export function enterSudokuNumber(session: SudokuSession, value: number): boolean {
  const { selected, size, values, notes, solution, mistakeCells } = session;
  if (!Number.isInteger(value) || value < 0 || value > size) return false;
  // Returns true although the grid is unchanged, because there is a new message to show. No undo
  // step is stored.
  if (session.givens[selected]) {
    session.message = runtimeUi("Cette case est donnée : choisissez une case modifiable.");
    return true;
  }
  // Taken before the write, so that the feedback below can tell newly completed units from those
  // that were already complete.
  const completedBefore = new Set(sudokuCompletedUnits(values, size));
  remember(session);

  // Erasing in notes mode takes the other branch, which clears the number and the notes together.
  const noted = session.notesMode && value > 0;
  if (noted) {
    const present = notes[selected]!;
    values[selected] = 0;
    // A cell holds either a number or notes. Notes [1, 4] become [1, 3, 4] after a 3, and [1]
    // after a 4. The comparison function is needed because sort otherwise compares numbers as
    // text.
    notes[selected] = present.includes(value)
      ? present.filter((other) => other !== value)
      : [...present, value].sort((a, b) => a - b);
    session.message = runtimeUi("Notes de la ligne {row}, colonne {column} mises à jour.", placeOf(session, selected));
  } else {
    values[selected] = value;
    notes[selected] = [];
    // The cell stays listed after it is corrected, and undo keeps it too, because snapshots
    // contain only values and notes. The result therefore counts it as not solved unaided.
    if (value && value !== solution[selected] && !mistakeCells.includes(selected)) mistakeCells.push(selected);
    session.message = value
      ? sentences(
          runtimeUi("{value} inscrit.", { value }),
          ...sudokuDoubles(values, size, selected).map((cell) =>
            runtimeUi("Déjà en ligne {row}, colonne {column}.", placeOf(session, cell)),
          ),
        )
      : runtimeUi("Case effacée.");
  }
  session.feedback = {
    cell: selected,
    kind: noted ? "notes" : value ? "entry" : "erase",
    completed: new Set(
      sudokuCompletedUnits(values, size).flatMap((unit) => (completedBefore.has(unit) ? [] : unit.cells)),
    ),
  };
  session.hint = null;
  // Replaces the message about the entry, because finishSudokuGame refuses a grid while a trial is
  // open and the player has to decide about it first.
  if (session.hypothesis && isSolved(session))
    session.message = runtimeUi("Hypothèse complète : conservez-la pour valider la grille, ou revenez en arrière.");
  return true;
}

export function toggleSudokuNotes(session: SudokuSession): boolean {
  session.notesMode = !session.notesMode;
  session.message = session.notesMode
    ? runtimeUi("Mode Notes : touchez les candidats possibles.")
    : runtimeUi("Mode Réponses : touchez le nombre à inscrire.");
  return true;
}

export function undoSudokuMove(session: SudokuSession): boolean {
  const last = session.history.at(-1);
  if (!last) return false;
  // Restores values and notes and drops the step just used. Selection, notes mode and the lists of
  // revealed and mistaken cells are not in a snapshot, so they stay as they are.
  Object.assign(session, copySnapshot(last), { history: session.history.slice(0, -1), hint: null });
  session.message = runtimeUi("Dernière modification annulée. Les aides et essais déjà utilisés restent comptés.");
  return true;
}

/** Notes all numbers that the current grid allows in the cell, even if some numbers in it are wrong. */
export function showSudokuCandidates(session: SudokuSession): boolean {
  const { selected, values, size } = session;
  if (values[selected]) return false;
  remember(session);
  const candidates = sudokuCandidates(values, size, selected);
  // Replaces the player's own notes instead of adding to them. The step remembered above lets undo
  // bring them back.
  session.notes[selected] = candidates;
  session.feedback = { cell: selected, kind: "notes", completed: new Set() };
  session.message = candidates.length
    ? runtimeUi(
        "Les candidats respectant les nombres déjà inscrits sont notés. Vérifiez d’abord vos réponses si aucun candidat ne convient.",
      )
    : runtimeUi("Aucun candidat : vérifiez les nombres déjà inscrits dans ce groupe.");
  return true;
}

// ---- trials

/**
 * Starts a trial, after which the player can restore the whole grid at once. During the trial, undo does not go back before its
 * start.
 */
export function startSudokuHypothesis(session: SudokuSession): boolean {
  if (session.hypothesis) return false;
  const { history, selected, notesMode } = session;
  // The history is kept without copying. This works because the moves replace session.history with
  // a new array and never change it in place.
  session.hypothesis = { ...copySnapshot(session), history, selected, notesMode };
  // With an empty history, undo returns false at the start of the trial.
  Object.assign(session, { history: [], hint: null, showErrors: false });
  session.message = runtimeUi("Hypothèse en cours. Vous pouvez retrouver toute la grille d’avant en un clic.");
  return true;
}

export function returnSudokuHypothesis(session: SudokuSession): boolean {
  if (!session.hypothesis) return false;
  // Puts back the values, notes, history, selection and notes mode from the start of the trial.
  // Mistakes and hints gathered since then are not part of it and remain. The last object must
  // come last so that the trial is closed.
  Object.assign(session, session.hypothesis, { hypothesis: null, hint: null, feedback: null, showErrors: false });
  session.message = runtimeUi(
    "Grille et notes d’avant l’hypothèse restaurées. Le temps, les indices et les essais restent comptés.",
  );
  return true;
}

export function keepSudokuHypothesis(session: SudokuSession): boolean {
  if (!session.hypothesis) return false;
  // Joins the steps from before the trial with those made during it, oldest first. With 20 and 15
  // steps, the oldest 5 of the 35 are dropped.
  const history = [...session.hypothesis.history, ...session.history].slice(-MOST_STEPS_BACK);
  Object.assign(session, { history, hypothesis: null, hint: null });
  session.message = runtimeUi(
    "Hypothèse conservée. Vous pouvez poursuivre vos déductions ou commencer un nouvel essai.",
  );
  return true;
}

// ---- help

/** Looks for a mistake first, then for the next logical step, and otherwise reveals an answer. */
function nextHint(session: SudokuSession): SudokuHint | null {
  const { values, size, selected, solution } = session;
  // Comes before the logical step, which is worked out from the current values and would build on
  // a wrong number.
  const mistake = values.findIndex((_, cell) => isWrong(session, cell));
  if (mistake >= 0) {
    const message = runtimeUi(
      "La case ligne {row}, colonne {column} mérite d’être revue : elle empêche de compléter la grille. Effacez-la et utilisez les candidats.",
      placeOf(session, mistake),
    );
    return { index: mistake, value: 0, kind: "correction", message };
  }
  const step = sudokuLogicalHint(values, size);
  if (step) return step;
  // Uses the selected cell if it is empty, otherwise the first empty one. A full grid gives -1,
  // and so no hint.
  const index = values[selected] ? values.indexOf(0) : selected;
  if (index < 0) return null;
  const value = solution[index]!;
  const message = runtimeUi(
    "Cette étape demande une recherche par hypothèses. En explorant les candidats et leurs conséquences jusqu’à une grille complète, seul le {value} fonctionne ligne {row}, colonne {column}.",
    { ...placeOf(session, index), value },
  );
  return { index, value, kind: "hypotheses", message };
}

export function hintSudokuGame(session: SudokuSession): boolean {
  const hint = nextHint(session);
  if (!hint) return false;
  const { index, value, message } = hint;
  // Selects the cell of the hint, because applySudokuHint enters the number there.
  Object.assign(session, { hint, message, selected: index });
  // An unknown count, stored as null, starts from 0 here. The limit matches the highest count that
  // validateSudokuRun accepts.
  session.hintsUsed = Math.min((session.hintsUsed ?? 0) + 1, MOST_HINTS);
  // A hint about a mistake has the value 0 and reveals nothing, so its cell is not listed as
  // assisted.
  if (value && !session.assistedCells.includes(index)) session.assistedCells.push(index);
  return true;
}

/** Enters the number of the hint, or erases the mistake that it has found. */
export function applySudokuHint(session: SudokuSession): boolean {
  if (!session.hint) return false;
  // In notes mode the number would only be added to or removed from the notes.
  session.notesMode = false;
  return enterSudokuNumber(session, session.hint.value);
}

export function verifySudokuGame(session: SudokuSession): boolean {
  // Empty cells are not counted, so an unfinished grid without mistakes gets the second message.
  const count = session.values.filter((_, cell) => isWrong(session, cell)).length;
  session.showErrors = true;
  session.message = count
    ? runtimeUi(
        "{count} {count|case à revoir est signalée. Vous pouvez l’effacer|cases à revoir sont signalées. Vous pouvez les effacer} ou demander un indice expliqué.",
        {
          count,
        },
      )
    : runtimeUi("Les nombres inscrits sont justes. Continuez à compléter les cases vides.");
  return true;
}

export function toggleSudokuZoom(session: SudokuSession): boolean {
  session.zoom = !session.zoom;
  return true;
}
