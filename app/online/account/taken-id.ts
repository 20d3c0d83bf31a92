// A server that refuses this device: others may have crowded it out, or, since an id proves nothing, somebody has registered it
// there before its player came himself.
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { accountOperations } from "../client/account-operations.ts";
import { hasHadAccount } from "../client/identity.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { takeNewIdentity } from "./new-identity.ts";

/** The server has said that the stored code does not open the account to it. */
let lockedOut = "";

/**
 * After the server has refused the player's token, as it does when others had to get in. Whose account it is opens it with his
 * recovery code; who never had one goes on under another id, with all that he has here. True: it is worth asking again.
 */
export async function comeBack(owner: Owner): Promise<boolean> {
  const { recoveryCode } = viewData().profile;
  // What runs is signed with the old id.
  const mayLeave = () => isCurrentOwner(owner) && !hasHadAccount() && !runningActivity();
  if (!recoveryCode || owner.accountToken === lockedOut || !(hasHadAccount() || mayLeave())) return false;
  try {
    const { playerId } = await accountOperations.recoverAccount(ONLINE_SERVER_URL, recoveryCode, owner.accountToken);
    return playerId === owner.playerId;
  } catch (error) {
    const { status } = error as RoomRequestError;
    if (status === 403 || status === 404) lockedOut = owner.accountToken;
    if (status !== 404 || !mayLeave() || !takeNewIdentity(mayLeave)) return false;
    if (state._classicOwner) state._classicOwner = currentOwner();
    return true;
  }
}
