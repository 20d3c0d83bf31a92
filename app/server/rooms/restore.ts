// Rooms are lost when the server restarts. The teacher's page sends its copy of the lesson back: the pupils, the rounds and
// every result. All of it is checked like any other input.
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import { isSafePlayerId, sanitizeNumber, sanitizeText, shortText, shownText } from "../request/sanitize.ts";
import type { JsonBody, ServerContext } from "../server-context.ts";
import type { RoomRound, RoundResult, SharedRoom } from "../state/room-records.ts";
import { announce, asHost } from "./host-routes.ts";
import { wrongAnswersOf } from "./member-routes.ts";
import { ensureParticipant, pupilName } from "./participants.ts";
import { percentOf, sanitizeTeams } from "./room-rules.ts";
import { MAX_HISTORY, sanitizeRoundConfig } from "./rounds.ts";

/**
 * The limit applies to each list separately: the presence list, and every list of results.
 */
const MOST_PUPILS = 200;

/**
 * Anything but an array counts as empty. Filtering comes before cutting, so malformed entries use
 * up none of the limit.
 */
const recordsIn = (value: unknown, most: number): JsonBody[] =>
  (Array.isArray(value) ? value : []).filter(isStorageRecord).slice(0, most) as JsonBody[];

/**
 * Whole and between 0 and 1,000,000: a sanitized 2.6 becomes 3, and -4 becomes 0.
 */
const count = (value: unknown): number => Math.min(1_000_000, Math.max(0, Math.round(sanitizeNumber(value))));

/**
 * Undefined for a date that cannot be parsed, so that callers can fall back with ??.
 */
const timeOf = (value: unknown): string | undefined =>
  typeof value === "string" && Date.parse(value) ? new Date(value).toISOString() : undefined;

/**
 * Ids are checked after the cut, so a result with an unsafe id still takes one of the 200 places.
 * A score of 25,000 passes count unchanged and is then lowered to 10,000.
 */
const resultsIn = (value: unknown): RoundResult[] =>
  recordsIn(value, MOST_PUPILS)
    .map((sent) => ({
      playerId: sanitizeText(sent.playerId),
      studentName: pupilName(sent.studentName),
      teamName: shortText(sent.teamName, "Équipe 1"),
      score: Math.min(10_000, count(sent.score)),
      accuracy: Math.round(percentOf(sent.accuracy)),
      level: shownText(sent.level),
      wrongAnswers: wrongAnswersOf(sent.wrongAnswers),
    }))
    .filter(({ playerId }) => isSafePlayerId(playerId));

/** The round with the pupils' results when they are known, else with the totals of its teams. */
function roundOf(server: ServerContext, room: SharedRoom, sent: JsonBody, results?: RoundResult[]): RoomRound {
  const startsAt = timeOf(sent.startsAt);
  const round = sanitizeRoundConfig(server, room, { ...sent, level: sent.shownLevel ?? sent.level });
  const teams = recordsIn(sent.teamTotals, 50).map((team) => ({
    teamName: shortText(team.teamName, "Équipe 1"),
    score: count(team.score),
    players: count(team.players),
    accuracyTotal: count(team.accuracyTotal),
    accuracy: Math.round(percentOf(team.accuracy)),
  }));
  // The fields after the spread replace those of the sanitized config. An empty result list still
  // counts as known, so totals are added only when results is undefined. If an id occurs twice,
  // the map keeps its last result.
  return {
    ...round,
    teams: sanitizeTeams(sent.teams),
    startsAt: startsAt ?? round.startsAt,
    results: new Map(results?.map((result) => [result.playerId, result])),
    submittedPlayerIds: results?.map(({ playerId }) => playerId) ?? [],
    ...(!results && { totals: { playerCount: count(sent.playerCount), teams } }),
  };
}

export const restoreRoom = asHost((exchange, room) => {
  const { server, body, refuse } = exchange;
  const lost = isStorageRecord(body.room) ? (body.room as JsonBody) : {};
  // Refused before anything changes, so a copy cannot overwrite rounds that the room already has.
  if (room.currentRound || room.roundHistory.length) return refuse(409, "Room already in use");

  // Set before the pupils are added, because ensureParticipant picks each pupil's team from
  // room.teams.
  room.teams = sanitizeTeams(lost.teams ?? room.teams);
  // Pupils who have already joined again have reported their own status.
  for (const pupil of recordsIn(lost.presence, MOST_PUPILS))
    if (!pupil.isTeacher && !room.participants.has(sanitizeText(pupil.playerId)))
      ensureParticipant(server, room, { ...pupil, isTeacher: false });

  const players = resultsIn((lost.leaderboard as JsonBody | undefined)?.players);
  const details = isStorageRecord(lost.latestRoundDetails) ? (lost.latestRoundDetails as JsonBody) : {};
  const current = isStorageRecord(lost.currentRound) ? (lost.currentRound as JsonBody) : undefined;
  // One more than the history holds, because the list may contain the current round, which the
  // filter below takes out.
  const rounds = recordsIn((lost.tournament as JsonBody | undefined)?.rounds, MAX_HISTORY + 1);
  room.roundHistory = rounds
    .filter(({ id }) => id !== current?.id)
    .slice(0, MAX_HISTORY)
    .map((sent) => ({
      ...roundOf(server, room, sent, sent.id === details.roundId ? resultsIn(details.players) : undefined),
      status: sent.status === "pending" ? "pending" : "finished",
      finishedAt: timeOf(sent.finishedAt) ?? room.createdAt,
      ...(sent.isClosed === true && { isClosed: true }),
    }));
  // Set after the presence loop: with a round running, ensureParticipant would cap the restored
  // scores at that round's best possible score. The leaderboard's players serve both as this
  // round's results and as the room's ranking.
  if (current) room.currentRound = roundOf(server, room, current, players);
  for (const result of players)
    room.players.set(result.playerId, { ...result, roomName: room.roomName, updatedAt: room.createdAt });
  return announce(exchange, room);
});
