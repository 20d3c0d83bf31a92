// How the pupils of a room stand in what is sent about it.
import type { SharedRoom } from "../state/room-records.ts";

const aliases = new WeakMap<object, Map<string, string>>();

/** What others read in place of a player's id, as long as the room stands. Who knows the id could enter a lesson before him. */
export function aliasOf(room: object, playerId: string): string {
  const known = aliases.get(room) ?? new Map<string, string>();
  aliases.set(room, known);
  const alias = known.get(playerId) ?? `member_${known.size + 1}`;
  known.set(playerId, alias);
  return alias;
}

/** Of pupils with the same name, all but the first have a number behind it. Here are only those who have one. */
export function numberedNames({ participants }: SharedRoom): ReadonlyMap<string, string> {
  const counts = new Map<string, number>();
  const numbered = new Map<string, string>();
  for (const { playerId, studentName, isTeacher } of participants.values()) {
    if (isTeacher) continue;
    const name = studentName.toLowerCase();
    const count = (counts.get(name) ?? 0) + 1;
    counts.set(name, count);
    if (count > 1) numbered.set(playerId, `${studentName} ${count}`);
  }
  return numbered;
}
