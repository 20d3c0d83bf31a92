/*
 * Checks which games advance the weekly mission, and for which player and week the progress
 * counts. The cases build a small stored mission, pass it a game and read the progress back
 * through the same functions that the app uses.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { advanceWeeklyGameMission, hasAdvancedMission, weeklyGameMission } from "./weekly-mission.ts";

// The table cases freeze the clock, which must not carry over to the next test.
afterEach(() => {
  vi.useRealTimers();
});

/**
 * Without a time zone, this is read as local time.
 */
const MONDAY = "2026-03-02T09:00:00";
/**
 * An omitted or undefined player becomes "lou", while an empty string stays empty. The last test
 * uses both.
 */
const dataOf = (weeklyGameMission?: unknown, playerId = "lou") =>
  ({ profile: { playerId, weeklyGameMission } }) as unknown as SavedData;
/**
 * `completed` accepts any value so that the text "true" can be tried, which must not count.
 */
const game = (activityId: string, correctes: number, date = MONDAY, completed: unknown = true) =>
  ({ activityId, correctes, date, completed, rewardId: `${activityId}-${date}` }) as unknown as GameRecord;

test.each([
  ["a sudoku with one cell solved without help", 0, game("sudoku", 1), 1],
  ["a sudoku filled by hints", 0, game("sudoku", 0), 0],
  ["an unfinished sudoku", 0, game("sudoku", 9, MONDAY, "true"), 0],
  ["the second game played first", 0, game("nombre_cible", 5), 0],
  ["another sudoku", 1, game("sudoku", 9), 1],
  ["two targets", 1, game("nombre_cible", 2), 1],
  ["three targets", 1, game("nombre_cible", 3), 2],
  ["a game after the second step", 2, game("nombre_cible", 5), 2],
])("%s counts correctly at step %i", (_, steps, played, expected) => {
  const data = dataOf({ week: "2026-03-02", owner: "lou", steps });
  advanceWeeklyGameMission(data, played);
  expect(weeklyGameMission(data, new Date(MONDAY)).steps).toBe(expected);
  // `hasAdvancedMission` takes the current date, unlike the two calls above.
  vi.useFakeTimers({ now: new Date(MONDAY) });
  expect(hasAdvancedMission(data, played), "only the game that earned the step leads back").toBe(expected > steps);
});

test("progress belongs to one player and one week, and a game counts for the week in which it is saved", () => {
  const stored = { week: "2026-03-02", owner: "lou", steps: 1 };
  const seen = (mission: unknown, date: string, player?: string) =>
    weeklyGameMission(dataOf(mission, player), new Date(date)).steps;
  expect(seen(stored, "2026-03-08T23:59:59")).toBe(1);
  expect(seen(stored, "2026-03-09T00:00:00")).toBe(0);
  expect(seen(stored, MONDAY, "sam")).toBe(0);
  expect(seen({ ...stored, owner: "" }, MONDAY, "")).toBe(0);
  // Too high, fractional, text and negative counts all read as 0.
  for (const steps of [4, 1.5, "1", -1]) expect(seen({ ...stored, steps }, MONDAY)).toBe(0);

  // The stored step belongs to the week before, so counting restarts at 0 and the sudoku earns
  // step 1.
  const data = dataOf(stored);
  advanceWeeklyGameMission(data, game("sudoku", 4, "2026-03-09T00:00:01"));
  expect(data.profile.weeklyGameMission).toMatchObject({ week: "2026-03-09", steps: 1 });
});
