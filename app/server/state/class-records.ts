// What the server keeps in memory about classes: tournaments and help codes.

export interface TournamentMatch {
  matchId: string;
  roundNum: number;
  playerA: string | null;
  playerB: string | null;
  scoreA: number | null;
  scoreB: number | null;
  accuracyA: number | null;
  accuracyB: number | null;
  submittedA: boolean;
  submittedB: boolean;
  winnerId: string | null;
  seedQuestions: number;
  status: "pending" | "finished";
}

export interface Tournament {
  id: string;
  teacherId: string;
  classId: string;
  className: string;
  niveau: string;
  operation: string;
  style: string;
  createdAt: string;
  endedAt: string | null;
  players: { playerId: string; seed: number }[];
  rounds: { roundNum: number; totalRounds: number; deadline: string; matches: TournamentMatch[] }[];
  currentRound: number;
  status: "active" | "finished";
  winner: string | null;
}

export interface TeacherResetCode {
  playerId: string;
  teacherId: string;
  classId: string;
  /** Milliseconds. */
  expiresAt: number;
  used: boolean;
}
