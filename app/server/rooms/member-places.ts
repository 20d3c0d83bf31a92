// Who stays in a room that is full. Whoever has its code can enter any number of invented pupils, and keep them reporting.
import { hasAccountCredentials } from "../accounts/accounts.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import type { Exchange } from "../server-context.ts";
import { MAX_ROOM_MEMBERS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { isForLetIn, isLetIn, staysAnyway } from "./let-in-pupils.ts";

/** By player id: from which network each has entered. */
const origins = new WeakMap<SharedRoom, Map<string, string>>();

/** True when there is a place for a new member, if need be that of somebody else. */
export function makePlaceFor({ server, request }: Exchange, room: SharedRoom, playerId: string, hash: string): boolean {
  if (isLetIn(room, playerId, hash)) return true;
  if (isForLetIn(room)) return false;
  const { memberAccess: members, participants } = room;
  // Whom the host has let in takes no place from anybody, and loses his to nobody.
  const ids = [...members.keys()].filter((id) => !staysAnyway(room, id));
  const from = origins.get(room) ?? new Map<string, string>();
  origins.set(room, from);
  const network = networkKey(getClientIp(request));
  if (ids.length >= MAX_ROOM_MEMBERS) {
    const leaving = whoLeaves();
    if (leaving === undefined) return false;
    members.delete(leaving);
    const participant = participants.get(leaving);
    if (participant) participant.status = "left";
  }
  for (const id of from.keys()) if (!members.has(id)) from.delete(id);
  from.set(playerId, network);
  return true;

  function whoLeaves(): string | undefined {
    const silent = ids.find((id) => !participants.has(id)) ?? ids.find((id) => participants.get(id)!.status === "idle");
    if (silent !== undefined) return silent;
    // Then each network has its share: in a school every device has an address of its own, the one that invents pupils too.
    const sizes = new Map<string | undefined, number>();
    for (const id of ids) sizes.set(from.get(id), (sizes.get(from.get(id)) ?? 0) + 1);
    const [crowd, size] = [...sizes].reduce((most, some) => (some[1] > most[1] ? some : most));
    if ((sizes.get(network) ?? 0) + 1 < size) return ids.findLast((id) => from.get(id) === crowd);
    // Seen from the internet a school is one address: there an account is worth more than a name.
    const hasAccount = (id: string) => hasAccountCredentials(server.rankings.peek(id));
    if (!hasAccount(playerId)) return;
    const strangers = ids.filter((id) => from.get(id) === network && !hasAccount(id));
    return strangers.findLast((id) => !room.players.has(id)) ?? strangers.at(-1);
  }
}
