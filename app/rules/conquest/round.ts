// The end of a round: compares the hidden choices of both teams and gives them their cells.
import {
  type ByTeam,
  type ConquestCell,
  type ConquestTeam,
  getLegalCells,
  previewCapture,
  TEAMS,
  validBoard,
} from "./board.ts";

export const ROUND_COUNT = 6;

interface TeamChoice {
  cell: number | null;
  /** Whether the team has reached the cell's target in time. */
  success: boolean;
}

interface ConquestRoundResolution {
  board: ConquestCell[];
  points: ByTeam<number>;
  bonusClaimed: ByTeam<boolean>;
  captures: ByTeam<number | null>;
  successes: ByTeam<boolean>;
  /** Both teams chose the same cell and solved it. */
  conflict: boolean;
  priority: ConquestTeam;
  /** The lines that gave the bonus in this round. */
  alignments: ByTeam<number[]>;
}

export const priorityOf = (round: number): ConquestTeam => (round > 0 && round % 2 === 0 ? "blue" : "red");

export const byTeam = <Value>(make: (team: ConquestTeam) => Value): ByTeam<Value> => ({
  red: make("red"),
  blue: make("blue"),
});

export function applyRound(
  board: ConquestCell[],
  choices: ByTeam<TeamChoice>,
  round: number,
  claimed: Partial<ByTeam<boolean>> = {},
): ConquestRoundResolution {
  if (!validBoard(board) || !Number.isInteger(round) || round < 1 || round > ROUND_COUNT)
    throw new TypeError("Manche invalide");
  const priority = priorityOf(round);
  const successes = byTeam((team) => {
    const { cell, success } = choices[team];
    return success === true && getLegalCells(board, team).includes(cell as number);
  });
  const resolution: ConquestRoundResolution = {
    board: structuredClone(board),
    points: byTeam(() => 0),
    bonusClaimed: byTeam((team) => claimed[team] === true),
    captures: byTeam(() => null),
    successes,
    conflict: successes.red && successes.blue && choices.red.cell === choices.blue.cell,
    priority,
    alignments: byTeam(() => []),
  };
  for (const team of [priority, ...TEAMS.filter((other) => other !== priority)]) {
    const cell = resolution.board[choices[team].cell ?? -1];
    if (!successes[team] || !cell || cell.owner) continue;
    const { points, alignment } = previewCapture(resolution.board, team, cell.index, resolution.bonusClaimed[team]);
    cell.owner = team;
    resolution.points[team] = points;
    resolution.captures[team] = cell.index;
    resolution.alignments[team] = alignment;
    resolution.bonusClaimed[team] ||= alignment.length > 0;
  }
  return resolution;
}
