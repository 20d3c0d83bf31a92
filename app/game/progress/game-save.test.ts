/*
 * Tests saving a finished game from the call to the stored text, with a storage stub, a fixed date
 * and no randomness. `sauvegarderPartie` updates history, statistics, best scores, experience and
 * chests together, so the tests compare its result with what `loadData` reads back. They cover
 * repeated, failed and refused saves, where the stored text must stay the same, and then the daily
 * limits for chests. Each test starts with a newly saved record.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { sauvegarderPartie } from "./game-save.ts";
import { game, stubStorage } from "./saved-games.fixture.ts";

let storage: ReturnType<typeof stubStorage>;
const at = (moment: string) => vi.setSystemTime(new Date(moment));
/** Half of the answers are right and the score is low, which gives a bronze chest. */
const poor = { correctes: 5, score: 10, meilleurCombo: 1 };
/**
 * Gives the tier of the chest, or else the details of why there was none, so one value can be
 * compared in both cases.
 */
const chestOf = (changes = {}, options = {}) => {
  const { chest, chestSkipped } = sauvegarderPartie(game(changes), options);
  return chest?.tier ?? chestSkipped;
};

// Only `Date` is replaced, so real timers keep running. The returned function is called by the
// test runner after each test.
beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date"] });
  at("2026-03-10T12:00:00Z");
  vi.spyOn(console, "warn").mockReturnValue();
  // All random values are 0, so every chest contains experience.
  vi.spyOn(crypto, "getRandomValues").mockImplementation((values) => values);
  storage = stubStorage();
  // Writes a first record, so that later comparisons of the stored text have something to start
  // from.
  saveData(loadData());
  return () => vi.useRealTimers();
});

// The reward id tells that both calls mean the same round. The second still reports success, but
// it gives nothing and leaves the stored text as it was.
it("counts a game once, even if its result is saved several times", () => {
  const first = sauvegarderPartie(game(), { rewardId: "round-1" });
  const stored = storage.text();
  const again = sauvegarderPartie(game(), { rewardId: "round-1" });

  expect([first.persisted, again.persisted]).toEqual([true, true]);
  // The 50 of the chest are not part of `xpGain`, which is why the total below is 73 + 50 = 123.
  expect(first).toMatchObject({ chest: { tier: "gold", id: "classic:round-1", reward: { bonusXp: 50 } } });
  expect(again).toMatchObject({ alreadyRecorded: true, xpGain: 0, chest: null, newBadges: [] });
  expect(storage.text()).toBe(stored);
  expect(loadData()).toMatchObject({
    historique: [{ rewardId: "round-1", date: "2026-03-10T12:00:00.000Z", streakDays: 1 }],
    settings: { dailyChestCount: 1 },
    stats: { totalParties: 1, totalCorrectes: 10, tempsMoyenTotal: 4 },
    records: { ce2_addition_normal: { score: 80 } },
    collections: { endurance: { current: 10 } },
  });
  // 10 for playing, 20 for right answers, 8 for the score, 5 for the combo, 10 for accuracy, 20 for the daily challenge.
  expect([first.xpGain, loadData().stats.xp, loadData().stats.levelInfo]).toMatchObject([73, 123, { level: 2 }]);
});

it.each([
  [
    "the storage is full",
    () => {
      storage.full = true;
    },
    {},
  ],
  [
    "the caller refuses",
    () => {},
    {
      beforeSave() {
        throw new Error("Le profil a changé.");
      },
    },
  ],
])("changes nothing when %s, and can be repeated", (_, prepare, options) => {
  const stored = storage.text();
  prepare();
  const partie = game();
  let saved = false;
  // A failed save may throw or return `persisted: false`; `saved` stays false in both cases.
  try {
    saved = sauvegarderPartie(partie, { rewardId: "round-2", ...options }).persisted;
  } catch {}
  expect([saved, storage.text()]).toEqual([false, stored]);

  // The same game object and id are used again. A trace of the failed attempt would show up as
  // `alreadyRecorded` or as a second game in the history.
  storage.full = false;
  const { persisted, alreadyRecorded, xpGain, savedData } = sauvegarderPartie(partie, { rewardId: "round-2" });
  expect([persisted, alreadyRecorded, xpGain, savedData.historique.length]).toEqual([true, false, 73, 1]);
});

// For this date 2026 + 3 + 10 = 2039, and 2039 % 5 = 4 selects the challenge of 80 per cent.
// Emptying the history and the pending entries must not reopen it: the second game earns 73 - 20 =
// 53.
it("rewards the daily challenge once, even after the server has confirmed it", () => {
  expect(sauvegarderPartie(game()).dailyChallengeWon).toBe(true);
  const data = loadData();
  data.historique = [];
  (data.stats.xpLedger as { pending: unknown[] }).pending = [];
  saveData(data);
  expect(sauvegarderPartie(game())).toMatchObject({ xpGain: 53, dailyChallengeWon: false });
});

// Three more games push out the ids 0 to 2, so the list now starts with "3". With equal scores the
// later game becomes the best one. The third game has no time and is left out of the mean: (9 + 8)
// / 2 = 8.5.
it("keeps the newest 200 games, the best score and a finite mean time", () => {
  const data = loadData();
  data.historique = Array.from({ length: 200 }, (_, i) => game({ date: "2026-01-01T00:00:00.000Z", rewardId: `${i}` }));
  saveData(data);
  for (const [score, correctes] of [
    [90, 9],
    [90, 8],
    [70, 7],
  ] as const) {
    // The games are saved at 12:01, 12:02 and 12:03, so the date of the record shows which one was
    // kept.
    at(`2026-03-10T12:0${10 - correctes}:00Z`);
    sauvegarderPartie(game({ score, correctes, tempsMoyen: score === 90 ? correctes : undefined }));
  }
  const { historique, records, stats } = loadData();
  expect([historique.length, historique[0]!.rewardId]).toEqual([200, "3"]);
  expect(records.ce2_addition_normal).toMatchObject({ score: 90, correctes: 8, date: "2026-03-10T12:02:00.000Z" });
  expect(stats.tempsMoyenTotal).toBe(8.5);
});

// Repeats are refused without using up the limit: the five chests come from addition, trou,
// division, fraction and melange, and cascade is one too many.
it("gives five gold chests a day for different operations, of which some are repeated", () => {
  const operations = ["addition", "addition", "addition", "trou", "trou", "division", "fraction", "melange", "cascade"];
  const chests = operations.map((operation) => chestOf({ operation }));
  expect(chests.map((chest) => (typeof chest === "object" ? chest.reason : chest))).toEqual([
    ...["gold", "alreadyEarned", "alreadyEarned", "gold", "alreadyEarned", "gold", "gold", "gold"],
    "dailyLimit",
  ]);
});

it("gives one chest of each tier per day, level and operation", () => {
  expect(chestOf(poor)).toBe("bronze");
  expect(chestOf(poor)).toEqual({ tier: "bronze", comboKey: "ce2_addition", reason: "alreadyEarned" });
  const next = sauvegarderPartie(game({ ...poor, operation: "trou" }));
  expect([next.chest?.tier, next.chestSkipped]).toEqual(["bronze", undefined]);
  // A gold chest is still possible after a bronze one for the same level and operation, because
  // each tier is remembered separately.
  expect(chestOf()).toBe("gold");
  at("2026-03-10T23:30:00Z");
  expect(chestOf(poor)).toMatchObject({ reason: "alreadyEarned" });
  at("2026-03-11T00:30:00Z");
  expect(chestOf(poor)).toBe("bronze");
});

// Changing the level avoids the rule against repeats, so only the daily limit can refuse the sixth
// chest.
it("limits the chests per day; homework raises the limit; too many closed chests are reported first", () => {
  const play = (niveau: string, changes = {}) => chestOf({ ...poor, niveau, ...changes });
  for (const niveau of ["ce1", "ce2", "cm1", "cm2", "6eme"]) expect(play(niveau)).toBe("bronze");
  expect(play("5eme")).toMatchObject({ reason: "dailyLimit", dailyLimit: 5, bonusBoost: 0 });
  const data = loadData();
  // One bonus chest raises the limit from 5 to 6. The fifty pending chests do not stop an ordinary
  // game, but one with an `activityId` gets that reason, although the daily limit is reached as
  // well.
  data.settings.bonusChestsEarnedToday = 1;
  data.profile.pendingLearningChests = Array(50).fill({});
  saveData(data);
  expect(play("5eme")).toBe("bronze");
  expect(play("4eme")).toMatchObject({ reason: "dailyLimit", dailyLimit: 6, bonusBoost: 1 });
  expect(play("4eme", { activityId: "sudoku" })).toMatchObject({ reason: "pendingLimit" });
});

// The game scores 80, so a target of 81 just fails. "melange" with "any" accepts an addition game
// in normal style, while activities and daily practice do not count.
it.each([
  [{}, {}, true],
  [{ operation: "melange", style: "any" }, {}, true],
  [{ operation: "trou" }, {}, false],
  [{ targetScore: 81 }, {}, false],
  [{ active: false }, {}, false],
  [{}, { activityId: "sudoku" }, false],
  [{}, { dailyPractice: {} }, false],
])("class challenge %o, game %o: %s", (challenge, changes, met) => {
  const data = loadData();
  const teacherChallenge = { title: "", operation: "addition", style: "normal", targetScore: 80, active: true };
  data.profile.teacherChallenge = { ...teacherChallenge, ...challenge };
  saveData(data);
  expect(sauvegarderPartie(game(changes)).savedData.historique[0]).toMatchObject({ classChallengeSuccess: met });
});

// The hook changes the record before it is written, so the new value is found after loading. It is
// removed at the end because `page` is shared with the other tests.
it("advances the weekly mission in the same save", () => {
  page.advanceWeeklyGameMission = (data, { rewardId }) => {
    data.profile.weeklyGameMission = rewardId;
  };
  sauvegarderPartie(game(), { rewardId: "round-3" });
  expect(loadData().profile.weeklyGameMission).toBe("round-3");
  delete page.advanceWeeklyGameMission;
});

// The id is refused with an exception, before the game, its experience or a pending entry reaches
// the storage.
it("refuses a game with an invalid id before anything is written", () => {
  const stored = storage.text();
  expect(() => sauvegarderPartie(game(), { rewardId: "é" })).toThrow("XP ledger");
  expect(storage.text()).toBe(stored);
  expect(ExperienceLedger.pendingCount(loadData())).toBe(0);
});
