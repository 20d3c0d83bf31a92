// Checks the stored schools. A damaged file is refused and not repaired, since a wrong guess could duplicate or delete
// what pupils own.
import { DAY_MS } from "../../core/durations.ts";
import { isCount, isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { AcademyQuestion } from "../../rules/academy/exercises/academy-question.ts";
import { AcademyQuestions } from "../../rules/academy/exercises/academy-questions.ts";
import { isPlayerId } from "../../rules/academy/player-ids.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { MAX_ALIAS, MAX_SCHOOL_NAME } from "../../rules/academy/school/guild-management.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { MAX_ROUNDS, raidOf, raids } from "../../rules/academy/school/raids.ts";
import type { ProjectId } from "../../rules/academy/school/school-view.ts";
import { hasExactly, idsOf } from "../../rules/academy/values.ts";
import { validAccounts } from "./market-accounts.ts";
import { MAX_MEMBERS } from "./members.ts";
import { laterParts, MAX_APPLICATIONS, MAX_CHALLENGES, MAX_SCHOOLS } from "./new-school.ts";
import { isSafeId } from "./school-action.ts";
import type { AcademyChallenge, AcademySchool, AcademyState, GuildApplication } from "./school-record.ts";
import { isCleanText } from "./school-text.ts";

/**
 * The check demands exactly this distance between the two times of an application. After a change
 * of the duration, a file with applications from before is refused.
 */
export const APPLICATION_MS = 30 * DAY_MS;
/**
 * The limits also decide which files can be loaded. Lowering one makes `checkState` refuse a file
 * whose list is already longer.
 */
export const MAX_EXCLUSIONS = 100;
const MAX_ATTEMPTS = 80;

/**
 * Values met so far. `isNew` fills the set while it checks, so a record that is checked twice
 * against the same set counts as its own duplicate.
 */
type Seen = Set<unknown>;

/** Also adds the value to `seen`. */
const isNew = (seen: Seen, value: unknown): boolean => !seen.has(value) && seen.add(value) !== undefined;

/**
 * The length comes first, so an oversized list is refused without a look at its entries. `accepts`
 * can take fields from its argument, because anything but a record has failed before.
 */
const isListOf = (value: unknown, most: number, accepts: (entry: UnknownRecord) => boolean): boolean =>
  Array.isArray(value) && value.length <= most && value.every((entry) => isStorageRecord(entry) && accepts(entry));

/**
 * Ids must differ only within one list. The same id may occur in another school or among receipts
 * of another kind, because `once` searches a single list.
 */
function areReceipts(value: unknown, most: number): boolean {
  const ids: Seen = new Set();
  return isListOf(
    value,
    most,
    ({ id, playerId, fingerprint }) =>
      isSafeId(id) &&
      isNew(ids, id) &&
      isPlayerId(playerId) &&
      typeof fingerprint === "string" &&
      /^[\da-f]{64}$/.test(fingerprint),
  );
}

/**
 * Shared by all schools of one `checkState` call, which makes ids, codes and members unique across
 * the whole file. Applications are compared with it afterwards, when it is complete.
 */
interface Known {
  ids: Seen;
  codes: Seen;
  members: Seen;
}

/**
 * The members are only counted here, and `areMembers` looks at each of them. This part must come
 * first, because later parts call methods of `members` and rely on it being a list.
 */
const isSchool = (
  { id, code, name, members, revision, createdAt, updatedAt }: AcademySchool,
  { ids, codes }: Known,
): boolean =>
  isSafeId(id) &&
  isNew(ids, id) &&
  typeof code === "string" &&
  /^[A-Z2-9]{8}$/.test(code) &&
  isNew(codes, code) &&
  isCleanText(name, MAX_SCHOOL_NAME) &&
  Array.isArray(members) &&
  members.length > 0 &&
  members.length <= MAX_MEMBERS &&
  Number.isSafeInteger(revision) &&
  [createdAt, updatedAt].every(Number.isFinite);

/**
 * `known.members` covers all schools, so a player is in one school at most. `schoolOf` depends on
 * this, as it returns the first school with the player.
 */
const areMembers = ({ members }: AcademySchool, known: Known): boolean =>
  isListOf(
    members,
    MAX_MEMBERS,
    ({ playerId, alias, role, contributions, joinedAt }) =>
      isPlayerId(playerId) &&
      isNew(known.members, playerId) &&
      isCleanText(alias, MAX_ALIAS) &&
      (role === undefined || role === "officer" || role === "member") &&
      isCount(contributions) &&
      Number.isFinite(joinedAt),
  );

/**
 * The master must be among the members, since `ownerId` alone decides who that is.
 */
const areProjects = ({ members, ownerId, projects }: AcademySchool): boolean =>
  members.some(({ playerId }) => playerId === ownerId) &&
  isStorageRecord(projects) &&
  AcademyRules.PROJECTS.every(({ id, baseGoal, maxLevel }) => {
    // Progress stays below the goal of the next level, because reaching the goal raises the level.
    // With a base goal of 10, level 2 has the goal 10 * 3 = 30 and allows a progress of 0 to 29.
    const project: unknown = projects[id as ProjectId];
    if (!isStorageRecord(project)) return false;
    const { level, progress } = project;
    return isCount(level, maxLevel) && isCount(progress, baseGoal * (level + 1) - 1);
  });

const areRaids = ({ raids: stored }: AcademySchool): boolean =>
  hasExactly(stored, idsOf(raids())) &&
  raids().every(({ id, goal }) => {
    // Rounds start at 1 and each victory opens the next, so round 3 requires exactly 2 victories.
    // The type promises more than a stored file guarantees, hence `unknown`.
    const raid: unknown = stored[id];
    if (!hasExactly(raid, ["round", "victories", "progress"])) return false;
    const { round, victories, progress } = raid;
    return isCount(round, MAX_ROUNDS) && round > 0 && victories === round - 1 && isCount(progress, goal - 1);
  });

/**
 * The set starts with the members, so one test refuses both an excluded member and a player who is
 * excluded twice.
 */
function areExclusions({ exclusions, members }: AcademySchool): boolean {
  const excluded: Seen = new Set(members.map(({ playerId }) => playerId));
  return isListOf(
    exclusions,
    MAX_EXCLUSIONS,
    (exclusion) =>
      hasExactly(exclusion, ["playerId", "until"]) &&
      isPlayerId(exclusion.playerId) &&
      isNew(excluded, exclusion.playerId) &&
      isCount(exclusion.until),
  );
}

/** Checked in this order. The error message names the first invalid part. */
const SCHOOL_PARTS: readonly (readonly [name: string, isRight: (school: AcademySchool, known: Known) => boolean])[] = [
  ["academy school", isSchool],
  ["academy membership", areMembers],
  ["academy projects", areProjects],
  ["academy raids", areRaids],
  ["guild management", ({ management }) => AcademyGuildRules.validManagement(management)],
  ["guild exclusions", areExclusions],
  ["guild management receipts", ({ guildRequests }) => areReceipts(guildRequests, 100)],
  ["academy grand quests", ({ grandQuests }) => AcademyGrandQuests.valid(grandQuests)],
  ["grand quest receipts", ({ questRequests }) => areReceipts(questRequests, 100)],
  ["school market", ({ market }) => AcademyMarketRules.valid(market)],
  ["school market receipts", ({ marketRequests }) => areReceipts(marketRequests, 200)],
];

/**
 * Also narrows the type for the code after the call, so `checkState` can take fields from `raw`
 * once this has returned.
 */
function insist(isRight: boolean, name: string): asserts isRight {
  if (!isRight) throw new Error(`Invalid ${name}`);
}

/**
 * Needs the complete `known`: the school must be in the file, and the applicant may not belong to
 * any school. A player has one application at most. With `createdAt` 5 the only valid `expiresAt`
 * is 2,592,000,005, which is 30 days later.
 */
function isApplication(application: GuildApplication, known: Known, ids: Seen, applicants: Seen): boolean {
  if (!hasExactly(application, ["id", "schoolId", "playerId", "alias", "createdAt", "expiresAt"])) return false;
  const { id, schoolId, playerId, alias, createdAt, expiresAt } = application as unknown as GuildApplication;
  return (
    isSafeId(id) &&
    isNew(ids, id) &&
    known.ids.has(schoolId) &&
    isPlayerId(playerId) &&
    isNew(applicants, playerId) &&
    !known.members.has(playerId) &&
    isCleanText(alias, MAX_ALIAS) &&
    isCount(createdAt) &&
    expiresAt === createdAt + APPLICATION_MS
  );
}

/**
 * A challenge has one aim. Fields of the other kind make it invalid: a raid may not name a
 * project, nor a project a raid.
 */
function isAim({ kind, raidId, raidRound, projectId, contributionApplied, alreadyDefeated }: AcademyChallenge) {
  const isFlag = (value: unknown) => value === undefined || typeof value === "boolean";
  if (kind === "raid")
    return (
      raidOf(raidId) !== undefined &&
      isCount(raidRound, MAX_ROUNDS) &&
      raidRound > 0 &&
      projectId === undefined &&
      isFlag(contributionApplied) &&
      isFlag(alreadyDefeated)
    );
  // A missing `kind` means a project, so challenges stored without this field remain valid.
  return (
    (kind === undefined || kind === "project") && AcademyRules.project(projectId) !== undefined && raidId === undefined
  );
}

/**
 * Checks the form only. Whether the exercise still matches the rules is decided at the end of
 * `checkState`, where a mismatch drops the challenge and does not refuse the file. Exercises of a
 * raid need the action "project" too.
 */
const isExercise = ({ action, id, prompt, answer }: Partial<Record<keyof AcademyQuestion, unknown>>): boolean =>
  action === "project" && typeof id === "string" && typeof prompt === "string" && Number.isFinite(answer);

/**
 * The player must be a member of the very school that the challenge names, and has one challenge
 * at most. The index may be 5, one past the last exercise. Times are not compared with the clock,
 * so an expired challenge can still be loaded.
 */
function isChallenge(challenge: AcademyChallenge, schools: readonly AcademySchool[], ids: Seen, owners: Seen): boolean {
  if (!isStorageRecord(challenge)) return false;
  const { id, playerId, schoolId, questions, index, startedAt, expiresAt, attempts } = challenge;
  return (
    isSafeId(id) &&
    isNew(ids, id) &&
    isPlayerId(playerId) &&
    isNew(owners, playerId) &&
    schools.some((school) => school.id === schoolId && school.members.some((member) => member.playerId === playerId)) &&
    isAim(challenge) &&
    isListOf(questions, 5, isExercise) &&
    questions.length === 5 &&
    isCount(index, 5) &&
    [startedAt, expiresAt].every(Number.isFinite) &&
    isListOf(attempts, MAX_ATTEMPTS, () => true)
  );
}

/** Adds the parts that a stored school may lack. Throws when anything is invalid. */
export function checkState(raw: unknown): AcademyState {
  // Each step relies on the ones before it: first the outer shape, then the schools, and last the
  // applications and challenges that refer to them.
  insist(isStorageRecord(raw) && raw.schema === 1, "academy persistence");
  // The defaults replace only a missing list. An `applications` of null stays null and is refused
  // below.
  const { schools, challenges, marketAccounts = [], applications = [] } = raw;
  // Only makes sure that the entries are records, so that they can be spread and read below. Their
  // content follows when `known` exists.
  insist(
    isListOf(schools, MAX_SCHOOLS, () => true) && isListOf(challenges, MAX_CHALLENGES, () => true),
    "academy persistence",
  );
  insist(validAccounts(marketAccounts), "academy market ledger");
  insist(Array.isArray(applications) && applications.length <= MAX_APPLICATIONS, "guild applications");

  const known: Known = { ids: new Set(), codes: new Set(), members: new Set() };
  const complete = (schools as AcademySchool[]).map((stored) => {
    // The stored fields come last and win. A missing part gets its default, but a damaged one
    // stays as it is and is refused by the next line.
    const school: AcademySchool = { ...laterParts(), ...stored };
    for (const [name, isRight] of SCHOOL_PARTS) insist(isRight(school, known), name);
    return school;
  });

  // Applications and challenges have separate sets, so ids must be unique only within each kind.
  const [applicationIds, applicants]: Seen[] = [new Set(), new Set()];
  for (const application of applications)
    insist(isApplication(application, known, applicationIds!, applicants!), "guild application");

  const [challengeIds, owners]: Seen[] = [new Set(), new Set()];
  for (const challenge of challenges as AcademyChallenge[])
    insist(isChallenge(challenge, complete, challengeIds!, owners!), "academy challenge");

  return {
    schema: 1,
    schools: complete,
    // A program update can change the exercises. A challenge with outdated exercises is dropped, and its player starts
    // a new one.
    challenges: (challenges as AcademyChallenge[]).filter(({ questions }) => questions.every(AcademyQuestions.valid)),
    marketAccounts,
    applications,
  };
}
