// The ids and names of pupils in what the server sends about a room.
import { withoutAccents } from "../../rules/player-names.ts";
import type { SharedRoom } from "../state/room-records.ts";

const aliases = new WeakMap<object, Map<string, string>>();

/**
 * The id that other members read in place of the player's own, as long as the room exists. Anyone who knew the real id could
 * enter a lesson in that player's place.
 */
export function aliasOf(room: object, playerId: string): string {
  const known = aliases.get(room) ?? new Map<string, string>();
  aliases.set(room, known);
  const alias = known.get(playerId) ?? `member_${known.size + 1}`;
  known.set(playerId, alias);
  return alias;
}

/** Names that readers would confuse become equal: "Léa", "lea " and "LÉA". */
export const asRead = (name: string): string => withoutAccents(name).toLowerCase().replace(/\s+/g, " ").trim();

/** Adds a number to names that occur more than once, except to the first. The map contains only the names with a number. */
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
