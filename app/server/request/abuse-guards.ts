// Stops floods, invented scores and borrowed identities. The limits lie well above what people do: a class of thirty
// behind one address stays below them.
import type { IncomingMessage } from "node:http";
import { isPseudoAvailableForPlayer } from "../accounts/player-names.ts";
import { requestPath } from "../accounts/recovery-attempts.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import {
  MAX_PLAUSIBLE_SCORE,
  MAX_SUBMISSIONS_PER_HOUR,
  MIN_SUBMIT_INTERVAL_MS,
  RATE_LIMIT_BAN_MS,
  RATE_LIMIT_HARD,
  RATE_LIMIT_MAX,
  RATE_LIMIT_PAGE_MAX,
  RATE_LIMIT_WINDOW_MS,
  SESSION_TIMEOUT_MS,
} from "../server-limits.ts";
import { type RateLimitEntry, runningCount } from "../state/operation-records.ts";
import { getClientIp, networkKey } from "./client-address.ts";
import { loggable } from "./sanitize.ts";

export function logSuspiciousActivity(
  reason: string,
  request: IncomingMessage,
  details: Record<string, unknown> = {},
): void {
  const items = Object.entries(details).map(([key, value]) => `${key}=${loggable(value)}`);
  console.warn(["[SECURITY]", reason, `IP=${getClientIp(request)}`, ...items].join(" "));
}

// Requests of one address

/** A class that opens the page, and then its avatars, loads two thousand files in a minute. */
const PAGE_FILES = /^\/(?!(?:api|downloads)\/)(?:[\w-][\w.-]*(?:\/|$))*$/;
/** What the page repeats every few seconds while somebody plays or waits. */
const LIVE_READS =
  /^\/api\/(conquest\/state|matchmaking\/status\/[^/\\]+|rooms\/[^/\\]+(\/leaderboard|\/events\/poll)?|permanent-rooms\/list|battle-royale\/(list|[^/\\]+\/status)|coop\/room\/[^/\\]+)$/;
const LIVE_NEWS = /^\/api\/(rooms\/[^/\\]+\/(presence|duel-progress)|conquest\/(select|step|reset|commit))$/;

/** Whether the page asks by itself. An address that leads elsewhere than it reads, over ".." or "\\", does not count. */
function isOfPage(request: IncomingMessage): boolean {
  const path = requestPath(request);
  if (request.method === "GET") return PAGE_FILES.test(path) || LIVE_READS.test(path);
  return request.method === "POST" && LIVE_NEWS.test(path);
}

function currentWindow({ rateLimitMap, now }: ServerContext, network: string): RateLimitEntry {
  const time = now();
  const known = rateLimitMap.get(network);
  const running = runningCount(known, RATE_LIMIT_WINDOW_MS, time);
  if (running) return running;
  const bannedUntil = known && known.bannedUntil > time ? known.bannedUntil : 0;
  const entry = { count: 0, pageCount: 0, windowStart: time, bannedUntil };
  rateLimitMap.set(network, entry);
  return entry;
}

/** Counts the request. */
export function isRateLimited(server: ServerContext, request: IncomingMessage): boolean {
  const entry = currentWindow(server, networkKey(getClientIp(request)));
  const time = server.now();
  if (entry.bannedUntil > time) return true;
  if (isOfPage(request)) return ++entry.pageCount > RATE_LIMIT_PAGE_MAX;
  if (++entry.count >= RATE_LIMIT_HARD && !entry.bannedUntil) {
    entry.bannedUntil = time + RATE_LIMIT_BAN_MS;
    logSuspiciousActivity("ip_autoban", request, {
      count: entry.count,
      windowSec: Math.round((time - entry.windowStart) / 1000),
      banMin: RATE_LIMIT_BAN_MS / 60_000,
    });
    return true;
  }
  return entry.count > RATE_LIMIT_MAX;
}

// Scores and sessions of one player

/** A refusal holds what the route answers. */
export type GuardResult = { ok: true } | { ok: false; status: number; error: string };

const passed: GuardResult = { ok: true };
const refusal = (status: number, error: string): GuardResult => ({ ok: false, status, error });

const HOUR_MS = 3_600_000;

/** Ask before anything of the score is stored. Notes the submission when it passes. */
export function checkScoreSubmission(
  { now, lastSubmitMap, submitHistoryMap }: ServerContext,
  playerId: string,
  score: unknown,
  request: IncomingMessage,
  maxScore = MAX_PLAUSIBLE_SCORE,
): GuardResult {
  const plausible = isPlausibleScore(score, maxScore);
  if (!plausible.ok) {
    logSuspiciousActivity(`score_${plausible.reason}`, request, { playerId, score });
    return refusal(400, "Score invalide");
  }
  const time = now();
  // Whichever way: the clock may have been set back since.
  const gapMs = Math.abs(time - (lastSubmitMap.get(playerId) ?? Number.NEGATIVE_INFINITY));
  if (gapMs < MIN_SUBMIT_INTERVAL_MS) {
    logSuspiciousActivity("too_fast", request, { playerId, gapMs });
    return refusal(429, "Trop rapide — patiente quelques secondes.");
  }
  const recent = (submitHistoryMap.get(playerId) ?? []).filter((at) => Math.abs(time - at) < HOUR_MS);
  if (recent.length >= MAX_SUBMISSIONS_PER_HOUR) {
    logSuspiciousActivity("hourly_quota_exceeded", request, { playerId, count: recent.length });
    return refusal(429, "Trop de parties cette heure — réessaie plus tard.");
  }
  submitHistoryMap.set(playerId, [...recent, time]);
  lastSubmitMap.set(playerId, time);
  return passed;
}

/** One player plays on one device at a time. Notes the device when it passes. */
export function checkExclusiveSession(
  { now, activeSessionMap }: ServerContext,
  playerId: string,
  sentDevice: unknown,
  request: IncomingMessage,
): GuardResult {
  if (!playerId) return passed;
  const newDevice = loggable(sentDevice);
  const timestamp = now();
  const session = activeSessionMap.get(playerId);
  const age = session ? Math.abs(timestamp - session.timestamp) : Number.POSITIVE_INFINITY;
  // Older clients name no device: they keep the session alive, and never take it over.
  const isSame = session && (!newDevice || newDevice === session.deviceId);
  if (session && !isSame && age < SESSION_TIMEOUT_MS) {
    logSuspiciousActivity("concurrent_device", request, {
      playerId,
      newDevice,
      existingDevice: session.deviceId || "(legacy)",
      existingAgeMs: age,
    });
    return refusal(
      409,
      "Tu es déjà connecté et en train de jouer sur un autre appareil. Termine ta partie ou ferme l'autre appareil, puis réessaie dans quelques minutes.",
    );
  }
  const deviceId = isSame ? session.deviceId : newDevice;
  activeSessionMap.set(playerId, { deviceId, timestamp, ip: getClientIp(request) });
  return passed;
}

// Names

export const isPseudoAvailable = (
  { rankings, soloRankings }: ServerContext,
  pseudo: string,
  ownPlayerId: string,
): boolean =>
  isPseudoAvailableForPlayer(pseudo, ownPlayerId, rankings) &&
  isPseudoAvailableForPlayer(pseudo, ownPlayerId, soloRankings);

/** False after it has answered. `reason` names the route in the log. */
export function requireFreePseudo(
  { server, request, refuse }: Exchange,
  reason: `pseudo_conflict_${string}`,
  { playerId, playerName }: { playerId: string; playerName: string },
): boolean {
  if (isPseudoAvailable(server, playerName, playerId)) return true;
  logSuspiciousActivity(reason, request, { playerId, playerName });
  return !refuse(409, "Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.");
}

export type ScoreCheck =
  { ok: true } | { ok: false; reason: "not_a_number" | "infinite_or_nan" | "negative" | "above_max" };

export function isPlausibleScore(score: unknown, maxScore = MAX_PLAUSIBLE_SCORE): ScoreCheck {
  if (typeof score !== "number") return { ok: false, reason: "not_a_number" };
  if (!Number.isFinite(score)) return { ok: false, reason: "infinite_or_nan" };
  if (score < 0) return { ok: false, reason: "negative" };
  return score > maxScore ? { ok: false, reason: "above_max" } : { ok: true };
}
