import { page } from "../page.ts";
import { joinSaves } from "./join-saves.ts";
import { forgetSaves, lostSaves, marksAfter, rememberSave } from "./own-saves.ts";
import { parseStored } from "./parse-stored.ts";
import { isStorageRecord } from "./record-shapes.ts";
import { normalizeData } from "./saved-data.ts";
import type { SavedData, SavedProfile } from "./saved-data-types.ts";

export const DATA_KEY = "tallyfox_data";
const CORRUPTED_KEY = "tallyfox_corrupted_data";
const OBFUSCATION_KEY = "tallyfox_obf_key_v1";
const OBFUSCATION_PREFIX = "obf:";
const SENSITIVE_PROFILE_FIELDS = ["accountToken", "adminKey", "recoveryCode"] as const;

const WARNINGS = {
  unreachable: "Le stockage local est temporairement inaccessible. Les données existantes ont été conservées.",
  corrupted: "Les données locales semblaient corrompues. Une copie sera conservée avant leur réinitialisation.",
  notSaved: "Espace de stockage insuffisant. Certaines données n'ont pas pu être sauvegardées.",
};

let storageWarningMessage = "";
/** Set while the storage cannot be read: nothing it holds may be overwritten. */
let readFailed = false;
/** Defaults handed out meanwhile. A slow caller may still hold one when the storage answers again. */
const standIns = new WeakSet<object>();
/** Text of an unreadable record, to be set aside before anything replaces it. */
let pendingCopy: string | null = null;
/** 64 hexadecimal digits, as last seen in the storage. */
let obfuscationKey = "";

/**
 * The whole record, repaired, as the caller's own copy; never null. It never writes, so credentials made for a fresh
 * record last only once somebody has saved it.
 */
export const loadData = (): SavedData => recordOf(readStorage());

function recordOf(text: string | null): SavedData {
  if (text) {
    try {
      const record = readRecord(text);
      pendingCopy = null;
      return record;
    } catch {
      // Every read meets the same text again until somebody saves; the player is told once.
      if (text !== pendingCopy) storageWarningMessage = WARNINGS.corrupted;
      pendingCopy = text;
    }
  }
  const fresh = normalizeData({});
  if (readFailed) standIns.add(fresh);
  return fresh;
}

const IDENTITY = ["playerId", "accountToken", "recoveryCode"] as const;

/** Made for a record that has lost its own: the same at every read, until somebody saves them. */
let replaced: { text: string; identity: Partial<SavedProfile> } | undefined;

/** Throws when the text holds no record. Whatever is damaged in it takes nothing else away. */
function readRecord(text: string): SavedData {
  const stored = stripProfileObfuscation(parseRecord(text));
  const before = isStorageRecord(stored.profile) ? { ...stored.profile } : {};
  const record = normalizeData(stored);
  const { profile } = record;
  const lost = IDENTITY.filter((field) => profile[field] !== before[field]);
  if (!lost.length) return record;
  if (replaced?.text !== text)
    replaced = { text, identity: Object.fromEntries(lost.map((field) => [field, profile[field]])) };
  Object.assign(profile, replaced.identity);
  return record;
}

/** What was looked at last, with the stored text and the key that it was read from. */
let viewed: { text: string; key: string; record: SavedData } | null = null;
/** Within one turn nobody else writes. */
let isViewCurrent = false;

/**
 * The record to look at: frozen, and the same one until the storage changes. Reading a long record takes as long as
 * drawing a screen, and one screen looks at it hundreds of times.
 */
export function viewData(): Readonly<SavedData> {
  if (viewed && isViewCurrent) return viewed.record;
  const text = readStorage();
  if (!text) return recordOf(text);
  if (viewed?.text !== text || viewed.key !== obfuscationKey)
    viewed = { text, key: obfuscationKey, record: freeze(recordOf(text)) };
  isViewCurrent = true;
  queueMicrotask(() => {
    isViewCurrent = false;
  });
  return viewed.record;
}

function freeze<T extends object>(value: T): T {
  Object.freeze(value);
  for (const name in value) {
    const part = value[name];
    if (typeof part === "object" && part !== null && !Object.isFrozen(part)) freeze(part);
  }
  return value;
}

/** Writes the whole record; the last save wins. False, and the stored record as it was, when that is not possible. */
export function saveData(record: SavedData): boolean {
  isViewCurrent = false;
  try {
    if (readFailed || standIns.has(record)) throw new Error("Lecture du stockage local impossible");
    if (!isStorageRecord(record)) throw new Error("Format de profil invalide");
    if (pendingCopy !== null) {
      // A copy that opens is worth more than one that does not.
      if (!openCopy()) localStorage.setItem(CORRUPTED_KEY, pendingCopy);
      pendingCopy = null;
    }
    const before = localStorage.getItem(DATA_KEY) ?? "{}";
    const marks = marksAfter(before);
    const text = JSON.stringify({ _saves: marks, ...convertTokens(record, obfuscateToken) });
    localStorage.setItem(DATA_KEY, text);
    rememberSave(marks.at(-1)!, before, text);
  } catch (error) {
    tellJournal(record, false);
    storageWarningMessage = WARNINGS.notSaved;
    console.warn("[Tallyfox] saveData failed:", error instanceof Error ? error.message : error);
    return false;
  }
  tellJournal(record, true);
  notifyAppSettingsChanged();
  return true;
}

/** Whether another page has written over what this one saved a moment ago, without having seen it. */
export const hasLostSaves = (): boolean => lostSaves(localStorage.getItem(DATA_KEY) ?? "").length > 0;

/** Joins what this page saved with what has taken its place. False when nothing is lost, or it is another player's. */
export function joinLostSaves(): boolean {
  const stored = localStorage.getItem(DATA_KEY) ?? "";
  const lost = lostSaves(stored);
  if (!lost.length) return false;
  // They are part of the save below. Those that the stored record has seen may still be overwritten by a slow page.
  forgetSaves(lost);
  try {
    const theirs = parseRecord(stored);
    // One by one: between two of them, others may have saved something that is there already.
    const joined = lost.reduce((record, { before, after }) => {
      const mine = parseRecord(after);
      if (playerOf(mine) !== playerOf(theirs)) throw new Error("Un autre joueur a pris la place");
      return joinSaves(parseRecord(before), mine, record);
    }, theirs);
    return saveData(readRecord(JSON.stringify(joined)));
  } catch {
    // Then the last save wins.
    return false;
  }
}

const playerOf = ({ profile }: Record<string, unknown>) => (isStorageRecord(profile) ? profile.playerId : undefined);

function openCopy(): { text: string; record: SavedData } | undefined {
  const text = localStorage.getItem(CORRUPTED_KEY);
  try {
    return text ? { text, record: readRecord(text) } : undefined;
  } catch {
    return;
  }
}

/** What this device still holds of a record that it took for unreadable; with the record where it opens by now. */
export function recordSetAside(): { text: string; record?: SavedData } | undefined {
  viewData();
  if (readFailed) return;
  const text = pendingCopy ?? localStorage.getItem(CORRUPTED_KEY);
  return openCopy() ?? (text ? { text } : undefined);
}

/** The warning that waits for the home screen, once; "" when there is none. */
export function consumeStorageWarning(): string {
  const message = storageWarningMessage;
  storageWarningMessage = "";
  return message;
}

/** Whether a record stands in for one that could not be read. It says nothing about the player. */
export const isStandIn = (record: object): boolean => standIns.has(record);

/** Forgets the player on this device. False when a store could not be cleared. */
export function clearAppLocalData({ preserveDeviceId = true } = {}): boolean {
  isViewCurrent = false;
  const isOurs = (key: string) =>
    /^(tallyfox_|tfx_realnames_)/.test(key) || (key === "tallyfoxDeviceId" && !preserveDeviceId);
  let cleared = true;
  for (const name of ["localStorage", "sessionStorage"] as const) {
    try {
      const store = globalThis[name];
      for (const key of Object.keys(store ?? {}).filter(isOurs)) store.removeItem(key);
    } catch {
      cleared = false;
    }
  }
  obfuscationKey = "";
  readFailed = false;
  pendingCopy = null;
  forgetSaves();
  storageWarningMessage = "";
  page.clearAccountSyncStatus?.();
  notifyAppSettingsChanged();
  return cleared;
}

/** The font and network gates and the desktop window decide anew what they may do. */
function notifyAppSettingsChanged(): void {
  globalThis.dispatchEvent?.(new Event("tfx:settings-changed"));
}

function tellJournal(record: SavedData, saved: boolean): void {
  try {
    page.recordAccountLocalSave?.(record, saved);
  } catch {
    // The journal only reports; the outcome of the save stands.
  }
}

function readStorage(): string | null {
  try {
    const text = localStorage.getItem(DATA_KEY);
    // Read along with the record: a key that cannot be read for a moment must not make the record look corrupted.
    adoptStoredKey();
    readFailed = false;
    return text;
  } catch {
    if (!readFailed) storageWarningMessage = WARNINGS.unreachable;
    readFailed = true;
    return null;
  }
}

function parseRecord(text: string): Record<string, unknown> {
  const value = parseStored(text);
  if (!isStorageRecord(value)) throw new Error("Format de profil invalide");
  delete value._saves;
  return value;
}

// The three credentials are guarded against a casual look at the storage or an export. This is no encryption: the key
// lies beside the record.

/** Another window may have wiped the storage and made a new key: what is stored wins over what this page remembers. */
function adoptStoredKey(): boolean {
  const stored = localStorage.getItem(OBFUSCATION_KEY);
  if (!stored || !/^[0-9a-f]{64}$/i.test(stored)) return false;
  obfuscationKey = stored;
  return true;
}

/** Only saving makes a key, and never one that is not stored: the credentials would be lost at the next start. */
function ensureStoredKey(): void {
  if (adoptStoredKey()) return;
  const key =
    obfuscationKey ||
    Array.from(crypto.getRandomValues(new Uint8Array(32)), (byte) => byte.toString(16).padStart(2, "0")).join("");
  localStorage.setItem(OBFUSCATION_KEY, key);
  obfuscationKey = key;
}

/** Its own inverse. */
function scramble(text: string): string {
  let result = "";
  for (let i = 0; i < text.length; i++) {
    const at = (i % 32) * 2;
    result += String.fromCharCode(text.charCodeAt(i) ^ Number.parseInt(obfuscationKey.slice(at, at + 2), 16));
  }
  return result;
}

/** Throws for a character above U+00FF, which no credential has: better an unsaved record than a secret in clear. */
function obfuscateToken(token: string): string {
  if (token.startsWith(OBFUSCATION_PREFIX)) return token;
  ensureStoredKey();
  return OBFUSCATION_PREFIX + btoa(scramble(token));
}

/** "" without its key, or when the token was cut: the player goes on with a new one, and his code opens the account. */
function deobfuscateToken(token: string): string {
  try {
    const isHidden = token.startsWith(OBFUSCATION_PREFIX);
    const plain = isHidden ? obfuscationKey && scramble(atob(token.slice(OBFUSCATION_PREFIX.length))) : token;
    return /^[\x20-\x7e]+$/.test(plain) ? plain : "";
  } catch {
    return "";
  }
}

function convertTokens(record: Record<string, unknown>, convert: (token: string) => string): Record<string, unknown> {
  if (!isStorageRecord(record.profile)) return record;
  const profile = { ...record.profile };
  for (const field of SENSITIVE_PROFILE_FIELDS)
    if (profile[field] && typeof profile[field] !== "object") profile[field] = convert(String(profile[field]));
  return { ...record, profile };
}

const stripProfileObfuscation = (record: Record<string, unknown>) => convertTokens(record, deobfuscateToken);
