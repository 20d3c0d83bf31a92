// Whoever has a room's code can invent a class, and behind one address no server can tell it from a real one. The teacher can.
// A pupil who does not get in reads a number; once the host has typed it he has a place of his own, however full the room is.
import { sanitizeText } from "../request/sanitize.ts";
import { sendJson } from "../request/send-json.ts";
import type { Exchange } from "../server-context.ts";
import { MAX_ROOM_MEMBERS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { safeTokenCompare } from "../state/server-secret.ts";
import { announce, asHost } from "./host-routes.ts";

interface LetIn {
  /** Typed, and not used yet: each lets one pupil in. */
  numbers: Set<string>;
  /** By player id: the hash of the token with which he came. */
  members: Map<string, string>;
  /** Nobody else may enter. */
  areAlone?: boolean;
}

const known = new WeakMap<SharedRoom, LetIn>();

function letInOf(room: SharedRoom): LetIn {
  const letIn = known.get(room) ?? { numbers: new Set(), members: new Map() };
  known.set(room, letIn);
  return letIn;
}

/** Whoever hears it would have to try a million tokens to get the same. */
const numberOf = (memberHash: string): string =>
  String(Number.parseInt(memberHash.slice(-12), 16) % 1_000_000).padStart(6, "0");

export const refuseFull = ({ response }: Exchange, memberHash: string): true =>
  sendJson(response, 429, {
    ok: false,
    error: "La salle a atteint sa capacité d’accueil.",
    entryNumber: numberOf(memberHash),
  });

/** Whether the host has let him in; the first time, this uses up his number. */
export function isLetIn(room: SharedRoom, playerId: string, memberHash: string): boolean {
  const { numbers, members } = letInOf(room);
  if (safeTokenCompare(members.get(playerId), memberHash)) return true;
  if (members.size >= MAX_ROOM_MEMBERS || !numbers.delete(numberOf(memberHash))) return false;
  members.set(playerId, memberHash);
  return true;
}

export const staysAnyway = (room: SharedRoom, playerId: string): boolean => letInOf(room).members.has(playerId);

export const isForLetIn = (room: SharedRoom): boolean => letInOf(room).areAlone === true;

export const letIn = asHost((exchange, room) => {
  const { numbers } = letInOf(room);
  const number = sanitizeText(exchange.body.number).replace(/\s/g, "");
  if (!/^\d{6}$/.test(number)) return exchange.refuse(400, "Ce numéro a 6 chiffres.");
  if (numbers.size >= MAX_ROOM_MEMBERS) numbers.clear();
  numbers.add(number);
  return announce(exchange, room);
});

/** Everybody whom the host has not let in goes, and reads his number when he comes back. */
export const putOutOthers = asHost((exchange, room) => {
  const { memberAccess, participants } = room;
  letInOf(room).areAlone = true;
  for (const id of memberAccess.keys()) if (!staysAnyway(room, id)) memberAccess.delete(id);
  for (const [id, { isTeacher }] of participants) if (!isTeacher && !staysAnyway(room, id)) participants.delete(id);
  return announce(exchange, room);
});
