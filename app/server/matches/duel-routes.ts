// The requests of players during a duel, and the views of it.
import type { Line } from "../../rules/replies/replies.ts";
import { requireDuelPlayer } from "../accounts/auth-guards.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { bestWithin } from "../rankings/best-scores.ts";
import { requireFairScore, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { routes } from "../request/routes.ts";
import { sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { findRoom } from "../rooms/room-access.ts";
import { percentOf, publicDuel } from "../rooms/room-rules.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { DuelRoom } from "../state/room-records.ts";
import {
  abandonedBy,
  broadcastDuel,
  duelNews,
  handleDuelPlayerDisconnect,
  handleDuelPlayerReturn,
  isDuelRoom,
  progressNews,
  recordResult,
  START_DELAY_MS,
} from "./duels.ts";

/**
 * Stands in when a page does not send its total.
 */
const USUAL_QUESTIONS = 20;

/**
 * Finds the room before the route runs, so the routes can rely on `room.duel`. An unknown code and
 * a room of another kind get the same 404.
 */
export const inDuel =
  <Asked extends Line>(route: (exchange: Exchange<Asked>, room: DuelRoom) => true) =>
  (exchange: Exchange<Asked>, code: string): true => {
    const room = findRoom(exchange.server, code);
    return isDuelRoom(room) ? route(exchange, room) : exchange.refuse(404, "Duel not found");
  };

/**
 * Negative before the start: two seconds ahead of `startsAt` gives -2000.
 */
const sinceStart = ({ now }: ServerContext, { duel }: DuelRoom): number => now() - Date.parse(duel.startsAt);

/** A page whose clock is fast starts the game up to `START_DELAY_MS` too early. */
const bestNow = (server: ServerContext, room: DuelRoom): number =>
  bestWithin(sinceStart(server, room) + START_DELAY_MS);

/**
 * Without a credential the request changes nothing and returns the current progress. Otherwise the
 * entry is stored first, so that the news built afterwards already contains it for the broadcast
 * and the reply.
 */
const progress = inDuel<"POST /api/rooms/:code/duel-progress">((exchange, room) => {
  const { server, body, reply } = exchange;
  const { roomCode } = room;
  const known = server.duelProgress.get(roomCode) ?? new Map();
  if (!suppliedCredential(exchange).supplied) return reply({ ignored: true, progress: Object.fromEntries(known) });
  const playerId = sanitizeText(body.playerId);
  if (!requireDuelPlayer(exchange, room, playerId)) return true;
  // A score above the possible best is cut down here, whereas `finish` passes the raw score to
  // `requireFairScore`.
  known.set(playerId, {
    score: Math.min(sanitizeNumber(body.score), bestNow(server, room)),
    question: sanitizeNumber(body.question),
    total: sanitizeNumber(body.total, USUAL_QUESTIONS),
  });
  // Needed for the first report of a room, when `known` is a new Map that the server does not hold
  // yet.
  server.duelProgress.set(roomCode, known);
  handleDuelPlayerReturn(server, room, playerId);
  const news = progressNews(server, room);
  broadcastDuel(server, roomCode, news);
  return reply({ progress: news.progress });
});

const poll = inDuel<"GET /api/rooms/:code/events/poll">((exchange, room) => {
  const { server, query, reply } = exchange;
  // Without a credential anyone with the code gets the news as a spectator. With one, the poll
  // also counts as the player's return, so it must belong to a player of this duel.
  if (suppliedCredential(exchange).supplied) {
    const playerId = sanitizeText(query.get("playerId"));
    if (!requireDuelPlayer(exchange, room, playerId)) return true;
    handleDuelPlayerReturn(server, room, playerId);
  }
  return reply(duelNews(server, room));
});

const finish = inDuel<"POST /api/rooms/:code/duel-finish">((exchange, room) => {
  const { server, request, body, reply, refuse } = exchange;
  const { duel } = room;
  const playerId = sanitizeText(body.playerId);
  if (!requireDuelPlayer(exchange, room, playerId)) return true;
  // A repeated finish gets the final state and is not recorded again. This comes before the other
  // checks, so a late retry does not fail on them.
  if (duel.status === "finished") return reply({ duel: publicDuel(duel) });
  // The tolerance for fast clocks applies only to the best score: a result that arrives before
  // `startsAt` is refused and logged.
  if (sinceStart(server, room) < 0) {
    logSuspiciousActivity("duel_not_started", request, { playerId });
    return refuse(409, "Duel not started");
  }
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  if (!requireFairScore(exchange, playerId, score, bestNow(server, room))) return true;
  recordResult(server, room, { playerId, score, accuracy: percentOf(body.accuracy) });
  trackAnalytics(server, "game", getClientIp(request));
  // `rankings` is written when the duel is settled; until then the page gets null.
  return reply({ duel: publicDuel(duel), rankings: duel.rankings ?? null });
});

const abandon = inDuel<"POST /api/rooms/:code/duel-abandon">((exchange, room) => {
  const { server, body, reply } = exchange;
  const { duel } = room;
  if (!suppliedCredential(exchange).supplied) return reply({ ignored: true });
  const playerId = sanitizeText(body.playerId);
  if (!requireDuelPlayer(exchange, room, playerId)) return true;
  // Once the duel is over, closing the page can no longer change its outcome.
  if (duel.status === "finished") return reply({ duel: publicDuel(duel) });
  // A page that is being closed may only be reloading.
  if (body.mayReturn === true) {
    // Treated like a lost connection: no result is recorded here, and a later poll or progress
    // report marks the player as back.
    handleDuelPlayerDisconnect(server, room, playerId);
    return reply({});
  }
  // A player who already has a result keeps it. For example, someone who finished with 80 points
  // and then leaves still counts with 80; only a player without a result is recorded as having
  // given up.
  recordResult(server, room, duel.results?.[playerId] ?? abandonedBy(playerId));
  return reply({});
});

export const duelRoutes = routes({
  "POST /api/rooms/:code/duel-progress": progress,
  "GET /api/rooms/:code/events/poll": poll,
  "POST /api/rooms/:code/duel-finish": finish,
  "POST /api/rooms/:code/duel-abandon": abandon,
});
