// Checks who may read and change a room. The host has the room's key. A member has a token made by the member's device, and the
// room keeps its hash. A duel belongs to the accounts of its two players.
import type { Line } from "../../rules/replies/replies.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { requireDuelPlayer } from "../accounts/auth-guards.ts";
import { countForSender } from "../request/request-rates.ts";
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { RoomReader, SharedRoom } from "../state/room-records.ts";
import { HASH_LABELS, hashToken, safeTokenCompare } from "../state/server-secret.ts";

const MEMBER_TOKEN = /^[0-9a-f]{48}$/i;

/** A reader who sees the whole room: its host, and everybody who may read a duel. */
export const SEES_ALL: RoomReader = { teacher: true };

export const findRoom = ({ sharedRooms }: ServerContext, code: string): SharedRoom | undefined =>
  sharedRooms.get(sanitizeText(code).toUpperCase());

/** Most routes of a room reply with the room. */
export type RoomRoute<Asked extends Line | object = RoomView> = (exchange: Exchange<Asked>, room: SharedRoom) => true;

export const inRoom =
  <Asked extends Line | object = RoomView>(route: RoomRoute<Asked>) =>
  (exchange: Exchange<Asked>, code: string): true => {
    const room = findRoom(exchange.server, code);
    if (!room) return exchange.refuse(404, "Room not found or expired");
    return room.endedAt ? refuseEnded(exchange) : route(exchange, room);
  };

export const refuseEnded = ({ refuse }: Exchange): true =>
  refuse(410, "La séance est terminée. Entre le code de la prochaine.", "lesson_over");

export const isMemberToken = (token: string): boolean => MEMBER_TOKEN.test(token);

export const memberHash = (server: ServerContext, { roomCode }: SharedRoom, playerId: string, token: string): string =>
  hashToken(server, [HASH_LABELS.classroomAccess, roomCode, playerId, token].join(":"));

const sentKey = ({ request }: Exchange): string => sanitizeText(request.headers["x-room-admin-key"]);

/** Accepts the key from the header or the body. */
export function holdsAdminKey(exchange: Exchange, { adminKey }: SharedRoom): boolean {
  const key = sentKey(exchange) || sanitizeText(exchange.body.adminKey);
  return key !== "" && safeTokenCompare(key, adminKey);
}

/** Accepts the key from the header only. Returns false after a refusal. */
export function requireAdmin(exchange: Exchange, { adminKey }: SharedRoom): boolean {
  const key = sentKey(exchange);
  return (key !== "" && safeTokenCompare(key, adminKey)) || !exchange.refuse(403, "Admin key required");
}

/** A request with a key is checked as the host's, whatever else it contains. */
export function roomReader(exchange: Exchange, room: SharedRoom): RoomReader | undefined {
  const { server, request, body, query } = exchange;
  const key = sentKey(exchange) || sanitizeText(body.adminKey) || sanitizeText(query.get("adminKey"));
  if (key) {
    if (!safeTokenCompare(key, room.adminKey)) return;
    countForSender(server, request, `host ${room.roomCode}`);
    return SEES_ALL;
  }
  const playerId = sanitizeText(body.playerId) || sanitizeText(query.get("playerId"));
  const token =
    sanitizeText(body.roomAccessToken) ||
    sanitizeText(query.get("roomAccessToken")) ||
    (/^Bearer (.*)$/i.exec(request.headers.authorization ?? "")?.[1] ?? "").trim();
  if (!isSafePlayerId(playerId) || !isMemberToken(token)) return;
  const reader: RoomReader = { teacher: false, playerId, tokenHash: memberHash(server, room, playerId, token) };
  if (!isStillReader(room, reader)) return;
  countForSender(server, request, `member ${room.roomCode} ${playerId}`);
  return reader;
}

/** The membership may have ended since the stream was opened. */
export const isStillReader = ({ memberAccess }: SharedRoom, reader: RoomReader): boolean =>
  reader.teacher || safeTokenCompare(memberAccess.get(reader.playerId), reader.tokenHash);

/** Returns undefined after a refusal. */
export function requireRoomReader(exchange: Exchange, room: SharedRoom): RoomReader | undefined {
  const reader = roomReader(exchange, room);
  if (!reader)
    exchange.refuse(403, "Rejoignez cette salle avec son code et une application à jour.", "room_auth_required");
  return reader;
}

/**
 * Checks that the sender may act for the player: members for themselves, the host for everybody. Returns undefined after a
 * refusal.
 */
export function requireActor(exchange: Exchange, room: SharedRoom, playerId: string): RoomReader | undefined {
  if (room.mode !== "duel") return requireRoomReader(exchange, room);
  return requireDuelPlayer(exchange, room, playerId) ? SEES_ALL : undefined;
}

/** Checks that the sender may read the room. Returns undefined after a refusal. */
export const requireOnlooker = (exchange: Exchange, room: SharedRoom): RoomReader | undefined =>
  room.mode === "duel" ? SEES_ALL : requireRoomReader(exchange, room);
