// How many requests a minute may bring. An address may be a whole school: whoever shows who he is, by his account or as host
// or member of a room, counts for himself, and one pupil who floods the server takes nothing from the others but the requests
// of strangers, for the rest of the minute.
import type { IncomingMessage } from "node:http";
import { requestPath } from "../accounts/recovery-attempts.ts";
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

/** `who`: an address or a known sender. */
function currentWindow({ rateLimitMap, now }: ServerContext, who: string): RateLimitEntry {
  const running = runningCount(rateLimitMap.get(who), RATE_LIMIT_WINDOW_MS, now());
  if (running) return running;
  const entry = { count: 0, pageCount: 0, knownCount: 0, windowStart: now() };
  rateLimitMap.set(who, entry);
  return entry;
}

interface Counted {
  address: RateLimitEntry;
  kind: "count" | "pageCount";
}

/** What its address still pays for. */
const counted = new WeakMap<IncomingMessage, Counted>();

const senders = new WeakMap<IncomingMessage, string>();

const limitOf = (most: number, kind: Counted["kind"]) => (kind === "count" ? most : most * RATE_LIMIT_PAGE_FACTOR);

/** Counts the request for its address. */
export function isRateLimited(server: ServerContext, request: IncomingMessage): boolean {
  const address = currentWindow(server, networkKey(getClientIp(request)));
  const kind = isOfPage(request) ? "pageCount" : "count";
  counted.set(request, { address, kind });
  return ++address[kind] > limitOf(RATE_LIMIT_MAX, kind);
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
  if (own[kind] >= limitOf(share, kind)) return;
  own[kind]++;
  address[kind]--;
  if (kind === "count") address.knownCount++;
  counted.delete(request);
  senders.set(request, sender);
}

/** Who has paid for the request. */
export const senderOf = (request: IncomingMessage): string | undefined => senders.get(request);

/** Until the address may send again. */
export const restOfWindow = (server: ServerContext, request: IncomingMessage): number =>
  currentWindow(server, networkKey(getClientIp(request))).windowStart + RATE_LIMIT_WINDOW_MS - server.now();
