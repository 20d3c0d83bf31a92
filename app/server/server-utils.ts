// Small functions that several route families share.
import { randomInt } from "node:crypto";
import type { CoopBoss, DuelRecord, EventStream, PendingMatch, SharedRoom } from "./room-records.ts";
import type { ServerContext } from "./server-context.ts";
import { COOP_ROOM_CODE_LENGTH, LEVEL_ORDER, PENDING_MATCH_TTL_MS } from "./server-limits.ts";

// Codes

export const CODE_ALPHABET = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

/**
 * The alphabet has 32 characters, without I, O, 0 and 1, which are easily confused. Six of them
 * give 32^6, about a billion codes. The upper bound of `randomInt` is exclusive, so the index
 * stays in range.
 */
export const generateRoomCode = (length = 6): string =>
  Array.from({ length }, () => CODE_ALPHABET[randomInt(CODE_ALPHABET.length)]).join("");

/**
 * Draws until a code is not a key of `taken`. Nothing is reserved: the caller must insert the code
 * before it lets other work run, or a second call could return the same one. The loop ends quickly
 * only while the map is small compared with the number of possible codes.
 */
function uniqueCode(taken: ReadonlyMap<string, unknown>, length: number): string {
  let code: string;
  do code = generateRoomCode(length);
  while (taken.has(code));
  return code;
}

export const getUniqueRoomCode = (server: ServerContext, length = 6): string => uniqueCode(server.sharedRooms, length);

/**
 * Unique among co-operative rooms only. A classroom room may have the same code, since it is kept
 * in another map.
 */
export const getUniqueCoopCode = (server: ServerContext): string => uniqueCode(server.coopRooms, COOP_ROOM_CODE_LENGTH);

// Versions

/** Negative when `a` is older. "5-beta" counts as 5, a missing part as 0. */
export function compareSimpleVersions(a: unknown, b: unknown): number {
  const parts = (version: unknown) =>
    String(version || "0.0.0")
      .split(".")
      .map((part) => Number.parseInt(part, 10) || 0);
  const left = parts(a);
  const right = parts(b);
  for (let i = 0; i < Math.max(left.length, right.length); i++) {
    // Parts are compared as numbers: "0.4.10" against "0.4.9" gives 10 - 9 = 1, while a comparison
    // of texts would put it first. Callers may rely on the sign only, because the size is just the
    // difference of the first unequal part.
    const difference = (left[i] ?? 0) - (right[i] ?? 0);
    if (difference) return difference;
  }
  return 0;
}

/** The bosses that a client of this version knows how to play. */
export const filterCoopBossesByClientVersion = (bosses: readonly CoopBoss[], clientVersion: string): CoopBoss[] =>
  bosses.filter(
    ({ minClientVersion }) =>
      !minClientVersion || (clientVersion && compareSimpleVersions(clientVersion, minClientVersion) >= 0),
  );

// Event streams

const MESSAGE_END = "\n\n";

/** `message`: a JSON text. */
export const writeEvent = (stream: EventStream, message: string): boolean =>
  stream.write(`data: ${message}${MESSAGE_END}`);

/** Forgets the streams that fail; the others still get the message. */
export function broadcast(streams: Set<EventStream> | undefined, message: string): void {
  for (const stream of streams ?? [])
    try {
      // Only an exception counts as a failure. `write` returning false means that the data is
      // buffered, and the stream stays.
      writeEvent(stream, message);
    } catch {
      // Deleting the current element does not disturb the iteration of a Set. The stream is
      // removed from this set only and is not ended.
      streams?.delete(stream);
    }
}

export const broadcastCoop = (server: ServerContext, roomCode: string, event: object): void =>
  broadcast(server.coopSseClients.get(roomCode), JSON.stringify(event));

export function closePublicObserver(server: ServerContext, response: EventStream): void {
  // The registered cleanup runs before the stream is ended. A stream without one is just ended.
  server.observerCleanups.get(response)?.();
  try {
    response.end();
  } catch {
    // It is gone already.
  }
}

/** `payload`: a JSON text. `end` closes every observer after it. */
export function publishPublicObservers(
  server: ServerContext,
  map: ReadonlyMap<string, Set<EventStream>>,
  key: string,
  payload: string,
  end = false,
): void {
  // Iterates over a copy, because closing an observer runs its cleanup, which may change the set.
  for (const observer of [...(map.get(key) ?? [])]) {
    let failed = false;
    try {
      writeEvent(observer, payload);
    } catch {
      failed = true;
    }
    // With `end`, an observer is closed after its own write, so it has been sent the payload
    // first. A failed one is closed in either case.
    if (end || failed) closePublicObserver(server, observer);
  }
}

/**
 * Needs only `size`, so the inner collections can be Sets or Maps. A missing key changes nothing.
 */
export function cleanupEmptySse(parentMap: Map<string, { size: number }>, key: string): void {
  if (parentMap.get(key)?.size === 0) parentMap.delete(key);
}

// Duels and matchmaking

/** A duel as clients see it: without its timers and deadlines. */
export const publicDuel = <Duel extends DuelRecord | null | undefined>(duel: Duel): Duel =>
  duel && (Object.fromEntries(Object.entries(duel).filter(([field]) => !field.startsWith("_"))) as Duel);

export function cancelDuelDisconnectTimer(room: SharedRoom, playerId: string): void {
  const timers = room.duel?._disconnectTimers;
  // `clearTimeout` ignores undefined, so a room without a duel or a player without a timer needs
  // no check.
  clearTimeout(timers?.get(playerId));
  timers?.delete(playerId);
}

export function removeFromMatchmakingQueue({ matchmakingQueue }: ServerContext, playerId: string): void {
  const place = matchmakingQueue.findIndex((entry) => entry.playerId === playerId);
  // Changes the array in place, since other code holds the same queue; a filtered copy would leave
  // the old one in use.
  if (place >= 0) matchmakingQueue.splice(place, 1);
}

/**
 * Does nothing for a player who is not waiting; it never adds him to the queue.
 */
export function touchMatchmakingPresence(server: ServerContext, playerId: string): void {
  const entry = server.matchmakingQueue.find((waiting) => waiting.playerId === playerId);
  if (entry) entry.lastSeenAt = server.now();
}

/** An unknown level counts as cm1. */
export function levelIndex(level: string): number {
  const index = (LEVEL_ORDER as readonly string[]).indexOf(level);
  return index >= 0 ? index : LEVEL_ORDER.indexOf("cm1");
}

/**
 * A missing entry counts as expired. One that is exactly `PENDING_MATCH_TTL_MS` old is still
 * valid.
 */
export const isPendingMatchExpired = (server: ServerContext, entry: PendingMatch | undefined): boolean =>
  !entry || server.now() - entry.createdAt > PENDING_MATCH_TTL_MS;

// Others

export const pickRandom = <Item>(list: readonly Item[]): Item => list[Math.floor(Math.random() * list.length)]!;

export function getListeningPort(server: ServerContext): number {
  // `address()` is null before the server listens and a text for a pipe; the configured port is
  // the answer then. Otherwise the real port matters, because port 0 lets the system choose one.
  const address = server.http.address();
  return typeof address === "object" && address ? address.port : server.port;
}
