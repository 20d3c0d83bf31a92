// Deletes expired data before a request is answered. There is no timer: a server without requests deletes nothing.

import { DAY_MS } from "../../core/durations.ts";
import { forgetPlayers } from "../accounts/identity-purge.ts";
import { recordServerError } from "../operator/error-journal.ts";
import { isPendingMatchExpired } from "../rankings/matchmaking-queue.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import {
  BR_LOBBY_TTL_MS,
  CHECK_PSEUDO_WINDOW_MS,
  HOMEWORK_REQUEST_RETENTION_MS,
  NEW_ACCOUNTS_WINDOW_MS,
  PARTICIPANT_IDLE_MS,
  PLAYER_IDLE_MS,
  RANKING_CLEANUP_INTERVAL_MS,
  RANKING_RETENTION_MS,
  RATE_LIMIT_WINDOW_MS,
  ROOM_TTL_MS,
} from "../server-limits.ts";
import type { AccountEntry } from "./account-records.ts";
import { compareDatesWith } from "./stored-dates.ts";
import { mayEnd, mayPurge } from "./trusted-clock.ts";

const PASS_SIZE = 50;
const COUNTER_SWEEP_MS = 1000;
/** Forty classes playing at the same time send a thousand requests per second, and each sweep visits all pupils. */
const ROOM_SWEEP_MS = 100;

// Players who have been away for three years

type Candidate = [playerId: string, account: AccountEntry | undefined, namedAt?: string];

/** The players mentioned in classes, homework and archives, with the date of the record. `isWanted` selects the dates. */
function* namedPlayers(
  { teacherClasses, homeworks, teacherBattleArchives }: ServerContext,
  isWanted: (date: string) => boolean,
): Generator<[playerId: string, date: string]> {
  for (const { teacherId, parentIds = [], students, createdAt } of teacherClasses.values()) {
    if (isWanted(createdAt)) for (const adultId of [teacherId, ...parentIds]) yield [adultId, createdAt];
    for (const { playerId, addedAt } of students) if (isWanted(addedAt)) yield [playerId, addedAt];
  }
  for (const { teacherId, submissions, deadline } of homeworks.values())
    if (isWanted(deadline)) for (const playerId of [teacherId, ...submissions.keys()]) yield [playerId, deadline];
  for (const [teacherId, archive] of teacherBattleArchives)
    for (const entry of archive) if (isWanted(entry?.archivedAt)) yield [teacherId, entry.archivedAt];
}

/** Players without an account who are still mentioned in classes or homework, and only in records before `cutoff`. */
function strayNames(server: ServerContext, cutoff: number): Map<string, string> {
  const limit = new Date(cutoff).toISOString();
  const strays = new Map<string, string>();
  for (const [id, date] of namedPlayers(server, (date) => date < limit))
    if (!server.rankings.has(id)) strays.set(id, date);
  if (strays.size) for (const [id] of namedPlayers(server, (date) => date >= limit)) strays.delete(id);
  return strays;
}

/** Iterates over the accounts instead of calling `get`, which would mark all of them as changed. */
function* knownPlayers(server: ServerContext, cutoff: number): Generator<Candidate> {
  const { rankings, soloRankings, ascensionRankings } = server;
  yield* rankings;
  for (const id of soloRankings.keys()) if (!rankings.has(id)) yield [id, undefined];
  for (const id of ascensionRankings.keys()) if (!rankings.has(id) && !soloRankings.has(id)) yield [id, undefined];
  for (const [id, namedAt] of strayNames(server, cutoff)) yield [id, undefined, namedAt];
}

/** In milliseconds; 0 when no date is known. */
export function lastRankingActivity(
  { soloRankings, ascensionRankings }: ServerContext,
  playerId: string,
  account: AccountEntry | undefined,
  namedAt?: string,
): number {
  const dates: unknown[] = [
    namedAt,
    account?.lastPlayedAt,
    account?.lastActiveAt,
    account?.createdAt,
    soloRankings.peek(playerId)?.lastPlayedAt,
    ascensionRankings.peek(playerId)?.lastPlayedAt,
    ...(Array.isArray(account?._devices) ? account._devices.map((device) => device?.lastSeenAt) : []),
  ];
  return Math.max(0, ...dates.map((date) => (typeof date === "string" && Date.parse(date)) || 0));
}

/** Deletes a limited number of players who have been away for too long. The next pass continues. */
async function cleanupInactiveRankings(server: ServerContext, now: number): Promise<void> {
  const cutoff = now - RANKING_RETENTION_MS;
  const compare = compareDatesWith(cutoff);
  const isInactive = ([playerId, account, namedAt]: Candidate) => {
    // True for nearly all players, so it is checked first.
    if (compare(account?.lastPlayedAt) >= 0) return false;
    const latest = lastRankingActivity(server, playerId, account, namedAt);
    return latest > 0 && latest < cutoff;
  };

  const found = new Map<string, Candidate>();
  for (const candidate of knownPlayers(server, cutoff)) {
    if (found.size === PASS_SIZE) break;
    if (isInactive(candidate)) found.set(candidate[0], candidate);
  }
  for (const playerId of [...found.keys()])
    if (server.academy?.hasPlayer(playerId))
      await server.academy.removePlayer(playerId, { purge: true }).catch(() => found.delete(playerId));
  // While the academy was writing, a player may have returned or registered again.
  const gone = [...found.values()].filter(
    (candidate) => server.rankings.peek(candidate[0]) === candidate[1] && isInactive(candidate),
  );
  if (!gone.length) return;
  forgetPlayers(
    server,
    gone.map(([playerId]) => playerId),
  );
  markRankingsDirty(server);
  console.log(`[Tallyfox] RGPD: purge ${gone.length} profil(s) ou classement(s) inactif(s) > 3 ans`);
}

function dropOldRequests({ homeworkRequests }: ServerContext, now: number): void {
  for (const [id, { createdAt }] of homeworkRequests)
    if (createdAt <= now - HOMEWORK_REQUEST_RETENTION_MS) homeworkRequests.delete(id);
}

/** Starts a pass if it is due, and returns the running one. */
function retentionPass(server: ServerContext, now: number): Promise<void> | null {
  const wait = server.nextRankingCleanup - now;
  // A longer wait than the interval means that the clock was set back.
  if (!server.rankingCleanupInProgress && (wait <= 0 || wait > RANKING_CLEANUP_INTERVAL_MS)) {
    server.nextRankingCleanup = now + RANKING_CLEANUP_INTERVAL_MS;
    if (!mayPurge(server)) return null;
    dropOldRequests(server, now);
    server.rankingCleanupInProgress = cleanupInactiveRankings(server, now)
      .catch((error) => recordServerError(server, "retention", error))
      .finally(() => {
        server.rankingCleanupInProgress = null;
      });
  }
  return server.rankingCleanupInProgress;
}

// Rooms and counters

function sweepRooms(server: ServerContext, now: number): void {
  if (Math.abs(now - server.lastRoomSweep) < ROOM_SWEEP_MS) return;
  server.lastRoomSweep = now;
  const { sharedRooms, sseClients, duelProgress } = server;
  const compareCreation = mayEnd(server) ? compareDatesWith(now - ROOM_TTL_MS) : () => 0;
  const compareWaiting = compareDatesWith(now - PARTICIPANT_IDLE_MS);
  const comparePlaying = compareDatesWith(now - PLAYER_IDLE_MS);
  for (const [code, { createdAt, participants, currentRound }] of sharedRooms) {
    // Written like this because an unreadable date gives NaN.
    if (!(compareCreation(createdAt) >= 0)) {
      sharedRooms.delete(code);
      sseClients.delete(code);
      continue;
    }
    const compareUpdate = currentRound ? comparePlaying : compareWaiting;
    for (const participant of participants.values())
      if (
        participant.status !== "finished" &&
        participant.status !== "left" &&
        compareUpdate(participant.updatedAt) < 0
      )
        participant.status = "idle";
  }
  for (const code of duelProgress.keys()) if (!sharedRooms.has(code)) duelProgress.delete(code);
}

function sweepLobbies({ brLobbies, brSseClients, brSsePlayerMap }: ServerContext, now: number): void {
  const compareWaiting = compareDatesWith(now - BR_LOBBY_TTL_MS);
  const compareStarted = compareDatesWith(now - ROOM_TTL_MS);
  for (const [id, { status, createdAt }] of brLobbies) {
    if (!((status === "waiting" ? compareWaiting : compareStarted)(createdAt) < 0)) continue;
    for (const table of [brLobbies, brSseClients, brSsePlayerMap]) table.delete(id);
  }
}

/** Code that reads a counter also checks its age, so expired counters may stay a little longer. */
function sweepCounters(server: ServerContext, now: number): void {
  if (Math.abs(now - server.lastCounterSweep) < COUNTER_SWEEP_MS) return;
  server.lastCounterSweep = now;
  const { rateLimitMap, newAccountsByIp, growth, checkPseudoAttempts, wrongFamilyCodes, pendingMatches } = server;
  for (const [address, { windowStart }] of rateLimitMap)
    if (now - windowStart > 2 * RATE_LIMIT_WINDOW_MS) rateLimitMap.delete(address);
  for (const counts of [newAccountsByIp, growth])
    for (const [address, { windowStart }] of counts)
      if (now - windowStart > 2 * NEW_ACCOUNTS_WINDOW_MS) counts.delete(address);
  for (const [address, { windowStart }] of wrongFamilyCodes)
    if (now - windowStart > DAY_MS) wrongFamilyCodes.delete(address);
  for (const [address, { windowStart }] of checkPseudoAttempts)
    if (now - windowStart > 2 * CHECK_PSEUDO_WINDOW_MS) checkPseudoAttempts.delete(address);
  for (const [playerId, match] of pendingMatches)
    if (isPendingMatchExpired(server, match)) pendingMatches.delete(playerId);
}

/** Null when there is nothing to wait for, which is nearly always the case. */
export function cleanupExpiredRooms(server: ServerContext): Promise<void> | null {
  const now = server.now();
  sweepRooms(server, now);
  sweepCounters(server, now);
  sweepLobbies(server, now);
  return retentionPass(server, now);
}
