// A player decides on the state of the school that the page showed. An action is refused only when the aspect that it
// depends on has changed since then, not after any other change of the school. This memory is not stored: after a
// restart of the server, pages with an older revision must refresh.
import type { AcademySchool } from "./school-record.ts";

type Aspect = "order" | "counter" | "monument" | "settings" | "company" | `quest ${string}` | `member ${string}`;

/** The aspect that an action depends on, and the French refusal after a change of it. */
export type DecidedOn = readonly [aspect: Aspect, hasChanged: string];

interface Standing {
  value: unknown;
  /** The school's revision in which the aspect got this value. */
  since: number;
}
type Standings = ReadonlyMap<string, Standing>;

const known = new WeakMap<AcademySchool, Standings>();

const aspectsOf = ({ market, grandQuests, name, management, members, ownerId }: AcademySchool): [Aspect, unknown][] => [
  ["order", market.completed + (market.repeatCompleted ?? 0)],
  ["counter", market.level],
  ["monument", market.monumentLevel],
  ["settings", JSON.stringify([name, management])],
  ["company", members.length > 1],
  ...Object.entries(grandQuests.quests).map(([id, { phase }]): [Aspect, unknown] => [`quest ${id}`, phase]),
  ...members.map(({ playerId, role }): [Aspect, unknown] => [
    `member ${playerId}`,
    playerId === ownerId ? "master" : (role ?? "member"),
  ]),
];

function standingsOf(school: AcademySchool): Standings {
  const found = known.get(school);
  if (found) return found;
  const first = new Map(aspectsOf(school).map(([aspect, value]) => [aspect, { value, since: school.revision }]));
  known.set(school, first);
  return first;
}

/** A copy for changes, which keeps the history of its aspects. */
export function copySchool(school: AcademySchool, changes: Partial<AcademySchool> = {}): AcademySchool {
  const copy = structuredClone({ ...school, ...changes });
  known.set(copy, standingsOf(school));
  return copy;
}

/** Call it after each new revision. Aspects that no longer exist, such as a former member, stay with the value undefined. */
export function noteChanges(school: AcademySchool): void {
  const before = standingsOf(school);
  const now = new Map<string, unknown>(aspectsOf(school));
  const after = new Map<string, Standing>();
  for (const aspect of new Set([...before.keys(), ...now.keys()])) {
    const [standing, value] = [before.get(aspect), now.get(aspect)];
    after.set(aspect, standing && standing.value === value ? standing : { value, since: school.revision });
  }
  known.set(school, after);
}

export const hasChangedSince = (school: AcademySchool, aspect: Aspect, revision: number): boolean =>
  (standingsOf(school).get(aspect)?.since ?? 0) > revision;
