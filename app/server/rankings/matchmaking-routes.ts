// Entering and leaving the duel queue, and how its players learn about their opponent.
import { validatePlayerName } from "../../rules/player-names.ts";
import { getOrCreateRanking, validateAccount } from "../accounts/accounts.ts";
import { _getAccountToken } from "../accounts/auth-guards.ts";
import { authenticateOrRegisterGamePlayer } from "../accounts/game-registration.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { playsAtAddressOf, requireFreePseudo, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { openEventStream, publishPublicObservers, writeEvent } from "../request/event-streams.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { routes } from "../request/routes.ts";
import { isSafePlayerId, sanitizeEnum, sanitizeText } from "../request/sanitize.ts";
import { ALLOWED_LEVELS } from "../rooms/room-rules.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { MATCHMAKING_STALE_MS } from "../server-limits.ts";
import {
  announceDuel,
  isPlayingDuel,
  type MatchedEvent,
  purgeStaleMatchmaking,
  tryMatchmaking,
} from "./matchmaking.ts";
import { isPendingMatchExpired, removeFromMatchmakingQueue, touchMatchmakingPresence } from "./matchmaking-queue.ts";
import { openPublicObserver } from "./public-observers.ts";
import { getOrCreateDaily, getOrCreateWeekly } from "./rating-tables.ts";

const MAX_QUEUE = 500;

/** `position` starts at 1. It is 0 when the player is not in the queue. */
const placeOf = ({ matchmakingQueue }: ServerContext, playerId: string) => ({
  position: matchmakingQueue.findIndex((entry) => entry.playerId === playerId) + 1,
  queueSize: matchmakingQueue.length,
});

/**
 * A given `type` replaces the one derived from the queue, but the place is sent as it is. For
 * other readers `waiting` can therefore come with position 0.
 */
function newsFor(server: ServerContext, playerId: string, type?: "waiting") {
  const place = placeOf(server, playerId);
  return { ok: true, type: type ?? (place.position ? ("waiting" as const) : ("not_queued" as const)), ...place };
}

/** The message of a duel that the player may still join, as JSON text. */
function pendingMatch(server: ServerContext, playerId: string): string | undefined {
  // The payload is already JSON text. The stream sends it unchanged, while `status` has to parse
  // it first.
  const match = server.pendingMatches.get(playerId);
  return isPendingMatchExpired(server, match) ? undefined : match?.payload;
}

// Entering

/** A client may join the queue again to return to a running duel. */
function rejoinDuel(server: ServerContext, playerId: string): boolean {
  for (const room of server.sharedRooms.values()) {
    if (!isPlayingDuel(room, playerId)) continue;
    const opponentId = room.duel.player1 === playerId ? room.duel.player2 : room.duel.player1;
    const playerName = server.rankings.get(opponentId)?.playerName || "Joueur";
    announceDuel(server, playerId, room, { playerId: opponentId, playerName });
    return true;
  }
  return false;
}

/**
 * Puts a player into the queue, or back into a running duel. Nothing in the queue changes before
 * the name, the account and the device have passed their checks. When one of the three guards
 * fails, the handler ends without a reply of its own.
 */
async function join(exchange: Exchange<"POST /api/matchmaking/join">): Promise<true> {
  const { server, request, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  const playerName = sanitizeText(body.playerName, "Joueur");
  const level = sanitizeEnum(body.level, ALLOWED_LEVELS, "cm1");
  if (!playerId) return refuse(400, "playerId required");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(400, name.error);
  if (!(await authenticateOrRegisterGamePlayer(exchange, playerId))) return true;
  if (!requireFreePseudo(exchange, "pseudo_conflict_matchmaking", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  const { matchmakingQueue } = server;
  // This comes before the queue is touched, so a player in a running duel does not wait for a
  // second one. The reply has position 0, and the duel itself is announced by rejoinDuel.
  if (rejoinDuel(server, playerId)) return reply({ position: 0, queueSize: matchmakingQueue.length });

  // Joining again replaces the old entry, so a player stands in the queue once, at its end. An old
  // match has to go too, or `wait` and `status` would deliver it instead of the next one.
  removeFromMatchmakingQueue(server, playerId);
  server.pendingMatches.delete(playerId);
  // The player's own entry is already gone here. Someone who joins again while 500 are waiting is
  // thus counted against 499 and gets in.
  if (matchmakingQueue.length >= MAX_QUEUE) return refuse(503, "File d'attente pleine. Réessaie plus tard.");
  getOrCreateRanking(server, playerId, playerName, "", "", sanitizeText(body.nationality));
  getOrCreateWeekly(server, playerId, playerName);
  getOrCreateDaily(server, playerId, playerName);
  const now = server.now();
  // Just the number 1 counts. `true`, the text "1" and missing capabilities all give false.
  const supportsFriendlyRematch = (body.capabilities as { friendlyRematch?: unknown } | null)?.friendlyRematch === 1;
  matchmakingQueue.push({ playerId, playerName, level, supportsFriendlyRematch, joinedAt: now, lastSeenAt: now });
  logConnection(exchange, "matchmaking_join", { playerId, playerName, extra: `level=${level}` });
  trackAnalytics(server, "duel", getClientIp(request));
  tryMatchmaking(server);
  // The place is read after the matching. A player whom tryMatchmaking has taken out of the queue
  // gets position 0, and observers are sent no waiting news.
  const place = placeOf(server, playerId);
  if (place.position) {
    const news = JSON.stringify(newsFor(server, playerId));
    publishPublicObservers(server, server.matchmakingObservers, playerId, news);
  }
  return reply(place);
}

// Leaving and waiting

async function cancel(exchange: Exchange<"DELETE /api/matchmaking/cancel/:playerId">, playerId: string): Promise<true> {
  const { server, request, reply, refuse } = exchange;
  // The body is read just when _getAccountToken finds no token.
  let token = _getAccountToken(exchange);
  if (!token) {
    const body = await exchange.readBody();
    if (!body) return true;
    token = sanitizeText(body.accountToken);
  }
  if (!validateAccount(server, playerId, token, request)) {
    logSuspiciousActivity("auth_mismatch_matchmaking_cancel", request, { playerId });
    return refuse(403, "Token invalide");
  }
  removeFromMatchmakingQueue(server, playerId);
  const waiter = server.matchmakingWaiters.get(playerId);
  // The stream leaves the map before it ends. Its close handler in `wait` then no longer finds
  // itself there and does nothing.
  server.matchmakingWaiters.delete(playerId);
  waiter?.end();
  server.pendingMatches.delete(playerId);
  return reply({});
}

/** Whether the reader has proven to be the player. Returns null after a refusal. */
function readerOf({ server, request, optionalPlayer, refuse }: Exchange, playerId: string): boolean | null {
  const isPlayer = optionalPlayer(playerId);
  if (isPlayer === null) return null;
  // Another reader would learn whom the player meets, and where.
  if (!isPlayer && server.activeSessionMap.has(playerId) && !playsAtAddressOf(server, request, playerId)) {
    refuse(403, "Token invalide");
    return null;
  }
  if (!isSafePlayerId(playerId)) {
    refuse(400, "Identifiant invalide");
    return null;
  }
  // Requests of other readers do not clear the queue.
  if (isPlayer) purgeStaleMatchmaking(server);
  return isPlayer;
}

/**
 * Opens a stream that begins with the pending match or the current place. It stays open just for a
 * proven player who is queued and has no match yet; such a player's stream closes after the first
 * message in all other cases. Other readers are handed to openPublicObserver and never enter
 * matchmakingWaiters.
 */
function wait(exchange: Exchange<"GET /api/matchmaking/wait/:playerId">, playerId: string): true {
  const { server, response } = exchange;
  const isPlayer = readerOf(exchange, playerId);
  if (isPlayer === null) return true;
  const { matchmakingWaiters, matchmakingObservers, pendingMatches } = server;
  const match = pendingMatch(server, playerId);
  if (!isPlayer) {
    const message = match ?? JSON.stringify(newsFor(server, playerId, "waiting"));
    return openPublicObserver(server, response, matchmakingObservers, playerId, message, MATCHMAKING_STALE_MS);
  }

  // A player whose stream closes stays in the queue, because the page may go on by polling.
  openEventStream(response, () => {
    // A newer stream may have taken this place, or `cancel` may have removed it. The end of the
    // old stream must not delete the new entry.
    if (matchmakingWaiters.get(playerId) !== response) return;
    matchmakingWaiters.delete(playerId);
    // Being seen at the moment of closing gives the page time to start polling before the entry
    // counts as stale.
    touchMatchmakingPresence(server, playerId);
  });
  writeEvent(response, match ?? JSON.stringify(newsFor(server, playerId)));
  // Without a valid match, whatever is still stored has expired.
  if (!match) pendingMatches.delete(playerId);
  if (match || !placeOf(server, playerId).position) {
    response.end();
    return true;
  }
  const replaced = matchmakingWaiters.get(playerId);
  matchmakingWaiters.set(playerId, response);
  touchMatchmakingPresence(server, playerId);
  // The old stream ends after the new one is in the map. The other way round, its close handler
  // could still find itself there and treat the player as gone.
  replaced?.end();
  return true;
}

/**
 * The polling counterpart of `wait`, with the same checks and the same messages.
 */
function status(exchange: Exchange<"GET /api/matchmaking/status/:playerId">, playerId: string): true {
  const { server, reply } = exchange;
  const isPlayer = readerOf(exchange, playerId);
  if (isPlayer === null) return true;
  // Each poll of the player renews the entry in the queue, as there is no open stream to show that
  // someone is waiting. Polls of other readers do not keep it alive.
  if (isPlayer) touchMatchmakingPresence(server, playerId);
  const match = pendingMatch(server, playerId);
  if (match) return reply(JSON.parse(match) as MatchedEvent);
  // A match that is still stored here is too old to join. Another reader leaves it in place.
  if (isPlayer) server.pendingMatches.delete(playerId);
  return reply(newsFor(server, playerId, isPlayer ? undefined : "waiting"));
}

/**
 * The `:playerId` part of a path reaches the handler as its second argument.
 */
export const matchmakingRoutes = routes({
  "POST /api/matchmaking/join": join,
  "DELETE /api/matchmaking/cancel/:playerId": cancel,
  "GET /api/matchmaking/wait/:playerId": wait,
  "GET /api/matchmaking/status/:playerId": status,
});
