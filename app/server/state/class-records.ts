// What the server keeps in memory about classes: tournaments and help codes.
import type { TournamentMatch as ShownMatch, TournamentView } from "../../rules/replies/competition-replies.ts";

/** Without names: they are looked up when somebody reads the tournament, since pupils may change theirs. */
export type TournamentMatch = Omit<ShownMatch, "nameA" | "nameB" | "winnerName">;

export interface Tournament
  extends Omit<TournamentView, "shownLevel" | "teacherName" | "players" | "rounds" | "winnerName"> {
  players: { playerId: string; seed: number }[];
  rounds: { roundNum: number; totalRounds: number; deadline: string; matches: TournamentMatch[] }[];
}

export interface TeacherResetCode {
  playerId: string;
  teacherId: string;
  classId: string;
  /** Milliseconds. */
  expiresAt: number;
  used: boolean;
}
