// Builds the record that replaces the open one: for a new player, or for a restored account.

import { limitsThatStay } from "../../core/record/parent-limits.ts";
import { enforcePublicNetworkRestrictions } from "../../core/record/profile-age.ts";
import { fieldsWith, SETTINGS_FIELDS } from "../../core/record/record-fields.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import type { RecoveredAccount } from "../../rules/replies/account-replies.ts";
import { mergeAccountSnapshot } from "./merge-snapshot.ts";

/** Settings of the device and of the parents. They stay when another account is restored. */
const DEVICE_SETTINGS = fieldsWith(SETTINGS_FIELDS, ({ outlives }) => outlives === "account");

const NEW_PLAYER_SETTINGS = fieldsWith(SETTINGS_FIELDS, ({ outlives }) => Boolean(outlives));

function blankRecord({ settings }: Readonly<SavedData>, outliving: typeof DEVICE_SETTINGS): SavedData {
  const kept = outliving.filter((name) => settings[name] !== undefined);
  const sections = {
    profile: {},
    stats: {},
    badges: [],
    records: {},
    historique: [],
    collections: {},
    battleArchive: [],
  };
  return {
    ...sections,
    settings: { ...Object.fromEntries(kept.map((name) => [name, settings[name]])), ...limitsThatStay(settings) },
  } as unknown as SavedData;
}

/** The record for a new player on this device. */
export function newPlayersRecord(data: Readonly<SavedData>): SavedData {
  const record = blankRecord(data, NEW_PLAYER_SETTINGS);
  // The new player must consent and declare his age himself.
  record.settings.rgpdConsent = false;
  return normalizeData(record);
}

export const hasProgress = ({ settings, stats, historique, badges }: Readonly<SavedData>): boolean =>
  settings.onboardingCompleted || stats.xp > 0 || historique.length > 0 || badges.length > 0;

/** Whether the ledger has experience that the account has not confirmed. */
export const hasPendingExperience = ({ profile, stats }: Readonly<SavedData>): boolean =>
  isStorageRecord(stats.xpLedger) && ExperienceLedger.pendingCount({ profile, stats: { ...stats } }) > 0;

interface NewCredentials {
  /** The token that the account now accepts from this device. */
  token: string;
  recoveryCode: string;
}

/** Merges the account into the record of the same player, or replaces the record of another one. Saves nothing. */
export function restoredRecord(
  data: Readonly<SavedData>,
  { playerId, playerName, nationality, profile }: RecoveredAccount,
  { token, recoveryCode }: NewCredentials,
): SavedData {
  const isSame = playerId === data.profile.playerId;
  const snapshot: UnknownRecord = { ...profile };
  // The account's total may already contain gains whose confirmation was lost. Only a synchronisation can resolve this.
  if (isSame && hasPendingExperience(data)) delete snapshot.xpLedger;
  const record = mergeAccountSnapshot(isSame ? data : blankRecord(data, DEVICE_SETTINGS), snapshot, playerId);
  const { profile: own, settings } = record;
  Object.assign(own, { playerId, accountToken: token, recoveryCode, remoteAccountDeleted: false });
  own.studentName ||= playerName || "Joueur";
  own.onlinePseudo ||= playerName || "";
  own.nationality ||= nationality || "";
  // The device keeps its language, volume and similar settings. 0 is a valid volume; "" means that nothing was chosen.
  const chosen = DEVICE_SETTINGS.filter((name) => data.settings[name] || data.settings[name] === 0);
  Object.assign(settings, Object.fromEntries(chosen.map((name) => [name, data.settings[name]])));
  Object.assign(settings, { offlineMode: false, lanOnlyMode: false });
  return normalizeData(enforcePublicNetworkRestrictions(record));
}
