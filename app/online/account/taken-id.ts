// A server that refuses this device: others may have crowded it out, or, since an id proves nothing, somebody has registered it
// there before its player came himself.
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { hasHadAccount } from "../client/identity.ts";
import { reopenAccount } from "../client/reopen-account.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { takeNewIdentity } from "./new-identity.ts";

/**
 * After the server has refused the player's token, as it does when others had to get in. Whose account it is opens it with his
 * recovery code; who never had one goes on under another id, with all that he has here. True: it is worth asking again.
 */
export async function comeBack(owner: Owner): Promise<boolean> {
  // What runs is signed with the old id.
  const mayLeave = () => isCurrentOwner(owner) && !hasHadAccount() && !runningActivity();
  if (!hasHadAccount() && !mayLeave()) return false;
  try {
    return await reopenAccount(owner);
  } catch (error) {
    if ((error as RoomRequestError).status !== 404 || !mayLeave() || !takeNewIdentity(mayLeave)) return false;
    if (state._classicOwner) state._classicOwner = currentOwner();
    return true;
  }
}
