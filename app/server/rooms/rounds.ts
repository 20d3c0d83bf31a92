// Rounds that a whole room plays on the same questions: each client makes them from the seed.
import { ROUND_STYLES } from "../../core/catalogue/round-levels.ts";
import { dateNow } from "../date-now.ts";
import { bestAloneIn, bestOfRound } from "../rankings/best-scores.ts";
import { isSafePlayerId, sanitizeEnum, sanitizeNumber, shortText } from "../request/sanitize.ts";
import type { JsonBody, ServerContext } from "../server-context.ts";
import { MAX_PLAUSIBLE_SCORE } from "../server-limits.ts";
import type { RoomRound, RoundResult, SharedRoom } from "../state/room-records.ts";
import { ALLOWED_LEVELS, ALLOWED_OPERATIONS, generateRoundId, randomSeed, sanitizeTeams } from "./room-rules.ts";

export const MAX_HISTORY = 12;
const MIN_DELAY_SECONDS = 3;

const ACTIVE = new Set(["connected", "playing", "playing_round", "finished"]);

function startOf(sent: JsonBody, now: number): number {
  const asked = typeof sent.startsAt === "string" ? Date.parse(sent.startsAt) : Number.NaN;
  if (asked > now) return asked;
  const start = now + Math.max(MIN_DELAY_SECONDS, sanitizeNumber(sent.startsInSeconds, 5)) * 1000;
  // The latest time that a date can contain.
  return Math.min(start, 8.64e15);
}

export function sanitizeRoundConfig(server: ServerContext, room: SharedRoom, config: unknown): RoomRound {
  const sent = (typeof config === "object" && config !== null ? config : {}) as JsonBody;
  const now = server.now();
  const startsAt = startOf(sent, now);
  return {
    id: shortText(sent.id) || generateRoundId(),
    title: shortText(sent.title, "Manche synchronisée"),
    level: sanitizeEnum(sent.level, ALLOWED_LEVELS, "cm1"),
    operation: sanitizeEnum(sent.operation, ALLOWED_OPERATIONS, "addition"),
    style: sanitizeEnum(sent.style, ROUND_STYLES, "normal"),
    startsAt: new Date(startsAt).toISOString(),
    createdAt: dateNow(server),
    status: startsAt > now ? "pending" : "active",
    seed: Math.max(1, Math.round(sanitizeNumber(sent.seed, randomSeed()))),
    teams: sanitizeTeams(room.teams),
    results: new Map(),
    submittedPlayerIds: [],
  };
}

/** Moves the current round into the history. One that a new round replaces keeps its status. */
export function archiveCurrentRound(server: ServerContext, room: SharedRoom, status?: "finished"): void {
  const { currentRound: round } = room;
  if (!round) return;
  if (status) round.status = status;
  round.finishedAt = dateNow(server);
  room.roundHistory = [round, ...room.roundHistory].slice(0, MAX_HISTORY);
  room.currentRound = null;
}

/**
 * The round that a result belongs to, if it still accepts results. A round that ended with its last pupil, or because the host
 * started the next one, accepts late results; a round that the host has closed does not.
 */
const openRound = ({ currentRound, roundHistory }: SharedRoom, roundId: string): RoomRound | undefined =>
  currentRound?.id === roundId ? currentRound : roundHistory.find(({ id, isClosed }) => id === roundId && !isClosed);

/**
 * Whether a result joins the ranking of the room. The result of an earlier round counts in that round only. A game played alone
 * (`roundId` is "") counts between two rounds, and never changes the result of a round.
 */
export const joinsRanking = ({ currentRound, roundHistory }: SharedRoom, roundId: string): boolean =>
  roundId ? (currentRound ?? roundHistory[0])?.id === roundId : !currentRound;

/**
 * The highest score that the round can have given until now. A page starts the round only after the server has announced it.
 */
export function bestScoreIn({ now }: ServerContext, { style, createdAt, startsAt }: RoomRound): number {
  // A round that was restored after a restart has started before its record was created.
  const start = Math.min(Date.parse(createdAt), Date.parse(startsAt));
  return bestOfRound(style, now() - start);
}

/** By player id, the time when the player first entered. */
const entries = new WeakMap<SharedRoom, Map<string, number>>();
const MAX_ENTRIES = 1000;

export function noteEntry({ now }: ServerContext, room: SharedRoom, playerId: string): void {
  const known = entries.get(room) ?? new Map<string, number>();
  entries.set(room, known);
  if (known.has(playerId)) return;
  known.set(playerId, now());
  for (const first of known.keys()) if (known.size > MAX_ENTRIES) known.delete(first);
}

/**
 * The highest score that a game played alone can have given since the player entered. The server does not know which game it
 * was.
 */
export function bestAloneFor({ now }: ServerContext, room: SharedRoom, playerId: string): number {
  const since = entries.get(room)?.get(playerId) ?? Date.parse(room.createdAt);
  return Math.min(MAX_PLAUSIBLE_SCORE, bestAloneIn(Math.abs(now() - since)));
}

export function bestScoreFor(server: ServerContext, room: SharedRoom, roundId: string, playerId: string): number {
  const round = openRound(room, roundId);
  return round ? bestScoreIn(server, round) : bestAloneFor(server, room, playerId);
}

/** Why the result does not count; undefined when it counts. */
export function refusalOfSubmission(
  { now }: ServerContext,
  room: SharedRoom,
  roundId: string,
  playerId: string,
): string | undefined {
  if (!isSafePlayerId(playerId)) return "invalid_player_id";
  const round = openRound(room, roundId);
  if (!round && room.currentRound) return "round_mismatch";
  if (!round) return room.roundHistory.some(({ id }) => id === roundId) ? "round_finished" : "no_current_round";
  if (Date.parse(round.startsAt) > now()) return "round_not_started";
  return round.submittedPlayerIds.includes(playerId) ? "duplicate_submission" : undefined;
}

/** Returns whether the round has ended with this result. */
export function recordRoundSubmission(
  server: ServerContext,
  room: SharedRoom,
  roundId: string,
  result: RoundResult,
): boolean {
  const round = openRound(room, roundId);
  if (!round) return false;
  round.submittedPlayerIds.push(result.playerId);
  round.results.set(result.playerId, result);
  return round !== room.currentRound || endWhenThrough(server, room);
}

/** Ends the round once every pupil whom the class waits for has a result. Returns whether it has ended. */
export function endWhenThrough(server: ServerContext, room: SharedRoom): boolean {
  const { participants, currentRound } = room;
  if (!currentRound?.submittedPlayerIds.length) return false;
  const awaited = [...participants.values()].filter(({ isTeacher, status }) => !isTeacher && ACTIVE.has(status));
  const submitted = new Set(currentRound.submittedPlayerIds);
  if (!awaited.every(({ playerId }) => submitted.has(playerId))) return false;
  archiveCurrentRound(server, room, "finished");
  return true;
}
