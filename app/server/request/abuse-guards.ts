// Refuses floods of requests, invented scores and stolen names. The limits are much higher than normal use, even for a class of
// thirty at one network address.
import type { IncomingMessage } from "node:http";
import { HOUR_MS } from "../../core/durations.ts";
import { isPseudoAvailableForPlayer } from "../accounts/player-names.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import {
  MAX_PLAUSIBLE_SCORE,
  MAX_SUBMISSIONS_PER_HOUR,
  MIN_SUBMIT_INTERVAL_MS,
  SESSION_TIMEOUT_MS,
} from "../server-limits.ts";
import { getClientIp, networkKey } from "./client-address.ts";
import { logSuspiciousActivity } from "./refusal-log.ts";
import { loggable } from "./sanitize.ts";

// Scores and sessions of a player

/** A refusal contains the status and message for the answer. */
type GuardResult = { ok: true } | { ok: false; status: number; error: string };

const passed: GuardResult = { ok: true };
const refusal = (status: number, error: string): GuardResult => ({ ok: false, status, error });

/** Must be called before the score is stored. Records the submission if it is accepted. */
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
  // `Math.abs`: the clock may have been set back.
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

/** A player can play on one device at a time. Records the device if it is accepted. */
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
  // A client without a device id can continue a session but not take it over.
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

/** Requests that only read may come without a token. They are accepted from the address where the player is playing. */
export function playsAtAddressOf({ activeSessionMap }: ServerContext, request: IncomingMessage, playerId: string) {
  const session = activeSessionMap.get(playerId);
  return session !== undefined && networkKey(session.ip) === networkKey(getClientIp(request));
}

/** False when a refusal was sent. */
const passes = ({ refuse }: Exchange, guard: GuardResult): boolean => guard.ok || !refuse(guard.status, guard.error);

export const requireOneDevice = (exchange: Exchange, playerId: string): boolean =>
  passes(exchange, checkExclusiveSession(exchange.server, playerId, exchange.body.deviceId, exchange.request));

export const requireFairScore = (exchange: Exchange, playerId: string, score: number, maxScore?: number): boolean =>
  passes(exchange, checkScoreSubmission(exchange.server, playerId, score, exchange.request, maxScore));

// Names

export const isPseudoAvailable = (
  { rankings, soloRankings }: ServerContext,
  pseudo: string,
  ownPlayerId: string,
): boolean =>
  isPseudoAvailableForPlayer(pseudo, ownPlayerId, rankings) &&
  isPseudoAvailableForPlayer(pseudo, ownPlayerId, soloRankings);

/** False when a refusal was sent. `reason` is the name of the route in the log. */
export function requireFreePseudo(
  { server, request, refuse }: Exchange,
  reason: `pseudo_conflict_${string}`,
  { playerId, playerName }: { playerId: string; playerName: string },
): boolean {
  if (isPseudoAvailable(server, playerName, playerId)) return true;
  logSuspiciousActivity(reason, request, { playerId, playerName });
  return !refuse(409, "Ce pseudo est déjà utilisé par un autre joueur. Choisis-en un autre.");
}

type ScoreCheck = { ok: true } | { ok: false; reason: "not_a_number" | "infinite_or_nan" | "negative" | "above_max" };

export function isPlausibleScore(score: unknown, maxScore = MAX_PLAUSIBLE_SCORE): ScoreCheck {
  if (typeof score !== "number") return { ok: false, reason: "not_a_number" };
  if (!Number.isFinite(score)) return { ok: false, reason: "infinite_or_nan" };
  if (score < 0) return { ok: false, reason: "negative" };
  return score > maxScore ? { ok: false, reason: "above_max" } : { ok: true };
}
