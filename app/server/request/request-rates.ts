// How many requests a minute may bring. An address may be a whole school: whoever shows who he is, by his account or as host
// or member of a room, counts for himself, and one pupil who floods the server takes nothing from the others but the requests
// of strangers, for the rest of the minute. Even then strangers find the page and get into their accounts.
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

/** A class that opens the page, and then its avatars, loads two thousand files in a minute. */
const PAGE_FILES = /^\/(?!(?:api|downloads)\/)(?:[\w-][\w.-]*(?:\/|$))*$/;
/** Without these nothing starts, and to refuse one takes as long as to send it. */
const SMALL_FILES = /(?:^|\/|\.(?:html|m?js|css|json|webmanifest|svg|png|webp|jpe?g|ico|woff2?))$/;
/** What the page asks at every start and on its home, or repeats every few seconds while somebody plays or waits. */
const LIVE_READS =
  /^\/(downloads\/version\.json|api\/(stats|release-notice|conquest\/state|matchmaking\/status\/[^/\\]+|rooms\/[^/\\]+(\/leaderboard|\/events\/poll)?|permanent-rooms\/list|tournament\/[^/\\]+|battle-royale\/(list|[^/\\]+\/status)|coop\/room\/[^/\\]+))$/;
const LIVE_NEWS = /^\/api\/(rooms\/[^/\\]+\/(presence|duel-progress)|conquest\/(select|step|reset|commit))$/;

type Kind = Exclude<keyof RateLimitEntry, "windowStart" | "knownCount">;

/** An address that leads elsewhere than it reads, over ".." or "\\", is none of the page. */
function kindOf(request: IncomingMessage): Kind {
  const path = requestPath(request);
  if (request.method === "GET" && PAGE_FILES.test(path)) return SMALL_FILES.test(path) ? "fileCount" : "pageCount";
  const isLive = request.method === "GET" ? LIVE_READS : LIVE_NEWS;
  if (isLive.test(path)) return "pageCount";
  // They have limits of their own, and whoever stands before his account must not wait for those who only play with addresses.
  return path === "/api/account/sync" || isRecoveryCodeRoute(request) ? "accountCount" : "count";
}

const FACTORS: Record<Kind, number> = {
  count: 1,
  accountCount: 1,
  pageCount: RATE_LIMIT_PAGE_FACTOR,
  fileCount: Number.POSITIVE_INFINITY,
};

/** `who`: an address or a known sender. */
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

/** What its address still pays for. */
const counted = new WeakMap<IncomingMessage, Counted>();

const senders = new WeakMap<IncomingMessage, string>();

/** Counts the request for its address. */
export function isRateLimited(server: ServerContext, request: IncomingMessage): boolean {
  const address = currentWindow(server, networkKey(getClientIp(request)));
  const kind = kindOf(request);
  counted.set(request, { address, kind });
  return ++address[kind] > RATE_LIMIT_MAX * FACTORS[kind];
}

/**
 * Call it when the sender has proven who he is: the address gets its request back. What he sends beyond his own share
 * stays with the address. Where very many are known behind one address, perhaps invented ones, those who ask little go on.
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

/** Who has paid for the request. */
export const senderOf = (request: IncomingMessage): string | undefined => senders.get(request);

/** Until the address may send again. */
export const restOfWindow = (server: ServerContext, request: IncomingMessage): number =>
  currentWindow(server, networkKey(getClientIp(request))).windowStart + RATE_LIMIT_WINDOW_MS - server.now();
