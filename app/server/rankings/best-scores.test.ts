import { expect, test } from "vitest";
import { BEST_ANSWER, bestAttempt, bestOfStyle, bestWithin } from "./best-scores.ts";

test("the limits are above every possible game and below invented scores", () => {
  // A right answer brings ten points, multiplied by 1, 2, 3 and 4 from the 1st, 5th, 10th and 20th in a row.
  expect([bestOfStyle("normal"), bestOfStyle("vies")]).toEqual([480, 880]);
  expect([bestWithin(-1), bestWithin(1000), bestWithin(10_000)]).toEqual([0, 20, 480]);
  // A round ends after two minutes, however late its result arrives.
  expect(bestWithin(3_600_000)).toBe(bestOfStyle("contre_montre"));
  // Without a fixed number of questions only the general limit of all scores applies.
  expect([bestOfStyle("expert"), bestOfStyle("of a later version")]).toEqual([10_000, 10_000]);
  expect([BEST_ANSWER, bestAttempt(10)]).toEqual([200, 850]);
});
