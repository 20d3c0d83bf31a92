// All fields of the player's record, one row per field: its kind of value, and how it is treated. The types of the record are
// derived from these tables. Repairs, saving, synchronisation, merging, restoring an account and changing the player all use
// them.
import type { FieldValue } from "./field-kinds.ts";

/** How the values of several devices are merged. For the first four, the account keeps the value that was sent last. */
type Joining =
  | "text"
  | "flag"
  /** A number from 0 to 1. */
  | "volume"
  /** Chosen by the player as well, but checked by a rule of its own on arrival. */
  | "choice"
  /** The larger number is kept. */
  | "largest"
  /** A list of things that were won. Nothing is ever removed. */
  | "won"
  /** The later day or week is kept. */
  | "latest"
  /** The page and the server have a rule for this field. */
  | "own";

export interface FieldRule extends FieldValue {
  /** Set for fields that are synchronised with the player's other devices. All others stay on this device. */
  joins?: Joining;
  /** The name of the field in the account, if different. */
  as?: string;
  /** The group in the account that contains the field. */
  within?: "parentControl" | "dailyRewards";
  /** The account only sends the field to a device on which it is restored, not at every synchronisation. */
  toldAt?: "restore";
  /** Fields of a group belong together and are always taken from the same device. */
  group?: string;
  /** When two pages save at the same moment, the changes of both are added. */
  adds?: true;
  /**
   * The field belongs to the device, for example because a parent has set it. It stays when the player changes, or even when
   * another account is restored.
   */
  outlives?: "player" | "account";
}

/** The maximum length of lists of badges, titles and avatars. It is several times the size of the catalogues. */
export const MOST_WON = 2000;

type Rules = Readonly<Record<string, FieldRule>>;

/** Stays on this device, is removed with the player, and is not repaired. */
const HERE = { is: "unknown" } as const;
const OWN = { is: "unknown", joins: "own" } as const;
const TYPED = { is: "typed", always: true, joins: "text", toldAt: "restore", usual: "" } as const;
/** Personal details, the same on all devices. The latest change counts. */
const WHO = { is: "typed", always: true, joins: "text", usual: "" } as const;
const TEXT = { is: "text", joins: "text", toldAt: "restore", usual: "" } as const;
const FLAG = { is: "flag", joins: "flag", toldAt: "restore", usual: false } as const;
const WON = { is: "texts", always: true, joins: "won", usual: null } as const;
const PARENTS = { joins: "own", within: "parentControl", group: "parentControl" } as const;
const REWARD = { joins: "own", within: "dailyRewards" } as const;
const MARKER = { is: "text", joins: "latest", within: "dailyRewards" } as const;

/** The top level of the record. Its sections have tables of their own. */
export const RECORD_FIELDS = {
  profile: HERE,
  settings: HERE,
  stats: HERE,
  records: OWN,
  collections: OWN,
  historique: OWN,
  badges: OWN,
  battleArchive: HERE,
} as const satisfies Rules;

export const PROFILE_FIELDS = {
  studentName: { ...WHO, usual: "Élève" },
  className: { ...TYPED, usual: "Classe libre" },
  roomName: { is: "typed", always: true, usual: "Salle A" },
  teamName: { is: "typed", always: true, usual: "Équipe 1" },
  teacherClassLevel: { ...WHO, usual: null },
  school: WHO,
  roomCode: { is: "typed", always: true, usual: "" },
  hostUrl: { is: "typed", always: true, usual: "" },
  playerId: { is: "typed", always: true, usual: null },
  accountToken: { is: "typed", always: true, usual: null },
  recoveryCode: { is: "typed", always: true, usual: null },
  onlinePseudo: WHO,
  nationality: TYPED,
  gender: TYPED,
  age: TYPED,
  adminKey: { is: "typed", always: true, usual: "" },
  avatarId: { is: "typed", always: true, joins: "text", usual: null },
  isTeacherHost: { is: "flag", always: true, usual: false },
  classChallengeOptIn: { ...FLAG, always: true },
  teacherChallenge: { is: "teacherChallenge", always: true, joins: "choice", toldAt: "restore", usual: null },

  // Games and collections
  cards: { is: "unknown", joins: "own", adds: true },
  forge: { is: "unknown", joins: "own", group: "forge" },
  forgeRun: { is: "unknown", joins: "own", group: "forge" },
  sudokuRun: { is: "unknown", joins: "choice" },
  fusionRun: HERE,
  academyRoom: { is: "unknown", joins: "own", group: "academy" },
  academyRun: { is: "unknown", joins: "own", group: "academy" },
  /** Written by a newer version of the page, and kept until this one can read it. */
  forgeSetAside: HERE,
  academyRoomSetAside: HERE,
  academyRewards: HERE,
  // Only removed, when the player gets a new id: the server knows who belongs to which school.
  academySchool: HERE,
  academySchoolId: HERE,
  academyGuild: HERE,
  dailyPractice: { is: "unknown", joins: "choice" },
  activityTutorials: { is: "map", joins: "own", group: "activityTutorials" },
  weeklyGameMission: HERE,
  gameFavorites: { is: "texts" },
  pendingLearningChests: { is: "rows", joins: "own" },
  claimedLearningChests: { is: "texts", joins: "own" },
  lastDuelLevel: { is: "text", usual: null },

  // Account, family and classroom
  /** The server has deleted the account. The progress is still on this device. */
  remoteAccountDeleted: { is: "flag" },
  sharedRoomAccess: HERE,
  sharedRoomCreation: HERE,
  teacherName: { is: "typed", joins: "text" },
  familyLabel: { is: "typed", joins: "text" },
  isFamilyParent: { is: "flag", joins: "flag" },
  _lastQuickOp: { is: "text", usual: null },
  _lastQuickStyle: { is: "text", usual: null },
} as const satisfies Rules;

export const SETTINGS_FIELDS = {
  volume: { is: "volume", always: true, joins: "volume", toldAt: "restore", usual: 0.7, outlives: "account" },
  musicVolume: { is: "volume", always: true, joins: "volume", toldAt: "restore", usual: 0.3, outlives: "account" },
  iconPack: { is: "iconPack", always: true, joins: "text", usual: "kids" },
  backgroundId: { is: "text", always: true, joins: "text", usual: null },
  unlockedAvatarIds: WON,
  unlockedBackgroundIds: WON,
  lastRewardLevel: { is: "number", always: true, joins: "largest", usual: 1 },
  unlockedTitles: { is: "texts", always: true, joins: "won" },
  unlockedEffects: { is: "texts", always: true, joins: "won" },
  unlockedChestAvatars: WON,
  unlockedChestBgs: WON,
  activeTitle: { is: "text", always: true, joins: "text", usual: "" },
  activeEffect: { is: "text", always: true, joins: "text", usual: "" },
  onboardingCompleted: { ...FLAG, always: true },
  preferredMode: { ...TEXT, always: true, usual: "solo" },
  activeRole: { ...TEXT, always: true, usual: "student" },

  // Who plays, and how the page looks and sounds
  activeMode: { ...TEXT, usual: "solo" },
  userType: { ...TEXT, usual: "eleve" },
  defaultLevel: { is: "text", joins: "text", usual: "" },
  lang: { ...TEXT, usual: "fr", outlives: "account" },
  langChosen: { is: "flag", usual: false, outlives: "account" },
  darkMode: { is: "flag", joins: "flag", usual: false },
  colorblindMode: { ...TEXT, outlives: "account" },
  /** Hides the mascot everywhere. */
  mascotHidden: { ...FLAG, outlives: "player" },
  /** The player has closed the mascot in the corner. */
  mascotSentAway: { is: "flag", usual: false },
  bgmAudienceFilter: { is: "texts", usual: null },
  /** Used when there is no `bgmAudienceFilter`: true plays everything. */
  bgmAudienceShowAll: { is: "flag" },
  includeExtraMusic: { is: "flag" },

  // What an adult has allowed
  parentPinHash: { is: "text", ...PARENTS, usual: "" },
  parentTimeLimit: { is: "number", ...PARENTS, usual: 0 },
  parentBlockOnline: { is: "lock", ...PARENTS, usual: false },
  /** The limits that belong to this device, while those of an account are in force. See `parent-limits.ts`. */
  parentLimitsHere: { is: "map", group: "parentControl" },
  rgpdConsent: { ...FLAG, is: "consent", outlives: "account" },
  rgpdConsentDate: { ...TEXT, outlives: "account" },
  schoolWarConsent: { ...FLAG, is: "consent" },
  schoolWarConsentDate: TEXT,
  onlineAgeConfirmed: { is: "consent", usual: null, outlives: "account" },
  offlineMode: { is: "lock", usual: false, outlives: "player" },
  lanOnlyMode: { is: "lock", usual: false, outlives: "player" },

  // Notices
  notificationsEnabled: { is: "flag", usual: true },
  roleMigrationDismissed: { is: "flag", usual: false },
  updateReminderSnoozeUntil: { is: "number", usual: 0 },
  updateReminderIgnoredVersion: { is: "text", usual: "" },
  disableUpdateCheck: { is: "flag", usual: false },
  tournamentNotifs: HERE,

  // Rewards of a day, and what was reached
  chestTiersEarned: { is: "map", joins: "own", usual: null },
  chestTiersEarnedDate: { is: "text", ...REWARD, usual: "" },
  dailyChestCount: { is: "number", ...REWARD, usual: null, adds: true },
  dailyChestDate: { is: "text", ...REWARD, usual: "" },
  bonusChestsEarnedToday: { is: "number", ...REWARD, usual: null, adds: true },
  bonusChestsDate: { is: "text", ...REWARD, usual: "" },
  bonusGrantedHomeworks: { is: "texts", ...REWARD, usual: null },
  lastDailyRewardDate: { is: "text", ...REWARD, usual: "" },
  dailyLoginDay: { is: "number", ...REWARD, usual: 0 },
  _dailyObjAwarded: MARKER,
  _dailyChallengeAwarded: MARKER,
  _weeklyAwarded: MARKER,
  lastDefiDuJour: { ...MARKER, usual: null },
  lastDefiHebdo: { ...MARKER, usual: null },
  storyProgress: { is: "map", joins: "own", usual: null },
  ascensionPracticeBest: { is: "map", joins: "own", usual: null },
  seenMathFacts: { is: "rows" },
  lastMathFactDate: { is: "text" },
  championClasses: { is: "texts" },
  conquestResume: { is: "map" },
} as const satisfies Rules;

export const STATS_FIELDS = {
  xp: { is: "number", always: true, joins: "own" },
  streakDays: { is: "number", always: true, joins: "own", group: "streak" },
  bestStreak: { is: "number", always: true, joins: "largest" },
  streakFreezes: { is: "number", always: true, joins: "own", group: "streak" },
  streakFreezeClaims: { is: "texts", always: true, joins: "own" },
  activityDays: { is: "texts", always: true, joins: "own" },
  xpLedger: OWN,
  /** A ledger that could not be read. */
  xpLedgerSetAside: HERE,
  lastPlayedDate: { is: "text", joins: "own", group: "streak", toldAt: "restore" },
  totalParties: { is: "number", joins: "largest", adds: true },
  totalQuestions: { is: "number", joins: "largest", adds: true },
  totalCorrectes: { is: "number", joins: "own", as: "totalCorrect", adds: true },
  /** Another name of `totalCorrectes`, which counts when it is higher. */
  totalCorrect: { is: "number" },
  tempsMoyenTotal: { is: "number" },
  meilleurCombo: { is: "number", joins: "largest" },
  weeklyChallengesCompleted: { is: "number", joins: "largest", toldAt: "restore" },
  collectionProgress: { is: "map", joins: "own", adds: true },
  /** Results of all games, of which the history only contains the latest. See `lifetime.ts`. */
  lifetime: { is: "unknown", joins: "own", adds: true },
  learningReceipts: { is: "texts", joins: "own" },
  levelInfo: HERE,
  customModes: { is: "map", adds: true },
  dailyMinutesByDate: { is: "map", adds: true },
  towerPracticeCheckpointByLevel: { is: "map", joins: "choice" },
} as const satisfies Rules;

type Tables = typeof RECORD_FIELDS & typeof PROFILE_FIELDS & typeof SETTINGS_FIELDS & typeof STATS_FIELDS;

/** The names of the fields whose row contains this rule. */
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

/** The fields that a device sends to the account. The last two, the class and the level, are for other people to see. */
export type AccountField = NameInAccount<FieldsWith<{ joins: Joining }>> | "classe" | "level";

/** The fields that have a rule of their own. */
export type OwnField = NameInAccount<FieldsWith<{ joins: "own" | "choice" }>>;

/** The fields that every synchronisation returns. Restoring an account returns all of them. */
export type ToldField = Exclude<AccountField, NameInAccount<FieldsWith<{ toldAt: "restore" }>> | "classe">;

/** The names of the rows for which `holds` returns true, in the order of the table. */
export function fieldsWith<Table extends Rules>(
  table: Table,
  holds: (rule: FieldRule) => boolean,
): (keyof Table & string)[] {
  return Object.keys(table).filter((name) => holds(table[name]!));
}

/** Fields chosen by the player, for which the latest choice counts. */
export const isChoice = ({ joins, within }: FieldRule): boolean =>
  !within && (joins === "text" || joins === "flag" || joins === "volume" || joins === "choice");
