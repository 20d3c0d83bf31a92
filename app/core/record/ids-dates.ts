import { DAY_MS } from "../durations.ts";
import { ExperienceLedger } from "./xp-ledger.ts";

const LOWER = "abcdefghijklmnopqrstuvwxyz0123456789";
const MIXED = `ABCDEFGHIJKLMNOPQRSTUVWXYZ${LOWER}`;
/** Without I, O, 0 and 1, which are easily confused when a code is read aloud or copied by hand. */
export const RECOVERY_ALPHABET = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

/** All characters are equally likely: values above the largest multiple of the alphabet's length are drawn again. */
export function secureRandomChars(alphabet: string, length: number): string {
  if (!globalThis.crypto?.getRandomValues)
    throw new Error("Aucune source aléatoire sûre n’est disponible : aucun secret sûr ne peut être créé.");
  const bound = Math.floor(2 ** 32 / alphabet.length) * alphabet.length;
  const values = new Uint32Array(2 * length);
  let used = values.length;
  let text = "";
  while (text.length < length) {
    if (used === values.length) {
      crypto.getRandomValues(values);
      used = 0;
    }
    const value = values[used++]!;
    if (value < bound) text += alphabet[value % alphabet.length];
  }
  return text;
}

export const createProfileId = (): string => `player_${secureRandomChars(LOWER, 12)}`;
/** Whether the id has the form of `createProfileId`. Other ids may be valid too. */
export const isProfileId = (id: unknown): id is string => typeof id === "string" && /^player_[a-z0-9]{12}$/.test(id);
export const createAccountToken = (): string => secureRandomChars(MIXED, 48);
export const createRecoveryCode = (): string => secureRandomChars(RECOVERY_ALPHABET, 8);

/** The id of one gain of experience. A gain that is sent several times counts once. */
export const createExperienceRewardId = (prefix = "xp"): string => ExperienceLedger.newId(prefix);

const DEVICE_ID_KEY = "tallyfoxDeviceId";
const shortRandom = () => Math.random().toString(36).slice(2, 12);
let ephemeralDeviceId = "";

/**
 * The identifier of this device, created on first use. It is not secret, so a weaker random source is acceptable where there is
 * no other.
 */
export function ensureDeviceId(): string {
  // If the storage has failed once, the identifier must stay the same until the page is closed.
  if (ephemeralDeviceId) return ephemeralDeviceId;
  try {
    const stored = localStorage.getItem(DEVICE_ID_KEY);
    if (stored && stored.length >= 8) return stored;
    const made = newUuid() ?? `dev-${shortRandom()}-${Date.now().toString(36)}`;
    localStorage.setItem(DEVICE_ID_KEY, made);
    return made;
  } catch {
    ephemeralDeviceId = `ephemeral-${shortRandom()}`;
    return ephemeralDeviceId;
  }
}

/** `crypto.randomUUID` is missing on plain HTTP, which is how a school's local network serves the page. */
function newUuid(): string | undefined {
  if (!globalThis.crypto?.getRandomValues) return;
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  bytes[6] = (bytes[6]! & 0x0f) | 0x40;
  bytes[8] = (bytes[8]! & 0x3f) | 0x80;
  const digits = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})(.{12})$/, "$1-$2-$3-$4-$5");
}

/** The UTC day, used for daily challenges, daily objectives and card draws. */
export const getTodayKey = (): string => new Date().toISOString().slice(0, 10);

/** The day in the local time zone, used for streaks, the daily login reward and play time. */
export function toLocalDateString(moment: Date | string | number): string {
  const date = new Date(moment);
  const twoDigits = (value: number) => String(value).padStart(2, "0");
  return `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`;
}

export function getWeekMondayKey(moment: Date | number = new Date()): string {
  const date = new Date(moment);
  date.setDate(date.getDate() - ((date.getDay() + 6) % 7));
  return toLocalDateString(date);
}

/** ISO 8601 counts a week to the year that contains its Thursday. */
function thursdayOfWeek(moment: Date | number): Date {
  const local = new Date(moment);
  const date = new Date(Date.UTC(local.getFullYear(), local.getMonth(), local.getDate()));
  date.setUTCDate(date.getUTCDate() + 4 - (date.getUTCDay() || 7));
  return date;
}

export const getIsoWeekYear = (moment: Date | number = new Date()): number => thursdayOfWeek(moment).getUTCFullYear();

export function getIsoWeekNumber(moment: Date | number = new Date()): number {
  const thursday = thursdayOfWeek(moment);
  return Math.ceil(((thursday.getTime() - Date.UTC(thursday.getUTCFullYear(), 0, 1)) / DAY_MS + 1) / 7);
}
