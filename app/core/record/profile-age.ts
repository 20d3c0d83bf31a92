import { recordOf } from "./record-shapes.ts";
import type { SavedData } from "./saved-data-types.ts";

/** The parts of the record on which the network policy is based. Any of them may be missing in a restored account. */
export interface PolicyData {
  profile?: { age?: unknown };
  settings?: Record<string, unknown>;
  stats?: { xpLedger?: unknown };
}

/** The minimum age for using the public server. */
export const PUBLIC_NETWORK_AGE = 15;

export function appProfileAge(data: PolicyData): number | null {
  const text = String(data.profile?.age ?? "").trim();
  if (!/^\d{1,3}([.,]\d+)?$/.test(text)) return null;
  const age = Number(text.replace(",", "."));
  return age <= 120 ? age : null;
}

export function isKnownMinorProfile(data: PolicyData): boolean {
  const age = appProfileAge(data);
  return age !== null && age < PUBLIC_NETWORK_AGE;
}

const GROWN_UP = ["enseignant", "parent", "adulte"];

/**
 * Whether the player is treated as a minor in all texts about the public server. Most children never type their age, so this
 * includes players who have not confirmed that they are 15. Some records have no answer, because the question did not exist
 * yet. A player with an online account has confirmed the age, even if the answer was removed because the player chose to stay
 * offline for a while.
 */
export const countsAsMinor = (data: PolicyData): boolean =>
  isKnownMinorProfile(data) ||
  (appProfileAge(data) === null &&
    data.settings?.["onlineAgeConfirmed"] === false &&
    !recordOf(data.stats?.xpLedger)["epoch"] &&
    !GROWN_UP.includes(String(data.settings["userType"])));

/** Whether the age or a parent's setting forbids the public server. */
export const isPublicServerClosed = (data: PolicyData): boolean =>
  isKnownMinorProfile(data) || Boolean(data.settings?.parentBlockOnline);

/** Switches off the public server for a known minor. A supervised classroom on the local network still works. */
export function enforcePublicNetworkRestrictions<Data extends PolicyData | SavedData>(data: Data): Data {
  const { settings } = data;
  if (settings && isKnownMinorProfile(data)) {
    settings.onlineAgeConfirmed = false;
    if (!settings.lanOnlyMode) settings.offlineMode = true;
  }
  return data;
}
