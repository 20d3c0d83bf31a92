import { randomInt } from "node:crypto";
import type { ServerContext } from "../server-context.ts";
import { COOP_ROOM_CODE_LENGTH, MAX_ROOMS_PER_ADDRESS, MAX_SHARED_ROOMS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { countFrom, leavesShare } from "./network-share.ts";

/** Without signs that look alike. */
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

/** How long the players of a duel may still look at its end or ask for another, and a class may be away. */
const REST_MS = 600_000;
/** The page of a host enters his room at once. */
const EMPTY_MS = 60_000;

/** Nobody would miss it. */
function isAbandoned({ sseClients, now }: ServerContext, room: SharedRoom): boolean {
  const { roomCode, duel, participants, updatedAt } = room;
  if (duel) return duel.finishedAt !== undefined && now() - Date.parse(duel.finishedAt) >= REST_MS;
  const idleMs = now() - Date.parse(updatedAt);
  const streams = sseClients.get(roomCode)?.size ?? 0;
  // A single screen that nobody has come to is no class.
  if (streams) return streams === 1 && participants.size <= 1 && idleMs >= REST_MS;
  return idleMs >= (participants.size ? REST_MS : EMPTY_MS);
}

/**
 * Whether one more room may open, from this network. Rooms are kept for hours: a busy evening of duels, or somebody who
 * opens rooms for fun, would leave no place for any class. Those that nobody uses go first.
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
