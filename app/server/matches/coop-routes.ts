/*
 * Answers the HTTP requests of a fight of two players against one boss, from the list of bosses to
 * the live event stream. The POST handlers check the player before they look up the room by its
 * code, then change it through the functions of coop-rooms and coop-teamwork, which work on the
 * same room object. A room goes from waiting to playing to finished: create and join fill its two
 * seats, start needs both, and answers and team votes count only while it is playing. Handlers
 * return true once they have replied or refused, so a helper that has already refused makes its
 * caller stop with true.
 */
import { containsContact, isRude } from "../../rules/player-names.ts";
import { validateAccount } from "../accounts/accounts.ts";
import { dateNow } from "../date-now.ts";
import { logConnection } from "../operator/connection-log.ts";
import { BEST_ANSWER } from "../rankings/best-scores.ts";
import { requireFreePseudo, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { cleanupEmptySse, openEventStream, writeEvent } from "../request/event-streams.ts";
import { routes } from "../request/routes.ts";
import { sanitizeEnum, sanitizeNumber, sanitizeText } from "../request/sanitize.ts";
import { leavesShare, noteLook } from "../rooms/network-share.ts";
import { getUniqueCoopCode } from "../rooms/room-codes.ts";
import { ALLOWED_LEVELS, filterCoopBossesByClientVersion } from "../rooms/room-rules.ts";
import type { Exchange, JsonBody } from "../server-context.ts";
import { MAX_COOP_ROOMS, MAX_COOP_ROOMS_PER_ADDRESS } from "../server-limits.ts";
import type { CoopRoom } from "../state/room-records.ts";
import { COOP_BOSSES } from "./coop-bosses.ts";
import {
  announceCoop,
  applyCoopAnswer,
  awaitHost,
  COOP_QUESTIONS,
  cleanupExpiredCoopRooms,
  damageBoss,
  finishCoopRoom,
  goFrom,
  hasAnsweredAll,
  leaveAsGuest,
  noStats,
  sanitizeCoopRoom,
  teamAttackDamage,
} from "./coop-rooms.ts";
import { chooseAction, createTeamwork } from "./coop-teamwork.ts";
import { endSilence, isSilent } from "./presence.ts";

const MAX_NAME = 40;
/**
 * Counts the open streams of one room, whoever opened them, so several tabs of one player add up.
 */
const MAX_STREAMS = 20;
/**
 * Limits the number a question may carry, not how many are answered; COOP_QUESTIONS limits that.
 */
const MAX_QUESTION = 10_000;
const TOO_MANY = "Trop de réponses pour cette partie.";

/**
 * Only the number 1 counts. A missing or null field, true or "1" gives false, and the player is
 * then counted by answers instead of question numbers.
 */
const canTeamUp = ({ capabilities }: JsonBody): boolean =>
  (capabilities as { teamwork?: unknown } | null | undefined)?.teamwork === 1;

/** Returns false after a refusal. */
function requireAccount({ server, request, body, refuse }: Exchange): boolean {
  const isProven = validateAccount(server, sanitizeText(body.playerId), sanitizeText(body.accountToken), request);
  // `refuse` sends the reply and returns true, so its negation gives the false that tells the
  // caller to stop.
  return isProven || !refuse(403, "Token invalide");
}

/**
 * The name is cut before requireFitName sees it, so the text that is checked is the text that is
 * stored.
 */
const nameIn = ({ playerName }: JsonBody) => sanitizeText(playerName, "Joueur").slice(0, MAX_NAME);

/** Returns false after a refusal. */
function requireFitName({ refuse }: Exchange, name: string): boolean {
  if (containsContact(name)) return !refuse(400, "Un pseudo ne contient ni numéro de téléphone, ni adresse, ni lien.");
  return !isRude(name) || !refuse(400, "Le pseudo contient un mot inapproprié");
}

const withRoom = (room: CoopRoom, playerId: string) => ({ room: sanitizeCoopRoom(room, playerId) });

function create(exchange: Exchange<"POST /api/coop/create">): true {
  const { server, request, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!playerId || !sanitizeText(body.accountToken)) return refuse(400, "playerId et accountToken requis");
  if (!requireAccount(exchange)) return true;
  const playerName = nameIn(body);
  if (!requireFitName(exchange, playerName)) return true;
  const bossId = sanitizeText(body.bossId, "dragon");
  // The bosses are filtered before the search, so an unknown id and a boss too new for this client
  // end in the same 426.
  const bosses = filterCoopBossesByClientVersion(COOP_BOSSES, sanitizeText(body.clientVersion));
  const boss = bosses.find(({ id }) => id === bossId);
  if (!boss) return refuse(426, "Ce boss nécessite une version plus récente de l'application.");
  if (!requireFreePseudo(exchange, "pseudo_conflict_coop_create", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  // Expired rooms go first, so that they don't count towards the limits below.
  cleanupExpiredCoopRooms(server);
  // The loop below may delete rooms from this map while walking through it, which a Map iterator
  // allows. If the old room is in the middle of a fight, goFrom ends that fight as a win for the
  // team and keeps the room for a short time, so the partner can read the result.
  const { coopRooms, coopSseClients } = server;
  // A player can only host one room at a time, because otherwise one player could use up all rooms.
  for (const other of coopRooms.values())
    if (other.hostId === playerId && other.status !== "finished") goFrom(server, other, playerId);
  const network = networkKey(getClientIp(request));
  // True for a waiting or finished room that nobody follows by stream. A missing set and an empty
  // one both count as no stream.
  const isUnused = ({ status }: CoopRoom, code: string) => status !== "playing" && !coopSseClients.get(code)?.size;
  const leavesOthers = () => leavesShare(server, coopRooms, MAX_COOP_ROOMS_PER_ADDRESS, network, isUnused);
  // The limit for the whole server is tested first, so the share of the network is not looked at
  // when the server is full.
  if (coopRooms.size >= MAX_COOP_ROOMS || !leavesOthers())
    return refuse(503, "Trop de salles coop actives. Réessaie dans quelques minutes.");
  // The values of the boss are copied because the fight changes them: bossHp and sharedLives go
  // down, while bossMaxHp and sharedLivesMax keep the starting values.
  const room: CoopRoom = {
    code: getUniqueCoopCode(server),
    _openedFrom: network,
    bossId,
    bossName: boss.name,
    bossIcon: boss.icon,
    bossImage: boss.image,
    bossBadgeId: boss.bossBadgeId,
    bossHp: boss.hp,
    bossMaxHp: boss.hp,
    sharedLives: boss.lives,
    sharedLivesMax: boss.lives,
    niveau: sanitizeEnum(body.niveau, ALLOWED_LEVELS, "cm1"),
    operation: boss.theme,
    hostId: playerId,
    hostName: playerName,
    guestId: null,
    guestName: null,
    status: "waiting",
    winner: null,
    playerStats: new Map([[playerId, noStats()]]),
    _teamworkCapabilities: new Map([[playerId, canTeamUp(body)]]),
    _answerReceipts: new Map(),
    _revision: 0,
    _hostStreams: new Set(),
    createdAt: dateNow(server),
    startedAt: null,
    finishedAt: null,
  };
  // From here on the code can be found by join, so everything that may refuse the request has to
  // come before.
  coopRooms.set(room.code, room);
  logConnection(exchange, "coop_create", { playerId, playerName, extra: `boss=${bossId} niveau=${room.niveau}` });
  return reply(withRoom(room, playerId));
}

/**
 * Codes are compared in capitals, so "ab12" finds the room "AB12".
 */
const findRoom = ({ server }: Exchange, code: unknown) => server.coopRooms.get(sanitizeText(code).toUpperCase());

function join(exchange: Exchange<"POST /api/coop/join">): true {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!sanitizeText(body.code) || !playerId) return refuse(400, "Champs requis manquants");
  if (!requireAccount(exchange)) return true;
  const playerName = nameIn(body);
  if (!requireFitName(exchange, playerName)) return true;
  if (!requireFreePseudo(exchange, "pseudo_conflict_coop_join", { playerId, playerName })) return true;
  if (!requireOneDevice(exchange, playerId)) return true;
  const room = findRoom(exchange, body.code);
  if (!room) return refuse(404, "Salle introuvable ou expirée");
  const isHost = room.hostId === playerId;
  // A guest who already holds the seat passes, so joining again after a reload works even during
  // the fight.
  if (!isHost && room.guestId !== null && room.guestId !== playerId)
    return refuse(409, "Salle déjà pleine (2 joueurs max)");
  // Comes after the seat check: a stranger to a full, finished room gets 409, its own players get
  // 410.
  if (room.status === "finished") return refuse(410, "Cette partie est déjà terminée");
  // A player can only be a guest in one room at a time.
  for (const other of server.coopRooms.values())
    if (other !== room && other.guestId === playerId) leaveAsGuest(server, other, playerId);
  // Fixed once the fight starts, because start has used it to switch teamwork on or off and submit
  // uses it to choose how answers are counted.
  if (room.status === "waiting") room._teamworkCapabilities.set(playerId, canTeamUp(body));
  // A host may join again after the page was reloaded.
  if (isHost) return reply(withRoom(room, playerId));
  // For the guest, the grace time of a silent host starts now.
  if (room.guestId === null && isSilent(room, room.hostId)) awaitHost(server, room);
  room.guestId = playerId;
  room.guestName = playerName;
  // A returning guest keeps the existing score and answer counts.
  if (!room.playerStats.has(playerId)) room.playerStats.set(playerId, noStats());
  // Raised before the announcement, so that the view sent to the players carries the new revision.
  room._revision++;
  announceCoop(server, "coop_player_joined", room);
  logConnection(exchange, "coop_join", { playerId, playerName, extra: `code=${room.code}` });
  return reply(withRoom(room, playerId));
}

function start(exchange: Exchange<"POST /api/coop/start">): true {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!requireAccount(exchange)) return true;
  const room = findRoom(exchange, body.code);
  if (!room) return refuse(404, "Salle introuvable");
  const { hostId, guestId, _teamworkCapabilities: capabilities } = room;
  if (hostId !== playerId) return refuse(403, "Seul l'hôte peut lancer la partie");
  if (guestId === null) return refuse(400, "Il faut un 2e joueur pour lancer");
  if (room.status !== "waiting") return refuse(400, "La partie est déjà lancée ou terminée");
  room.status = "playing";
  // Also serves as the id of the run: submit (for clients that number their questions) and choose
  // compare it with the `runId` of the request.
  room.startedAt = dateNow(server);
  room._revision++;
  const players = [hostId, guestId];
  // The state is created even if one player can't team up, because applyCoopAnswer reads it for
  // each answer. It is then disabled: the meter stays empty and choose refuses votes.
  room._teamwork = createTeamwork(
    players,
    players.every((id) => capabilities.get(id)),
  );
  announceCoop(server, "coop_started", room);
  return reply(withRoom(room, playerId));
}

const isPlayer = ({ hostId, guestId }: CoopRoom, playerId: string) => hostId === playerId || guestId === playerId;

/** A client that numbers its questions may send an answer twice. Returns true when the request has been answered here. */
function isSettled(exchange: Exchange<"POST /api/coop/submit">, room: CoopRoom, playerId: string): boolean {
  const { body, reply, refuse } = exchange;
  const { runId, questionId } = body;
  const isQuestion =
    typeof questionId === "number" && Number.isInteger(questionId) && questionId >= 1 && questionId <= MAX_QUESTION;
  if (runId !== room.startedAt || !isQuestion)
    return refuse(409, "La partie coopérative a changé. Actualise la salle.");
  const receipts = room._answerReceipts.get(playerId) ?? new Set();
  // Tested before the limit and before submit looks at the status, so a repeat of the last answer
  // still gets the room, even if that answer ended the fight.
  if (receipts.has(questionId)) return reply({ ...withRoom(room, playerId), duplicate: true });
  if (receipts.size >= COOP_QUESTIONS) return refuse(429, TOO_MANY);
  // The receipt must be stored before applyCoopAnswer runs, because hasAnsweredAll looks there for
  // question 20 to see whether this player is done. Outside a fight nothing is stored, and submit
  // refuses afterwards.
  if (room.status === "playing") room._answerReceipts.set(playerId, receipts.add(questionId));
  return false;
}

function submit(exchange: Exchange<"POST /api/coop/submit">): true {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!requireAccount(exchange)) return true;
  const room = findRoom(exchange, body.code);
  if (!room) return refuse(404, "Salle introuvable");
  if (!isPlayer(room, playerId)) return refuse(403, "Joueur non autorisé dans cette salle");
  // Clients with question numbers are checked by receipts, the others by their count of right and
  // wrong answers.
  if (room._teamworkCapabilities.get(playerId)) {
    if (isSettled(exchange, room, playerId)) return true;
  } else if (hasAnsweredAll(room, playerId)) return refuse(429, TOO_MANY);
  if (room.status !== "playing") return refuse(400, "Partie non en cours");
  // The damage has its own limits: a right answer with score 0 still does 1 damage, or 2 if it
  // took 3000 ms, since 1.5 is rounded up.
  applyCoopAnswer(server, room, playerId, {
    correct: Boolean(body.correct),
    score: Math.min(BEST_ANSWER, Math.max(0, sanitizeNumber(body.score))),
    responseTimeMs: sanitizeNumber(body.responseTimeMs),
  });
  return reply(withRoom(room, playerId));
}

function choose(exchange: Exchange<"POST /api/coop/teamwork">): true {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!exchange.requirePlayer(playerId)) return true;
  const room = findRoom(exchange, body.code);
  if (!room) return refuse(404, "Salle introuvable");
  if (!isPlayer(room, playerId)) return refuse(403, "Joueur non autorisé dans cette salle");
  if (body.runId !== room.startedAt || room.status !== "playing" || !room._teamwork?.enabled)
    return refuse(409, "Cette action d’équipe n’est pas disponible.");
  // The vote counts for the cycle named by the client. An older cycle comes back as a duplicate,
  // so a repeated vote can't slip into the next round.
  const choice = chooseAction(room._teamwork, playerId, body.choice, body.cycle);
  if (!choice.ok) return refuse(409, "Rechargez la jauge ensemble avant de choisir une action.");
  const { activated, duplicate = false } = choice;
  // A first vote changes the room too, even though nothing is activated until the partner agrees.
  if (!duplicate) room._revision++;
  // Eight percent of the full health, kept between 10 and 50: 16 for a boss with 200, 48 for one
  // with 600.
  if (activated === "attack") damageBoss(room, teamAttackDamage(room));
  // If the attack beats the boss, "coop_finished" is sent before "coop_teamwork", and the latter
  // already shows the finished room.
  if (!room.bossHp) finishCoopRoom(server, room, "team");
  announceCoop(server, "coop_teamwork", room, { activated });
  return reply({ ...withRoom(room, playerId), activated, duplicate });
}

function leave(exchange: Exchange<"POST /api/coop/leave">): true {
  const { server, body, reply, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!requireAccount(exchange)) return true;
  const room = findRoom(exchange, body.code);
  // Leaving a room that is gone counts as a success, so a repeated request does no harm.
  if (!room) return reply({ alreadyGone: true });
  if (!isPlayer(room, playerId)) return refuse(403, "Tu n'es pas dans cette salle");
  goFrom(server, room, playerId);
  return reply({});
}

function read(exchange: Exchange<"GET /api/coop/room/:code">, code: string): true {
  const { server, query, reply, refuse } = exchange;
  const room = findRoom(exchange, code);
  if (!room) return refuse(404, "Salle introuvable");
  noteLook(server, room);
  // Used for the `iAmHost` field of the view and to recognise a polling host.
  const playerId = sanitizeText(query.get("playerId"));
  // Each poll restarts the grace time of the host.
  if (playerId === room.hostId && isSilent(room, playerId)) awaitHost(server, room);
  return reply(withRoom(room, playerId));
}

function follow(exchange: Exchange<"GET /api/coop/events/:code">, sentCode: string): true {
  const { server, response, query, refuse } = exchange;
  const { coopSseClients } = server;
  const room = findRoom(exchange, sentCode);
  if (!room) return refuse(404, "Salle introuvable");
  // The stored code is the key of the stream map; the one in the address may be in small letters.
  const { code } = room;
  const streams = coopSseClients.get(code) ?? new Set();
  if (streams.size >= MAX_STREAMS) return refuse(429, "Trop de connexions sur cette salle");
  noteLook(server, room);
  coopSseClients.set(code, streams.add(response));
  if (sanitizeText(query.get("playerId")) === room.hostId) {
    // Host streams are also kept apart, so that closing one of several tabs doesn't count as the
    // host going away.
    room._hostStreams.add(response);
    endSilence(room, room.hostId);
  }
  openEventStream(response, () => {
    streams.delete(response);
    // The room may have been deleted and its entry replaced since, so the entry is touched only if
    // it still holds this set.
    if (coopSseClients.get(code) === streams) cleanupEmptySse(coopSseClients, code);
    // `delete` is false for a stream that isn't the host's, so only the end of the host's last
    // stream starts the wait.
    if (room._hostStreams.delete(response) && !room._hostStreams.size) awaitHost(server, room);
  });
  // The stream is registered before this snapshot is written, so a later change reaches it as an
  // event. The view has no `iAmHost`, as no player is passed.
  writeEvent(response, JSON.stringify({ type: "coop_snapshot", room: sanitizeCoopRoom(room) }));
  return true;
}

/**
 * The list uses the same version filter as create, so a client that sends the same version to both
 * can open a room for the bosses it is shown.
 */
export const coopRoutes = routes({
  "GET /api/coop/bosses": ({ query, reply }) =>
    reply({ bosses: filterCoopBossesByClientVersion(COOP_BOSSES, sanitizeText(query.get("v"))) }),
  "POST /api/coop/create": create,
  "POST /api/coop/join": join,
  "POST /api/coop/start": start,
  "POST /api/coop/submit": submit,
  "POST /api/coop/teamwork": choose,
  "POST /api/coop/leave": leave,
  "GET /api/coop/room/:code": read,
  "GET /api/coop/events/:code": follow,
});
