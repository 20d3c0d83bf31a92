// The player's name and points in the public rankings.

import { offer } from "../../core/page.ts";
import { ensureDeviceId } from "../../core/record/ids-dates.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { RoomClient } from "../client/room-client.ts";

/** Invented and kept where the player has chosen none. */
export function ensureOnlinePseudo(): string {
  // A name made only of spaces becomes empty here and counts as none.
  const known = loadData().profile.onlinePseudo?.trim();
  if (known) return known;
  // Padding keeps the length at six digits: 42 becomes "000042" and the name "joueur000042".
  const digits = String(Math.floor(Math.random() * 1_000_000)).padStart(6, "0");
  return saveProfile({ onlinePseudo: `joueur${digits}` }).onlinePseudo;
}

/** `score` is already weighted by the level. */
async function submitSoloScore(profile: SavedProfile, score: number, level: string): Promise<unknown> {
  // Comes first, so that offline no name is invented and nothing is sent.
  if (isOfflineMode()) return;
  const { playerId, accountToken = "", nationality = "", school = "" } = profile;
  const name = (profile.onlinePseudo || profile.studentName || "").trim();
  // "Joueur" counts as no name, so such a player appears under an invented one that tells them
  // apart in the rankings.
  const playerName = name && name !== "Joueur" ? name : ensureOnlinePseudo();
  const player = { playerId, accountToken, deviceId: ensureDeviceId(), playerName, nationality, school };
  return RoomClient.submitSoloScore(ONLINE_SERVER_URL, { ...player, score, level });
}

// `submitSoloScore` is not exported; other code reaches it through the page.
offer({ ensureOnlinePseudo, submitSoloScore });
