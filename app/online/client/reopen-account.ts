// The recovery code that this device keeps opens the account to it again, without a word to the player: others had to get in, and
// it has made room.
import type { Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { accountOperations } from "./account-operations.ts";
import type { RoomRequestError } from "./request-error.ts";

/** The server's last word: 403, the player has sent this device away; 404, the code is none. A whole school shares the tries. */
let refusal: { tried: string; error: RoomRequestError } | undefined;

/** True when the server accepts the owner's token again. Throws its refusal. */
export async function reopenAccount({ playerId, accountToken }: Owner): Promise<boolean> {
  const { recoveryCode } = viewData().profile;
  if (!recoveryCode || !accountToken) return false;
  const tried = `${recoveryCode} ${accountToken}`;
  if (refusal?.tried === tried) throw refusal.error;
  try {
    const account = await accountOperations.recoverAccount(ONLINE_SERVER_URL, recoveryCode, accountToken);
    // The experience of this record is bound to its player: under another one's name it could not be read any more.
    return account.playerId === playerId;
  } catch (caught) {
    const error = caught as RoomRequestError;
    if (error.status === 403 || error.status === 404) refusal = { tried, error };
    throw error;
  }
}
