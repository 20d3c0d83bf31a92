// The record of a player who got his account back on this device.

import { enforcePublicNetworkRestrictions } from "../../core/record/profile-age.ts";
import { fieldsWith, SETTINGS_FIELDS } from "../../core/record/record-fields.ts";
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import type { RecoveredAccount } from "../../rules/replies/account-replies.ts";
import { mergeAccountSnapshot } from "./merge-snapshot.ts";

/** They belong to the device and to whoever watches over it, so another account changes nothing in them. */
const DEVICE_SETTINGS = fieldsWith(SETTINGS_FIELDS, ({ outlives }) => outlives === "account");

/** Of the limits that parents set, the stricter ones of both sides join. */
const DEVICE_CHOICES = DEVICE_SETTINGS.filter((name) => !("within" in SETTINGS_FIELDS[name]));

function blankRecord({ settings }: Readonly<SavedData>): SavedData {
  const kept = DEVICE_SETTINGS.filter((name) => settings[name] !== undefined);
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
    settings: Object.fromEntries(kept.map((name) => [name, settings[name]])),
  } as unknown as SavedData;
}

export const hasProgress = ({ settings, stats, historique, badges }: Readonly<SavedData>): boolean =>
  settings.onboardingCompleted || stats.xp > 0 || historique.length > 0 || badges.length > 0;

/** Gains that the account has not confirmed. */
export const hasPendingExperience = ({ profile, stats }: Readonly<SavedData>): boolean =>
  isStorageRecord(stats.xpLedger) && ExperienceLedger.pendingCount({ profile, stats: { ...stats } }) > 0;

interface NewCredentials {
  /** The token that the account now accepts from this device. */
  token: string;
  recoveryCode: string;
}

/** The same player's progress is joined; another one's takes the place of what was here. Nothing is saved yet. */
export function restoredRecord(
  data: Readonly<SavedData>,
  { playerId, playerName, nationality, profile }: RecoveredAccount,
  { token, recoveryCode }: NewCredentials,
): SavedData {
  const isSame = playerId === data.profile.playerId;
  const snapshot: UnknownRecord = { ...profile };
  // The total of the account may contain gains whose confirmation was lost: only a synchronisation can tell.
  if (isSame && hasPendingExperience(data)) delete snapshot.xpLedger;
  const record = mergeAccountSnapshot(isSame ? data : blankRecord(data), snapshot, playerId);
  const { profile: own, settings } = record;
  Object.assign(own, { playerId, accountToken: token, recoveryCode, remoteAccountDeleted: false });
  own.studentName ||= playerName || "Joueur";
  own.onlinePseudo ||= playerName || "";
  own.nationality ||= nationality || "";
  // A screen in Spanish, muted, stays so. 0 is a volume; "" says that nobody has chosen here.
  const chosen = DEVICE_CHOICES.filter((name) => data.settings[name] || data.settings[name] === 0);
  Object.assign(settings, Object.fromEntries(chosen.map((name) => [name, data.settings[name]])));
  Object.assign(settings, { offlineMode: false, lanOnlyMode: false });
  return normalizeData(enforcePublicNetworkRestrictions(record));
}
