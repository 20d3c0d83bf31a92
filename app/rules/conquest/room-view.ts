// What the server tells one player about his room. Never in it: what the other camp has chosen, and any solution of a round
// that is still being played.
import type { ByTeam, ConquestTeam, PublicCell } from "./board.ts";
import type { ConquestCalculation, ConquestPuzzle } from "./calculation.ts";

export type ConquestMode = "1v1" | "2v2";
export type ConquestStatus = "lobby" | "playing" | "reveal" | "finished";

export interface ConquestPlayerStats {
  /** Rounds he took part in, and those that his camp solved with a step of his. */
  total: number;
  correct: number;
  steps: number;
  captures: number;
}

export interface ConquestSolution {
  /** Which cell the camp had chosen. */
  cell: number;
  target: number;
  numbers: number[];
  /** How the camp got there; null when it did not. */
  expression: string | null;
  /** One way, with its result. */
  solution: string;
}

export interface ConquestRound {
  round: number;
  priority: ConquestTeam;
  conflict: boolean;
  captures: ByTeam<number | null>;
  points: ByTeam<number>;
  successes: ByTeam<boolean>;
  /** The lines that brought the bonus. */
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
  /** By player. */
  playerStats: Record<string, ConquestPlayerStats>;
}

export interface ConquestPreviousMatch {
  matchId: string;
  level: string;
  result: ConquestResult;
  /** By player. */
  teams: Record<string, ConquestTeam>;
}

export interface ConquestSeat {
  id: string;
  name: string;
  team: ConquestTeam;
  /** Even seats are of one camp, odd ones of the other. */
  seat: number;
  /** The card that stands for him. It changes nothing in the game. */
  mascotId: string;
  ready: boolean;
  /** He stays listed until somebody takes his seat. */
  left: boolean;
  /** His page has asked lately. */
  present: boolean;
  /** He plays again from the next round on. */
  away?: true;
}

export interface ConquestOwnPart {
  playerId: string;
  team: ConquestTeam;
  selectedCell: number | null;
  /** Of the camp's calculation; a command names the one it was made for. */
  calculationVersion: number;
  puzzle: Pick<ConquestPuzzle, "numbers" | "target" | "operations"> | null;
  calculation: ConquestCalculation | null;
  /** Whose turn it is in the camp. */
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
  /** Grows with every change, also over a rematch. */
  revision: number;
  mode: ConquestMode;
  /** 1 after every other rematch: the camps of all seats are swapped. */
  teamOffset: number;
  level: string;
  status: ConquestStatus;
  /** 0 before the match. */
  round: number;
  /** End of the round or of its reveal, by the server's clock. */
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
