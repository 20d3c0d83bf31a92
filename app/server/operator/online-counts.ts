// Counts the players online, and lists the local addresses of this server.
import { networkInterfaces } from "node:os";
import { DAY_MS } from "../../core/durations.ts";
import { getDayKey } from "../period-keys.ts";
import type { ServerContext } from "../server-context.ts";
import { MAX_DAILY_BUCKETS, MAX_ONLINE_SAMPLES } from "../server-limits.ts";
import { compareDatesWith } from "../state/stored-dates.ts";

/**
 * How long a classroom participant or solo player still counts as online after the last sign of
 * activity. A date exactly this old no longer counts.
 */
const RECENT_MS = 300_000;

/**
 * The counts do not overlap, so `total` is their sum. `matchmakingByLevel` stands apart: it counts
 * queue entries, not distinct players.
 */
export interface OnlineCount {
  matchmakingCount: number;
  /** The number of waiting players by school level. */
  matchmakingByLevel: Record<string, number>;
  duelCount: number;
  brCount: number;
  salonCount: number;
  classroomCount: number;
  soloCount: number;
  total: number;
}

/** Each player is counted once, in the first group that contains him. */
export function computeTotalOnline(server: ServerContext): OnlineCount {
  // Shared by all the groups below; this is what prevents a player from being counted twice.
  const seen = new Set<string>();
  // Returns how many of the ids were new. If "a" was seen before, then "a", "b", "b" gives 1.
  const count = (playerIds: Iterable<string>) => {
    const before = seen.size;
    for (const id of playerIds) seen.add(id);
    return seen.size - before;
  };
  const compare = compareDatesWith(server.now() - RECENT_MS);
  const isRecent = (date: unknown) => compare(date) > 0;
  const rooms = [...server.sharedRooms.values()];
  // Every mode other than "duel" is treated as a classroom, including a missing one.
  const classrooms = rooms.filter(({ mode }) => mode !== "duel");

  // Filled without looking at `seen`, so two queue entries of one player both count here but only
  // once in `matchmakingCount`.
  const byLevel = new Map<string, number>();
  for (const { level } of server.matchmakingQueue)
    byLevel.set(level || "inconnu", (byLevel.get(level || "inconnu") ?? 0) + 1);

  // The properties are evaluated from top to bottom, and that order decides who counts where.
  // Someone who waits in the queue and also plays a duel adds 1 to matchmaking and 0 to duels.
  // Moving a property shifts players between groups but leaves the total unchanged.
  const counts = {
    matchmakingCount: count(server.matchmakingQueue.map(({ playerId }) => playerId)),
    duelCount: count(
      rooms.flatMap(({ mode, duel }) =>
        mode === "duel" && duel?.status === "active" ? [duel.player1, duel.player2] : [],
      ),
    ),
    brCount: count(
      [...server.brLobbies.values()].flatMap(({ status, players }) =>
        status === "finished" ? [] : players.map(({ playerId }) => playerId),
      ),
    ),
    salonCount: count(
      [...server.permanentRooms.values()].flatMap(({ phase, players }) =>
        phase === "playing" ? [...players.keys()] : [],
      ),
    ),
    classroomCount: count(
      classrooms.flatMap(({ participants }) =>
        [...participants.values()]
          .filter(({ status, updatedAt }) => status !== "left" && status !== "idle" && isRecent(updatedAt))
          .map(({ playerId }) => playerId),
      ),
    ),
    soloCount: count(recentSoloPlayers(server, isRecent)),
  };
  // Summed before `matchmakingByLevel` is added, so that `counts` holds nothing but numbers.
  const total = Object.values(counts).reduce((sum, part) => sum + part, 0);
  return { ...counts, matchmakingByLevel: Object.fromEntries(byLevel), total };
}

/**
 * May yield an id twice if it is in both tables; the set in `computeTotalOnline` absorbs that.
 */
function* recentSoloPlayers({ rankings, soloRankings }: ServerContext, isRecent: (date: unknown) => boolean) {
  // `lastActiveAt` matters only if `lastPlayedAt` is empty: an old game date is not overruled by
  // newer activity. An account that is null is skipped without an error.
  for (const [id, account] of rankings) if (isRecent(account?.lastPlayedAt || account?.lastActiveAt)) yield id;
  for (const [id, entry] of soloRankings) if (isRecent(entry?.lastPlayedAt)) yield id;
}

/**
 * Adds one sample to the list of the last day and to today's bucket. The buckets hold only max,
 * sum and count, so an average needs no stored samples.
 */
export function sampleOnlinePlayers(server: ServerContext): void {
  const { onlineSamples, onlineDailyBuckets } = server;
  const { total } = computeTotalOnline(server);
  const now = server.now();
  onlineSamples.push({ t: now, n: total });
  // Limited by age and by number. A sample exactly one day old is kept.
  const kept = onlineSamples.filter(({ t }) => now - t <= DAY_MS).slice(-MAX_ONLINE_SAMPLES);
  // Refills the same array, because a new one would not be seen through `server.onlineSamples`.
  onlineSamples.splice(0, onlineSamples.length, ...kept);

  const today = getDayKey(now);
  const bucket = onlineDailyBuckets.get(today) ?? { max: 0, sum: 0, count: 0 };
  onlineDailyBuckets.set(today, bucket);
  bucket.count++;
  bucket.sum += total;
  bucket.max = Math.max(bucket.max, total);
  // Day keys sort as text from old to new, so the slice holds the oldest ones beyond the limit and
  // is empty below it. The keys are copied first, so deleting does not disturb the loop.
  for (const day of [...onlineDailyBuckets.keys()].sort().slice(0, -MAX_DAILY_BUCKETS)) onlineDailyBuckets.delete(day);
}

/** The addresses that a teacher shows to the class, the most probable one first. */
export function getLocalUrls(server: ServerContext): string[] {
  const addresses = Object.values(networkInterfaces())
    .flatMap((entries = []) => entries)
    .filter(({ family, internal }) => family === "IPv4" && !internal)
    .map(({ address }) => address);
  return prioritizeLocalIps(addresses).map((address) => `http://${address}:${getListeningPort(server)}`);
}

/**
 * `address()` gives null while the server is not listening and a string for a pipe or socket file.
 * The configured port is used then.
 */
export function getListeningPort(server: ServerContext): number {
  const address = server.http.address();
  return typeof address === "object" && address ? address.port : server.port;
}

/** This machine's own address in a virtual network, which pupils cannot reach. */
const isLikelyVirtualGateway = (address: string): boolean => /^172\.(1[6-9]|2\d|3[01])\.\d+\.(1|254)$/.test(address);

/**
 * Lower is better. The last range is 172.16 to 172.31; anything else comes last.
 */
function scoreLocalIp(address: string): number {
  if (address.startsWith("192.168.")) return 0;
  if (address.startsWith("10.")) return 1;
  return /^172\.(1[6-9]|2\d|3[01])\./.test(address) ? 2 : 3;
}

/** Sorts the addresses by how likely pupils can reach them. */
export function prioritizeLocalIps(addresses: unknown): string[] {
  if (!Array.isArray(addresses)) return [];
  const all = addresses.filter((address): address is string => typeof address === "string" && address !== "");
  // Addresses that look like a virtual gateway are dropped only if others remain, so the list does
  // not become empty because of this rule.
  const reachable = all.filter((address) => !isLikelyVirtualGateway(address));
  return (reachable.length ? reachable : all).sort((a, b) => scoreLocalIp(a) - scoreLocalIp(b));
}
