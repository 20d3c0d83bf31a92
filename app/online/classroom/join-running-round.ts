import { loadData } from "../../core/record/storage.ts";
import { isSharedRoomViewCurrent, roomView } from "../../core/sharing/room-events.ts";
import { reportToRoom } from "./follow-room.ts";
import { inTime } from "./repeat.ts";
import { joinRound } from "./round.ts";
import { roundToPlay } from "./round-state.ts";

/** From the table of the room into its round. `roundId` says that nobody pressed anything: then each is joined once. */
export async function rejoindreMancheSync(roundId?: string): Promise<void> {
  const session = roomView.sharedRoomViewSession;
  if (!session || session.joiningRound || !isSharedRoomViewCurrent(session)) return;
  if (roundId && session.lastJoinedRoundId === roundId) return;
  session.joiningRound = true;
  const { profile } = loadData();
  const room = await inTime(reportToRoom(profile)).catch(() => null);
  session.joiningRound = false;
  const round = room && roundToPlay(room, profile.playerId);
  if (!round || !isSharedRoomViewCurrent(session) || (roundId && round.id !== roundId)) return;
  session.lastJoinedRoundId = round.id;
  joinRound(room, round);
}
