// What a room says about its round.
import { live } from "../../core/game-state.ts";
import type { RoomScore, RoomView, RoundSummary } from "../client/room-replies.ts";

/** The round that runs, else the one before it. */
export const latestRound = ({ currentRound, tournament }: RoomView): RoundSummary | undefined =>
  currentRound ?? tournament.rounds[0];

/** The results that came since it began; all of them where the server has forgotten it. */
export function resultsOf(room: RoomView): RoomScore[] {
  const start = latestRound(room)?.startsAt ?? "";
  return room.leaderboard.players.filter(({ updatedAt = "" }) => updatedAt >= start);
}

export const hasResult = (room: RoomView, playerId: string): boolean =>
  resultsOf(room).some((result) => result.playerId === playerId);

/** The running round, unless the player has been through it. The page knows it before the room does. */
export function roundToPlay(room: RoomView, playerId: string): RoundSummary | undefined {
  const { currentRound } = room;
  if (!currentRound || currentRound.status === "finished" || hasResult(room, playerId)) return;
  return live._classroomSubmittedRoundId === `${playerId}::${currentRound.id}` ? undefined : currentRound;
}
