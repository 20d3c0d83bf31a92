// What the host decides.
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange } from "../server-context.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { inRoom, type RoomRoute, requireAdmin, SEES_ALL } from "./room-access.ts";
import { buildLatestRoundSummary } from "./room-results.ts";
import { normalizeTeamName, sanitizeTeacherChallenge, sanitizeTeams, sessionTitle } from "./room-rules.ts";
import { broadcastRoom, buildRoomPayload, replyWithRoom } from "./room-view.ts";
import { archiveCurrentRound, dateNow, sanitizeRoundConfig } from "./rounds.ts";

const asHost = (route: RoomRoute) => inRoom((exchange, room) => !requireAdmin(exchange, room) || route(exchange, room));

/** Everybody hears of it before the host gets his answer. */
function announce(exchange: Exchange, room: SharedRoom, fields?: object): true {
  room.updatedAt = dateNow(exchange.server);
  broadcastRoom(exchange.server, room);
  return replyWithRoom(exchange, room, SEES_ALL, fields);
}

export const exportRoom = asHost(({ server, reply }, room) =>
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
    archiveCurrentRound(server, room);
    room.currentRound = sanitizeRoundConfig(server, room, body.round);
  } else if (action === "finish") archiveCurrentRound(server, room, "finished");
  else if (action === "clear") room.currentRound = null;
  else return refuse(400, "Unknown round action");
  return announce(exchange, room);
});

export const resetRoom = asHost((exchange, room) => {
  const updatedAt = dateNow(exchange.server);
  room.players.clear();
  for (const participant of room.participants.values()) {
    const status = participant.isTeacher ? "host" : "connected";
    const teamName = normalizeTeamName(room, participant.teamName);
    Object.assign(participant, { teamName, status, lastScore: 0, updatedAt });
  }
  room.currentRound = null;
  room.roundHistory = [];
  return announce(exchange, room, { message: "Room leaderboard reset" });
});

export const changeChallenge = asHost((exchange, room) => {
  room.teacherChallenge = sanitizeTeacherChallenge(exchange.body.teacherChallenge);
  return announce(exchange, room);
});

export const changeTeams = asHost((exchange, room) => {
  room.teams = sanitizeTeams(exchange.body.teams ?? room.teams);
  for (const entry of [...room.participants.values(), ...room.players.values()])
    entry.teamName = normalizeTeamName(room, entry.teamName);
  return announce(exchange, room);
});

export const changeSession = asHost((exchange, room) => {
  const { session } = room;
  room.session = {
    title: sessionTitle(exchange.body.session, session?.title),
    startedAt: session?.startedAt ?? dateNow(exchange.server),
  };
  return announce(exchange, room);
});
