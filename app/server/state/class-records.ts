// What the server keeps about schools: classes, families, homework, school war, class battles, tournaments.

export interface ClassStudent {
  playerId: string;
  playerName: string;
  addedAt: string;
  /** Families: the parent who added the child. */
  addedBy?: string;
  recoveryHelpAllowed?: boolean;
}

/** A teacher's class, or a family when `type` is "family". */
export interface TeacherClass {
  id: string;
  type?: "family";
  teacherId: string;
  parentIds?: string[];
  parentLabels?: Record<string, string>;
  className: string;
  niveau: string;
  students: ClassStudent[];
  inviteCode?: string;
  createdAt: string;
}

export interface HomeworkSubmission {
  playerName: string;
  parties: { score: number; correctes: number; total: number; date: string }[];
  bestScore: number;
  completed: boolean;
}

export interface Homework {
  id: string;
  teacherId: string;
  classId: string;
  className: string;
  title: string;
  operation: string;
  niveau: string;
  style: string;
  minParties: number;
  targetStudents: string[];
  deadline: string;
  createdAt: string;
  submissions: Map<string, HomeworkSubmission>;
}

export interface HomeworkRequest {
  id: string;
  studentId: string;
  studentName: string;
  recipientType: string;
  recipientId: string;
  classId: string;
  /** Milliseconds. */
  createdAt: number;
  dismissedAt: number | null;
}

export interface SchoolWarPlayer {
  playerName: string;
  classe: string;
  bestScore: number;
  attempts: number;
  lastDate: string;
  dailyAttempts: number;
  /** UTC day. */
  dailyDate: string;
}

export interface SchoolWarSchool {
  category: string;
  players: Map<string, SchoolWarPlayer>;
  weeklyTotal: number;
}

export interface SchoolWarWeek {
  week: string;
  schools: { school: string; category: string; playerCount: number; weeklyTotal: number; avgScore: number }[];
}

export interface SchoolWarData {
  /** Local week key. */
  week: string;
  scores: Map<string, SchoolWarSchool>;
  history: SchoolWarWeek[];
}

export interface ClassBattlePlayer {
  playerName: string;
  bestScore: number;
  attempts: number;
  dailyAttempts: number;
  dailyDate: string;
}

export interface ClassBattleWeek {
  week: string;
  classes: { classId: string; className: string; playerCount: number; weeklyTotal: number; avgScore: number }[];
}

export interface ClassBattle {
  id: string;
  teacherId: string;
  class1Id: string;
  class2Id: string;
  class1Name: string;
  class2Name: string;
  scores: Map<string, { players: Map<string, ClassBattlePlayer>; weeklyTotal: number }>;
  history: ClassBattleWeek[];
  createdAt: string;
}

export interface ClassBattleData {
  /** Local week key. */
  week: string;
  battles: Map<string, ClassBattle>;
}

export interface BattleArchiveEntry {
  battleId: string;
  class1Name: string;
  class2Name: string;
  week: string;
  leader: unknown;
  gap: number;
  archivedAt: string;
  report: unknown;
}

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
