// Cross numbers and the calculation tower, played through the page's own controls.
import { page } from "../../app/core/page.ts";
import { calculated } from "../../app/modes/exercises/pupil.fixture.ts";
import { fillCrossmath, fillCrossmathWrongly } from "../../app/modes/puzzles/crossmath/crossmath-player.fixture.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/**
 * The steps run one after the other, directly after the start, without waiting in between. Each
 * one must therefore find its result on the page at once.
 */
const crossmath =
  (difficulty: string, calculationLevel: string, ...then: (() => void)[]) =>
  () => {
    page.lancerChiffresCroises!(difficulty, { zen: false, calculationLevel });
    for (const step of then) step();
  };

function answer(right: boolean): void {
  // Keeps what stands before the equals sign: from "7 × 8 = ?" the sum is "7 × 8".
  const [sum] = document.querySelector<HTMLElement>("#app .question-text")!.innerText.split(" =");
  // A wrong answer is the right one plus one, so 56 becomes 57.
  document.querySelector<HTMLInputElement>("#tourInput")!.value = `${calculated(sum!) + (right ? 0 : 1)}`;
  press(".answer-row .validate-btn, .numpad-ok");
}

/** Runs a step without timers, so that the page does not change before the picture is taken. */
function andStay(step: () => void): void {
  const { setTimeout } = globalThis;
  // Timers asked for during the step are dropped for good, not postponed. The feedback they would
  // have removed stays, and so does the page behind it. The step has to do its work before it
  // returns, since the real timer comes back right after it.
  globalThis.setTimeout = (() => 0) as unknown as typeof setTimeout;
  step();
  globalThis.setTimeout = setTimeout;
}

/** Gives a right answer and skips the pause after it. */
function answerRight(): void {
  const { setTimeout } = globalThis;
  const waiting: (() => void)[] = [];
  // Collects what would have run after the pause and ignores the delays. Returning the new length
  // of the list gives the caller a number, as a browser timer does.
  globalThis.setTimeout = ((step: () => void) => waiting.push(step)) as unknown as typeof setTimeout;
  answer(true);
  // Restored before the collected steps run, so any timer that they set themselves is a real one.
  globalThis.setTimeout = setTimeout;
  for (const step of waiting) step();
}

/** Gives this number of right answers, then optionally one more, whose feedback stays on the screen. */
function climb(niveau: string, parcours: string, right: number, last?: boolean): void {
  page.menuTourDeCalcul!(niveau, parcours);
  for (let i = 0; i < right; i++) {
    // Before some questions the tower asks for a route. The first one is taken, because
    // answerRight() needs a question on the screen.
    if (document.querySelector(".tower-routes")) press(".tower-routes > :first-child");
    answerRight();
  }
  // Compares with undefined, because false is a meaningful value: it asks for a wrong last answer.
  // With 13 and true there are fourteen right answers in all; with 8 and false the ninth is wrong.
  // Without it the climb stops at whatever follows the last right answer, such as a choice of
  // routes or the result.
  if (last !== undefined) andStay(() => answer(last));
}

/** Gives thirty answers, every other one wrong. */
function playBadly(): void {
  page.menuTourDeCalcul!("cm1", "initiation");
  // Fifteen turns with two answers each make the thirty. The pause after a right answer is skipped
  // by answerRight(), while the feedback on a wrong one has to be left with its button before the
  // next question can be answered.
  for (let i = 0; i < 15; i++) {
    answerRight();
    answer(false);
    press(".tower-feedback .validate-btn");
  }
}

/**
 * Some steps are passed as functions inside functions, such as () =>
 * andStay(fillCrossmathWrongly), so that nothing is played before the screen is opened.
 * "crossmath-lost" depends on its order: the number must be taken away before it can be put back.
 */
export const calculationPuzzleScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "crossmath-menu": ["week", () => page.menuChiffresCroises!()],
  "crossmath-beginner": ["week", crossmath("initiation", "classique")],
  "crossmath-question": ["week", crossmath("facile", "classique", () => fillCrossmath(4))],
  "crossmath-expert": ["parent", crossmath("expert", "maitre", () => press(".cm-number"))],
  "crossmath-hint": [
    "week",
    crossmath(
      "moyen",
      "avance",
      () => fillCrossmath(5),
      () => press(".cm-help button"),
    ),
  ],
  "crossmath-wrong": ["week", crossmath("difficile", "classique", () => andStay(fillCrossmathWrongly))],
  "crossmath-lost": [
    "week",
    crossmath(
      "expert",
      "classique",
      () => andStay(fillCrossmathWrongly),
      // Removes a number and inserts it again.
      () => press(".cm-correct"),
      () => press(".cm-number:enabled"),
      () => press(".cm-blank"),
    ),
  ],
  "crossmath-result": ["week", crossmath("moyen", "classique", () => fillCrossmath())],

  "tower-levels": ["week", () => page.menuTourDeCalcul!()],
  "tower-paths": [
    "week",
    () => {
      // Six right answers come first, so the levels are opened again for a player who has just
      // climbed.
      climb("cm1", "initiation", 6);
      page.menuTourDeCalcul!();
      press(".card:nth-child(3)");
    },
  ],
  "tower-question": ["week", () => climb("cm1", "defi", 12)],
  "tower-protected": ["week", () => climb("ce2", "initiation", 6)],
  "tower-right": ["week", () => climb("cm1", "defi", 13, true)],
  "tower-wrong": ["week", () => climb("cm1", "defi", 8, false)],
  "tower-explained": [
    "week",
    () => {
      climb("ce1", "defi", 8, false);
      // The button is still there because climb() gave the wrong ninth answer without timers, so
      // its feedback has not gone away.
      press(".tower-feedback .mini-action-btn");
    },
  ],
  "tower-practice": [
    "week",
    () => {
      climb("cm1", "initiation", 3, false);
      // The second button in the same feedback; "tower-explained" presses the first one.
      press(".tower-feedback .mini-action-btn:nth-child(2)");
    },
  ],
  "tower-choice": ["week", () => climb("cm1", "aventure", 10)],
  "tower-result": ["week", () => climb("cm1", "defi", 20)],
  "tower-over": ["week", () => playBadly()],
};
