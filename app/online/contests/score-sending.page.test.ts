/*
 * Checks which failed scores are sent again. The first request fails in the way the row describes
 * and the second would succeed, so the number of calls shows whether it was repeated.
 */
import { expect, test, vi } from "vitest";
import { currentOwner } from "../../core/record/owner.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { requestError } from "../client/request-error.ts";
import { sendAttempt } from "./score-sending.ts";

// The last column is the expected number of requests: 2 ends in "counted", 1 in "lost".
test.each([
  ["sent while the network is down", { status: 0, onLine: false }, 2],
  ["sent too early", { status: 429, onLine: true }, 2],
  ["refused because the whole address sends too much", { status: 429, code: "crowded", onLine: true }, 2],
  ["possibly counted, but without a reply", { status: 0, onLine: true }, 1],
  ["refused", { status: 400, onLine: false }, 1],
])("an attempt: %s", async (_, { onLine, ...refusal }, times) => {
  saveProfile({ playerId: "player_lea000000000", accountToken: "t".repeat(48) });
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(onLine);
  vi.useFakeTimers();
  const request = vi.fn().mockRejectedValueOnce(requestError("", refusal)).mockResolvedValue("counted");
  const sent = sendAttempt(currentOwner(), request).catch(() => "lost");
  // Fake time lets the pause before a repeated request pass at once.
  await vi.advanceTimersByTimeAsync(60_000);
  vi.useRealTimers();
  expect([await sent, request.mock.calls.length]).toEqual([times === 2 ? "counted" : "lost", times]);
});
