/*
 * Checks in a browser page that the Sudoku board and the button of its hint panel stay inside the
 * window at a list of sizes. The test stores a hand-made 9 × 9 run, opens it through
 * reprendreSudoku and clicks until the hint is shown, then resizes the window and measures both
 * elements. The stored run must exist before the game is resumed, and storage and game are cleaned
 * up afterwards.
 */
import { afterEach, expect, onTestFinished, test } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { loadData, saveData } from "../../../core/record/storage.ts";
import "../../../core/screen/page-listeners.ts";
import { shareWindow } from "../../../core/screen/shared-height.ts";
import "../../../game/area.ts";
import { cleanupSpecialModes } from "../../../game/play/clean-up.ts";
import "../../../home/shell/shell.ts";
import "../../../style.css";
import "../../../after-home.css";
import { reprendreSudoku } from "./sudoku.ts";

/** A grid without a next logical step, whose hint has the longest explanation. */
const givens = [
  ...["000000049", "760000512", "409020603", "000702400", "300180000"],
  ...["005000100", "821300964", "694218357", "500946001"],
].flatMap((row) => [...row].map(Number));

afterEach(() => {
  cleanupSpecialModes();
  localStorage.clear();
});

test("grid, hint and its button fit in one window, even during a trial", async () => {
  const before = [innerWidth, innerHeight] as const;
  // Registered before anything can fail, so the window gets its old size back even after a failed
  // expectation.
  onTestFinished(() => browserWindow.viewport(...before));
  document.body.innerHTML = '<main id="app"></main>';
  shareWindow(document.getElementById("app")!);
  const data = loadData();
  // The game is measured with the shell around it.
  data.settings.onboardingCompleted = true;
  data.profile.sudokuRun = {
    ...{ version: 1, id: "sudoku-1773156600000-ABCDEFGHJKLM", size: 9, difficulty: "defi", niveau: "cm2", givens },
    ...{ values: givens, notes: givens.map(() => []), selected: 0, notesMode: false, history: [], hintsUsed: 0 },
    ...{ assistedCells: [], mistakeCells: [], playedMs: 0, completed: false, hypothesis: null },
  };
  saveData(data);
  reprendreSudoku();
  document.querySelector<HTMLElement>(".sudoku-actions .text-btn")!.click();
  document.querySelector<HTMLElement>(".sudoku-actions button")!.click();
  expect(document.querySelector(".sudoku-help")!.textContent).toContain("hypothèses");

  const phones = ["320x568", "375x553", "360x640", "390x664", "375x667", "414x736", "430x752", "667x331", "780x360"];
  const hidden: string[] = [];
  for (const size of [...phones, "673x735", "1366x645", "1440x789"]) {
    const [width, height] = size.split("x").map(Number);
    await browserWindow.viewport(width!, height!);
    // Sent by hand so that resize listeners have run before the measuring below, which happens in
    // the same turn.
    window.dispatchEvent(new Event("resize"));
    const grid = document.querySelector(".sudoku-board")!.getBoundingClientRect();
    const button = document.querySelector(".sudoku-help .validate-btn")!.getBoundingClientRect();
    // Sizes are collected instead of asserted one by one, so a failure names them all. At
    // "320x568", a button ending at 570 adds that size.
    if (grid.top < 0 || Math.max(grid.bottom, button.bottom) > height!) hidden.push(size);
  }
  expect(hidden).toEqual([]);
});
