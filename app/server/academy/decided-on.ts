// What a member decides on, and since when it stands as it does. The others may do whatever they like meanwhile: only a change
// of the very thing that he saw stops him. Nothing of it is stored: a page that is older than the server's start looks again.
import type { AcademySchool } from "./school-record.ts";

type Aspect = "order" | "counter" | "monument" | "settings" | "company" | `quest ${string}` | `member ${string}`;

/** What is looked at, and what the player reads when it has changed since he saw it. */
export type DecidedOn = readonly [aspect: Aspect, hasChanged: string];

interface Standing {
  value: unknown;
  /** The revision of the school that brought it. */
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

/** A copy to be changed, which remembers what the school was. */
export function copySchool(school: AcademySchool, changes: Partial<AcademySchool> = {}): AcademySchool {
  const copy = structuredClone({ ...school, ...changes });
  known.set(copy, standingsOf(school));
  return copy;
}

/** The school has got its new revision. Who has gone is remembered as gone. */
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
