// What a server grants as a pairing code, and how long it holds here.
import type { PairingGrant } from "../../rules/replies/account-replies.ts";
import { type PairingScope, parsePairingCode } from "../client/account-operations.ts";

const LONGEST_SECONDS = 900;
/** Two clocks never agree. */
const TOLERANCE_MS = 5000;

/** Throws unless it is a code of this choice that is valid now and opens nothing. */
export function readGrant(grant: PairingGrant, scope: PairingScope): { code: string; expiresAt: number } {
  const code = parsePairingCode(grant.pairingCode, scope);
  const expiresAt = expiryOf(grant);
  if (grant.scope !== scope || !code || !expiresAt || grant.permissions?.["recovery"] !== false)
    throw new Error("No pairing code");
  return { code, expiresAt };
}

/** From the time that is left: the clock of this device may be wrong. Older servers only name the moment. */
function expiryOf({ ttlSeconds, expiresAt }: PairingGrant): number {
  const now = Date.now();
  if (ttlSeconds !== undefined) return ttlSeconds > 0 ? now + Math.min(ttlSeconds, LONGEST_SECONDS) * 1000 : 0;
  const moment = Date.parse(expiresAt ?? "");
  return moment > now && moment <= now + LONGEST_SECONDS * 1000 + TOLERANCE_MS ? moment : 0;
}
