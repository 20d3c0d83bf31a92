// The records about tournaments and help codes, which are kept in memory only.
import type { TournamentMatch as ShownMatch, TournamentView } from "../../rules/replies/competition-replies.ts";

/** Without names, which are looked up when the tournament is read, because pupils may change them. */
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
  /** In milliseconds. */
  expiresAt: number;
  used: boolean;
}
