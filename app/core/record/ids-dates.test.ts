/*
 * Checks identifiers, calendar keys, repaired counters and chest tiers at their edge cases.
 * Several tests replace the time zone, the clock, `crypto` or `localStorage`, and the hook below
 * restores them after each test.
 */
import { afterEach, expect, test, vi } from "vitest";
import { getChestTier } from "../catalogue/chest-tables.ts";
import {
  createAccountToken,
  createProfileId,
  createRecoveryCode,
  ensureDeviceId,
  getIsoWeekNumber,
  getIsoWeekYear,
  getTodayKey,
  getWeekMondayKey,
  secureRandomChars,
  toLocalDateString,
} from "./ids-dates.ts";
import { collectionCounter, mergeStreakFreezeClaims } from "./record-shapes.ts";

afterEach(() => {
  delete process.env.TZ;
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("credentials have their form, and no weak source ever makes one", () => {
  expect(createProfileId()).toMatch(/^player_[a-z0-9]{12}$/);
  expect(createAccountToken()).toMatch(/^[A-Za-z0-9]{48}$/);
  expect(createRecoveryCode()).toMatch(/^[A-HJ-NP-Z2-9]{8}$/);
  // Without `crypto`, a token must fail with an error instead of falling back to `Math.random`.
  vi.stubGlobal("crypto", undefined);
  expect(createAccountToken).toThrow(/sûre/);
});

test("values above the largest multiple of the alphabet's length are drawn again, also when the buffer is empty", () => {
  // For three letters the bound is 4294967295, so 2 ** 32 - 1 is just too large. Two letters need
  // a buffer of four values. All four are rejected, the buffer is filled again, and 4 % 3 and 5 %
  // 3 select "b" and "c".
  const draws = [2 ** 32 - 1, 2 ** 32 - 1, 2 ** 32 - 1, 2 ** 32 - 1, 4, 5, 6, 7];
  vi.stubGlobal("crypto", { getRandomValues: (into: Uint32Array) => into.set(draws.splice(0, into.length)) });
  expect(secureRandomChars("abc", 2)).toBe("bc");
});

test("weeks and days at the turn of a year, and just after local midnight east of Greenwich", () => {
  const weekOf = (year: number, month: number, day: number) => {
    const date = new Date(year, month - 1, day, 23, 30);
    return [getIsoWeekYear(date), getIsoWeekNumber(date), getWeekMondayKey(date)];
  };
  process.env.TZ = "Europe/Helsinki";
  // This Friday belongs to the week whose Thursday is 31 December 2020, hence week 53 of 2020.
  expect(weekOf(2021, 1, 1)).toEqual([2020, 53, "2020-12-28"]);
  expect(weekOf(2024, 12, 31)).toEqual([2025, 1, "2024-12-30"]);
  expect(weekOf(2024, 3, 31)).toEqual([2024, 13, "2024-03-25"]); // a Sunday on which clocks were set forward
  // In Helsinki it is already 00:30 on 2 May, so the UTC key and the local date differ.
  vi.useFakeTimers({ now: new Date("2024-05-01T21:30:00Z") });
  expect([getTodayKey(), toLocalDateString(new Date())]).toEqual(["2024-05-01", "2024-05-02"]);
});

test("reads claims and counters of damaged records", () => {
  const days = ["2024-02-29", "2024-02-30", "2024-2-3", "2024-02-29", 7, "2024-13-01", "2023-12-31"];
  expect(mergeStreakFreezeClaims(days, "2024-01-01", null)).toEqual(["2023-12-31", "2024-02-29"]);
  expect([-4, "7.9", "x", 1e300, null].map(collectionCounter)).toEqual([0, 7, 0, 0, 0]);
});

test.each([
  ["a slow child without a mistake", 11, 11, "gold"],
  ["half of the answers right", 11, 22, "bronze"],
  ["one right answer, then waiting", 1, 1, "gold"],
])("chest after a game against the clock, %s: %i of %i", (_, correctes, total, tier) => {
  const game = { niveau: "ce1", operation: "addition", style: "contre_montre", correctes, total, score: 50 };
  expect(getChestTier(game)).toBe(tier);
});

test("reaching one of the thresholds is enough for the tier", () => {
  const tier = (correctes: number, total: number, score: number, streakDays?: number) =>
    getChestTier({ niveau: "ce1", operation: "addition", style: "normal", correctes, total, score, streakDays });
  // In order: 95 % right, 80 % right, 75 % with a streak of three days, 75 % without one, and a
  // high score without any question.
  expect([tier(19, 20, 0), tier(16, 20, 0), tier(15, 20, 50, 3), tier(15, 20, 50), tier(0, 0, 200)]).toEqual([
    "gold",
    "silver",
    "silver",
    "bronze",
    "gold",
  ]);
});

test("the device keeps its identifier; if nothing can be stored, it stays the same until the page is closed", () => {
  // Seven characters are one too few, so this stored identifier must be replaced.
  const stored = new Map([["tallyfoxDeviceId", "1234567"]]);
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  const id = ensureDeviceId();
  expect(id).toMatch(/^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/);
  expect(ensureDeviceId()).toBe(id);
  // Reading from the missing storage throws, which leads to the ephemeral identifier. The module
  // keeps it from then on, even if storage returns, so later tests here could not get a stored
  // one.
  vi.stubGlobal("localStorage", undefined);
  const ephemeral = ensureDeviceId();
  expect(ephemeral).toMatch(/^ephemeral-/);
  expect(ensureDeviceId()).toBe(ephemeral);
});
