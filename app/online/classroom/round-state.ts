// Reads the state of a round from what the server tells about its room.
import { live } from "../../core/game-state.ts";
import type { RoomPayload, RoomScore, RoomView, RoundSummary, TeamScore } from "../../rules/replies/room-replies.ts";
import { isTimeUp } from "../family/play-limit.ts";
import { isInMidstOf } from "./round-progress.ts";

/** The running round, else the last one. */
export const latestRound = ({ currentRound, tournament }: RoomPayload): RoundSummary | undefined =>
  currentRound ?? tournament.rounds[0];

/** The results of the latest round, as the board, the phones, the report and the exported files show them. */
export const resultsOf = ({ currentRound, latestRoundDetails, leaderboard }: RoomPayload): RoomScore[] =>
  (!currentRound && latestRoundDetails?.players) || leaderboard.players;

/** The teams of the latest round, best first; none when the class has played as one team. */
export function teamsOf(room: RoomPayload): TeamScore[] {
  const { teamTotals = [], teams = [] } = latestRound(room) ?? {};
  return teams.length > 1 ? teamTotals : [];
}

/** Whether the teacher has closed the round before the player had finished. The player's result then counts nowhere. */
export const hasMissed = (room: RoomView, roundId: string, playerId: string): boolean =>
  room.tournament.rounds.some(({ id, isClosed }) => id === roundId && isClosed) && !hasResult(room, playerId);

/** Whether the teacher has closed the round or started the next one. */
export const isRoundOver = ({ currentRound, tournament }: RoomView, roundId: string): boolean =>
  currentRound ? currentRound.id !== roundId : tournament.rounds.some(({ id, isClosed }) => id === roundId && isClosed);

export const hasResult = (room: RoomView, playerId: string): boolean =>
  resultsOf(room).some((result) => result.playerId === playerId);

/**
 * The round that the player can play: the running one, or one that has just ended while the player was in the middle of it.
 * Undefined once the player has finished it, which this page knows before the room does, or has reached the parents' time
 * limit.
 */
export function roundToPlay(room: RoomView, playerId: string): RoundSummary | undefined {
  const { currentRound } = room;
  const round = latestRound(room);
  if (!round || hasResult(room, playerId) || isTimeUp()) return;
  const isOpen = currentRound ? round.status !== "finished" : !round.isClosed && isInMidstOf(round.id);
  return isOpen && live._classroomSubmittedRoundId !== `${playerId}::${round.id}` ? round : undefined;
}
