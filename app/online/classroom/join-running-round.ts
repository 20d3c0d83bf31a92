import { loadData } from "../../core/record/storage.ts";
import { inTime } from "../client/in-time.ts";
import { verifierAccesJeuParental } from "../family/play-limit.ts";
import { joinRound } from "./round.ts";
import { roundToPlay } from "./round-state.ts";
import { isTableShown, table } from "./table-session.ts";
import { reportToRoom } from "./wait-for-round.ts";

/**
 * Joins the running round from the room's table. `roundId` is given when the page joins by itself, which it does once a round.
 */
export async function rejoindreMancheSync(roundId?: string): Promise<void> {
  const session = table.session;
  if (!session || session.joiningRound || !isTableShown(session)) return;
  if (roundId && session.lastJoinedRoundId === roundId) return;
  if (!roundId && !verifierAccesJeuParental()) return;
  session.joiningRound = true;
  const { profile } = loadData();
  const room = await inTime(reportToRoom(profile)).catch(() => null);
  session.joiningRound = false;
  const round = room && roundToPlay(room, profile.playerId);
  if (!round || !isTableShown(session) || (roundId && round.id !== roundId)) return;
  session.lastJoinedRoundId = round.id;
  joinRound(room, round);
}
