// All requests of the academy to its service.

import { addUiRows, runtimeUi } from "../../core/language/runtime-texts.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { tell } from "../../modes/session/kept-exercises/keeping.ts";
import { mayGoOn } from "../../modes/session/session.ts";
import type { AcademyPayload } from "../../online/client/academy-operations.ts";
import type { RoomRequestError } from "../../online/client/request-error.ts";
import { RoomClient } from "../../online/client/room-client.ts";
import type { SchoolReply } from "../../rules/academy/school/school-view.ts";
import type { AcademyActionName } from "../../rules/replies/academy-replies.ts";
import { isOnTab, refreshAcademy, showAcademyNews } from "../session/academy-screen.ts";
import type { AcademySession } from "../session/academy-session.ts";
import { counter, guild, quest } from "./client/operation-families.ts";
import { dropReading, isRefusal, type OperationFamily, runOperation } from "./client/operations.ts";
import {
  academyOnlineAllowed,
  bringToAccount,
  isReady,
  isSameSession,
  mayAsk,
  reasonOf,
  requestOwner,
  withPatience,
} from "./client/school-access.ts";
import { schoolClientRows } from "./client/school-client-ui-rows.ts";
import { academyApplySchoolResponse } from "./client/take-in.ts";
import { schoolState } from "./school-state.ts";

addUiRows("schoolClient", schoolClientRows);

/** Sends a simple action such as "create". Returns null after a refusal, whose reason is already shown. */
export async function academyPost(
  session: AcademySession,
  action: AcademyActionName,
  payload: AcademyPayload = {},
  syncRoom = false,
): Promise<SchoolReply | null> {
  const state = schoolState(session);
  const isAnswer = action === "answer";
  // An answer has an id of its own, so it can be sent while another operation is pending.
  const isBarred = !isAnswer && state.pending !== null && state.pending.family !== "market";
  if (!mayAsk(session) || (state.isBusy && !state.quietRead) || isBarred || !isReady(session)) return null;
  dropReading(session);
  state.isBusy = true;
  refreshAcademy(session);
  try {
    // The service uses the room that the account has stored. If it cannot be updated, the older one will do.
    if (syncRoom) await bringToAccount();
    if (!mayAsk(session)) return null;
    const asked = { ...payload, ...requestOwner(session) };
    const reply = await RoomClient.academyAction(ONLINE_SERVER_URL, action, asked, withPatience());
    return academyApplySchoolResponse(session, reply) ? reply : null;
  } catch (caught) {
    if (!isSameSession(session)) return null;
    const error = caught as RoomRequestError;
    if (isRefusal(error)) state.pendingAnswer = null;
    if (isAnswer && (error.status === 409 || error.status === 410))
      Object.assign(state, { challengeOpen: false, challenge: null, isLoaded: false });
    const text = isServiceMissing(error)
      ? runtimeUi("La partie école de cette bêta nécessite la mise à jour du serveur. Votre salle reste disponible.")
      : reasonOf(error, runtimeUi("La connexion à l’école a échoué. Réessayez."));
    tell(session, text, true);
    // An exercise stays on the screen until its answer is confirmed.
    if (!isAnswer || !state.isLoaded) readAgain(session, !isRefusal(error));
    return null;
  } finally {
    state.isBusy = false;
  }
}

/**
 * Reads the school again after a failure, because it may have changed. `isUnsure`: the answer got lost, and the action may have
 * succeeded all the same. If the player then has another school, the error message goes.
 */
function readAgain(session: AcademySession, isUnsure = false): void {
  const { message } = session;
  const id = schoolState(session).school?.id;
  setTimeout(async () => {
    const isRead = await academyRefreshSchool(session, true);
    if (!isRead || !isUnsure || session.message !== message || schoolState(session).school?.id === id) return;
    tell(session);
    if (isOnTab(session)) refreshAcademy(session);
  });
}

/** A server without an academy. A 404 of the academy itself, as for an unknown code, carries `beta`. */
const isServiceMissing = ({ status, beta }: RoomRequestError): boolean => status === 404 && !beta;

/** Returns whether the school was loaded. `quiet`: in the background, without a loading state or an error message. */
export async function academyRefreshSchool(session: AcademySession, quiet = false): Promise<boolean> {
  const state = schoolState(session);
  if (!mayAsk(session) || state.isBusy || (quiet && state.quietRead)) return false;
  const reading = {};
  const shown = () => {
    const { school, challenge, features, application, personal, isLoaded } = state;
    return JSON.stringify({ school, challenge, features, application, personal, isLoaded });
  };
  const before = shown();
  Object.assign(state, { quietRead: reading, isBusy: !quiet });
  if (!quiet) refreshAcademy(session);
  const { playerId, accountToken } = requestOwner(session);
  try {
    const reply = await RoomClient.fetchAcademy(ONLINE_SERVER_URL, playerId, accountToken, withPatience());
    if (state.quietRead !== reading) return false;
    if (!quiet) tell(session);
    return academyApplySchoolResponse(session, reply);
  } catch (caught) {
    const error = caught as RoomRequestError;
    if (quiet || state.quietRead !== reading || !isSameSession(session)) return false;
    const text = isServiceMissing(error)
      ? runtimeUi(
          "La partie école de cette bêta attend la mise à jour du serveur. Votre salle et vos missions restent disponibles.",
        )
      : reasonOf(error, runtimeUi("Impossible de joindre l’école."));
    tell(session, text, true);
    return false;
  } finally {
    if (state.quietRead === reading) {
      Object.assign(state, { quietRead: null, isBusy: false });
      if (quiet && shown() !== before && ["school", "room"].includes(session.tab)) showAcademyNews(session);
    }
  }
}

export async function academyEnableOnline(session: AcademySession): Promise<void> {
  if (!mayGoOn(session)) return;
  if (!academyOnlineAllowed(true)) {
    const refusal = runtimeUi("Le jeu en ligne est désactivé par les réglages ou le contrôle parental.");
    return tell(session, refusal, true);
  }
  saveSettings({ offlineMode: false });
  await academyRefreshSchool(session);
}

/**
 * Functions for operations that must count only once. With `action` null they repeat the pending operation. They return
 * whether the operation is confirmed.
 */
const runs =
  (family: OperationFamily) =>
  async (session: AcademySession, action: AcademyActionName | null, payload?: AcademyPayload): Promise<boolean> => {
    const isDone = await runOperation(session, family, action, payload);
    if (!schoolState(session).isLoaded) readAgain(session);
    return isDone;
  };
export const academyMarketAction = runs(counter);
export const academyGuildAction = runs(guild);
export const academyGrandQuestAction = runs(quest);
