// Whether the player may ask the academy's service, and in whose name.

import { runtimeUi } from "../../../core/language/runtime-texts.ts";
import { viewData } from "../../../core/record/storage.ts";
import { canUsePublicInternet } from "../../../core/sharing/network-policy.ts";
import { specialModeSessionOwned } from "../../../modes/session/session.ts";
import { type AcademySession, academyCheckpoint } from "../../session/academy-session.ts";
import { academyGuard, isKept } from "../../session/actions.ts";

/** Whether this player may go online; `ignoreOffline`: whether he might, if he switched the offline mode off. */
export function academyOnlineAllowed(ignoreOffline = false): boolean {
  const data = viewData();
  return canUsePublicInternet(ignoreOffline ? { ...data, settings: { ...data.settings, offlineMode: false } } : data);
}

/** The academy is still open, and still this player's. Asked again after every wait. */
export const isSameSession = (session: AcademySession): boolean =>
  !session._finished && specialModeSessionOwned(session);

export const mayAsk = (session: AcademySession): boolean => isSameSession(session) && academyOnlineAllowed();

export const requestOwner = ({
  _specialOwnerId: playerId = "",
  _specialOwnerToken: accountToken = "",
}: AcademySession) => ({
  playerId,
  accountToken,
});

/** Before the player changes anything in his school: the device can still store what comes of it. */
export function isReady(session: AcademySession): boolean {
  const failure = runtimeUi(
    "La sauvegarde a échoué. Libérez de l’espace puis réessayez ; vos ressources sont conservées.",
  );
  return academyGuard(session) && isKept(session, academyCheckpoint(session), failure);
}
