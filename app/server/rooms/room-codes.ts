import { randomInt } from "node:crypto";
import type { ServerContext } from "../server-context.ts";
import { COOP_ROOM_CODE_LENGTH, MAX_SHARED_ROOMS } from "../server-limits.ts";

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

/** How long the players of a duel may still look at its end or ask for another. */
const DUEL_REST_MS = 600_000;

/**
 * Whether one more room may open. Duels are kept for hours like classes, and a busy evening would leave no place for any:
 * those that are over go first.
 */
export function makePlace({ sharedRooms, sseClients, now }: ServerContext): boolean {
  if (sharedRooms.size < MAX_SHARED_ROOMS) return true;
  for (const [code, { duel }] of sharedRooms) {
    if (!duel?.finishedAt || now() - Date.parse(duel.finishedAt) < DUEL_REST_MS) continue;
    sharedRooms.delete(code);
    for (const stream of sseClients.get(code) ?? []) stream.end();
  }
  return sharedRooms.size < MAX_SHARED_ROOMS;
}
