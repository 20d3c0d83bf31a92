// The routes that only the host of a room may use.
import type { Line } from "../../rules/replies/replies.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { dateNow } from "../date-now.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { teamFor } from "./participants.ts";
import { inRoom, type RoomRoute, requireAdmin, SEES_ALL } from "./room-access.ts";
import { buildLatestRoundSummary } from "./room-results.ts";
import { sanitizeTeacherChallenge, sanitizeTeams, sessionTitle } from "./room-rules.ts";
import { broadcastRoom, buildRoomPayload, replyWithRoom } from "./room-view.ts";
import { archiveCurrentRound, sanitizeRoundConfig } from "./rounds.ts";

/**
 * Wraps each host action so that the room is found first, then the admin key is checked, and only
 * then the action runs. A failed check yields true, because the refusal has already been sent.
 * Most actions change the shared room record in place and finish through announce, which brings
 * members and host up to date. The export only reads, and ending the lesson closes the streams
 * instead of announcing.
 */
export const asHost = <Asked extends Line | object = RoomView>(route: RoomRoute<Asked>) =>
  inRoom<Asked>((exchange, room) => !requireAdmin(exchange, room) || route(exchange, room));

/** Sends the changed room to all its members, then answers the host. */
export function announce(exchange: Exchange<RoomView>, room: SharedRoom, fields?: object): true {
  // The time is set first, so that the broadcast and the reply are built from a room that already
  // carries it.
  room.updatedAt = dateNow(exchange.server);
  broadcastRoom(exchange.server, room);
  return replyWithRoom(exchange, room, SEES_ALL, fields);
}

export const exportRoom = asHost<"GET /api/rooms/:code/export">(({ server, reply }, room) =>
  reply({
    exportedAt: dateNow(server),
    latestRoundSummary: buildLatestRoundSummary(room),
    room: buildRoomPayload(room),
  }),
);

export const changeRound = asHost((exchange, room) => {
  const { server, body, refuse } = exchange;
  const action = sanitizeText(body.action, "start");
  if (action === "start") {
    // Archiving must come before the next line replaces the round and before the scores are
    // cleared, or the old round would be lost.
    archiveCurrentRound(server, room);
    room.currentRound = sanitizeRoundConfig(server, room, body.round);
    // A new round starts without scores.
    room.players.clear();
    for (const participant of room.participants.values()) participant.lastScore = 0;
  } else if (action === "finish") {
    // The round is closed before it is archived. Unlike "finish", "clear" below drops the round
    // without archiving it.
    if (room.currentRound) room.currentRound.isClosed = true;
    archiveCurrentRound(server, room, "finished");
  } else if (action === "clear") room.currentRound = null;
  else return refuse(400, "Unknown round action");
  return announce(exchange, room);
});

/** Ends the lesson. The empty room stays for a while, to tell pupils who return that the lesson is over. */
export const endLesson = asHost<"POST /api/rooms/:code/end">(({ server, reply }, room) => {
  // With endedAt set, joinRoom refuses pupils, leaveRoom answers alreadyGone, and createRoom may
  // reuse the code.
  room.endedAt = room.updatedAt = dateNow(server);
  for (const table of [room.players, room.participants, room.memberAccess]) table.clear();
  room.currentRound = null;
  room.roundHistory = [];
  // A room without open streams has no entry, hence the empty list.
  for (const stream of server.sseClients.get(room.roomCode) ?? []) stream.end();
  return reply({});
});

export const resetRoom = asHost((exchange, room) => {
  const updatedAt = dateNow(exchange.server);
  room.players.clear();
  // Participants and their access stay, so pupils need not join again after a reset.
  for (const participant of room.participants.values()) {
    const status = participant.isTeacher ? "host" : "connected";
    const teamName = teamFor(room, participant.playerId, participant.teamName);
    Object.assign(participant, { teamName, status, lastScore: 0, updatedAt });
  }
  room.currentRound = null;
  // Past rounds are discarded here, and the current one is not archived first.
  room.roundHistory = [];
  return announce(exchange, room, { message: "Room leaderboard reset" });
});

export const changeChallenge = asHost((exchange, room) => {
  room.teacherChallenge = sanitizeTeacherChallenge(exchange.body.teacherChallenge);
  return announce(exchange, room);
});

export const changeTeams = asHost((exchange, room) => {
  // Without teams in the request, the present list is kept. It must be set before the loops, since
  // teamFor works from the room.
  room.teams = sanitizeTeams(exchange.body.teams ?? room.teams);
  for (const participant of room.participants.values())
    participant.teamName = teamFor(room, participant.playerId, participant.teamName);
  // Players come second because they copy the team just given to their participant. Only a player
  // without a participant record, or whose record has no team, gets one from teamFor directly.
  for (const player of room.players.values())
    player.teamName =
      room.participants.get(player.playerId)?.teamName ?? teamFor(room, player.playerId, player.teamName);
  return announce(exchange, room);
});

export const changeSession = asHost((exchange, room) => {
  const { session } = room;
  // Renaming does not restart the session: one begun at 9:00 and renamed at 9:20 still starts at
  // 9:00. The old title serves as the fallback.
  room.session = {
    title: sessionTitle(exchange.body.session, session?.title),
    startedAt: session?.startedAt ?? dateNow(exchange.server),
  };
  return announce(exchange, room);
});
