/*
 * Plays Sudoku through its real screen and compares what the player sees with what the storage
 * holds. The tests click rendered cells, keys and buttons, then read the run back through
 * validateSudokuRun, which also gives them the solution to play from. Saves are delayed, so checks
 * of a fresh move wait for them first. Each test starts with an empty app element and ends with
 * the game closed and the storage cleared.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { page } from "../../../core/page.ts";
import "../../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../../core/record/storage.ts";
import "../../../game/area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import { menuSudoku, reprendreSudoku } from "./sudoku.ts";
import type { SudokuRun } from "./sudoku-run.ts";
import { validateSudokuRun } from "./sudoku-run.ts";

/**
 * Runs of white space, including line breaks and non-breaking spaces, become one space, so
 * expected texts can be written plainly.
 */
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
const all = (selector: string) => [...document.querySelectorAll<HTMLElement>(`#app ${selector}`)];
/**
 * Takes the first button that contains the text. Without a match the click throws, which fails the
 * test at that step.
 */
const press = (text: string) =>
  all("button")
    .find((found) => found.innerText.includes(text))!
    .click();
/** Waits for the save, which runs after the next frame. */
const saved = () => new Promise((done) => requestAnimationFrame(() => setTimeout(() => setTimeout(done))));
/**
 * Waits before reading, because a move is not in the storage yet when its click returns.
 */
const stored = async () => {
  await saved();
  return validateSudokuRun(loadData().profile.sudokuRun)!;
};
/**
 * Selects the cell first, since the key acts on the selected one. Keys are in order of value, so 4
 * is the key at index 3.
 */
const enter = (cell: number, value: number) => {
  all(".sudoku-cell")[cell]!.click();
  all(".sudoku-key")[value - 1]!.click();
};
/**
 * A cell without a `b` element counts as empty. The list is read anew at each call, so it shrinks
 * as the grid fills up.
 */
const emptyCells = () => all(".sudoku-cell").flatMap((cell, i) => (cell.querySelector("b") ? [] : [i]));
/**
 * Reads the solution once, then fills the cells that are empty at this moment. Wrong values
 * already entered stay as they are.
 */
const fill = async () => {
  const { solution } = await stored();
  for (const cell of emptyCells()) enter(cell, solution[cell]!);
};

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  const data = loadData();
  data.profile.activityTutorials = { sudoku: 1 };
  saveData(data);
});
afterEach(() => {
  cleanupSpecialModes();
  vi.restoreAllMocks();
  // restoreAllMocks does not remove this function, because a test assigns it directly to the
  // shared page object.
  delete page.enregistrerTempsJeuParental;
  localStorage.clear();
});

test("corrected mistakes and revealed cells stay counted after undo", async () => {
  menuSudoku(9, "facile");
  const { solution } = await stored();
  const [first, second, third] = emptyCells() as [number, number, number];
  const total = emptyCells().length;
  // Always a wrong digit that is still in range: a solution of 4 gives 5, and 9 wraps round to 1.
  enter(first, (solution[first]! % 9) + 1);
  press("Annuler");
  enter(first, solution[first]!);
  enter(second, solution[second]!);
  all(".sudoku-cell")[third]!.click();
  press("Un indice");
  press("Inscrire");
  press("Annuler");
  await fill();
  expect(shown()).toContain("Grille 9 × 9 réussie !");
  const [game] = loadData().historique;
  // Two cells earn nothing: the one with the corrected mistake and the one the hint filled in.
  // With 40 empty cells, 38 count as correct and the score is 304.
  expect(game).toMatchObject({ operation: "sudoku", total, correctes: total - 2, score: 8 * (total - 2) });
  expect(game!["metadata"]).toMatchObject({ size: 9, difficulty: "facile", assisted: true, hintsUsed: 1 });
});

test("a grid can be continued after the page was closed, and earns its reward only once", async () => {
  menuSudoku(4, "normal");
  const [cell] = emptyCells() as [number];
  enter(cell, (await stored()).solution[cell]!);
  press("Notes");
  // The first cell is filled by now, so index 0 is the next empty one. Notes mode is on, so this 2
  // is a note and not a value.
  enter(emptyCells()[0]!, 2);
  const { id, values, notes } = await stored();
  // Closing a page calls no function, so the grid is continued without one.
  reprendreSudoku();
  expect(await stored()).toMatchObject({ id, values, notes, notesMode: true });

  press("Notes");
  const before = loadData();
  await fill();
  const { xp } = loadData().stats;
  expect(xp).toBeGreaterThan(before.stats.xp);
  // The result from the other device has arrived, but the complete grid has not.
  const data = loadData();
  // Puts the unfinished run back while history and receipts keep the finished game. Resuming must
  // recognise the id and show the results without a second reward.
  data.profile.sudokuRun = before.profile.sudokuRun;
  saveData(data);
  reprendreSudoku();
  expect(shown()).toContain("Grille 4 × 4 réussie !");
  expect([loadData().historique.length, loadData().stats.xp]).toEqual([1, xp]);
});

test("an old window loads the newer grid instead of overwriting it", async () => {
  menuSudoku(4, "normal");
  const { solution, ...run } = await stored();
  const [first, second] = emptyCells() as [number, number];
  const values = run.values.map((value, cell) => (cell === first ? solution[first]! : value));
  const data = loadData();
  // Written past the open session, as another window would do it. The session on screen still
  // holds the older values.
  data.profile.sudokuRun = { ...run, values };
  saveData(data);
  enter(second, solution[second]!);
  expect(shown()).toContain("Votre grille a avancé dans une autre fenêtre");
  // The refused move is gone: the newer values stay, and the second cell has to be entered again.
  expect((await stored()).values).toEqual(values);
  enter(second, solution[second]!);
  expect((await stored()).values).toEqual(values.map((value, cell) => (cell === second ? solution[second]! : value)));
});

test("a trial can be cancelled as a whole, and completes the grid only when it is kept", async () => {
  menuSudoku(4, "defi");
  const [first, second] = emptyCells() as [number, number];
  const { solution } = await stored();
  enter(first, solution[first]!);
  const { values } = await stored();
  press("Commencer une hypothèse");
  enter(second, (solution[second]! % 4) + 1);
  press("Revenir avant");
  // Going back restores the values from before the trial, but a mistake made during it stays
  // counted.
  expect(await stored()).toMatchObject({ values, hypothesis: null, mistakeCells: [second] });

  press("Commencer une hypothèse");
  await fill();
  expect(shown()).toContain("Hypothèse complète");
  // A full grid inside a trial is not a result yet, so no game is in the history until the trial
  // is kept.
  expect(loadData().historique).toEqual([]);
  press("Conserver");
  expect(shown()).toContain("Grille 4 × 4 réussie !");
});

test("the game goes on when the storage is full, and the next save contains grid and play time", async () => {
  const booked = vi.fn();
  // Keeps only the start and whether a record was passed, so that two calls can be compared by
  // value.
  page.enregistrerTempsJeuParental = (start, data) => void booked(start, Boolean(data));
  menuSudoku(6, "facile");
  const [cell] = emptyCells() as [number];
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  enter(cell, 1);
  await saved();
  expect(shown()).toContain("L’enregistrement sur cet appareil a échoué.");
  expect(all(".sudoku-cell")[cell]!.innerText).toBe("1");
  full.mockRestore();
  enter(cell, 2);
  await saved();
  expect(shown()).toContain("Grille sauvegardée sur cet appareil.");
  expect((await stored()).values[cell]).toBe(2);
  // The play time of the failed save is booked with this one.
  expect(booked.mock.calls[2]).toEqual(booked.mock.calls[1]);
});

test("nothing is saved when another player uses the device", async () => {
  menuSudoku(4, "facile");
  const [cell] = emptyCells() as [number];
  const data = loadData();
  // Changes the player behind the open game. Neither the move nor the clean-up may then write the
  // old player's run into this record.
  Object.assign(data.profile, { playerId: "player_other0000000", sudokuRun: null });
  saveData(data);
  enter(cell, 1);
  cleanupSpecialModes();
  expect(loadData().profile.sudokuRun).toBeNull();
});

test("moves keep the elements of the grid, and keys only work on the grid", async () => {
  menuSudoku(6, "facile");
  const cells = all(".sudoku-cell");
  // Sends the key to the focused element and lets it bubble, so the result depends on where the
  // focus is.
  const type = (key: string, code = "") =>
    document.activeElement!.dispatchEvent(new KeyboardEvent("keydown", { key, code, bubbles: true, cancelable: true }));
  const place = () => all(".sudoku-cell").indexOf(document.activeElement as HTMLElement);
  cells[5]!.click();
  type("ArrowRight");
  // Cell 5 ends the first row of a 6 × 6 grid, so the focus does not wrap to the next row. Down
  // adds one row: 5 + 6 = 11.
  expect(place()).toBe(5);
  type("ArrowDown");
  expect(place()).toBe(11);
  const [open] = emptyCells() as [number];
  cells[open]!.click();
  // The key 3 without Shift on a French keyboard.
  type('"', "Digit3");
  type("7");
  // The 7 is out of range in a 6 × 6 grid and leaves the 3 in place.
  expect((await stored()).values[open]).toBe(3);
  type("0", "Digit0");
  expect((await stored()).values[open]).toBe(0);
  type("h");
  expect((await stored()).hintsUsed ?? 0, "a stray key asks for no help").toBe(0);
  all(".sudoku-key")[0]!.focus();
  type("4");
  // The focus was on a number key and not on the grid, so the typed 4 changed nothing.
  expect((loadData().profile.sudokuRun as SudokuRun).values[open]).toBe(0);
  expect(all(".sudoku-cell")).toEqual(cells);
});
