// Whom the host of a room has let in by a number.
import type { RoomPayload } from "../../rules/replies/room-replies.ts";
import { MAX_ROOM_MEMBERS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { safeTokenCompare } from "../state/server-secret.ts";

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
export const numberOf = (memberHash: string): string =>
  String(Number.parseInt(memberHash.slice(-12), 16) % 1_000_000).padStart(6, "0");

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

/** False when it is none. */
export function expectNumber(room: SharedRoom, number: string): boolean {
  if (!/^\d{6}$/.test(number)) return false;
  const { numbers } = letInOf(room);
  if (numbers.size >= MAX_ROOM_MEMBERS) numbers.clear();
  numbers.add(number);
  return true;
}

/** From now on nobody else is here, and nobody else comes. */
export function keepLetInOnly(room: SharedRoom): void {
  const { memberAccess, participants } = room;
  letInOf(room).areAlone = true;
  for (const [id, hash] of memberAccess) if (!isLetIn(room, id, hash)) memberAccess.delete(id);
  for (const [id, { isTeacher }] of participants) if (!isTeacher && !staysAnyway(room, id)) participants.delete(id);
}

/**
 * For the host's page, which gives them back to a server that has started again. Each pupil has the same number there, and
 * comes in without reading it to anybody a second time.
 */
export function summarizeLetIn(room: SharedRoom): RoomPayload["letIn"] {
  const letIn = known.get(room);
  if (!letIn?.numbers.size && !letIn?.members.size && !letIn?.areAlone) return;
  const { numbers, members, areAlone = false } = letIn;
  return { numbers: [...[...members.values()].map(numberOf), ...numbers], areAlone };
}
