import { loadData } from "../../core/record/storage.ts";
import { OUT_OF_TIME, type RoomPresence, type RoomView } from "../../rules/replies/room-replies.ts";
import { latestRound, resultsOf } from "./round-state.ts";

/** The pupils who are in the room. */
export const pupilsIn = ({ presence }: RoomView): RoomPresence[] => {
  const { playerId } = loadData().profile;
  return presence.filter(
    (entry) => !entry.isTeacher && entry.status !== "left" && entry.status !== "host" && entry.playerId !== playerId,
  );
};

const ABSENT: readonly string[] = ["idle", OUT_OF_TIME];

/** The pupils who still calculate: the class waits for them, or they finish after the round has ended. */
export function calculatingIn(room: RoomView): RoomPresence[] {
  const done = new Set(resultsOf(room).map(({ playerId }) => playerId));
  const isLate = ({ status }: RoomPresence) => status === "playing_round" && !latestRound(room)?.isClosed;
  return pupilsIn(room).filter(
    (pupil) => !done.has(pupil.playerId) && (room.currentRound ? !ABSENT.includes(pupil.status) : isLate(pupil)),
  );
}
