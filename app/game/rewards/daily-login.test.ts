/*
 * Checks the daily reward against a stubbed storage: which day of the week's cycle a date gives,
 * what a claim writes, and when no reward may be given. `startAt` sets the clock and claims with
 * the stored record, so successive calls in a test build on what the earlier ones saved.
 * `beforeEach` replaces the storage, and `afterEach` restores the clock and the spies, so no test
 * depends on another.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { stubStorage } from "../progress/saved-games.fixture.ts";
import { computeDailyLoginReward } from "./daily-login.ts";

let storage: ReturnType<typeof stubStorage>;

beforeEach(() => {
  storage = stubStorage();
  saveData(loadData());
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** Local time, because the reward depends on the player's calendar and not on UTC. */
const startAt = (time: string) => {
  // Only `Date` is faked, so timers keep running normally.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date(time) });
  return computeDailyLoginReward(loadData());
};
/**
 * Reverses the division in `drawChance`: 0.3 is stored as about 0.3 of the largest 32-bit value
 * and comes back as roughly 0.3.
 */
const drawing = (chance: number) =>
  vi.spyOn(crypto, "getRandomValues").mockImplementation((values) => {
    (values as Uint32Array)[0] = Math.round(chance * 0xffffffff);
    return values;
  });

// A null means that no reward is given. After the clock is set back, the stored date is 03-10, so
// only the ledger key of 03-11 blocks the last start. In the whole week, the eighth start (i = 7)
// gives day 1 again.
it.each([
  ["days in a row", ["03-10T09:00", 1], ["03-11T09:00", 2], ["03-11T20:00", null], ["03-12T09:00", 3]],
  ["late in the evening, then after midnight", ["03-10T23:50", 1], ["03-11T00:10", 2]],
  ["a missed day", ["03-10T09:00", 1], ["03-11T09:00", 2], ["03-13T09:00", 1]],
  ["the change of the clocks", ["03-28T23:30", 1], ["03-29T23:30", 2], ["03-30T00:30", 3]],
  ["a clock that was set back", ["03-11T09:00", 1], ["03-10T09:00", 1], ["03-11T10:00", null]],
  ["a whole week", ...Array.from({ length: 8 }, (_, i) => [`03-${10 + i}T09:00`, (i % 7) + 1] as const)],
] as const)("the cycle over %s", (_, ...starts) => {
  for (const [time, day] of starts) expect([time, startAt(`2026-${time}`)?.day ?? null]).toEqual([time, day]);
});

it("saves a day with a chest at once: item, cards, date and a key that no other device can use again", () => {
  const data = loadData();
  // Yesterday was day 6, so the claim gives (6 % 7) + 1 = 7, the gold chest.
  Object.assign(data.settings, { lastDailyRewardDate: "2026-03-09", dailyLoginDay: 6 });
  saveData(data);
  drawing(0.3);
  const write = vi.spyOn(localStorage, "setItem");
  const { reward } = startAt("2026-03-10T09:00")!;
  expect(write.mock.calls.filter(([key]) => key === "tallyfox_data")).toHaveLength(1);
  expect(reward).toMatchObject({ tier: "gold", chestReward: { type: "avatar" }, cardsGranted: true });

  const { settings, profile, stats } = loadData();
  const { chestReward, cards } = reward as Extract<typeof reward, { type: "chest" }>;
  expect(settings.unlockedChestAvatars).toEqual(["id" in chestReward && chestReward.id]);
  expect(settings.unlockedAvatarIds).toContain(settings.unlockedChestAvatars![0]);
  expect(cards).toHaveLength(3);
  expect(profile.cards).toMatchObject({ dailyQuota: { count: 3 } });
  // An avatar brings no XP, so a gain of 0 is recorded just to carry the key.
  expect(stats.xpLedger).toMatchObject({ pending: [{ delta: 0, bonusKey: "daily-login:2026-03-10" }] });
});

it("gives the reward again after a failed save, and does not change the given record", () => {
  const before = loadData();
  const copy = structuredClone(before);
  vi.spyOn(console, "warn").mockReturnValue();
  storage.full = true;
  expect(computeDailyLoginReward(before)).toBeNull();
  storage.full = false;
  // The failed claim worked on its own copy, so `before` can be used for the second attempt.
  expect([before, loadData()]).toEqual([copy, copy]);
  expect(computeDailyLoginReward(before)).toMatchObject({ day: 1, reward: { bonusXp: 10 } });
  expect([before.stats.xp, loadData().stats.xp]).toEqual([0, 10]);
});

it("does not give a reward twice if the account returns an older date before the server has confirmed the reward", () => {
  startAt("2026-03-10T09:00");
  const data: SavedData = loadData();
  // By date alone this would count as day 2. The pending ledger entry for 03-10 prevents it.
  data.settings.lastDailyRewardDate = "2026-03-09";
  saveData(data);
  expect(startAt("2026-03-10T10:00")).toBeNull();
  expect(ExperienceLedger.getTotal(loadData())).toBe(10);
});
