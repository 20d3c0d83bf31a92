/*
 * Answers the HTTP requests about rooms that are looked up by level: the list, joining, submitting
 * a score, leaving and following a live event stream. Routes with a level in the path pass through
 * one lookup, and those that change a room for a player also demand a valid account token. A
 * change goes into the shared room record first and is then broadcast to the followers. Presence
 * depends on the streams: closing a player's last one starts a grace time, a new one ends it, and
 * polling the list restarts it for a player without a stream.
 */
import { validatePlayerName } from "../../rules/player-names.ts";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import type { Line } from "../../rules/replies/replies.ts";
import { validateAccount } from "../accounts/accounts.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { requireFairScore, requireFreePseudo, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { cleanupEmptySse, hasShareOf, openEventStream, writeLatest } from "../request/event-streams.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { percentOf } from "../rooms/room-rules.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { MAX_SALON_STREAMS_PER_ADDRESS, MAX_STREAMS_PER_SALON } from "../server-limits.ts";
import type { PermanentRoom } from "../state/room-records.ts";
import { createSalonNews, readerOf, sanitizePermanentRoom } from "./permanent-room-view.ts";
import {
  awaitPlayer,
  bestScoreIn,
  broadcastPermanentRoom,
  endWhenAllHavePlayed,
  rankResults,
} from "./permanent-rooms.ts";
import { endSilence, isSilent } from "./presence.ts";

/**
 * Turns a route that needs a room into one that takes the level from the path. An unknown level
 * gets a 404 here, so the routes below can rely on an existing room. They return `true` after a
 * refusal as well, because it only means that the request has been answered.
 */
const inLevel =
  <Asked extends Line>(route: (exchange: Exchange<Asked>, room: PermanentRoom) => true) =>
  (exchange: Exchange<Asked>, level: string): true => {
    const room = exchange.server.permanentRooms.get(level);
    return room ? route(exchange, room) : exchange.refuse(404, "Room not found");
  };

/**
 * The view is built for the player who asks, so two players can get different replies about the
 * same room.
 */
const replyWithRoom = (exchange: Exchange<{ room: LevelRoom }>, room: PermanentRoom): true =>
  exchange.reply({ room: sanitizePermanentRoom(room, readerOf(exchange)) });

/** The proven player; nothing after a refusal. */
function provenPlayer({ server, request, body, refuse }: Exchange): string | undefined {
  // A missing id gives 400 before the token is looked at, and a wrong token gives 403. In both
  // cases the response has already been sent, so callers must stop at `undefined` and return
  // `true`.
  const playerId = sanitizeText(body.playerId);
  if (!playerId) refuse(400, "playerId required");
  else if (!validateAccount(server, playerId, sanitizeText(body.accountToken), request)) refuse(403, "Token invalide");
  else return playerId;
  return;
}

function removePlayer(server: ServerContext, room: PermanentRoom, playerId: string): void {
  // A player who is not in the room causes no broadcast. This lets `join` call the method for the
  // other rooms without checking them first.
  if (!room.players.delete(playerId)) return;
  // Cancels a running grace timer, which would otherwise fire later for a player who has already
  // left.
  endSilence(room, playerId);
  broadcastPermanentRoom(server, room);
  // The player who left may have been the last one the round was waiting for.
  endWhenAllHavePlayed(server, room);
}

const join = inLevel<"POST /api/permanent-rooms/:level/join">((exchange, room) => {
  const { server, body, refuse } = exchange;
  if (room.phase !== "joining") return refuse(400, "La manche a déjà commencé, attendez la prochaine");
  const playerId = provenPlayer(exchange);
  if (playerId === undefined) return true;
  const playerName = sanitizeText(body.playerName, "Joueur");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(400, name.error);
  // These guards send their own refusal. They run before the player is taken out of other rooms,
  // so a refused join leaves him where he was.
  if (!requireFreePseudo(exchange, "pseudo_conflict_permanent_join", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  // A player can only be in one permanent room at a time, because the others would wait.
  for (const other of server.permanentRooms.values()) if (other !== room) removePlayer(server, other, playerId);
  // A second join with the same id replaces the entry, with a new name and time, and does not add
  // another player.
  room.players.set(playerId, { playerId, playerName, joinedAt: dateNow(server) });
  broadcastPermanentRoom(server, room);
  return replyWithRoom(exchange, room);
});

const submit = inLevel<"POST /api/permanent-rooms/:level/submit">((exchange, room) => {
  const { server, request, body, refuse } = exchange;
  // Scores are accepted in the other phases, including "results", where a late one still enters
  // the ranking.
  if (room.phase === "joining") return refuse(400, "No active round");
  const playerId = provenPlayer(exchange);
  if (playerId === undefined) return true;
  // A repeated submission gets the room as a normal reply, but the first score stays. A client can
  // therefore send again after a lost response.
  if (room.submittedPlayerIds.includes(playerId)) return replyWithRoom(exchange, room);
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  if (!requireFairScore(exchange, playerId, score, bestScoreIn(server, room))) return true;
  // The name that was checked when the player joined, not the one in this request.
  const playerName = room.players.get(playerId)?.playerName || server.rankings.peek(playerId)?.playerName || "Joueur";
  // This list is what the check for repeated submissions reads. Nothing between that check and
  // this line waits, so two requests of one player cannot both pass.
  room.submittedPlayerIds.push(playerId);
  room.results.set(playerId, { playerId, playerName, score, accuracy: percentOf(body.accuracy) });
  // In the results phase the ranking already exists, so it is computed again to include the late
  // score. This must come before the broadcast, which would otherwise send the old ranking.
  if (room.phase === "results" && room.lastResults) room.lastResults.players = rankResults(room);
  broadcastPermanentRoom(server, room);
  endWhenAllHavePlayed(server, room);
  trackAnalytics(server, "game", getClientIp(request));
  return replyWithRoom(exchange, room);
});

const leave = inLevel<"POST /api/permanent-rooms/:level/leave">((exchange, room) => {
  const playerId = provenPlayer(exchange);
  if (playerId === undefined) return true;
  // Leaving a room in which the player is not present changes nothing and still succeeds.
  removePlayer(exchange.server, room, playerId);
  return exchange.reply({});
});

const follow = inLevel<"GET /api/permanent-rooms/:level/events">((exchange, room) => {
  const { server, response, refuse } = exchange;
  const { permanentRoomSseClients } = server;
  const { level } = room;
  // A new map is stored only after the limits have been checked, so a refused request leaves no
  // empty entry for the level.
  const streams = permanentRoomSseClients.get(level) ?? new Map();
  // Two limits apply: the number of streams in the room, and the share of them that one address
  // may hold.
  if (streams.size >= MAX_STREAMS_PER_SALON || hasShareOf(streams.keys(), response, MAX_SALON_STREAMS_PER_ADDRESS))
    return refuse(429, "Trop de connexions sur ce salon");
  const reader = readerOf(exchange);
  permanentRoomSseClients.set(level, streams.set(response, reader));
  openEventStream(response, () => {
    streams.delete(response);
    // After a cleanup, a new follower may have created another map for this level. The late
    // closing of an old stream must not touch that one.
    if (permanentRoomSseClients.get(level) === streams) cleanupEmptySse(permanentRoomSseClients, level);
    // A player can have several streams, for example two open tabs. Closing one leaves his id
    // among the values, so the grace time starts only with the last.
    if (![...streams.values()].includes(reader)) awaitPlayer(server, room, reader);
  });
  // The new stream proves that the player is back. He then gets the current state at once and need
  // not wait for the next broadcast.
  endSilence(room, reader);
  writeLatest(response, createSalonNews(room)(reader));
  return true;
});

export const permanentRoutes = routes({
  "GET /api/permanent-rooms/list": (exchange) => {
    const { server, reply } = exchange;
    const reader = readerOf(exchange);
    // Without a lasting stream each poll restarts the grace time of the player.
    for (const room of server.permanentRooms.values()) if (isSilent(room, reader)) awaitPlayer(server, room, reader);
    return reply({ rooms: Array.from(server.permanentRooms.values(), (room) => sanitizePermanentRoom(room, reader)) });
  },
  "POST /api/permanent-rooms/:level/join": join,
  "POST /api/permanent-rooms/:level/submit": submit,
  "POST /api/permanent-rooms/:level/leave": leave,
  "GET /api/permanent-rooms/:level/events": follow,
});
