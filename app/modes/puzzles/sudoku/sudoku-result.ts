/*
 * Closes a solved grid: it fixes the play time, saves the run as completed, records the points and
 * draws the results screen. The order matters, because the time must be read while the session is
 * still running and the save must come after the grid is marked as completed. The function also
 * passes itself on as the retry action, so it can run again for the same session. The check of
 * _finished then skips the closing steps, and the result is recorded under the same id.
 */
import { endActivity, runningActivity } from "../../../core/activity.ts";
import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { playClock } from "../../../core/play-clock.ts";
import { html } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { recordSpecialGameResult } from "../../../game/progress/learning-results.ts";
import { renderSpecialProgressionMarkup } from "../../../game/rewards/learning-rewards.ts";
import { resultPanel, sayResult } from "../../session/result-panel.ts";
import { finishSpecialModeSession, specialModeSessionOwned } from "../../session/session.ts";
import { isSolved } from "./sudoku-moves.ts";
import { type SudokuSession, saveSudokuGame, sudokuPlayedMs } from "./sudoku-session.ts";

interface AfterSudoku {
  /** Starts a grid with the same settings. */
  again: () => unknown;
  menu: () => unknown;
}

/**
 * Points for each cell solved unaided.
 */
const POINTS = 8;

/** Saves a complete grid once, even if its results are opened again, and shows the results. */
export function finishSudokuGame(session: SudokuSession, after: AfterSudoku): boolean {
  // A grid solved inside a trial is refused until the trial is kept.
  if (!specialModeSessionOwned(session) || session.hypothesis || !isSolved(session)) return false;
  session.completed = true;
  if (!session._finished) {
    session.playedMs = sudokuPlayedMs(session);
    finishSpecialModeSession(session);
    endActivity(runningActivity());
  }
  // Moves the start back so that the clock minus the start equals the fixed play time: 5000 ms
  // played at clock 60000 gives 55000.
  session.startTime = playClock() - session.playedMs;
  saveSudokuGame(session);

  const { id, size, difficulty, niveau, style, givens, hintsUsed, assistedCells, mistakeCells } = session;
  const total = givens.filter((value) => value === 0).length;
  // The set counts a cell once even if it was both revealed and wrong. With 10 empty cells,
  // assisted [3, 9] and mistakes [9], 8 remain and score 64.
  const unaided = total - new Set([...assistedCells, ...mistakeCells]).size;
  // The metadata leaves out hintsUsed when the number is unknown.
  recordSpecialGameResult(session, {
    operation: "sudoku",
    resultId: id,
    niveau,
    style,
    total,
    correctes: unaided,
    score: unaided * POINTS,
    completed: true,
    allowChallengeProgress: false,
    metadata: { size, difficulty, assisted: unaided < total, ...(hintsUsed !== null && { hintsUsed }) },
  });

  renderScreen({
    kind: "results",
    title: runtimeUi("Sudoku — Résultats"),
    subtitle: runtimeUi("Une grille, une victoire de logique."),
    heroBadge: runtimeUi("Grille complétée"),
    accent: "hero-success",
    navSection: "home",
    backAction: after.menu,
    content: html`${resultPanel({
      label: runtimeUi("Sudoku — Résultats"),
      heading: runtimeUi("Grille {size} × {size} réussie !", { size }),
      content: html`<p class="num">${runtimeUi("{total} cases complétées · {unaided} sans erreur ni indice révélé.", { total, unaided })}</p>`,
      earned: session,
      buttons: [
        ["grid", runtimeUi("Nouvelle grille"), after.again],
        ["settings", runtimeUi("Choisir un format"), after.menu],
      ],
      face: unaided === total ? "celebrate" : "happy",
    })}
${renderSpecialProgressionMarkup(session, { retry: () => finishSudokuGame(session, after) })}`,
  });
  document.querySelector<HTMLElement>(".tfx-play-results h2")!.focus({ preventScroll: true });
  sayResult();
  return true;
}
