// Builds the view of a school for one player.
import { getUiLanguage } from "../../core/language/localisation.ts";
import { AcademyRules } from "../../rules/academy/room/academy-rules.ts";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { AcademyGuildRules } from "../../rules/academy/school/guild-rules.ts";
import { AcademyMarketRules } from "../../rules/academy/school/market-rules.ts";
import { MAX_ROUNDS, raids } from "../../rules/academy/school/raids.ts";
import type * as view from "../../rules/academy/school/school-view.ts";
import { idsOf, mapOf } from "../../rules/academy/values.ts";
import { presentAcademy } from "../../texts/exercises/present-academy.ts";
import { cosmetics, personal, resolveRoom } from "./market-ledger.ts";
import { schoolOf } from "./school-action.ts";
import type { AcademyChallenge, AcademySchool, AcademyState, MarketAccount } from "./school-record.ts";

/**
 * What one request brings to the views below. `playerId` decides role, permissions and which
 * challenge and application are shown, while `lang` only affects the questions of a challenge. One
 * `now` serves all expiry checks, so that a reply cannot judge two entries by different times.
 */
export interface Reader {
  playerId: string;
  lang: unknown;
  now: number;
  /** The room from the last synchronisation of any player. */
  syncedRoom: (playerId: string) => unknown;
}

/**
 * Takes the time first, so that the result can be used as a filter on anything with an
 * `expiresAt`. The end itself counts as expired: with `expiresAt` 1000, an entry is open at 999
 * and no longer at 1000.
 */
export const isOpen =
  (now: number) =>
  ({ expiresAt }: { expiresAt: number }): boolean =>
    expiresAt > now;

function projectedRoom(resolved: AcademyRoom | null, playerId: string): view.ProjectedRoom {
  // A missing or invalid room is replaced by a newly created one, so that the other members still
  // get a complete list.
  const room = AcademyRules.isValidSnapshot(resolved, playerId) ? resolved : AcademyRules.create(playerId);
  const { specialty, upgrades, layout, classroom, life } = room;
  const { roomLevel, comfort, apprentices } = AcademyRules.stats(room);
  // The shared fields are named one by one. The rest of the room, such as its workshop, stays
  // hidden from other members, and a new field does too until it is added here. `classroom`
  // without progress and `life` without an assignment are left out entirely.
  return {
    specialty,
    upgrades,
    layout,
    roomLevel,
    comfort,
    apprentices,
    ...(AcademyRules.CLASSROOM.hasProgress(classroom) && { classroom }),
    ...(life && Object.values(life.assignments).some(Boolean) && { life }),
  };
}

/**
 * The key is the synchronised room or, without one, the account, so an entry vanishes with the
 * object it was made for. The value also holds the account, because a deposit can replace the
 * account while `synced` stays the same object. Changing either object in place would leave an
 * outdated room here.
 */
const shownRooms = new WeakMap<object, { account?: MarketAccount; room: view.ProjectedRoom }>();

/**
 * The part of a member's room that other members see. It is cached, because 30 members who each look at 30 rooms would
 * block the server. A synchronisation or a deposit replaces `synced` or the account, and so ends the cached entry.
 */
function roomOf({ marketAccounts }: AcademyState, playerId: string, synced: unknown): view.ProjectedRoom {
  const account = marketAccounts.find((one) => one.playerId === playerId);
  // A WeakMap takes no null, string or number as a key, so such a `synced` gives way to the
  // account. With neither, the room is computed at each call.
  const key = typeof synced === "object" && synced ? synced : account;
  const known = key && shownRooms.get(key);
  // Two missing accounts are equal here, so the room of a player without an account is cached too.
  if (known && known.account === account) return known.room;
  const room = projectedRoom(resolveRoom(account ? [account] : [], playerId, synced), playerId);
  if (key) shownRooms.set(key, { account, room });
  return room;
}

function projectViews({ projects }: AcademySchool): view.SchoolView["projects"] {
  // All levels are collected first, because a project can depend on others: the garden opens only
  // after the library has been built.
  const levels = mapOf(idsOf(AcademyRules.PROJECTS), (id) => projects[id as view.ProjectId].level);
  const views = AcademyRules.PROJECTS.map(({ id, name, maxLevel, requirements }) => {
    const { level, progress } = projects[id as view.ProjectId];
    const goal = AcademyRules.projectGoal(id, level);
    const unlocked = AcademyRules.projectUnlocked(levels, id);
    return { id, name, level, progress, goal, complete: level >= maxLevel, unlocked, requirements };
  });
  // `Object.fromEntries` knows only string keys, hence the cast to the record by project id.
  return Object.fromEntries(views.map((project) => [project.id, project])) as view.SchoolView["projects"];
}

function raidViews(school: AcademySchool): view.SchoolView["raids"] {
  const views = raids().map((raid): view.RaidView => {
    const { round, progress, victories } = school.raids[raid.id];
    // The state of the school comes after the fixed data of the raid, so it wins where both have a
    // field of the same name.
    return { ...raid, round, progress, victories, complete: victories >= MAX_ROUNDS - 1 };
  });
  return Object.fromEntries(views.map((raid) => [raid.id, raid])) as view.SchoolView["raids"];
}

/**
 * The reader must be a member, since the role and the market view are asserted to exist.
 * `academyView` ensures this by looking the school up by the reader.
 */
function schoolView(state: AcademyState, school: AcademySchool, reader: Reader): view.SchoolView {
  const { playerId, now, syncedRoom } = reader;
  const { id, code, name, ownerId, createdAt, updatedAt, revision, members, market } = school;
  // Also decides about the applications: without `reviewApplications` the reply has no such field
  // at all, not even an empty list.
  const permissions = AcademyGuildRules.permissions(school, playerId);
  const memberIds = members.map((member) => member.playerId);
  return {
    id,
    code,
    name,
    ownerId,
    createdAt,
    updatedAt,
    revision,
    management: AcademyGuildRules.settings(school),
    yourRole: AcademyGuildRules.role(school, playerId)!,
    permissions,
    scoreDetails: AcademyGuildRules.scoreDetails(school),
    grandQuests: AcademyGrandQuests.view(school.grandQuests, playerId, memberIds),
    ...(permissions.reviewApplications && {
      applications: state.applications
        .filter((application) => application.schoolId === id && isOpen(now)(application))
        .map(({ schoolId: _, ...application }) => application),
    }),
    members: members.map(({ playerId: memberId, alias, joinedAt, contributions }) => ({
      playerId: memberId,
      alias,
      joinedAt,
      contributions,
      role: AcademyGuildRules.role(school, memberId)!,
      room: roomOf(state, memberId, syncedRoom(memberId)),
      cosmetics: cosmetics(state.marketAccounts, memberId),
    })),
    market: AcademyMarketRules.view(market, playerId)!,
    projects: projectViews(school),
    raids: raidViews(school),
  };
}

function challengeView(challenge: AcademyChallenge, lang: unknown): view.ChallengeView {
  const { id, schoolId, kind, raidId, raidRound, projectId, level, index, expiresAt, questions } = challenge;
  // Either flag may be missing in the stored challenge. A raid view has both, false by default,
  // and a project view has neither.
  const { contributionApplied = false, alreadyDefeated = false } = challenge;
  // `index` is the step to answer next, and a correct answer raises it by 1. After the fifth it
  // goes from 4 to 5, which marks the challenge as completed.
  return {
    id,
    schoolId,
    ...(kind === "raid"
      ? { kind, raidId, raidRound, contributionApplied, alreadyDefeated }
      : { kind: "project", projectId }),
    level,
    index,
    completed: index === 5,
    expiresAt,
    questions: questions.map((question) => {
      const { prompt, clue, choices } = presentAcademy(question, getUiLanguage(lang));
      const { operation, isStory } = question;
      // The stored question also holds its `answer`, which must not reach the player. So the
      // fields are picked by name and the question is never spread.
      return { id: question.id, prompt, operation, isStory, clue, choices };
    }),
  };
}

export function applicationView(state: AcademyState, playerId: string, now: number): view.ApplicationView | null {
  const application = state.applications.find((one) => one.playerId === playerId && isOpen(now)(one));
  const school = application && state.schools.find(({ id }) => id === application.schoolId);
  // Null also when the application is open but its school no longer exists, since there is no name
  // to show.
  if (!school) return null;
  const { id, schoolId, createdAt, expiresAt } = application;
  return { id, schoolId, schoolName: school.name, createdAt, expiresAt };
}

export function academyView(state: AcademyState, reader: Reader): view.SchoolReply {
  const { playerId, lang, now, syncedRoom } = reader;
  const school = schoolOf(state, playerId);
  // An expired challenge may still be in the state. It is treated as if there were none.
  const challenge = state.challenges.find((one) => one.playerId === playerId && isOpen(now)(one));
  // Without a school, `personal`, `marketRoom` and an open challenge are still filled in, so an
  // excluded member continues to see purchased rewards.
  return {
    ok: true,
    beta: true,
    features: {
      raidsBeta: true,
      marketBeta: true,
      marketLifeBeta: true,
      guildManagementBeta: true,
      grandProjectsBeta: true,
    },
    school: school ? schoolView(state, school, reader) : null,
    application: applicationView(state, playerId, now),
    personal: personal(state.marketAccounts, playerId),
    marketRoom: resolveRoom(state.marketAccounts, playerId, syncedRoom(playerId)),
    challenge: challenge ? challengeView(challenge, lang) : null,
  };
}
