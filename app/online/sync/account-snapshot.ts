// What of the player's record follows him to his other devices. Whatever is not named here stays on this one.
import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { listOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData, SavedSettings } from "../../core/record/saved-data-types.ts";
import { ExperienceLedger, type LedgerPayload } from "../../core/record/xp-ledger.ts";
import { accountPendingXpBonusMarkers } from "./pending-bonuses.ts";

export interface AccountSyncSnapshot extends UnknownRecord {
  xpLedger: LedgerPayload;
}

const HISTORY = 200;
const PENDING_CHESTS = 50;
const CLAIMED_CHESTS = 500;
const RECEIPTS = 200;
const LONGEST_ID = 200;

const REWARDS: readonly (keyof SavedSettings)[] = [
  "chestTiersEarnedDate",
  "dailyChestDate",
  "dailyChestCount",
  "bonusChestsDate",
  "bonusChestsEarnedToday",
  "bonusGrantedHomeworks",
  "lastDailyRewardDate",
  "dailyLoginDay",
  "_dailyObjAwarded",
  "_dailyChallengeAwarded",
  "_weeklyAwarded",
  "lastDefiDuJour",
  "lastDefiHebdo",
];

/** These fields, with what stands for those that are missing or empty. */
const withDefaults = (section: UnknownRecord, defaults: UnknownRecord): UnknownRecord =>
  Object.fromEntries(Object.entries(defaults).map(([name, usual]) => [name, section[name] || usual]));

const asStored = (section: UnknownRecord, names: readonly string[]): UnknownRecord =>
  Object.fromEntries(names.map((name) => [name, section[name]]));

const flags = (section: UnknownRecord, names: readonly string[]): UnknownRecord =>
  Object.fromEntries(names.map((name) => [name, Boolean(section[name])]));

const lastIds = (list: unknown, most: number): string[] =>
  listOf(list)
    .filter((id): id is string => typeof id === "string")
    .map((id) => id.slice(0, LONGEST_ID))
    .slice(-most);

const numberOr0 = (value: unknown) => Number(value) || 0;

/** Throws when the record's experience ledger is damaged. The record is not changed. */
export function buildAccountSnapshot(data: Readonly<SavedData>): AccountSyncSnapshot {
  const { profile, settings, badges, historique }: UnknownRecord & SavedData = data;
  const stats: UnknownRecord = { ...data.stats };
  const xpLedger = ExperienceLedger.payload({ profile, stats });
  return {
    ...asStored(profile, ["studentName", "onlinePseudo", "nationality", "avatarId", "forge", "academyRoom"]),
    ...withDefaults(profile, {
      school: "",
      className: "",
      teacherName: "",
      familyLabel: "",
      teacherChallenge: null,
      gender: "",
      age: "",
      teacherClassLevel: "",
      sudokuRun: null,
      dailyPractice: null,
      activityTutorials: {},
      cards: null,
    }),
    ...flags(profile, ["isFamilyParent", "classChallengeOptIn"]),
    // A run belongs to the record that it was begun on.
    forgeRun: profile["forge"] ? (profile["forgeRun"] ?? null) : undefined,
    academyRun: profile["academyRoom"] ? (profile["academyRun"] ?? null) : undefined,
    pendingLearningChests: listOf(profile["pendingLearningChests"]).slice(-PENDING_CHESTS),
    claimedLearningChests: lastIds(profile["claimedLearningChests"], CLAIMED_CHESTS),
    classe: historique.at(-1)?.niveau || "cm1",

    xp: xpLedger.baseXp,
    xpLedger,
    level: getLevelInfo(stats["xp"]).level,
    ...withDefaults(stats, {
      streakDays: 0,
      bestStreak: 0,
      streakFreezes: 0,
      lastPlayedDate: "",
      towerPracticeCheckpointByLevel: {},
      activityDays: [],
      streakFreezeClaims: [],
      collectionProgress: null,
      totalParties: 0,
      totalQuestions: 0,
      weeklyChallengesCompleted: 0,
    }),
    totalCorrect: Math.max(numberOr0(stats["totalCorrectes"]), numberOr0(stats["totalCorrect"])),
    learningReceipts: lastIds(stats["learningReceipts"], RECEIPTS),

    ...withDefaults(settings, {
      storyProgress: {},
      backgroundId: "",
      unlockedAvatarIds: [],
      unlockedBackgroundIds: [],
      unlockedTitles: [],
      unlockedEffects: [],
      unlockedChestAvatars: [],
      unlockedChestBgs: [],
      ascensionPracticeBest: {},
      iconPack: "kids",
      lang: "fr",
      colorblindMode: "",
      preferredMode: "solo",
      activeMode: "solo",
      activeRole: "student",
      userType: "",
      defaultLevel: "",
      rgpdConsentDate: "",
      schoolWarConsentDate: "",
      activeTitle: "",
      activeEffect: "",
      chestTiersEarned: {},
      lastRewardLevel: 1,
    }),
    ...flags(settings, ["darkMode", "mascotHidden", "rgpdConsent", "schoolWarConsent", "onboardingCompleted"]),
    // Silence is a choice too.
    volume: settings.volume ?? 0.7,
    musicVolume: settings.musicVolume ?? 0.3,
    parentControl: {
      ...withDefaults(settings, { parentPinHash: "", parentTimeLimit: 0 }),
      ...flags(settings, ["parentBlockOnline"]),
    },
    dailyRewards: rewardsOf(data),

    badges: badges.map(({ id }) => id),
    records: data.records || {},
    collections: data.collections || {},
    historique: historique.slice(-HISTORY),
  };
}

function rewardsOf(data: Readonly<SavedData>): UnknownRecord {
  const { settings } = data;
  const withheld = accountPendingXpBonusMarkers(data);
  const told = REWARDS.filter((name) => (settings[name] ?? null) !== null && !withheld.has(name));
  const rewards = asStored(settings, told);
  const homeworks = rewards["bonusGrantedHomeworks"];
  if (Array.isArray(homeworks)) rewards["bonusGrantedHomeworks"] = homeworks.slice(-RECEIPTS);
  return rewards;
}

/** The names of the events that a snapshot brings. */
export const sentEvents = ({ xpLedger }: AccountSyncSnapshot): string[] => xpLedger.events.map(({ id }) => id);
