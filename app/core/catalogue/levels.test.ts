/*
 * Pins down the level scale and the experience formula with worked cases. Totals are converted by
 * getLevelInfo and by the ledger, which must agree on the level. A second test walks up the scale
 * by adding the cost of each level, and the last one checks the gain of single games.
 */
import { expect, it } from "vitest";
import { xpForLevel } from "../record/level-scale.ts";
import { ExperienceLedger } from "../record/xp-ledger.ts";
import { computeXpGain, getLevelInfo } from "./levels.ts";

// The percentage is rounded, so 199 of 200 already shows 100 while the level is still 40. Negative
// and non-numeric totals count as 0.
it.each([
  [0, 1, 0, 80, "Novice", 0],
  [79, 1, 79, 80, "Novice", 99],
  [80, 2, 0, 80, "Novice", 0],
  [5449, 40, 199, 200, "Titan", 100],
  [5450, 41, 0, 250, "Titan", 0],
  [7700, 50, 0, 250, "Élu des nombres", 0],
  [-3, 1, 0, 80, "Novice", 0],
  ["abc", 1, 0, 80, "Novice", 0],
  [1e15, 41 + (1e15 - 5450) / 250 - 0.2, 50, 250, "Élu des nombres", 20],
])("a total of %s is level %i", (total, level, currentXp, nextLevelXp, title, progressPct) => {
  expect(getLevelInfo(total)).toEqual({ level, currentXp, nextLevelXp, title, progressPct });
  expect(ExperienceLedger.levelForXp(total)).toBe(level);
});

it("reaches each level exactly with the experience that the levels before it cost", () => {
  let total = 0;
  for (let level = 1; level < 60; level++) {
    expect([getLevelInfo(total).level, getLevelInfo(total + xpForLevel(level) - 1).level]).toEqual([level, level]);
    total += xpForLevel(level);
  }
});

// The first row adds 10 + 30 + 12 + 5 + 8 + 5 = 70; its 75 percent earns no accuracy bonus. In the
// second, the cap of 20 points per question cuts 500 to 60.
it.each([
  [{ correctes: 15, total: 20, score: 123, meilleurCombo: 6, miroirReussies: 0, bossReussies: 1, streakDays: 4 }, 70],
  [{ activityId: "sudoku", correctes: 3, total: 3, score: 500, meilleurCombo: 3, streakDays: 1 }, 32],
  [{ correctes: 0, total: 0, score: 25 }, 13],
  [{ activityId: "tour", total: 2, score: 90 }, 14],
  [{ correctes: 4, total: 5, score: 0 }, 28],
  [{ correctes: 3, total: 4, score: 0, classChallengeSuccess: true }, 31],
])("game %j earns %i", (game, gain) => {
  expect(computeXpGain(game)).toBe(gain);
});
