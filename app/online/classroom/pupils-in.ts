import { loadData } from "../../core/record/storage.ts";
import type { RoomPresence, RoomView } from "../../rules/replies/room-replies.ts";
import { resultsOf } from "./round-state.ts";

/** Who is there, without the teacher. */
export const pupilsIn = ({ presence }: RoomView): RoomPresence[] => {
  const { playerId } = loadData().profile;
  return presence.filter(
    (entry) => !entry.isTeacher && entry.status !== "left" && entry.status !== "host" && entry.playerId !== playerId,
  );
};

/** Who is expected to finish the round. */
export function calculatingIn(room: RoomView): RoomPresence[] {
  const done = new Set(resultsOf(room).map(({ playerId }) => playerId));
  return room.currentRound
    ? pupilsIn(room).filter(({ playerId, status }) => !done.has(playerId) && status !== "idle")
    : [];
}
