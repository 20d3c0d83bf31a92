// Limits how many rooms or codes one network may have open. A network that has reached its limit loses its least used room for
// each new one, so a pupil who opens many rooms replaces only those and not the rooms of the whole school.
import type { ServerContext } from "../server-context.ts";
import type { Opened } from "../state/room-records.ts";

/** A page without a stream asks for its room every few seconds. */
const LOOKED_AT_MS = 10_000;

const looks = new WeakMap<Opened, number>();

/** Called when the room was requested or has an open stream. */
export const noteLook = ({ now }: Pick<ServerContext, "now">, room: Opened): void => void looks.set(room, now());

export function countFrom(rooms: ReadonlyMap<string, Opened>, network: string | undefined): number {
  let count = 0;
  for (const { _openedFrom } of rooms.values()) if (network && _openedFrom === network) count++;
  return count;
}

/**
 * The unused room that would be missed least: the oldest one that was never read, else the one whose last reading was longest
 * ago. A room that was read a moment ago stays, because its host may just be telling a friend the code.
 */
function leastMissed<Room extends Opened>(
  { now }: Pick<ServerContext, "now">,
  rooms: ReadonlyMap<string, Room>,
  network: string | undefined,
  isUnused: (room: Room, code: string) => boolean,
): string | undefined {
  let least: { code: string; at: number } | undefined;
  for (const [code, room] of rooms) {
    const at = looks.get(room) ?? 0;
    const isForgotten = room._openedFrom === network && Math.abs(now() - at) > LOOKED_AT_MS && isUnused(room, code);
    if (isForgotten && at < (least?.at ?? Number.POSITIVE_INFINITY)) least = { code, at };
  }
  return least?.code;
}

/** Whether the network may open one more room. `close` ends the one that is replaced. */
export function leavesShare<Room extends Opened>(
  server: Pick<ServerContext, "now">,
  rooms: Map<string, Room>,
  most: number,
  network: string | undefined,
  isUnused: (room: Room, code: string) => boolean,
  close: (room: Room, code: string) => unknown = (_, code) => rooms.delete(code),
): boolean {
  if (rooms.size < most || countFrom(rooms, network) < most) return true;
  const code = leastMissed(server, rooms, network, isUnused);
  if (code === undefined) return false;
  close(rooms.get(code)!, code);
  return true;
}
