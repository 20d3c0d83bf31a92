// An id proves nothing: somebody may have registered it at the server before its player came there himself.
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { accountOperations } from "../client/account-operations.ts";
import { hasHadAccount } from "../client/identity.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { takeNewIdentity } from "./new-identity.ts";

/**
 * After the server has refused the player's token. Whose account it is opens it with his recovery code; who never had one
 * goes on under another id, with all that he has here. True: it is worth asking again.
 */
export async function leaveTakenId(owner: Owner): Promise<boolean> {
  const { recoveryCode } = viewData().profile;
  // What runs is signed with the old id.
  const isCurrent = () => isCurrentOwner(owner) && !hasHadAccount() && !runningActivity();
  if (!recoveryCode || !isCurrent()) return false;
  try {
    const { playerId } = await accountOperations.recoverAccount(ONLINE_SERVER_URL, recoveryCode, owner.accountToken);
    return playerId === owner.playerId;
  } catch (error) {
    if ((error as RoomRequestError).status !== 404 || !takeNewIdentity(isCurrent)) return false;
    if (state._classicOwner) state._classicOwner = currentOwner();
    return true;
  }
}
