// Reports a player's presence and results to the classroom room.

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
import { forgetRoom, hostsRoom } from "./room-memory.ts";
import { leaveProgress } from "./round-progress.ts";
import { hasMissed, hasResult, latestRound } from "./round-state.ts";

/** The server accepts one result of a player every five seconds. */
const RETRY_MS = 6000;
const MOST_TRIES = 50;

export const sendRoomPresence = (profile: SavedProfile, status = "connected", extra = {}): Promise<RoomView | null> =>
  RoomClient.sendRoomPresence(getRoomApiProfile(profile), status, extra);

interface Result {
  profile: SavedProfile;
  game: GameRecord;
  answers: Pick<typeof state, "resultats">;
}

/** The last result of a round that the room has accepted. A room that was created again has another `createdAt`. */
const taken: { last?: (Result & { createdAt: string }) | undefined } = {};

async function submitSharedScore(player: SavedProfile, played: GameRecord): Promise<RoomView | null> {
  // A teacher who plays for herself does not join the ranking of her class.
  if (!player.roomCode || !player.hostUrl || hostsRoom()) return null;
  const profile = getRoomApiProfile(player);
  const game: GameRecord = { ...played, studentName: profile.studentName };
  return handIn({ profile, game, answers: { resultats: state.resultats } });
}

/**
 * Sends the result until the room has accepted it, so that a network failure loses no result. A result that arrives after the
 * teacher has closed the round is refused, and the results page says so.
 */
async function handIn({ profile, game, answers }: Result): Promise<RoomView | null> {
  const isStillHere = () => loadData().profile.playerId === profile.playerId;
  const roundId = String(game["sharedRoundId"] ?? "");
  let sent = game;
  for (let i = 0; i < MOST_TRIES && isStillHere(); i++) {
    const answer = await RoomClient.submitSharedScore(profile, sent, answers).catch(() => null);
    if (answer) {
      if (roundId) taken.last = { profile, game, answers, createdAt: answer.createdAt };
      return answer;
    }
    await new Promise((resolve) => setTimeout(resolve, RETRY_MS));
    const now = await RoomClient.fetchSharedLeaderboard(profile.hostUrl, profile.roomCode, profile).catch(() => null);
    if (!now) continue;
    // The class already plays the next round.
    const isOver = now.currentRound && now.currentRound.id !== roundId;
    if (isOver || hasMissed(now, roundId, profile.playerId) || hasResult(now, profile.playerId)) return now;
    sent = latestRound(now) ? game : { ...game, sharedRoundId: "" };
  }
  return null;
}

/**
 * Sends the last result again after a restart of the server. The teacher's copy of the lesson lacks results that came in the
 * last seconds before the restart, and the round would never end without them. `room` is the server's latest answer.
 */
export function handInAgain(room: RoomView): void {
  const { last } = taken;
  const round = latestRound(room);
  // The teacher's page restores the rounds a moment after it has created the room again.
  if (!last || !round || room.createdAt === last.createdAt) return;
  taken.last = undefined;
  if (round.id === last.game["sharedRoundId"] && !hasResult(room, last.profile.playerId)) void handIn(last);
}

/** Called when the page is being closed. */
function notifierQuitterSalle(profile = loadData().profile): void {
  RoomClient.sendRoomPresenceBeacon(getRoomApiProfile(profile), "left");
}

/** Afterwards the pupil's games are no longer reported to the room. */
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
  // A page that the browser keeps in memory is still in its lesson when the pupil returns to it.
  if (!persisted && leaveOnlineLesson()) syncAtClose();
});
offer({ sendRoomPresence, submitSharedScore });
