// A family's code has six signs: in the long run, somebody with many addresses would find one that is open. The more wrong
// codes a day brings, the fewer each address may type; a parent who mistypes once or twice still comes in.
import { DAY_MS } from "../../core/durations.ts";
import { recoveryRateLimited } from "../accounts/recovery-attempts.ts";
import { getClientIp, siteKey } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { runningCount } from "../state/operation-records.ts";

/** An evening at school on which all parents open their families. */
const USUAL_MOST = 100;
const MOST_UNDER_ATTACK = 3;
/** Of all addresses, in a day. */
const ATTACK = 2000;
const ALL = "all";

const wrongToday = ({ wrongFamilyCodes, now }: ServerContext, network: string) =>
  runningCount(wrongFamilyCodes.get(network), DAY_MS, now()) ?? { count: 0, windowStart: now() };

/** False after a refusal. */
export function mayTryFamilyCode({ server, request, response }: Exchange): boolean {
  const { count, windowStart } = wrongToday(server, siteKey(getClientIp(request)));
  const most = wrongToday(server, ALL).count < ATTACK ? USUAL_MOST : MOST_UNDER_ATTACK;
  if (count < most) return true;
  logSuspiciousActivity("family_codes", request);
  return !recoveryRateLimited(response, (windowStart + DAY_MS - server.now()) / 1000);
}

export function countWrongFamilyCode({ server, request }: Exchange): void {
  for (const who of [siteKey(getClientIp(request)), ALL]) {
    const wrong = wrongToday(server, who);
    wrong.count++;
    server.wrongFamilyCodes.set(who, wrong);
  }
}
