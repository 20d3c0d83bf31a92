// Short-lived codes that let a teacher or parent follow a player. They give no access to the account.

import { leavesShare } from "../rooms/network-share.ts";
import { CODE_ALPHABET, generateRoomCode } from "../rooms/room-codes.ts";
import type { ServerContext } from "../server-context.ts";
import { MAX_PAIRING_CODES, MAX_PAIRING_CODES_PER_ADDRESS, PAIRING_CODE_TTL_MS } from "../server-limits.ts";
import type { PairingGrant } from "../state/account-records.ts";
import { HASH_LABELS, hashToken } from "../state/server-secret.ts";
import { authorizedDeviceHashes } from "./accounts.ts";

const CODE_LENGTH = 12;
const CODE = new RegExp(`^[${CODE_ALPHABET}]{${CODE_LENGTH}}$`);
const MAX_TYPED_LENGTH = 40;

/** "" when the text has the wrong format. */
export function normalizedPairingCode(value: unknown): string {
  if (typeof value !== "string" || value.length > MAX_TYPED_LENGTH) return "";
  const code = value.toUpperCase().replace(/[\s-]/g, "");
  return CODE.test(code) ? code : "";
}

const keyOf = (server: ServerContext, code: string) => hashToken(server, HASH_LABELS.pairingCode + code);

/** Removes expired codes, and codes whose device has lost its access. */
function prunePairingCodes({ accountPairingCodes, rankings, now }: ServerContext): void {
  const time = now();
  for (const [key, { playerId, expiresAt, deviceHash }] of accountPairingCodes) {
    const account = expiresAt > time ? rankings.get(playerId) : undefined;
    if (!account || !authorizedDeviceHashes(account).includes(deviceHash)) accountPairingCodes.delete(key);
  }
}

/** `key` is needed to delete the grant after use. */
export function pairingGrant(
  server: ServerContext,
  code: string,
  scope: PairingGrant["scope"],
): (PairingGrant & { key: string }) | undefined {
  prunePairingCodes(server);
  if (!code) return;
  const key = keyOf(server, code);
  const grant = server.accountPairingCodes.get(key);
  return grant?.scope === scope ? { ...grant, key } : undefined;
}

export function deletePairingGrants(
  { accountPairingCodes }: ServerContext,
  playerId: string,
  scope?: PairingGrant["scope"],
): void {
  for (const [key, grant] of accountPairingCodes)
    if (grant.playerId === playerId && (!scope || grant.scope === scope)) accountPairingCodes.delete(key);
}

/** Replaces the player's previous code of this scope. Undefined when there are too many codes. */
export function issuePairingCode(
  server: ServerContext,
  playerId: string,
  scope: PairingGrant["scope"],
  deviceToken: string,
  network?: string,
): { code: string; expiresAt: number } | undefined {
  const { accountPairingCodes, now } = server;
  prunePairingCodes(server);
  deletePairingGrants(server, playerId, scope);
  // Replaces the oldest code of the address if it has reached its limit.
  leavesShare(server, accountPairingCodes, MAX_PAIRING_CODES_PER_ADDRESS, network, () => true);
  if (accountPairingCodes.size >= MAX_PAIRING_CODES) return;
  let code: string;
  do code = generateRoomCode(CODE_LENGTH);
  while (accountPairingCodes.has(keyOf(server, code)));
  const expiresAt = now() + PAIRING_CODE_TTL_MS;
  const deviceHash = hashToken(server, deviceToken);
  accountPairingCodes.set(keyOf(server, code), { _openedFrom: network, playerId, scope, expiresAt, deviceHash });
  return { code, expiresAt };
}
