// A conquest without a server: the match follows the real rules, and the page receives the replies that the server would send.
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { type ByTeam, type ConquestCell, createBoard, getLegalCells } from "../../rules/conquest/board.ts";
import { applyStep, checkSolution, initialCalculation } from "../../rules/conquest/calculation.ts";
import type { ConquestRoomView, ConquestSeat } from "../../rules/conquest/room-view.ts";
import { applyRound, byTeam, priorityOf, ROUND_COUNT } from "../../rules/conquest/round.ts";
import { RoomClient } from "../client/room-client.ts";
import { conquestAcceptRoom } from "./conquest-follow.ts";
import "./conquest-home.ts";
import { type ConquestSession, currentVisit } from "./conquest-session.ts";

/**
 * Every room built here has the same match id, so conquestAcceptRoom takes successive rooms for
 * one match and does not treat them as a rematch.
 */
const MATCH = "0123456789abcdef0123456789abcdef";

/** The cells that both camps chose in each round. A negative number is a cell whose calculation was not solved. */
const CHOICES: readonly (readonly [red: number | null, blue: number | null])[] = [
  [1, 19],
  [6, 18],
  [7, 13],
  [12, 12],
  [11, 17],
  [null, -16],
];

interface Moment {
  status: ConquestRoomView["status"];
  /**
   * Counts from 1 once the match runs. A "playing" moment needs at least 1, because the replay in
   * roomAt stops one round earlier.
   */
  round?: number;
  /**
   * The number of names sets the mode: more than two give a 2v2 room with four places. There are
   * mascots for four seats at most.
   */
  players?: readonly string[];
  /**
   * Spread last over the finished view, so it overrides computed fields. The merge is shallow: a
   * given `me` replaces the whole object.
   */
  part?: Partial<ConquestRoomView>;
}

/**
 * Even seats are red and odd seats blue, so four names give red, blue, red, blue. The first seat
 * takes the id of the local profile, which makes it the player's own.
 */
const seats = (names: readonly string[], own: string): ConquestSeat[] =>
  names.map((name, seat) => ({
    id: seat ? `player_${seat}` : own,
    name,
    team: seat % 2 ? "blue" : "red",
    seat,
    mascotId: ["01", "02", "03", "07"][seat]!,
    ...{ ready: true, left: false, present: true },
  }));

/** The state of the match at that moment, as the first player receives it. */
export function roomAt({ status, round = 0, players = ["Nina", "Tom"], part }: Moment): ConquestRoomView {
  const owner = loadData().profile.playerId!;
  // A new generator with the same start on each call gives the same board for every moment, so
  // successive rooms fit together.
  let board = createBoard("cm1", sameEveryTime());
  let scores: ByTeam<number> = { red: 0, blue: 0 };
  let claimed: ByTeam<boolean> = { red: false, blue: false };
  let lastRound: ConquestRoomView["lastRound"] = null;
  // The current round of a "playing" moment is not resolved yet. Playing round 3 therefore replays
  // two rounds, while the reveal of round 3 replays three.
  for (const [i, [red, blue]] of CHOICES.slice(0, status === "playing" ? round - 1 : round).entries()) {
    const cells = { red, blue };
    // A choice of -16 becomes cell 16 without success, and null stays null without success. Cell 0
    // cannot be given as solved, because only a number above zero counts as success.
    const choices = byTeam((team) => ({
      cell: cells[team] && Math.abs(cells[team]),
      success: (cells[team] ?? -1) > 0,
    }));
    // solutionOf needs the puzzles as they stood when the camps chose, so the board is kept before
    // the round replaces it.
    const before = board;
    const { board: after, bonusClaimed, ...outcome } = applyRound(board, choices, i + 1, claimed);
    const solutionOf = (team: "red" | "blue") => {
      const { cell, success } = choices[team];
      if (cell === null) return;
      const { target, numbers, solution } = before[cell]!.puzzle!;
      // Keeps the part before the equals sign: "(2 + 4) × 3 = 18" would give "(2 + 4) × 3". A
      // failed calculation has no expression.
      return { cell, target, numbers, solution, expression: success ? solution.split(" = ")[0]! : null };
    };
    lastRound = { round: i + 1, ...outcome, solutions: { red: solutionOf("red"), blue: solutionOf("blue") } as object };
    scores = byTeam((team) => scores[team] + outcome.points[team]);
    // The claimed bonuses go into the next applyRound together with the board, so a later round
    // knows which camp has already had its bonus.
    [board, claimed] = [after, bonusClaimed];
  }
  const stats = { total: 6, correct: 5, steps: 10, captures: 4 };
  const winner = scores.red === scores.blue ? null : scores.red > scores.blue ? "red" : "blue";
  const isOver = status === "finished";
  // The revision grows with the round only, so playing and reveal of one round share it.
  // conquestAcceptRoom takes an equal revision and refuses a lower one. The final cast hides
  // missing fields from the type check.
  return {
    ...{ code: "K7QX4M", matchId: MATCH, revision: 1 + round, mode: players.length > 2 ? "2v2" : "1v1", teamOffset: 0 },
    ...{ level: "cm1", status, round, deadline: isOver ? null : Date.now() + (status === "reveal" ? 3000 : 32_000) },
    ...{ hostId: owner, capacity: players.length > 2 ? 4 : 2, totalRounds: ROUND_COUNT, serverNow: Date.now() },
    ...{ priorityTeam: priorityOf(round), board, scores, alignmentBonus: claimed, players: seats(players, owner) },
    ...{ teams: { red: { committed: false }, blue: { committed: false } }, lastRound, previousMatch: null },
    result: isOver
      ? {
          ...{ winner, reason: "completed", completed: true, mode: "1v1", scores, alignmentBonus: claimed },
          playerStats: { [owner]: stats },
        }
      : null,
    me: {
      ...{ playerId: owner, team: "red", selectedCell: null, calculationVersion: 0, puzzle: null, calculation: null },
      ...{ actorId: null, canSelect: status === "playing", canStep: false, canCommit: false, committed: false },
      legalCells: status === "playing" ? getLegalCells(board, "red") : [],
    },
    ...part,
  } as ConquestRoomView;
}

const sameEveryTime = () => {
  let state = 20;
  return () => {
    // The products stay far below the limit of exact integers, and the state never becomes zero,
    // so each result lies strictly between 0 and 1. The first one is 336140 / 2147483647, about
    // 0.00016.
    state = (state * 16807) % 2147483647;
    return state / 2147483647;
  };
};

/** The same room after a cell was chosen and `steps` steps were made. With `isRight` false the result misses the target. */
export function building(room: ConquestRoomView, cell: number, steps: number, isRight = true): ConquestRoomView {
  const puzzle = (room.board[cell] as ConquestCell).puzzle!;
  // The wrong way adds tokens 0 and 1, then tokens 3 and 2. It suits a puzzle whose target is not
  // reached by such additions.
  const way = isRight
    ? puzzle.solutionSteps
    : [0, 3].map((left, i) => ({ left, right: 1 + i, operation: "+" as const }));
  let calculation = initialCalculation(puzzle);
  for (const step of way.slice(0, steps)) {
    const outcome = applyStep(puzzle, calculation, step);
    // A refused step is skipped without an error and leaves the calculation as it was.
    if (outcome.ok) calculation = outcome.calculation;
  }
  const canStep = steps < 2;
  const own = { selectedCell: cell, puzzle, calculation, canSelect: !steps, canStep, actorId: room.me.playerId };
  return { ...room, me: { ...room.me, ...own, canCommit: checkSolution(puzzle, calculation) } };
}

/** Replaces the requests to the server. */
export const answerWith = (replies: Partial<typeof RoomClient>): void => void Object.assign(RoomClient, replies);

/** Enters the first room and then shows the others one after the other. */
export async function showRooms(...rooms: ConquestRoomView[]): Promise<ConquestSession> {
  // Replaced before the home opens, because creating the room also starts the polling. Polls get
  // the last room, so they do not bring back an earlier one.
  answerWith({
    createConquest: async () => ({ ok: true, room: rooms[0]! }),
    getConquest: async () => ({ ok: true, room: rooms.at(-1)! }),
  });
  openConquestHome();
  pressCreate();
  // The session appears only after the asynchronous creation, so this looks again at each frame.
  // It does not end if the creation fails.
  while (!currentVisit()?.session) await new Promise(requestAnimationFrame);
  const session = currentVisit()!.session!;
  // Rooms have to come in rising order of revision, because conquestAcceptRoom drops an older one
  // even when drawing is forced.
  for (const room of rooms.slice(1)) conquestAcceptRoom(session, room, true);
  return session;
}

export const pressCreate = (): void =>
  document.querySelector<HTMLElement>(".conquest-home section .validate-btn:last-child")!.click();

export function openConquestHome(): void {
  const data = loadData();
  Object.assign(data.settings, { offlineMode: false, rgpdConsent: true });
  // A saved room would add the resume section to the home, so each run starts without one.
  delete data.settings.conquestResume;
  saveData(data);
  page.menuConquete!();
}
