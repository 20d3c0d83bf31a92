// The live news of each kind of room. Their tokens stand in the addresses: a browser's stream sends no headers.
import { normalizeHostUrl } from "../../core/sharing/host-url.ts";
import { createEventSource, type RoomEventStream } from "./event-source.ts";
import { path, tokenOf, withQuery } from "./room-request.ts";

const open = (serverUrl: string, path: string): RoomEventStream =>
  createEventSource(normalizeHostUrl(serverUrl) + path);

const asPlayer = (playerId?: string, accountToken?: string) =>
  playerId ? { playerId, accountToken: tokenOf({ playerId, accountToken }) || undefined } : {};

/** "matched", "waiting" or "not_queued": see `MatchmakingNews`. */
export const connectMatchmakingEvents = (
  serverUrl: string,
  playerId: string,
  accountToken?: string,
): RoomEventStream => {
  const token = tokenOf({ playerId, accountToken }) || undefined;
  return open(serverUrl, withQuery(path`/api/matchmaking/wait/${playerId}`, { accountToken: token }));
};

/** "room_update" first, then "duel_progress" and "duel_finished". */
export const connectDuelEvents = (serverUrl: string, roomCode: string, playerId?: string, accountToken?: string) =>
  open(serverUrl, withQuery(path`/api/rooms/${roomCode}/events`, asPlayer(playerId, accountToken)));

/** "br_update" */
export const connectBattleRoyaleEvents = (
  serverUrl: string,
  lobbyId: string,
  playerId?: string,
  accountToken?: string,
) => open(serverUrl, withQuery(path`/api/battle-royale/${lobbyId}/events`, asPlayer(playerId, accountToken)));

/** "permanent_room_update" */
export const connectPermanentRoomEvents = (serverUrl: string, level: string) =>
  open(serverUrl, path`/api/permanent-rooms/${level}/events`);

/** "coop_snapshot" first, then what happens. */
export const connectCoopEvents = (serverUrl: string, code: string, playerId?: string) =>
  open(serverUrl, withQuery(path`/api/coop/events/${code}`, { playerId: playerId || undefined }));
