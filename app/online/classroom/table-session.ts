// The state of the room table while it is on the screen.
import { loadData } from "../../core/record/storage.ts";
import type { RoomFollower } from "../client/follow-room.ts";

export interface TableSession {
  /** Normalised host address, room code and player id, joined by "|". */
  key: string;
  playerId: string;
  follower: RoomFollower;
  autoJoinRound: boolean;
  /** The address for pupils without the program, shown to the host; "" until the server has sent it. */
  address: string;
  /** The result of the last command. It stays while the room's data is updated. */
  notice?: string | undefined;
  /** The notice has not been scrolled into view yet. */
  isNoticeNew?: boolean;
  joiningRound?: boolean;
  lastJoinedRoundId?: string;
}

export const table: { session: TableSession | null } = { session: null };

/** False once the player has left the screen, opened another room or changed the profile. */
export const isTableShown = (session: TableSession | null): session is TableSession =>
  session !== null &&
  session === table.session &&
  document.getElementById("sharedRoomView")?.dataset["roomKey"] === session.key &&
  (loadData().profile.playerId || "") === session.playerId;
