/** The fields that requests may carry. Each operation takes some of them; omitted fields are not sent. */
export interface RequestFields {
  accountToken?: string;
  /** Percentage of right answers. */
  accuracy: number;
  battleId: string;
  bossId?: string;
  childId: string;
  class1Id: string;
  class2Id: string;
  classId: string;
  className: string;
  /** The class that the player enters for the school war. */
  classe: string;
  /** Features that this version of the page supports. */
  capabilities?: object;
  clientVersion?: string;
  code: string;
  /** Whether the last stage of the climb was completed. */
  concoursReussi: boolean;
  correct: boolean;
  correctes: number;
  deadlineDays: number;
  deviceId?: string;
  /** The record of a finished class battle, as the teacher's device stores it. */
  entry: object;
  familyId: string;
  familyName: string;
  /** Identifies one game: the server counts it once, even if it is reported several times. */
  gameId?: string;
  homeworkId: string;
  inviteCode: string;
  level: string;
  maxLevelIdx: number;
  maxLevelLabel: string;
  /** The page is being closed, but perhaps only to be reloaded. */
  mayReturn?: true | undefined;
  minParties: number;
  nationality?: string;
  niveau: string;
  operation: string;
  pairingCode: string;
  parentId: string;
  /** "Maman", "Papa" … */
  parentLabel: string;
  /** Milliseconds since the game. A duration, because the clocks of devices may be wrong. */
  playedAgo?: number;
  playerId: string;
  playerName?: string;
  /** Starts at 1. */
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
  /** Withdraws the pairing code instead of creating one. */
  revoke?: boolean;
  scope: "family" | "class";
  title: string;
  total: number;
  visibility?: string;
  xpDelta: number;
}
