import { AVATAR_DEFS } from "../catalogue/avatars.ts";
import { BACKGROUND_DEFS } from "../catalogue/backgrounds.ts";
import { CHEST_EXCLUSIVE_AVATARS, CHEST_EXCLUSIVE_BACKGROUNDS } from "../catalogue/chest-tables.ts";
import { migrateLegacyAvatarId, syncCosmeticsWithLevel } from "../catalogue/cosmetics-catalog.ts";
import { computeCollections } from "./collection-progress.ts";
import { repairFields, type TeacherChallenge } from "./field-kinds.ts";
import { createAccountToken, createProfileId, createRecoveryCode, isProfileId } from "./ids-dates.ts";
import { repairOwnedRecords } from "./owned-records.ts";
import { enforcePublicNetworkRestrictions } from "./profile-age.ts";
import { type FieldsWith, PROFILE_FIELDS, SETTINGS_FIELDS, STATS_FIELDS } from "./record-fields.ts";
import { isNumber, isStorageRecord, isText, listOf, recordOf, sectionOf, type UnknownRecord } from "./record-shapes.ts";
import type { SavedData, SavedProfile, SavedSettings } from "./saved-data-types.ts";
import { repairBestGames, repairGames } from "./stored-games.ts";
import { normalizeStreakFreezeClaims } from "./streaks.ts";
import { ExperienceLedger, isIdentifier, restartLedger } from "./xp-ledger.ts";

export const DEFAULT_AVATAR_ID = AVATAR_DEFS[0]!.id;
export const DEFAULT_BACKGROUND_ID = BACKGROUND_DEFS[0]!.id;

export const DEFAULT_CHALLENGE: Readonly<TeacherChallenge> = Object.freeze({
  title: "Défi de classe",
  operation: "melange",
  style: "normal",
  targetScore: 40,
  active: false,
});

/** The names stored when the player has left a name empty. */
export const DEFAULT_NAMES = {
  studentName: PROFILE_FIELDS.studentName.usual,
  className: PROFILE_FIELDS.className.usual,
  roomName: PROFILE_FIELDS.roomName.usual,
  teamName: PROFILE_FIELDS.teamName.usual,
};

/** The player's name, or "" if none was given. */
export const givenName = ({ studentName }: Pick<SavedProfile, "studentName">): string =>
  studentName === DEFAULT_NAMES.studentName ? "" : studentName;

type Made<Table> = Record<
  FieldsWith<{ is: "text" | "typed" | "teacherChallenge"; always: true; usual: null }, Table>,
  () => unknown
>;

const MADE_PROFILE: Made<typeof PROFILE_FIELDS> = {
  teacherClassLevel: () => "ce1",
  playerId: createProfileId,
  accountToken: createAccountToken,
  recoveryCode: createRecoveryCode,
  avatarId: () => DEFAULT_AVATAR_ID,
  teacherChallenge: () => ({ ...DEFAULT_CHALLENGE }),
};

const MADE_SETTINGS: Made<typeof SETTINGS_FIELDS> = { backgroundId: () => DEFAULT_BACKGROUND_ID };

/**
 * Changes any value into a valid record. Invalid fields are repaired without a message, and do not affect other fields. Unknown
 * fields are kept.
 */
export function normalizeData(value: unknown): SavedData {
  const record = recordOf(value);
  for (const name of ["records", "stats", "profile", "settings", "collections"]) sectionOf(record, name);
  record.battleArchive = listOf(record.battleArchive).filter(isStorageRecord);
  record.badges = listOf(record.badges).filter(isBadge);
  record.historique = repairGames(listOf(record.historique));
  repairBestGames(sectionOf(record, "records"));

  const data = record as SavedData;
  restorePlayerId(data);
  repairProfile(data.profile);
  repairStats(data);
  repairSettings(data.settings);
  computeCollections(data);
  syncCosmeticsWithLevel(data);
  return enforcePublicNetworkRestrictions(data);
}

function isBadge(badge: unknown): boolean {
  if (!isStorageRecord(badge) || !isText(badge.id)) return false;
  if (!isText(badge.date)) badge.date = "";
  return true;
}

/**
 * The ledger, the forge and the academy also contain the player's id. It is taken from there if the one in the profile is
 * damaged, so that the player keeps the account.
 */
function restorePlayerId({ profile, stats }: SavedData): void {
  if (isProfileId(profile.playerId)) return;
  const owners = [stats.xpLedger, profile.forge, profile.academyRoom].map((part) => recordOf(part).ownerId);
  const owner = owners.find(isProfileId);
  if (owner) profile.playerId = owner;
}

function repairProfile(profile: SavedProfile): void {
  repairFields(profile, PROFILE_FIELDS, MADE_PROFILE);
  // Without a valid id, nothing that the player earns could be saved.
  if (!isIdentifier(profile.playerId)) profile.playerId = createProfileId();
  repairOwnedRecords(profile);
  const { avatarId } = profile;
  const isRetiredNumber = /^avatar_\d+$/.test(avatarId) && !AVATAR_DEFS.some(({ id }) => id === avatarId);
  profile.avatarId = isRetiredNumber ? DEFAULT_AVATAR_ID : migrateLegacyAvatarId(avatarId);
}

function repairStats(data: SavedData): void {
  const stats: UnknownRecord = data.stats;
  const xp = Number(stats.xp);
  stats.xp = isNumber(xp) ? Math.max(xp, 0) : 0;
  // A record without a ledger gets one with its first gain, not when it is read.
  if (stats.xpLedger !== undefined && stats.xpLedger !== null) stats.xp = totalOfLedger(data);
  // Must come before `repairFields`, which adds an empty list of claims: a record without the field needs other repairs.
  normalizeStreakFreezeClaims(data);
  repairFields(stats, STATS_FIELDS);
}

/**
 * A ledger that cannot be read is set aside, because a newer version may have written it. The new ledger starts with the valid
 * gains and the total of the old one. The account does not count any of them twice.
 */
function totalOfLedger(data: SavedData): number {
  const { stats, profile } = data;
  try {
    return ExperienceLedger.getTotal(data);
  } catch {
    const damaged = stats.xpLedger;
    stats.xpLedgerSetAside = damaged;
    stats.xpLedger = restartLedger(damaged, profile.playerId, stats.xp);
    if (!stats.xpLedger) delete stats.xpLedger;
    return stats.xp;
  }
}

function repairSettings(settings: SavedSettings): void {
  repairFields(settings, SETTINGS_FIELDS, MADE_SETTINGS);
  settings.unlockedAvatarIds = repairAvatarIds(settings.unlockedAvatarIds);
  settings.unlockedBackgroundIds = repairBackgroundIds(settings.unlockedBackgroundIds);
}

// These lists are created once, because every read uses them and the catalogue would copy a hundred entries each time.
const AVATARS = [...AVATAR_DEFS, ...CHEST_EXCLUSIVE_AVATARS];
const BACKGROUNDS = [...BACKGROUND_DEFS, ...CHEST_EXCLUSIVE_BACKGROUNDS];

export const repairAvatarIds = (ids: unknown): string[] =>
  ensureUnlockedIds(
    listOf(ids).map((id) => migrateLegacyAvatarId(String(id))),
    AVATARS,
    DEFAULT_AVATAR_ID,
  );

export const repairBackgroundIds = (ids: unknown): string[] =>
  ensureUnlockedIds(ids, BACKGROUNDS, DEFAULT_BACKGROUND_ID);

/** The known ids in the list without duplicates, plus the default. */
function ensureUnlockedIds(ids: unknown, definitions: readonly { id: string }[], fallbackId: string): string[] {
  const known = new Set<unknown>(definitions.map(({ id }) => id));
  const kept = new Set(listOf(ids).filter((id): id is string => known.has(id)));
  return kept.has(fallbackId) ? [...kept] : [fallbackId, ...kept];
}
