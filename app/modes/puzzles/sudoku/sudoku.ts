// Sudoku: the menu, and the start or continuation of a grid.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { renderGameIcon } from "../../../core/look/game-icons.ts";
import { offerScreens } from "../../../core/page.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../../core/record/ids-dates.ts";
import { viewData } from "../../../core/record/storage.ts";
import { uiActionAttrs } from "../../../core/screen/actions.ts";
import { html, type Markup } from "../../../core/screen/markup.ts";
import { renderScreen } from "../../../core/screen/screen.ts";
import { verifierAccesJeuParental } from "../../../game/stand-ins.ts";
import { menuHubTraining } from "../../../home/pages/catalogue.ts";
import { type SudokuFormat, sudokuSpec } from "../../../rules/puzzles/sudoku-board.ts";
import { generateSudoku } from "../../../rules/puzzles/sudoku-maker.ts";
import { tfxMiniLevel } from "../../session/short-game.ts";
import { makeWay } from "../make-way.ts";
import { maybeShowActivityTutorial, showActivityTutorial } from "../tutorials.ts";
import { openSudokuGame } from "./sudoku-game.ts";
import { finishSudokuGame } from "./sudoku-result.ts";
import { validateSudokuRun } from "./sudoku-run.ts";
import { activateSudokuSession, type SudokuSession, saveSudokuGame, stampOf } from "./sudoku-session.ts";

/** Shows the menu when no size is given. Returns false when the parents' time limit is reached or the size is invalid. */
export function menuSudoku(size?: unknown, difficulty: unknown = "facile"): boolean {
  // Only undefined means the menu. Other values, even null, count as a request to start a grid and
  // are checked in startSudoku.
  if (size !== undefined) return startSudoku(size, difficulty);
  if (!makeWay()) return false;
  // When the tutorial is shown, the menu is not drawn over it. The callback comes back through
  // this function instead.
  if (!maybeShowActivityTutorial("sudoku", () => menuSudoku())) showMenu();
  return true;
}

/** Starts a new grid, which replaces the stored one. */
function startSudoku(size: unknown, difficulty: unknown): boolean {
  // makeWay comes last, so it is not called when the time limit or the size already refuses the
  // grid.
  if (!verifierAccesJeuParental() || !sudokuSpec(size) || !makeWay()) return false;
  const { technique: _, ...puzzle } = generateSudoku(size, difficulty);
  // `values` starts as a copy, because play changes it while the givens must stay. An empty cell
  // is 0 in both, and the first one is selected: givens that begin 5, 0, 3 select cell 1. The id
  // joins the time with twelve random characters, and resume looks for it among the receipts of
  // finished grids.
  const session = activateSudokuSession({
    ...puzzle,
    version: 1,
    id: `sudoku-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 12)}`,
    niveau: tfxMiniLevel(),
    values: [...puzzle.givens],
    notes: puzzle.givens.map(() => []),
    selected: puzzle.givens.indexOf(0),
    notesMode: false,
    history: [],
    assistedCells: [],
    mistakeCells: [],
    hintsUsed: 0,
    playedMs: 0,
    completed: false,
    hypothesis: null,
  });
  // Saved before the first move, so the new grid replaces the stored one even if the player leaves
  // at once.
  saveSudokuGame(session);
  open(session);
  return true;
}

/** Continues the stored grid, or shows its results when it is complete. */
export const reprendreSudoku = (): boolean => resume();

/** `old` is the session of a window that another window has overtaken. */
function resume(old?: SudokuSession): boolean {
  // Comes before the record is read, so whatever this call changes there is already seen below.
  if (!makeWay()) return false;
  const { profile, stats } = viewData();
  const run = validateSudokuRun(profile.sudokuRun);
  // Without a valid stored run the menu is shown, and its result becomes the result of this
  // function.
  if (!run) return menuSudoku();
  const session = activateSudokuSession(run);
  // Marks the stored state that this window has now loaded. An overtaken window comes back here
  // through takeOver and gets a new mark.
  session.seen = stampOf(viewData());
  if (old) session.message = runtimeUi("Votre grille a avancé dans une autre fenêtre. Continuez à partir d’ici.");
  // The selection is kept only for the same grid. The other window may have started a smaller one:
  // cell 80 exists in a 9 × 9 grid, but a 4 × 4 grid ends at cell 15.
  if (old?.id === run.id) session.selected = old.selected;
  // The grid may have been completed on another device.
  if (run.completed || stats.learningReceipts?.includes(run.id)) {
    // The stored values may be older than the result, so the solution takes their place. An open
    // trial is dropped, as the grid is already decided.
    Object.assign(session, { values: [...run.solution], hypothesis: null });
    return finish(session);
  }
  open(session);
  return true;
}

/**
 * Takes no argument on purpose. Passed directly, menuSudoku would read a callback's argument as a
 * size and try to start a grid.
 */
const backToMenu = () => menuSudoku();
/**
 * The game receives its exits as functions, so it decides when to leave and this module decides
 * what comes next. That also spares sudoku-game.ts an import of the menu.
 */
const open = (session: SudokuSession) =>
  openSudokuGame(session, {
    back: backToMenu,
    finish: () => finish(session),
    // Hands over the outdated session, from which resume takes the id and the selected cell.
    takeOver: () => resume(session),
  });
/**
 * Another game uses the size and difficulty of this one and skips the menu.
 */
const finish = (session: SudokuSession): boolean =>
  finishSudokuGame(session, { again: () => menuSudoku(session.size, session.difficulty), menu: backToMenu });

// ---- menu

const DEFAULT_SIZES: Readonly<Record<string, number>> = { ce1: 4, ce2: 4, cm1: 6, cm2: 6 };

/**
 * The player's own setting goes before the class level, and ce1 stands in when both are empty. A
 * level that is not in the table gives 9, so the result is 4, 6 or 9 and matches one of the
 * offered formats.
 */
function sudokuDefaultSize(): number {
  const { settings, profile } = viewData();
  return DEFAULT_SIZES[String(settings.defaultLevel || profile.teacherClassLevel || "ce1")] ?? 9;
}

/**
 * Needs a checked choice in the group, or reading the value throws. The menu ensures it: the first
 * path is checked, and the preset size is one of the three formats.
 */
const chosen = (name: string) => document.querySelector<HTMLInputElement>(`[name="${name}"]:checked`)!.value;

function showMenu(): void {
  const run = validateSudokuRun(viewData().profile.sudokuRun);
  const preset = sudokuDefaultSize();
  const paths = [
    ["facile", runtimeUi("Découverte · candidats uniques")],
    ["normal", runtimeUi("Logique · places uniques dans les groupes")],
    ["defi", runtimeUi("Défi · des hypothèses peuvent être nécessaires")],
  ] as const;
  // Stays empty without a valid run. A completed run is offered too, but its button leads to the
  // results.
  const waiting =
    run &&
    html`<section class="info-panel"><p class="sudoku-waiting">${run.completed ? runtimeUi("Votre dernière grille terminée") : runtimeUi("Une grille vous attend")} · ${run.size} × ${run.size}</p>
<button type="button" class="validate-btn" ${uiActionAttrs(reprendreSudoku)}>${run.completed ? runtimeUi("Revoir les résultats") : runtimeUi("Reprendre ma grille")}</button>
<p><small>${runtimeUi("Une nouvelle grille remplacera cette sauvegarde locale.")}</small></p></section>`;
  // An unfinished grid makes the button for resuming the main one, and the button for a new grid
  // takes the smaller style. Otherwise the new grid has the main style.
  renderScreen({
    title: runtimeUi("Sudoku"),
    subtitle: runtimeUi("Observez, déduisez, complétez."),
    heroBadge: runtimeUi("Logique"),
    navSection: "home",
    backAction: () => menuHubTraining(),
    content: html`<section class="spotlight is-low"><div class="spotlight-copy">
<p class="panel-kicker">${runtimeUi("Atelier de logique")}</p>
<h2>${runtimeUi("Un nombre, une place.")}</h2>
<p>${runtimeUi("Le plaisir de trouver, à votre rythme.")}</p></div>${renderGameIcon("sudoku", "spotlight-figure")}</section>
<section class="info-panel"><p>${runtimeUi("Chaque ligne, colonne et bloc contient une fois chaque nombre. En 4 × 4, utilisez 1 à 4 ; en 6 × 6, 1 à 6 ; en 9 × 9, 1 à 9.")}</p>
<p class="panel-desc">${runtimeUi("Sans chronomètre imposé. Les notes, l’annulation et les indices expliqués vous accompagnent. Le format reste libre, quel que soit votre niveau.")}</p></section>
${waiting}
<section class="info-panel sudoku-setup">
<fieldset class="sudoku-formats"><legend>${runtimeUi("Format")}</legend>${[4, 6, 9].map((size) => formatChoice(sudokuSpec(size)!, size === preset))}</fieldset>
<fieldset class="sudoku-paths"><legend>${runtimeUi("Parcours")}</legend>${paths.map(
      ([value, label], i) =>
        html`<label><input type="radio" name="sudokuPath" value="${value}" ${i === 0 && "checked"}>${label}</label>`,
    )}</fieldset>
<div class="network-actions"><button type="button" class="${run && !run.completed ? "mini-action-btn" : "validate-btn"}" ${uiActionAttrs(commencerSudokuDepuisMenu)}>${runtimeUi("Nouvelle grille")}</button>
<button type="button" class="text-btn" ${uiActionAttrs(() => showActivityTutorial("sudoku", backToMenu))}>${runtimeUi("Revoir les règles")}</button></div></section>`,
  });
}

/** Contains a small drawing of the blocks. */
const formatChoice = ({ size, rows, cols }: SudokuFormat, isPreset: boolean): Markup =>
  html`<label><input type="radio" name="sudokuFormat" value="${size}" ${isPreset && "checked"}><span class="sudoku-blocks" style="--rows:${size / rows};--cols:${size / cols}" aria-hidden="true">${Array.from({ length: size }, () => html`<i></i>`)}</span><span>${runtimeUi("{size} × {size} · blocs {rows} × {columns}", { size, rows, columns: cols })}</span></label>`;

/**
 * The inputs give strings, so the size "6" becomes 6 here. With a size, menuSudoku starts the grid
 * and does not show the menu again.
 */
const commencerSudokuDepuisMenu = (): boolean => menuSudoku(Number(chosen("sudokuFormat")), chosen("sudokuPath"));

// Runs when the module is loaded, so the two screens are offered only after something has imported
// it.
offerScreens({ menuSudoku, reprendreSudoku });
