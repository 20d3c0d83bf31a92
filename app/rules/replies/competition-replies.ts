// Replies about the competitions of schools, classes and pupils.
import type { Done } from "./done.ts";

/** The kind of game that counts on one day of the week. */
export interface DayTheme {
  id: string;
  label: string;
  icon: string;
}

/** By day of the week; "0" is Sunday. */
type DayThemes = Record<string, DayTheme>;

export interface RankedSchool {
  school: string;
  category: "primaire" | "college" | "lycee";
  playerCount: number;
  weeklyTotal: number;
  /** Points per player. */
  avgScore: number;
  topScores: number[];
}

export interface SchoolWarOverview {
  minPlayers: number;
  maxAttempts: number;
  questions: number;
  categories: readonly RankedSchool["category"][];
  week: string;
  today: DayTheme & { day: number };
  themes: DayThemes;
  schools: RankedSchool[];
  totalSchools: number;
  /** Oldest first. */
  history: { week: string; schools: Omit<RankedSchool, "topScores">[] }[];
}

interface OwnSchoolWar {
  dailyAttempts: number;
  maxAttempts: number;
  /** The reader's best score of this week. */
  contribution: number;
  /** Weeks that the school has won. */
  victories: number;
  /** The number of victories at the time when the reader last helped to win a week. */
  ownVictories: number;
  /** Whether the reader was the school's best player in a week that is over. */
  wasBest: boolean;
}

export type SchoolWarStanding =
  | { registered: false; reason: "authentication_required" | "no_school" }
  | (OwnSchoolWar & {
      registered: false;
      reason: "not_enough_players";
      school: string;
      /** How many members have scored this week. */
      playerCount: number;
      totalMembers: number;
      minPlayers: number;
    })
  | (OwnSchoolWar & {
      registered: true;
      school: RankedSchool;
      rank: number;
      totalInCategory: number;
      /** Only the reader has a name. */
      myTopPlayers: { playerName: string; bestScore: number }[];
      week: string;
    });

interface AttemptResult {
  newBest: boolean;
  bestScore: number;
  attemptsUsed: number;
  attemptsLeft: number;
  contribution: number;
}

export interface SchoolWarResult extends AttemptResult {
  schoolTotal: number;
  /** 0: not ranked yet. */
  rank: number;
  totalInCategory: number;
  topSchools: Omit<RankedSchool, "avgScore" | "topScores">[];
  category: RankedSchool["category"];
}

interface BattlingClass {
  classId: string;
  className: string;
  playerCount: number;
  weeklyTotal: number;
  avgScore: number;
}

export interface ClassBattleReport {
  battleId: string;
  class1Name: string;
  class2Name: string;
  week: string;
  today: DayTheme;
  /** The leading class first. */
  classes: (BattlingClass & {
    topPlayers: { playerName: string; bestScore: number }[];
    allPlayers: { playerName: string; bestScore: number; attempts: number }[];
  })[];
  leader: string | null;
  gap: number;
  /** Oldest first. */
  history: readonly { week: string; classes: readonly BattlingClass[] }[];
}

export interface PupilClassBattle extends ClassBattleReport {
  myClassId: string;
  myClassName: string;
  dailyAttempts: number;
  maxAttempts: number;
  attemptsLeft: number;
  myContribution: number;
}

/** A finished battle in the archive of its teacher. */
export interface BattleArchiveEntry {
  battleId: string;
  class1Name: string;
  class2Name: string;
  week: string;
  leader: string;
  gap: number;
  /** ISO time. */
  archivedAt: string;
  report: ClassBattleReport | null;
}

export interface TournamentMatch {
  matchId: string;
  roundNum: number;
  /** `playerB` is null when `playerA` has a bye. */
  playerA: string | null;
  playerB: string | null;
  nameA: string;
  nameB: string;
  scoreA: number | null;
  scoreB: number | null;
  accuracyA: number | null;
  accuracyB: number | null;
  submittedA: boolean;
  submittedB: boolean;
  winnerId: string | null;
  winnerName: string | null;
  /** The seed from which both players get the same questions. */
  seedQuestions: number;
  status: "pending" | "finished";
}

export interface TournamentView {
  id: string;
  teacherId: string;
  teacherName: string;
  classId: string;
  className: string;
  /** School level of the questions. */
  niveau: string;
  /** School level of the class. */
  shownLevel: string;
  operation: string;
  style: string;
  createdAt: string;
  endedAt: string | null;
  players: { playerId: string; playerName: string; seed: number }[];
  rounds: { roundNum: number; totalRounds: number; deadline: string; matches: TournamentMatch[] }[];
  /** Index into `rounds`. */
  currentRound: number;
  status: "active" | "finished";
  winner: string | null;
  winnerName: string | null;
}

export interface ListedTournament extends TournamentView {
  /** The match that the asking pupil has to play now. Missing in the reply to the teacher. */
  myMatch?: TournamentMatch | null;
}

export interface CompetitionReplies {
  "GET /api/school-war": SchoolWarOverview;
  "GET /api/school-war/my-school": SchoolWarStanding;
  "POST /api/school-war/submit": SchoolWarResult;

  /** `themes` is missing for a pupil who is in no class. */
  "GET /api/class-battle/my-battles": {
    battles: PupilClassBattle[];
    today: DayTheme;
    week: string;
    themes?: DayThemes;
  };
  "POST /api/class-battle/create": { battleId: string; existing?: true };
  "GET /api/class-battle/list": { battles: ClassBattleReport[]; week: string; themes: DayThemes; today: DayTheme };
  "GET /api/class-battle/report": { report: ClassBattleReport };
  "POST /api/class-battle/submit": AttemptResult & { classTotal: number; playerRank: number; totalPlayers: number };
  "POST /api/class-battle/delete": Done;
  "GET /api/class-battle/archive/list": { entries: BattleArchiveEntry[] };
  "POST /api/class-battle/archive/save": { count: number };
  "POST /api/class-battle/archive/delete": { count: number };

  "POST /api/tournament/create": { tournament: TournamentView };
  "GET /api/tournament/list": { tournaments: ListedTournament[] };
  "GET /api/tournament/:id": { tournament: TournamentView };
  "POST /api/tournament/:id/submit": { tournament: TournamentView };
  "POST /api/tournament/:id/delete": Done;
}
