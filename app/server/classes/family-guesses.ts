// A family's code has six signs: in the long run, somebody with many addresses would find one that is open. The more wrong
// codes a day brings, the fewer each address may type; a parent who mistypes once or twice still comes in.
import { DAY_MS } from "../../core/durations.ts";
import { recoveryRateLimited } from "../accounts/recovery-attempts.ts";
import { getClientIp, siteKey } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { countOf } from "../state/operation-records.ts";

/** An evening at school on which all parents open their families. */
const USUAL_MOST = 100;
/** Of one account, so that it takes several to use up what the school has. */
const MOST_OF_ONE = 10;
const MOST_UNDER_ATTACK = 3;
/** Of all addresses, in a day. */
const ATTACK = 2000;
const ALL = "all";

const wrongToday = ({ wrongFamilyCodes, now }: ServerContext, who: string) =>
  countOf(wrongFamilyCodes, who, DAY_MS, now());

/** Parents must not wait for somebody who types wrong codes of accounts beside them, nor players for wrong ones of families. */
export const familiesHere = ({ request }: Exchange): string => `families ${siteKey(getClientIp(request))}`;

/** False after a refusal. The parent is proven. */
export function mayTryFamilyCode({ server, request, response }: Exchange, parentId: string): boolean {
  const isAttack = wrongToday(server, ALL).count >= ATTACK;
  const waits = [
    { ...wrongToday(server, `account ${parentId}`), most: MOST_OF_ONE },
    { ...wrongToday(server, siteKey(getClientIp(request))), most: isAttack ? MOST_UNDER_ATTACK : USUAL_MOST },
  ]
    .filter(({ count, most }) => count >= most)
    .map(({ windowStart }) => windowStart + DAY_MS - server.now());
  if (!waits.length) return true;
  logSuspiciousActivity("family_codes", request);
  return !recoveryRateLimited(response, Math.max(...waits) / 1000);
}

export function countWrongFamilyCode({ server, request }: Exchange, parentId: string): void {
  for (const who of [`account ${parentId}`, siteKey(getClientIp(request)), ALL]) {
    const wrong = wrongToday(server, who);
    wrong.count++;
    server.wrongFamilyCodes.set(who, wrong);
  }
}
