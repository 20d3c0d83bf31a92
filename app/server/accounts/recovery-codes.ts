// The permanent recovery code of an account: who has it gets the account on a new device.
import { getClientIp } from "../request/client-address.ts";
import { generateRoomCode } from "../rooms/room-codes.ts";
import type { Exchange, ServerContext } from "../server-context.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken, hashTokenLegacy, safeTokenCompare } from "../state/server-secret.ts";
import { countAccountCreation } from "./new-accounts.ts";

const CODE_LENGTH = 8;
const MAX_DRAWS = 32;

/** "" when it cannot be a code. Short codes, for help and families, have the form XXX-XXX. */
export function normalizedRecoveryCode(value: unknown, short = false): string {
  if (typeof value !== "string" || value.length > 128) return "";
  const code = value.trim().toUpperCase();
  if (!short) return /^[A-Z\d-]{6,64}$/.test(code) ? code : "";
  const signs = code.replace(/\s/g, "").replace("-", "");
  return /^[A-Z\d]{6}$/.test(signs) ? `${signs.slice(0, 3)}-${signs.slice(3)}` : "";
}

/** A test for many accounts: the code is hashed only once. */
export function recoveryCodeTest(server: ServerContext, code: string): (entry: AccountEntry) => boolean {
  const current = hashToken(server, code);
  const legacy = hashTokenLegacy(code);
  return (entry) => {
    const stored = entry?.recoveryHash;
    if (!stored) return Boolean(entry?.recoveryCode) && safeTokenCompare(entry.recoveryCode, code);
    // Nobody can aim at a keyed hash, so its comparison may stop early.
    return stored === current || (stored.length === legacy.length && safeTokenCompare(stored, legacy));
  };
}

interface UniqueCode {
  code: string;
  /** The code drawn instead of the requested one. */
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
 * The code that an account without one proposes. Null after it has answered. The reply tells whether somebody else has
 * the code, so a taken one counts as an account more of those that a network may create. It is no
 * recovery attempt: a class that registers must not be held up by the wrong codes that somebody types beside it.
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
