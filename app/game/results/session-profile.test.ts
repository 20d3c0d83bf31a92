/*
 * Runs both text generators over tables of figures that sit on or close to a threshold, so that a
 * changed comparison or a changed order of rules fails a named case. The profile reads two
 * counters from the shared game state, while the advice receives its figures as an argument.
 */
import { beforeEach, expect, test } from "vitest";
import { state } from "../../core/game-state.ts";
import { type GameFigures, genererConseilPedagogique, genererProfilSession } from "./session-profile.ts";

// The cases below set just the counters they need. Without this reset, two mirrors from one case
// would still count in the next.
beforeEach(() => {
  Object.assign(state, { miroirReussies: 0, meilleurCombo: 0 });
});

test.each([
  ["no answer", 0, 0, "0.0", {}, "Explorateur"],
  ["two mirrors go before speed", 8, 10, "1.0", { miroirReussies: 2 }, "Alchimiste"],
  ["two mirrors, too many errors", 15, 19, "1.0", { miroirReussies: 2 }, "Éclair"],
  ["fast enough", 15, 20, "3.0", {}, "Éclair"],
  ["a little too slow", 15, 20, "3.1", {}, "Explorateur"],
  ["the rate is not rounded up to three quarters", 149, 200, "2.0", {}, "Explorateur"],
  ["a long run in spite of errors", 12, 20, "9.0", { meilleurCombo: 10 }, "Métronome"],
  ["nearly faultless", 18, 20, "9.0", {}, "Sniper"],
])("profile: %s", (_, right, answers, seconds, counters, title) => {
  Object.assign(state, counters);
  expect(genererProfilSession(right, answers, seconds).titre).toContain(title);
});

/**
 * No special rule applies to these figures, so they lead to "base". A case overrides only the
 * figures that it is about.
 */
const PLAIN: GameFigures = {
  pct: 60,
  tempsMoyen: 5,
  operation: "addition",
  meilleurCombo: 0,
  reponsesRapides: 0,
  miroirReussies: 0,
  bossReussies: 0,
};

test.each([
  ["boss", { bossReussies: 1, pct: 75, miroirReussies: 1, meilleurCombo: 8 }],
  ["rythme", { bossReussies: 1, pct: 74, meilleurCombo: 8 }],
  ["automatisme", { pct: 95, tempsMoyen: 3.5, meilleurCombo: 8 }],
  ["rythme", { pct: 95, tempsMoyen: 3.6, meilleurCombo: 8, miroirReussies: 1 }],
  ["flex", { miroirReussies: 1, reponsesRapides: 5, pct: 74 }],
  ["slow", { reponsesRapides: 5, pct: 74 }],
  ["base", { reponsesRapides: 5, pct: 75 }],
  ["base", {}],
])("advice %s for %o", (advice, figures) => {
  expect(genererConseilPedagogique({ ...PLAIN, ...figures }).title).toBe(`ped_advice_${advice}_title`);
});
