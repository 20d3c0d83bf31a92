// Limits wrong invitation codes of families. The codes have six characters, so an attacker with many addresses could find a
// valid one in the long run. The limit for each address gets lower when there are many wrong codes on a day, but always allows
// for a few typing errors.
import { DAY_MS } from "../../core/durations.ts";
import { recoveryRateLimited } from "../accounts/recovery-attempts.ts";
import { getClientIp, siteKey } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import { countOf } from "../state/operation-records.ts";

/** High enough for an evening at school on which all parents create their families. */
const USUAL_MOST = 100;
/** For one account, so that a single account cannot use up the limit of its school's address. */
const MOST_OF_ONE = 10;
const MOST_UNDER_ATTACK = 3;
/** The number of wrong codes per day, from all addresses, that counts as an attack. */
const ATTACK = 2000;
const ALL = "all";

const wrongToday = ({ wrongFamilyCodes, now }: ServerContext, who: string) =>
  countOf(wrongFamilyCodes, who, DAY_MS, now());

/** A limiter key of its own, so that wrong recovery codes typed at an address do not block families there, and vice versa. */
export const familiesHere = ({ request }: Exchange): string => `families ${siteKey(getClientIp(request))}`;

/** False when a refusal was sent. The parent must be authenticated before. */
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
