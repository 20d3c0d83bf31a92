// Event streams of each kind of room. The token is part of the address, because `EventSource` sends no headers.
import type { Line } from "../../rules/replies/replies.ts";
import { addressOf, type ValuesOf } from "../../rules/replies/request-address.ts";
import { createEventSource, type RoomEventStream } from "./event-source.ts";
import { accountTokenFor } from "./identity.ts";

const open = <Asked extends Line>(serverUrl: string, line: Asked, values: ValuesOf<Asked>): RoomEventStream =>
  createEventSource(addressOf(serverUrl, line, values));

const asPlayer = (playerId?: string, accountToken?: string) =>
  playerId ? { playerId, accountToken: accountTokenFor(playerId, accountToken) || undefined } : {};

/** Sends "matched", "waiting" or "not_queued": see `MatchmakingNews`. */
export const connectMatchmakingEvents = (
  serverUrl: string,
  playerId: string,
  accountToken?: string,
): RoomEventStream => {
  const token = accountTokenFor(playerId, accountToken) || undefined;
  return open(serverUrl, "GET /api/matchmaking/wait/:playerId", { playerId, accountToken: token });
};

/** Sends "room_update" first, then "duel_progress" and "duel_finished". */
export const connectDuelEvents = (serverUrl: string, code: string, playerId?: string, accountToken?: string) =>
  open(serverUrl, "GET /api/rooms/:code/events", { code, ...asPlayer(playerId, accountToken) });

/** Sends "br_update". */
export const connectBattleRoyaleEvents = (serverUrl: string, id: string, playerId?: string, accountToken?: string) =>
  open(serverUrl, "GET /api/battle-royale/:id/events", { id, ...asPlayer(playerId, accountToken) });

/** Sends "permanent_room_update". */
export const connectPermanentRoomEvents = (serverUrl: string, level: string, playerId: string) =>
  open(serverUrl, "GET /api/permanent-rooms/:level/events", { level, playerId });

/** Sends "coop_snapshot" first, then the events of the fight. */
export const connectCoopEvents = (serverUrl: string, code: string, playerId?: string) =>
  open(serverUrl, "GET /api/coop/events/:code", { code, playerId: playerId || undefined });
