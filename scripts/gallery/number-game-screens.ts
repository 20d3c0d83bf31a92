// Sequences, chains, equations and the race against the clock, played through the page's own controls.

import { lancerCalculEnchaine } from "../../app/modes/exercises/chain-game.ts";
import { menuEquations2Inconnues } from "../../app/modes/exercises/equation-game.ts";
import { answersOnScreen } from "../../app/modes/exercises/pupil.fixture.ts";
import { menuSuiteLogique } from "../../app/modes/exercises/sequence-game.ts";
import { lancerContreMontrePro } from "../../app/modes/exercises/time-attack-game.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/**
 * Fills the fields in order, one expected text for each. A wrong answer gets an extra "1" at the
 * end, so "12" becomes "121", which differs from the expected text whatever that text is.
 */
function answer(right: boolean): void {
  const fields = document.querySelectorAll<HTMLInputElement>(".answer-input");
  for (const [i, text] of answersOnScreen().entries()) fields[i]!.value = right ? text : `${text}1`;
  press(".answer-row .validate-btn, .numpad-ok");
}

/** Plays a whole calm game with a wrong second answer. */
function playThrough(launch: typeof menuSuiteLogique, level: string): void {
  launch(level, "calme");
  // The series has ten questions. Only the second answer is wrong, which makes nine right out of
  // ten. The feedback button must be pressed after each answer to reach the next question or the
  // result.
  for (let n = 1; n <= 10; n++) {
    answer(n !== 2);
    press("#seriesFeedback .validate-btn");
  }
}

/** Answers without timers, so that the next question does not appear before the picture is taken. */
function answerAndStay(right: boolean): void {
  // The original function is kept in a local variable that hides the global one, so it can be put
  // back below.
  const { setTimeout } = globalThis;
  // The replacement drops its callback and returns 0 as the timer id. The promise from `press`
  // also depends on a timer and therefore stays pending here, which does no harm because `answer`
  // does not wait for it.
  globalThis.setTimeout = (() => 0) as unknown as typeof setTimeout;
  answer(right);
  // The timers come back as soon as the synchronous click is over. What the game scheduled during
  // the click is lost, and that keeps the feedback on the screen.
  globalThis.setTimeout = setTimeout;
}

type Screen = readonly [owner: Owner, open: () => unknown];

/**
 * Returns an opener that launches the game and then runs the steps in the order given. Nothing is
 * awaited, so each step must find its controls at once. The launchers share the parameters of
 * `menuSuiteLogique`: a level and a style.
 */
const started =
  (launch: typeof menuSuiteLogique, level: string, style: string, ...then: (() => void)[]) =>
  () => {
    launch(level, style);
    for (const step of then) step();
  };
/**
 * Wrapped in a function, so that the answer is given after the launch and not while the table is
 * built.
 */
const right = () => answerAndStay(true);
const wrong = () => answerAndStay(false);
/**
 * The button belongs to the feedback, so this step has to follow an answer; in the table it comes
 * after `wrong`.
 */
const understand = () => press("#seriesFeedback .mini-action-btn");

/**
 * "question" screens stop after the launch, "right" and "wrong" after one answer, and "steps"
 * after one more press. The "race-result" screen needs just a single wrong answer, while the other
 * results play ten questions.
 */
export const numberGameScreens: Readonly<Record<string, Screen>> = {
  "sequence-question": ["week", started(menuSuiteLogique, "cm1", "normal")],
  "sequence-long": ["parent", started(menuSuiteLogique, "terminale", "vies")],
  "sequence-right": ["week", started(menuSuiteLogique, "cm1", "normal", right)],
  "sequence-wrong": ["week", started(menuSuiteLogique, "cm1", "normal", wrong)],
  "sequence-steps": ["week", started(menuSuiteLogique, "cm1", "normal", wrong, understand)],
  "sequence-result": ["week", () => playThrough(menuSuiteLogique, "cm1")],

  "chain-question": ["parent", started(lancerCalculEnchaine, "6eme", "normal")],
  "chain-long": ["parent", started(lancerCalculEnchaine, "terminale", "contre_montre")],
  "chain-right": ["parent", started(lancerCalculEnchaine, "6eme", "normal", right)],
  "chain-wrong": ["parent", started(lancerCalculEnchaine, "6eme", "normal", wrong)],
  "chain-steps": ["parent", started(lancerCalculEnchaine, "6eme", "normal", wrong, understand)],
  "chain-result": ["parent", () => playThrough(lancerCalculEnchaine, "6eme")],

  "equation-question": ["parent", started(menuEquations2Inconnues, "6eme", "normal")],
  "equation-brackets": ["parent", started(menuEquations2Inconnues, "3eme", "calme")],
  "equation-system": ["parent", started(menuEquations2Inconnues, "2nde", "vies")],
  "equation-right": ["parent", started(menuEquations2Inconnues, "2nde", "normal", right)],
  "equation-wrong": ["parent", started(menuEquations2Inconnues, "6eme", "normal", wrong)],
  "equation-calm": ["parent", started(menuEquations2Inconnues, "2nde", "calme", wrong)],
  "equation-steps": ["parent", started(menuEquations2Inconnues, "2nde", "normal", wrong, understand)],
  "equation-result": ["parent", () => playThrough(menuEquations2Inconnues, "2nde")],

  "race-question": ["parent", started(lancerContreMontrePro, "6eme", "normal")],
  "race-right": ["parent", started(lancerContreMontrePro, "6eme", "normal", right)],
  "race-result": ["parent", started(lancerContreMontrePro, "6eme", "normal", wrong)],
};
