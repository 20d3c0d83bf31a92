/*
 * Runs a table of small cases through `mergeAccountSnapshot`. Each row gives only the fields it is
 * about: the local part is completed by `normalizeData` and a fixed player id, while the remote
 * part goes in raw, as the snapshot of an account. The expected part is matched loosely, so a row
 * says nothing about fields it leaves out. Two checks run for every row besides its own: an
 * unknown story world stays out, and the input record is unchanged.
 */
import { expect, test } from "vitest";
import { normalizeData } from "../../core/record/saved-data.ts";
import { mergeAccountSnapshot } from "./merge-snapshot.ts";

/**
 * The code repeats the card id before its four capitals, which a receipt needs to be accepted. The
 * same object is in the remote data and in the expected result, so its case also checks that the
 * receipt is kept, not only that the local 3 copies drop to 2.
 */
const receipt = { cardId: "12", code: "12ABCD", sentAt: "2026-03-01" };

/**
 * `more` is spread last and overrides the defaults. History tells games apart by date, level,
 * operation, style and score, but not by `correctes` or `total`, so two games built with the same
 * score need different dates to count twice. Dated the 7th and the 8th, they add up to 20 + 10 =
 * 30 questions and 5 + 8 = 13 correct answers.
 */
const game = (date: string, more: object) => ({
  ...{ niveau: "cm1", operation: "addition", style: "normal", score: 9, correctes: 8, total: 10, date },
  ...more,
});

/** The data on the device, the data of the account, and the expected data after the merge. */
test.each<[what: string, local: object, remote: object, merged: object]>([
  [
    "a card that was given away on the other device does not come back",
    { profile: { cards: { collection: { 12: 3, 13: 1 } } } },
    { cards: { collection: { 12: 2 }, sentTransfers: [receipt] } },
    { profile: { cards: { collection: { 12: 2, 13: 1 }, sentTransfers: [receipt] } } },
  ],
  [
    "a streak that ended on an earlier day is ignored",
    { stats: { lastPlayedDate: "2026-03-10", streakDays: 1, streakFreezes: 1 } },
    { lastPlayedDate: "2026-03-08", streakDays: 9, streakFreezes: 3 },
    { stats: { streakDays: 1, streakFreezes: 1 } },
  ],
  [
    "a last day in the future, from a wrong clock, is replaced",
    { stats: { lastPlayedDate: "2199-03-10", streakDays: 1 } },
    { lastPlayedDate: "2026-03-08", streakDays: 9 },
    { stats: { lastPlayedDate: "2026-03-08", streakDays: 9 } },
  ],
  [
    "a last day from a slow clock stays until the next game repairs it",
    { stats: { lastPlayedDate: "2021-01-01", streakDays: 9, activityDays: ["2026-03-08"] } },
    { lastPlayedDate: "2026-03-08", streakDays: 9 },
    { stats: { lastPlayedDate: "2021-01-01", streakDays: 9 } },
  ],
  [
    "a day played offline closes the gap in the streak",
    {
      stats: { lastPlayedDate: "2026-03-11", streakDays: 1, activityDays: ["2026-03-08", "2026-03-11"] },
      historique: [game("2026-03-11T12:00:00", { streakDays: 1 })],
    },
    {
      ...{ lastPlayedDate: "2026-03-12", streakDays: 1, activityDays: ["2026-03-08", "2026-03-10", "2026-03-12"] },
      // The ninth day of the streak, which includes a day bridged by a freeze.
      historique: [game("2026-03-10T12:00:00", { streakDays: 9 })],
    },
    { stats: { streakDays: 11, bestStreak: 11 } },
  ],
  [
    "a broken streak stays broken",
    {
      stats: { lastPlayedDate: "2026-03-14", streakDays: 13, activityDays: ["2026-03-13", "2026-03-14"] },
      historique: [game("2026-03-14T12:00:00", { streakDays: 13 })],
    },
    { lastPlayedDate: "2026-03-16", streakDays: 1, activityDays: ["2026-03-14", "2026-03-16"] },
    { stats: { streakDays: 1 } },
  ],
  [
    "the week of login rewards continues although the other device had started a new one",
    { settings: { lastDailyRewardDate: "2026-03-10", dailyLoginDay: 4 } },
    { dailyRewards: { lastDailyRewardDate: "2026-03-11", dailyLoginDay: 1 } },
    { settings: { lastDailyRewardDate: "2026-03-11", dailyLoginDay: 5 } },
  ],
  [
    "games played on different devices are both counted",
    { stats: { totalParties: 1 }, historique: [game("2026-03-08", { correctes: 8, total: 10 })] },
    { totalParties: 1, historique: [game("2026-03-07", { correctes: 5, total: 20 })] },
    { stats: { totalParties: 2, totalQuestions: 30, totalCorrectes: 13 } },
  ],
  [
    "a freeze that was spent today stays spent",
    { stats: { lastPlayedDate: "2026-03-10", streakFreezes: 1, streakFreezeClaims: ["2026-03-03"] } },
    { lastPlayedDate: "2026-03-10", streakFreezes: 3, streakFreezeClaims: ["2026-03-03"] },
    { stats: { streakFreezes: 1 } },
  ],
  [
    "the stricter limits win, and the PIN is not replaced",
    { settings: { parentPinHash: "ours", parentTimeLimit: 60, parentBlockOnline: true } },
    { parentControl: { parentPinHash: "theirs", parentTimeLimit: 30, parentBlockOnline: false } },
    { settings: { parentPinHash: "ours", parentTimeLimit: 30, parentBlockOnline: true } },
  ],
  [
    "yesterday's chests do not count for today",
    { settings: { dailyChestDate: "2026-03-10", dailyChestCount: 1, chestTiersEarnedDate: "2026-03-10" } },
    {
      dailyRewards: { dailyChestDate: "2026-03-09", dailyChestCount: 5 },
      chestTiersEarned: { cm1_addition: ["gold"] },
    },
    { settings: { dailyChestCount: 1, chestTiersEarned: { cm1_addition: ["gold"] } } },
  ],
  [
    "a better record replaces the whole entry, an equal one does not",
    { records: { a: game("2026-03-01", {}), b: game("2026-03-01", {}) } },
    { records: { a: game("2026-03-02", {}), b: game("2026-03-02", { score: 10 }) } },
    { records: { a: { date: "2026-03-01" }, b: { date: "2026-03-02" } } },
  ],
  [
    "an opened chest is not opened again",
    { profile: { pendingLearningChests: [{ id: "one", chest: { tier: "gold", reward: {} } }] } },
    { claimedLearningChests: ["one"], pendingLearningChests: [{ id: "two", chest: { tier: "gold", reward: {} } }] },
    { profile: { pendingLearningChests: [{ id: "two" }], claimedLearningChests: ["one"] } },
  ],
  [
    "the daily practice with more completed steps wins",
    { profile: { dailyPractice: { day: "2026-03-10", completed: [{}, {}] } } },
    { dailyPractice: { day: "2026-03-10", completed: [{}] } },
    { profile: { dailyPractice: { completed: [{}, {}] } } },
  ],
  [
    "a world of the story that nobody knows stays out",
    { settings: { storyProgress: { foret: { stagesCompleted: ["s1"] } } } },
    { storyProgress: { foret: { stagesCompleted: ["s2"], bossBeaten: true }, nowhere: { bossBeaten: true } } },
    { settings: { storyProgress: { foret: { stagesCompleted: ["s1", "s2"], bossBeaten: true } } } },
  ],
])("%s", (_, local, remote, merged) => {
  // The row's profile is spread again inside the new one, because the `profile` key replaces the
  // one from `...local` as a whole. Rows without a profile add nothing there.
  const before = normalizeData({ ...local, profile: { playerId: "player_lea", ...Object(local).profile } });
  // Taken before the merge: a change made in place would alter `before` too, and leave nothing to
  // compare with.
  const text = JSON.stringify(before);
  // Without a third argument, the owner is the record's own player id. The snapshot is flat where
  // the record has sections: `dailyRewards.dailyLoginDay` 1, one day after a local day 4, comes
  // out as `settings.dailyLoginDay` 4 % 7 + 1 = 5.
  const after = mergeAccountSnapshot(before, remote);
  // Extra object fields are ignored, but arrays must have the same length and order. So `[{ id:
  // "two" }]` fails if chest "one" is still waiting, though it need not mention the chest's
  // content.
  expect(after).toMatchObject(merged);
  // A loose match cannot show that something is absent, so the unknown world needs a check of its
  // own.
  expect(Object.keys(Object(after.settings.storyProgress))).not.toContain("nowhere");
  // The merge copies the sections only one level deep. Comparing the whole text also catches a
  // change in a nested list or object that the old and new records share.
  expect(JSON.stringify(before)).toBe(text);
});
