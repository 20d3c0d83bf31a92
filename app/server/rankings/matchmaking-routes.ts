// The ways into the duel queue and out of it, and how its players hear of their opponent.
import type { IncomingMessage, ServerResponse } from "node:http";
import { getOrCreateRanking, validateAccount } from "../accounts/accounts.ts";
import { _getAccountToken, optionalPlayer } from "../accounts/auth-guards.ts";
import { authenticateOrRegisterGamePlayer } from "../accounts/game-registration.ts";
import { validatePlayerName } from "../accounts/player-names.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { checkExclusiveSession, logSuspiciousActivity, requireFreePseudo } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { openEventStream, publishPublicObservers, writeEvent } from "../request/event-streams.ts";
import { readBody } from "../request/request-body.ts";
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import { refuse, sendJson } from "../request/send-json.ts";
import type { RouteFamily, ServerContext } from "../server-context.ts";
import { MATCHMAKING_STALE_MS } from "../server-limits.ts";
import type { DuelRecord, SharedRoom } from "../state/room-records.ts";
import { announceDuel, purgeStaleMatchmaking, tryMatchmaking } from "./matchmaking.ts";
import { isPendingMatchExpired, removeFromMatchmakingQueue, touchMatchmakingPresence } from "./matchmaking-queue.ts";
import { openPublicObserver } from "./public-observers.ts";
import { getOrCreateDaily, getOrCreateWeekly } from "./rating-tables.ts";

const MAX_QUEUE = 500;
const MAX_LEVEL_LENGTH = 40;

/** `position` counts from 1; 0: not in the queue. */
const placeOf = ({ matchmakingQueue }: ServerContext, playerId: string) => ({
  position: matchmakingQueue.findIndex((entry) => entry.playerId === playerId) + 1,
  queueSize: matchmakingQueue.length,
});

function newsFor(server: ServerContext, playerId: string, type?: "waiting"): object {
  const place = placeOf(server, playerId);
  return { ok: true, type: type ?? (place.position ? "waiting" : "not_queued"), ...place };
}

/** The message of a duel that the player may still join, as JSON text. */
function pendingMatch(server: ServerContext, playerId: string): string | undefined {
  const match = server.pendingMatches.get(playerId);
  return isPendingMatchExpired(server, match) ? undefined : match?.payload;
}

// Entering

const isPlaying = (room: SharedRoom, playerId: string): room is SharedRoom & { duel: DuelRecord } =>
  room.mode === "duel" &&
  room.duel?.status === "active" &&
  (room.duel.player1 === playerId || room.duel.player2 === playerId);

/** An older client joins again while it reconnects to a duel under way. */
function rejoinDuel(server: ServerContext, playerId: string): boolean {
  for (const room of server.sharedRooms.values()) {
    if (!isPlaying(room, playerId)) continue;
    const opponentId = room.duel.player1 === playerId ? room.duel.player2 : room.duel.player1;
    const playerName = server.rankings.get(opponentId)?.playerName || "Joueur";
    announceDuel(server, playerId, room, { playerId: opponentId, playerName });
    return true;
  }
  return false;
}

async function join(server: ServerContext, request: IncomingMessage, response: ServerResponse, url: URL) {
  const body = await readBody(server, request, response);
  if (!body) return true;
  const playerId = sanitizeText(body.playerId);
  const playerName = sanitizeText(body.playerName, "Joueur");
  const level = sanitizeText(body.level, "cm1").slice(0, MAX_LEVEL_LENGTH);
  if (!playerId) return refuse(response, 400, "playerId required");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(response, 400, name.error);
  if (!(await authenticateOrRegisterGamePlayer(server, request, response, url, playerId, body))) return true;
  if (!requireFreePseudo(server, request, response, "pseudo_conflict_matchmaking", { playerId, playerName }))
    return true;
  const session = checkExclusiveSession(server, playerId, body.deviceId, request);
  if (!session.ok) return refuse(response, session.status, session.error);
  const { matchmakingQueue } = server;
  if (rejoinDuel(server, playerId))
    return sendJson(response, 200, { ok: true, position: 0, queueSize: matchmakingQueue.length });

  removeFromMatchmakingQueue(server, playerId);
  if (matchmakingQueue.length >= MAX_QUEUE) return refuse(response, 503, "File d'attente pleine. Réessaie plus tard.");
  getOrCreateRanking(server, playerId, playerName, "", "", sanitizeText(body.nationality));
  getOrCreateWeekly(server, playerId, playerName);
  getOrCreateDaily(server, playerId, playerName);
  const now = server.now();
  const supportsFriendlyRematch = (body.capabilities as { friendlyRematch?: unknown } | null)?.friendlyRematch === 1;
  matchmakingQueue.push({ playerId, playerName, level, supportsFriendlyRematch, joinedAt: now, lastSeenAt: now });
  logConnection(server, "matchmaking_join", request, { playerId, playerName, extra: `level=${level}` });
  trackAnalytics(server, "duel", getClientIp(request));
  tryMatchmaking(server);
  const place = placeOf(server, playerId);
  if (place.position) {
    const news = JSON.stringify(newsFor(server, playerId));
    publishPublicObservers(server, server.matchmakingObservers, playerId, news);
  }
  return sendJson(response, 200, { ok: true, ...place });
}

// Leaving and waiting

type PlayerRoute = (
  server: ServerContext,
  request: IncomingMessage,
  response: ServerResponse,
  url: URL,
  playerId: string,
) => Promise<true> | true;

const cancel: PlayerRoute = async (server, request, response, url, playerId) => {
  let token = _getAccountToken(request, url);
  if (!token) {
    const body = await readBody(server, request, response);
    if (!body) return true;
    token = sanitizeText(body.accountToken);
  }
  if (!validateAccount(server, playerId, token, request)) {
    logSuspiciousActivity("auth_mismatch_matchmaking_cancel", request, { playerId });
    return refuse(response, 403, "Token invalide");
  }
  removeFromMatchmakingQueue(server, playerId);
  const waiter = server.matchmakingWaiters.get(playerId);
  server.matchmakingWaiters.delete(playerId);
  waiter?.end();
  server.pendingMatches.delete(playerId);
  return sendJson(response, 200, { ok: true });
};

/** Whether the reader has proven to be the player; null after a refusal. */
function readerOf(...[server, request, response, url, playerId]: Parameters<PlayerRoute>): boolean | null {
  const isPlayer = optionalPlayer(server, request, response, url, playerId);
  if (isPlayer === null) return null;
  if (!isSafePlayerId(playerId)) {
    refuse(response, 400, "Identifiant invalide");
    return null;
  }
  if (isPlayer) purgeStaleMatchmaking(server);
  return isPlayer;
}

const wait: PlayerRoute = (...args) => {
  const [server, , response, , playerId] = args;
  const isPlayer = readerOf(...args);
  if (isPlayer === null) return true;
  const { matchmakingWaiters, matchmakingObservers, pendingMatches } = server;
  const match = pendingMatch(server, playerId);
  if (!isPlayer) {
    const message = match ?? JSON.stringify(newsFor(server, playerId, "waiting"));
    return openPublicObserver(server, response, matchmakingObservers, playerId, message, MATCHMAKING_STALE_MS);
  }

  // A player whose stream closes stays in the queue: he may go on by asking.
  openEventStream(response, () => {
    if (matchmakingWaiters.get(playerId) !== response) return;
    matchmakingWaiters.delete(playerId);
    touchMatchmakingPresence(server, playerId);
  });
  writeEvent(response, match ?? JSON.stringify(newsFor(server, playerId)));
  if (!match) pendingMatches.delete(playerId);
  if (match || !placeOf(server, playerId).position) {
    response.end();
    return true;
  }
  const replaced = matchmakingWaiters.get(playerId);
  matchmakingWaiters.set(playerId, response);
  touchMatchmakingPresence(server, playerId);
  replaced?.end();
  return true;
};

const status: PlayerRoute = (...args) => {
  const [server, , response, , playerId] = args;
  const isPlayer = readerOf(...args);
  if (isPlayer === null) return true;
  if (isPlayer) touchMatchmakingPresence(server, playerId);
  const match = pendingMatch(server, playerId);
  if (match) return sendJson(response, 200, JSON.parse(match));
  if (isPlayer) server.pendingMatches.delete(playerId);
  return sendJson(response, 200, newsFor(server, playerId, isPlayer ? undefined : "waiting"));
};

const PLAYER_ROUTES = new Map<string, PlayerRoute>([
  ["DELETE cancel", cancel],
  ["GET wait", wait],
  ["GET status", status],
]);

export const matchmakingRoutes: RouteFamily = (server) => async (request, response, url) => {
  if (request.method === "POST" && url.pathname === "/api/matchmaking/join")
    return join(server, request, response, url);
  const [, action, playerId] = /^\/api\/matchmaking\/(\w+)\/([^/]*)$/.exec(url.pathname) ?? [];
  const route = PLAYER_ROUTES.get(`${request.method} ${action}`);
  return route ? route(server, request, response, url, decodeURIComponent(playerId!)) : false;
};
