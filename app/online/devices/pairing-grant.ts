// What a server grants as a pairing code, and how long it holds here.
import type { PairingGrant } from "../../rules/replies/account-replies.ts";
import { type PairingScope, parsePairingCode } from "../client/account-operations.ts";

const LONGEST_SECONDS = 900;

/** Throws unless it is a code of this choice that is valid now and opens nothing. */
export function readGrant(grant: PairingGrant, scope: PairingScope): { code: string; expiresAt: number } {
  const code = parsePairingCode(grant.pairingCode, scope);
  const { ttlSeconds = 0, permissions } = grant;
  if (grant.scope !== scope || !code || ttlSeconds <= 0 || permissions?.["recovery"] !== false)
    throw new Error("No pairing code");
  // From the time that is left, not from the moment that the server names: the clock of this device may be wrong.
  return { code, expiresAt: Date.now() + Math.min(ttlSeconds, LONGEST_SECONDS) * 1000 };
}
