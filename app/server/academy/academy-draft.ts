// A change is tried on a draft, which takes the place of the state once it is on the disk. Most of it is shared with the
// state: what is frozen there cannot be changed by mistake, so a refused change leaves no trace.
import { copySchool } from "./decided-on.ts";
import { schoolOf } from "./school-action.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";
import { isOpen } from "./school-views.ts";

export function freezeDeep(value: unknown): void {
  if (typeof value !== "object" || value === null || Object.isFrozen(value)) return;
  Object.freeze(value);
  Object.values(value).forEach(freezeDeep);
}

/** Whoever changes another school than the player's own takes it here. */
export function openSchool({ schools }: AcademyState, schoolId: string): AcademySchool {
  const place = schools.findIndex(({ id }) => id === schoolId);
  if (Object.isFrozen(schools[place])) schools[place] = copySchool(schools[place]!);
  return schools[place]!;
}

/** With nothing in it that has expired. The player's own school and challenge may be changed as they are. */
export function openDraft(state: AcademyState, playerId: string | undefined, now: number): AcademyState {
  const isExpired = ({ until }: { until: number }) => until <= now;
  const draft: AcademyState = {
    schema: 1,
    schools: state.schools.map((school) =>
      school.exclusions.some(isExpired)
        ? copySchool(school, { exclusions: school.exclusions.filter((one) => !isExpired(one)) })
        : school,
    ),
    challenges: state.challenges
      .filter(isOpen(now))
      .map((challenge) => (challenge.playerId === playerId ? structuredClone(challenge) : challenge)),
    marketAccounts: [...state.marketAccounts],
    applications: state.applications.filter(isOpen(now)),
  };
  const own = playerId === undefined ? undefined : schoolOf(draft, playerId);
  if (own) openSchool(draft, own.id);
  return draft;
}
