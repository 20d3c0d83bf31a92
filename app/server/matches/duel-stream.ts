/*
 * Opens the live stream of one duel. A request without a credential becomes a public observer and
 * starts with the current duel news; any other must pass the player check first. The room's map
 * from response to player id then links streams to presence: an opened stream reports the player's
 * return, and the close of the player's last one reports a disconnect.
 */
import { requireDuelPlayer } from "../accounts/auth-guards.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { openPublicObserver } from "../rankings/public-observers.ts";
import { cleanupEmptySse } from "../request/event-streams.ts";
import { sanitizeText } from "../request/sanitize.ts";
import { SEES_ALL } from "../rooms/room-access.ts";
import { openRoomStream } from "../rooms/room-stream.ts";
import type { Exchange } from "../server-context.ts";
import type { DuelRoom } from "../state/room-records.ts";
import { duelNews, handleDuelPlayerDisconnect, handleDuelPlayerReturn } from "./duels.ts";

/** The stream of a player shows that the player is present. A stream without a credential only observes. */
export function openDuelStream(exchange: Exchange, room: DuelRoom): true {
  const { server, response, query } = exchange;
  const { roomCode } = room;
  const { duelSsePlayers, duelObservers } = server;
  if (!suppliedCredential(exchange).supplied)
    return openPublicObserver(server, response, duelObservers, roomCode, JSON.stringify(duelNews(server, room)));
  const playerId = sanitizeText(query.get("playerId"));
  if (!requireDuelPlayer(exchange, room, playerId)) return true;

  const players = duelSsePlayers.get(roomCode) ?? new Map();
  const onClose = () => {
    players.delete(response);
    // The map is removed only if it is still the one registered for this room, so a late close
    // cannot drop a newer map.
    if (duelSsePlayers.get(roomCode) === players) cleanupEmptySse(duelSsePlayers, roomCode);
    if (![...players.values()].includes(playerId)) handleDuelPlayerDisconnect(server, room, playerId);
  };
  if (!openRoomStream(exchange, room, SEES_ALL, onClose, (stream) => players.get(stream) === playerId)) return true;
  duelSsePlayers.set(roomCode, players.set(response, playerId));
  handleDuelPlayerReturn(server, room, playerId);
  return true;
}
