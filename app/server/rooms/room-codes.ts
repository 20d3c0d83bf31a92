import { randomInt } from "node:crypto";
import type { ServerContext } from "../server-context.ts";
import { COOP_ROOM_CODE_LENGTH, MAX_ROOMS_PER_ADDRESS, MAX_SHARED_ROOMS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { countFrom, leavesShare } from "./network-share.ts";

/** Without characters that look alike. */
export const CODE_ALPHABET = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

export const generateRoomCode = (length = 6): string =>
  Array.from({ length }, () => CODE_ALPHABET[randomInt(CODE_ALPHABET.length)]).join("");

function uniqueCode(length: number, ...tables: ReadonlyMap<string, unknown>[]): string {
  let code: string;
  do code = generateRoomCode(length);
  while (tables.some((taken) => taken.has(code)));
  return code;
}

export const getUniqueRoomCode = (server: ServerContext, length = 6): string => uniqueCode(length, server.sharedRooms);

export const getUniqueLobbyCode = (server: ServerContext): string =>
  uniqueCode(6, server.sharedRooms, server.brLobbies);

export const getUniqueCoopCode = (server: ServerContext): string => uniqueCode(COOP_ROOM_CODE_LENGTH, server.coopRooms);

/** For this long, the players of a finished duel can see its end or ask for another one, and an idle class keeps its room. */
const REST_MS = 600_000;
/** A host's page enters a new room at once, so a room that is still empty after this time is unused. */
const EMPTY_MS = 60_000;

/** Whether the room can be closed to make place for another one. */
function isAbandoned({ sseClients, now }: ServerContext, room: SharedRoom): boolean {
  const { roomCode, duel, participants, updatedAt } = room;
  if (duel) return duel.finishedAt !== undefined && now() - Date.parse(duel.finishedAt) >= REST_MS;
  const idleMs = now() - Date.parse(updatedAt);
  const streams = sseClients.get(roomCode)?.size ?? 0;
  // One open stream in a room without other participants is a forgotten page, not a class.
  if (streams) return streams === 1 && participants.size <= 1 && idleMs >= REST_MS;
  return idleMs >= (participants.size ? REST_MS : EMPTY_MS);
}

/**
 * Whether one more room may open from this network. Rooms are kept for hours, so many duels, or a user who opens rooms for fun,
 * would leave none for a class. Unused rooms are closed first.
 */
export function makePlace(server: ServerContext, network?: string): boolean {
  const { sharedRooms, sseClients } = server;
  const isFull = () => sharedRooms.size >= MAX_SHARED_ROOMS;
  if (isFull() || countFrom(sharedRooms, network) >= MAX_ROOMS_PER_ADDRESS)
    for (const [code, room] of sharedRooms) {
      if (!isAbandoned(server, room)) continue;
      sharedRooms.delete(code);
      for (const stream of sseClients.get(code) ?? []) stream.end();
    }
  const isUnused = ({ participants }: SharedRoom, code: string) => !participants.size && !sseClients.get(code)?.size;
  return !isFull() && leavesShare(server, sharedRooms, MAX_ROOMS_PER_ADDRESS, network, isUnused);
}
