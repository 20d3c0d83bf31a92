import { migrateLegacyAvatarId, syncCosmeticsWithLevel } from "../catalogue/cosmetics-catalog.ts";
import { isNiveau } from "../catalogue/tables.ts";
import { clampVolume, normalizeIconPack, type TeacherChallenge } from "./field-kinds.ts";
import { createAccountToken, createProfileId, createRecoveryCode } from "./ids-dates.ts";
import { noteLimitsSetHere } from "./parent-limits.ts";
import { enforcePublicNetworkRestrictions } from "./profile-age.ts";
import { type FieldRule, type FieldsWith, PROFILE_FIELDS, SETTINGS_FIELDS } from "./record-fields.ts";
import { isStorageRecord, recordOf } from "./record-shapes.ts";
import {
  DEFAULT_AVATAR_ID,
  DEFAULT_BACKGROUND_ID,
  DEFAULT_CHALLENGE,
  repairAvatarIds,
  repairBackgroundIds,
} from "./saved-data.ts";
import type { SavedProfile, SavedSettings } from "./saved-data-types.ts";
import { loadData, saveData } from "./storage.ts";

// Callers pass a changed copy of a section. Only fields with a `usual` value in the table are taken from it, so that an
// outdated copy cannot restore old data of the cards, the forge or the academy. All other stored fields stay.

type Patch = Readonly<Record<string, unknown>>;
type Written<Table> = { readonly [Name in FieldsWith<{ usual: unknown }, Table>]?: unknown };
type SettingsPatch = Written<typeof SETTINGS_FIELDS>;
type ProfilePatch = Written<typeof PROFILE_FIELDS>;

/** Combines the new value and the stored one. Undefined leaves the field unchanged. */
type Rule = (next: unknown, stored: unknown) => unknown;
type OwnRules<Table> = Readonly<Record<FieldsWith<{ usual: null }, Table>, Rule>>;

const either: Rule = (next, stored) => next ?? stored ?? undefined;
const firstThat =
  (accepts: (value: unknown) => boolean, fallback: () => unknown): Rule =>
  (...values) =>
    values.find(accepts) ?? fallback();
const list = firstThat(Array.isArray, () => []);
const count = firstThat(Number.isFinite, () => 0);

const SETTING_RULES: OwnRules<typeof SETTINGS_FIELDS> = {
  backgroundId: (next, stored) => next ?? stored ?? DEFAULT_BACKGROUND_ID,
  unlockedAvatarIds: (next, stored) => repairAvatarIds(next ?? stored),
  unlockedBackgroundIds: (next, stored) => repairBackgroundIds(next ?? stored),
  unlockedChestAvatars: list,
  unlockedChestBgs: list,
  bonusGrantedHomeworks: list,
  dailyChestCount: count,
  bonusChestsEarnedToday: count,
  chestTiersEarned: firstThat(isStorageRecord, () => ({})),
  storyProgress: (next, stored) => next ?? stored ?? {},
  ascensionPracticeBest: (next, stored) => (isStorageRecord(next) ? bestSteps(next) : (stored ?? {})),
  onlineAgeConfirmed: (next, stored) => [next ?? stored].find((value) => typeof value === "boolean"),
  // A missing value means that the challenge was never played.
  lastDefiDuJour: either,
  lastDefiHebdo: either,
  bgmAudienceFilter: either,
};

/** Returns the new settings, also if they could not be saved. The storage warning then informs the player. */
export function saveSettings(patch: SettingsPatch = {}): SavedSettings {
  const data = loadData();
  const [next, current]: [Patch, Patch] = [patch, data.settings];
  const settings: Record<string, unknown> = { ...current };
  // False, 0 and "" are valid values.
  for (const [name, { usual }] of Object.entries<FieldRule>(SETTINGS_FIELDS))
    if (usual !== undefined && usual !== null) settings[name] = next[name] ?? current[name] ?? usual;
  applyRules(settings, SETTING_RULES, next, current);
  noteLimitsSetHere(settings, next);
  settings.volume = clampVolume(settings.volume);
  settings.musicVolume = clampVolume(settings.musicVolume);
  settings.iconPack = normalizeIconPack(settings.iconPack, current.iconPack);

  data.settings = settings as SavedSettings;
  syncCosmeticsWithLevel(data);
  saveData(data);
  return data.settings;
}

const PROFILE_RULES: OwnRules<typeof PROFILE_FIELDS> = {
  teacherClassLevel: (next, stored) => next || stored || "ce1",
  avatarId: (next, stored) => migrateLegacyAvatarId(textOf(next, stored) || DEFAULT_AVATAR_ID),
  playerId: (next, stored) => next || stored || createProfileId(),
  accountToken: (next, stored) => next || stored || createAccountToken(),
  recoveryCode: (next, stored) => next || stored || createRecoveryCode(),
  teacherChallenge: mergeChallenge,
  lastDuelLevel: either,
  _lastQuickOp: either,
  _lastQuickStyle: either,
};

const textOf = (next: unknown, stored: unknown): string => String(next ?? stored ?? "").trim();

/** Returns the new profile, also if it could not be saved. The storage warning then informs the player. */
export function saveProfile(patch: ProfilePatch): SavedProfile {
  const data = loadData();
  const current: Patch = data.profile;
  // The experience belongs to the player's id. A caller may still have the temporary credentials of a record that was not saved
  // yet, and these must not replace the saved ones.
  const isForeign = isStorageRecord(data.stats.xpLedger) && patch.playerId && patch.playerId !== current.playerId;
  const { playerId, accountToken, recoveryCode, ...others } = patch;
  const next: Patch = isForeign ? others : patch;

  const profile: Record<string, unknown> = { ...current };
  for (const [name, { usual }] of Object.entries<FieldRule>(PROFILE_FIELDS))
    if (typeof usual === "string") profile[name] = textOf(next[name], current[name]) || usual;
    else if (usual === false) profile[name] = typeof next[name] === "boolean" ? next[name] : Boolean(current[name]);
  applyRules(profile, PROFILE_RULES, next, current);
  profile.roomCode = String(profile.roomCode).toUpperCase();

  data.profile = profile as SavedProfile;
  // The age restriction must be part of this save, because the check for web fonts reads the stored text.
  enforcePublicNetworkRestrictions(data);
  saveData(data);
  return data.profile;
}

function applyRules(
  target: Record<string, unknown>,
  rules: Readonly<Record<string, Rule>>,
  next: Patch,
  stored: Patch,
) {
  for (const [name, rule] of Object.entries(rules)) {
    const value = rule(next[name], stored[name]);
    if (value !== undefined) target[name] = value;
  }
}

/** The target score of a class challenge. */
export function sanitizeTargetScore(value: unknown, fallback = 40): number {
  const score = Number(value ?? Number.NaN);
  return Number.isFinite(score) ? Math.max(Math.round(score), 5) : fallback;
}

function mergeChallenge(patch: unknown, current: unknown): TeacherChallenge {
  const [next, old] = [patch, current].map(recordOf) as [Patch, Patch];
  const { title, operation, style, targetScore } = DEFAULT_CHALLENGE;
  return {
    title: String(next.title ?? old.title ?? "").trim() || title,
    operation: String(next.operation || old.operation || operation),
    style: String(next.style || old.style || style),
    targetScore: sanitizeTargetScore(next.targetScore ?? old.targetScore, targetScore),
    active: typeof next.active === "boolean" ? next.active : Boolean(old.active),
  };
}

/** The best result in the practice of the climb, for each school level. */
const bestSteps = (steps: Patch): Record<string, number> =>
  Object.fromEntries(
    Object.entries(steps)
      .filter((entry): entry is [string, number] => isNiveau(entry[0]) && Number.isFinite(entry[1]))
      .map(([niveau, step]) => [niveau, Math.min(Math.max(Math.floor(step), 0), 10)]),
  );
