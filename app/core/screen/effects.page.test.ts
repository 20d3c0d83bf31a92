/*
 * Checks the mascot, the combo stars and the colour-blind palette through the page and the saved
 * settings. Storage, page and timers are renewed for each test, but the variables inside
 * effects.ts live on from one test to the next.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { comboEffect, getMascotGender, hideMascot, setColorblindMode, showMascot, spotlightFox } from "./effects.ts";
import "./page-listeners.ts";
import { page } from "../page.ts";
import { loadData } from "../record/storage.ts";
import { saveProfile, saveSettings } from "../record/writers.ts";

beforeEach(() => {
  localStorage.clear();
  document.body.innerHTML = "";
  vi.useFakeTimers();
});
afterEach(() => vi.useRealTimers());

test("a hidden mascot stays hidden until the settings show it again", () => {
  const told: string[] = [];
  Object.assign(page, { showOnlineToast: (text: string) => told.push(text) } satisfies Partial<typeof page>);
  showMascot("happy");
  const mascot = document.querySelector<HTMLElement>(".mascot.mascot-happy")!;
  mascot.click();
  showMascot("celebrate");
  expect(document.querySelector(".mascot")).toBeNull();
  // `spotlightFox` depends on `mascotHidden` alone, so sending the mascot out of its corner leaves
  // the fox in the panel.
  expect([told.join(), spotlightFox("fox.png") !== false]).toEqual([expect.stringContaining("Paramètres"), true]);
  saveSettings({ mascotSentAway: false });
  showMascot();
  expect(document.querySelectorAll(".mascot.mascot-idle")).toHaveLength(1);
  // Emptying the body would not reset the element that effects.ts holds, and a later `showMascot`
  // would then update a detached one.
  hideMascot();
});

test("the mascot follows the player's gender, else it is chosen once per page", () => {
  // The profile has no gender yet, so the calls after the first return the cached choice.
  const drawn = new Set(Array.from({ length: 20 }, getMascotGender));
  expect(drawn.size).toBe(1);
  const other = drawn.has("F") ? "M" : "F";
  saveProfile({ gender: other });
  expect(getMascotGender()).toBe(other);
});

test.each([
  [2, 0],
  [3, 3],
  [12, 8],
])("a combo of %i shows %i flying stars", (combo, stars) => {
  document.body.innerHTML = '<input id="answerInput">';
  comboEffect(combo);
  // Stars start 80 ms apart and stay for 900 ms. The eighth starts at 7 * 80 = 560 ms, so at 600
  // ms all are present.
  vi.advanceTimersByTime(600);
  expect(document.querySelectorAll(".combo-star")).toHaveLength(stars);
  vi.runAllTimers();
  expect(document.querySelectorAll(".combo-star")).toHaveLength(0);
});

test("the colour-blind palette is shown and kept, and can be left", () => {
  const root = document.documentElement;
  for (const mode of ["tritanopia", ""]) {
    setColorblindMode(mode);
    expect([root.dataset["colorblind"] ?? "", loadData().settings.colorblindMode]).toEqual([mode, mode]);
  }
});
