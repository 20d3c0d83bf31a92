/*
 * Pins the exact numbers and generator states of shared rounds, since a changed formula or an
 * extra draw would give clients different questions.
 */
import { afterEach, expect, test } from "vitest";
import { live, state } from "./game-state.ts";
import { pick, rand } from "./random.ts";

// The state belongs to the modules and would otherwise carry a round into the next test.
afterEach(() => {
  state.sharedRoundId = null;
  live.sharedRoundRngState = null;
});

const start = (seed: number | null) => {
  state.sharedRoundId = "round";
  live.sharedRoundRngState = seed;
};

// Seed 1 gives 1 × 1664525 + 1013904223 = 1015568748, which is 0.236 of 2^32 and so draws 3. A
// null seed counts as 0.
test.each([
  [1, [3, 4, 6], [1015568748, 1586005467, 2165703038]],
  [null, [3, 3, 9], [1013904223, 1196435762, 3519870697]],
])("seed %s gives the numbers that every client draws", (seed, values, states) => {
  start(seed);
  for (const [i, value] of values.entries()) {
    expect(rand(1, 10)).toBe(value);
    expect(live.sharedRoundRngState).toBe(states[i]);
  }
});

test("equal bounds and pick use exactly one random number", () => {
  start(1);
  expect(rand(5, 5)).toBe(5);
  expect(live.sharedRoundRngState).toBe(1015568748);
  expect(pick(["a", "b", "c"])).toBe("b");
  expect(live.sharedRoundRngState).toBe(1586005467);
});

test("outside a shared round the seeded generator does not advance", () => {
  live.sharedRoundRngState = 1;
  rand(1, 10);
  expect(live.sharedRoundRngState).toBe(1);
});
