import { expect, it } from "vitest";
import { normalizeStreakFreezeClaims, updateStreak } from "./streaks.ts";

/** Noon on the player's calendar, so that no zone moves the day. */
const noon = (day: number) => new Date(2026, 0, day, 12).toISOString();
const play = (stats: Record<string, unknown>, ...days: number[]) => {
  const record = { stats };
  for (const day of days) updateStreak(record, noon(day));
  return record.stats;
};
const onDay5 = { streakDays: 5, lastPlayedDate: "2026-01-05", streakFreezeClaims: [] };

it.each([
  ["day after day", {}, [1, 2, 3, 3], { streakDays: 3, bestStreak: 3 }],
  ["a missed day with a freeze", { ...onDay5, streakFreezes: 1 }, [7], { streakDays: 6, streakFreezes: 0 }],
  ["a missed day without one", { ...onDay5, bestStreak: 9 }, [7], { streakDays: 1, bestStreak: 9 }],
  ["two missed days", { ...onDay5, streakFreezes: 3 }, [8], { streakDays: 1, streakFreezes: 3 }],
  ["a clock set back", onDay5, [4], { streakDays: 5, lastPlayedDate: "2026-01-04" }],
  [
    "a freeze at 7 and at 14, once",
    {},
    [1, 2, 3, 4, 5, 6, 7, 7, 8, 9, 10, 11, 12, 13, 14],
    { streakFreezes: 2, streakFreezeClaims: ["2026-01-07", "2026-01-14"] },
  ],
  [
    "a full stock spends the milestone",
    { streakDays: 20, lastPlayedDate: "2026-01-20", streakFreezes: 3, streakFreezeClaims: [] },
    [21],
    { streakFreezes: 3, streakFreezeClaims: ["2026-01-21"] },
  ],
  [
    "a day bridged up to 7 earns its freeze back",
    { ...onDay5, streakDays: 6, streakFreezes: 1 },
    [7],
    { streakDays: 7, streakFreezes: 1 },
  ],
  [
    "a milestone paid before claims were kept",
    { streakDays: 14, lastPlayedDate: "2026-01-14", streakFreezes: 1 },
    [14],
    { streakFreezes: 1, streakFreezeClaims: ["2026-01-14"] },
  ],
])("%s", (_, stats, days, expected) => {
  expect(play(structuredClone(stats), ...days)).toMatchObject(expected);
});

it("keeps the days of about three months, the new one last", () => {
  const today = new Date();
  const record = { stats: { activityDays: ["2020-01-01", null] } as Record<string, unknown> };
  updateStreak(record, today.toISOString());
  updateStreak(record, today.toISOString());
  expect(record.stats.activityDays).toEqual([record.stats.lastPlayedDate]);
});

it.each([
  [5, 3],
  ["5", 3],
  [7.9, 3],
  [-2, 0],
  ["abc", 0],
  [2.7, 2],
])("reads a stock of %s as %i", (streakFreezes, expected) => {
  const record = { stats: { streakFreezes, streakFreezeClaims: ["2026-02-30", "x", "2026-01-07", "2026-01-07"] } };
  expect([...normalizeStreakFreezeClaims(record)]).toEqual(["2026-01-07"]);
  expect(record.stats.streakFreezes).toBe(expected);
});
