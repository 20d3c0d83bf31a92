// While there is plenty of room, everybody may store what he likes. After that no address may take so much of what is left that
// the others could not save any more. The little that a player or a teacher brings in an hour always finds its place: somebody
// who fills the server must not shut out the school around him.
import { HOUR_MS } from "../../core/durations.ts";
import { getClientIp, networkKey } from "../request/client-address.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { freeBytes, serverLoad } from "./capacity.ts";
import { countOf } from "./operation-records.ts";

const PLENTY = 0.5;
/** Of what is left, in an hour. */
const SHARE = 0.1;
const LITTLE_BYTES = 16 * 1024;

const growthOf = ({ growth, now }: ServerContext, who: string) => countOf(growth, who, HOUR_MS, now());

/** Who pays for what is stored: the address, and once it has had its share, each account for itself. */
function payerOf({ server, request }: Exchange, accountId: string) {
  const network = networkKey(getClientIp(request));
  const load = serverLoad(server);
  const left = load < PLENTY ? Number.POSITIVE_INFINITY : freeBytes(load);
  // Nobody alone brings the server to where it takes no new accounts, however many hours he has.
  const share = load < PLENTY ? left : SHARE * freeBytes(load, 1);
  return growthOf(server, network).count < share
    ? { left, payer: network }
    : { left, payer: `account ${accountId}`, isLate: true };
}

/** `bytes`: asked only where room is scarce. */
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

/** A record, its place in a table and its text take at least so much. */
const ROW_BYTES = 1024;

/** For routes that keep something new of whoever asks. */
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
    // Who has not proven that he is this player was refused.
    if (exchange.response.statusCode === 200) countGrowth(exchange, accountId, bytes);
    return true;
  };
