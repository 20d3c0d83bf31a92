// Requests to the server of the conquest, and the meaning of their errors.
import { getUiLanguage } from "../../core/language/localisation.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { withReauthRetry } from "../client/reauth.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import type { RequestOptions } from "../client/transport.ts";
import { type ConquestSession, conquestIdentity } from "./conquest-session.ts";

type Identity = ReturnType<typeof conquestIdentity>;
export type RoomRequest = (as: Identity, options: RequestOptions) => Promise<{ room?: ConquestRoomView }>;

/** The game refuses moves with the same status as the account check, but a new token would not help there. */
const isOfGame = ({ status, message }: RoomRequestError) => status === 403 && message !== "Token invalide";

export async function conquestApi(request: RoomRequest, signal?: AbortSignal): Promise<ConquestRoomView> {
  let refusal: RoomRequestError | undefined;
  const ask = () =>
    request(conquestIdentity(), signal ? { signal } : {}).catch((error: RoomRequestError) => {
      if (!isOfGame(error)) throw error;
      refusal = error;
      return undefined;
    });
  const reply = await withReauthRetry(ask);
  if (refusal) throw refusal;
  if (!reply?.room) throw new Error("Le serveur n’a pas renvoyé le salon.");
  return reply.room;
}

/** The room no longer exists, or the player is not in it. The latter happens when leaving succeeded but the reply was lost. */
export const isRoomGone = ({ status, message }: RoomRequestError): boolean =>
  status === 404 || status === 410 || message === "Tu ne fais pas partie de cette salle.";

export const isInAnotherRoom = ({ message }: RoomRequestError): boolean =>
  message === "Quitte d’abord ton autre salle de Conquête.";

/** The server's message in the player's language, or a general message when it has no translation. */
export function conquestErrorMessage(error: RoomRequestError): string {
  const said = error.status ? appErrorUi(error) : "";
  const isUnderstood = getUiLanguage() === "fr" || said !== error.message;
  return said && isUnderstood ? said : runtimeUi("Votre action n’a pas pu être transmise. Réessayez.");
}

/** A connection problem is shown before any other message. */
export const noticeOf = ({ trouble, message }: ConquestSession): string => trouble || message;

export function tellInConquest(session: ConquestSession, message: string): void {
  session.message = message;
  conquestNotice(noticeOf(session));
}

export function conquestNotice(message: string): void {
  const notice = document.querySelector("#app [data-conquest-notice]");
  if (notice && notice.textContent !== message) notice.textContent = message;
}
