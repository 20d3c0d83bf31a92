// Who enters a school and who leaves it, by whatever way.
import { AcademyGrandQuests } from "../../rules/academy/school/grand-quests.ts";
import { problem } from "./school-action.ts";
import type { AcademySchool, AcademyState, GuildApplication, SchoolMember } from "./school-record.ts";

export const MAX_MEMBERS = 30;

/** He is then a member, and waits nowhere else. */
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

/** Officers first, then who has been there longest. */
const bySuccession = (a: SchoolMember, b: SchoolMember): number =>
  Number(b.role === "officer") - Number(a.role === "officer") ||
  a.joinedAt - b.joinedAt ||
  a.playerId.localeCompare(b.playerId);

/** What he has done for the school stays. Gives whether anybody remains: a school ends with its last member. */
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
