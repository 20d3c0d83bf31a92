// Long division, word problems and times tables, during a game.
import { page } from "../../app/core/page.ts";
import { genererDivisionPosee } from "../../app/modes/exercises/division-questions.ts";
import { TRAINING_OPS } from "../../app/modes/exercises/table-questions.ts";
import {
  lancerEntrainement,
  menuEntrainementStyle,
  menuEntrainementTable,
} from "../../app/modes/exercises/table-training.ts";
import { _resetProblemRecentMemory, createProblemForLevel } from "../../app/modes/problems/bank.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/**
 * Chosen by its position, so a new order of `TRAINING_OPS` would change the operation of all the
 * table screens.
 */
const MULTIPLICATION = TRAINING_OPS[1]!;

/** Creates something with a fixed random number, so that the question is always the same. */
function withChance<T>(chance: number, make: () => T): T {
  // `finally` restores the generator even if `make` throws. `make` has to draw its numbers
  // synchronously: after a first `await`, the usual random numbers would be back.
  const { random } = Math;
  Math.random = () => chance;
  try {
    return make();
  } finally {
    Math.random = random;
  }
}

function type(answer: number | string): void {
  document.querySelector<HTMLInputElement>(".answer-input")!.value = String(answer);
  press(".answer-row .validate-btn, .numpad-ok");
}

function divide(level: string, style: string, answer?: "right" | "wrong", chance = 0.3): void {
  withChance(chance, () => page.menuDivisionPosee!(level, style));
  // Generates the question a second time with the same chance and level, which gives the answer of
  // the question on the screen without reading it from the page. A wrong answer is 2 too high: 26
  // instead of 24.
  if (answer) type(withChance(chance, () => genererDivisionPosee(level)).answer + (answer === "right" ? 0 : 2));
}

function tell(level: string, style: string, answer?: "right" | "wrong", chance = 0.3): void {
  withChance(chance, () => page.menuProblemes!(level, style));
  // The problem just shown may be remembered as recent. Without the reset, the second draw could
  // avoid it and return the answer to a different problem.
  _resetProblemRecentMemory();
  const right = withChance(chance, () => createProblemForLevel(level)).answer;
  // A wrong answer gets a 1 in front, so 24 becomes 124. Unlike an addition, this also works if
  // the answer is text.
  if (answer) type(answer === "right" ? right : `1${right}`);
}

function finish(): Promise<void> {
  // Waits a fixed 1.5 seconds, without checking whether the result has appeared.
  return new Promise((resolve) => setTimeout(resolve, 1500));
}

export const exerciseScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "tables-operation": ["week", () => page.menuEntrainement!()],
  tables: ["week", () => menuEntrainementTable(MULTIPLICATION)],
  "tables-style": ["week", () => menuEntrainementStyle(MULTIPLICATION, 7)],
  "tables-question": ["week", () => lancerEntrainement(MULTIPLICATION, 7, "normal")],

  "division-levels": ["parent", () => page.menuDivisionPosee!()],
  "division-question": ["week", () => divide("cm1", "vies")],
  "division-long": ["parent", () => divide("terminale", "normal", undefined, 0.7)],
  "division-right": ["week", () => divide("cm1", "normal", "right")],
  "division-wrong": ["parent", () => divide("5eme", "normal", "wrong")],
  "division-calm": ["week", () => divide("cm1", "calme", "wrong")],
  "division-result": [
    "week",
    () => {
      // An answer alone only leads to the feedback, so the button in it is pressed to go on.
      // "problem-result" presses nothing and waits with `finish` instead.
      divide("cm1", "expert", "wrong");
      press("#seriesFeedback .validate-btn");
    },
  ],

  "problem-question": ["week", () => tell("cm1", "normal")],
  "problem-long": ["parent", () => tell("6eme", "contre_montre", undefined, 0.95)],
  "problem-right": ["week", () => tell("cm1", "normal", "right")],
  "problem-wrong": ["week", () => tell("cm1", "normal", "wrong")],
  "problem-calm": ["week", () => tell("cm1", "calme", "wrong")],
  "problem-result": [
    "week",
    () => {
      tell("cm1", "expert", "wrong");
      return finish();
    },
  ],
};
