// Sudoku and fusion: menus, lessons, games in all states, and results.
import { page } from "../../app/core/page.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/**
 * `marks` is appended to the cell selector. The result is an array fixed at the time of the call,
 * so cells filled later do not drop out of it.
 */
const cells = (marks: string) => [...document.querySelectorAll<HTMLElement>(`.sudoku-cell${marks}`)];
const EMPTY = ":not(.is-given, .is-entered)";

function write(...numbers: number[]): void {
  // Key number n must be the n-th child of its parent: 3 presses the third key.
  for (const number of numbers) press(`.sudoku-key:nth-child(${number})`);
}

/** Plays a grid up to the middle, with numbers, notes, and one repeated number. */
function playSudoku(size: number, difficulty: string): void {
  page.menuSudoku!(size, difficulty);
  // Eight hints are taken, each opened with the first action button and accepted with the button
  // in its help.
  for (let i = 0; i < 8; i++) {
    press(".sudoku-actions button");
    press(".sudoku-help .validate-btn");
  }
  // The first tool is switched on here and off again after the loop, so the numbers in between are
  // written as notes.
  press(".sudoku-tool:first-child");
  for (const [i, cell] of cells(EMPTY).slice(0, 6).entries()) {
    cell.click();
    // The remainder keeps the three numbers between 1 and `size`. In a grid of 9 the first cell
    // gets 1, 3, 4 and the sixth gets 6, 8, 9; in a grid of 6 the sixth gets 6, 2, 3.
    write(1 + (i % size), 1 + ((i + 2) % size), 1 + ((i + 3) % size));
  }
  press(".sudoku-tool:first-child");
  // The last cell that is still empty is left selected, so at least one must remain after the
  // hints.
  cells(EMPTY).at(-1)!.click();
}

function finishSudoku(): void {
  page.menuSudoku!(4, "facile");
  // Hints are accepted until the grid leaves the page. The loop relies on each of them bringing
  // the grid closer to its end.
  while (document.querySelector(".sudoku")) {
    press(".sudoku-actions button");
    press(".sudoku-help .validate-btn");
  }
}

/** Replaces a stored expedition if there is one. */
async function startFusion(difficulty: string, mode: string): Promise<void> {
  // The promise is kept and not awaited yet, because a question about a stored expedition may have
  // to be confirmed first. Without such a question the optional click does nothing.
  const started = page.menuFusionGlimmerkins!("cm1", difficulty, null, mode);
  document.querySelector<HTMLElement>(".quit-modal-confirm")?.click();
  await started;
}

/** Follows the hints until an element matches `until`. */
async function playFusion(until: string): Promise<void> {
  await startFusion("decouverte", "strategie");
  // The condition is tested before each move, so ".fusion" stops on the first board and
  // ".fusion-gift" stops before a gift is chosen. Otherwise the first gift is taken, as the game
  // must go on from there.
  while (!document.querySelector(until)) {
    if (document.querySelector(".fusion-gift")) press(".fusion-gift");
    else strike();
  }
}

function strike(): void {
  // The hint must come first: it writes the calculation into the status and marks the tiles, and
  // everything below is read from these two.
  press(".fusion-hint");
  const sign = /[+−×÷]/.exec(document.querySelector(".fusion-status")!.textContent!)![0];
  // For a status with "12 − 5", `left` is "12", `right` is "5" and the sign is "−". They stay
  // texts, to be compared with the labels of the tiles.
  const [, left, right] = /(\d+) [+−×÷] (\d+)/.exec(document.querySelector(".fusion-status")!.textContent!)!;
  const tiles = [...document.querySelectorAll<HTMLElement>(".fusion-tile.is-hinted")];
  const first = tiles.find((tile) => tile.querySelector("b")!.textContent === left)!;
  first.click();
  // The first tile is excluded, so a calculation with two equal numbers, such as 6 + 6, uses two
  // different tiles.
  tiles.find((tile) => tile !== first && tile.querySelector("b")!.textContent === right)!.click();
  [...document.querySelectorAll<HTMLElement>(".fusion-operations button")]
    .find((one) => one.textContent === sign)!
    .click();
  press(".fusion-answer .validate-btn");
}

export const puzzleScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "sudoku-lesson": ["fresh", () => page.menuSudoku!()],
  "sudoku-lesson-over": [
    "fresh",
    () => {
      page.menuSudoku!();
      // Two questions of the lesson are answered, with the fourth tile and then the first, and
      // each answer is followed by the button for the next part.
      for (const answer of [4, 1]) {
        press(`.lesson .tile:nth-child(${answer})`);
        press(".lesson-next");
      }
    },
  ],
  "sudoku-menu": [
    "week",
    () => {
      // A grid is started before the menu opens, so the menu is shown for a player who already has
      // a game under way.
      page.menuSudoku!(6, "facile");
      page.menuSudoku!();
    },
  ],
  "sudoku-new": ["parent", () => page.menuSudoku!(9, "normal")],
  "sudoku-4": ["week", () => page.menuSudoku!(4, "facile")],
  "sudoku-notes": ["week", () => playSudoku(9, "normal")],
  "sudoku-hint": [
    "week",
    () => {
      playSudoku(9, "normal");
      // One more hint is opened but not accepted, so its help stays on the screen.
      press(".sudoku-actions button");
    },
  ],
  "sudoku-trial": [
    "week",
    () => {
      playSudoku(6, "defi");
      press(".sudoku-actions .text-btn");
      // The empty cells are looked up again after the press above, so the click goes to a cell of
      // the current grid.
      cells(EMPTY)[0]!.click();
      write(3);
      press(".sudoku-actions button:last-child");
    },
  ],
  "sudoku-result": ["week", finishSudoku],

  "fusion-lesson": [
    "fresh",
    () => {
      page.menuFusionGlimmerkins!();
      for (const tile of [...document.querySelectorAll<HTMLElement>(".fusion-tile")].slice(0, 2)) tile.click();
    },
  ],
  "fusion-menu": ["week", () => page.menuFusionGlimmerkins!()],
  "fusion-board": ["week", () => playFusion(".fusion")],
  "fusion-attack": ["full", () => playFusion(".is-hit")],
  "fusion-hint": [
    "week",
    async () => {
      await playFusion('[data-guardian="2"]');
      press(".fusion-hint");
      // Only one of the hinted tiles is pressed, which leaves the move half chosen.
      press(".fusion-tile.is-hinted");
    },
  ],
  "fusion-power": ["week", () => playFusion(".fusion-gift")],
  "fusion-not-saved": [
    "week",
    async () => {
      const { setItem } = Storage.prototype;
      // Replacing the method on the prototype covers both local and session storage. Each write
      // now fails as it would with a full storage, from the start of the expedition to the first
      // gift.
      Storage.prototype.setItem = () => {
        throw new DOMException("full", "QuotaExceededError");
      };
      await playFusion(".fusion-gift");
      // The original method returns only after the game has been played, so that the saves during
      // play fail and later screens can store data again.
      Storage.prototype.setItem = setItem;
    },
  ],
  "fusion-guardian": ["week", () => playFusion('[data-guardian="3"]')],
  "fusion-training": [
    "week",
    async () => {
      await startFusion("defi", "entrainement");
      // The tiles are collected before the first click, so the choice of two does not change when
      // the board reacts.
      for (const tile of [...document.querySelectorAll<HTMLElement>(".fusion-tile:not(:disabled)")].slice(0, 2))
        tile.click();
    },
  ],
  "fusion-wrong": [
    "full",
    async () => {
      await startFusion("defi", "entrainement");
      for (const tile of [...document.querySelectorAll<HTMLElement>(".fusion-tile:not(:disabled)")].slice(0, 2))
        tile.click();
      // After two tiles are chosen, the answer 0 is typed and sent with whichever button the page
      // offers.
      document.querySelector<HTMLInputElement>(".fusion .answer-input")!.value = "0";
      press(":is(.fusion-answer .validate-btn, .numpad-ok)");
    },
  ],
  "fusion-result": ["week", () => playFusion(".tfx-play-results")],
};
