import { randomInt } from "node:crypto";
import type { ServerContext } from "../server-context.ts";
import { COOP_ROOM_CODE_LENGTH } from "../server-limits.ts";

export const CODE_ALPHABET = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

export const generateRoomCode = (length = 6): string =>
  Array.from({ length }, () => CODE_ALPHABET[randomInt(CODE_ALPHABET.length)]).join("");

function uniqueCode(taken: ReadonlyMap<string, unknown>, length: number): string {
  let code: string;
  do code = generateRoomCode(length);
  while (taken.has(code));
  return code;
}

export const getUniqueRoomCode = (server: ServerContext, length = 6): string => uniqueCode(server.sharedRooms, length);

export const getUniqueCoopCode = (server: ServerContext): string => uniqueCode(server.coopRooms, COOP_ROOM_CODE_LENGTH);
