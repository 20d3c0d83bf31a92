// What the player may ask of the academy's service, and in whose name.

import { appErrorUi, runtimeUi } from "../../../core/language/runtime-texts.ts";
import { viewData } from "../../../core/record/storage.ts";
import { abortAfter } from "../../../core/sharing/abort-after.ts";
import { canUsePublicInternet } from "../../../core/sharing/network-policy.ts";
import { checkpoint, isKept } from "../../../modes/session/kept-exercises/keeping.ts";
import { mayGoOn, specialModeSessionOwned } from "../../../modes/session/session.ts";
import type { RoomRequestError } from "../../../online/client/request-error.ts";
import { syncAccountInBackground } from "../../../online/sync/background-sync.ts";
import type { AcademySession } from "../../session/academy-session.ts";
import { schoolState } from "../school-state.ts";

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

/** While he waits for an answer his room stands still, and a browser may wait for minutes. */
const PATIENCE_MS = 30_000;
export const withPatience = () => ({ signal: abortAfter(PATIENCE_MS) });

/** Whether the account has the room as it is by now. */
export const bringToAccount = (): Promise<boolean> =>
  Promise.race([
    syncAccountInBackground(),
    new Promise<false>((resolve) => setTimeout(() => resolve(false), PATIENCE_MS)),
  ]);

/** What a failure says to the player. How a connection broke is of no use to him. */
export const reasonOf = (error: RoomRequestError, interrupted: string): string =>
  (error.status || error.code ? appErrorUi(error) : "") || interrupted;

/** Before the player changes anything in his school: the device can still store what comes of it. */
export function isReady(session: AcademySession): boolean {
  const failure = runtimeUi(
    "La sauvegarde a échoué. Libérez de l’espace puis réessayez ; vos ressources sont conservées.",
  );
  return mayGoOn(session) && isKept(session, checkpoint(session), failure);
}

/** A master leaves only when nobody remains. */
export function academyGuildCanLeave(session: AcademySession): boolean {
  const { school } = schoolState(session);
  return !school || school.ownerId !== requestOwner(session).playerId || school.members.length <= 1;
}

/** A service without roles lets every member spend. */
export function academyGuildCanSpend(session: AcademySession): boolean {
  const { features, school } = schoolState(session);
  return features.guildManagementBeta !== true || school?.permissions.spendTreasury === true;
}
