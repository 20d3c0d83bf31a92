/** What requests name, and how it looks. Every operation takes some of these; what is left out is not sent. */
export interface RequestFields {
  accountToken?: string;
  /** Per cent of right answers. */
  accuracy: number;
  battleId: string;
  bossId?: string;
  childId: string;
  class1Id: string;
  class2Id: string;
  classId: string;
  className: string;
  /** The class that a player names for the school war. */
  classe: string;
  /** What this version of the page can do. */
  capabilities?: object;
  clientVersion?: string;
  code: string;
  /** The last stage of the climb was completed. */
  concoursReussi: boolean;
  correct: boolean;
  correctes: number;
  deadlineDays: number;
  deviceId?: string;
  /** A finished class battle, as the teacher keeps it. */
  entry: object;
  familyId: string;
  familyName: string;
  /** Of one game: the server counts it once, however often it hears of it. */
  gameId?: string;
  homeworkId: string;
  inviteCode: string;
  level: string;
  maxLevelIdx: number;
  maxLevelLabel: string;
  /** The page closes, and may only be loaded again. */
  mayReturn?: true | undefined;
  minParties: number;
  nationality?: string;
  niveau: string;
  operation: string;
  pairingCode: string;
  parentId: string;
  /** "Maman", "Papa" … */
  parentLabel: string;
  /** Milliseconds since the game. Clocks of devices are wrong, but they all run alike. */
  playedAgo?: number;
  playerId: string;
  playerName?: string;
  /** Counts from 1. */
  question: number;
  questionId?: number | undefined;
  recoveryCode?: string;
  resetCode: string;
  responseTimeMs: number;
  runId?: string | undefined;
  school: string;
  score: number;
  style: string;
  supportsAuthenticatedStart?: true;
  targetStudents?: readonly string[];
  teacherId: string;
  /** What a pairing code is for. */
  revoke?: boolean;
  scope: "family" | "class";
  title: string;
  total: number;
  visibility?: string;
  xpDelta: number;
}
