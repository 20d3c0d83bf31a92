// What the player may request from the academy service, and the account that a request is made for.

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

/** Whether this player may go online. `ignoreOffline`: ignores the offline mode, which the player can switch off. */
export function academyOnlineAllowed(ignoreOffline = false): boolean {
  const data = viewData();
  return canUsePublicInternet(ignoreOffline ? { ...data, settings: { ...data.settings, offlineMode: false } } : data);
}

/** Whether the academy is still open for the same player. To be checked after every wait. */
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

/** The room cannot change during a request, and without a limit a browser may wait for minutes. */
const PATIENCE_MS = 30_000;
export const withPatience = () => ({ signal: abortAfter(PATIENCE_MS) });

/** Returns whether the account has the current room. */
export const bringToAccount = (): Promise<boolean> =>
  Promise.race([
    syncAccountInBackground(),
    new Promise<false>((resolve) => setTimeout(() => resolve(false), PATIENCE_MS)),
  ]);

/** The message after a failure. Technical details of a broken connection are left out. */
export const reasonOf = (error: RoomRequestError, interrupted: string): string =>
  (error.status || error.code ? appErrorUi(error) : "") || interrupted;

/** Before any change of the school: checks that the device can store the result. */
export function isReady(session: AcademySession): boolean {
  const failure = runtimeUi(
    "La sauvegarde a échoué. Libérez de l’espace puis réessayez ; vos ressources sont conservées.",
  );
  return mayGoOn(session) && isKept(session, checkpoint(session), failure);
}

/** A master can leave only as the last member. */
export function academyGuildCanLeave(session: AcademySession): boolean {
  const { school } = schoolState(session);
  return !school || school.ownerId !== requestOwner(session).playerId || school.members.length <= 1;
}

/** Without roles in the service, every member may spend tokens. */
export function academyGuildCanSpend(session: AcademySession): boolean {
  const { features, school } = schoolState(session);
  return features.guildManagementBeta !== true || school?.permissions.spendTreasury === true;
}
