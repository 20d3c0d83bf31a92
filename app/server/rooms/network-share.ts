// How many rooms, or codes, one network may have open, so that none takes them all. Where it has its share, the one that is
// missed least makes place for the next: whoever opens one after the other takes only from himself, not from his whole school.
import type { ServerContext } from "../server-context.ts";
import type { Opened } from "../state/room-records.ts";

/** Where no stream gets through, a page asks every few seconds. */
const LOOKED_AT_MS = 10_000;

const looks = new WeakMap<Opened, number>();

/** Somebody has asked for the room, or listens to it. */
export const noteLook = ({ now }: Pick<ServerContext, "now">, room: Opened): void => void looks.set(room, now());

export function countFrom(rooms: ReadonlyMap<string, Opened>, network: string | undefined): number {
  let count = 0;
  for (const { _openedFrom } of rooms.values()) if (network && _openedFrom === network) count++;
  return count;
}

/**
 * Of those that nobody uses: the oldest that nobody has ever looked at, else the one that was left the longest ago. Its host
 * may just be telling a friend the code.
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

/** Whether the network may open one more. `close` ends the one that makes place. */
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
