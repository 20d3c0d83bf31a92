/**
 * All that the page keeps about its player. The record has no version: `normalizeData` repairs what it knows on every
 * read, and what a newer version has stored beside it stays. A field is `unknown` when nobody repairs it: whoever reads
 * it looks first. What becomes of each field when the player changes device or leaves stands in `record-fields.ts`.
 */
export type SavedData = {
  profile: SavedProfile;
  settings: SavedSettings;
  stats: SavedStats;
  records: Record<string, RecordEntry>;
  collections: Record<string, CollectionEntry>;
  /** Oldest first, at most 200. */
  historique: GameRecord[];
  badges: BadgeAward[];
  battleArchive: Record<string, unknown>[];
};

export type SavedProfile = {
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

  // Games and collections
  cards?: unknown;
  forge?: unknown;
  forgeRun?: unknown;
  sudokuRun?: unknown;
  fusionRun?: unknown;
  academyRoom?: unknown;
  academyRun?: unknown;
  academyRewards?: unknown;
  // Of older versions: the server knows who belongs to which school.
  academySchool?: unknown;
  academySchoolId?: unknown;
  academyGuild?: unknown;
  dailyPractice?: unknown;
  activityTutorials?: unknown;
  weeklyGameMission?: unknown;
  gameFavorites?: unknown;
  pendingLearningChests?: unknown;
  claimedLearningChests?: unknown;
  lastDuelLevel?: unknown;

  // Account, family and classroom
  /** The server has deleted the account; the progress stays here. */
  remoteAccountDeleted?: unknown;
  sharedRoomAccess?: unknown;
  sharedRoomCreation?: unknown;
  teacherName?: unknown;
  familyLabel?: unknown;
  isFamilyParent?: unknown;
  _lastQuickOp?: unknown;
  _lastQuickStyle?: unknown;
};

export interface TeacherChallenge {
  title: string;
  operation: string;
  style: string;
  targetScore: number;
  active: boolean;
}

export type SavedSettings = {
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

  // Who plays, and how the page looks and sounds
  activeMode?: unknown;
  userType?: unknown;
  defaultLevel?: unknown;
  lang?: unknown;
  langChosen?: unknown;
  darkMode?: unknown;
  colorblindMode?: unknown;
  mascotHidden?: unknown;
  bgmAudienceFilter?: unknown;
  /** Of versions before `bgmAudienceFilter`. */
  bgmAudienceShowAll?: unknown;
  includeExtraMusic?: unknown;

  // What an adult has allowed
  parentPinHash?: unknown;
  parentTimeLimit?: unknown;
  parentBlockOnline?: unknown;
  rgpdConsent?: unknown;
  rgpdConsentDate?: unknown;
  schoolWarConsent?: unknown;
  schoolWarConsentDate?: unknown;
  onlineAgeConfirmed?: unknown;
  offlineMode?: unknown;
  lanOnlyMode?: unknown;

  // Notices
  notificationsEnabled?: unknown;
  roleMigrationDismissed?: unknown;
  updateReminderSnoozeUntil?: unknown;
  updateReminderIgnoredVersion?: unknown;
  disableUpdateCheck?: unknown;
  tournamentNotifs?: unknown;

  // Rewards of a day, and what was reached
  chestTiersEarned?: unknown;
  chestTiersEarnedDate?: unknown;
  dailyChestCount?: unknown;
  dailyChestDate?: unknown;
  bonusChestsEarnedToday?: unknown;
  bonusChestsDate?: unknown;
  bonusGrantedHomeworks?: unknown;
  lastDailyRewardDate?: unknown;
  dailyLoginDay?: unknown;
  _dailyObjAwarded?: unknown;
  _dailyChallengeAwarded?: unknown;
  _weeklyAwarded?: unknown;
  lastDefiDuJour?: unknown;
  lastDefiHebdo?: unknown;
  storyProgress?: unknown;
  ascensionPracticeBest?: unknown;
  seenMathFacts?: unknown;
  lastMathFactDate?: unknown;
  championClasses?: unknown;
  conquestResume?: unknown;
};

export type IconPack = "kids" | "teens" | "adults";

export type SavedStats = {
  xp: number;
  streakDays: number;
  bestStreak: number;
  streakFreezes: number;
  streakFreezeClaims: string[];
  activityDays: string[];
  xpLedger?: unknown;
  /** One that could not be read. */
  xpLedgerSetAside?: unknown;
  lastPlayedDate?: unknown;
  totalParties?: number;
  totalQuestions?: number;
  totalCorrectes?: number;
  /** Of older versions: `totalCorrectes`. */
  totalCorrect?: unknown;
  tempsMoyenTotal?: number;
  meilleurCombo?: number;
  weeklyChallengesCompleted?: unknown;
  collectionProgress?: unknown;
  learningReceipts?: unknown;
  levelInfo?: unknown;
  customModes?: unknown;
  dailyMinutesByDate?: unknown;
  towerPracticeCheckpointByLevel?: unknown;
};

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
