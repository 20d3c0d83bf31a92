// Creates a classroom room, and lets pupils join and leave it.

import { hasAccountCredentials, validateAccount } from "../accounts/accounts.ts";
import { suppliedCredential } from "../accounts/supplied-credential.ts";
import { dateNow } from "../date-now.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { isSafePlayerId, sanitizeText, shortText } from "../request/sanitize.ts";
import type { Exchange, JsonBody, ServerContext } from "../server-context.ts";
import { MAX_ROOM_MEMBERS, PARTICIPANT_IDLE_MS } from "../server-limits.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { HASH_LABELS, hashToken, safeTokenCompare } from "../state/server-secret.ts";
import { allowClassroomJoin, failedClassroomJoin } from "./join-limiter.ts";
import { findRoom, isMemberToken, memberHash, refuseEnded, requireActor, SEES_ALL } from "./room-access.ts";
import { CODE_ALPHABET, getUniqueRoomCode, makePlace } from "./room-codes.ts";
import { generateAdminKey, sanitizeTeacherChallenge, sanitizeTeams, sessionTitle } from "./room-rules.ts";
import { broadcastRoom, roomReply } from "./room-view.ts";
import { noteEntry } from "./rounds.ts";

/**
 * Rooms live in server.sharedRooms under their code, and these handlers add a room there, admit
 * members to it and let them out. Membership is an entry in the room's memberAccess map, which
 * holds a hash of each pupil's token. Joining writes that hash and leaving deletes it, while the
 * participants map keeps its own record of who is present. The limiter is asked before a join
 * looks up the room, and it is told about some of the failures. The handlers return true whether
 * they replied or refused.
 */
const CODE_LENGTH = 8;
const CODE = new RegExp(`^[${CODE_ALPHABET}]{${CODE_LENGTH}}$`);

/** Proves that a device created the room with this code, so that it may create the room again, for example after a restart. */
const codeProof = (server: ServerContext, code: string) => hashToken(server, HASH_LABELS.roomCode + code);

/**
 * A caller gets the code it wants only with the proof that createRoom once returned for it.
 * Otherwise it gets a fresh code without an error, so clients must read the code from the reply.
 */
function chooseCode(server: ServerContext, { roomCode, roomCodeProof }: JsonBody): string {
  const wanted = sanitizeText(roomCode).toUpperCase();
  const proof = sanitizeText(roomCodeProof);
  return CODE.test(wanted) && proof && safeTokenCompare(proof, codeProof(server, wanted))
    ? wanted
    : getUniqueRoomCode(server, CODE_LENGTH);
}

export function createRoom({ server, request, body, reply, refuse }: Exchange<"POST /api/rooms/create">): true {
  const network = networkKey(getClientIp(request));
  if (!makePlace(server, network)) {
    logSuspiciousActivity("rooms", request);
    return refuse(503, "Trop de salles actives. Réessaie dans quelques minutes.");
  }
  const roomCode = chooseCode(server, body);
  const taken = server.sharedRooms.get(roomCode);
  // An ended room does not block its code: the holder of the proof may reopen it, and the new
  // record replaces the ended one in the map. A room still running is kept, even against a valid
  // proof.
  if (taken && !taken.endedAt) return refuse(409, "Room code already exists");
  const now = dateNow(server);
  const room: SharedRoom = {
    _openedFrom: network,
    roomCode,
    mode: "classroom",
    adminKey: generateAdminKey(),
    memberAccess: new Map(),
    teacherName: shortText(body.teacherName, "Enseignant"),
    roomName: shortText(body.roomName, "Salle A"),
    className: shortText(body.className, "Classe libre"),
    teacherChallenge: sanitizeTeacherChallenge(body.teacherChallenge),
    teams: sanitizeTeams(body.teams),
    session: { title: sessionTitle(body.session), startedAt: now },
    createdAt: now,
    updatedAt: now,
    players: new Map(),
    participants: new Map(),
    currentRound: null,
    roundHistory: [],
  };
  server.sharedRooms.set(roomCode, room);
  const { adminKey } = room;
  return reply({
    adminKey,
    roomCodeProof: codeProof(server, roomCode),
    ...roomReply(room, SEES_ALL),
  });
}

/**
 * Whether a member may continue on another device. The first device must have been silent, for example because its battery is
 * empty. A player whose account this server knows must also send its token.
 */
function mayChangeDevice(exchange: Exchange, { participants }: SharedRoom, playerId: string): boolean {
  const { server, request } = exchange;
  // A missing participant or an unreadable date becomes 0, the year 1970, which counts as long
  // silent.
  const lastSign = Date.parse(participants.get(playerId)?.updatedAt ?? "") || 0;
  // The absolute value matters when the clock has been set back. A last sign far in the future
  // would otherwise give a negative difference, always below the limit, and block the change until
  // the clock caught up.
  if (Math.abs(server.now() - lastSign) < PARTICIPANT_IDLE_MS) return false;
  const { token } = suppliedCredential(exchange);
  return (
    !hasAccountCredentials(server.rankings.peek(playerId)) ||
    server.rankings.atOnce(() => validateAccount(server, playerId, token, request))
  );
}

export function joinRoom(exchange: Exchange<"POST /api/rooms/:code/join">, code: string): true {
  const { server, body, reply, refuse } = exchange;
  if (!allowClassroomJoin(exchange)) return true;
  // Counts the failure against the network before refusing. Refusals that call refuse directly,
  // for a duel, an ended room or a full one, are not counted. After 30 counted failures within 60
  // seconds of the first, the limiter stops further attempts that lack a known room code.
  const fail = (status: number, error: string, code?: string) => {
    failedClassroomJoin(exchange);
    return refuse(status, error, code);
  };
  const room = findRoom(server, code);
  if (!room) return fail(404, "Room not found or expired");
  if (room.mode === "duel") return refuse(403, "Rejoignez ce duel par son invitation.");
  if (room.endedAt) return refuseEnded(exchange);

  const playerId = sanitizeText(body.playerId);
  const token = sanitizeText(body.roomAccessToken);
  if (!isSafePlayerId(playerId) || !isMemberToken(token)) return fail(400, "Identité de salle incomplète.");
  if (room.participants.get(playerId)?.isTeacher) return fail(403, "Cette identité est réservée à l’hôte de la salle.");
  const members = room.memberAccess;
  const hash = memberHash(server, room, playerId, token);
  const known = members.get(playerId);
  // No stored hash means a new member, an equal hash means the same device returning, and a
  // different hash means another device.
  const hasOtherDevice = known !== undefined && !safeTokenCompare(known, hash);
  if (hasOtherDevice && !mayChangeDevice(exchange, room, playerId))
    return fail(403, "Cette identité est déjà connectée depuis un autre accès à la salle.", "place_taken");
  // Only newcomers need a free place. In a full room a known member can still rejoin, because the
  // set below overwrites an entry and the map does not grow.
  if (!known && members.size >= MAX_ROOM_MEMBERS)
    return refuse(429, "La salle a atteint sa capacité d’accueil.", "room_full");
  // After a change of device the first token no longer matches the stored hash.
  members.set(playerId, hash);
  noteEntry(server, room, playerId);
  // Ends the stream of the first device.
  if (hasOtherDevice) broadcastRoom(server, room);
  return reply({ roomCode: room.roomCode });
}

export function leaveRoom(exchange: Exchange<"POST /api/rooms/:code/leave">, code: string): true {
  const { server, body, reply, refuse } = exchange;
  const room = findRoom(server, code);
  // Leaving a room that is gone or ended counts as success.
  if (!room || room.endedAt) return reply({ alreadyGone: true });
  const playerId = sanitizeText(body.playerId);
  if (!playerId) return refuse(400, "playerId required");
  // The check precedes the delete, so a refused caller changes nothing. It has already answered
  // when it returns false.
  if (!requireActor(exchange, room, playerId)) return true;

  // This frees a place for a newcomer. The participant record stays and is only marked as left.
  const wasMember = room.memberAccess.delete(playerId);
  const participant = room.participants.get(playerId);
  const wasPresent = participant && participant.status !== "left";
  if (wasPresent) {
    room.updatedAt = dateNow(server);
    Object.assign(participant, { status: "left", updatedAt: room.updatedAt });
  }
  if (wasPresent || wasMember) broadcastRoom(server, room);
  return reply({});
}
