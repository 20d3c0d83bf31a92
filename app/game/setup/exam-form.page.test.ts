/*
 * Fills in the exam form as a player would and checks that the exam takes over the chosen
 * settings, and that the Enter key alone does not start it.
 */
import { afterEach, expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { chooseGame, state } from "../../core/game-state.ts";
import "../../core/screen/page-listeners.ts";
import { cleanupSpecialModes } from "../play/clean-up.ts";
import { getExamTimeLimit } from "../play/exam-rules.ts";
import { menuConfigExamen } from "./exam-form.ts";

// The game state is shared between tests, so a leftover configuration would hide whether the form
// wrote one.
afterEach(() => {
  cleanupSpecialModes();
  state._examConfig = null;
});

const one = <T extends HTMLElement>(selector: string) => document.querySelector<T>(selector)!;

test("the button starts the exam with the settings of the form; the Enter key does not", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  chooseGame("cm1", "multiplication");
  menuConfigExamen();
  expect([one<HTMLSelectElement>("#examQuestions").value, one<HTMLSelectElement>("#examTime").value]).toEqual([
    "20",
    "10",
  ]);
  await userEvent.fill(one("#examName"), "Zoé");
  await userEvent.keyboard("{Enter}");
  // Enter in the name field only takes the focus away from it.
  expect([state._examConfig ?? null, document.activeElement]).toEqual([null, document.body]);
  await userEvent.selectOptions(one("#examQuestions"), "50");
  await userEvent.selectOptions(one("#examTime"), "0");
  await userEvent.keyboard("{Enter}");
  await userEvent.click(one(".validate-btn"));
  expect([state.style, state.totalQuestions]).toEqual(["examen", 50]);
  expect(state._examConfig).toMatchObject({ questions: 50, timePerQ: 0, examName: "Zoé" });
  // The value 0 means no time limit and must not be replaced by the default of 10 seconds.
  expect(getExamTimeLimit()).toBe(0);
});
