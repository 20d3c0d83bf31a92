/*
 * Plays the number games on a real page, as a pupil would: it starts a game, works out the answers
 * from what is displayed, types them and presses Enter. Time is simulated, so waiting for the next
 * question or for the end of a race takes no real time. The tests then look at the displayed text
 * and at the saved history. Page and storage are set up and cleared around each test, so results
 * do not carry over.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { cleanupSpecialModes } from "../../game/play/clean-up.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import "../area.ts";
import { lancerCalculEnchaine } from "./chain-game.ts";
import { menuEquations2Inconnues } from "./equation-game.ts";
import { answersOnScreen } from "./pupil.fixture.ts";
import { lancerContreMontrePro } from "./time-attack-game.ts";

beforeEach(() => {
  // Has to come before a game starts, because timers created earlier would be real ones and would
  // not follow `advanceTimersByTime`.
  vi.useFakeTimers();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  const data = loadData();
  data.settings.userType = "adulte";
  saveData(data);
});
afterEach(() => {
  // Runs while the simulated clock is still installed, so that timers of the game are cleared on
  // the clock that created them.
  cleanupSpecialModes();
  vi.useRealTimers();
  vi.restoreAllMocks();
  localStorage.clear();
});

const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");
/**
 * Reduces the history to the three compared fields, so other properties of an entry cannot break
 * the exact comparison.
 */
const recorded = () => loadData().historique.map(({ total, correctes, score }) => ({ total, correctes, score }));
const enter = () =>
  document.activeElement!.dispatchEvent(
    new KeyboardEvent("keydown", { key: "Enter", bubbles: true, cancelable: true }),
  );

/** Types each answer into the focused field. */
function answer(right = true): void {
  // The answers are read once, before the first Enter. With two fields, Enter in the first moves
  // the focus to the second. An added "1" makes any answer wrong: 12 becomes 121.
  for (const text of answersOnScreen()) {
    (document.activeElement as HTMLInputElement).value = right ? text : `${text}1`;
    enter();
  }
}

test("a race goes up to the last level, rewards the remaining time, and ends when the time runs out", () => {
  lancerContreMontrePro("terminale", "normal");
  for (let n = 1; n <= 11; n++) {
    // Answer number k earns 38 − k points here: 37, then 36, and so on. Before question 3 the
    // score is 2 × 38 − 3 = 73.
    expect(shown()).toContain(`Question ${n} • Score : ${(n - 1) * 38 - (n * (n - 1)) / 2} `);
    expect(shown()).toContain(n < 5 ? "Niveau : Terminale" : "Niveau : Concours");
    vi.advanceTimersByTime(1000);
    answer();
    vi.advanceTimersByTime(400);
  }
  // Must be read before the time runs out, while the question is still displayed.
  const [missed] = answersOnScreen();
  vi.advanceTimersByTime(9000);
  expect(shown()).toContain(`Temps écoulé — La bonne réponse était ${missed}`);
  // The missed question counts in the total but not as correct. The score is 11 × 38 − 66 = 352.
  expect(recorded()).toEqual([{ total: 12, correctes: 11, score: 352 }]);
});

test("after five right answers in a row the chains are longer, until a mistake", () => {
  // Makes every chain as short as its level allows.
  vi.spyOn(Math, "random").mockReturnValue(0);
  lancerCalculEnchaine("3eme", "normal");
  const lengths = Array.from({ length: 8 }, (_, i) => {
    const length = document.querySelectorAll(".chain-op").length;
    // Only the seventh answer is wrong. The length is measured before answering, so the mistake
    // first shows in the eighth chain.
    answer(i !== 6);
    vi.advanceTimersByTime(1200);
    return length;
  });
  // The sixth chain is the first after five right answers. The seventh is still long, and the
  // mistake there brings the length back to 4.
  expect(lengths).toEqual([4, 4, 4, 4, 4, 5, 5, 4]);
});

test("a system is checked when both numbers are typed, and both must be right", () => {
  menuEquations2Inconnues("2nde", "normal");
  const [x, y] = answersOnScreen() as [string, string];
  const fields = document.querySelectorAll<HTMLInputElement>(".answer-input");
  fields[0]!.value = x;
  // The keypad of a phone presses the same button.
  document.querySelector<HTMLElement>(".answer-row .validate-btn")!.click();
  expect(document.activeElement).toBe(fields[1]);
  // With one number typed, the button only moves on to the next field and gives no verdict yet.
  expect(shown()).not.toContain("Réponse");
  fields[1]!.value = `${y}1`;
  enter();
  expect(shown()).toContain(`Réponse : X = ${x}, Y = ${y}`);
  vi.advanceTimersByTime(1500);
  // The mistake does not end the series: the second of 20 questions follows.
  expect(shown()).toContain("2/20");
});
