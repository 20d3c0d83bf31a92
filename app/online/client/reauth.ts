// When a server refuses the device's token, the recovery code authorises the device again, and the request is repeated.

import { offer } from "../../core/page.ts";
import { currentOwner, isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { watchScreen } from "../../core/screen/screen.ts";
import { syncAccountInBackground } from "../sync/background-sync.ts";
import { markRemoteAccountDeleted } from "./deleted-account.ts";
import { localProfile } from "./identity.ts";
import { reopenAccount } from "./reopen-account.ts";
import { type RoomRequestError, requestError } from "./request-error.ts";

const STALE = "REQUEST_STALE";

/** Whether `owner` is still the player of this device, with an account that is not deleted. */
export const isCurrentAccount = (owner?: Owner): boolean =>
  owner !== undefined && isCurrentOwner(owner) && !viewData().profile.remoteAccountDeleted;

/** The current player, and whether player and screen are still the same when an answer arrives. */
export function askHere(): { owner: Owner; isCurrent: () => boolean } {
  const owner = currentOwner();
  const stands = watchScreen();
  return { owner, isCurrent: () => isCurrentAccount(owner) && stands() };
}

const staleRequest = (): RoomRequestError =>
  requestError("La requête appartient à une autre session.", { code: STALE });

/** The player of this device has changed during the request. The error is not shown to anybody. */
export const isStaleRequest = (error: unknown): boolean => (error as RoomRequestError)?.code === STALE;

/** True when the server accepts the owner's token again. */
async function reauthAccountToken(owner = currentOwner()): Promise<boolean> {
  if (!isCurrentAccount(owner)) return false;
  const isOpen = await reopenAccount(owner).catch(() => false);
  if (!isOpen || !isCurrentAccount(owner)) return false;
  // The synchronisations since the refusal have failed, and the page shows this until one succeeds.
  void syncAccountInBackground();
  return true;
}

const isRefusedToken = ({ status, message }: RoomRequestError) =>
  status === 403 || /token invalide|\b403\b/i.test(message);

/** `request` reads the identity from the record each time it runs. */
export async function withReauthRetry<T>(request: () => Promise<T>, owner = currentOwner()): Promise<T> {
  if (localProfile()?.remoteAccountDeleted)
    throw requestError("Ce compte en ligne a été supprimé. Crée un nouveau compte depuis ton profil.");
  const refuseStale = () => {
    if (!isCurrentAccount(owner)) throw staleRequest();
  };
  for (let isRetry = false; ; isRetry = true) {
    refuseStale();
    try {
      const result = await request();
      refuseStale();
      return result;
    } catch (caught) {
      const error = caught as RoomRequestError;
      refuseStale();
      if (error.status === 410 && error.code === "account_deleted") markRemoteAccountDeleted(owner.playerId);
      if (isRetry || !isRefusedToken(error) || !(await reauthAccountToken(owner))) throw error;
    }
  }
}

offer({ withReauthRetry });
