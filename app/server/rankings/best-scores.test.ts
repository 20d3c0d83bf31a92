import { expect, test } from "vitest";
import { BEST_ANSWER, bestAttempt, bestOfStyle, bestWithin } from "./best-scores.ts";

test("nobody who plays reaches the bound, and nobody who invents a score passes it", () => {
  // 1, 2, 3 and 4 times ten points from the 1st, 5th, 10th and 20th right answer in a row.
  expect([bestOfStyle("normal"), bestOfStyle("vies")]).toEqual([480, 880]);
  expect([bestWithin(-1), bestWithin(1000), bestWithin(10_000)]).toEqual([0, 20, 480]);
  // Two minutes are the end, however late the result comes.
  expect(bestWithin(3_600_000)).toBe(bestOfStyle("contre_montre"));
  // A round goes on as long as it is right: the bound of every score holds.
  expect([bestOfStyle("expert"), bestOfStyle("of a later version")]).toEqual([10_000, 10_000]);
  expect([BEST_ANSWER, bestAttempt(10)]).toEqual([200, 850]);
});
