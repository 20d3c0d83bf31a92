// Logs refused requests for the operator: one line per minute for each reason and network address.
import type { IncomingMessage } from "node:http";
import { getClientIp, networkKey } from "./client-address.ts";
import { loggable } from "./sanitize.ts";

const QUIET_MS = 60_000;
const MAX_TOLD = 5000;

/** When each refusal was last logged. Shared by all servers of the process. */
const told = new Map<string, number>();

function isNews(reason: string, address: string): boolean {
  const [key, now] = [`${reason} ${networkKey(address)}`, performance.now()];
  if (now - (told.get(key) ?? Number.NEGATIVE_INFINITY) < QUIET_MS) return false;
  if (told.size >= MAX_TOLD) told.clear();
  told.set(key, now);
  return true;
}

/** `details` must not contain secrets. */
export function logSuspiciousActivity(
  reason: string,
  request: IncomingMessage,
  details: Record<string, unknown> = {},
): void {
  const address = getClientIp(request);
  if (!isNews(reason, address)) return;
  const items = Object.entries(details).map(([key, value]) => `${key}=${loggable(value)}`);
  console.warn(["[SECURITY]", reason, `IP=${address}`, ...items].join(" "));
}
