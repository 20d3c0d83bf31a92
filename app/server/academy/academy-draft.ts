// Each change works on a draft, which becomes the state once it is on the disk. The draft shares most records with the
// state. Shared records are frozen, so a refused change cannot leave a trace in them.
import { copySchool } from "./decided-on.ts";
import { schoolOf } from "./school-action.ts";
import type { AcademySchool, AcademyState } from "./school-record.ts";
import { isOpen } from "./school-views.ts";

export function freezeDeep(value: unknown): void {
  if (typeof value !== "object" || value === null || Object.isFrozen(value)) return;
  Object.freeze(value);
  Object.values(value).forEach(freezeDeep);
}

/** Replaces a shared school of the draft by a copy that may be changed. */
export function openSchool({ schools }: AcademyState, schoolId: string): AcademySchool {
  const place = schools.findIndex(({ id }) => id === schoolId);
  if (Object.isFrozen(schools[place])) schools[place] = copySchool(schools[place]!);
  return schools[place]!;
}

/** Drops expired records. The player's own school and challenge are copies that may be changed directly. */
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
