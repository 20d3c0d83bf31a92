// Changes of the members and the master of a school.
import { DAY_MS } from "../../core/durations.ts";
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { problem } from "../request/problem.ts";
import type { AcademySchool, AcademyState, GuildApplication, SchoolMember } from "./school-record.ts";

export const MAX_MEMBERS = 30;

/** Also withdraws the player's applications to other schools. */
export function addMember(
  state: AcademyState,
  school: AcademySchool,
  { playerId, alias }: Pick<GuildApplication, "playerId" | "alias">,
  now: number,
): void {
  if (school.members.length >= MAX_MEMBERS)
    throw problem(409, "Cette école accueille déjà le nombre maximal de membres.");
  school.members.push({ playerId, alias, joinedAt: now, contributions: 0, role: "member" });
  withdrawApplications(state, playerId);
}

export function withdrawApplications(state: AcademyState, playerId: string): void {
  state.applications = state.applications.filter((application) => application.playerId !== playerId);
}

/** Officers come first, then the longest-standing members. */
const bySuccession = (a: SchoolMember, b: SchoolMember): number =>
  Number(b.role === "officer") - Number(a.role === "officer") ||
  a.joinedAt - b.joinedAt ||
  a.playerId.localeCompare(b.playerId);

/** Half a year, so that no master loses a school over the summer holidays. */
const MASTER_AWAY_MS = 183 * DAY_MS;
/** A successor must have played within this time. Otherwise the school could pass from one absent member to the next. */
const PRESENT_MS = 28 * DAY_MS;

/** The next master when the current one has stopped playing, chosen among active members as after a normal departure. */
export function successorOfAbsent(
  { members, ownerId }: AcademySchool,
  lastActivity: (playerId: string) => number,
  now: number,
): string | undefined {
  if (now - lastActivity(ownerId) < MASTER_AWAY_MS) return;
  const isPresent = ({ playerId }: SchoolMember) => now - lastActivity(playerId) < PRESENT_MS;
  return members.filter(isPresent).sort(bySuccession)[0]?.playerId;
}

/** The former master becomes an ordinary member. */
export function passSchool(school: AcademySchool, successorId: string): void {
  const former = school.members.find(({ playerId }) => playerId === school.ownerId);
  if (former) former.role = "member";
  school.ownerId = successorId;
}

/** Keeps the member's contributions. Returns false when the last member has left and the school is deleted. */
export function detachMember(state: AcademyState, school: AcademySchool, playerId: string): boolean {
  school.grandQuests = AcademyGrandQuests.removeMember(school.grandQuests, playerId);
  school.members = school.members.filter((member) => member.playerId !== playerId);
  state.challenges = state.challenges.filter((challenge) => challenge.playerId !== playerId);
  const [successor] = [...school.members].sort(bySuccession);
  if (!successor) {
    state.schools = state.schools.filter(({ id }) => id !== school.id);
    state.applications = state.applications.filter(({ schoolId }) => schoolId !== school.id);
    return false;
  }
  if (school.ownerId === playerId) school.ownerId = successor.playerId;
  return true;
}
