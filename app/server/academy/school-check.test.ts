/*
 * Damages a valid state in one place per case and expects `checkState` to refuse it with the name
 * of the damaged part. A fixture builds the state anew for each case, so a case may modify its
 * state freely. The last test covers what is not an error: missing parts are filled in, and a
 * challenge with outdated texts disappears while its school stays.
 */
import { expect, test } from "vitest";
import type { UnknownRecord } from "../../core/record/record-shapes.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { emptyState, newSchool } from "./new-school.ts";
import { APPLICATION_MS, checkState } from "./school-check.ts";
import type { AcademyChallenge, AcademyState } from "./school-record.ts";

const DIGEST = "0".repeat(64);

/** A state with two schools and records of every kind. */
function stored(): AcademyState {
  const first = newSchool({ code: "ABCDEFGH", name: "Une" }, { playerId: "ada", alias: "Ada" }, 5);
  // Someone who belongs to neither school, because the check refuses an excluded player who is
  // still a member.
  first.exclusions.push({ playerId: "di", until: 9 });
  first.guildRequests.push({ id: "r1", playerId: "ada", fingerprint: DIGEST });
  // Taken from the real rules, since `checkState` silently drops a challenge with other texts and
  // the comparison with the undamaged state would then fail.
  const questions = [0, 1, 2, 3, 4].map((place) => AcademyQuestions.create("ce1", "project", place));
  const challenge: AcademyChallenge = {
    ...{ id: "c1", playerId: "ada", schoolId: first.id, projectId: "library", level: "ce1", questions },
    ...{ index: 0, errors: 0, attempts: [], startedAt: 5, expiresAt: 9 },
  };
  const application = { id: "a1", schoolId: first.id, playerId: "cy", alias: "Cy", createdAt: 5 };
  return {
    ...emptyState(),
    schools: [first, newSchool({ code: "ABCDEFGJ", name: "Deux" }, { playerId: "bo", alias: "Bo" }, 5)],
    challenges: [challenge],
    applications: [{ ...application, expiresAt: 5 + APPLICATION_MS }],
  };
}

// biome-ignore lint/suspicious/noExplicitAny: damaged on purpose
type Damaged = any;

// Each row must break the named part and none that is checked earlier. With "ada" as the member of
// the second school, its master "bo" is no longer a member either, but the membership is checked
// before the projects and so gives the message.
test.each<[damage: string, error: string, spoil: (state: Damaged) => unknown]>([
  ["another schema", "academy persistence", (state) => (state.schema = 2)],
  ["an invalid ledger", "academy market ledger", (state) => (state.marketAccounts = [{}])],
  ["the same code for two schools", "academy school", ({ schools }) => (schools[1].code = schools[0].code)],
  ["a name that hides a sign", "academy school", ({ schools }) => (schools[0].name = "Une ")],
  ["a member of two schools", "academy membership", ({ schools }) => (schools[1].members[0].playerId = "ada")],
  ["a master who is not a member", "academy projects", ({ schools }) => (schools[0].ownerId = "bo")],
  ["more progress than a level needs", "academy projects", ({ schools }) => (schools[0].projects.library.progress = 3)],
  ["a victory without its round", "academy raids", ({ schools }) => (schools[0].raids.prism.victories = 1)],
  ["an unknown setting", "guild management", ({ schools }) => (schools[0].management.recruitment = "all")],
  ["an excluded member", "guild exclusions", ({ schools }) => (schools[0].exclusions[0].playerId = "ada")],
  [
    "a duplicate receipt",
    "guild management receipts",
    ({ schools: [{ guildRequests }] }) => guildRequests.push(guildRequests[0]),
  ],
  [
    "an inconsistent quest",
    "academy grand quests",
    ({ schools }) => (schools[0].grandQuests.quests.exhibition.phase = 1),
  ],
  ["tokens that no sale has earned", "school market", ({ schools }) => (schools[0].market.treasury = 1)],
  ["an application of a member", "guild application", ({ applications }) => (applications[0].playerId = "bo")],
  ["an application that expires too late", "guild application", ({ applications }) => applications[0].expiresAt++],
  [
    "exercises for another school",
    "academy challenge",
    (state) => (state.challenges[0].schoolId = state.schools[1].id),
  ],
  ["four exercises", "academy challenge", ({ challenges }) => challenges[0].questions.pop()],
])("refuses a file with %s", (_, error, spoil) => {
  // The undamaged state must pass first, otherwise the refusal below would prove nothing. The
  // check gets a clone, so a change that it made to its input would show in the comparison.
  const state = stored();
  expect(checkState(structuredClone(state))).toEqual(state);
  spoil(state);
  // With an `Error` object the whole message must match. A plain string would also accept a longer
  // one.
  expect(() => checkState(state)).toThrow(new Error(`Invalid ${error}`));
});

test("completes stored schools without the later parts, and drops challenges whose texts have changed", () => {
  const { schools, challenges } = stored();
  const later = ["raids", "market", "marketRequests", "grandQuests", "questRequests", "management", "guildRequests"];
  const old = schools.map((school) =>
    Object.fromEntries(Object.entries(school).filter(([name]) => ![...later, "exclusions"].includes(name))),
  );
  // Still a string, so the exercise has a valid form and the file is not refused. Only the final
  // comparison with the rules drops the challenge.
  challenges[0]!.questions[4]!.prompt = "Combien font 2 et 2 ?";
  const read = checkState({ schema: 1, schools: old, challenges } satisfies UnknownRecord);
  // The fixture gave the first school an exclusion and a receipt. Both were removed with their
  // parts, so they come back empty.
  const blank = { exclusions: [], guildRequests: [] };
  expect(read).toEqual({ ...emptyState(), schools: schools.map((school) => ({ ...school, ...blank })) });
});
