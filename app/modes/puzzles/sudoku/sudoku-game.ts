// The screen of a sudoku. It is drawn once, and every move changes the cells in place.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { keyedText } from "../../../core/language/text-pack.ts";
import { getGameIconPack } from "../../../core/look/game-icons.ts";
import { renderUiIcon, renderUiLabel } from "../../../core/look/icons.ts";
import { viewData } from "../../../core/record/storage.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { digitOf } from "../../../core/screen/menu-keys.ts";
import { redrawInPlace } from "../../../core/screen/redraw-in-place.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { type SudokuFormat, sudokuSpec } from "../../../rules/puzzles/sudoku-board.ts";
import { leaveForHome, specialModeSessionOwned } from "../../session/session.ts";
import { sudokuCells } from "./sudoku-board-view.ts";
import {
  applySudokuHint,
  enterSudokuNumber,
  hintSudokuGame,
  isSolved,
  keepSudokuHypothesis,
  returnSudokuHypothesis,
  selectSudokuCell,
  showSudokuCandidates,
  startSudokuHypothesis,
  toggleSudokuNotes,
  toggleSudokuZoom,
  undoSudokuMove,
  verifySudokuGame,
} from "./sudoku-moves.ts";
import { isOutdated, type SudokuSession, saveSudokuGame } from "./sudoku-session.ts";

/**
 * The ways out of the game, supplied by the caller. The game decides when to use finish and
 * takeOver, but not which screen follows.
 */
interface SudokuWays {
  back: () => unknown;
  /** Called when the grid is complete. */
  finish: () => unknown;
  /** Called when another window has saved a newer grid. */
  takeOver: () => unknown;
}

/** Turns a move of the player into an action for buttons and keys. */
type Step = (move: (session: SudokuSession) => boolean, options?: { saves?: boolean; focuses?: boolean }) => () => void;

/**
 * Draws the screen once and connects buttons and keys to the session. Each move takes the same
 * path: step checks that the session may still be played, say runs the move, show redraws, and
 * save writes the record afterwards.
 */
export function openSudokuGame(session: SudokuSession, { back, finish, takeOver }: SudokuWays): void {
  // Calling step only prepares an action, and the move runs when that action is called. Buttons
  // receive step(move), while code that acts at once writes step(move)().
  const step: Step =
    (move, { saves = true, focuses = true } = {}) =>
    () => {
      // A button or key can still fire after the grid is finished or another activity has taken
      // over. The move is then dropped.
      if (session._finished || !specialModeSessionOwned(session)) return;
      // Checked before the move, so that an older grid is neither changed nor written over the
      // newer one. Moves that do not save skip this test.
      if (saves && isOutdated(session)) return void takeOver();
      // A move that returns false has changed nothing that needs drawing, so focus, screen and
      // record stay as they are.
      if (!say(session, move)) return;
      // A grid completed during a hypothesis is not finished yet, because the player can still go
      // back. The step that ends the trial passes through this test again.
      if (isSolved(session) && !session.hypothesis) return void finish();
      show(session, step, focuses);
      // The frame callback runs just before the browser paints and the timer inside it afterwards,
      // so the player sees the move before the record is written.
      if (saves) requestAnimationFrame(() => setTimeout(save));
    };
  /** Runs after the move has been drawn, because writing a large record takes longer than drawing. */
  const save = () => {
    // Leaving the grid has already saved it.
    if (session._finished) return;
    // Remembered so that the screen is drawn again only when saving begins to fail or works again.
    // That drawing leaves the focus alone, because the player may already be somewhere else.
    const { saveFailed } = session;
    saveSudokuGame(session);
    if (session.saveFailed !== saveFailed) show(session, step, false);
    // Reads the record now, so that the next move does not have to wait for it.
    viewData();
  };
  renderScreen({
    kind: "game",
    title: runtimeUi("Sudoku"),
    subtitle: subtitleOf(session),
    heroBadge: runtimeUi("Une déduction à la fois"),
    accent: "hero-series",
    navSection: "home",
    backAction: back,
    homeAction: leaveForHome,
    content: html`<section class="tfx-game-screen sudoku" data-size="${session.size}" data-icon-pack="${getGameIconPack()}">${gameContent(session, step)}</section>`,
  });
  const screen = document.querySelector<HTMLElement>(".sudoku")!;
  // The listener is on the section, which stays in place while its content is redrawn. Keys count
  // only when the focus is inside the board, so that the other buttons keep their normal keys.
  screen.addEventListener("keydown", (event) => {
    const action =
      event.target instanceof Element && event.target.closest(".sudoku-board") && keyAction(event, session);
    if (!action || event.defaultPrevented) return;
    // Keeps the browser from scrolling the page with the arrow keys.
    event.preventDefault();
    action(step);
  });
  selectedCell()?.focus({ preventScroll: true });
  // Looks for a newer grid as soon as the window is visible again, without waiting for a move.
  // After the end of the game the listener removes itself at the next change of visibility.
  const lookAgain = () => {
    if (session._finished) document.removeEventListener("visibilitychange", lookAgain);
    else if (!document.hidden && specialModeSessionOwned(session) && isOutdated(session)) takeOver();
  };
  document.addEventListener("visibilitychange", lookAgain);
}

/**
 * Runs a move and finds out whether it had something to say. The message is emptied first, so that
 * a repeated sentence also counts as new: the counter goes up, the key of the status text changes,
 * and the text is drawn afresh. A silent move keeps the former message.
 */
function say(session: SudokuSession, move: (session: SudokuSession) => boolean): boolean {
  const before = session.message;
  session.message = "";
  const isDone = move(session);
  if (session.message) session.messages += 1;
  else session.message = before;
  return isDone;
}

const selectedCell = () => document.querySelector<HTMLElement>(".sudoku-cell.is-selected");

function show(session: SudokuSession, step: Step, focuses: boolean): void {
  const screen = document.querySelector(".sudoku");
  if (!screen) return;
  // The cell is found by its index, because the class is-selected is still on the former cell
  // until the redrawing below.
  if (focuses) {
    // Done first, because changing the tab order of the focused cell makes the browser lay out the whole page.
    const cell = screen.querySelectorAll<HTMLElement>(".sudoku-cell")[session.selected]!;
    cell.tabIndex = 0;
    cell.focus({ preventScroll: true });
  }
  redrawInPlace(screen, gameContent(session, step));
  // The subtitle lies outside the game section, so it needs its own redrawing to keep its count of
  // filled cells current.
  redrawInPlace(document.querySelector("#app .subtitle")!, html`${subtitleOf(session)}`);
  // Comes after the redrawing, when is-selected is on the new cell. The enlarged grid can be wider
  // than its frame, and "nearest" scrolls no further than needed.
  if (session.zoom) selectedCell()?.scrollIntoView({ block: "nearest", inline: "nearest" });
}

// ---- keyboard

const ARROWS: Readonly<Record<string, readonly [right: number, down: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
};

/** The action of a key while the focus is on the grid. */
function keyAction(event: KeyboardEvent, { selected, size }: SudokuSession): ((step: Step) => void) | undefined {
  // Leaves combinations such as Ctrl+Z to the browser.
  if (event.ctrlKey || event.metaKey || event.altKey) return;
  const arrow = ARROWS[event.key];
  if (arrow) {
    // Column and row are moved separately, so that the edge is noticed: on a 9 × 9 grid, going
    // right from cell 8 gives column 9, which is outside, and does not jump to cell 9 on the next
    // row.
    const [column, row] = [(selected % size) + arrow[0], Math.floor(selected / size) + arrow[1]];
    const isInside = column >= 0 && column < size && row >= 0 && row < size;
    // At the edge there is still an action, which does nothing. The key therefore counts as
    // handled and does not scroll the page.
    return (step) => isInside && select(step, row * size + column);
  }
  const digit = digitOf(event);
  // Digits above the size are not entered: 7 does nothing on a 6 × 6 grid.
  if (digit && Number(digit) <= size) return (step) => enter(step, Number(digit));
  if (event.key === "Backspace" || event.key === "Delete") return (step) => enter(step, 0);
  // Lower case makes N and n equal, also with the caps lock on. For other keys the result is
  // undefined, and the browser handles them.
  const shortcut = SHORTCUTS[event.key.toLowerCase()];
  return shortcut && ((step) => step(shortcut)());
}

/** Only for actions without consequences. Hints have no shortcut, because an accidental key would count as help. */
const SHORTCUTS: Readonly<Record<string, (session: SudokuSession) => boolean>> = {
  n: toggleSudokuNotes,
  z: undoSudokuMove,
};

/**
 * The cells are drawn in the order of the values, so the position of the button is the index of
 * the cell. A click beside the cells gives -1.
 */
const cellAt = ({ target }: MouseEvent): number =>
  [...document.querySelectorAll(".sudoku-cell")].indexOf((target as Element).closest(".sudoku-cell")!);

/**
 * Moving the selection writes no record and does not look for a newer grid. The next move that
 * saves does both.
 */
const select = (step: Step, cell: number) => step((session) => selectSudokuCell(session, cell), { saves: false })();
const enter = (step: Step, value: number) => step((session) => enterSudokuNumber(session, value))();

// ---- screen

function fillingOf({ givens, values }: SudokuSession): { filled: number; total: number } {
  // Given cells do not count as progress: with 30 givens and 10 entries on 81 cells, this yields
  // 10 of 51. Wrong entries count as filled too.
  const open = values.filter((_, cell) => !givens[cell]);
  return { filled: open.filter(Boolean).length, total: open.length };
}

function subtitleOf(session: SudokuSession): string {
  const { filled: completed, total } = fillingOf(session);
  return runtimeUi("{size} × {size} · {completed}/{total} cases remplies · Sans chronomètre", {
    size: session.size,
    completed,
    total,
  });
}

/** Optional parts have a wrapper that is always present, so that redrawing does not replace the other parts. */
function gameContent(session: SudokuSession, step: Step): Markup {
  const { size, values, givens, selected, notesMode, history, hypothesis, zoom, message, saveFailed } = session;
  const { rows, cols } = sudokuSpec(size) as SudokuFormat;
  const { filled, total } = fillingOf(session);
  // Taken out of the session and cleared, so that the marks of the last move appear in one drawing
  // only. Calling this function has this effect, so it must run once for each drawing.
  const feedback = session.feedback;
  session.feedback = null;
  const fixed = givens[selected] ? runtimeUi(" · donnée, non modifiable") : "";
  const place = { row: Math.floor(selected / size) + 1, column: (selected % size) + 1, fixed };
  const isFilled = runtimeUi("Cases remplies");

  // The actions differ in their options. Zooming and checking the answers do not save, and the
  // buttons for notes and for checking keep the focus instead of sending it to the grid. The width
  // of the bar is set to 0 when there is no open cell, which avoids a division by zero.
  return html`<div class="sudoku-summary"><p class="panel-kicker">${runtimeUi("Votre carnet de logique")}</p>
<p class="sudoku-chips"><span class="chip">${size} × ${size}</span><span class="chip">${runtimeUi("Blocs {rows} × {columns}", { rows, columns: cols })}</span><span class="chip ${notesMode && "is-lit"}">${notesMode ? runtimeUi("Mode Notes") : runtimeUi("Mode Réponses")}</span></p>
<button type="button" class="icon-btn" aria-pressed="${String(zoom)}" ${nameAttrs(zoom ? runtimeUi("Voir toute la grille") : runtimeUi("Agrandir la grille"))} ${uiActionAttrs(step(toggleSudokuZoom, { saves: false }))}>${renderUiIcon("search")}</button></div>
<div class="sudoku-progress num"><span>${isFilled}</span><strong>${filled} / ${total}</strong><div class="bar" role="progressbar" aria-label="${isFilled}" aria-valuemin="0" aria-valuemax="${total}" aria-valuenow="${filled}"><span style="inline-size:${total ? Math.round((filled / total) * 100) : 0}%"></span></div></div>
<div class="sudoku-trial">${sudokuHypothesisMarkup(session, step)}</div>
<div class="sudoku-frame ${zoom && "is-zoomed"}" ${zoom && html`tabindex="0"`} role="group" aria-label="${runtimeUi("Grille Sudoku défilante")}"><div class="sudoku-board" role="group" aria-label="${runtimeUi("Grille Sudoku {size} par {size}", { size })}" ${uiActionAttrs((event) => select(step, cellAt(event)))}>${sudokuCells(session, feedback)}</div></div>
<p class="sudoku-selected">${runtimeUi("Case sélectionnée : ligne {row}, colonne {column}{fixed}. Flèches du clavier pour se déplacer.", place)}</p>
<div class="sudoku-keys" role="group" aria-label="${runtimeUi("Nombres à inscrire")}">${numberKeys(session, step)}</div>
<div class="sudoku-tools">
${tool("edit", runtimeUi("Notes"), step(toggleSudokuNotes, { focuses: false }), html`aria-pressed="${String(notesMode)}" ${shortcut("N")}`)}
${tool("backspace", runtimeUi("Effacer"), () => enter(step, 0))}
${tool("back", keyedText("puzzles.undo", "Annuler"), step(undoSudokuMove), html`${shortcut("Z")} ${!history.length && "disabled"}`)}
${tool("grid", runtimeUi("Candidats"), step(showSudokuCandidates), html`${values[selected] !== 0 && "disabled"}`)}</div>
<p class="sudoku-status" role="status" aria-live="polite"><span data-key="${session.messages}">${renderUiLabel(message)}</span></p>
<div class="sudoku-help">${hintPanel(session, step)}</div>
<div class="sudoku-actions">
<button type="button" class="mini-action-btn" ${uiActionAttrs(step(hintSudokuGame))}>${renderUiIcon("hint")}${runtimeUi("Un indice expliqué")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(step(verifySudokuGame, { saves: false, focuses: false }))}>${renderUiIcon("check-circle")}${runtimeUi("Vérifier mes réponses")}</button>
${!hypothesis && html`<button type="button" class="text-btn" ${uiActionAttrs(step(startSudokuHypothesis))}>${renderUiIcon("edit")}${runtimeUi("Commencer une hypothèse")}</button>`}</div>
<p class="sudoku-saved ${saveFailed && "is-wrong-text"}">${
    saveFailed
      ? runtimeUi("L’enregistrement sur cet appareil a échoué. Libérez de l’espace avant de fermer l’application.")
      : runtimeUi("Grille sauvegardée sur cet appareil. Vous pourrez la reprendre depuis le menu Sudoku.")
  }</p>`;
}

/** Also shown when the pointer rests on the button. */
const shortcut = (key: string): Markup => html`aria-keyshortcuts="${key}" title="${key}"`;

/**
 * For buttons with an icon alone: the name is read by screen readers and shown as a tooltip.
 */
const nameAttrs = (name: string): Markup => html`aria-label="${name}" title="${name}"`;

const tool = (icon: string, label: string, action: () => void, attrs?: Markup): Markup =>
  html`<button type="button" class="sudoku-tool" ${attrs} ${uiActionAttrs(action)}>${renderUiIcon(icon)}<span>${label}</span></button>`;

/** Each key shows how many times its number is still missing. */
const numberKeys = ({ size, values, selected }: SudokuSession, step: Step): Markup[] =>
  Array.from({ length: size }, (_, i) => {
    const value = i + 1;
    // Can fall below 0, because a number may be entered too often: ten nines on a 9 × 9 grid give
    // -1. The key then looks placed and shows no count.
    const left = size - values.filter((other) => other === value).length;
    return html`<button type="button" class="sudoku-key ${left <= 0 && "is-placed"} ${value === values[selected] && "is-same"}" ${uiActionAttrs(() => enter(step, value))}>${value}<small aria-hidden="true">${left > 0 && left}</small></button>`;
  });

/**
 * Without a trial this is null and its wrapper stays empty. Both buttons go through step, so
 * keeping a completed grid can finish the game.
 */
const sudokuHypothesisMarkup = ({ hypothesis }: SudokuSession, step: Step): Markup | null =>
  hypothesis &&
  html`<h2>${runtimeUi("Hypothèse en cours")}</h2>
<p>${runtimeUi("Les cases modifiées sont en pointillés. Revenez à la grille et aux notes d’avant cet essai, ou conservez vos modifications.")}</p>
<button type="button" class="mini-action-btn" ${uiActionAttrs(step(returnSudokuHypothesis))}>${runtimeUi("Revenir avant l’hypothèse")}</button>
<button type="button" class="mini-action-btn" ${uiActionAttrs(step(keepSudokuHypothesis))}>${runtimeUi("Conserver l’hypothèse")}</button>`;

/**
 * Closing selects the current cell again, so it relies on selectSudokuCell to remove the hint and
 * does not save. A hint with the value 0 asks for the cell to be emptied, which changes the text
 * of the main button.
 */
const hintPanel = ({ hint, selected }: SudokuSession, step: Step): Markup | null =>
  hint &&
  html`<h2>${renderUiIcon("hint")}${runtimeUi("Comprendre cet indice")}</h2>
<button type="button" class="icon-btn" ${nameAttrs(runtimeUi("Fermer"))} ${uiActionAttrs(() => select(step, selected))}>${renderUiIcon("close")}</button>
<p>${hint.message}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(step(applySudokuHint))}>${hint.value ? runtimeUi("Inscrire ce nombre") : runtimeUi("Effacer cette case")}</button>
<small>${runtimeUi("Une case révélée reste comptée comme aidée, même après une annulation.")}</small>`;
