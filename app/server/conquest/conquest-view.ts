// The view of a room for one of its players.
import { getLegalCells, type PublicCell } from "../../rules/conquest/board.ts";
import { checkSolution, MAX_STEPS } from "../../rules/conquest/calculation.ts";
import type { ConquestOwnPart, ConquestRoomView } from "../../rules/conquest/room-view.ts";
import { byTeam, priorityOf, ROUND_COUNT } from "../../rules/conquest/round.ts";
import {
  type ConquestHall,
  type ConquestPlayer,
  type ConquestRoom,
  currentActor,
  everybody,
  isPresent,
} from "./conquest-room.ts";

/**
 * Shows only the turn of the player's own camp. The flags tell the page which controls to offer.
 */
function ownPart(room: ConquestRoom, { id, team }: ConquestPlayer): ConquestOwnPart {
  const { selectedCell, calculation, calculationVersion, committed } = room.teams[team];
  // A player who is away stays shut out even after the page polls again.
  const isOpen = room.status === "playing" && !committed && !room.away.has(id);
  const steps = calculation?.steps.length ?? 0;
  // Without a selected cell the index is -1, which no array element has, so the puzzle is
  // undefined.
  const puzzle = room.board[selectedCell ?? -1]?.puzzle;
  // Nobody is the actor before a cell is chosen, after the last step or once the camp has
  // committed.
  const actor = isOpen && calculation && steps < MAX_STEPS ? currentActor(room, team) : undefined;
  // The puzzle is copied field by field to keep its solution on the server. The cell can change
  // only while there are no steps. `canCommit` does not depend on the actor, so either partner may
  // confirm a correct result.
  return {
    playerId: id,
    team,
    selectedCell,
    calculationVersion,
    puzzle: puzzle ? { numbers: puzzle.numbers, target: puzzle.target, operations: puzzle.operations } : null,
    calculation,
    actorId: actor?.id ?? null,
    canSelect: isOpen && steps === 0,
    canStep: actor?.id === id,
    canCommit: isOpen && Boolean(puzzle && checkSolution(puzzle, calculation)),
    committed,
    legalCells: room.status === "playing" ? getLegalCells(room.board, team) : [],
  };
}

/** The fields are listed one by one, so that a new field of the room is not shown to the other camp by accident. */
export function snapshot(hall: ConquestHall, room: ConquestRoom, player: ConquestPlayer): ConquestRoomView {
  const now = hall.now();
  // Of a camp's current turn, `teams` tells only whether it has committed. The board leaves out
  // the puzzles for the same reason: a puzzle reaches only the camp that selected its cell,
  // through `me`.
  return {
    code: room.code,
    matchId: room.matchId,
    revision: room.revision,
    mode: room.mode,
    teamOffset: room.teamOffset,
    level: room.level,
    status: room.status,
    round: room.round,
    deadline: room.deadline,
    hostId: room.hostId,
    capacity: room.capacity,
    totalRounds: ROUND_COUNT,
    serverNow: now,
    priorityTeam: priorityOf(room.round),
    board: room.board.map(
      ({ index, row, col, owner, base, star, target }): PublicCell => ({ index, row, col, owner, base, star, target }),
    ),
    scores: room.scores,
    alignmentBonus: room.alignmentBonus,
    players: everybody(room).map(({ lastSeen, ...seat }) => ({
      ...seat,
      present: isPresent(hall, { ...seat, lastSeen }),
      ...(room.away.has(seat.id) && { away: true as const }),
    })),
    teams: byTeam((team) => ({ committed: room.teams[team].committed })),
    me: ownPart(room, player),
    lastRound: room.lastRound,
    result: room.result,
    previousMatch: room.previousMatch,
  };
}
