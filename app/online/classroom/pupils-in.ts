import { loadData } from "../../core/record/storage.ts";
import type { RoomPresence, RoomView } from "../../rules/replies/room-replies.ts";

/** Who is there, without the teacher. */
export const pupilsIn = ({ presence }: RoomView): RoomPresence[] => {
  const { playerId } = loadData().profile;
  return presence.filter(
    (entry) => !entry.isTeacher && entry.status !== "left" && entry.status !== "host" && entry.playerId !== playerId,
  );
};
