// How the game of conquering numbers looks to one of its players.

export type Camp = "red" | "blue";
/**
 * Both camps must be present. Where one may be missing, the type is wrapped in `Partial`, as for
 * `solutions`.
 */
type ByCamp<Value> = Record<Camp, Value>;

interface PlayerStats {
  total: number;
  correct: number;
  steps: number;
  captures: number;
}

/**
 * Serves both the present match and `previousMatch`, so it has to be readable without the rest of
 * the room.
 */
export interface ConquestResult {
  /** Null: a draw. */
  winner: Camp | null;
  reason: "completed" | "forfeit";
  completed: boolean;
  mode: "1v1" | "2v2";
  scores: ByCamp<number>;
  alignmentBonus: ByCamp<boolean>;
  playerStats: Record<string, PlayerStats>;
}

export interface ConquestRoomView {
  code: string;
  matchId: string;
  /** An answer with a lower one comes too late. */
  revision: number;
  mode: "1v1" | "2v2";
  teamOffset: 0 | 1;
  level: string;
  status: "lobby" | "playing" | "reveal" | "finished";
  /** 0 in the lobby. */
  round: number;
  totalRounds: number;
  /** Milliseconds, by the clock that `serverNow` shows. */
  deadline: number | null;
  /**
   * Sent with `deadline` so that the time left does not depend on the device's clock: a deadline
   * of 61000 at a `serverNow` of 46000 leaves 15 seconds.
   */
  serverNow: number;
  hostId: string;
  capacity: number;
  priorityTeam: Camp;
  board: {
    index: number;
    row: number;
    col: number;
    owner: Camp | null;
    base: unknown;
    star: unknown;
    target: number;
  }[];
  scores: ByCamp<number>;
  alignmentBonus: ByCamp<boolean>;
  players: {
    id: string;
    name: string;
    team: Camp;
    seat: number;
    mascotId: string;
    ready: boolean;
    left: boolean;
    present: boolean;
  }[];
  teams: ByCamp<{ committed: boolean }>;
  /**
   * The part that belongs to the player who asks. The chosen cell, puzzle and calculation appear
   * only here; about the camps, `teams` tells no more than whether they have committed.
   */
  me: {
    playerId: string;
    team: Camp;
    selectedCell: number | null;
    /**
     * Commands that carry a `ConquestScope` send a number of this name along with the match and
     * round.
     */
    calculationVersion: number;
    puzzle: { numbers: number[]; target: number; operations: string[] } | null;
    /** As the rules of the game write it. */
    calculation: unknown;
    actorId: string | null;
    canSelect: boolean;
    canStep: boolean;
    canCommit: boolean;
    committed: boolean;
    legalCells: number[];
  };
  lastRound: {
    round: number;
    priority: Camp;
    conflict: unknown;
    captures: ByCamp<unknown>;
    points: ByCamp<number>;
    successes: ByCamp<unknown>;
    /**
     * A camp may be missing. `expression` may be null, but `solution` is a text for every camp
     * listed.
     */
    solutions: Partial<ByCamp<{ target: number; numbers: number[]; expression: string | null; solution: string }>>;
  } | null;
  result: ConquestResult | null;
  /**
   * Has its own match id, level and teams, because those of the room describe the present match.
   */
  previousMatch: { matchId: string; level: string; result: ConquestResult; teams: Record<string, Camp> } | null;
}

interface Answer {
  room: ConquestRoomView;
}

/**
 * The keys are the names of the methods in `conquestOperations`, so a new command needs an entry
 * in both places.
 */
export interface ConquestReplies {
  createConquest: Answer;
  joinConquest: Answer;
  readyConquest: Answer;
  startConquest: Answer;
  selectConquestCell: Answer;
  stepConquest: Answer;
  resetConquest: Answer;
  commitConquest: Answer;
  /**
   * The one reply without a room: after leaving there is no view to draw.
   */
  leaveConquest: { left: true };
  rematchConquest: Answer;
  getConquest: Answer;
}
