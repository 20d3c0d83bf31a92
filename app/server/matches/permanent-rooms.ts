// One room for each level, always open: thirty seconds to join, a round with the same questions for everybody, its ranking,
// and the next round.
import { bestOfRound } from "../rankings/best-scores.ts";
import { hasSpoken, speakOften, writeLatest } from "../request/event-streams.ts";
import { pickRandom, randomSeed } from "../rooms/room-rules.ts";
import type { ServerContext } from "../server-context.ts";
import {
  DUEL_DISCONNECT_GRACE_MS,
  PERMANENT_JOIN_DURATION,
  PERMANENT_LEVELS,
  PERMANENT_OPERATIONS_BY_LEVEL,
  PERMANENT_PLAY_DURATION,
  PERMANENT_RESULTS_DURATION,
  PERMANENT_STYLES,
} from "../server-limits.ts";
import type { PermanentRoom } from "../state/room-records.ts";
import { createSalonNews } from "./permanent-room-view.ts";
import { awaitReturn, endAllSilence, isLost, isSilent } from "./presence.ts";

const dateIn = ({ now }: ServerContext, ms: number) => new Date(now() + ms).toISOString();

const nextRound = (server: ServerContext, level: PermanentRoom["level"]) => ({
  phase: "joining" as const,
  operation: pickRandom(PERMANENT_OPERATIONS_BY_LEVEL[level]),
  style: pickRandom(PERMANENT_STYLES),
  seed: randomSeed(),
  joinDeadline: dateIn(server, PERMANENT_JOIN_DURATION),
  roundEndsAt: null,
});

/** Sends the room to every stream at once, at the beginning of a phase. */
function announcePhase(server: ServerContext, room: PermanentRoom): void {
  hasSpoken(room);
  const eventFor = createSalonNews(room);
  for (const [stream, reader] of server.permanentRoomSseClients.get(room.level) ?? [])
    writeLatest(stream, eventFor(reader));
}

/** Sends the room after a join, a leave or a score, less often the more streams are open. */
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

/** The highest score that can have been reached since the round began. */
export function bestScoreIn({ now }: ServerContext, { style, roundEndsAt }: PermanentRoom): number {
  return bestOfRound(style, now() - Date.parse(roundEndsAt ?? "") + PERMANENT_PLAY_DURATION);
}

/** Replaces the timer of a phase that has ended early. */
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
    // The grace time of silent players begins with the round.
    for (const playerId of players.keys()) if (isSilent(room, playerId)) awaitPlayer(server, room, playerId);
  } else if (phase === "playing") {
    durationMs = PERMANENT_RESULTS_DURATION;
    const { roundNum, operation, style } = room;
    Object.assign(room, { phase: "results", lastResults: { roundNum, operation, style, players: rankResults(room) } });
  } else {
    players.clear();
    endAllSilence(room);
    results.clear();
    Object.assign(room, { ...nextRound(server, room.level), submittedPlayerIds: [] });
  }
  announcePhase(server, room);
  schedulePermanentPhase(server, room, durationMs);
}

/** Ends the round when every player has sent a score, except players whose grace time has run out. */
export function endWhenAllHavePlayed(server: ServerContext, room: PermanentRoom): void {
  const { phase, players, submittedPlayerIds } = room;
  const hasPlayed = (playerId: string) => submittedPlayerIds.includes(playerId);
  const ids = [...players.keys()];
  const isOver = ids.some(hasPlayed) && ids.every((id) => hasPlayed(id) || isLost(room, id));
  if (phase === "playing" && isOver) permanentRoomTransition(server, room);
}

/** Waits for a player whose last stream has closed. */
export function awaitPlayer(server: ServerContext, room: PermanentRoom, playerId: string): void {
  if (room.players.has(playerId))
    awaitReturn(room, playerId, DUEL_DISCONNECT_GRACE_MS, () => endWhenAllHavePlayed(server, room));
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
