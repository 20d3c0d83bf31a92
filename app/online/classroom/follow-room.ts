// A pupil in a room between two rounds: seen by the teacher, and taken along when the next round starts.

import { page } from "../../core/page.ts";
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { entryNumberOf, showEntryNumber } from "./entry-number.ts";
import { leaveEndedLesson, saysLessonIsOver } from "./lesson-over.ts";
import { inTime, repeatWhileShown } from "./repeat.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { roundToPlay } from "./round-state.ts";
import { noteServerTime } from "./server-time.ts";

/** The room as it is now. Rejects when it cannot be reached. */
export async function reportToRoom(player: SavedProfile): Promise<RoomView> {
  const profile = getRoomApiProfile(player);
  const { hostUrl, roomCode } = profile;
  const room = await RoomClient.sendRoomPresence(profile, "connected");
  if (room) return room;
  // The room may have been opened anew: this joins it again, or says what is wrong.
  await RoomClient.fetchSharedLeaderboard(hostUrl, roomCode, profile);
  const again = await RoomClient.sendRoomPresence(profile, "connected");
  if (!again) throw new Error("Serveur de salle indisponible");
  return again;
}

export type JoinRound = (room: RoomView, round: RoundSummary) => void;

/**
 * For as long as the element stands on the page. `show` gets null when the room did not answer; `end` comes once, when the
 * lesson is over.
 */
export function followRoom(
  element: Element,
  join: JoinRound,
  show: (room: RoomView | null) => void,
  end: () => void = leaveEndedLesson,
): void {
  const { playerId } = loadData().profile;
  repeatWhileShown(element, async () => {
    const { profile } = loadData();
    const { roomCode, hostUrl } = profile;
    let isOver = false;
    let number = "";
    const room = await inTime(reportToRoom(profile)).catch((error) => {
      isOver = saysLessonIsOver(error);
      number = entryNumberOf(error);
      return null;
    });
    if (!element.isConnected || loadData().profile.playerId !== playerId) return false;
    if (isOver) {
      end();
      return false;
    }
    if (number) waitForTeacher(number, join);
    const round = room && roundToPlay(room, playerId);
    const known = knownRoom();
    if (room) {
      noteServerTime(room);
      rememberRoom({ ...(known?.roomCode === roomCode && known), roomCode, hostUrl });
    }
    // Who is opening a chest follows a moment later.
    if (round && !document.querySelector(".overlay.reward")) join(room, round);
    else show(room);
    return true;
  });
}

/** In place of the screen, until the teacher has let the pupil in. */
export const waitForTeacher = (number: string, join: JoinRound): void =>
  showEntryNumber(number, (element) => followRoom(element, join, (room) => room && page.menuAttenteEleve?.()));
