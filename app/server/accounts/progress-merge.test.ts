/*
 * Tests how the progress of an account is merged with that of a device, for game progress,
 * records, history, reward markers and cards. Most tests pass the stored side first and the sent
 * side second, which matters where the account wins a tie. Expected values mix valid and damaged
 * input, so that one case shows both what is taken over and what is dropped. The last test runs
 * random JSON through most of the merges to find values that throw or results that keep changing.
 */
import fc from "fast-check";
import { describe, expect, it } from "vitest";
import { mergeCardsCollections } from "./card-merge.ts";
import {
  mergeAccountCollectionProgress,
  mergeAccountFreezeClaims,
  mergeAccountHistory,
  mergeAccountProgress,
  mergeAccountRecords,
} from "./progress-merge.ts";
import { confirmedExperienceRewards, legacyExperienceBonusKeys, mergeAccountDailyRewards } from "./reward-markers.ts";

describe("progress", () => {
  it("never decreases, at any depth", () => {
    const stored = { stars: 3, beaten: true, done: [1, 2], world: { s1: 2, s2: 1 }, toString: 4, lost: 5 };
    // Each key meets its own rule: numbers take the maximum, booleans stay true, lists are joined
    // without duplicates, and null leaves the stored 5 in place. The debt of -3 becomes 0.
    const sent = { stars: 2, beaten: false, done: [2, 3], world: { s1: 3 }, last: "s2", debt: -3, lost: null };
    expect(mergeAccountProgress(stored, sent)).toEqual({
      stars: 3,
      beaten: true,
      done: [1, 2, 3],
      world: { s1: 3, s2: 1 },
      toString: 4,
      lost: 5,
      last: "s2",
      debt: 0,
    });
    // Names of built-in object members are ordinary keys.
    expect(mergeAccountProgress({}, { toString: false, constructor: 7 })).toEqual({ toString: false, constructor: 7 });
  });

  it("stops growing when a device sends thousands of invented names", () => {
    // Each call makes 6,000 names, since the inner key counts as well as the outer one.
    const invented = (n: number) => Object.fromEntries(Array.from({ length: 3000 }, (_, i) => [`x${n}_${i}`, { i }]));
    let merged = mergeAccountProgress({}, { world: { s1: 1 } });
    for (const n of [1, 2, 3]) merged = mergeAccountProgress(merged, { [n]: invented(n), world: { s1: n } });
    expect(merged.world).toEqual({ s1: 3 });
    // Counts the names, each of which is followed by a quote and a colon in JSON. The first round
    // fills the 5,000 places, later rounds can add none, but the known s1 still rises to 3.
    expect(JSON.stringify(merged).match(/":/g)).toHaveLength(5000);
    const rewards = { lastDailyRewardDate: "2026-04-10" };
    expect(mergeAccountDailyRewards(rewards, { ...rewards, ...invented(1) })).not.toHaveProperty("x1_0");
    const records = Object.fromEntries(Array.from({ length: 9000 }, (_, i) => [i, { score: i }]));
    // The old record takes one place, so 4,999 of the 9,000 sent are added. Here only the records
    // count, not the fields in them.
    expect(Object.keys(mergeAccountRecords({ old: { score: 1 } }, records))).toHaveLength(5000);
  });

  it("keeps the better record, and the later one of equals", () => {
    // The style tells which side a winning record came from.
    const record = (score: unknown, date?: string, style = "stored") => ({ score, date, style });
    const stored = { a: record(10), b: record(10, "2026-01-02"), c: record(10, "2026-01-02"), d: record("x") };
    // In turn: a lower score, an equal score with a later date, a complete tie, a score against an
    // unreadable one, a new record, and a list that is skipped.
    const sent = {
      a: record(9, "2027", "sent"),
      b: record(10, "2026-01-03", "sent"),
      c: record(10, "2026-01-02", "sent"),
      d: record(1, "", "sent"),
      e: record(0, "", "sent"),
      f: ["no record"],
    };
    const merged = Object.entries(mergeAccountRecords(stored, sent));
    const winners = merged.map(([key, best]) => key + (best as { style: string }).style);
    expect(winners).toEqual(["astored", "bsent", "cstored", "dsent", "esent"]);
  });

  it("keeps the 200 latest games without duplicates", () => {
    const game = (n: number) => ({ date: new Date(n * 1e9).toISOString(), score: n });
    const games = Array.from({ length: 250 }, (_, n) => game(n));
    // Games 100 to 249 and 0 to 179 overlap in 80. Of the 250 different ones, the latest 200 begin
    // with game 50.
    expect(mergeAccountHistory(games.slice(100), [null, "x", ...games.slice(0, 180)])).toEqual(games.slice(50));
    // All five share one date, so only their scores tell them apart. The first game of each score
    // stays, in its old order.
    const atOnce = [1, 2, 1, 3, 2].map((score) => ({ ...games[0], score }));
    expect(mergeAccountHistory(atOnce, atOnce)).toEqual([atOnce[0], atOnce[1], atOnce[3]]);
  });

  it("a megabyte of games with the same date does not slow it down", () => {
    const timeFor = (games: object[]) => {
      const started = performance.now();
      mergeAccountHistory(games, games);
      return performance.now() - started;
    };
    // Without a date, all games fall under the same mark, the worst case for finding duplicates.
    const games = Array.from({ length: 100_000 }, (_, score) => ({ score }));
    const usual = games.map((game, n) => ({ ...game, date: new Date(n * 1e6).toISOString() }));
    // Comparing every pair of games would take thousands of times as long.
    expect(timeFor(games)).toBeLessThan(50 * timeFor(usual));
  });

  it("accepts only well-formed collections and freeze days", () => {
    const side = { schema: 1, totals: { boss: 4, mirror: -1, cycles: 1 }, levels: ["ce2", "cm1", "cm9", 3] };
    const other = { schema: 1, totals: { boss: 3, mirror: 2.5, speedster: "9" }, levels: ["ce1"] };
    // The three valid levels raise cycles from 1 to 3. Negative, fractional and text totals leave
    // 0.
    const totals = { speedster: 0, mirror: 0, boss: 4, endurance: 0, cycles: 3 };
    expect(mergeAccountCollectionProgress(side, other)).toEqual({ schema: 1, totals, levels: ["ce1", "ce2", "cm1"] });
    expect(mergeAccountCollectionProgress({ ...side, schema: 2 }).totals.boss).toBe(0);
    // 2026 is no leap year, and "2026-1-5" lacks its zeros.
    expect(mergeAccountFreezeClaims(["2026-03-01", "2026-02-29"], "x", ["2026-1-5", "2025-12-31"])).toEqual([
      "2025-12-31",
      "2026-03-01",
    ]);
  });
});

describe("reward markers", () => {
  const now = Date.parse("2026-04-14T12:00:00Z");

  // ISO week 1 is the one with 4 January, so it can begin in the previous year, and some years
  // have 53 weeks.
  it.each([
    ["2026-W01", "2025-12-29"],
    ["2020-W53", "2020-12-28"],
    ["2026-W16", "2026-04-13"],
  ])("the week %s begins on %s, converted in both directions", (week, monday) => {
    const key = `weekly-challenge:${monday}`;
    expect(legacyExperienceBonusKeys({ _weeklyAwarded: week })).toEqual({ [key]: true });
    expect(confirmedExperienceRewards({}, {}, now, { bonusKeys: { [key]: true } })._weeklyAwarded).toBe(week);
  });

  it("mark nothing as claimed if they contain no valid date", () => {
    // 2021 has only 52 weeks, February has no 30th, and the last date is a number instead of text.
    const markers = { _weeklyAwarded: "2021-W53", _dailyObjAwarded: "2026-02-30", _dailyChallengeAwarded: 20260101 };
    expect(legacyExperienceBonusKeys(markers)).toEqual({});
    expect(legacyExperienceBonusKeys({ _weeklyAwarded: "2026-W00" })).toEqual({});
    // 14 April 2026 is a Tuesday, so no weekly challenge can begin on it.
    const bonusKeys = { "weekly-challenge:2026-04-14": true, "daily-login:2026-99-01": true, "xp:1": true } as const;
    expect(confirmedExperienceRewards({}, {}, now, { bonusKeys })).toEqual(confirmedExperienceRewards({}, {}, now));
  });

  it("keep the count of the later day, and the larger one of the same day", () => {
    const stored = {
      dailyChestDate: "2026-04-10",
      dailyChestCount: 4,
      lastDailyRewardDate: "2026-04-10",
      dailyLoginDay: 6,
    };
    const merged = (sent: object) => mergeAccountDailyRewards(stored, sent);
    expect(merged({ dailyChestDate: "2026-04-10", dailyChestCount: 2 }).dailyChestCount).toBe(4);
    // The count of 5 belongs to an earlier day and is ignored, as is a login day sent without its
    // date.
    expect(merged({ dailyChestDate: "2026-04-09", dailyChestCount: 5, dailyLoginDay: 1 })).toMatchObject(stored);
    // On a later day the count starts again, so 1 replaces 4.
    expect(merged({ dailyChestDate: "2026-04-11", dailyChestCount: 1 }).dailyChestCount).toBe(1);
  });

  it("follow the bonuses confirmed by the ledger, with the day in the login cycle", () => {
    const stored = { lastDailyRewardDate: "2026-04-09", dailyLoginDay: 2 };
    // The ledger names only the day. The position in the login cycle comes from the progress sent
    // with it.
    const ledger = { bonusKeys: { "daily-login:2026-04-10": true } as const };
    expect(confirmedExperienceRewards(stored, { dailyLoginDay: 3 }, now, ledger)).toMatchObject({
      lastDailyRewardDate: "2026-04-10",
      dailyLoginDay: 3,
    });
  });
});

describe("cards", () => {
  // A valid code begins with the id of its card. The forged receipt below breaks this rule.
  const receipt = (cardId: string, letters = "ABCD") => ({ cardId, code: cardId + letters, sentAt: "2026-04-01" });
  const side = (collection: object, ...sentTransfers: object[]) => ({ collection, sentTransfers });

  it.each([
    [
      "a copy given to another player does not return",
      side({ "42": 3 }, receipt("42")),
      side({ "42": 4 }),
      { "42": 3 },
    ],
    ["the last copy given away does not return", side({}, receipt("42")), side({ "42": 1 }), {}],
    ["the same copy on two devices counts once", side({ "07": 1 }), side({ "07": 1 }), { "07": 1 }],
    [
      "damaged counts and unknown cards",
      side({ "381": 1, s01: 2 }),
      side({ "42": 1.5, s02: 1, "01": 5000 }),
      { s01: 2, "01": 999 },
    ],
    [
      "a forged receipt removes no card",
      side({ "42": 1 }),
      side({}, { ...receipt("42"), code: "43ABCD" }),
      { "42": 1 },
    ],
  ])("%s", (_, stored, sent, collection) => {
    expect(mergeCardsCollections(stored, sent)?.collection).toEqual(collection);
    // Swaps the sides, because the result must not depend on which device synchronises first.
    expect(mergeCardsCollections(sent, stored)?.collection).toEqual(collection);
  });

  it("never restore the quota of an older day or of a future one", () => {
    const quota = (date: string, count: number) => ({ dailyQuota: { date, count } });
    const now = Date.parse("2026-04-02T12:00:00Z");
    const merged = (one: object, other: object) => mergeCardsCollections(one, other, now)?.dailyQuota;
    expect(merged(quota("2026-04-02", 1), quota("2026-04-01", 5))).toEqual({ date: "2026-04-02", count: 1 });
    expect(merged(quota("2026-04-02", 1), quota("2026-04-02", 3))).toEqual({ date: "2026-04-02", count: 3 });
    expect(merged(quota("2026-04-02", 1), {})).toEqual({ date: "2026-04-02", count: 1 });
    // A future date would otherwise pass for the later day and reset the count to 0.
    expect(merged(quota("2026-04-02", 1), quota("2026-05-01", 0))).toEqual({ date: "2026-04-02", count: 1 });
    expect(mergeCardsCollections(null, undefined)).toBeNull();
  });
});

it("damaged values do not stop a merge, and merging the same data again changes nothing", () => {
  const merges = [
    mergeAccountProgress,
    mergeAccountCollectionProgress,
    mergeAccountRecords,
    mergeAccountHistory,
    mergeAccountDailyRewards,
    (a: unknown, b: unknown) => mergeCardsCollections(a, b, 0),
  ];
  const damaged = fc.jsonValue({ maxDepth: 3 });
  // Uses field names that the merges read, so that damaged values reach the code behind them.
  const section = fc.dictionary(
    fc.constantFrom("collection", "42", "totals", "levels", "schema", "dailyQuota", "date", "score", "sentTransfers"),
    damaged,
  );
  fc.assert(
    fc.property(fc.constantFrom(...merges), fc.oneof(section, damaged), fc.oneof(section, damaged), (merge, a, b) => {
      // Merges the same data twice before comparing, so the property is that a third merge changes
      // nothing.
      const settled = merge(merge(a, b), b);
      expect(merge(settled, b)).toEqual(settled);
    }),
    { numRuns: 2000 },
  );
});
