// Accounts, their devices, and the codes that bring them back or link them to a class or a family.
import type { AccountReplies } from "../../rules/replies/account-replies.ts";
import type { Player } from "./identity.ts";
import { get, operations, post, postIntroduced } from "./room-request.ts";

const createCode = postIntroduced("/api/account/pairing-code", ["playerId", "accountToken", "scope", "revoke"]);

export const accountOperations = operations<AccountReplies>()({
  /** The token is the one that the restored account is to accept from this device. */
  recoverAccount: (recoveryCode: string, accountToken = "") => ({
    method: "POST",
    path: "/api/account/recover",
    body: { recoveryCode, accountToken },
  }),
  /** The same with a help code, which a teacher or a parent has asked for. */
  redeemResetCode: post("/api/account/redeem-reset-code", ["resetCode", "accountToken"], { accountToken: "" }),
  fetchAccountDevices: ({ playerId, accountToken }: Player) => get("/api/account/devices", { playerId }, accountToken),
  revokeAccountDevice: post("/api/account/devices/revoke", ["playerId", "accountToken", "deviceId"]),
  createAccountPairingCode: (payload: { scope: PairingScope; revoke?: boolean } & Partial<Player>) =>
    createCode({ ...payload, revoke: payload.revoke === true }),
  requestResetCode: post("/api/classes/reset-code-request", ["teacherId", "accountToken", "classId", "playerId"]),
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
