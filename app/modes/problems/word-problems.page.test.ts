/*
 * Plays a round of ten word problems through the keyboard, then compares the score on the screen
 * and the stored counts by theme. The expected problems are drawn before the round starts, and the
 * loop relies on the game asking the same ones in the same order.
 */
import { expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import "../../core/area.ts";
import { page } from "../../core/page.ts";
import "../../core/screen/page-listeners.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import "../../game/area.ts";
import "../../texts/area.ts";
import { _resetProblemRecentMemory, createProblemForLevel } from "./bank.ts";
import { frenchContext } from "./problem.ts";
import "./word-problems.ts";

/**
 * Line breaks and no-break spaces become plain spaces, so that layout and number formatting do not
 * disturb the comparisons.
 */
const shown = () => document.getElementById("app")!.innerText.replace(/\s+/g, " ");

test("in an English game every answer counts for its French theme", async () => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  const data = loadData();
  data.settings.lang = "en";
  data.profile.teacherClassLevel = "cm1";
  saveData(data);
  // Must come before the first draw. With 0.4, `randomInt(1, 10)` gives 5 each time.
  vi.spyOn(Math, "random").mockReturnValue(0.4);
  _resetProblemRecentMemory();
  const problems = Array.from({ length: 10 }, () => createProblemForLevel("cm1"));

  page.menuProblemes!("cm1", "calme");
  for (const { answer, text } of problems) {
    expect(shown()).toContain(text.replace(/\s+/g, " ").slice(0, 20));
    await userEvent.keyboard(`${answer}{Enter}`);
    expect(shown()).toContain("Right answer!");
    [...document.querySelectorAll("button")].find(({ innerText }) => innerText === "Continue")!.click();
  }
  // 13 + 14 + … + 20, then 20 for each further answer.
  expect(shown()).toContain("Score: 172");
  expect(shown()).toContain("Right answers: 10/10");
  const themes: Record<string, number> = {};
  for (const theme of problems.map(frenchContext)) themes[theme] = (themes[theme] ?? 0) + 1;
  expect(loadData().stats.customModes).toMatchObject({ problemes: { plays: 1, contextCounts: themes } });
  // The keys are French themes, so an English one here would mean that the counts depend on the
  // language.
  expect(Object.keys(themes)).not.toContain("Money");
});
