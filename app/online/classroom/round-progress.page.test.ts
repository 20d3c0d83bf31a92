import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { state } from "../../core/game-state.ts";
import { saveProfile } from "../../core/record/writers.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { catchUpWithOthers, keepProgress, restoreProgress } from "./round-progress.ts";
import { noteServerTime } from "./server-time.ts";

const START = Date.parse("2027-01-04T09:00:00Z");
const answerAt = (time: number) =>
  noteServerTime({ createdAt: "", updatedAt: new Date(time).toISOString() } as RoomView);
const secondsLeft = () => Math.round((state.contreMontreFin - performance.now()) / 1000);

beforeEach(() => {
  vi.useFakeTimers({ toFake: ["Date", "performance"], now: START });
  saveProfile({ playerId: "player_lea000000000" });
  // The computer of this pupil is an hour late.
  answerAt(START + 3_600_000);
  Object.assign(state, { sharedRoundId: "1", contreMontreFin: performance.now() + 100_000 });
  keepProgress();
});
afterEach(() => void vi.useRealTimers());

/** What clocks show more than the thirty seconds that have passed. */
test.each([
  ["all clocks are right", 0, 0, 70],
  ["somebody has set the pupil's clock forward", 600, 0, 70],
  ["somebody has set it back", -600, 0, 70],
  ["the teacher's computer has got its time from the network", 0, 600, 70],
  ["that took it back", 0, -600, 70],
])("a page that comes back after thirty seconds has as much time as the others when %s", (_, own, server, expected) => {
  vi.setSystemTime(START + 30_000 + own * 1000);
  const passed = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 30_000);
  // As after loading: nothing heard before counts.
  noteServerTime({
    createdAt: `${own}${server}`,
    updatedAt: new Date(START + 3_630_000 + server * 1000).toISOString(),
  } as RoomView);
  state.contreMontreFin = performance.now() + 120_000;
  restoreProgress();
  expect(secondsLeft()).toBe(expected);
  passed.mockRestore();
});

test("a tablet that slept has lost the time that the others have played, and an answer that came late takes none", () => {
  vi.setSystemTime(START + 2000);
  answerAt(START + 3_602_000);
  catchUpWithOthers();
  expect(secondsLeft()).toBe(100);
  vi.setSystemTime(START + 40_000);
  answerAt(START + 3_640_000);
  catchUpWithOthers();
  expect(secondsLeft()).toBe(60);
});
