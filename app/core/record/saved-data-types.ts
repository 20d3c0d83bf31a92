/**
 * All that the page keeps about its player. The record has no version: `normalizeData` repairs what it knows on every
 * read, and fields that nobody here names survive at every level, hence the open shapes.
 */
export interface SavedData {
  profile: SavedProfile;
  settings: SavedSettings;
  stats: SavedStats;
  records: Record<string, RecordEntry>;
  collections: Record<string, CollectionEntry>;
  /** Oldest first, at most 200. */
  historique: GameRecord[];
  badges: BadgeAward[];
  battleArchive: Record<string, unknown>[];
  /** Results of the last game save and whatever later versions add. */
  [key: string]: unknown;
}

export interface SavedProfile {
  studentName: string;
  className: string;
  roomName: string;
  teamName: string;
  teacherClassLevel: string;
  school: string;
  roomCode: string;
  hostUrl: string;
  playerId: string;
  accountToken: string;
  recoveryCode: string;
  onlinePseudo: string;
  nationality: string;
  gender: string;
  age: string;
  adminKey: string;
  avatarId: string;
  isTeacherHost: boolean;
  classChallengeOptIn: boolean;
  teacherChallenge: TeacherChallenge;
  [key: string]: unknown;
}

export interface TeacherChallenge {
  title: string;
  operation: string;
  style: string;
  targetScore: number;
  active: boolean;
}

export interface SavedSettings {
  volume: number;
  musicVolume: number;
  iconPack: IconPack;
  backgroundId: string;
  unlockedAvatarIds: string[];
  unlockedBackgroundIds: string[];
  lastRewardLevel: number;
  unlockedTitles: string[];
  unlockedEffects: string[];
  unlockedChestAvatars: string[];
  unlockedChestBgs: string[];
  activeTitle: string;
  activeEffect: string;
  onboardingCompleted: boolean;
  preferredMode: string;
  activeRole: string;
  [key: string]: unknown;
}

export type IconPack = "kids" | "teens" | "adults";

export interface SavedStats {
  xp: number;
  streakDays: number;
  bestStreak: number;
  streakFreezes: number;
  streakFreezeClaims: string[];
  activityDays: string[];
  xpLedger?: unknown;
  totalParties?: number;
  totalQuestions?: number;
  totalCorrectes?: number;
  tempsMoyenTotal?: number;
  meilleurCombo?: number;
  [key: string]: unknown;
}

export interface RecordEntry {
  score: number;
  date: string;
  niveau: string;
  operation: string;
  style: string;
  correctes: number;
  total: number;
}

export interface CollectionEntry {
  id: string;
  label: string;
  current: number;
  goal: number;
  unit: string;
  completed: boolean;
  progressPct: number;
}

export interface BadgeAward {
  id: string;
  date: string;
}

/** One finished game as handed to `sauvegarderPartie` and kept in the history. */
export interface GameRecord {
  niveau: string;
  operation: string;
  style: string;
  score: number;
  correctes: number;
  total: number;
  meilleurCombo?: number;
  tempsMoyen?: number;
  reponsesRapides?: number;
  date?: string;
  rewardId?: string;
  [key: string]: unknown;
}
