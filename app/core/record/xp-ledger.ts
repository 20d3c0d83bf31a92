// Experience is stored as separate gains, never as the difference between two totals. A device keeps the gains that the room
// server has not confirmed yet, and the server counts each gain and each one-time bonus once. So the order of devices, repeated
// requests and lost replies do not change the total. The page and the room server use this file.
import { foldNames, isFolded } from "./folded-names.ts";
import { placeOnScale } from "./level-scale.ts";
import {
  collectionCounter,
  isCount,
  isStorageRecord,
  listOf,
  RESERVED_NAMES,
  recordOf,
  sectionOf,
  type UnknownRecord,
} from "./record-shapes.ts";

interface LedgerEvent {
  id: string;
  delta: number;
  /** The key of a bonus that an account can get only once, such as the bonus of a day. */
  bonusKey?: string;
}

/** Stored in `stats.xpLedger` of the player's record. */
export interface ClientLedger {
  schema: 1;
  ownerId: string;
  baseXp: number;
  confirmedXp: number;
  /** Empty until the server has replied for the first time. */
  epoch: string;
  revision: number;
  /** Oldest first. */
  pending: LedgerEvent[];
}

export interface LedgerPayload {
  schema: 1;
  ownerId: string;
  baseXp: number;
  epoch: string;
  events: LedgerEvent[];
}

export interface ServerLedger {
  schema: 1;
  ownerId: string;
  epoch: string;
  revision: number;
  xp: number;
  /** The latest gains without a bonus key. */
  receipts: Record<string, true>;
  /** The keys of the latest bonuses. */
  bonusKeys: Record<string, true>;
  /** All earlier names in a compact form, because a device whose reply was lost may send a gain again years later. */
  folded?: string;
}

export interface LedgerSnapshot {
  schema: 1;
  ownerId: string;
  epoch: string;
  revision: number;
  confirmedXp: number;
  ackedIds: string[];
}

const SCHEMA = 1;
const BATCH_SIZE = 128;
const MAX_DELTA = 1_000_000;

/** How many of the latest names of each kind are stored in full. Older ones are combined. */
const LATEST_NAMES = 500;
/** Three years with ten games a day. */
const MOST_FOLDED = 20_000;

function refuse(reason: string): never {
  throw new Error(`XP ledger: ${reason}`);
}

/** Whether the value is a valid id of a player, a gain or a bonus. */
export const isIdentifier = (value: unknown): value is string =>
  typeof value === "string" && /^[\w.:@/-]{1,256}$/.test(value) && !RESERVED_NAMES.has(value);

/** The total stays at the largest exact number. If larger totals were refused, no further gain could be saved. */
const add = (a: number, b: number): number => Math.min(a + b, Number.MAX_SAFE_INTEGER);

const isOwned = (value: unknown, ownerId: string): value is UnknownRecord =>
  isStorageRecord(value) && value.schema === SCHEMA && value.ownerId === ownerId;

function readEvent(value: unknown): LedgerEvent {
  if (!isStorageRecord(value)) refuse("invalid event");
  const { id, delta, bonusKey } = value;
  if (!isIdentifier(id) || !isCount(delta) || delta > MAX_DELTA) refuse("invalid event");
  if (bonusKey === undefined || bonusKey === null || bonusKey === "") return { id, delta };
  return isIdentifier(bonusKey) ? { id, delta, bonusKey } : refuse("invalid bonus key");
}

function readEvents(value: unknown, limit: number): LedgerEvent[] {
  if (!Array.isArray(value) || value.length > limit) refuse("invalid event batch");
  const events = value.map(readEvent);
  if (new Set(events.map(({ id }) => id)).size < events.length) refuse("duplicate event in batch");
  return events;
}

// ------------------------------------------------------------------ the device

function ownerOf(record: UnknownRecord): string {
  const id = isStorageRecord(record.profile) ? record.profile.playerId : undefined;
  return isIdentifier(id) ? id : refuse("missing account");
}

const holdsLedger = ({ stats }: UnknownRecord) =>
  isStorageRecord(stats) && stats.xpLedger !== undefined && stats.xpLedger !== null;

/** A damaged ledger or one of another player is refused, not repaired, because a repair would lose gains without a message. */
function readClient(value: unknown, ownerId: string): ClientLedger {
  if (!isOwned(value, ownerId)) refuse("invalid client owner");
  const { baseXp, confirmedXp, epoch, revision, pending } = value;
  if (!isCount(baseXp) || !isCount(confirmedXp) || !isCount(revision)) refuse("invalid client checkpoint");
  if (epoch !== "" && !isIdentifier(epoch)) refuse("invalid client epoch");
  const events = readEvents(pending, Number.POSITIVE_INFINITY);
  return { schema: SCHEMA, ownerId, baseXp, confirmedXp, epoch, revision, pending: events };
}

function ensureClient(record: UnknownRecord): ClientLedger {
  const ownerId = ownerOf(record);
  const stats = sectionOf(record, "stats");
  const total = collectionCounter(stats.xp);
  const ledger: ClientLedger = holdsLedger(record)
    ? readClient(stats.xpLedger, ownerId)
    : { schema: SCHEMA, ownerId, baseXp: total, confirmedXp: total, epoch: "", revision: 0, pending: [] };
  stats.xpLedger = ledger;
  return ledger;
}

/**
 * Creates a new ledger from one that cannot be read. Its valid gains are kept, and the account counts them once. The rest of
 * the total becomes a balance: the account is raised to it, but never adds it. Returns undefined for a ledger of another player
 * or version.
 */
export function restartLedger(value: unknown, ownerId: string, total: number): ClientLedger | undefined {
  if (!isOwned(value, ownerId)) return;
  const events = new Map<string, LedgerEvent>();
  for (const part of listOf(value.pending)) {
    try {
      const event = readEvent(part);
      events.set(event.id, event);
    } catch {
      // A damaged gain stays part of the balance.
    }
  }
  const pending = [...events.values()];
  const balance = Math.max(collectionCounter(total) - totalOf(0, pending), 0);
  return { schema: SCHEMA, ownerId, baseXp: balance, confirmedXp: balance, epoch: "", revision: 0, pending };
}

/** The same ledger as if the server had never replied. */
export const asUnanswered = (ledger: unknown) => ({ ...recordOf(ledger), epoch: "", revision: 0 });

const totalOf = (confirmed: number, pending: readonly LedgerEvent[]) =>
  pending.reduce((sum, { delta }) => add(sum, delta), confirmed);

function credit(record: UnknownRecord, amount: number, options: { id?: string; bonusKey?: string } = {}): number {
  const ledger = ensureClient(record);
  const event = readEvent({ id: options.id ?? newId(), delta: amount, bonusKey: options.bonusKey });
  const known = ledger.pending.some(
    ({ id, bonusKey }) => id === event.id || (bonusKey !== undefined && bonusKey === event.bonusKey),
  );
  if (known) return 0;
  const total = add(totalOf(ledger.confirmedXp, ledger.pending), event.delta);
  ledger.pending.push(event);
  sectionOf(record, "stats").xp = total;
  return event.delta;
}

function payload(record: UnknownRecord): LedgerPayload {
  const { ownerId, confirmedXp, epoch, pending } = ensureClient(record);
  const events = pending.slice(0, BATCH_SIZE).map((event) => ({ ...event }));
  return { schema: SCHEMA, ownerId, baseXp: confirmedXp, epoch, events };
}

function mergeClient(record: UnknownRecord, answer: unknown): boolean {
  let snapshot: LedgerSnapshot;
  try {
    snapshot = readSnapshot(answer, ownerOf(record));
  } catch {
    return false;
  }
  const known = holdsLedger(record);
  const ledger = ensureClient(record);
  const { epoch, revision, confirmedXp } = snapshot;
  if (ledger.epoch !== "" && (ledger.epoch !== epoch || revision < ledger.revision)) return false;
  // The total from before the ledger must reach the server first. It does not count as confirmed until then.
  if (ledger.epoch === "" && ledger.confirmedXp > confirmedXp) return false;

  const acknowledged = new Set(snapshot.ackedIds);
  const pending = ledger.pending.filter(({ id }) => !acknowledged.has(id));
  const total = totalOf(confirmedXp, pending);
  const baseXp = known ? ledger.baseXp : confirmedXp;
  const stats = sectionOf(record, "stats");
  stats.xpLedger = { ...ledger, baseXp, confirmedXp, epoch, revision, pending } satisfies ClientLedger;
  stats.xp = total;
  return true;
}

// ------------------------------------------------------------------ the room server

function readNames(value: unknown): Record<string, true> {
  if (!isStorageRecord(value)) refuse("invalid persisted receipts");
  const names: Record<string, true> = {};
  for (const [name, mark] of Object.entries(value)) {
    if (!isIdentifier(name) || mark !== true) refuse("invalid persisted receipts");
    names[name] = true;
  }
  return names;
}

function readServer(value: unknown, ownerId: string): ServerLedger {
  if (!isOwned(value, ownerId)) refuse("invalid server ledger owner");
  const { epoch, revision, xp } = value;
  if (!isIdentifier(epoch) || !isCount(revision) || !isCount(xp)) refuse("invalid persisted checkpoint");
  const [receipts, bonusKeys] = [readNames(value.receipts), readNames(value.bonusKeys)];
  const { folded = "" } = value;
  if (typeof folded !== "string") refuse("invalid persisted receipts");
  return foldOldNames({ schema: SCHEMA, ownerId, epoch, revision, xp, receipts, bonusKeys, folded });
}

/** Each game leaves a name. In full length, they would fill the account within a year. */
function foldOldNames(ledger: ServerLedger): ServerLedger {
  const { receipts, bonusKeys, folded = "" } = ledger;
  const lists = [receipts, bonusKeys].map(Object.keys);
  const old = lists.flatMap((names) => names.slice(0, -LATEST_NAMES));
  if (!old.length) return ledger;
  const [latest, latestKeys] = lists.map((names) =>
    Object.fromEntries(names.slice(-LATEST_NAMES).map((name) => [name, true as const])),
  );
  return { ...ledger, receipts: latest!, bonusKeys: latestKeys!, folded: foldNames(folded, old, MOST_FOLDED) };
}

/** Whether a gain was counted before. A bonus counts once, whatever the id of the gain. */
function hasCounted({ receipts, bonusKeys, folded = "" }: ServerLedger, { id, bonusKey }: LedgerEvent): boolean {
  const [names, name] = bonusKey === undefined ? [receipts, id] : [bonusKeys, bonusKey];
  return Object.hasOwn(names, name) || Object.hasOwn(receipts, id) || isFolded(folded, name);
}

function readPayload(value: unknown, ownerId: string): LedgerPayload {
  if (!isOwned(value, ownerId)) refuse("invalid payload owner");
  const { baseXp, epoch, events } = value;
  if (!isCount(baseXp) || (epoch !== "" && !isIdentifier(epoch))) refuse("invalid migration checkpoint");
  return { schema: SCHEMA, ownerId, baseXp, epoch, events: readEvents(events, BATCH_SIZE) };
}

function readSnapshot(value: unknown, ownerId: unknown): LedgerSnapshot {
  if (!isIdentifier(ownerId) || !isOwned(value, ownerId)) refuse("invalid server owner");
  const { epoch, revision, confirmedXp, ackedIds } = value;
  if (!isIdentifier(epoch) || !isCount(revision) || !isCount(confirmedXp)) refuse("invalid server checkpoint");
  if (!Array.isArray(ackedIds) || ackedIds.length > BATCH_SIZE || !ackedIds.every(isIdentifier))
    refuse("invalid acknowledgements");
  return { schema: SCHEMA, ownerId, epoch, revision, confirmedXp, ackedIds: [...ackedIds] };
}

function snapshotServer(ledger: unknown, ackedIds: readonly string[] = []): LedgerSnapshot {
  if (!isStorageRecord(ledger)) refuse("missing server ledger");
  return readSnapshot({ ...ledger, confirmedXp: ledger.xp, ackedIds }, ledger.ownerId);
}

/** The ledgers created here, which need no further check. */
const sound = new WeakSet<object>();
const isSound = (value: unknown): value is ServerLedger => sound.has(value as object);

const newServer = (ownerId: string, xp: number): ServerLedger => {
  const epoch = newId("epoch");
  return { schema: SCHEMA, ownerId, epoch, revision: 0, xp, receipts: {}, bonusKeys: {} };
};

function acceptServer(
  previous: unknown,
  upload: unknown,
  options: { ownerId: string; legacyXp?: unknown },
): { ledger: ServerLedger; snapshot: LedgerSnapshot } {
  const { ownerId } = options;
  const legacyXp = collectionCounter(options.legacyXp);
  const { baseXp, epoch, events } = readPayload(upload, ownerId);
  const isNew = previous === undefined || previous === null;
  const isKnown = isSound(previous) && previous.ownerId === ownerId;
  let ledger = isNew ? newServer(ownerId, legacyXp) : isKnown ? previous : readServer(previous, ownerId);
  if (epoch !== "" && epoch !== ledger.epoch) refuse("server epoch changed");

  // Totals from before the ledger raise the balance to their value. Adding them would count the same games again.
  const floor = Math.max(ledger.xp, legacyXp, epoch === "" ? baseXp : 0);
  const unknown = events.filter((event) => !hasCounted(ledger, event));
  if (isNew || floor > ledger.xp || unknown.length) ledger = addEvents({ ...ledger, xp: floor }, unknown);
  sound.add(ledger);
  const { revision, xp: confirmedXp } = ledger;
  const ackedIds = events.map(({ id }) => id);
  return { ledger, snapshot: { schema: SCHEMA, ownerId, epoch: ledger.epoch, revision, confirmedXp, ackedIds } };
}

/** Returns a new ledger, so that the account keeps the old one if the request is refused later. */
function addEvents(ledger: ServerLedger, events: readonly LedgerEvent[]): ServerLedger {
  const receipts = { ...ledger.receipts };
  const bonusKeys = { ...ledger.bonusKeys };
  let { xp } = ledger;
  for (const { id, delta, bonusKey } of events) {
    if (bonusKey === undefined || !Object.hasOwn(bonusKeys, bonusKey)) xp = add(xp, delta);
    if (bonusKey === undefined) receipts[id] = true;
    else bonusKeys[bonusKey] = true;
  }
  return foldOldNames({ ...ledger, revision: add(ledger.revision, 1), xp, receipts, bonusKeys });
}

// ------------------------------------------------------------------ both

let sequence = 0;

/** Creates the id of a gain. The id is not secret, so a weaker random source is acceptable. */
function newId(prefix = "xp"): string {
  const source: Partial<typeof globalThis.crypto> | undefined = globalThis.crypto;
  // `randomUUID` is missing on plain HTTP, for example in a classroom.
  if (source?.randomUUID) return `${prefix}:${source.randomUUID()}`;
  if (source?.getRandomValues) {
    const bytes = source.getRandomValues(new Uint8Array(16));
    return `${prefix}:${[...bytes].map((byte) => byte.toString(16).padStart(2, "0")).join("")}`;
  }
  sequence += 1;
  const fragment = () => Math.random().toString(36).slice(2) || "0";
  return [prefix, Date.now().toString(36), sequence.toString(36), fragment(), fragment()].join(":");
}

export const ExperienceLedger = Object.freeze({
  SCHEMA,
  BATCH_SIZE,
  MAX_DELTA,
  newId,
  ensureClient,
  credit,
  hasEvent: (record: UnknownRecord, id: string) => ensureClient(record).pending.some((event) => event.id === id),
  getTotal(record: UnknownRecord): number {
    const { confirmedXp, pending } = ensureClient(record);
    return totalOf(confirmedXp, pending);
  },
  pendingCount: (record: UnknownRecord) => ensureClient(record).pending.length,
  payload,
  exportClient: (record: UnknownRecord): ClientLedger => structuredClone(ensureClient(record)),
  mergeClient,
  acceptServer,
  snapshotServer,
  levelForXp: (total: unknown): number => placeOnScale(collectionCounter(total)).level,
});
