// Requests about accounts, their devices, and the codes that restore them or link them to a class or family.
import type { Player } from "./identity.ts";
import { ask, operations, send, sendIntroduced } from "./room-request.ts";

const createCode = sendIntroduced("POST /api/account/pairing-code");

export const accountOperations = operations({
  /** `accountToken` is the token that the restored account will accept from this device. */
  recoverAccount: (recoveryCode: string, accountToken = "") =>
    ask("POST /api/account/recover", {}, { body: { recoveryCode, accountToken } }),
  /** Like `recoverAccount`, with a help code that a teacher or a parent has requested. */
  redeemResetCode: (help: { resetCode: string; accountToken: string }) =>
    ask("POST /api/account/redeem-reset-code", {}, { body: help }),
  fetchAccountDevices: ({ playerId, accountToken }: Player) =>
    ask("GET /api/account/devices", { playerId }, { speaker: { playerId, accountToken } }),
  revokeAccountDevice: send("POST /api/account/devices/revoke", "playerId"),
  createAccountPairingCode: (payload: { scope: PairingScope; revoke?: boolean } & Partial<Player>) =>
    createCode({ ...payload, revoke: payload.revoke === true }),
  requestResetCode: send("POST /api/classes/reset-code-request", "teacherId"),
});

export type PairingScope = "family" | "class";

const LETTERS = "A-HJ-NP-Z2-9";
const QR_TEXT = new RegExp(`^TFXLINK1:(family|class):([${LETTERS}\\s-]+)$`, "i");
const CODE = new RegExp(`^([${LETTERS}]{4})([${LETTERS}]{4})([${LETTERS}]{4})$`);

/** A typed or scanned code as ABCD-EFGH-JKLM; "" for anything else, also for a code of the other scope. */
export function parsePairingCode(value: unknown, scope?: PairingScope): string {
  if (typeof value !== "string" || value.length > 80) return "";
  const [, scanned, code] = QR_TEXT.exec(value.trim()) ?? [];
  if (scanned && scope && scanned.toLowerCase() !== scope) return "";
  const letters = (code ?? value).toUpperCase().replace(/[\s-]/g, "");
  return CODE.exec(letters)?.slice(1).join("-") ?? "";
}
