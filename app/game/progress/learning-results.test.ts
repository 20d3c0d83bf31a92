/*
 * Checks how activity results are recorded, using a stubbed storage that is renewed before each
 * test. Most tests pass a session and a result to `recordSpecialGameResult` and then read the
 * record back with `loadData`, so checking, conversion and saving run together. The session object
 * carries the cached result and the id between calls, while an empty session stands for a reloaded
 * page. The hooks on `page` are shared by the tests and are removed after each one. The last test
 * covers the merging of story progress, which needs no session.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import {
  getPendingLearningChests,
  type ProgressionSession,
  recordSpecialGameResult,
  type SpecialGameResult,
} from "./learning-results.ts";
import { stubStorage } from "./saved-games.fixture.ts";
import { mergeLearningStoryProgress } from "./story-progress.ts";

let storage: ReturnType<typeof stubStorage>;
/**
 * The fixed `resultId` becomes the receipt key, so recording this result a second time meets the
 * receipt "grid-1".
 */
const sudoku = { operation: "sudoku", total: 12, correctes: 12, score: 96, completed: true, resultId: "grid-1" };

beforeEach(() => {
  vi.spyOn(console, "warn").mockReturnValue();
  storage = stubStorage();
  // Stores a record first, so that the tests can compare the storage text before and after a
  // refused result.
  saveData(loadData());
  // Without these rules, every academy result is refused, including the row below that must count.
  page.AcademyRules = AcademyRules;
  page.syncAccountInBackground = vi.fn();
  // Vitest runs the returned function after each test. A leftover `specialModeSessionOwned` would
  // make later tests refuse their results.
  return () => {
    delete page.AcademyRules;
    delete page.syncAccountInBackground;
    delete page.specialModeSessionOwned;
  };
});

it("records a result once and keeps its chest closed", () => {
  const session: ProgressionSession = {};
  const first = recordSpecialGameResult(session, { ...sudoku, metadata: { size: 4, hintsUsed: 0, grid: [1] } })!;
  const stored = storage.text();
  // `toBe` requires the very same object: the session returns its cached result and ignores the
  // changed score.
  expect(recordSpecialGameResult(session, { ...sudoku, score: 1 })).toBe(first);
  // After the page was reloaded, the results still show what the game earned, and nothing is earned twice.
  const { xpGain } = first;
  expect(xpGain).toBeGreaterThan(0);
  // This session has no cached result, so only the stored receipt prevents a second save. The
  // experience is read from the history entry with the same id.
  expect(recordSpecialGameResult({}, sudoku)).toMatchObject({ alreadyRecorded: true, xpGain, chest: null });
  expect(storage.text()).toBe(stored);

  expect(first).toMatchObject({ persisted: true, alreadyRecorded: false, rewardId: "grid-1", chest: { tier: "gold" } });
  expect(first.newBadges.map(({ id }) => id)).toContain("sudoku_sans_indice");
  const data = loadData();
  expect(data).not.toHaveProperty("_chest");
  expect(data.stats.learningReceipts).toEqual(["grid-1"]);
  expect(getPendingLearningChests(data)).toEqual([{ id: "grid-1", chest: first.chest, date: first.partie!.date }]);
  // Neither the result nor the session names a level or style, so the defaults "ce1" and "calme"
  // are stored. Sudoku is on the list of activities that do not count for challenges.
  expect(data.historique).toMatchObject([
    {
      activityId: "sudoku",
      niveau: "ce1",
      style: "calme",
      allowChallengeProgress: false,
      metadata: { size: 4, hintsUsed: 0 },
    },
  ]);
  // `toMatchObject` ignores extra properties, so the removal of the grid needs its own check.
  expect(data.historique[0]!.metadata).not.toHaveProperty("grid");
  expect(page.syncAccountInBackground).toHaveBeenCalledOnce();
});

it("can be repeated after saving has failed", () => {
  const session: ProgressionSession = {};
  // Without a `resultId`, the key has to come from the session.
  const { resultId, ...unnamed } = sudoku;
  storage.full = true;
  expect(recordSpecialGameResult(session, unnamed)).toMatchObject({ persisted: false, chest: null });
  storage.full = false;
  // The key was put into the session before the save was tried. The second attempt therefore uses
  // the same id, and a cached result with `persisted: false` does not stop it.
  const key = session._learningProgressId;
  expect(recordSpecialGameResult(session, unnamed)).toMatchObject({ persisted: true, rewardId: key });
  expect(loadData().historique).toHaveLength(1);
});

it("gives a result only to the player who earned it", () => {
  const stored = storage.text();
  const session: ProgressionSession = {};
  page.specialModeSessionOwned = () => false;
  expect(recordSpecialGameResult(session, sudoku)).toBeNull();
  // Another player takes over the device while the result is being saved.
  page.specialModeSessionOwned = vi.fn().mockReturnValueOnce(true).mockReturnValue(false);
  // The first ownership check passes and the one inside `beforeSave` fails. That cancels the save
  // before anything is written and marks the session as invalid.
  expect(recordSpecialGameResult(session, sudoku)).toBeNull();
  delete page.specialModeSessionOwned;
  // The mark stays on the session, so it is refused even though the hook is gone.
  expect(recordSpecialGameResult(session, sudoku)).toBeNull();
  const refuse = () => {
    throw new Error("La partie active a changé.");
  };
  // Only the internal owner error becomes null, and other errors reach the caller. A new session
  // is needed because the old one is already refused.
  expect(() => recordSpecialGameResult({}, sudoku, { beforeSave: refuse })).toThrow("La partie active");
  expect(storage.text()).toBe(stored);
});

/**
 * These facts are spread into the result itself, which is where they are read when there is no
 * `metadata`.
 */
const lesson = { lessonId: "times7", multiplier: 7, digits: 3 };
const trachtenberg = { operation: "trachtenberg", total: 5, correctes: 5, completed: true };
const academy = { operation: "academie_savoirs", total: 3, correctes: 2, completed: true };
const forge = { operation: "forge_nombres", total: 3, completed: true };

// Most rows change one detail of a valid result. "times10" with a null multiplier matches what the
// parser returns for an unknown lesson, so only the separate null check refuses it. The text "5"
// would pass the general conversion to a number, but the lesson rule compares strictly.
it.each([
  [{ ...sudoku, total: 0 }, false],
  [{ ...sudoku, total: "x" }, false],
  [{ ...sudoku, operation: "toString" }, false],
  [{ operation: "equations2", total: 1 }, true],
  [{ ...trachtenberg, ...lesson }, true],
  [{ ...trachtenberg, ...lesson, total: "5" }, false],
  [{ ...trachtenberg, ...lesson, lessonId: "times10", multiplier: 10 }, false],
  [{ ...trachtenberg, ...lesson, lessonId: "times10", multiplier: null }, false],
  [{ ...trachtenberg, ...lesson, firstTry: true, correctes: 4 }, false],
  [{ ...academy, actionType: "craft", targetId: "orrery" }, true],
  [{ ...academy, actionType: "craft", targetId: "desks" }, false],
  [{ ...academy, actionType: "dance", targetId: "desks" }, false],
  [{ ...forge, actionType: "craft" }, true],
  [{ ...forge, actionType: "expedition" }, false],
  [{ ...forge, actionType: "craft", completed: false }, false],
])("%o counts: %s", (result, counts) => {
  expect(recordSpecialGameResult({}, result as SpecialGameResult) !== null).toBe(counts);
  expect(loadData().historique).toHaveLength(counts ? 1 : 0);
});

it("limits figures to their ranges, and removes facts outside their ranges", () => {
  // The total 3.9 is rounded down to 3, which then also limits the 8 correct answers and the
  // streak of 7 from the session.
  const result = { operation: "forge_nombres", total: 3.9, correctes: 8, score: 2e6, niveau: "cp", completed: true };
  // Only two facts survive: "Épée" does not match the id pattern, 3.5 is not whole and "yes" is
  // not a boolean, while 9 is just within the range for the workshop.
  const metadata = { actionType: "craft", targetId: "Épée", crafts: 3.5, workshopLevel: 9, firstTry: "yes" };
  recordSpecialGameResult({ bestStreak: 7 }, { ...result, metadata });
  recordSpecialGameResult({}, { operation: "coop", total: 20_000, correctes: -3 });
  expect(loadData().historique).toMatchObject([
    { total: 3, correctes: 3, score: 1_000_000, meilleurCombo: 3, niveau: "ce1" },
    { total: 10_000, correctes: 0, score: 0, allowChallengeProgress: true },
  ]);
  expect(loadData().historique[0]!.metadata).toEqual({ actionType: "craft", workshopLevel: 9 });
});

it("keeps 200 receipts, and earns no chest while 50 wait", () => {
  const data = loadData();
  // The receipts run from r0 to r199. Adding "grid-1" makes 201, so r0 is dropped and r1 comes
  // first.
  data.stats.learningReceipts = Array.from({ length: 200 }, (_, i) => `r${i}`);
  // The limit counts the raw entries, so these 50 block a new chest although they have no valid
  // content.
  data.profile.pendingLearningChests = Array(50).fill({ id: "claimed" });
  saveData(data);
  // `rewardId` names a stored chest, so it is empty here, although the receipt is still written.
  expect(recordSpecialGameResult({}, sudoku)).toMatchObject({ persisted: true, chest: null, rewardId: "" });
  const receipts = loadData().stats.learningReceipts as string[];
  expect([receipts.length, receipts[0], receipts.at(-1)]).toEqual([200, "r1", "grid-1"]);
});

it("merges the story of two devices", () => {
  // The merged result is expected to hold the higher value for each stage, to limit the 9 stars of
  // the boss to 3 and to drop the unknown stage "x" of the other device.
  const local = { stagesCompleted: ["s1", "s2"], stars: { s1: 2, boss: 9 }, bestAccuracy: { s1: 80 }, note: "kept" };
  const remote = {
    stagesCompleted: ["s2", "s3", "x"],
    bossBeaten: true,
    stars: { s1: 1, x: 3 },
    bestAccuracy: { s1: 95 },
  };
  expect(mergeLearningStoryProgress(local, remote)).toEqual({
    ...{ stagesCompleted: ["s1", "s2", "s3"], bossBeaten: true, note: "kept" },
    ...{ stars: { s1: 2, boss: 3 }, bestAccuracy: { s1: 95 } },
  });
});
