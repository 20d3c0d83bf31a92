// Why a pupil cannot enter a room, and what helps.
import { sentences } from "../../core/language/joined-texts.ts";
import { appErrorUi, runtimeUi } from "../../core/language/runtime-texts.ts";
import type { RoomRequestError } from "../client/request-error.ts";

/** The same account is in the room from another device. */
export const isPlaceTaken = (error: unknown): boolean => (error as RoomRequestError | null)?.code === "place_taken";

export const reasonOfRefusal = (error: unknown): string =>
  sentences(
    appErrorUi(error) || runtimeUi("Vérifie la connexion réseau."),
    isPlaceTaken(error)
      ? runtimeUi("Quitte la séance sur l’autre appareil ; s’il est éteint, réessaie dans 30 secondes.")
      : "",
  );

export const cannotEnter = (code: string, error: unknown): string =>
  runtimeUi("⚠️ Impossible de rejoindre la salle {code}. {reason}", { code, reason: reasonOfRefusal(error) });
