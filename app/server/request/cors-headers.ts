// The headers of every response: security rules for the browser, and the origins whose pages may read the response.
import type { IncomingMessage } from "node:http";
import { ONLINE_SERVER_URL, SITE_HOSTS } from "../../core/sharing/addresses.ts";
import { MAX_BLOCKED_CORS_ENTRIES } from "../server-limits.ts";
import type { BlockedOrigin } from "../state/operation-records.ts";

const ALLOWED_ORIGINS_EXACT = new Set([
  new URL(ONLINE_SERVER_URL).origin,
  ...SITE_HOSTS.map((host) => `https://${host}`),
  // The web views of the phone applications.
  "capacitor://localhost",
  "ionic://localhost",
  // Removes the slash at the end, which browsers add when an address is copied.
  ...(process.env.TALLYFOX_PAGES ?? "").split(" ").flatMap((page) => page.replace(/\/$/, "") || []),
]);

/** Pages of this computer and of others on the local network, opened by address or by name. */
const LOOPBACK = /^https?:\/\/127\.0\.0\.1(:\d+)?$/;
const PRIVATE_NETWORK = /^https?:\/\/(10\.\d+|192\.168|172\.(1[6-9]|2\d|3[01]))\.\d+\.\d+(:\d+)?$/;
const NETWORK_NAME = /^https?:\/\/([a-z\d_-]+|[a-z\d_.-]+\.(local|lan))(:\d+)?$/;

/** The origin "null" is that of a desktop window, whose page is a file. Pupils use it too. */
export const isAllowedOrigin = (origin: string): boolean =>
  origin === "null" ||
  ALLOWED_ORIGINS_EXACT.has(origin) ||
  [LOOPBACK, PRIVATE_NETWORK, NETWORK_NAME].some((pages) => pages.test(origin));

interface OriginLog {
  blockedCorsOrigins: Map<string, BlockedOrigin>;
  now(): number;
}

function logBlockedCorsOrigin({ blockedCorsOrigins, now }: OriginLog, origin: string): void {
  if (!origin || origin === "null") return;
  const time = now();
  const entry = blockedCorsOrigins.get(origin) ?? { count: 0, firstSeen: time, lastSeen: time };
  blockedCorsOrigins.set(origin, entry);
  entry.count++;
  entry.lastSeen = time;
  if (blockedCorsOrigins.size <= MAX_BLOCKED_CORS_ENTRIES) return;
  const [earliest] = [...blockedCorsOrigins].reduce((a, b) => (b[1].firstSeen < a[1].firstSeen ? b : a));
  blockedCorsOrigins.delete(earliest);
}

/** Sent with every response. */
export const ALWAYS: Record<string, string> = {
  "X-Content-Type-Options": "nosniff",
  "X-Frame-Options": "DENY",
  "X-XSS-Protection": "1; mode=block",
  "Referrer-Policy": "strict-origin-when-cross-origin",
  "Access-Control-Allow-Methods": "GET,POST,DELETE,OPTIONS",
  "Access-Control-Allow-Headers": "Content-Type,X-Room-Admin-Key,Authorization",
  "Access-Control-Max-Age": "86400",
  Vary: "Origin",
};

/** Browsers also send an origin when a page posts to its own server. */
const isOwnPage = ({ headers }: IncomingMessage, origin: string): boolean =>
  headers["sec-fetch-site"] === "same-origin" || origin.replace(/^https?:\/\//, "") === headers.host;

/** Called once for each request. The headers apply to every response unless a route replaces one. */
export function corsHeadersFor(server: OriginLog, request: IncomingMessage): Record<string, string> {
  const origin = request.headers.origin ?? "";
  if (!origin) return ALWAYS;
  if (isAllowedOrigin(origin)) return { ...ALWAYS, "Access-Control-Allow-Origin": origin };
  if (!isOwnPage(request, origin)) logBlockedCorsOrigin(server, origin);
  return ALWAYS;
}
