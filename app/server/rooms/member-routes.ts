// The routes of a room's members: reading the room, reporting presence, submitting a result.

import type { WrongAnswer } from "../../rules/replies/room-replies.ts";
import { dateNow } from "../date-now.ts";
import { trackAnalytics } from "../operator/analytics.ts";
import { requireFairScore, requireOneDevice } from "../request/abuse-guards.ts";
import { getClientIp } from "../request/client-address.ts";
import { isSafePlayerId, sanitizeNumber, sanitizeText, shortText, shownText } from "../request/sanitize.ts";
import { sendJson } from "../request/send-json.ts";
import type { JsonBody, ServerContext } from "../server-context.ts";
import type { SharedRoom } from "../state/room-records.ts";
import { ensureParticipant, pointsInRound, pupilName, requirePlace, teamFor } from "./participants.ts";
import { holdsAdminKey, inRoom, memberHash, requireActor, requireOnlooker } from "./room-access.ts";
import { percentOf } from "./room-rules.ts";
import { broadcastOften, broadcastRoom, replyWithRoom, roomReply } from "./room-view.ts";
import {
  bestAloneFor,
  bestScoreFor,
  endWhenThrough,
  joinsRanking,
  recordRoundSubmission,
  refusalOfSubmission,
} from "./rounds.ts";
import { numberedNames } from "./shown-pupils.ts";

const MAX_WRONG_ANSWERS = 50;

export const readRoom = inRoom((exchange, room) => {
  const reader = requireOnlooker(exchange, room);
  return !reader || replyWithRoom(exchange, room, reader);
});

export const reportPresence = inRoom((exchange, room) => {
  const { server, body, refuse } = exchange;
  const playerId = sanitizeText(body.playerId);
  if (!isSafePlayerId(playerId)) return refuse(400, "Identifiant invalide");
  const reader = requireActor(exchange, room, playerId);
  if (!reader || !requirePlace(exchange, room, playerId)) return true;

  const isTeacher = body.isTeacher === true && holdsAdminKey(exchange, room);
  const known = room.participants.get(playerId);
  if (known) known.isTeacher = isTeacher;
  const reached = pointsInRound(room, playerId, body);
  const isAlone = reached !== undefined && !room.currentRound;
  const lastScore = isAlone ? Math.min(sanitizeNumber(reached), bestAloneFor(server, room, playerId)) : reached;
  const participant = ensureParticipant(server, room, { ...body, isTeacher, lastScore });
  room.updatedAt = dateNow(server);
  const isGone = participant?.status === "left";
  const isNoMember = (isGone || isTeacher) && room.memberAccess.delete(playerId);
  // The round ends when the last pupil who had not finished has left or become idle.
  if (endWhenThrough(server, room) || isNoMember) broadcastRoom(server, room);
  else broadcastOften(server, room);
  return replyWithRoom(exchange, room, reader, { participant });
});

const answerText = (value: unknown) => sanitizeText(value).slice(0, 300);

export const wrongAnswersOf = (sent: unknown): WrongAnswer[] =>
  (Array.isArray(sent) ? sent : []).slice(0, MAX_WRONG_ANSWERS).map((item: JsonBody | null) => ({
    question: answerText(item?.question),
    expected: answerText(item?.expected),
    given: answerText(item?.given),
  }));

/**
 * Nothing proves a member's player id here. The limits on devices and games must therefore not count a room's results for the
 * real player, who would be refused elsewhere.
 */
const guardedName = (server: ServerContext, room: SharedRoom, playerId: string): string =>
  room.mode === "duel" ? playerId : memberHash(server, room, playerId, "");

export const submitScore = inRoom((exchange, room) => {
  const { server, request, response, body, refuse } = exchange;
  const studentName = pupilName(body.studentName);
  const named = sanitizeText(body.playerId);
  // The room knows the participant's team. The game record only contains the team from the player's profile.
  const teamName = room.participants.get(named)?.teamName ?? teamFor(room, named, body.teamName);
  const invented = `${studentName}__${teamName}`;
  if (!isSafePlayerId(named || invented)) return refuse(400, "Identifiant invalide");
  const reader = requireActor(exchange, room, named || invented);
  if (!reader) return true;
  const playerId = named || (reader.teacher ? invented : reader.playerId);

  const roundId = shortText(body.sharedRoundId);
  // Checked before the score limits: a result that was sent twice must be refused as a duplicate, not as too fast.
  const refusal = roundId && refusalOfSubmission(server, room, roundId, playerId);
  if (refusal)
    return sendJson(response, 409, {
      ok: false,
      error: `Round submission rejected: ${refusal}`,
      ...roomReply(room, reader),
    });
  if (!requirePlace(exchange, room, playerId)) return true;
  const guarded = guardedName(server, room, playerId);
  if (!requireOneDevice(exchange, guarded)) return true;
  const score = Math.max(0, Math.round(sanitizeNumber(body.score)));
  if (!requireFairScore(exchange, guarded, score, bestScoreFor(server, room, roundId, playerId))) return true;

  const accuracy = Math.round(percentOf(body.accuracy));
  const level = shownText(body.level);
  const { roomName } = room;
  room.updatedAt = dateNow(server);
  const isRanked = joinsRanking(room, roundId);
  const lastScore = isRanked ? body.score : undefined;
  ensureParticipant(server, room, { playerId, studentName, teamName, status: "finished", lastScore });
  const result = {
    playerId,
    // The result keeps this name when another child continues on the same tablet.
    studentName: numberedNames(room).get(playerId) ?? studentName,
    teamName,
    score,
    accuracy,
    level,
    wrongAnswers: wrongAnswersOf(body.wrongAnswers),
  };
  if (isRanked) room.players.set(playerId, { ...result, roomName, updatedAt: room.updatedAt });
  if (roundId && recordRoundSubmission(server, room, roundId, result)) broadcastRoom(server, room);
  else broadcastOften(server, room);
  trackAnalytics(server, "game", getClientIp(request));
  return replyWithRoom(exchange, room, reader);
});
