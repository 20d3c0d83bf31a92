// What the server sends to one player about the room. It must never contain the other team's choice, nor a solution of a
// running round.
import type { ByTeam, ConquestTeam, PublicCell } from "./board.ts";
import type { ConquestCalculation, ConquestPuzzle } from "./calculation.ts";

export type ConquestMode = "1v1" | "2v2";
export type ConquestStatus = "lobby" | "playing" | "reveal" | "finished";

export interface ConquestPlayerStats {
  /** Rounds in which the player took part, and those that the team solved with one of the player's steps. */
  total: number;
  correct: number;
  steps: number;
  captures: number;
}

export interface ConquestSolution {
  /** The cell that the team had chosen. */
  cell: number;
  target: number;
  numbers: number[];
  /** The team's calculation; null when it did not reach the target. */
  expression: string | null;
  /** One solution with its result. */
  solution: string;
}

export interface ConquestRound {
  round: number;
  priority: ConquestTeam;
  conflict: boolean;
  captures: ByTeam<number | null>;
  points: ByTeam<number>;
  successes: ByTeam<boolean>;
  /** The lines that gave the bonus. */
  alignments: ByTeam<number[]>;
  solutions: Partial<ByTeam<ConquestSolution>>;
}

export interface ConquestResult {
  /** Null: a draw. */
  winner: ConquestTeam | null;
  reason: "completed" | "forfeit";
  completed: boolean;
  mode: ConquestMode;
  scores: ByTeam<number>;
  alignmentBonus: ByTeam<boolean>;
  /** The keys are player ids. */
  playerStats: Record<string, ConquestPlayerStats>;
}

export interface ConquestPreviousMatch {
  matchId: string;
  level: string;
  result: ConquestResult;
  /** The keys are player ids. */
  teams: Record<string, ConquestTeam>;
}

export interface ConquestSeat {
  id: string;
  name: string;
  team: ConquestTeam;
  /** Players in even seats are in one team, those in odd seats in the other. */
  seat: number;
  /** The card that stands for the player. It has no effect on the game. */
  mascotId: string;
  ready: boolean;
  /** The player has left, and is listed until another player takes the seat. */
  left: boolean;
  /** Whether the player's page has asked the server lately. */
  present: boolean;
  /** The player's page was silent for a while, so the player continues with the next round. */
  away?: true;
}

export interface ConquestOwnPart {
  playerId: string;
  team: ConquestTeam;
  selectedCell: number | null;
  /** The version of the team's calculation. Each command names the version that it was made for. */
  calculationVersion: number;
  puzzle: Pick<ConquestPuzzle, "numbers" | "target" | "operations"> | null;
  calculation: ConquestCalculation | null;
  /** The player whose turn it is in the team. */
  actorId: string | null;
  canSelect: boolean;
  canStep: boolean;
  canCommit: boolean;
  committed: boolean;
  legalCells: number[];
}

export interface ConquestRoomView {
  code: string;
  matchId: string;
  /** Grows with every change, also during a rematch. */
  revision: number;
  mode: ConquestMode;
  /** 1 after every other rematch, when the teams of all seats are swapped. */
  teamOffset: number;
  level: string;
  status: ConquestStatus;
  /** 0 before the match. */
  round: number;
  /** The end of the round, or of the time in which its result is shown, on the server's clock. */
  deadline: number | null;
  hostId: string;
  capacity: number;
  totalRounds: number;
  serverNow: number;
  priorityTeam: ConquestTeam;
  board: PublicCell[];
  scores: ByTeam<number>;
  alignmentBonus: ByTeam<boolean>;
  players: ConquestSeat[];
  teams: ByTeam<{ committed: boolean }>;
  me: ConquestOwnPart;
  lastRound: ConquestRound | null;
  result: ConquestResult | null;
  previousMatch: ConquestPreviousMatch | null;
}
