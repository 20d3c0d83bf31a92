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
/** True while the storage cannot be read. Nothing in it may be overwritten then. */
let readFailed = false;
/** Default records returned while the storage could not be read. Slow code may still hold one when the storage works again. */
const standIns = new WeakSet<object>();
/** The text of an unreadable record. It is copied before the next save replaces it. */
let pendingCopy: string | null = null;
/** 64 hexadecimal digits, as last read from the storage. */
let obfuscationKey = "";

/**
 * Returns a repaired copy of the whole record, never null. Reading never writes, so the credentials of a new record are only
 * kept once it has been saved.
 */
export const loadData = (): SavedData => recordOf(readStorage());

function recordOf(text: string | null): SavedData {
  if (text) {
    try {
      const record = readRecord(text);
      pendingCopy = null;
      return record;
    } catch {
      // Every read finds the same text until the next save, but the player is warned only once.
      if (text !== pendingCopy) storageWarningMessage = WARNINGS.corrupted;
      pendingCopy = text;
    }
  }
  const fresh = normalizeData({});
  if (readFailed) standIns.add(fresh);
  return fresh;
}

const IDENTITY = ["playerId", "accountToken", "recoveryCode"] as const;

/** The credentials created for a record without valid ones. They stay the same at every read until they are saved. */
let replaced: { text: string; identity: Partial<SavedProfile> } | undefined;

/** Throws when the text contains no record. Damaged fields are repaired and do not affect other fields. */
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

/** The record last returned by `viewData`, with the stored text and the key from which it was read. */
let viewed: { text: string; key: string; record: SavedData } | null = null;
/** Within one task, no other page can write to the storage. */
let isViewCurrent = false;

/**
 * Returns a frozen record, which is the same object until the storage changes. Reading a long record takes as long as drawing a
 * screen, and a screen needs it hundreds of times.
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

/** Writes the whole record. The last save wins. Returns false if saving failed; the stored record is then unchanged. */
export function saveData(record: SavedData): boolean {
  isViewCurrent = false;
  try {
    if (readFailed || standIns.has(record)) throw new Error("Lecture du stockage local impossible");
    if (!isStorageRecord(record)) throw new Error("Format de profil invalide");
    if (pendingCopy !== null) {
      // An existing copy that can be read is not replaced by a text that cannot.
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

/** Whether another page has overwritten the last save of this page without having read it. */
export const hasLostSaves = (): boolean => lostSaves(localStorage.getItem(DATA_KEY) ?? "").length > 0;

/**
 * Merges the lost saves of this page into the stored record. Returns false if nothing was lost or the stored record belongs to
 * another player.
 */
export function joinLostSaves(): boolean {
  const stored = localStorage.getItem(DATA_KEY) ?? "";
  const lost = lostSaves(stored);
  if (!lost.length) return false;
  // The lost saves become part of the save below. Later saves are still remembered, because a slow page may overwrite them.
  forgetSaves(lost);
  try {
    const theirs = parseRecord(stored);
    // Merged one by one, because other pages may have saved between two of them.
    const joined = lost.reduce((record, { before, after }) => {
      const mine = parseRecord(after);
      if (playerOf(mine) !== playerOf(theirs)) throw new Error("Un autre joueur a pris la place");
      return joinSaves(parseRecord(before), mine, record);
    }, theirs);
    return saveData(readRecord(JSON.stringify(joined)));
  } catch {
    // The last save stays.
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

/** The record that was set aside as unreadable, if there is one. `record` is set if it can be read now. */
export function recordSetAside(): { text: string; record?: SavedData } | undefined {
  viewData();
  if (readFailed) return;
  const text = pendingCopy ?? localStorage.getItem(CORRUPTED_KEY);
  return openCopy() ?? (text ? { text } : undefined);
}

/** Returns the warning for the home screen once, or "" if there is none. */
export function consumeStorageWarning(): string {
  const message = storageWarningMessage;
  storageWarningMessage = "";
  return message;
}

/**
 * Whether the record is a default one, returned because the stored one could not be read. It contains nothing about the player.
 */
export const isStandIn = (record: object): boolean => standIns.has(record);

/** Deletes the player's data on this device. Returns false if a storage could not be cleared. */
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

/** The listeners check again whether the network, fonts and other features are allowed. */
function notifyAppSettingsChanged(): void {
  globalThis.dispatchEvent?.(new Event("tfx:settings-changed"));
}

function tellJournal(record: SavedData, saved: boolean): void {
  try {
    page.recordAccountLocalSave?.(record, saved);
  } catch {
    // The journal only records the save; its failure does not change the result.
  }
}

function readStorage(): string | null {
  try {
    const text = localStorage.getItem(DATA_KEY);
    // The key is read together with the record. If reading the key fails, the record must not be taken for a damaged one.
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

// The three credentials are obfuscated, so that they are not visible in the storage or an export. This is no encryption,
// because the key is stored beside the record.

/** Another window may have cleared the storage and created a new key, so the stored key replaces the one in memory. */
function adoptStoredKey(): boolean {
  const stored = localStorage.getItem(OBFUSCATION_KEY);
  if (!stored || !/^[0-9a-f]{64}$/i.test(stored)) return false;
  obfuscationKey = stored;
  return true;
}

/** Only saving creates a key. It must be stored first, otherwise the credentials would be lost at the next start. */
function ensureStoredKey(): void {
  if (adoptStoredKey()) return;
  const key =
    obfuscationKey ||
    Array.from(crypto.getRandomValues(new Uint8Array(32)), (byte) => byte.toString(16).padStart(2, "0")).join("");
  localStorage.setItem(OBFUSCATION_KEY, key);
  obfuscationKey = key;
}

/** Applying it twice returns the original text. */
function scramble(text: string): string {
  let result = "";
  for (let i = 0; i < text.length; i++) {
    const at = (i % 32) * 2;
    result += String.fromCharCode(text.charCodeAt(i) ^ Number.parseInt(obfuscationKey.slice(at, at + 2), 16));
  }
  return result;
}

/**
 * Throws for characters above U+00FF, which credentials never contain. The record is then not saved, instead of being saved
 * with a readable credential.
 */
function obfuscateToken(token: string): string {
  if (token.startsWith(OBFUSCATION_PREFIX)) return token;
  ensureStoredKey();
  return OBFUSCATION_PREFIX + btoa(scramble(token));
}

/**
 * Returns "" without the key or for a damaged token. The player then gets a new token and can open the account with the
 * recovery code.
 */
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
