// Leaves the room. If the server does not confirm it, the player can try again or close the room on this device only.

import { stopActivity } from "../../core/activity.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { showQuitConfirmModal } from "../../core/screen/quit-modal.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuAccueilEnLigne } from "../home/online-home.ts";
import {
  conquestApi,
  conquestErrorMessage,
  conquestNotice,
  isRoomGone,
  type RoomRequest,
} from "./conquest-requests.ts";
import { conquestIdentity, conquestIsCurrent, conquestSaveResume, currentVisit } from "./conquest-session.ts";

/** Returns true when the player has left. The caller then has to draw another screen. */
export async function leaveConquestRoom({ confirmed = false } = {}): Promise<boolean> {
  const session = currentVisit()?.session;
  if (!session) {
    stopActivity();
    return true;
  }
  if (session.busy) return false;
  const { code, matchId, status } = session.room;
  if (!confirmed && (status === "playing" || status === "reveal")) {
    const message = runtimeUi("Quitter le salon ? Votre camp sera informé de votre départ.");
    const warning = runtimeUi("Votre construction de la manche ne sera plus disponible.");
    if (!(await showQuitConfirmModal({ message, warning })) || !conquestIsCurrent(session) || session.busy)
      return false;
  }
  session.busy = true;
  conquestNotice(runtimeUi("Départ du salon en cours…"));
  try {
    await RoomClient.leaveConquest(ONLINE_SERVER_URL, { code, matchId, ...conquestIdentity() });
  } catch (error) {
    if (!conquestIsCurrent(session)) return false;
    if (!isRoomGone(error as RoomRequestError)) {
      session.busy = false;
      session.leaveFailed = true;
      session.message = runtimeUi(
        "Le départ n’a pas pu être confirmé. Le code {code} reste enregistré pour reprendre ou réessayer.",
        { code },
      );
      session.draw(session);
      return false;
    }
  }
  if (!conquestIsCurrent(session)) return false;
  conquestSaveResume();
  stopActivity();
  return true;
}

/** Leaves a room that this page does not show. Returns false when the player stays or the server cannot be reached. */
export async function leaveFormerRoom(code: string): Promise<boolean> {
  try {
    const ask: RoomRequest = (as, options) => RoomClient.getConquest(ONLINE_SERVER_URL, { ...as, code }, options);
    const { matchId, status } = await conquestApi(ask);
    if (status === "playing" || status === "reveal") {
      const message = runtimeUi("Quitter le salon ? Votre camp sera informé de votre départ.");
      if (!(await showQuitConfirmModal({ message, warning: "" }))) return false;
    }
    await RoomClient.leaveConquest(ONLINE_SERVER_URL, { code, matchId, ...conquestIdentity() });
  } catch (error) {
    if (!isRoomGone(error as RoomRequestError)) {
      conquestNotice(conquestErrorMessage(error as RoomRequestError));
      return false;
    }
  }
  conquestSaveResume();
  return true;
}

export async function quitterConquete(options?: { confirmed?: boolean }): Promise<boolean> {
  const isOut = await leaveConquestRoom(options);
  if (isOut) menuAccueilEnLigne();
  return isOut;
}

/** Closes the room on this device only, for when the server cannot be reached. The player keeps the seat. */
export function quitterConqueteLocalement(): void {
  const code = currentVisit()?.session?.room.code;
  const notice = runtimeUi("Le code {code} reste disponible dans Conquête des nombres pour reprendre le salon.", {
    code,
  });
  stopActivity();
  menuAccueilEnLigne(code ? { notice } : {});
}
