// Enters a room: a new one, a friend's, or the one that the player has not left.

import { runtimeUi } from "../../core/language/runtime-texts.ts";
import { page } from "../../core/page.ts";
import { isCurrentOwner } from "../../core/record/owner.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { getSpecialModeLevelsForProfile } from "../../modes/session/levels.ts";
import { ConquestRules } from "../../rules/conquest/conquest-rules.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { ensureOnlinePseudo } from "../home/online-name.ts";
import { noteOpenGame } from "../matches/closed-page.ts";
import { conquestAcceptRoom, followConquest, followPageVisits } from "./conquest-follow.ts";
import {
  conquestApi,
  conquestErrorMessage,
  conquestNotice,
  isInAnotherRoom,
  type RoomRequest,
} from "./conquest-requests.ts";
import { renderConquete } from "./conquest-screen.ts";
import {
  type ConquestSession,
  type ConquestVisit,
  conquestAccess,
  conquestIdentity,
  conquestResumeCode,
  conquestSaveResume,
  currentVisit,
  isRoomCode,
} from "./conquest-session.ts";

/** Pupils can choose their own level and lower ones, adults any level. */
export const conquestLevels = () => getSpecialModeLevelsForProfile(ConquestRules.LEVELS, viewData());

/** Offers the room that the player has opened on another device. Returns false when the server does not name one. */
async function offerOwnRoom(visit: ConquestVisit): Promise<boolean> {
  const ask: RoomRequest = (as, options) => RoomClient.getConquest(ONLINE_SERVER_URL, { ...as, code: "" }, options);
  // A failure becomes null, so that the caller shows the error that led here and not this second
  // one.
  const room = await conquestApi(ask).catch(() => null);
  // The player may have left during the request. The stored code and the menu must then stay as
  // they are.
  if (!room || currentVisit() !== visit) return false;
  conquestSaveResume(room.code);
  const text = "Vous êtes encore dans un autre salon. Reprenez-le, ou oubliez-le pour en sortir.";
  page.menuConquete?.({ notice: runtimeUi(text) });
  return true;
}

/**
 * The common path of creating and joining. It resolves with true only once the session is attached
 * to the visit and followed. The visit is checked again after waiting, because the player can
 * leave while the server answers.
 */
async function conquestEnter(visit: ConquestVisit, request: RoomRequest): Promise<boolean> {
  const isHere = () => currentVisit() === visit;
  if (!isHere() || visit.isEntering || !conquestAccess()) return false;
  ensureOnlinePseudo();
  const identity = conquestIdentity();
  const { playerId: owner, accountToken: ownerToken } = identity;
  if (!owner) {
    const text = "Votre profil n’est pas encore prêt. Revenez au profil avant de rejoindre un salon.";
    conquestNotice(runtimeUi(text));
    return false;
  }
  // Set before the first `await`, so a second click finds it and is turned away by the check
  // above. Both outcomes of the request clear it.
  visit.isEntering = true;
  conquestNotice(runtimeUi("Connexion au salon…"));
  try {
    const room = await conquestApi(request);
    visit.isEntering = false;
    // The answer is also useless when the account has changed in the meantime, as the seat belongs
    // to the identity that was read before the request.
    if (!isHere() || !isCurrentOwner(identity)) {
      // Another visit may have entered this very room for the same owner while this one waited.
      // Giving the seat back would then throw the player out of the room on the screen.
      const other = currentVisit()?.session;
      // The player has gone, so the new seat would stay empty and is given back. A seat that the player already had is kept.
      if (room.code !== conquestResumeCode() && (other?.owner !== owner || other.room.code !== room.code))
        await RoomClient.leaveConquest(ONLINE_SERVER_URL, { code: room.code, matchId: room.matchId, ...identity });
      return false;
    }
    // With the code stored, a later attempt that is abandoned recognises this room as one where
    // the player already had a seat, and does not leave it.
    conquestSaveResume(room.code);
    const session: ConquestSession = {
      owner,
      ownerToken,
      room,
      draw: renderConquete,
      busy: false,
      tokenSelection: [],
      operation: "+",
      viewKey: "",
      calculationKey: "",
      message: "",
      trouble: "",
      leaveFailed: false,
      serverOffset: 0,
      results: new Map(),
    };
    visit.session = session;
    noteOpenGame("conquest", room.code);
    followPageVisits(session, visit.closing);
    followConquest(session);
    conquestAcceptRoom(session, room, true);
    return true;
  } catch (error) {
    visit.isEntering = false;
    const { status } = error as RoomRequestError;
    // When the offer succeeds, its notice replaces the error. When it fails, the usual message
    // follows, and `isHere` is asked again because the offer took time.
    if (isHere() && isInAnotherRoom(error as RoomRequestError) && (await offerOwnRoom(visit))) return false;
    if (isHere())
      conquestNotice(
        status === 404
          ? runtimeUi("Ce salon est introuvable. Vérifiez le code ou la mise à jour du serveur.")
          : conquestErrorMessage(error as RoomRequestError),
      );
    return false;
  }
}

interface NewRoom {
  level: string;
  mode: string;
  mascotId: string;
}

/**
 * `as` is spread last, so its fields win over fields of the same name in `wanted`.
 */
export const creerConquete = (visit: ConquestVisit, wanted: NewRoom): Promise<boolean> =>
  conquestEnter(visit, (as, options) => RoomClient.createConquest(ONLINE_SERVER_URL, { ...wanted, ...as }, options));

/** A player who still has a seat in the room returns to it. */
export async function rejoindreConquete(visit: ConquestVisit, typed: string, mascotId: string): Promise<boolean> {
  // Codes may be typed with spaces and in small letters: "ab c1 23" becomes "ABC123". A code of
  // the wrong form is refused here, without a request.
  const code = typed.replace(/\s/g, "").toUpperCase();
  if (!isRoomCode(code)) {
    conquestNotice(runtimeUi("Saisissez les six caractères du code de salon."));
    return false;
  }
  return conquestEnter(visit, (as, options) =>
    RoomClient.joinConquest(ONLINE_SERVER_URL, { code, mascotId, ...as }, options),
  );
}
