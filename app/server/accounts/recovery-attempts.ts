// Routes that check a typed code reserve an attempt first. The attempt counts as failed until it is completed as successful.
import type { IncomingMessage, ServerResponse } from "node:http";
import { getClientIp } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { sendJson } from "../request/send-json.ts";
import type { Exchange } from "../server-context.ts";

const RECOVERY_CODE_ROUTES = new Set([
  "/api/account/recover",
  "/api/account/redeem-reset-code",
  "/api/classes/add-student",
  "/api/family/add-child",
  "/api/family/join",
]);

export function requestPath({ url = "" }: IncomingMessage): string {
  const query = url.indexOf("?");
  return query < 0 ? url : url.slice(0, query);
}

export const isRecoveryCodeRoute = (request: IncomingMessage): boolean =>
  RECOVERY_CODE_ROUTES.has(requestPath(request));

const tickets = new WeakMap<IncomingMessage, string>();

export function recoveryRateLimited(response: ServerResponse, seconds: number): true {
  const retryAfterSeconds = Math.max(1, Math.ceil(seconds));
  response.setHeader("Cache-Control", "no-store");
  response.setHeader("Retry-After", String(retryAfterSeconds));
  return sendJson(response, 429, {
    ok: false,
    code: "recovery_rate_limited",
    retryAfterSeconds,
    error: "Trop de tentatives. Réessaie après le délai indiqué.",
  });
}

function recoveryUnavailable(response: ServerResponse): true {
  response.setHeader("Cache-Control", "no-store");
  return sendJson(response, 503, {
    ok: false,
    code: "recovery_protection_unavailable",
    error: "La récupération est temporairement indisponible. Réessaie plus tard sans effacer tes données.",
  });
}

/**
 * Returns a ticket, or null when an answer was sent. `apart` is a separate limit instead of that of the network address. An
 * account id may only be used for codes that are too long to guess, because an attacker could spread the attempts over many
 * invented accounts.
 */
export function reserveRecoveryAttempt({ server, request, response }: Exchange, apart?: string): string | null {
  response.setHeader("Cache-Control", "no-store");
  try {
    const attempt = server.recoveryLimiter?.begin(getClientIp(request), apart);
    if (attempt?.ok) {
      tickets.set(request, attempt.ticket);
      return attempt.ticket;
    }
    if (attempt) {
      logSuspiciousActivity("recovery_codes", request);
      recoveryRateLimited(response, attempt.retryAfterSeconds);
    } else recoveryUnavailable(response);
  } catch {
    recoveryUnavailable(response);
  }
  return null;
}

/** False when an answer was sent. */
export function finishRecoveryAttempt(
  { server, request, response }: Exchange,
  ticket: string,
  success: boolean,
): boolean {
  try {
    server.recoveryLimiter?.finish(ticket, success);
    tickets.delete(request);
    return true;
  } catch {
    recoveryUnavailable(response);
    return false;
  }
}

/** A malformed body counts as a failed attempt, like a wrong code. False when an answer was sent. */
export function failUnreadableAttempt(exchange: Exchange): boolean {
  const ticket = tickets.get(exchange.request) ?? reserveRecoveryAttempt(exchange);
  return ticket !== null && finishRecoveryAttempt(exchange, ticket, false);
}
