// What becomes of each field of the player's record: one row a field, and a field without a row does not compile. The
// writers, the account's copy, the merging of devices, a restore and a change of player all follow these tables.
import type { SavedData, SavedProfile, SavedSettings, SavedStats } from "./saved-data-types.ts";

/** How the devices of a player agree. Of the first four kinds the account keeps what was sent last. */
type Joining =
  | "text"
  | "flag"
  /** A number from 0 to 1. */
  | "volume"
  /** The player's choice too, but with a rule of its own where it arrives. */
  | "choice"
  /** It only grows. */
  | "largest"
  /** A list of things won: nothing ever leaves it. */
  | "won"
  /** The later day or week. */
  | "latest"
  /** By a rule of its own, on the page and in the account. */
  | "own";

export interface FieldRule {
  /** The field follows the player to his other devices. Without it, it stays on this one. */
  joins?: Joining;
  /** Its name in the account. */
  as?: string;
  /** Part of the account that holds it together with others. */
  within?: "parentControl" | "dailyRewards";
  /** An account tells of it only to a device on which it is restored, not at every synchronisation. */
  toldAt?: "restore";
  /** Fields that only count together: never one from here and one from another device. */
  group?: string;
  /** Of two pages that save at the same moment, each has counted something of its own. */
  adds?: true;
  /** `saveSettings` or `saveProfile` writes it: what stands there when nobody has chosen. Null: nothing, or a rule there. */
  usual?: string | number | boolean | null;
  /** It belongs to the device, and to whoever watches over it: it outlives a new player, or also another account. */
  outlives?: "player" | "account";
}

/** Badges, titles, avatars: years of work, so several times the catalogue fits. */
export const MOST_WON = 2000;

type Rules<Section> = Readonly<Record<keyof Section, FieldRule>>;

/** Stays on this device, and goes with its player. */
const HERE = {} as const;
const OWN = { joins: "own" } as const;
const TEXT = { joins: "text", toldAt: "restore", usual: "" } as const;
const FLAG = { joins: "flag", toldAt: "restore", usual: false } as const;
const WON = { joins: "won", usual: null } as const;
const PARENTS = { joins: "own", within: "parentControl", group: "parentControl", outlives: "account" } as const;
const REWARD = { joins: "own", within: "dailyRewards" } as const;
const MARKER = { joins: "latest", within: "dailyRewards" } as const;

const RECORD_FIELDS = {
  profile: HERE,
  settings: HERE,
  stats: HERE,
  records: OWN,
  collections: OWN,
  historique: OWN,
  badges: OWN,
  battleArchive: HERE,
} as const satisfies Rules<SavedData>;

export const PROFILE_FIELDS = {
  studentName: { ...TEXT, usual: "Élève" },
  className: { ...TEXT, usual: "Classe libre" },
  roomName: { usual: "Salle A" },
  teamName: { usual: "Équipe 1" },
  teacherClassLevel: { ...TEXT, usual: null },
  school: TEXT,
  roomCode: { usual: "" },
  hostUrl: { usual: "" },
  playerId: { usual: null },
  accountToken: { usual: null },
  recoveryCode: { usual: null },
  onlinePseudo: TEXT,
  nationality: TEXT,
  gender: TEXT,
  age: TEXT,
  adminKey: { usual: "" },
  avatarId: { joins: "text", usual: null },
  isTeacherHost: { usual: false },
  classChallengeOptIn: FLAG,
  teacherChallenge: { joins: "choice", toldAt: "restore", usual: null },

  cards: { joins: "own", adds: true },
  forge: { joins: "own", group: "forge" },
  forgeRun: { joins: "own", group: "forge" },
  sudokuRun: { joins: "choice" },
  fusionRun: HERE,
  academyRoom: { joins: "own", group: "academy" },
  academyRun: { joins: "own", group: "academy" },
  academyRewards: HERE,
  academySchool: HERE,
  academySchoolId: HERE,
  academyGuild: HERE,
  dailyPractice: { joins: "choice" },
  activityTutorials: { joins: "own", group: "activityTutorials" },
  weeklyGameMission: HERE,
  gameFavorites: HERE,
  pendingLearningChests: OWN,
  claimedLearningChests: OWN,
  lastDuelLevel: { usual: null },

  remoteAccountDeleted: HERE,
  sharedRoomAccess: HERE,
  sharedRoomCreation: HERE,
  teacherName: { joins: "text" },
  familyLabel: { joins: "text" },
  isFamilyParent: { joins: "flag" },
  _lastQuickOp: { usual: null },
  _lastQuickStyle: { usual: null },
} as const satisfies Rules<SavedProfile>;

export const SETTINGS_FIELDS = {
  volume: { joins: "volume", toldAt: "restore", usual: 0.7, outlives: "account" },
  musicVolume: { joins: "volume", toldAt: "restore", usual: 0.3, outlives: "account" },
  iconPack: { joins: "text", usual: "kids" },
  backgroundId: { joins: "text", usual: null },
  unlockedAvatarIds: WON,
  unlockedBackgroundIds: WON,
  lastRewardLevel: { joins: "largest", usual: 1 },
  unlockedTitles: { joins: "won" },
  unlockedEffects: { joins: "won" },
  unlockedChestAvatars: WON,
  unlockedChestBgs: WON,
  activeTitle: { joins: "text", usual: "" },
  activeEffect: { joins: "text", usual: "" },
  onboardingCompleted: FLAG,
  preferredMode: { ...TEXT, usual: "solo" },
  activeRole: { ...TEXT, usual: "student" },

  activeMode: { ...TEXT, usual: "solo" },
  userType: { ...TEXT, usual: "eleve" },
  defaultLevel: TEXT,
  lang: { ...TEXT, usual: "fr", outlives: "account" },
  langChosen: { usual: false, outlives: "account" },
  darkMode: { joins: "flag", usual: false },
  colorblindMode: { ...TEXT, outlives: "account" },
  mascotHidden: { ...FLAG, outlives: "player" },
  bgmAudienceFilter: { usual: null },
  bgmAudienceShowAll: HERE,
  includeExtraMusic: HERE,

  parentPinHash: { ...PARENTS, usual: "" },
  parentTimeLimit: { ...PARENTS, usual: 0 },
  parentBlockOnline: { ...PARENTS, usual: false },
  rgpdConsent: { ...FLAG, outlives: "account" },
  rgpdConsentDate: { ...TEXT, outlives: "account" },
  schoolWarConsent: FLAG,
  schoolWarConsentDate: TEXT,
  onlineAgeConfirmed: { usual: null, outlives: "account" },
  offlineMode: { usual: false, outlives: "player" },
  lanOnlyMode: { usual: false, outlives: "player" },

  notificationsEnabled: { usual: true },
  roleMigrationDismissed: { usual: false },
  updateReminderSnoozeUntil: { usual: 0 },
  updateReminderIgnoredVersion: { usual: "" },
  disableUpdateCheck: { usual: false },
  tournamentNotifs: HERE,

  chestTiersEarned: { joins: "own", usual: null },
  chestTiersEarnedDate: { ...REWARD, usual: "" },
  dailyChestCount: { ...REWARD, usual: null, adds: true },
  dailyChestDate: { ...REWARD, usual: "" },
  bonusChestsEarnedToday: { ...REWARD, usual: null, adds: true },
  bonusChestsDate: { ...REWARD, usual: "" },
  bonusGrantedHomeworks: { ...REWARD, usual: null },
  lastDailyRewardDate: { ...REWARD, usual: "" },
  dailyLoginDay: { ...REWARD, usual: 0 },
  _dailyObjAwarded: MARKER,
  _dailyChallengeAwarded: MARKER,
  _weeklyAwarded: MARKER,
  lastDefiDuJour: { ...MARKER, usual: null },
  lastDefiHebdo: { ...MARKER, usual: null },
  storyProgress: { joins: "own", usual: null },
  ascensionPracticeBest: { joins: "own", usual: null },
  seenMathFacts: HERE,
  lastMathFactDate: HERE,
  championClasses: HERE,
  conquestResume: HERE,
} as const satisfies Rules<SavedSettings>;

export const STATS_FIELDS = {
  xp: OWN,
  streakDays: { joins: "own", group: "streak" },
  bestStreak: { joins: "largest" },
  streakFreezes: { joins: "own", group: "streak" },
  streakFreezeClaims: OWN,
  activityDays: OWN,
  xpLedger: OWN,
  xpLedgerSetAside: HERE,
  lastPlayedDate: { joins: "own", group: "streak", toldAt: "restore" },
  totalParties: { joins: "largest", adds: true },
  totalQuestions: { joins: "largest", adds: true },
  totalCorrectes: { joins: "own", as: "totalCorrect", adds: true },
  totalCorrect: HERE,
  tempsMoyenTotal: HERE,
  meilleurCombo: HERE,
  weeklyChallengesCompleted: { joins: "largest", toldAt: "restore" },
  collectionProgress: { joins: "own", adds: true },
  learningReceipts: OWN,
  levelInfo: HERE,
  customModes: { adds: true },
  dailyMinutesByDate: { adds: true },
  towerPracticeCheckpointByLevel: { joins: "choice" },
} as const satisfies Rules<SavedStats>;

type Tables = typeof RECORD_FIELDS & typeof PROFILE_FIELDS & typeof SETTINGS_FIELDS & typeof STATS_FIELDS;

/** Names of the fields whose rule has this in it. */
export type FieldsWith<Rule, Table = Tables> = {
  [Name in keyof Table]: Table[Name] extends Rule ? Name : never;
}[keyof Table];

type NameInAccount<Name> = Name extends keyof Tables
  ? Tables[Name] extends { within: infer Part }
    ? Part
    : Tables[Name] extends { as: infer Other }
      ? Other
      : Name
  : never;

/** What a device sends of its player. The last two are for others to see: his class, and his level. */
export type AccountField = NameInAccount<FieldsWith<{ joins: Joining }>> | "classe" | "level";

/** Those that no general rule covers. */
export type OwnField = NameInAccount<FieldsWith<{ joins: "own" | "choice" }>>;

/** What every synchronisation hands back; a restored account brings the rest too. */
export type ToldField = Exclude<AccountField, NameInAccount<FieldsWith<{ toldAt: "restore" }>> | "classe">;

/** The rows of a table that say this, in its order. */
export function fieldsWith<Table extends Readonly<Record<string, FieldRule>>>(
  table: Table,
  holds: (rule: FieldRule) => boolean,
): (keyof Table & string)[] {
  return Object.keys(table).filter((name) => holds(table[name]!));
}

/** The player's own choices, of which the last one counts. */
export const isChoice = ({ joins, within }: FieldRule): boolean =>
  !within && (joins === "text" || joins === "flag" || joins === "volume" || joins === "choice");
