// The points of a game alone, sent to the ranking.
import { offer } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { viewData } from "../../core/record/storage.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { ensureOnlinePseudo } from "../home/online-name.ts";

/** The server takes one score of a player in 5 s, and a game for a school or a class sends two. */
const RETRY_AFTER_MS = 6000;

/** The level of the game has already weighted the score. */
export async function submitSoloScore(profile: SavedProfile, score: number, level: string): Promise<unknown> {
  if (isOfflineMode()) return;
  const { playerId, accountToken = "", nationality = "", school = "" } = profile;
  const name = (profile.onlinePseudo || profile.studentName).trim();
  const playerName = name && name !== "Joueur" ? name : ensureOnlinePseudo();
  const send = () =>
    RoomClient.submitSoloScore(ONLINE_SERVER_URL, {
      ...{ playerId, accountToken, deviceId: ensureDeviceId(), playerName, nationality, school, score, level },
    });
  try {
    return await send();
  } catch (error) {
    if ((error as RoomRequestError).status !== 429) throw error;
  }
  await new Promise((resolve) => setTimeout(resolve, RETRY_AFTER_MS));
  return viewData().profile.playerId === playerId && !isOfflineMode() ? send() : undefined;
}

offer({ submitSoloScore });
