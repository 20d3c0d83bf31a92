// Limits the number of requests per minute. A network address may be a whole school, so authenticated players, hosts and
// members of rooms are counted separately. If a pupil floods the server, only unknown senders at the address are refused, until
// the minute ends. Even they can still load the page and get into their accounts.
import type { IncomingMessage } from "node:http";
import { isRecoveryCodeRoute, requestPath } from "../accounts/recovery-attempts.ts";
import type { ServerContext } from "../server-context.ts";
import {
  RATE_LIMIT_KNOWN_MAX,
  RATE_LIMIT_MAX,
  RATE_LIMIT_OWN_MAX,
  RATE_LIMIT_OWN_MIN,
  RATE_LIMIT_PAGE_FACTOR,
  RATE_LIMIT_WINDOW_MS,
} from "../server-limits.ts";
import { type RateLimitEntry, runningCount } from "../state/operation-records.ts";
import { getClientIp, networkKey } from "./client-address.ts";

/** When a class opens the page with its avatars, it loads two thousand files in a minute. */
const PAGE_FILES = /^\/(?!(?:api|downloads)\/)(?:[\w-][\w.-]*(?:\/|$))*$/;
/** The page cannot start without these files, and refusing one takes as long as sending it. */
const SMALL_FILES = /(?:^|\/|\.(?:html|m?js|css|json|webmanifest|svg|png|webp|jpe?g|ico|woff2?))$/;
/** Requests that the page sends at every start and on its home screen, or repeats every few seconds during games. */
const LIVE_READS =
  /^\/(downloads\/version\.json|api\/(stats|release-notice|conquest\/state|matchmaking\/status\/[^/\\]+|rooms\/[^/\\]+(\/leaderboard|\/events\/poll)?|permanent-rooms\/list|tournament\/[^/\\]+|battle-royale\/(list|[^/\\]+\/status)|coop\/room\/[^/\\]+))$/;
const LIVE_NEWS = /^\/api\/(rooms\/[^/\\]+\/(presence|duel-progress)|conquest\/(select|step|reset|commit))$/;

type Kind = Exclude<keyof RateLimitEntry, "windowStart" | "knownCount">;

/** Paths that contain ".." or "\\" do not match these patterns, because they may lead elsewhere. */
function kindOf(request: IncomingMessage): Kind {
  const path = requestPath(request);
  if (request.method === "GET" && PAGE_FILES.test(path)) return SMALL_FILES.test(path) ? "fileCount" : "pageCount";
  const isLive = request.method === "GET" ? LIVE_READS : LIVE_NEWS;
  if (isLive.test(path)) return "pageCount";
  // These routes have limits of their own, and other requests from the address must not block them.
  return path === "/api/account/sync" || isRecoveryCodeRoute(request) ? "accountCount" : "count";
}

const FACTORS: Record<Kind, number> = {
  count: 1,
  accountCount: 1,
  pageCount: RATE_LIMIT_PAGE_FACTOR,
  fileCount: Number.POSITIVE_INFINITY,
};

/** `who` is a network address or a known sender. */
function currentWindow({ rateLimitMap, now }: ServerContext, who: string): RateLimitEntry {
  const running = runningCount(rateLimitMap.get(who), RATE_LIMIT_WINDOW_MS, now());
  if (running) return running;
  const entry = { count: 0, accountCount: 0, pageCount: 0, fileCount: 0, knownCount: 0, windowStart: now() };
  rateLimitMap.set(who, entry);
  return entry;
}

interface Counted {
  address: RateLimitEntry;
  kind: Kind;
}

/** The requests that are still counted for their network address. */
const counted = new WeakMap<IncomingMessage, Counted>();

const senders = new WeakMap<IncomingMessage, string>();

/** Counts the request for its network address. */
export function isRateLimited(server: ServerContext, request: IncomingMessage): boolean {
  const address = currentWindow(server, networkKey(getClientIp(request)));
  const kind = kindOf(request);
  counted.set(request, { address, kind });
  return ++address[kind] > RATE_LIMIT_MAX * FACTORS[kind];
}

/**
 * Called when the sender is authenticated: the request is then counted for the sender instead of the address, up to the
 * sender's own limit. If an address has very many known senders, which may be invented accounts, that limit is lower.
 */
export function countForSender(server: ServerContext, request: IncomingMessage, sender: string): void {
  const { address, kind } = counted.get(request) ?? {};
  if (!address || !kind) return;
  const own = currentWindow(server, sender);
  const share = address.knownCount < RATE_LIMIT_KNOWN_MAX ? RATE_LIMIT_OWN_MAX : RATE_LIMIT_OWN_MIN;
  if (own[kind] >= share * FACTORS[kind]) return;
  own[kind]++;
  address[kind]--;
  if (FACTORS[kind] === 1) address.knownCount++;
  counted.delete(request);
  senders.set(request, sender);
}

/** The known sender that the request was counted for. */
export const senderOf = (request: IncomingMessage): string | undefined => senders.get(request);

/** The milliseconds until the address may send again. */
export const restOfWindow = (server: ServerContext, request: IncomingMessage): number =>
  currentWindow(server, networkKey(getClientIp(request))).windowStart + RATE_LIMIT_WINDOW_MS - server.now();
