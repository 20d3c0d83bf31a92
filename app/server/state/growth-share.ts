// Shares the remaining memory fairly. While there is plenty, everybody may store data freely. After that, one address may only
// use a part of what is left per hour. The small amounts that a player or teacher normally saves are always accepted, so that
// somebody who fills the server does not block others at his school.
import { HOUR_MS } from "../../core/durations.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { freeBytes, serverLoad } from "./capacity.ts";
import { countOf } from "./operation-records.ts";

const PLENTY = 0.5;
/** The part of the remaining memory that one address may use per hour. */
const SHARE = 0.1;
const LITTLE_BYTES = 16 * 1024;

const growthOf = ({ growth, now }: ServerContext, who: string) => countOf(growth, who, HOUR_MS, now());

/** Data is counted for the address until its share is used up, then for each account separately. */
function payerOf({ server, request }: Exchange, accountId: string) {
  const network = networkKey(getClientIp(request));
  const load = serverLoad(server);
  const left = load < PLENTY ? Number.POSITIVE_INFINITY : freeBytes(load);
  // Measured up to load 1, from which new accounts are refused: this way a single address never reaches it.
  const share = load < PLENTY ? left : SHARE * freeBytes(load, 1);
  return growthOf(server, network).count < share
    ? { left, payer: network }
    : { left, payer: `account ${accountId}`, isLate: true };
}

/** `bytes` is only called when memory is scarce. */
export function mayGrow(exchange: Exchange, accountId: string, bytes: () => number): boolean {
  const { left, payer, isLate } = payerOf(exchange, accountId);
  return !isLate || (left > 0 && growthOf(exchange.server, payer).count + bytes() < LITTLE_BYTES);
}

export function countGrowth(exchange: Exchange, accountId: string, bytes: number): void {
  if (bytes <= 0) return;
  const { payer } = payerOf(exchange, accountId);
  const growth = growthOf(exchange.server, payer);
  growth.count += bytes;
  exchange.server.growth.set(payer, growth);
}

/** The minimum memory for a record, its table entry and its text. */
const ROW_BYTES = 1024;

/** Wraps routes that store new data for the requesting player. */
export const growing =
  <Asked extends Exchange<never>, Names extends string[]>(
    route: (exchange: Asked, ...names: Names) => true | Promise<true>,
  ) =>
  async (exchange: Asked, ...names: Names): Promise<true> => {
    const { teacherId, parentId, studentId, playerId } = exchange.body;
    const accountId = sanitizeText(teacherId ?? parentId ?? studentId ?? playerId);
    const bytes = ROW_BYTES + JSON.stringify(exchange.body).length;
    if (!mayGrow(exchange, accountId, () => bytes)) return exchange.refuse(503, "Capacité serveur atteinte");
    await route(exchange, ...names);
    // Only a status of 200 proves that the request was authenticated.
    if (exchange.response.statusCode === 200) countGrowth(exchange, accountId, bytes);
    return true;
  };
