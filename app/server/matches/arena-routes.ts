/*
 * Answers the requests of arena players and spectators. Each handler cleans the input, runs its
 * guards and only then changes the lobby, mostly through the functions of `arena.ts`, which also
 * inform the open streams. A guard that fails has already sent the refusal, so the handler just
 * returns true. Lobbies live in `server.brLobbies` under their code, and replies show the reader's
 * own id but aliases for the others. After an `await` a lobby may have changed or gone, so it has
 * to be checked again.
 */
import { validatePlayerName } from "../../rules/player-names.ts";
import type { Line } from "../../rules/replies/replies.ts";
import { getOrCreateRanking, validateAccount } from "../accounts/accounts.ts";
import { requireBrPlayer } from "../accounts/auth-guards.ts";
import { authenticateOrRegisterGamePlayer } from "../accounts/game-registration.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { bestWithin } from "../rankings/best-scores.ts";
import { ELO_DEFAULT } from "../rankings/elo.ts";
import { openPublicObserver } from "../rankings/public-observers.ts";
import { requireFairScore, requireFreePseudo, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { cleanupEmptySse, keepFew, openEventStream, writeEvent } from "../request/event-streams.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { routes } from "../request/routes.ts";
import { sanitizeEnum, sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { leavesShare, noteLook } from "../rooms/network-share.ts";
import { getUniqueLobbyCode } from "../rooms/room-codes.ts";
import { ALLOWED_LEVELS, ALLOWED_OPERATIONS, percentOf } from "../rooms/room-rules.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { MAX_ROOMS_PER_ADDRESS, MAX_SSE_CLIENTS_PER_LOBBY } from "../server-limits.ts";
import type { BrLobby } from "../state/room-records.ts";
import {
  brAwaitReturn,
  brCheckRoundComplete,
  brHandlePlayerDisconnect,
  brHearPlayer,
  broadcastBrLobby,
  brStartNextRound,
  dropLost,
  lobbyNews,
  makeArenaPlace,
  observerNews,
  recordBrResult,
  roundAge,
  sanitizeBrLobby,
} from "./arena.ts";
import { isLost, isSilent } from "./presence.ts";

const MAX_PLAYERS = 32;
const MIN_PLAYERS = 3;

/**
 * Codes are stored in capitals, so a code typed in small letters is found too.
 */
const findLobby = ({ server }: Exchange, id: string) => server.brLobbies.get(sanitizeText(id).toUpperCase());

/** The view for the player who sent the request. */
const withLobby = ({ body }: Exchange, lobby: BrLobby) => ({
  lobby: sanitizeBrLobby(lobby, (playerId) => playerId === sanitizeText(body.playerId)),
});

/** Also stores the name in the player's account. */
function playerOf({ server }: Exchange, playerId: string, playerName: string) {
  // A rating of 0 is replaced by the default as well, not only a missing one.
  const { elo } = getOrCreateRanking(server, playerId, playerName);
  return { playerId, playerName, elo: elo || ELO_DEFAULT };
}

/** A player can only be in one arena at a time. */
function leaveOthers(server: ServerContext, playerId: string): void {
  // Goes through all arenas, since those without this player are left unchanged. A waiting arena
  // may be deleted on the way, which a Map allows while its keys are being read.
  for (const id of server.brLobbies.keys()) brHandlePlayerDisconnect(server, id, playerId);
}

async function create(exchange: Exchange<"POST /api/battle-royale/create">): Promise<true> {
  const { server, request, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  const playerName = sanitizeText(body.playerName, "Joueur");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(400, name.error);
  if (!(await authenticateOrRegisterGamePlayer(exchange, playerId))) return true;
  if (!requireFreePseudo(exchange, "pseudo_conflict_br_create", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  // Comes after the guards, so a refused request costs nobody a place, and before the limits are
  // checked, because an arena that loses its last player is deleted and makes room.
  leaveOthers(server, playerId);
  const network = networkKey(getClientIp(request));
  // An arena counts as unused when no game is running in it and no player has a stream open.
  const isUnused = ({ status }: BrLobby, id: string) => status !== "playing" && !server.brSseClients.get(id)?.size;
  if (!makeArenaPlace(server) || !leavesShare(server, server.brLobbies, MAX_ROOMS_PER_ADDRESS, network, isUnused))
    return refuse(503, "Trop de lobbies en cours. Réessaie dans quelques minutes.");
  // Without `supportsAuthenticatedStart` the client cannot start the game itself, so the arena
  // begins on its own with the third player. Unknown levels and operations fall back to "cm1" and
  // "melange".
  const lobby: BrLobby = {
    id: getUniqueLobbyCode(server),
    _openedFrom: network,
    host: playerId,
    status: "waiting",
    visibility: body.visibility === "private" ? "private" : "public",
    startMode: body.supportsAuthenticatedStart === true ? "manual" : "automatic",
    players: [playerOf(exchange, playerId, playerName)],
    eliminatedIds: [],
    roundNum: 0,
    currentRound: null,
    level: sanitizeEnum(body.level, ALLOWED_LEVELS, "cm1"),
    operation: sanitizeEnum(body.operation, ALLOWED_OPERATIONS, "melange"),
    createdAt: dateNow(server),
  };
  server.brLobbies.set(lobby.id, lobby);
  return reply(withLobby(exchange, lobby));
}

async function join(exchange: Exchange<"POST /api/battle-royale/:id/join">, id: string): Promise<true> {
  const { server, body, reply, refuse } = exchange;
  const lobby = findLobby(exchange, id);
  /** Checked again after each wait, because meanwhile others may have started or left the arena. */
  const isOpen = () => {
    // `refuse` returns true, so its negation makes `isOpen` false once the refusal is sent.
    // Comparing the object, and not just the code, also notices a lobby that was deleted and whose
    // code was given to another one.
    if (!lobby || server.brLobbies.get(lobby.id) !== lobby) return !refuse(404, "Lobby not found");
    return lobby.status === "waiting" || !refuse(400, "Lobby already started");
  };
  // `isOpen` has already refused a missing lobby. The second condition only tells the type checker
  // so.
  if (!isOpen() || !lobby) return true;
  const playerId = sanitizeText(body.playerId);
  const playerName = sanitizeText(body.playerName, "Joueur");
  const name = validatePlayerName(playerName);
  if (!name.ok) return refuse(400, name.error);
  if (!(await authenticateOrRegisterGamePlayer(exchange, playerId)) || !isOpen()) return true;
  // Joining twice is no error. This has to come before the limit, or a player of a full arena
  // would be refused, and before `leaveOthers`, which would remove the player from this very
  // lobby.
  if (lobby.players.some((player) => player.playerId === playerId)) return reply(withLobby(exchange, lobby));
  if (lobby.players.length >= MAX_PLAYERS) return refuse(400, "Arène pleine (32 joueurs max)");
  if (!requireFreePseudo(exchange, "pseudo_conflict_br_join", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  leaveOthers(server, playerId);
  lobby.players.push(playerOf(exchange, playerId, playerName));
  // The newcomer is present, so lost players can now be removed. This must happen before the
  // players are counted: with one lost and two present players the game does not start yet.
  dropLost(server, lobby);
  if (lobby.startMode === "automatic" && lobby.players.length >= MIN_PLAYERS) brStartNextRound(server, lobby);
  else broadcastBrLobby(server, lobby.id);
  return reply(withLobby(exchange, lobby));
}

/**
 * Turns a handler that needs a lobby into a route that gets a code, and answers 404 when there is
 * no such lobby.
 */
const inLobby =
  <Asked extends Line>(route: (exchange: Exchange<Asked>, lobby: BrLobby) => true) =>
  (exchange: Exchange<Asked>, id: string): true => {
    const lobby = findLobby(exchange, id);
    return lobby ? route(exchange, lobby) : exchange.refuse(404, "Lobby not found");
  };

const start = inLobby<"POST /api/battle-royale/:id/start">((exchange, lobby) => {
  const { server, body, reply, refuse } = exchange;
  // A start without a credential is not an error: the reply shows the unchanged lobby and marks
  // the request as ignored.
  if (!suppliedCredential(exchange).supplied) return reply({ ...withLobby(exchange, lobby), ignored: true });
  const playerId = sanitizeText(body.playerId);
  if (!requireBrPlayer(exchange, lobby, playerId)) return true;
  if (lobby.host !== playerId) return refuse(403, "Seul l'hôte peut démarrer cette arène");
  if (lobby.status !== "waiting") return refuse(400, "Already started");
  if (lobby.players.length < MIN_PLAYERS) return refuse(400, "Need at least 3 players");
  brStartNextRound(server, lobby);
  return reply(withLobby(exchange, lobby));
});

const leave = inLobby<"POST /api/battle-royale/:id/leave">(({ server, request, body, reply, refuse }, lobby) => {
  const playerId = sanitizeText(body.playerId);
  if (!playerId) return refuse(400, "playerId required");
  if (!validateAccount(server, playerId, sanitizeText(body.accountToken), request)) {
    logSuspiciousActivity("auth_mismatch_br_leave", request, { playerId });
    return refuse(403, "Token invalide");
  }
  // Does nothing for a player who is not in the lobby or is already eliminated, so leaving twice
  // gets the same reply.
  brHandlePlayerDisconnect(server, lobby.id, playerId);
  return reply({});
});

function submit(exchange: Exchange<"POST /api/battle-royale/:id/submit">, id: string): true {
  const { server, request, body, reply, refuse } = exchange;
  const lobby = findLobby(exchange, id);
  // A finished round stays in `currentRound` during the pause. A result that arrives then
  // eliminates nobody, because `brCheckRoundComplete` returns at once for such a round.
  if (!lobby?.currentRound) return refuse(404, "No active round");
  const playerId = sanitizeText(body.playerId);
  if (!requireBrPlayer(exchange, lobby, playerId)) return true;
  if (lobby.eliminatedIds.includes(playerId)) return refuse(403, "Joueur éliminé");
  // A repeated submission gets the current view instead of an error, and the first result stays.
  // It skips the score check, since its score is not used.
  if (lobby.currentRound.submittedPlayerIds.includes(playerId)) return reply(withLobby(exchange, lobby));
  if (!requireOneDevice(exchange, playerId)) return true;
  const score = sanitizeNumber(body.score);
  // The possible score grows with the time since the round was announced. Ten seconds after the
  // announcement `startsAt` is 5 s ago, and the 5 s of delay are added again, which gives 10,000
  // ms.
  const best = bestWithin(roundAge(server, lobby.currentRound));
  if (!requireFairScore(exchange, playerId, score, best)) return true;
  // The name that was checked when the player joined.
  const { playerName } = lobby.players.find((player) => player.playerId === playerId)!;
  recordBrResult(lobby, { playerId, playerName, score, accuracy: percentOf(body.accuracy) });
  // The streams first see the new result. If it was the last one missing, `brCheckRoundComplete`
  // sends a second message with the eliminated players, and the reply below contains them too.
  broadcastBrLobby(server, lobby.id);
  brCheckRoundComplete(server, lobby);
  trackAnalytics(server, "game", getClientIp(request));
  return reply(withLobby(exchange, lobby));
}

/** The view for this request, which may come without a credential. Returns undefined after a refusal. */
function newsFor(exchange: Exchange, lobby: BrLobby) {
  // With a credential the reader must pass the guard for players of this lobby. Without one,
  // `observerNews` decides by the address which ids are shown openly.
  const { server, request, query } = exchange;
  noteLook(server, lobby);
  if (!suppliedCredential(exchange).supplied) return observerNews(server, lobby, request);
  const reader = sanitizeText(query.get("playerId"));
  return requireBrPlayer(exchange, lobby, reader) ? lobbyNews(lobby, (playerId) => playerId === reader) : undefined;
}

const follow = inLobby<"GET /api/battle-royale/:id/events">((exchange, lobby) => {
  const { server, response, query, refuse } = exchange;
  const { brSseClients, brSsePlayerMap, brObservers } = server;
  const { id } = lobby;
  const told = newsFor(exchange, lobby);
  if (!told) return true;
  const news = JSON.stringify(told);
  if (!suppliedCredential(exchange).supplied) return openPublicObserver(server, response, brObservers, id, news);
  const playerId = sanitizeText(query.get("playerId"));
  const streams = brSseClients.get(id) ?? new Set();
  const players = brSsePlayerMap.get(id) ?? new Map();
  // Checked before anything is stored, so a refused stream leaves no trace in the tables. The
  // limit counts streams, not players.
  if (streams.size >= MAX_SSE_CLIENTS_PER_LOBBY) return refuse(429, "Trop de spectateurs sur ce lobby");
  // `add` and `set` return the collection itself, so one statement fills it and puts it into the
  // table, where it may be new.
  brSseClients.set(id, streams.add(response));
  brSsePlayerMap.set(id, players.set(response, playerId));
  openEventStream(response, () => {
    streams.delete(response);
    players.delete(response);
    // The lobby may have been deleted and its code used again. Then the table holds another
    // collection, which this old stream must not touch.
    if (brSseClients.get(id) === streams) cleanupEmptySse(brSseClients, id);
    if (brSsePlayerMap.get(id) === players) cleanupEmptySse(brSsePlayerMap, id);
    // A player may have several streams, for example two tabs. The grace time starts only when the
    // last of them has closed.
    if (![...players.values()].includes(playerId)) brAwaitReturn(server, lobby, playerId);
  });
  // Ends the silence of a player who comes back. Lost players who were kept while nobody was
  // present can be removed now.
  brHearPlayer(server, lobby, playerId);
  writeEvent(response, news);
  if (!response.writableEnded) keepFew(streams, (stream) => players.get(stream) === playerId);
  return true;
});

function list({ server, reply }: Exchange<"GET /api/battle-royale/list">): true {
  // An arena whose players are all lost is not offered to strangers, but it can still be joined
  // with its code. One player who is not lost is enough to list it.
  const open = [...server.brLobbies.values()].filter(
    (lobby) =>
      lobby.status === "waiting" &&
      lobby.visibility === "public" &&
      lobby.players.some(({ playerId }) => !isLost(lobby, playerId)),
  );
  // The list is the same for every reader, so no id counts as the reader's own and all of them
  // become aliases.
  return reply({ lobbies: open.map((lobby) => sanitizeBrLobby(lobby, () => false)) });
}

/** Accepts only the exact code, unlike the other routes. */
function status(exchange: Exchange<"GET /api/battle-royale/:id/status">, id: string): true {
  const lobby = exchange.server.brLobbies.get(id);
  if (!lobby) return exchange.refuse(404, "Lobby not found");
  const news = newsFor(exchange, lobby);
  if (!news) return true;
  const playerId = sanitizeText(exchange.query.get("playerId"));
  // A player with an open stream is not silent, so this concerns those who only poll. The
  // credential is needed because `newsFor` checks `playerId` only when there is one; otherwise a
  // spectator could keep any player in the game.
  if (isSilent(lobby, playerId) && suppliedCredential(exchange).supplied) {
    // Each poll restarts the grace time of the player.
    brHearPlayer(exchange.server, lobby, playerId);
    // A poll leaves no stream behind whose closing would report the departure, so the wait has to
    // begin again right away.
    brAwaitReturn(exchange.server, lobby, playerId);
  }
  return exchange.reply(news);
}

export const arenaRoutes = routes({
  "POST /api/battle-royale/create": create,
  "GET /api/battle-royale/list": list,
  "POST /api/battle-royale/:id/join": join,
  "POST /api/battle-royale/:id/start": start,
  "POST /api/battle-royale/:id/leave": leave,
  "POST /api/battle-royale/:id/submit": submit,
  "GET /api/battle-royale/:id/events": follow,
  "GET /api/battle-royale/:id/status": status,
});
