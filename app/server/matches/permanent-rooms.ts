// One room a level that is always open: thirty seconds to come in, one round on the same seed for all, its ranking, and so
// on for ever.
import { bestOfRound } from "../rankings/best-scores.ts";
import { hasSpoken, speakOften, writeLatest } from "../request/event-streams.ts";
import { pickRandom, randomSeed } from "../rooms/room-rules.ts";
import type { ServerContext } from "../server-context.ts";
import {
  PERMANENT_JOIN_DURATION,
  PERMANENT_LEVELS,
  PERMANENT_OPERATIONS_BY_LEVEL,
  PERMANENT_PLAY_DURATION,
  PERMANENT_RESULTS_DURATION,
  PERMANENT_STYLES,
} from "../server-limits.ts";
import type { PermanentRoom } from "../state/room-records.ts";
import { createSalonNews } from "./permanent-room-view.ts";

const dateIn = ({ now }: ServerContext, ms: number) => new Date(now() + ms).toISOString();

const nextRound = (server: ServerContext, level: PermanentRoom["level"]) => ({
  phase: "joining" as const,
  operation: pickRandom(PERMANENT_OPERATIONS_BY_LEVEL[level]),
  style: pickRandom(PERMANENT_STYLES),
  seed: randomSeed(),
  joinDeadline: dateIn(server, PERMANENT_JOIN_DURATION),
  roundEndsAt: null,
});

/** At the begin of a phase, of which everybody must know at once. */
function announcePhase(server: ServerContext, room: PermanentRoom): void {
  hasSpoken(room);
  const eventFor = createSalonNews(room);
  for (const [stream, reader] of server.permanentRoomSseClients.get(room.level) ?? [])
    writeLatest(stream, eventFor(reader));
}

/** For whoever comes, goes or has played. */
export const broadcastPermanentRoom = (server: ServerContext, room: PermanentRoom): void =>
  speakOften(
    room,
    () => server.permanentRoomSseClients.get(room.level)?.size,
    () => announcePhase(server, room),
  );

export const rankResults = ({ results }: PermanentRoom) =>
  [...results.values()]
    .sort((a, b) => b.score - a.score || b.accuracy - a.accuracy)
    .map((result, i) => ({ rank: i + 1, ...result }));

/** What its questions can have given until now. */
export function bestScoreIn({ now }: ServerContext, { style, roundEndsAt }: PermanentRoom): number {
  return bestOfRound(style, now() - Date.parse(roundEndsAt ?? "") + PERMANENT_PLAY_DURATION);
}

/** A phase that ends early takes its timer along. */
function schedulePermanentPhase(server: ServerContext, room: PermanentRoom, delayMs: number): void {
  const { permanentPhaseTimers: timers } = server;
  clearTimeout(timers.get(room.level));
  const timer = setTimeout(() => {
    timers.delete(room.level);
    permanentRoomTransition(server, room);
  }, delayMs);
  timers.set(room.level, timer.unref());
}

export function permanentRoomTransition(server: ServerContext, room: PermanentRoom): void {
  const { phase, players, results } = room;
  let durationMs = PERMANENT_JOIN_DURATION;
  if (phase === "joining" && players.size) {
    durationMs = PERMANENT_PLAY_DURATION;
    Object.assign(room, { phase: "playing", roundEndsAt: dateIn(server, durationMs), roundNum: room.roundNum + 1 });
  } else if (phase === "playing") {
    durationMs = PERMANENT_RESULTS_DURATION;
    const { roundNum, operation, style } = room;
    Object.assign(room, { phase: "results", lastResults: { roundNum, operation, style, players: rankResults(room) } });
  } else {
    players.clear();
    room._silent?.clear();
    results.clear();
    Object.assign(room, { ...nextRound(server, room.level), submittedPlayerIds: [] });
  }
  announcePhase(server, room);
  schedulePermanentPhase(server, room, durationMs);
}

/** Nobody has to wait for the clock once all who came in have played. */
export function endWhenAllHavePlayed(server: ServerContext, room: PermanentRoom): void {
  const { phase, players, submittedPlayerIds } = room;
  const isOver =
    phase === "playing" && players.size && [...players.keys()].every((id) => submittedPlayerIds.includes(id));
  if (isOver) permanentRoomTransition(server, room);
}

export function initPermanentRooms(server: ServerContext): void {
  for (const level of PERMANENT_LEVELS) {
    const room: PermanentRoom = {
      level,
      ...nextRound(server, level),
      roundNum: 0,
      players: new Map(),
      results: new Map(),
      submittedPlayerIds: [],
      lastResults: null,
    };
    server.permanentRooms.set(level, room);
    schedulePermanentPhase(server, room, PERMANENT_JOIN_DURATION);
  }
}
