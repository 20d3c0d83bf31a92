// What a room says about its round.
import { live } from "../../core/game-state.ts";
import type { RoomPayload, RoomScore, RoomView, RoundSummary, TeamScore } from "../../rules/replies/room-replies.ts";
import { isTimeUp } from "../family/play-limit.ts";
import { isInMidstOf } from "./round-progress.ts";

/** The round that runs, else the one before it. */
export const latestRound = ({ currentRound, tournament }: RoomPayload): RoundSummary | undefined =>
  currentRound ?? tournament.rounds[0];

/** What the class has reached in it, as board, phones, report and files show it. Older servers mix in the round before. */
export function resultsOf(room: RoomPayload): RoomScore[] {
  if (!room.currentRound && room.latestRoundDetails) return room.latestRoundDetails.players;
  const start = latestRound(room)?.startsAt ?? "";
  return room.leaderboard.players.filter(({ updatedAt = "" }) => updatedAt >= start);
}

/** Those of the latest round, best first; none where the class has played as one. */
export function teamsOf(room: RoomPayload): TeamScore[] {
  const { teamTotals = [], teams = [] } = latestRound(room) ?? {};
  return teams.length > 1 ? teamTotals : [];
}

/** The teacher has closed it before the player was through: his result counts nowhere. */
export const hasMissed = (room: RoomView, roundId: string, playerId: string): boolean =>
  room.tournament.rounds.some(({ id, isClosed }) => id === roundId && isClosed) && !hasResult(room, playerId);

/** Nobody calculates in it any more: the teacher has closed it, or begun the next one. */
export const isRoundOver = ({ currentRound, tournament }: RoomView, roundId: string): boolean =>
  currentRound ? currentRound.id !== roundId : tournament.rounds.some(({ id, isClosed }) => id === roundId && isClosed);

export const hasResult = (room: RoomView, playerId: string): boolean =>
  resultsOf(room).some((result) => result.playerId === playerId);

/**
 * The running round, or the one that has just ended without the player in the midst of it. Nothing once he has been through
 * it: his page knows that before the room does. Nor once he has played all that his parents allow.
 */
export function roundToPlay(room: RoomView, playerId: string): RoundSummary | undefined {
  const { currentRound } = room;
  const round = latestRound(room);
  if (!round || hasResult(room, playerId) || isTimeUp()) return;
  const isOpen = currentRound ? round.status !== "finished" : !round.isClosed && isInMidstOf(round.id);
  return isOpen && live._classroomSubmittedRoundId !== `${playerId}::${round.id}` ? round : undefined;
}
