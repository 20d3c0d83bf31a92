/*
 * Checks two guards on data that comes from the academy service. A set of rewards with one broken
 * rule must be refused as a whole, and steps of the commerce guide must not be lost when the
 * player no longer has a school. The first test lays one change at a time over a valid object; the
 * second writes to one record twice and reads the progress back from it.
 */
import { expect, test } from "vitest";
import { normalizeData } from "../../../core/record/saved-data.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { AcademyRules } from "../../../rules/academy/room/academy-rules.ts";
import { academyCommerceTutorialStatus, academyRememberCommerce } from "../counter/commerce-progress.ts";
import { sampleReply } from "../school.fixture.ts";
import { academyPersonalSnapshot } from "./take-in.ts";

const equipped = { decor: "fern", outfit: "", effect: "" };
/**
 * The valid base of all cases. `starlamp` is owned on purpose: wearing it as an outfit then fails
 * on its kind and not on ownership.
 */
const rewards = { owned: ["fern", "starlamp", "delivery-ribbon"], equipped, revision: 3 };

// The list of worn rewards has three entries, as many as there are kinds, so counting keys would
// not be enough to refuse it.
test.each<[fault: string, change: object]>([
  ["a reward twice", { owned: ["fern", "fern"] }],
  ["an unknown reward", { owned: ["fern", "crown"] }],
  ["a revision below 0", { revision: -1 }],
  ["a revision above the maximum", { revision: 1_000_000_001 }],
  ["a worn reward that is not owned", { equipped: { ...equipped, outfit: "astral-uniform" } }],
  ["a lamp worn as an outfit", { equipped: { ...equipped, outfit: "starlamp" } }],
  ["a fourth kind of worn reward", { equipped: { ...equipped, hat: "" } }],
  ["a list of worn rewards", { equipped: ["fern", "", ""] }],
])("rewards with %s are ignored", (_, change) => {
  // The unchanged base must pass in each case, otherwise a null below would not prove that the
  // change caused it.
  expect(academyPersonalSnapshot(rewards)).toEqual(rewards);
  expect(academyPersonalSnapshot({ ...rewards, ...change })).toBeNull();
});

test("completed steps of the guide stay completed after leaving the school", () => {
  // `other` stands for the progress of a different tutorial, which remembering the commerce steps
  // must leave as it is.
  const data = normalizeData({ profile: { activityTutorials: { other: 1 } } } as unknown as SavedData) as SavedData;
  const room = AcademyRules.create("me");
  const { school } = sampleReply(room);
  expect(academyRememberCommerce(data, room, school, null)).toBe(true);
  // Without a school nothing new is reached, so the result is false and a caller has no reason to
  // save.
  expect(academyRememberCommerce(data, room, null, null)).toBe(false);
  const tutorials = data.profile.activityTutorials as Record<string, unknown>;
  expect(tutorials["other"]).toBe(1);
  // School and rewards are null here, so the school step can only count as complete because the
  // record remembers it.
  const { steps, nextStep } = academyCommerceTutorialStatus(room, null, null, tutorials);
  expect(steps.filter(({ complete }) => complete).map(({ id }) => id)).toEqual(["school", "sale"]);
  expect(nextStep!.id).toBe("craft");
});
