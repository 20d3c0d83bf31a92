// Replies about classes, homework and families.
import type { Done } from "./done.ts";

export interface FollowedPupil {
  playerId: string;
  playerName: string;
  /** ISO time. */
  addedAt: string;
  /** Whether the adult may ask for a help code with which this pupil gets back into the account. */
  canHelpRecovery: boolean;
  level: number;
  xp: number;
  /** Such as "cm1"; "" when it is unknown. */
  schoolLevel: string;
  lastPlayedDate: string;
  gamesPlayed: number;
}

export interface TeacherClassView {
  id: string;
  className: string;
  niveau: string;
  createdAt: string;
  studentCount: number;
  /** `pseudo`: the name under which the pupil plays. */
  students: (FollowedPupil & { school: string; pseudo: string })[];
}

/** All games that a pupil has played of one operation at one school level. */
export interface PlayedOperation {
  niveau: string;
  operation: string;
  games: number;
  /** Right answers, of all. */
  right: number;
  total: number;
}

/** A game or a best result as the pupil's page stored it. Only texts, numbers and flags are passed on. */
export type StoredGame = Record<string, string | number | boolean>;

export interface PupilProgress {
  studentName: string;
  school: string;
  classe: string;
  level: number;
  xp: number;
  elo: number;
  wins: number;
  losses: number;
  /** Place among all rated players, from 1; 0: not ranked. */
  rank: number;
  totalScore: number;
  gamesPlayed: number;
  weeklyScore: number;
  streakDays: number;
  bestStreak: number;
  badges: string[];
  activityDays: string[];
  /** `opId` is an operation. */
  strongest: { opId: string; pct: number } | null;
  weakest: { opId: string; pct: number } | null;
  /** Of all synchronised games. */
  played: PlayedOperation[];
  /** The ten latest games. */
  recentHistorique: StoredGame[];
  /** All games between `from` and `until`, as an assessment needs them. Only for a request that names both times. */
  games?: StoredGame[];
  recordsByOp: Record<string, StoredGame> | null;
  lastSyncedAt: string | null;
}

export interface HomeworkGame {
  id: string;
  className: string;
  title: string;
  operation: string;
  niveau: string;
  style: string;
  minParties: number;
  /** ISO times. */
  deadline: string;
  createdAt: string;
}

export interface TeacherHomework extends HomeworkGame {
  classId: string;
  studentCount: number;
  completedCount: number;
  /** Average right answers in per cent of a single recipient who has finished; null otherwise. */
  success: number | null;
  isExpired: boolean;
  createdBy: string;
  /** Ids of pupils. Empty: the homework is for the whole class. */
  targetStudents: readonly string[];
}

export interface StudentHomework extends HomeworkGame {
  sourceType: "family" | "school";
  /** The label of the parent who set the homework; "" for homework from school. */
  sourceLabel: string;
  completed: boolean;
  partiesCount: number;
  bestScore: number;
}

export interface HomeworkResult {
  playerId: string;
  playerName: string;
  completed: boolean;
  bestScore: number;
  partiesCount: number;
  parties: readonly { score: number; correctes: number; total: number; date: string }[];
}

export interface HomeworkWish {
  id: string;
  studentId: string;
  studentName: string;
  /** As in `FollowedPupil`. */
  schoolLevel: string;
  recipientType: "family" | "school";
  recipientId: string;
  classId: string;
  /** Milliseconds. */
  createdAt: number;
}

export interface Family {
  id: string;
  familyName: string;
  inviteCode: string;
  parentIds: string[];
  parentLabels: Record<string, string>;
  students: FollowedPupil[];
  createdAt: string;
}

interface FamilyOfChild {
  id: string;
  familyName: string;
  parents: { parentId: string; label: string; playerName: string }[];
}

/** A class that the player is a pupil of. */
interface ClassOfPupil {
  id: string;
  className: string;
}

interface Linked {
  playerId: string;
  playerName: string;
}

export interface ClassReplies {
  "GET /api/classes/list": { classes: TeacherClassView[] };
  "POST /api/classes/create": { classId: string; className: string; niveau: string };
  "POST /api/classes/add-student": Linked;
  "POST /api/classes/remove-student": Done;
  "POST /api/classes/delete": Done;
  "GET /api/classes/student-progress": PupilProgress;

  "POST /api/homework/create": { homework: HomeworkGame & { studentCount: number } };
  "GET /api/homework/list": { homeworks: TeacherHomework[] };
  "GET /api/homework/results": { homework: HomeworkGame; students: HomeworkResult[] };
  "GET /api/homework/student": { homeworks: StudentHomework[] };
  "POST /api/homework/submit": { completed: boolean; partiesCount: number; minParties: number };
  "POST /api/homework/delete": Done;
  "POST /api/homework-request": { requestId: string };
  "GET /api/homework-request/list": { requests: HomeworkWish[] };
  "POST /api/homework-request/dismiss": Done;

  "POST /api/family/create": { familyId: string; inviteCode: string };
  "POST /api/family/join": { familyId: string };
  "POST /api/family/update-label": { parentLabel: string };
  "GET /api/family/mine": { family: Family | null };
  "POST /api/family/add-child": Linked;
  "POST /api/family/remove-child": Done;
  "POST /api/family/leave": Done;
  "POST /api/family/leave-as-child": Done;
  "GET /api/family/where-am-i": { families: FamilyOfChild[]; classes: ClassOfPupil[] };
}
