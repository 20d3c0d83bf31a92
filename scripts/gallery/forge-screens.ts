// The number forge: an empty workshop and an advanced one, its sections, a challenge step by step, and its reward.

import { page } from "../../app/core/page.ts";
import { loadData, saveData, viewData } from "../../app/core/record/storage.ts";
import { create } from "../../app/rules/forge/economy.ts";
import type { Owner } from "./owner.ts";
import { press } from "./press.ts";

/** A forge after some weeks, with iron discovered and the second region available. */
function grow(): void {
  const data = loadData();
  // Starts from a new forge of this player, so fields that are not listed below keep their initial
  // values. `Object.assign` is shallow: each listed object, such as `resources`, replaces the
  // initial one completely.
  const forge = create(data.profile.playerId);
  Object.assign(forge, {
    revision: 41,
    resources: { coins: 46, copper: 19, iron: 14, crystal: 1 },
    inventory: { apprentice_hammer: 2, copper_guard: 1, counting_charm: 1, iron_hammer: 1 },
    crafted: { apprentice_hammer: 3, copper_guard: 1, counting_charm: 1, iron_hammer: 1 },
    mastery: { apprentice_hammer: 2, iron_hammer: 1 },
    tempering: { apprentice_hammer: 1 },
    equipment: { tool: "iron_hammer", guard: "copper_guard", charm: "counting_charm" },
    workshop: { anvil: 1, bellows: 1, library: 1 },
    zones: { grove: 3, quarry: 0, observatory: 0 },
  });
  // `forgeRun: null` removes a challenge that may already be under way, so the workshop opens
  // without one.
  Object.assign(data.profile, { forge, forgeRun: null });
  saveData(data);
}

const openTab = (tab: string) => async () => {
  // The advanced forge has to be stored before `menuForge` draws the page from the record.
  grow();
  page.menuForge!();
  await press(`[data-focus="tab-${tab}"]`);
};

/**
 * Reads the record at each call, because the index moves on from one exercise to the next. The
 * cast names only the fields that are needed here.
 */
const run = () => viewData().profile.forgeRun as { index: number; questions: { answer: number }[] };

async function answer(right = true): Promise<void> {
  const { index, questions } = run();
  // Takes the answer from the stored run and not from the page. A wrong answer is 1 too high: 13
  // instead of 12.
  document.querySelector<HTMLInputElement>("#forgeAnswer")!.value = String(questions[index]!.answer + (right ? 0 : 1));
  await press(":is(.answer-row .validate-btn, .numpad-ok)");
}

async function start(tab: string, action: string): Promise<void> {
  grow();
  page.menuForge!();
  await press(`[data-focus="tab-${tab}"]`);
  // Limited to `.forge-card`, so that an element with the same `data-focus` elsewhere is not
  // pressed. The tab before it must be open, since its cards hold the action.
  await press(`.forge-card [data-focus="${action}"]`);
}

async function solve(tab: string, action: string, exercises: number): Promise<void> {
  await start(tab, action);
  // Each round answers correctly and then moves on, also after the last exercise. `exercises`
  // therefore decides where it stops: at the next question if the challenge is longer, or at its
  // result if that was the last one.
  for (let i = 0; i < exercises; i++) {
    await answer();
    await press(".exercise-next");
  }
}

export const forgeScreens: Readonly<Record<string, readonly [owner: Owner, open: () => unknown]>> = {
  "forge-first": ["fresh", () => page.menuForge!()],
  forge: ["week", openTab("workshop")],
  "forge-recipes": ["week", openTab("recipes")],
  "forge-equipment": ["week", openTab("equipment")],
  "forge-upgrades": ["week", openTab("upgrades")],
  "forge-regions": ["week", openTab("expeditions")],
  "forge-question": ["week", () => start("workshop", "mine-iron")],
  "forge-right": ["week", () => start("workshop", "mine-iron").then(() => answer())],
  "forge-wrong": ["week", () => start("workshop", "mine-iron").then(() => answer(false))],
  "forge-grove": ["week", () => start("expeditions", "expedition-grove")],
  "forge-waiting": [
    "week",
    async () => {
      // Solves two exercises, one fewer than "forge-result" does for the same recipe, so the
      // challenge is still unfinished when the next button is pressed.
      await solve("recipes", "craft-equal_guard", 2);
      await press(".exercise-ways .text-btn");
    },
  ],
  "forge-result": ["week", () => solve("recipes", "craft-equal_guard", 3)],
  "forge-expedition-result": ["week", () => solve("expeditions", "expedition-grove", 5)],
};
