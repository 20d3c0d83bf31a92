// The headers of every response: what a browser may do with it, and which pages of other origins may read it.
import type { IncomingMessage } from "node:http";
import { ONLINE_SERVER_URL, SITE_HOSTS } from "../../core/sharing/addresses.ts";
import { MAX_BLOCKED_CORS_ENTRIES } from "../server-limits.ts";
import type { BlockedOrigin } from "../state/operation-records.ts";

const ALLOWED_ORIGINS_EXACT = new Set([
  new URL(ONLINE_SERVER_URL).origin,
  ...SITE_HOSTS.map((host) => `https://${host}`),
  // The web views of the phone applications
  "capacitor://localhost",
  "ionic://localhost",
  // As the operator copies them: a browser ends them with a slash.
  ...(process.env.TALLYFOX_PAGES ?? "").split(" ").flatMap((page) => page.replace(/\/$/, "") || []),
]);

/** The pages of this computer and of others on the school's network, by address or by name. */
const LOOPBACK = /^https?:\/\/127\.0\.0\.1(:\d+)?$/;
const PRIVATE_NETWORK = /^https?:\/\/(10\.\d+|192\.168|172\.(1[6-9]|2\d|3[01]))\.\d+\.\d+(:\d+)?$/;
const NETWORK_NAME = /^https?:\/\/([a-z\d_-]+|[a-z\d_.-]+\.(local|lan))(:\d+)?$/;

/** "null" is a desktop window, whose page is a file: that of a pupil, too. */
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

/** On every response, whoever asks. */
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

/** Browsers also name the origin when a page posts to the server from which it came. */
const isOwnPage = ({ headers }: IncomingMessage, origin: string): boolean =>
  headers["sec-fetch-site"] === "same-origin" || origin.replace(/^https?:\/\//, "") === headers.host;

/** The frame sets these on every response, and they stay unless a route replaces one: nobody else needs to ask. */
export function corsHeadersFor(server: OriginLog, request: IncomingMessage): Record<string, string> {
  const origin = request.headers.origin ?? "";
  if (!origin) return ALWAYS;
  if (isAllowedOrigin(origin)) return { ...ALWAYS, "Access-Control-Allow-Origin": origin };
  if (!isOwnPage(request, origin)) logBlockedCorsOrigin(server, origin);
  return ALWAYS;
}
