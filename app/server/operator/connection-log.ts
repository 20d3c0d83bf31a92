// The log of recent events for the operator. It contains no network addresses.
import { createHash } from "node:crypto";
import { getDayKey } from "../period-keys.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { loggable } from "../request/sanitize.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { MAX_LOG_ENTRIES } from "../server-limits.ts";

/** The same value for one network until midnight UTC or the next start of the server. */
export const hashIpForLog = ({ IP_HASH_SALT, now }: ServerContext, address: string): string =>
  address &&
  createHash("sha256")
    .update(IP_HASH_SALT + getDayKey(now()) + networkKey(address))
    .digest("hex")
    .slice(0, 12);

export function logConnection(
  { server, request }: Pick<Exchange, "server" | "request">,
  type: string,
  { playerId, playerName, extra }: { playerId?: string; playerName?: string; extra?: string } = {},
): void {
  // The operator's page sends a request every ten seconds, which would fill the log.
  if (type === "admin_access") return;
  server.connectionLogs.push({
    timestamp: new Date(server.now()).toISOString(),
    type,
    ip: hashIpForLog(server, getClientIp(request)),
    playerId: loggable(playerId),
    playerName: loggable(playerName),
    details: loggable(extra),
  });
  if (server.connectionLogs.length > MAX_LOG_ENTRIES) server.connectionLogs.shift();
}
