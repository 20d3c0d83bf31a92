// Rounds and reveals follow each other by their deadlines, not by the time of a request, so a late request cannot make a round
// longer.

import { type ConquestTeam, TEAMS } from "../../rules/conquest/board.ts";
import type { ConquestResult, ConquestSolution } from "../../rules/conquest/room-view.ts";
import { applyRound, byTeam, ROUND_COUNT } from "../../rules/conquest/round.ts";
import { activePlayers, bump, type ConquestHall, type ConquestRoom, emptyTurns, isPresent } from "./conquest-room.ts";

/**
 * `time` is when the round counts from, not when this code runs. `advance` passes the deadline of
 * the reveal, so a round that is started late still ends on time.
 */
export function startRound(hall: ConquestHall, room: ConquestRoom, time: number): void {
  room.status = "playing";
  room.round++;
  room.deadline = time + hall.roundMs;
  room.teams = emptyTurns();
  // The list is fixed here because `countRound` goes by it: a player who leaves during the round
  // is still counted, and stays in `room.players` marked as left.
  room.roundPlayers = activePlayers(room).map(({ id }) => id);
  room.away.clear();
  bump(hall, room);
}

/**
 * Looks the puzzle up in the board on which the round was played, so `resolveRound` has to call
 * this before it stores the new board.
 */
function solutionOf({ board, teams }: ConquestRoom, team: ConquestTeam): ConquestSolution | undefined {
  const { selectedCell, calculation, committed } = teams[team];
  // Without a choice the index is -1, which finds no puzzle. The next line compares with null
  // because cell 0 is a valid choice.
  const puzzle = board[selectedCell ?? -1]?.puzzle;
  if (selectedCell === null || !puzzle) return;
  const { target, numbers, solution } = puzzle;
  const expression = committed ? calculation!.tokens[0]!.expression : null;
  return { cell: selectedCell, target, numbers, expression, solution };
}

/**
 * A contributor gets one more in `total`, in `correct` if the camp committed, and in `captures` if
 * it also took a cell. A player without a contribution gets only the `total`.
 */
function countRound(room: ConquestRoom, captured: (team: ConquestTeam) => boolean): void {
  for (const id of room.roundPlayers) {
    const player = room.players.get(id);
    const stats = room.stats.get(id);
    if (!player || !stats) continue;
    const { committed, contributors } = room.teams[player.team];
    // A player who was away and did nothing is left out, so the round does not lower that player's
    // share of correct answers.
    if (!contributors.has(id) && room.away.has(id)) continue;
    stats.total++;
    if (!contributors.has(id)) continue;
    if (committed) stats.correct++;
    if (captured(player.team)) stats.captures++;
  }
}

function resolveRound(hall: ConquestHall, room: ConquestRoom, time: number): void {
  const choices = byTeam((team) => ({ cell: room.teams[team].selectedCell, success: room.teams[team].committed }));
  const { board, bonusClaimed, ...outcome } = applyRound(room.board, choices, room.round, room.alignmentBonus);
  const { points, captures } = outcome;
  const solutions = { red: solutionOf(room, "red"), blue: solutionOf(room, "blue") };
  countRound(room, (team) => captures[team] !== null);
  room.scores = byTeam((team) => room.scores[team] + points[team]);
  room.board = board;
  room.alignmentBonus = bonusClaimed;
  room.lastRound = { round: room.round, ...outcome, solutions };
  room.status = "reveal";
  room.deadline = time + hall.revealMs;
  bump(hall, room);
}

/** A round ends early when every camp has finished or is empty, and at least one has finished. */
export function endRoundEarly(hall: ConquestHall, room: ConquestRoom): void {
  const isOver = (team: ConquestTeam) =>
    room.teams[team].committed || !activePlayers(room, team).some((player) => isPresent(hall, player));
  // Without this condition, a round in which nobody is present would end at once instead of
  // running to its deadline.
  const isAnyDone = TEAMS.some((team) => room.teams[team].committed);
  // `committed` stays true during the reveal, so the status check keeps the same round from being
  // scored twice.
  if (room.status === "playing" && isAnyDone && TEAMS.every(isOver)) resolveRound(hall, room, hall.now());
}

/** `winner` is set when the other camp has left, and wins whatever the score is. */
export function finish(hall: ConquestHall, room: ConquestRoom, winner?: ConquestTeam): void {
  const { scores, alignmentBonus, mode, stats } = room;
  const best = scores.red === scores.blue ? null : scores.red > scores.blue ? "red" : "blue";
  const reason: ConquestResult["reason"] = winner ? "forfeit" : "completed";
  room.status = "finished";
  // A null deadline ends the loop in `advance` and stops `schedule` from setting another timer.
  room.deadline = null;
  room.result = {
    winner: winner ?? best,
    reason,
    completed: !winner,
    mode,
    scores,
    alignmentBonus,
    playerStats: Object.fromEntries(stats),
  };
  bump(hall, room);
}

/** Passes through all phases that have ended since the last call. */
export function advance(hall: ConquestHall, room: ConquestRoom): void {
  const time = hall.now();
  // Example with rounds of 60 s and reveals of 10 s: a round is due at 60 and the call comes at
  // 75. The round is resolved as of 60, the reveal ends at 70, and the next round runs until 130,
  // where the loop stops.
  while (room.deadline !== null && time >= room.deadline) {
    if (room.status === "playing") resolveRound(hall, room, room.deadline);
    else if (room.round >= ROUND_COUNT) finish(hall, room);
    else startRound(hall, room, room.deadline);
  }
}

/** Starts a timer for the end of the current phase. */
export function schedule(hall: ConquestHall, room: ConquestRoom): void {
  clearTimeout(room.timer);
  if (!hall.timers || room.deadline === null) return;
  const wake = () => {
    advance(hall, room);
    schedule(hall, room);
  };
  // The delay is at least 1 ms, even for a deadline that has passed. `unref` lets the process exit
  // while a timer is pending.
  room.timer = setTimeout(wake, Math.max(1, room.deadline - hall.now())).unref();
}

/**
 * The timer is cleared first, since it would otherwise go on advancing a deleted room. A former
 * player may sit in another room by now, so only memberships that still point to this code are
 * removed.
 */
export function deleteRoom({ rooms, memberships }: ConquestHall, room: ConquestRoom): void {
  clearTimeout(room.timer);
  rooms.delete(room.code);
  for (const id of room.players.keys()) if (memberships.get(id) === room.code) memberships.delete(id);
}

const RATE_KEPT_MS = 60_000;

/** Deletes idle rooms and old action counts. */
export function sweep(hall: ConquestHall): void {
  const time = hall.now();
  for (const room of hall.rooms.values()) if (time - room.updatedAt > hall.roomTtlMs) deleteRoom(hall, room);
  for (const [id, { start }] of hall.rates) {
    // Stopping at the first recent entry relies on the map being ordered by `start`.
    if (time - start <= RATE_KEPT_MS) break;
    hall.rates.delete(id);
  }
}
