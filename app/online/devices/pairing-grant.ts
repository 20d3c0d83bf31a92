// Checks the pairing code that the server has granted, and computes until when it is valid by this device's clock.
import type { PairingGrant } from "../../rules/replies/account-replies.ts";
import { type PairingScope, parsePairingCode } from "../client/account-operations.ts";

const LONGEST_SECONDS = 900;

/** Throws unless the code is valid now, is for this scope and gives no access to the account. */
export function readGrant(grant: PairingGrant, scope: PairingScope): { code: string; expiresAt: number } {
  const code = parsePairingCode(grant.pairingCode, scope);
  const { ttlSeconds = 0, permissions } = grant;
  if (grant.scope !== scope || !code || ttlSeconds <= 0 || permissions?.["recovery"] !== false)
    throw new Error("No pairing code");
  // Calculated from the remaining time, not from the end that the server sends, because this clock may be wrong.
  return { code, expiresAt: Date.now() + Math.min(ttlSeconds, LONGEST_SECONDS) * 1000 };
}
