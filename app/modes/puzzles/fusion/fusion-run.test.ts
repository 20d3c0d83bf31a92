/*
 * Checks which stored expeditions are accepted for resuming. One valid run serves as the base, and
 * each case changes a few of its fields, so a refusal can be traced to the rule that was broken.
 * The base is consistent in itself: 6 answers are 5 correct plus 1 error, and 3 hits fit the
 * second guardian without a hit.
 */
import { expect, test } from "vitest";
import { type FusionSavedRun, normalizeFusionSavedRun } from "./fusion-run.ts";

/** An expedition whose second guardian has just appeared. */
const run: FusionSavedRun = {
  ...{ schema: 1, ownerId: "player_nina", id: "fusion:abc-1", niveau: "cm1", difficulty: "defi", mode: "strategie" },
  ...{ companionId: "s01", board: [3, 5, ...Array(14).fill(null)], preparedTiles: Array(16).fill(false) },
  ...{ powers: { clear: 2, replace: 1, shield: 0 }, phase: 1, phaseHits: 0, hits: 3, phaseChoice: false },
  ...{ movesLeft: 12, lives: 3, answeredCount: 6, correctes: 5, errors: 1, score: 85, combo: 2, bestStreak: 3 },
  ...{ target: 8, playedMs: 61_000, checkpointRevision: 2, shielded: false, assisted: true, targetAssisted: false },
};
/**
 * The trip through JSON gives the validator a fresh copy made of plain data, as it would come from
 * storage; fields set to undefined disappear on the way.
 */
const read = (change: object, owner = "player_nina") =>
  normalizeFusionSavedRun(JSON.parse(JSON.stringify({ ...run, ...change })), owner);

// A field that belongs only to the running game is dropped, while an unusable companion is
// replaced instead of making the whole run invalid.
test("a stored expedition is read without unknown fields", () => {
  expect(read({ selected: [1] })).toEqual(run);
  expect(read({ lastAttackOperation: "×" })).toEqual({ ...run, lastAttackOperation: "×" });
  expect(read({ companionId: "a card" })).toEqual({ ...run, companionId: "starter" });
  // The other moment that may be stored: the first guardian is beaten and the reward is still
  // open, so 3 hits belong to phase 0.
  expect(read({ phase: 0, phaseHits: 3, phaseChoice: true })).not.toBeNull();
});

// Several values lie just past a limit. The base has 6 answers and 12 moves left, so 18 moves in
// all: 13 left would make 19, and 721 points exceed 18 times 40 = 720.
test.each<[string, object]>([
  ["a state in the middle of a guardian", { phaseHits: 2, hits: 5 }],
  ["a choice after the last guardian", { phase: 2, phaseHits: 3, hits: 9, phaseChoice: true }],
  ["hits that do not fit the guardian", { hits: 4 }],
  ["more moves than possible", { movesLeft: 13 }],
  ["answers that do not add up", { correctes: 6 }],
  ["more points than possible", { score: 721 }],
  ["too many charges of a power", { powers: { clear: 4, replace: 1, shield: 0 } }],
  ["a tile that is too large for the level", { board: [201, ...Array(15).fill(null)] }],
  ["a prepared tile on an empty cell", { preparedTiles: Array(16).fill(true) }],
  ["a target that is too large for the guardian", { target: 81 }],
  ["an operation that the level does not have", { niveau: "ce1", target: 8, lastAttackOperation: "×" }],
  ["more than a week", { playedMs: 604_800_001 }],
])("refuses %s", (_, change) => {
  // Refusal means null, not an exception and not a repaired run.
  expect(read(change)).toBeNull();
});

test("an expedition of another player is ignored", () => {
  expect(read({}, "player_tom")).toBeNull();
  expect(read({ ownerId: "" }, "")).toBeNull();
});
