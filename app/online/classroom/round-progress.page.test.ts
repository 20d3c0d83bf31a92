/*
 * Checks how the time left in a timed round is corrected from the stored progress, after a reload
 * and after a sleep. Each test starts with 100 seconds stored and then moves the faked date.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { state } from "../../core/game-state.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { catchUpWithOthers, keepProgress, restoreProgress } from "./round-progress.ts";

const START = Date.parse("2027-01-04T09:00:00Z");
const secondsLeft = () => Math.round((state.contreMontreFin - performance.now()) / 1000);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date", "performance"], now: START });
  saveProfile({ playerId: "player_lea000000000" });
  Object.assign(state, { sharedRoundId: "1", contreMontreFin: performance.now() + 100_000 });
  keepProgress();
});
afterEach(() => void vi.useRealTimers());

test.each([
  ["thirty seconds less after thirty seconds", 30, 70],
  ["no more time when its clock was set back", -600, 100],
])("a reloaded page has %s", (_, passed, expected) => {
  // The stored end is 100 s after `START`. Thirty seconds later 70 remain; 600 s earlier the
  // difference would be 700, so the stored 100 is the limit.
  vi.setSystemTime(START + passed * 1000);
  state.contreMontreFin = performance.now() + 120_000;
  restoreProgress();
  expect(secondsLeft()).toBe(expected);
});

test("a tablet that slept during a timed round loses that time", () => {
  vi.setSystemTime(START + 2000);
  catchUpWithOthers();
  // Two seconds are below `SLEPT_MS`, so nothing is taken off; the 40 seconds below are above it.
  expect(secondsLeft()).toBe(100);
  vi.setSystemTime(START + 40_000);
  catchUpWithOthers();
  expect(secondsLeft()).toBe(60);
});
