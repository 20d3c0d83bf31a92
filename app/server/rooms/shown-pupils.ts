// How the pupils of a room stand in what is sent about it.
import { withoutAccents } from "../../rules/player-names.ts";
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

/** Alike for who reads it: "Léa", "lea " and "LÉA". */
export const asRead = (name: string): string => withoutAccents(name).toLowerCase().replace(/\s+/g, " ").trim();

/** Of those with the same name, all but the first have a number behind it. Here are only those who have one. */
export function numbered(names: Iterable<readonly [playerId: string, name: string]>): Map<string, string> {
  const counts = new Map<string, number>();
  const found = new Map<string, string>();
  for (const [playerId, name] of names) {
    const count = (counts.get(asRead(name)) ?? 0) + 1;
    counts.set(asRead(name), count);
    if (count > 1) found.set(playerId, `${name} ${count}`);
  }
  return found;
}

export const numberedNames = ({ participants }: SharedRoom): ReadonlyMap<string, string> =>
  numbered(
    [...participants.values()].flatMap(({ playerId, studentName, isTeacher }) =>
      isTeacher ? [] : [[playerId, studentName] as const],
    ),
  );
