// The queue of players who look for an opponent, and how two of them are paired.

import type { DuelMatch } from "../../rules/replies/live-replies.ts";
import { isLost } from "../matches/presence.ts";
import { publishPublicObservers, writeEvent } from "../request/event-streams.ts";
import type { ServerContext } from "../server-context.ts";
import { MATCHMAKING_EXPAND_MS, MATCHMAKING_STALE_MS } from "../server-limits.ts";
import type { DuelRoom, MatchmakingEntry, SharedRoom } from "../state/room-records.ts";
import { ELO_DEFAULT } from "./elo.ts";
import { levelIndex } from "./matchmaking-queue.ts";

/** Removes players who have no stream and do not poll any more. */
export function purgeStaleMatchmaking({ matchmakingQueue, matchmakingWaiters, now }: ServerContext): void {
  const time = now();
  const present = matchmakingQueue.filter(
    ({ playerId, joinedAt, lastSeenAt }) =>
      matchmakingWaiters.has(playerId) || time - (lastSeenAt || joinedAt) <= MATCHMAKING_STALE_MS,
  );
  matchmakingQueue.splice(0, matchmakingQueue.length, ...present);
}

/** After a longer wait a player is also paired with the neighbouring levels. */
function levelsCompatible(levelA: string, levelB: string, waitA: number, waitB: number): boolean {
  const distance = Math.abs(levelIndex(levelA) - levelIndex(levelB));
  return distance === 0 || (distance === 1 && Math.max(waitA, waitB) >= MATCHMAKING_EXPAND_MS);
}

function takePair(queue: MatchmakingEntry[], now: number): [MatchmakingEntry, MatchmakingEntry] | undefined {
  for (const [i, first] of queue.entries()) {
    const j = queue.findIndex(
      (second, place) =>
        place > i && levelsCompatible(first.level, second.level, now - first.joinedAt, now - second.joinedAt),
    );
    if (j < 0) continue;
    const [second] = queue.splice(j, 1);
    queue.splice(i, 1);
    return [first, second!];
  }
  return;
}

/** Pairs as many players as possible, starting with those who have waited longest. */
export function tryMatchmaking(server: ServerContext): void {
  purgeStaleMatchmaking(server);
  const now = server.now();
  for (let pair = takePair(server.matchmakingQueue, now); pair; pair = takePair(server.matchmakingQueue, now))
    server.hooks.createDuel(server, ...pair);
}

/** A player who has finished can start the next duel, even if the opponent is still playing. */
export const isPlayingDuel = (room: SharedRoom, playerId: string): room is DuelRoom =>
  room.mode === "duel" &&
  room.duel?.status === "active" &&
  (room.duel.player1 === playerId || room.duel.player2 === playerId) &&
  (!room.duel.results?.[playerId] || isLost(room.duel, playerId));

/** The message that tells a player about a duel. */
export interface MatchedEvent extends DuelMatch {
  ok: true;
  type: "matched";
}

/** Tells a player about a duel, and keeps the message for a client that asks later. */
export function announceDuel(
  server: ServerContext,
  playerId: string,
  { roomCode, duel }: DuelRoom,
  { playerId: opponentId, playerName }: { playerId: string; playerName: string },
): void {
  const event: MatchedEvent = {
    ok: true,
    type: "matched",
    roomCode,
    seed: duel.seed,
    level: duel.level,
    opponent: { playerId: opponentId, playerName, elo: server.rankings.get(opponentId)?.elo || ELO_DEFAULT },
    startsAt: duel.startsAt,
    friendly: duel.friendly,
  };
  const payload = JSON.stringify(event);
  server.pendingMatches.set(playerId, { payload, createdAt: server.now() });
  publishPublicObservers(server, server.matchmakingObservers, playerId, payload, true);
  const waiter = server.matchmakingWaiters.get(playerId);
  server.matchmakingWaiters.delete(playerId);
  // The client closes this stream.
  if (waiter) writeEvent(waiter, payload);
}
