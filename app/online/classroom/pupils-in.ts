import { loadData } from "../../core/record/storage.ts";
import { OUT_OF_TIME, type RoomPresence, type RoomView } from "../../rules/replies/room-replies.ts";
import { latestRound, resultsOf } from "./round-state.ts";

/** Who is there, without the teacher. */
export const pupilsIn = ({ presence }: RoomView): RoomPresence[] => {
  const { playerId } = loadData().profile;
  return presence.filter(
    (entry) => !entry.isTeacher && entry.status !== "left" && entry.status !== "host" && entry.playerId !== playerId,
  );
};

const ABSENT: readonly string[] = ["idle", OUT_OF_TIME];

/** Who is expected to finish the round, or goes on in it after the others. */
export function calculatingIn(room: RoomView): RoomPresence[] {
  const done = new Set(resultsOf(room).map(({ playerId }) => playerId));
  const isLate = ({ status }: RoomPresence) => status === "playing_round" && !latestRound(room)?.isClosed;
  return pupilsIn(room).filter(
    (pupil) => !done.has(pupil.playerId) && (room.currentRound ? !ABSENT.includes(pupil.status) : isLate(pupil)),
  );
}
