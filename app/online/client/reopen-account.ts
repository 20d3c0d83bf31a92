// Authorises this device again with the recovery code that it stores, without asking the player. This is needed when newer
// devices of the account have taken its place.
import type { Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { accountOperations } from "./account-operations.ts";
import type { RoomRequestError } from "./request-error.ts";

/**
 * The last final refusal: 403 when the player has disconnected this device, 404 for an unknown code. It is not asked for again,
 * because all devices of a school share one limit of attempts.
 */
let refusal: { tried: string; error: RoomRequestError } | undefined;

/** True when the server accepts the owner's token again. Throws its refusal. */
export async function reopenAccount({ playerId, accountToken }: Owner): Promise<boolean> {
  const { recoveryCode } = viewData().profile;
  if (!recoveryCode || !accountToken) return false;
  const tried = `${recoveryCode} ${accountToken}`;
  if (refusal?.tried === tried) throw refusal.error;
  try {
    const account = await accountOperations.recoverAccount(ONLINE_SERVER_URL, recoveryCode, accountToken);
    // The experience ledger is bound to the player id. Under another id it could no longer be read.
    return account.playerId === playerId;
  } catch (caught) {
    const error = caught as RoomRequestError;
    if (error.status === 403 || error.status === 404) refusal = { tried, error };
    throw error;
  }
}
