import { migrateLegacyAvatarId, syncCosmeticsWithLevel } from "../catalogue/cosmetics-catalog.ts";
import { isNiveau } from "../catalogue/tables.ts";
import { createAccountToken, createProfileId, createRecoveryCode } from "./ids-dates.ts";
import { enforcePublicNetworkRestrictions } from "./profile-age.ts";
import {
  clampVolume,
  DEFAULT_AVATAR_ID,
  DEFAULT_BACKGROUND_ID,
  DEFAULT_CHALLENGE,
  DEFAULT_NAMES,
  isStorageRecord,
  normalizeIconPack,
  repairAvatarIds,
  repairBackgroundIds,
} from "./saved-data.ts";
import type { SavedProfile, SavedSettings, TeacherChallenge } from "./saved-data-types.ts";
import { loadData, saveData } from "./storage.ts";

// Callers hand over a copy of a section with their changes. Only the fields named here count from it, so an old copy
// never brings back somebody else's sub-record (cards, forge, academy); all other stored fields stay.

type Patch = Readonly<Record<string, unknown>>;

/** Settings taken as they come: the patch's value, else the stored one, else this. False, 0 and "" are values. */
const SETTING_DEFAULTS: Patch = {
  backgroundId: DEFAULT_BACKGROUND_ID,
  lastRewardLevel: 1,
  onboardingCompleted: false,
  preferredMode: "solo",
  activeRole: "student",
  activeMode: "solo",
  userType: "eleve",
  defaultLevel: "",
  lang: "fr",
  langChosen: false,
  darkMode: false,
  colorblindMode: "",
  mascotHidden: false,
  parentPinHash: "",
  parentTimeLimit: 0,
  parentBlockOnline: false,
  schoolWarConsent: false,
  schoolWarConsentDate: "",
  rgpdConsent: false,
  rgpdConsentDate: "",
  offlineMode: false,
  lanOnlyMode: false,
  activeTitle: "",
  activeEffect: "",
  notificationsEnabled: true,
  roleMigrationDismissed: false,
  updateReminderSnoozeUntil: 0,
  updateReminderIgnoredVersion: "",
  disableUpdateCheck: false,
  chestTiersEarnedDate: "",
  dailyChestDate: "",
  bonusChestsDate: "",
  lastDailyRewardDate: "",
  dailyLoginDay: 0,
};
/** These have no default: a missing one means that it never happened. */
const OPTIONAL_SETTINGS = ["lastDefiDuJour", "lastDefiHebdo", "bgmAudienceFilter"];
const OPTIONAL_PROFILE_FIELDS = ["lastDuelLevel", "_lastQuickOp", "_lastQuickStyle"];

/** The new settings, also when they could not be saved: the storage warning tells the player. */
export function saveSettings(patch: Patch = {}): SavedSettings {
  const data = loadData();
  const current: Patch = data.settings;
  const latest = (key: string) => patch[key] ?? current[key];
  const firstThat = (accepts: (value: unknown) => boolean, key: string, fallback: unknown) =>
    [patch[key], current[key]].find(accepts) ?? fallback;

  const settings: Record<string, unknown> = { ...current };
  for (const [key, fallback] of Object.entries(SETTING_DEFAULTS)) settings[key] = latest(key) ?? fallback;
  for (const key of OPTIONAL_SETTINGS) copyIfSet(settings, key, latest(key));
  settings.volume = clampVolume(latest("volume") ?? 0.7);
  settings.musicVolume = clampVolume(latest("musicVolume") ?? 0.3);
  settings.iconPack = normalizeIconPack(latest("iconPack"), current.iconPack);
  settings.unlockedAvatarIds = repairAvatarIds(latest("unlockedAvatarIds"));
  settings.unlockedBackgroundIds = repairBackgroundIds(latest("unlockedBackgroundIds"));
  for (const key of ["unlockedChestAvatars", "unlockedChestBgs", "bonusGrantedHomeworks"])
    settings[key] = firstThat(Array.isArray, key, []);
  for (const key of ["dailyChestCount", "bonusChestsEarnedToday"]) settings[key] = firstThat(Number.isFinite, key, 0);
  settings.chestTiersEarned = firstThat(isStorageRecord, "chestTiersEarned", {});
  settings.storyProgress = latest("storyProgress") ?? {};
  settings.ascensionPracticeBest = isStorageRecord(patch.ascensionPracticeBest)
    ? bestSteps(patch.ascensionPracticeBest)
    : (current.ascensionPracticeBest ?? {});
  if (typeof latest("onlineAgeConfirmed") === "boolean") settings.onlineAgeConfirmed = latest("onlineAgeConfirmed");

  data.settings = settings as SavedSettings;
  syncCosmeticsWithLevel(data);
  saveData(data);
  return data.settings;
}

/** The new profile, also when it could not be saved: the storage warning tells the player. */
export function saveProfile(patch: Patch): SavedProfile {
  const data = loadData();
  const current: Patch = data.profile;
  const text = (key: string, fallback = "") => String(patch[key] ?? current[key] ?? "").trim() || fallback;
  const flag = (key: string) => (typeof patch[key] === "boolean" ? patch[key] : Boolean(current[key]));
  // Experience is bound to the player's identifier. A caller may still hold the credentials that an unsaved record had
  // for a moment: written over the saved ones, they would make the whole record unreadable.
  const isForeign = isStorageRecord(data.stats.xpLedger) && patch.playerId && patch.playerId !== current.playerId;
  const credentials = isForeign ? current : patch;

  const profile: Record<string, unknown> = {
    ...current,
    ...Object.fromEntries(Object.entries(DEFAULT_NAMES).map(([key, name]) => [key, text(key, name)])),
    teacherClassLevel: patch.teacherClassLevel || current.teacherClassLevel || "ce1",
    avatarId: migrateLegacyAvatarId(text("avatarId", DEFAULT_AVATAR_ID)),
    roomCode: text("roomCode").toUpperCase(),
    playerId: credentials.playerId || current.playerId || createProfileId(),
    accountToken: credentials.accountToken || current.accountToken || createAccountToken(),
    recoveryCode: credentials.recoveryCode || current.recoveryCode || createRecoveryCode(),
    isTeacherHost: flag("isTeacherHost"),
    classChallengeOptIn: flag("classChallengeOptIn"),
    teacherChallenge: mergeChallenge(patch.teacherChallenge, current.teacherChallenge),
  };
  for (const key of ["hostUrl", "onlinePseudo", "nationality", "gender", "school", "adminKey", "age"])
    profile[key] = text(key);
  for (const key of OPTIONAL_PROFILE_FIELDS) copyIfSet(profile, key, patch[key] ?? current[key]);

  data.profile = profile as SavedProfile;
  // The font gate reads the stored text, so a child's new age must count from this very save.
  enforcePublicNetworkRestrictions(data);
  saveData(data);
  return data.profile;
}

/** The score that a class challenge asks for. */
export function sanitizeTargetScore(value: unknown, fallback = 40): number {
  const score = Number(value ?? Number.NaN);
  return Number.isFinite(score) ? Math.max(Math.round(score), 5) : fallback;
}

function mergeChallenge(patch: unknown, current: unknown): TeacherChallenge {
  const [next, old] = [patch, current].map((value) => (isStorageRecord(value) ? value : {})) as [Patch, Patch];
  const { title, operation, style, targetScore } = DEFAULT_CHALLENGE;
  return {
    title: String(next.title ?? old.title ?? "").trim() || title,
    operation: String(next.operation || old.operation || operation),
    style: String(next.style || old.style || style),
    targetScore: sanitizeTargetScore(next.targetScore ?? old.targetScore, targetScore),
    active: typeof next.active === "boolean" ? next.active : Boolean(old.active),
  };
}

/** Best step of each school level in the climb's practice. */
const bestSteps = (steps: Patch): Record<string, number> =>
  Object.fromEntries(
    Object.entries(steps)
      .filter((entry): entry is [string, number] => isNiveau(entry[0]) && Number.isFinite(entry[1]))
      .map(([niveau, step]) => [niveau, Math.min(Math.max(Math.floor(step), 0), 10)]),
  );

function copyIfSet(target: Record<string, unknown>, key: string, value: unknown): void {
  if (value !== undefined && value !== null) target[key] = value;
}
