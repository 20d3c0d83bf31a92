/*
 * Checks how saved games change the streak and the stock of freezes. `play` saves games through
 * `updateStreak` on a plain record, so later games build on the fields that earlier ones wrote.
 * The scenarios with a wrong clock also keep a history, because `updateStreak` reads the noted
 * streaks from it. They compare the streak shown just before a game with the one saved by it.
 */
import { expect, it } from "vitest";
import { toLocalDateString } from "./ids-dates.ts";
import { streakOn } from "./streak-days.ts";
import { normalizeStreakFreezeClaims, updateStreak } from "./streaks.ts";

/** Noon in local time, so that no time zone changes the day. */
const noon = (day: number) => new Date(2026, 0, day, 12).toISOString();
const play = (stats: Record<string, unknown>, ...days: number[]) => {
  const record = { stats };
  for (const day of days) updateStreak(record, noon(day));
  return record.stats;
};
const onDay5 = { streakDays: 5, lastPlayedDate: "2026-01-05", streakFreezeClaims: [] };

// On 7 January one day has been missed since the 5th, so a freeze is spent and 5 becomes 6. Two
// missed days spend none, because one freeze cannot save the streak. In the bridged row the stock
// drops to 0, then the streak reaches 7 and earns the freeze back.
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
  // One row passes `onDay5` itself, and `updateStreak` writes into its argument, so each row needs
  // a copy.
  expect(play(structuredClone(stats), ...days)).toMatchObject(expected);
});

const DAY = 86_400_000;
const keyOf = (moment: number) => toLocalDateString(new Date(moment));
// The evening a month behind falls on 12 March and notes 41 there. Counted back from 10 April,
// that note would give 41 + 29 = 70, a jump that `streakAt` ignores.
it.each([
  ["six years behind for an evening", -2200, 1, 1, [41, 42]],
  ["a year and a half ahead for an evening", 540, 1, 1, [41, 42]],
  ["six years behind for five evenings", -2200, 5, 1, [45, 46]],
  ["a month behind for an evening", -30, 1, 1, [41, 42]],
  ["behind, and then three weeks without a game", -2200, 1, 21, [0, 1]],
])("a streak of 41 days with a clock that is %s", (_, wrongBy, evenings, daysLater, streaks) => {
  const record = { stats: {} as Record<string, unknown>, historique: [] as object[] };
  let now = Date.parse("2026-03-01T12:00");
  const playAt = (moment: number) => {
    const date = new Date(moment).toISOString();
    updateStreak(record, date);
    record.historique.push({ date, streakDays: record.stats.streakDays });
  };
  // The player has no freezes left.
  for (let i = 0; i < 41; i++, now += DAY) playAt(now);
  // The milestones at 7, 14, 21, 28 and 35 have filled the stock to 3.
  record.stats.streakFreezes = 0;
  for (let i = 0; i < evenings; i++, now += DAY) playAt(now + wrongBy * DAY);
  now += (daysLater - 1) * DAY;
  // Must be read before the next game, which overwrites the streak and the last date.
  const shown = streakOn(record.stats, keyOf(now));
  playAt(now);
  expect([shown, record.stats.streakDays]).toEqual(streaks);
  expect(record.stats.activityDays).toEqual(expect.arrayContaining(["2026-03-01", "2026-04-10", keyOf(now)]));
});

it("keeps the latest ninety days", () => {
  const record = { stats: { activityDays: [null, "x"] } as Record<string, unknown> };
  // Days above 31 roll over into the following months.
  for (let day = 1; day <= 100; day++) updateStreak(record, noon(day));
  expect(record.stats.activityDays).toHaveLength(90);
});

it.each([
  [5, 3],
  ["5", 3],
  [7.9, 3],
  [-2, 0],
  ["abc", 0],
  [2.7, 2],
])("reads a stock of %s as %i", (streakFreezes, expected) => {
  // Only one claim remains, because 30 February does not exist and the last two are equal.
  const record = { stats: { streakFreezes, streakFreezeClaims: ["2026-02-30", "x", "2026-01-07", "2026-01-07"] } };
  expect([...normalizeStreakFreezeClaims(record)]).toEqual(["2026-01-07"]);
  expect(record.stats.streakFreezes).toBe(expected);
});
