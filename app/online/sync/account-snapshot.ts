// The part of the player's record that is synchronised to his other devices. Fields not listed here stay on this device.
import { getLevelInfo } from "../../core/catalogue/levels.ts";
import { getTodayKey } from "../../core/record/ids-dates.ts";
import { isAccountToldOfLimits } from "../../core/record/parent-limits.ts";
import {
  type AccountField,
  type FieldRule,
  fieldsWith,
  type OwnField,
  PROFILE_FIELDS,
  SETTINGS_FIELDS,
  STATS_FIELDS,
} from "../../core/record/record-fields.ts";
import { listOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { daysBetween } from "../../core/record/streak-days.ts";
import { ExperienceLedger, type LedgerPayload } from "../../core/record/xp-ledger.ts";
import { validateSudokuRun } from "../../modes/puzzles/sudoku/sudoku-run.ts";
import { accountPendingXpBonusMarkers } from "./pending-bonuses.ts";

export interface AccountSyncSnapshot extends UnknownRecord {
  xpLedger: LedgerPayload;
}

const HISTORY = 200;
const PENDING_CHESTS = 50;
const CLAIMED_CHESTS = 500;
const RECEIPTS = 200;
const LONGEST_ID = 200;

const REWARDS = fieldsWith(SETTINGS_FIELDS, ({ within }) => within === "dailyRewards");

const USUAL = { text: "", volume: 0, largest: 0 };

/** The fields that are sent as they are. Missing or empty ones get the usual value of their kind. */
function plainFields(table: Readonly<Record<string, FieldRule>>, section: UnknownRecord): UnknownRecord {
  const told: UnknownRecord = {};
  for (const [name, { joins, within, usual }] of Object.entries(table)) {
    const value = section[name];
    if (within) continue;
    if (joins === "flag") told[name] = Boolean(value);
    else if (joins === "won") told[name] = value || [];
    // `??` keeps a volume of 0.
    else if (joins === "volume") told[name] = value ?? usual;
    else if (joins === "text" || joins === "largest") told[name] = value || (usual ?? USUAL[joins]);
  }
  return told;
}

const lastIds = (list: unknown, most: number): string[] =>
  listOf(list)
    .filter((id): id is string => typeof id === "string")
    .map((id) => id.slice(0, LONGEST_ID))
    .slice(-most);

const numberOr0 = (value: unknown) => Number(value) || 0;

/** Throws when the record's experience ledger is damaged. The record is not changed. */
export function buildAccountSnapshot(data: Readonly<SavedData>): AccountSyncSnapshot {
  const { profile, settings, badges, historique } = data;
  const stats = { ...data.stats };
  const xpLedger = ExperienceLedger.payload({ profile, stats });
  const own = {
    teacherChallenge: profile.teacherChallenge || null,
    // An invalid grid must not replace a valid one from another device.
    sudokuRun: validateSudokuRun(profile.sudokuRun) ? profile.sudokuRun : undefined,
    dailyPractice: profile.dailyPractice || null,
    activityTutorials: profile.activityTutorials || {},
    cards: profile.cards || null,
    forge: profile.forge,
    academyRoom: profile.academyRoom,
    // A run belongs to the forge or room in which it was started, so it is only sent with it.
    forgeRun: profile.forge ? (profile.forgeRun ?? null) : undefined,
    academyRun: profile.academyRoom ? (profile.academyRun ?? null) : undefined,
    pendingLearningChests: listOf(profile.pendingLearningChests).slice(-PENDING_CHESTS),
    claimedLearningChests: lastIds(profile.claimedLearningChests, CLAIMED_CHESTS),
    classe: historique.at(-1)?.niveau || "cm1",

    xp: xpLedger.baseXp,
    xpLedger,
    level: getLevelInfo(stats.xp).level,
    streakDays: stats.streakDays || 0,
    streakFreezes: stats.streakFreezes || 0,
    // A date in the future comes from a wrong clock and is not sent.
    lastPlayedDate: daysBetween(getTodayKey(), stats.lastPlayedDate ?? "") > 1 ? undefined : stats.lastPlayedDate || "",
    towerPracticeCheckpointByLevel: stats.towerPracticeCheckpointByLevel || {},
    activityDays: stats.activityDays || [],
    streakFreezeClaims: stats.streakFreezeClaims || [],
    collectionProgress: stats.collectionProgress || null,
    lifetime: stats.lifetime || null,
    totalCorrect: Math.max(numberOr0(stats.totalCorrectes), numberOr0(stats.totalCorrect)),
    learningReceipts: lastIds(stats.learningReceipts, RECEIPTS),

    // "" until the player has chosen. The account then keeps a choice from another device.
    userType: settings.userType || "",
    storyProgress: settings.storyProgress || {},
    ascensionPracticeBest: settings.ascensionPracticeBest || {},
    chestTiersEarned: settings.chestTiersEarned || {},
    parentControl: isAccountToldOfLimits(settings)
      ? {
          parentPinHash: settings.parentPinHash || "",
          parentTimeLimit: settings.parentTimeLimit || 0,
          parentBlockOnline: Boolean(settings.parentBlockOnline),
        }
      : undefined,
    dailyRewards: rewardsOf(data),

    badges: badges.map(({ id }) => id),
    records: data.records || {},
    collections: data.collections || {},
    historique: historique.slice(-HISTORY),
  } satisfies Record<OwnField, unknown> & Partial<Record<AccountField, unknown>>;
  return {
    ...plainFields(PROFILE_FIELDS, profile),
    ...plainFields(STATS_FIELDS, stats),
    ...plainFields(SETTINGS_FIELDS, settings),
    ...own,
  };
}

function rewardsOf(data: Readonly<SavedData>): UnknownRecord {
  const { settings } = data;
  const withheld = accountPendingXpBonusMarkers(data);
  const told = REWARDS.filter((name) => (settings[name] ?? null) !== null && !withheld.has(name));
  const rewards: UnknownRecord = Object.fromEntries(told.map((name) => [name, settings[name]]));
  const homeworks = rewards.bonusGrantedHomeworks;
  if (Array.isArray(homeworks)) rewards.bonusGrantedHomeworks = homeworks.slice(-RECEIPTS);
  return rewards;
}

/** The ids of the experience events in a snapshot. */
export const sentEvents = ({ xpLedger }: AccountSyncSnapshot): string[] => xpLedger.events.map(({ id }) => id);
