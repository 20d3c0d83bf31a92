// Handles a server that refuses this device's token: newer devices have taken its place, or somebody else has registered the
// player's id there first, since an id is not secret.
import { runningActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { hasHadAccount } from "../client/identity.ts";
import { reopenAccount } from "../client/reopen-account.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { takeNewIdentity } from "./new-identity.ts";

/**
 * Called after the server has refused the token. A player who has an account is authorised again by his recovery code; a player
 * who never had one gets a new id and keeps the progress. True when the request should be sent again.
 */
export async function comeBack(owner: Owner): Promise<boolean> {
  // A running game is bound to the old id.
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
