// What the classic game tells the room of its player: that he plays, and what he reached.

import { state } from "../../core/game-state.ts";
import { offer } from "../../core/page.ts";
import type { GameRecord, SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile } from "../../core/record/writers.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { syncAtClose } from "../sync/background-sync.ts";
import { leaveClassChallenge } from "./class-challenge.ts";
import { leaveOnlineLesson } from "./lesson-over.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { forgetRoom } from "./room-memory.ts";
import { leaveProgress } from "./round-progress.ts";
import { hasMissed, hasResult, latestRound } from "./round-state.ts";

/** The server takes no two results of a player within five seconds. */
const RETRY_MS = 6000;
const MOST_TRIES = 50;

export const sendRoomPresence = (profile: SavedProfile, status = "connected", extra = {}): Promise<RoomView | null> =>
  RoomClient.sendRoomPresence(getRoomApiProfile(profile), status, extra);

/**
 * Tries again until the room has the result: a nervous network must cost no pupil his work. What comes after the teacher has
 * closed the round counts nowhere, and the results page says so.
 */
async function submitSharedScore(player: SavedProfile, played: GameRecord): Promise<RoomView | null> {
  if (!player.roomCode || !player.hostUrl) return null;
  const profile = getRoomApiProfile(player);
  const game: GameRecord = { ...played, studentName: profile.studentName };
  const answers = { resultats: state.resultats };
  const isStillHere = () => loadData().profile.playerId === profile.playerId;
  const roundId = String(game["sharedRoundId"] ?? "");
  let sent = game;
  for (let i = 0; i < MOST_TRIES && isStillHere(); i++) {
    const answer = await RoomClient.submitSharedScore(profile, sent, answers).catch(() => null);
    if (answer) return answer;
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    const now = await RoomClient.fetchSharedLeaderboard(profile.hostUrl, profile.roomCode, profile).catch(() => null);
    if (!now) continue;
    // In the next round it would count as that one's.
    const isOver = now.currentRound && now.currentRound.id !== roundId;
    if (isOver || hasMissed(now, roundId, profile.playerId) || hasResult(now, profile.playerId)) return now;
    sent = latestRound(now) ? game : { ...game, sharedRoundId: "" };
  }
  return null;
}

/** The page is being closed. */
function notifierQuitterSalle(profile = loadData().profile): void {
  RoomClient.sendRoomPresenceBeacon(getRoomApiProfile(profile), "left");
}

/** What is played from now on is no business of the class. */
export function quitterSallePartagee(): void {
  notifierQuitterSalle();
  forgetRoom();
  leaveProgress();
  leaveClassChallenge();
  saveProfile({ roomCode: "" });
  menuChoixRole();
}

globalThis.addEventListener?.("pagehide", ({ persisted }) => {
  if (!loadData().profile.roomCode) return;
  notifierQuitterSalle();
  // A page that the browser keeps is still in its lesson when it comes back.
  if (!persisted && leaveOnlineLesson()) syncAtClose();
});
offer({ sendRoomPresence, submitSharedScore });
