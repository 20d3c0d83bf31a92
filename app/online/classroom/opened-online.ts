// Tells the teacher that a room is on the maker's server, because the names of the pupils then leave the school.
import { APP_ROOM_SERVER_STATUS } from "../../core/device.ts";
import { runtimeUi } from "../../core/language/runtime-texts.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";

/** "" for a room on the school's own server. */
export const termsOfRoom = ({ hostUrl }: SavedProfile): string =>
  hostUrl === ONLINE_SERVER_URL
    ? runtimeUi(
        "Les échanges utilisent HTTPS. La salle temporaire expire automatiquement après 8 h ; les données de compte et de progression suivent la politique de confidentialité. Sur tablette, le serveur en ligne remplace le serveur local.",
      )
    : "";

/** The notice for the lobby; "" for a room on the school's own server. */
export function openedOnline(profile: SavedProfile): string {
  const terms = termsOfRoom(profile);
  if (!terms) return "";
  return [
    ...(APP_ROOM_SERVER_STATUS === "unavailable"
      ? [runtimeUi("Les élèves ne peuvent pas rejoindre cet ordinateur.")]
      : []),
    runtimeUi("📱 Salle créée en ligne ! Les élèves rejoignent avec le code {code}.", { code: profile.roomCode }),
    terms,
  ].join("\n\n");
}
