/*
 * Checks with fake timers how long a remembered room stays valid.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { HOUR_MS } from "../../core/durations.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";

test("a private room is remembered for as long as its server keeps it, a lesson for a shorter time", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  saveProfile({ playerId: "player_lea000000000" });
  const hours = (room: object) => {
    rememberRoom({ roomCode: "AB23CD45", hostUrl: "", adminKey: "key", ...room });
    let n = 0;
    for (; knownRoom()?.adminKey; n++) vi.advanceTimersByTime(HOUR_MS);
    return n;
  };
  // The loop steps by whole hours and stops once the age reaches the limit, which it must stay
  // below: after two hours 2 < 2 fails, so n is 2.
  expect([hours({}), hours({ salon: "left" })]).toEqual([2, 8]);
});
