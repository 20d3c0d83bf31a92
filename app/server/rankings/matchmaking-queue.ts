/*
 * Finds, removes and refreshes players in the duel queue, a list shared through the server
 * context, and tells when a found match is too old to join. A player who is not in the queue is
 * passed over silently.
 */
import { LEVELS } from "../../core/catalogue/tables.ts";
import type { ServerContext } from "../server-context.ts";
import { PENDING_MATCH_TTL_MS } from "../server-limits.ts";
import type { PendingMatch } from "../state/room-records.ts";

export function removeFromMatchmakingQueue({ matchmakingQueue }: ServerContext, playerId: string): void {
  const place = matchmakingQueue.findIndex((entry) => entry.playerId === playerId);
  if (place >= 0) matchmakingQueue.splice(place, 1);
}

export function touchMatchmakingPresence(server: ServerContext, playerId: string): void {
  const entry = server.matchmakingQueue.find((waiting) => waiting.playerId === playerId);
  if (entry) entry.lastSeenAt = server.now();
}

/** An unknown level counts as cm1. */
export function levelIndex(level: string): number {
  const index = (LEVELS as readonly string[]).indexOf(level);
  return index >= 0 ? index : LEVELS.indexOf("cm1");
}

/**
 * A missing match counts as expired. One exactly as old as the limit is still valid.
 */
export const isPendingMatchExpired = (server: ServerContext, entry: PendingMatch | undefined): boolean =>
  !entry || server.now() - entry.createdAt > PENDING_MATCH_TTL_MS;
