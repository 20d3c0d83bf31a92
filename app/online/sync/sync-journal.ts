// A log of saves and synchronisations for each account. It never leaves the device, and an error in it never prevents a save.
import { isStorageRecord, listOf, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

const JOURNAL_KEY = "tallyfox_sync_status_v1";
const MOST_OWNERS = 8;
/** Accepts times slightly in the future, because the clock may have been set back a little. */
const TOLERANCE_MS = 60_000;

interface AccountSyncEntry {
  key: string;
  /** Hash of the content at the last successful save. */
  signature: string;
  /** Hash of the content that the account confirmed last; "" for none. */
  acknowledged: string;
  /** In milliseconds; 0 for never. */
  localAt: number;
  lastSyncAt: number;
  phase: "idle" | "syncing" | "error";
  localError: boolean;
  /** The account no longer accepts this device. */
  isLockedOut: boolean;
  /** The server's reason for refusing the data; "" if it has not refused any. */
  refusal: string;
  /** The id of the running attempt; 0 for none. */
  ticket: number;
}

export interface AccountSyncTicket {
  key: string;
  id: number;
  /** Hash of the content being sent. */
  signature: string;
}

const entries = new Map<string, AccountSyncEntry>();
let tickets = 0;
/** Called when the sync status on the screen may have changed. */
let onChange = () => {};
export const whenSyncStatusChanges = (tell: () => void): void => {
  onChange = tell;
};

const hex = (value: number) => (value >>> 0).toString(16).padStart(8, "0");

/** A hash to compare contents. No secret can be read from it. */
export function tag(text: string): string {
  let a = 2166136261;
  let b = 3339675911;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    a = Math.imul(a ^ unit, 16777619);
    b = Math.imul(b ^ unit, 2246822519);
  }
  return hex(a) + hex(b);
}

/** "" for a player without an account. */
export const ownerTag = ({ profile }: Readonly<SavedData>): string =>
  profile?.playerId && profile.accountToken ? tag(`${profile.playerId}\0${profile.accountToken}`) : "";

const signatures = new WeakMap<object, string>();

/** Hash of the data that can be synchronised. Cached for records that cannot change. */
export function signatureOf(data: Readonly<SavedData>): string {
  const known = signatures.get(data);
  if (known) return known;
  const { accountToken, adminKey, recoveryCode, fusionRun, gameFavorites, weeklyGameMission, ...profile } =
    data.profile ?? {};
  const { settings = {}, stats = {}, historique = [], records = {}, badges = [], collections = {} } = data;
  const signature = tag(JSON.stringify({ profile, settings, stats, historique, records, badges, collections }));
  if (Object.isFrozen(data)) signatures.set(data, signature);
  return signature;
}

// The stored part of the log

function readJournal(): UnknownRecord {
  try {
    const journal: unknown = JSON.parse(localStorage.getItem(JOURNAL_KEY) ?? "{}");
    return recordOf(journal);
  } catch {
    return {};
  }
}

function storedPart(key: string) {
  const member = readJournal()[key];
  const { acknowledged, localAt, lastSyncAt } = recordOf(member);
  const time = (value: unknown) =>
    typeof value === "number" && value > 0 && value <= Date.now() + TOLERANCE_MS ? value : 0;
  return {
    acknowledged: /^[0-9a-f]{16}$/.test(String(acknowledged)) ? String(acknowledged) : "",
    localAt: time(localAt),
    lastSyncAt: time(lastSyncAt),
  };
}

function persist({ key, acknowledged, localAt, lastSyncAt }: AccountSyncEntry): void {
  try {
    const members = Object.entries({ ...readJournal(), [key]: { acknowledged, localAt, lastSyncAt } });
    const savedAt = ([, member]: [string, unknown]) => Number((member as UnknownRecord)["localAt"]) || 0;
    const kept = members
      .filter(([name, member]) => /^[0-9a-f]{16}$/.test(name) && isStorageRecord(member))
      .sort((one, other) => savedAt(other) - savedAt(one))
      .slice(0, MOST_OWNERS);
    localStorage.setItem(JOURNAL_KEY, JSON.stringify(Object.fromEntries(kept)));
  } catch {
    // The log is only informative, so a failed write is ignored.
  }
}

export function entryOf(data: Readonly<SavedData>): AccountSyncEntry | undefined {
  const key = ownerTag(data);
  if (!key) return;
  let entry = entries.get(key);
  if (!entry) {
    const fresh = { phase: "idle", localError: false, isLockedOut: false, refusal: "", ticket: 0 } as const;
    entry = { key, signature: signatureOf(data), ...storedPart(key), ...fresh };
    entries.set(key, entry);
  }
  return entry;
}

// Events

export function recordAccountLocalSave(data: SavedData, success: boolean): void {
  const entry = entryOf(data);
  if (!entry) return;
  const isNews = success || !entry.localError;
  entry.localError = !success;
  if (success) {
    entry.signature = signatureOf(data);
    entry.localAt = Date.now();
    persist(entry);
  }
  if (isNews) onChange();
}

/** Null for a player without an account. */
export function beginAccountSyncStatus(data: Readonly<SavedData>): AccountSyncTicket | null {
  const entry = entryOf(data);
  if (!entry) return null;
  const ticket = { key: entry.key, id: ++tickets, signature: signatureOf(data) };
  Object.assign(entry, { phase: "syncing", ticket: ticket.id });
  onChange();
  return ticket;
}

export const accountSyncHasNewerChanges = (ticket: AccountSyncTicket | null, data: Readonly<SavedData>): boolean =>
  !ticket || ownerTag(data) !== ticket.key || signatureOf(data) !== ticket.signature;

/** Undefined when a newer attempt has replaced this one. */
const attemptOf = (ticket: AccountSyncTicket | null): AccountSyncEntry | undefined => {
  const entry = ticket ? entries.get(ticket.key) : undefined;
  return entry?.ticket === ticket?.id ? entry : undefined;
};

/** The answer only confirms what was sent: newer changes stay marked as unsent. */
export function finishAccountSyncStatus(
  ticket: AccountSyncTicket | null,
  data: Readonly<SavedData>,
  hasNewerChanges = false,
): void {
  const entry = attemptOf(ticket);
  if (!entry || ownerTag(data) !== entry.key) return;
  const isConfirmed = !hasNewerChanges && !entry.localError && entry.signature === signatureOf(data);
  if (isConfirmed) entry.acknowledged = entry.signature;
  Object.assign(entry, { phase: "idle", ticket: 0, isLockedOut: false, refusal: "", lastSyncAt: Date.now() });
  persist(entry);
  onChange();
}

export function failAccountSyncStatus(
  ticket: AccountSyncTicket | null,
  cancelled = false,
  { isLockedOut = false, refusal = "" }: Partial<Pick<AccountSyncEntry, "isLockedOut" | "refusal">> = {},
): void {
  const entry = attemptOf(ticket);
  if (!entry) return;
  Object.assign(entry, { phase: cancelled ? "idle" : "error", ticket: 0, isLockedOut, refusal });
  onChange();
}

export function clearAccountSyncStatus(): void {
  entries.clear();
  tickets++;
  onChange();
}

/** Called when another window has saved or synchronised. */
export function readJournalAgain(): void {
  for (const entry of entries.values()) {
    const { acknowledged, localAt, lastSyncAt } = storedPart(entry.key);
    const isKnown = Object.hasOwn(readJournal(), entry.key);
    Object.assign(entry, { acknowledged, lastSyncAt, localAt: isKnown ? Math.max(localAt, entry.localAt) : 0 });
    if (!isKnown) entry.ticket = 0;
    if (!entry.ticket) entry.phase = "idle";
  }
}

export const isJournalChange = ({ key }: StorageEvent): boolean => key === null || key === JOURNAL_KEY;

/** The unsent events of the ledger, counted one by one, so that a damaged entry does not hide the others. */
export function pendingRewards({ profile, stats }: Readonly<SavedData>): { pendingXp: number; pendingGains: number } {
  const ledger = stats?.xpLedger;
  let pendingXp = 0;
  const known = new Set<string>();
  if (isStorageRecord(ledger) && ledger["schema"] === 1 && ledger["ownerId"] === profile.playerId)
    for (const event of listOf(ledger["pending"])) {
      const { id, delta } = recordOf(event);
      const isGain = typeof id === "string" && id !== "" && !known.has(id) && Number.isInteger(delta);
      if (!isGain || (delta as number) < 0 || !Number.isSafeInteger(pendingXp + (delta as number))) continue;
      known.add(id);
      pendingXp += delta as number;
    }
  return { pendingXp, pendingGains: known.size };
}
