// Digests of requests for their receipts. Stored receipts are compared with them, so the order of the fields must not
// change.
import { createHash } from "node:crypto";
import type { AcademyRoom } from "../../rules/academy/room/room-record.ts";
import type { DepositReceipt, EquipReceipt, PurchaseReceipt } from "./school-record.ts";

export const sha256 = (text: string): string => createHash("sha256").update(text).digest("hex");
export const digestOf = (request: object): string => sha256(JSON.stringify(request));

export const depositDigest = (
  playerId: string,
  { schoolId, recipeId, quantity }: Pick<DepositReceipt, "schoolId" | "recipeId" | "quantity">,
  room: AcademyRoom,
): string => digestOf({ playerId, schoolId, recipeId, quantity, room });

export const purchaseDigest = (
  playerId: string,
  { schoolId, itemId }: Pick<PurchaseReceipt, "schoolId" | "itemId">,
): string => digestOf({ playerId, schoolId, itemId });

export const equipDigest = (
  playerId: string,
  { itemId, kind, expectedRevision }: Pick<EquipReceipt, "itemId" | "kind" | "expectedRevision">,
): string => digestOf({ playerId, itemId, kind, expectedRevision });
