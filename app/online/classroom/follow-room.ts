// A pupil in a room between two rounds: seen by the teacher, and taken along when the next round starts.
import type { SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { RoomClient } from "../client/room-client.ts";
import type { RoomView, RoundSummary } from "../client/room-replies.ts";
import { inTime, repeatWhileShown } from "./repeat.ts";
import { getRoomApiProfile } from "./room-diagnostics.ts";
import { knownRoom, rememberRoom } from "./room-memory.ts";
import { roundToPlay } from "./round-state.ts";
import { noteServerTime } from "./server-time.ts";

/** The room as it is now. Rejects when it cannot be reached. */
export async function reportToRoom(profile: SavedProfile): Promise<RoomView> {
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

/** For as long as the element stands on the page. `show` gets null when the room did not answer. */
export function followRoom(element: Element, join: JoinRound, show: (room: RoomView | null) => void): void {
  const { playerId } = loadData().profile;
  repeatWhileShown(element, async () => {
    const { profile } = loadData();
    const { roomCode, hostUrl } = profile;
    const room = await inTime(reportToRoom(getRoomApiProfile(profile))).catch(() => null);
    if (!element.isConnected || loadData().profile.playerId !== playerId) return;
    const round = room && roundToPlay(room, playerId);
    const known = knownRoom();
    if (room) {
      noteServerTime(room);
      rememberRoom({ ...(known?.roomCode === roomCode && known), roomCode, hostUrl });
    }
    // Who is opening a chest follows a moment later.
    if (round && !document.querySelector(".overlay.reward")) join(room, round);
    else show(room);
  });
}
