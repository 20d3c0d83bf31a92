// Validates a sudoku that is stored in the player's record, where it can be continued on any device. The solution is not stored
// but calculated when the grid is read, and inconsistent grids are rejected.

import { isNiveau, type Niveau } from "../../../core/catalogue/tables.ts";
import { DAY_MS } from "../../../core/durations.ts";
import { offer } from "../../../core/page.ts";
import { isStorageRecord, isWhole } from "../../../core/record/record-shapes.ts";
import { type SudokuSize, sudokuSpec, sudokuValidValues } from "../../../rules/puzzles/sudoku-board.ts";
import type { SudokuDifficulty } from "../../../rules/puzzles/sudoku-maker.ts";
import { solveSudoku } from "../../../rules/puzzles/sudoku-solver.ts";

interface SudokuSnapshot {
  values: number[];
  /** The noted numbers of each cell, sorted. */
  notes: number[][];
}

/** The grid at the beginning of a trial. */
interface SudokuHypothesis extends SudokuSnapshot {
  history: SudokuSnapshot[];
  selected: number;
  notesMode: boolean;
}

export interface SudokuRun extends SudokuSnapshot {
  version: 1;
  id: string;
  size: SudokuSize;
  difficulty: SudokuDifficulty;
  niveau: Niveau;
  givens: number[];
  selected: number;
  notesMode: boolean;
  /** The states for undo, the oldest first. */
  history: SudokuSnapshot[];
  /** Cells whose value was revealed by a hint, and cells that once contained a wrong number. Undo does not remove them. */
  assistedCells: number[];
  mistakeCells: number[];
  /** Null when the number is unknown. */
  hintsUsed: number | null;
  playedMs: number;
  completed: boolean;
  hypothesis: SudokuHypothesis | null;
}

export const MOST_STEPS_BACK = 30;
export const MOST_HINTS = 10_000;
export const LONGEST_PLAY = DAY_MS;

const ID = /^sudoku-\d+-[A-Z0-9]{10,24}$/;
const DIFFICULTIES: readonly unknown[] = ["facile", "normal", "defi"];

const isDistinct = (list: readonly unknown[]) => new Set(list).size === list.length;

/** Returns the validated run with its solution, or null when anything in it is wrong. */
export function validateSudokuRun(stored: unknown): (SudokuRun & { solution: number[] }) | null {
  if (!isStorageRecord(stored)) return null;
  const run = stored as unknown as SudokuRun;
  const { id, size, difficulty, givens, values, notes, history, playedMs, completed, notesMode } = run;
  const format = typeof size === "number" && sudokuSpec(size);
  if (run.version !== 1 || !format || typeof id !== "string" || !ID.test(id)) return null;
  if (!DIFFICULTIES.includes(difficulty) || typeof completed !== "boolean" || typeof notesMode !== "boolean")
    return null;
  if (typeof playedMs !== "number" || !(playedMs >= 0 && playedMs <= LONGEST_PLAY)) return null;
  if (!sudokuValidValues(givens, size) || !givens.includes(0) || !givens.some(Boolean)) return null;

  const cells = givens.length;
  const isSnapshot = (snapshot: unknown): snapshot is SudokuSnapshot =>
    isStorageRecord(snapshot) &&
    sudokuValidValues(snapshot["values"], size) &&
    snapshot["values"].every((value, cell) => !givens[cell] || value === givens[cell]) &&
    Array.isArray(snapshot["notes"]) &&
    snapshot["notes"].length === cells &&
    snapshot["notes"].every(
      (noted, cell) =>
        Array.isArray(noted) &&
        isDistinct(noted) &&
        noted.every((value) => isWhole(value, 1, size)) &&
        !(givens[cell] && noted.length),
    );
  const isHistory = (steps: unknown): steps is SudokuSnapshot[] =>
    Array.isArray(steps) && steps.length <= MOST_STEPS_BACK && steps.every(isSnapshot);
  const isCellList = (list: unknown): list is number[] =>
    Array.isArray(list) &&
    list.length <= cells &&
    list.every((cell) => isWhole(cell, 0, cells - 1) && givens[cell] === 0);
  const isTrial = (trial: unknown): boolean =>
    isSnapshot(trial) &&
    isHistory((trial as SudokuHypothesis).history) &&
    isWhole((trial as SudokuHypothesis).selected, 0, cells - 1) &&
    typeof (trial as SudokuHypothesis).notesMode === "boolean";

  const hypothesis = run.hypothesis ?? null;
  if (!isSnapshot({ values, notes }) || !isHistory(history)) return null;
  if (hypothesis && (completed || !isTrial(hypothesis))) return null;
  if (!isCellList(run.assistedCells) || !isCellList(run.mistakeCells)) return null;
  const assistedCells = [...new Set(run.assistedCells)];
  // Without a stored count there were at least as many hints as revealed cells. Without revealed cells the number is unknown,
  // because hints about mistakes reveal none.
  const hintsUsed = run.hintsUsed ?? (assistedCells.length || null);
  if (hintsUsed !== null && !isWhole(hintsUsed, assistedCells.length, MOST_HINTS)) return null;

  const { count, exhausted, solution } = solveSudoku(givens, size);
  if (count !== 1 || exhausted || !solution) return null;
  if (completed && values.some((value, cell) => value !== solution[cell])) return null;
  return {
    version: 1,
    id,
    size,
    difficulty,
    playedMs,
    notesMode,
    completed,
    hintsUsed,
    assistedCells,
    solution,
    mistakeCells: [...new Set(run.mistakeCells)],
    niveau: isNiveau(run.niveau) ? run.niveau : "ce1",
    givens: [...givens],
    ...copySnapshot(run),
    selected: isWhole(run.selected, 0, cells - 1) ? run.selected : givens.indexOf(0),
    history: history.map(copySnapshot),
    hypothesis: hypothesis && copyHypothesis(hypothesis),
  };
}

export const copySnapshot = ({ values, notes }: SudokuSnapshot): SudokuSnapshot => ({
  values: [...values],
  notes: notes.map((noted) => [...noted]),
});

export const copyHypothesis = ({ history, selected, notesMode, ...grid }: SudokuHypothesis): SudokuHypothesis => ({
  ...copySnapshot(grid),
  history: history.map(copySnapshot),
  selected,
  notesMode,
});

offer({ validateSudokuRun });
