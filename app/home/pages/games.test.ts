/*
 * Replays one history entry per row and checks both the reported result and the exact arguments of
 * the launcher, including the defaults that replace missing or unsuitable metadata.
 */
import { expect, test, vi } from "vitest";
import { page } from "../../core/page.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { replayLearningActivity } from "./games.ts";

// A null launcher marks entries that must not start anything. The row "toString" guards against
// finding a method inherited by plain objects when the activity is looked up.
test.each([
  ["tour_calcul", { practice: true }, "menuTourDeCalcul", ["cm1", "initiation"]],
  [
    "chiffres_croises",
    { zen: 1, calculationLevel: "expert" },
    "lancerChiffresCroises",
    ["facile", { zen: true, calculationLevel: "classique" }],
  ],
  ["memo_calculs", { difficulty: "6" }, "menuMemoCalculs", ["cm1", false, 6]],
  ["sudoku", undefined, "menuSudoku", [4, "facile"]],
  ["fusion_glimmerkins", { mode: "autre" }, "menuFusionGlimmerkins", ["cm1", "decouverte", null, "entrainement"]],
  ["trachtenberg", { lessonId: "times13" }, "menuTrachtenberg", ["times11"]],
  ["conquete", {}, null, []],
  ["toString", {}, null, []],
] as const)("%s played with %o starts again", (activityId, metadata, launcher, expected) => {
  const launch = vi.fn();
  if (launcher) page[launcher] = launch;
  const game = { niveau: "cm1", style: "calme", operation: activityId, activityId, metadata } as unknown as GameRecord;
  expect(replayLearningActivity(game)).toBe(launcher !== null);
  if (launcher) expect(launch).toHaveBeenCalledExactlyOnceWith(...expected);
  // The table page is shared by all rows, so the mock is removed again.
  if (launcher) delete page[launcher];
});
