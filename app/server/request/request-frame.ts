// The steps that every request goes through.
import type { IncomingMessage, OutgoingHttpHeader, OutgoingHttpHeaders, ServerResponse } from "node:http";
import { isRecoveryCodeRoute, recoveryRateLimited, requestPath } from "../accounts/recovery-attempts.ts";
import { recordServerError } from "../operator/error-journal.ts";
import { routeFamilies } from "../route-families.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { cleanupExpiredRooms } from "../state/retention.ts";
import { ALWAYS, corsHeadersFor } from "./cors-headers.ts";
import { openExchange } from "./exchange.ts";
import { isKnownSender } from "./known-senders.ts";
import { sendSitePage } from "./public-files.ts";
import { logSuspiciousActivity } from "./refusal-log.ts";
import { isRateLimited, restOfWindow } from "./request-rates.ts";
import { refuse, sendJson } from "./send-json.ts";
import { isForeignPage } from "./window-key.ts";

const ROOM_PATH =
  /^\/api\/rooms\/([^/]+)(?:\/(?:join|submit|leaderboard|challenge|reset|export|presence|round|teams|session|events))?$/;

const contextOf = (request: IncomingMessage) => `${request.method} ${requestPath(request)}`;

/** Whether caches must not store the answer. */
const isPrivate = (request: IncomingMessage) =>
  isRecoveryCodeRoute(request) || requestPath(request) === "/api/account/sync";

/**
 * Adds the headers to the answer, whoever sends it. A route may replace one in its `writeHead`. All headers are written
 * together: setting each one separately takes a fifth of the time of a short answer.
 */
function addHeaders(response: ServerResponse, headers: Record<string, string>, isPrivate: boolean): void {
  const { writeHead } = response;
  response.writeHead = ((status: number, own: OutgoingHttpHeaders = {}) => {
    const list: OutgoingHttpHeader[] = isPrivate && !("Cache-Control" in own) ? ["Cache-Control", "no-store"] : [];
    for (const name in headers) if (!(name in own)) list.push(name, headers[name]!);
    for (const name in own) list.push(name, own[name]!);
    return writeHead.call(response, status, list);
  }) as ServerResponse["writeHead"];
}

const MAX_KNOWN_ADDRESSES = 1000;

/** Caches parsed addresses: most requests repeat a few of them, and parsing takes a tenth of the time of a short answer. */
function createAddressReader(port: number) {
  const known = new Map<string, URL>();
  return (target: string): URL => {
    const seen = known.get(target);
    if (seen) return seen;
    const address = new URL(target, `http://127.0.0.1:${port}`);
    // A query may contain a token and is rarely repeated.
    if (address.search) return address;
    if (known.size >= MAX_KNOWN_ADDRESSES) known.clear();
    known.set(target, address);
    return address;
  };
}

/** The error was caused by an invalid address in the request. */
const isAddressFault = (error: unknown) =>
  error instanceof URIError || (error as NodeJS.ErrnoException | undefined)?.code === "ERR_INVALID_URL";

function refuseTooMany({ server, request, response }: Exchange): true {
  logSuspiciousActivity("rate_limit", request);
  if (!isRecoveryCodeRoute(request)) return refuse(response, 429, "Trop de requêtes. Réessaie dans une minute.");
  return recoveryRateLimited(response, restOfWindow(server, request) / 1000);
}

function refuseUnserved(server: ServerContext, request: IncomingMessage, response: ServerResponse, path: string): true {
  const room = ROOM_PATH.exec(path);
  if (room)
    return server.sharedRooms.has(room[1]!)
      ? refuse(response, 405, "Method not allowed")
      : refuse(response, 404, "Room not found or expired");
  if (path.startsWith("/api/")) return refuse(response, 404, `API endpoint not found: ${path}`);
  // Paths with a dot or a folder get a 404 instead of the game: a missing document must not show the game, and the page would
  // not find its scripts from a folder.
  const isPlain = /^\/[^/.]*$/.test(path);
  return (request.method === "GET" && isPlain && sendSitePage(server, response)) || refuse(response, 404, "Not found");
}

export function createRequestHandler(server: ServerContext) {
  const services = [server.academy?.handle, server.conquest?.handle].filter((handle) => handle !== undefined);
  const families = [...services, ...routeFamilies];

  const readAddress = createAddressReader(server.port);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<true> {
    const isForeign = isForeignPage(server, request);
    addHeaders(response, isForeign ? ALWAYS : corsHeadersFor(server, request), isPrivate(request));
    if (isForeign) {
      logSuspiciousActivity("foreign_page", request, { origin: request.headers.origin, host: request.headers.host });
      return refuse(response, 403, "Token invalide");
    }

    try {
      const pass = cleanupExpiredRooms(server);
      if (pass) await pass;
    } catch (error) {
      // An invalid room or account must not make every request fail.
      recordServerError(server, "sweep", error, contextOf(request));
    }
    if (request.method === "OPTIONS") return sendJson(response, 200, { ok: true });
    const isFull = isRateLimited(server, request);

    const url = readAddress(request.url ?? "");
    const exchange = openExchange(server, request, response, url);
    if (isFull) {
      if (request.method === "POST" && !(await exchange.readBody())) return true;
      if (!isKnownSender(exchange)) return refuseTooMany(exchange);
    }
    for (const family of families) {
      const answered = family(exchange);
      // Awaiting the result of every family, most of which return at once, would take a tenth of the time of a short answer.
      if (answered && (await answered)) return true;
    }
    return refuseUnserved(server, request, response, url.pathname);
  }

  return async (request: IncomingMessage, response: ServerResponse): Promise<void> => {
    try {
      await answer(request, response);
    } catch (error) {
      console.error("[Tallyfox] handler error:", (error as Error | undefined)?.stack ?? error);
      // Scanners send such addresses all the time, and would replace the real errors in the journal.
      if (!isAddressFault(error)) recordServerError(server, "handler", error, contextOf(request));
      if (response.headersSent) response.end();
      else refuse(response, 500, "Erreur serveur interne");
    }
  };
}
