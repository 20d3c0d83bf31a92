import { recordOf } from "./record-shapes.ts";
import type { SavedData } from "./saved-data-types.ts";

/** The parts of the record on which the network policy rests; any of them may be missing in a restored account. */
export interface PolicyData {
  profile?: { age?: unknown };
  settings?: Record<string, unknown>;
  stats?: { xpLedger?: unknown };
}

/** From this age on a player may use the public server. */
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
 * Whether all that speaks of the public server takes the player for younger. Most children never type their age: it does
 * whoever has not said that he has turned fifteen. Records made before that was asked hold no answer. Who has had an online
 * account has said it, though his answer goes when he chooses to stay offline for a while.
 */
export const countsAsMinor = (data: PolicyData): boolean =>
  isKnownMinorProfile(data) ||
  (appProfileAge(data) === null &&
    data.settings?.["onlineAgeConfirmed"] === false &&
    !recordOf(data.stats?.xpLedger)["epoch"] &&
    !GROWN_UP.includes(String(data.settings["userType"])));

/** The law or a parent has closed the public server to the player. */
export const isPublicServerClosed = (data: PolicyData): boolean =>
  isKnownMinorProfile(data) || Boolean(data.settings?.parentBlockOnline);

/** Closes the public server for a known minor. A supervised classroom on the local network stays open. */
export function enforcePublicNetworkRestrictions<Data extends PolicyData | SavedData>(data: Data): Data {
  const { settings } = data;
  if (settings && isKnownMinorProfile(data)) {
    settings.onlineAgeConfirmed = false;
    if (!settings.lanOnlyMode) settings.offlineMode = true;
  }
  return data;
}
