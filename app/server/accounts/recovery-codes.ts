// The permanent recovery code of an account, which gives access to the account on a new device.
import { getClientIp } from "../request/client-address.ts";
import { generateRoomCode } from "../rooms/room-codes.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken, hashTokenLegacy, safeTokenCompare } from "../state/server-secret.ts";
import { countAccountCreation } from "./new-accounts.ts";

const CODE_LENGTH = 8;
const MAX_DRAWS = 32;

/** "" when the text has the wrong format. Short codes, for help and families, have the format XXX-XXX. */
export function normalizedRecoveryCode(value: unknown, short = false): string {
  if (typeof value !== "string" || value.length > 128) return "";
  const code = value.trim().toUpperCase();
  if (!short) return /^[A-Z\d-]{6,64}$/.test(code) ? code : "";
  const signs = code.replace(/\s/g, "").replace("-", "");
  return /^[A-Z\d]{6}$/.test(signs) ? `${signs.slice(0, 3)}-${signs.slice(3)}` : "";
}

/** Returns a test for many accounts, which hashes the code only once. */
export function recoveryCodeTest(server: ServerContext, code: string): (entry: AccountEntry) => boolean {
  const current = hashToken(server, code);
  const legacy = hashTokenLegacy(code);
  return (entry) => {
    const stored = entry?.recoveryHash;
    if (!stored) return Boolean(entry?.recoveryCode) && safeTokenCompare(entry.recoveryCode, code);
    // A plain comparison is safe here: an attacker cannot choose the bytes of a keyed hash, so timing reveals nothing.
    return stored === current || (stored.length === legacy.length && safeTokenCompare(stored, legacy));
  };
}

interface UniqueCode {
  code: string;
  /** The new code, when the requested one was taken. */
  replacement: string | null;
}

export function uniqueRecoveryCode(
  server: ServerContext,
  playerId: string,
  requested: string,
  forceNew = false,
): UniqueCode {
  const isTaken = (code: string) => {
    const isHeldBy = recoveryCodeTest(server, code);
    for (const [id, entry] of server.rankings) if (id !== playerId && isHeldBy(entry)) return true;
    return false;
  };
  if (!forceNew && (!requested || !isTaken(requested))) return { code: requested, replacement: null };
  for (let draw = 0; draw < MAX_DRAWS; draw++) {
    const code = generateRoomCode(CODE_LENGTH);
    if (!isTaken(code)) return { code, replacement: code };
  }
  throw new Error("Impossible de générer un code de récupération unique");
}

/**
 * Checks the code that a new account proposes. Null when an answer was sent. The answer reveals whether somebody else has the
 * code, so a taken code counts as an additional new account of the network. It does not count as a recovery attempt: otherwise
 * wrong codes typed at the same address could stop a class from registering.
 */
export function guardedUniqueRecoveryCode(
  { server, request, refuse }: Exchange,
  playerId: string,
  proposed: unknown,
): UniqueCode | null {
  const code = normalizedRecoveryCode(proposed);
  if (proposed && !code) {
    refuse(400, "Code invalide");
    return null;
  }
  const choice = uniqueRecoveryCode(server, playerId, code);
  if (choice.replacement) countAccountCreation(server, getClientIp(request));
  return choice;
}
