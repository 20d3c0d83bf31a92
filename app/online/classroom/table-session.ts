// The table of a room while it stands on the screen.
import { loadData } from "../../core/record/storage.ts";
import type { RoomFollower } from "../client/follow-room.ts";

export interface TableSession {
  /** Normalised host address, room code and player id, joined by "|". */
  key: string;
  playerId: string;
  follower: RoomFollower;
  autoJoinRound: boolean;
  /** What tablets without the program type, for the host; "" until his server has told it. */
  address: string;
  /** What was done last. It stays while news come in. */
  notice?: string | undefined;
  /** Until the teacher can see it, however far down he has pressed. */
  isNoticeNew?: boolean;
  joiningRound?: boolean;
  lastJoinedRoundId?: string;
}

export const table: { session: TableSession | null } = { session: null };

/** False once the player left the screen, opened another room or became somebody else. */
export const isTableShown = (session: TableSession | null): session is TableSession =>
  session !== null &&
  session === table.session &&
  document.getElementById("sharedRoomView")?.dataset["roomKey"] === session.key &&
  (loadData().profile.playerId || "") === session.playerId;
