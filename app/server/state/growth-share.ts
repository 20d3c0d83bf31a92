// While there is plenty of room, everybody may store what he likes. After that no address may take so much of what is left that
// the others could not save any more.
import { HOUR_MS } from "../../core/durations.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import type { Exchange } from "../server-context.ts";
import { freeBytes, serverLoad } from "./capacity.ts";
import { runningCount } from "./operation-records.ts";

const PLENTY = 0.5;
/** Of what is left, in an hour. */
const SHARE = 0.1;

const networkOf = ({ request }: Exchange): string => networkKey(getClientIp(request));

export function mayGrow(exchange: Exchange): boolean {
  const { server } = exchange;
  const load = serverLoad(server);
  const grown = runningCount(server.growthByIp.get(networkOf(exchange)), HOUR_MS, server.now());
  return load < PLENTY || (grown?.count ?? 0) < SHARE * freeBytes(load);
}

export function countGrowth(exchange: Exchange, bytes: number): void {
  if (bytes <= 0) return;
  const { growthByIp, now } = exchange.server;
  const network = networkOf(exchange);
  const grown = runningCount(growthByIp.get(network), HOUR_MS, now()) ?? { count: 0, windowStart: now() };
  grown.count += bytes;
  growthByIp.set(network, grown);
}
