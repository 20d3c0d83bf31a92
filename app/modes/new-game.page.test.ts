/*
 * Plays a small game from its card on the home page to its replay, to show that one addGame call
 * is enough to connect it. The game opens an activity, draws two answer buttons, and on a click
 * closes the activity, records the result and shows it. The test then reads the stored data, so
 * the steps depend on each other and must keep their order.
 */
import { expect, test, vi } from "vitest";
import { page } from "../core/page.ts";
import "../core/screen/page-listeners.ts";
import { endActivity, startActivity } from "../core/activity.ts";
import { state } from "../core/game-state.ts";
import { loadData } from "../core/record/storage.ts";
import { uiActionAttrs } from "../core/screen/actions.ts";
import { html } from "../core/screen/markup.ts";
import { renderScreen } from "../core/screen/screen.ts";
import { recordSpecialGameResult } from "../game/progress/learning-results.ts";
import { BADGE_DEFS } from "../game/rewards/badge-catalog.ts";
import { getBadgeUiPresentation } from "../game/rewards/badge-texts.ts";
import { menuHubTraining } from "../home/pages/catalogue.ts";
import { addGame } from "../home/pages/games.ts";
import { seat } from "../home/pages/home.fixture.ts";
import { navigateAppShell } from "../home/shell/shell.ts";

// A complete game in one file, as an example for new games.
const double = { name: "double", leave: () => true, quitQuestion: () => ({ message: "Le double attend encore." }) };
function playDouble(): void {
  startActivity(double);
  // Returns a click handler, so the activity ends and the result is recorded at the click and not
  // while the buttons are being built.
  const answer = (correctes: number) => () => {
    endActivity(double);
    const saved = recordSpecialGameResult({}, { operation: "double", niveau: "cm1", total: 1, correctes, score: 5 });
    renderScreen({
      kind: "results",
      navSection: "home",
      title: "Double",
      content: html`<p class="tfx-play-results">${correctes}/1 · ${saved!.xpGain} XP</p>`,
    });
  };
  // 14 is the right answer to 7 × 2 and records 1 correct out of 1; 12 records 0.
  const choices = [12, 14].map((n) => html`<button ${uiActionAttrs(answer(n === 14 ? 1 : 0))}>${n}</button>`);
  renderScreen({
    kind: "game",
    navSection: "home",
    title: "Double",
    content: html`<div class="tfx-game-screen">7 × 2 = ? ${choices}</div>`,
  });
}
const card = {
  title: "Le double",
  description: "Deux fois le même nombre.",
  category: "calculation",
  minutes: 1,
} as const;
const first = {
  id: "double_first",
  icone: "✖️",
  name: ["Premier double", "First double", "Primer doble", "第一个双倍"],
  goal: ["Trouver un premier double", "Find a first double", "Encontrar un primer doble", "算出第一个双倍"],
} as const;
addGame({
  ...card,
  id: "double",
  image: "sequence",
  action: playDouble,
  // Returns the function that starts the game instead of starting it.
  replay: () => playDouble,
  homework: null,
  badges: [{ ...first, isEarned: ({ correctes }) => correctes > 0 }],
});

/**
 * Clicks the first button containing the text, and throws if there is none.
 */
const press = (text: string) =>
  [...document.querySelectorAll("button")].find((button) => button.textContent?.includes(text))!.click();

test("a new game needs only its own file for its card, quit question, result, badge and replay", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  seat();
  state.niveau = "cm1";
  menuHubTraining("calculation");
  press("Le double");
  // Not awaited yet: the promise settles after the quit question is answered, which happens below.
  const leaving = navigateAppShell("progress");
  await vi.waitFor(() =>
    expect(document.querySelector(".quit-modal")!.textContent).toContain("Le double attend encore."),
  );
  press("Continuer");
  await leaving;
  press("14");
  // The pattern refuses 0 XP but leaves the exact amount open.
  expect(document.querySelector(".tfx-play-results")!.textContent).toMatch(/^1\/1 · [1-9]\d* XP$/);
  const { historique, badges } = loadData();
  expect(historique.at(-1)).toMatchObject({ activityId: "double", correctes: 1 });
  expect(badges.map(({ id }) => id)).toContain("double_first");
  const badge = BADGE_DEFS.find(({ id }) => id === "double_first")!;
  expect([badge.nom, getBadgeUiPresentation(badge, "en").nom]).toEqual(["Premier double", "First double"]);
  expect(page.replayLearningActivity!(historique.at(-1)!)).toBe(true);
  expect(document.querySelector(".tfx-game-screen")).not.toBeNull();
});
