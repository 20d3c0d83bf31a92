// The running sudoku. Every move is saved at once, together with the play time, so that closing the page loses nothing.

import { startActivity, stopActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { page } from "../../../core/page.ts";
import { playClock } from "../../../core/play-clock.ts";
import { recordOf } from "../../../core/record/record-shapes.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../../core/record/storage.ts";
import type { SudokuHint } from "../../../rules/puzzles/sudoku-logic.ts";
import {
  finishSpecialModeSession,
  prepareSpecialModeSession,
  type SpecialModeSession,
  specialModeSessionOwned,
} from "../../session/session.ts";
import {
  copyHypothesis,
  copySnapshot,
  LONGEST_PLAY,
  MOST_STEPS_BACK,
  type SudokuRun,
  type validateSudokuRun,
} from "./sudoku-run.ts";

/** The change made by the last move, used only for the next drawing. */
export interface SudokuFeedback {
  cell: number;
  kind: "entry" | "notes" | "erase";
  /** The cells of all rows, columns and blocks that the move has completed. */
  completed: ReadonlySet<number>;
}

type CheckedRun = NonNullable<ReturnType<typeof validateSudokuRun>>;

export interface SudokuSession extends SpecialModeSession, Omit<CheckedRun, "version"> {
  niveau: CheckedRun["niveau"];
  style: "calme";
  _activeStartedAt: number;
  message: string;
  /** Counts the messages, because the same text about another cell must be announced again. */
  messages: number;
  hint: SudokuHint | null;
  /** Marks wrong numbers. */
  showErrors: boolean;
  zoom: boolean;
  feedback: SudokuFeedback | null;
  saveFailed: boolean;
  /** The grid as it was last seen in the record. Undefined for a new grid. */
  seen?: string;
}

export const sudokuPlayedMs = ({ playedMs, _activeStartedAt, _finished }: SudokuSession): number =>
  Math.min(LONGEST_PLAY, playedMs + (_finished ? 0 : playClock() - _activeStartedAt));

function serializeSudokuRun(session: SudokuSession): SudokuRun {
  const { id, size, difficulty, niveau, givens, selected, notesMode, completed, hintsUsed, hypothesis } = session;
  return {
    version: 1,
    id,
    size,
    difficulty,
    niveau,
    givens: [...givens],
    ...copySnapshot(session),
    selected,
    notesMode,
    history: session.history.slice(-MOST_STEPS_BACK).map(copySnapshot),
    assistedCells: [...new Set(session.assistedCells)],
    mistakeCells: [...new Set(session.mistakeCells)],
    hintsUsed,
    playedMs: sudokuPlayedMs(session),
    completed,
    hypothesis: hypothesis && copyHypothesis(hypothesis),
  };
}

/** Identifies the stored grid. Time and selection are left out, because another window may change them without a move. */
export function stampOf({ profile }: Readonly<SavedData>): string {
  const { id, values, notes, completed, hypothesis } = recordOf(profile.sudokuRun);
  return JSON.stringify([id, values, notes, completed, Boolean(hypothesis)]);
}

/** Whether another window or device has saved a newer grid. */
export const isOutdated = ({ seen }: SudokuSession, data: Readonly<SavedData> = viewData()): boolean =>
  seen !== undefined && Boolean(data.profile.sudokuRun) && seen !== stampOf(data);

/**
 * Saves the grid and the play time in one write. After a failed write the next one contains everything. A newer grid is not
 * overwritten.
 */
export function saveSudokuGame(session: SudokuSession): boolean {
  const data = loadData();
  if (!specialModeSessionOwned(session, data)) return false;
  const isNewest = !isOutdated(session, data);
  if (isNewest) data.profile.sudokuRun = serializeSudokuRun(session);
  const start = session._finished ? null : session._parentStartTime;
  if (typeof start === "number") page.enregistrerTempsJeuParental?.(start, data);
  const saved = saveData(data);
  if (saved && typeof start === "number") session._parentStartTime = performance.now();
  if (saved && isNewest) session.seen = stampOf(data);
  session.saveFailed = !saved;
  return saved;
}

export function activateSudokuSession({ version: _, ...run }: CheckedRun): SudokuSession {
  const now = playClock();
  const session: SudokuSession = {
    ...run,
    style: "calme",
    _activeStartedAt: now,
    startTime: now - run.playedMs,
    _progressionKey: run.id,
    message: runtimeUi("Choisissez une case, puis un nombre."),
    messages: 1,
    hint: null,
    showErrors: false,
    zoom: false,
    feedback: null,
    saveFailed: false,
  };
  prepareSpecialModeSession(session);
  startActivity({
    name: "sudoku",
    quitQuestion: () => ({
      message: runtimeUi("La reprise utilise la dernière sauvegarde de cette grille."),
      warning: "",
    }),
    leave() {
      stopActivity();
      return true;
    },
    stop() {
      if (session._finished) return;
      const saved = saveSudokuGame(session);
      finishSpecialModeSession(session);
      // Synchronises the account, because the player may continue on another device.
      if (saved) page.syncAccountInBackground?.();
    },
  });
  return session;
}
