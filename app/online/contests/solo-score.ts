// Sends the points of a solo game to the ranking.
import { offer } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import { currentOwner } from "../../core/record/owner.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { RoomClient } from "../client/room-client.ts";
import { ensureOnlinePseudo } from "../home/online-name.ts";
import { sendBehindAttempt } from "./score-sending.ts";

/** `score` is already multiplied by the factor of the level. */
export async function submitSoloScore(profile: SavedProfile, score: number, level: string): Promise<unknown> {
  // Offline, the function resolves to undefined before it asks for an owner, a device id or a
  // name, and nothing is handed to `sendBehindAttempt`.
  if (isOfflineMode()) return;
  const owner = currentOwner({ profile });
  const { nationality = "", school = "" } = profile;
  const name = profile.onlinePseudo.trim();
  // A blank name and the default "Joueur" both count as no name; only then is `ensureOnlinePseudo`
  // called.
  const playerName = name && name !== "Joueur" ? name : ensureOnlinePseudo();
  const payload = { ...owner, deviceId: ensureDeviceId(), playerName, nationality, school, score, level };
  // The payload is complete before this call, so the request carries the owner and name read
  // above, whenever the function is run.
  return sendBehindAttempt(owner, () => RoomClient.submitSoloScore(ONLINE_SERVER_URL, payload));
}

offer({ submitSoloScore });
