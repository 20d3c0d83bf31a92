/*
 * Plays the grand quest rules through on the quest "exhibition". The helpers build their states by
 * chaining real calls: deposits open the vote, four votes follow, and resolving picks the proposal
 * whose things are deposited next. Successful steps pass through `after`, which demands an empty
 * error and a valid record, so a broken step fails where it happens and not in a later assertion.
 * Besides the full course, the tests cover ties, refusals, the deletion of a player and stored
 * records whose fields contradict each other.
 */
import { expect, it } from "vitest";
import { AcademyGrandQuests as rules } from "./grand-quests.ts";
import type { GrandQuestState } from "./quest-record.ts";

const { ERRORS } = rules;
const bring = (state: unknown, recipeId: string, quantity = 1, playerId = "ada") =>
  rules.contribute(state, { questId: "exhibition", recipeId, quantity, playerId });
const vote = (state: unknown, playerId: string, choice: string) =>
  rules.vote(state, { questId: "exhibition", choice, playerId });

function after({ state, error }: { state: GrandQuestState | null; error: string }): GrandQuestState {
  expect(error).toBe("");
  expect(rules.valid(state)).toBe(true);
  return state!;
}

/**
 * Two compasses and one abacus complete the opening stage, so the quest waits for votes here. The
 * player id "toString" is also a method that plain objects inherit; a lookup not limited to own
 * keys would take this player for a known one.
 */
const open = () => after(bring(after(bring(rules.create(), "compass", 2)), "abacus", 1, "toString"));
/**
 * Two votes for each proposal: a tie as long as all four voters count as members.
 */
const VOTES = { a: "stars", b: "stars", c: "garden", toString: "garden" };
const voted = () => Object.entries(VOTES).reduce((state, [id, choice]) => after(vote(state, id, choice)), open());
const resolve = (memberIds: string[]) => rules.resolve(voted(), { questId: "exhibition", memberIds });

it("leads from the first deposit to a monument", () => {
  // With a and b as the only members, the two votes for the garden are left out of the total.
  expect(rules.view(voted(), "b", ["a", "b"]).quests[0]).toMatchObject({
    ...{ status: "vote", voted: "stars", votesTotal: 2, choices: [{ votes: 0 }, { votes: 2 }], reward: null },
  });
  let state = after(resolve(Object.keys(VOTES)));
  // The garden won, so a thing outside its list is refused although the quest takes deposits
  // again.
  expect(bring(state, "astrolabe").error).toBe(ERRORS.request);
  for (const thing of ["balance", "polyhedron"]) state = after(bring(state, thing));
  expect(rules.view(state, "x").quests[0]!.stage.missing).toEqual({ balance: 0, polyhedron: 0, prism: 1 });
  const last = bring(state, "prism");
  expect(last.completed).toBe(true);
  expect(rules.view(after(last), "x").monuments).toEqual([
    { ...rules.QUESTS[0]!.proposals[0]!.reward, questId: "exhibition", choice: "garden" },
  ]);
  expect(bring(last.state, "prism").error).toBe(ERRORS.stage);
});

it("counts the votes of current members and resolves a tie in favour of the first proposal", () => {
  expect(resolve(Object.keys(VOTES)).choice).toBe("garden");
  // Without "toString" the garden has one vote against two for the stars.
  expect(resolve(["a", "b", "c"]).choice).toBe("stars");
  expect(resolve(["z"]).error).toBe(ERRORS.noVotes);
  expect(rules.resolve(rules.removeMember(voted(), "a"), { questId: "exhibition", memberIds: ["a"] }).error).toBe(
    ERRORS.noVotes,
  );
});

it("refuses things that a stage does not need", () => {
  // `after` requires each of these 30 votes to be accepted, so the refusal of "late" below pins
  // the limit at exactly 30.
  const crowd = Array.from({ length: 30 }, (_, i) => `p${i}`);
  const full = crowd.reduce((state, id) => after(vote(state, id, "stars")), open());
  for (const [{ ok, error }, reason] of [
    [bring(rules.create(), "compass", 3), ERRORS.excess],
    [bring(rules.create(), "astrolabe"), ERRORS.request],
    [bring(rules.create(), "compass", 11), ERRORS.quantity],
    [bring(open(), "compass"), ERRORS.stage],
    [vote(rules.create(), "a", "stars"), ERRORS.noDecision],
    [vote(voted(), "a", "garden"), ERRORS.duplicate],
    [vote(full, "late", "garden"), ERRORS.capacity],
    [vote(open(), "a", "moon"), ERRORS.vote],
  ] as const)
    expect({ ok, error }).toEqual({ ok: false, error: reason });
});

it("keeps the contributions of a deleted player without the player's name", () => {
  const state = rules.forgetPlayer(voted(), "toString");
  expect(rules.valid(state)).toBe(true);
  // The one abacus moves to the shared key, and the contributions still add up to 3.
  expect(state.quests.exhibition!.contributors).toEqual({ ada: 2, "~school": 1 });
  expect(rules.exportPlayer(state, "toString")).toEqual([]);
  expect(rules.exportPlayer(voted(), "toString")).toEqual([{ questId: "exhibition", contributed: 1, vote: "garden" }]);
});

it.each<[string, object]>([
  ["votes before the opening", { phase: 1 }],
  ["has chosen before the vote", { choice: "garden" }],
  ["counts things that nobody brought", { contributors: { ada: 1 } }],
])("rejects a stored quest that %s", (_, change) => {
  const state = rules.create();
  // Each change alters one field of a fresh record, so the record is refused for its contradiction
  // with the untouched fields.
  Object.assign(state.quests.exhibition!, change);
  expect(rules.valid(state)).toBe(false);
  expect(vote(state, "a", "stars")).toEqual({ ok: false, state: null, error: ERRORS.invalid });
});
