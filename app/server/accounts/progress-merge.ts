// Merges progress that several devices have made separately. Progress never decreases, whatever a device sends, and damaged
// values do not stop a synchronisation. `existing` is the value of the account, `incoming` that of the device. The page merges
// the answer by different rules, on purpose.
import type { CollectionProgress } from "../../core/record/collection-progress.ts";
import {
  isNumber,
  isStorageRecord,
  mergeStreakFreezeClaims,
  recordOf,
  textOf,
  type UnknownRecord,
} from "../../core/record/record-shapes.ts";
import { sanitizeNumber } from "../request/sanitize.ts";
import { ALLOWED_LEVELS } from "../rooms/room-rules.ts";

const LIST_LIMIT = 200;

export function listsOf(...sources: unknown[]): unknown[] {
  const all: unknown[] = [];
  for (const source of sources) if (Array.isArray(source)) for (const item of source) all.push(item);
  return all;
}

export const accountIds = (...sources: unknown[]): string[] => distinctTexts(sources).slice(-LIST_LIMIT);

export const distinctTexts = (sources: unknown[]): string[] => [
  ...new Set(listsOf(...sources).filter((item): item is string => typeof item === "string" && item.length <= 200)),
];

/** Compares ISO dates. */
const byText = (a: string, b: string): number => (a < b ? -1 : a > b ? 1 : 0);

/** Deep equality of JSON values, independent of the order of keys. */
export function isSame(a: unknown, b: unknown): boolean {
  if (a === b || typeof a !== "object" || typeof b !== "object" || !a || !b) return a === b;
  if (Array.isArray(a) || Array.isArray(b)) {
    if (!Array.isArray(a) || !Array.isArray(b) || a.length !== b.length) return false;
    for (let i = 0; i < a.length; i++) if (!isSame(a[i], b[i])) return false;
    return true;
  }
  let fields = 0;
  for (const key in a) {
    fields++;
    if (!isSame((a as UnknownRecord)[key], (b as UnknownRecord)[key])) return false;
  }
  for (const _ in b) fields--;
  return fields === 0;
}

/**
 * Removes duplicates and keeps the first one of each. `markOf` should differ for most items: only items with the same mark are
 * compared, and only those that are still different are converted to text.
 */
function distinctValues<Item>(items: Item[], markOf: (item: Item) => unknown): Item[] {
  const firstOf = new Map<unknown, Item>();
  let others: Set<string> | undefined;
  return items.filter((item) => {
    const mark = markOf(item);
    if (!firstOf.has(mark)) return firstOf.set(mark, item);
    if (isSame(firstOf.get(mark), item)) return false;
    const text = JSON.stringify(item);
    others ??= new Set();
    return !others.has(text) && others.add(text);
  });
}

const markOfValue = (item: unknown) => (typeof item === "object" ? JSON.stringify(item) : item);

/** Several times the number of stages, tutorials or records. Devices may send any name, and names are never deleted. */
export const MAX_NAMES = 5000;

/** The number of names that may still be added, at any depth. */
interface Room {
  left: number;
}

const roomIn = (existing: unknown): Room => ({ left: MAX_NAMES - namesIn(existing) });

export function namesIn(value: unknown): number {
  if (typeof value !== "object" || value === null) return 0;
  let names = 0;
  for (const key in value) names += Number(!Array.isArray(value)) + namesIn((value as UnknownRecord)[key]);
  return names;
}

function takes(room: Room, names: number): boolean {
  if (names > room.left) return false;
  room.left -= names;
  return true;
}

export function mergeAccountProgress(existing: unknown, incoming: unknown, room = roomIn(existing)): UnknownRecord {
  // A map, because keys are arbitrary and an object already has members such as "toString".
  const merged = new Map(Object.entries(recordOf(existing)));
  const sent = recordOf(incoming);
  for (const key in sent)
    if (merged.has(key) || takes(room, 1)) merged.set(key, mergeProgressValue(merged.get(key), sent[key], room));
  return Object.fromEntries(merged);
}

function mergeProgressValue(prior: unknown, value: unknown, room: Room): unknown {
  if (typeof value === "number") return Math.max(sanitizeNumber(prior), sanitizeNumber(value));
  if (typeof value === "boolean") return Boolean(prior) || value;
  if (Array.isArray(value)) {
    const items = value.filter((item) => takes(room, namesIn(item)));
    return distinctValues(listsOf(prior, items), markOfValue).slice(-LIST_LIMIT);
  }
  // In JSON, an invalid number becomes null. It must not erase progress.
  if (value === null) return prior ?? null;
  return typeof value === "object" ? mergeAccountProgress(prior, value, room) : value;
}

export function mergeAccountCollectionProgress(existing?: unknown, incoming?: unknown): CollectionProgress {
  const totals = { speedster: 0, mirror: 0, boss: 0, endurance: 0, cycles: 0 };
  const levels = new Set<string>();
  for (const side of [existing, incoming].map(recordOf)) {
    if (side.schema !== 1) continue;
    const sideTotals = recordOf(side.totals);
    for (const name of Object.keys(totals) as (keyof typeof totals)[]) {
      const total = sideTotals[name];
      if (isNumber(total) && Number.isInteger(total)) totals[name] = Math.max(totals[name], total);
    }
    for (const level of listsOf(side.levels)) if (ALLOWED_LEVELS.includes(level as string)) levels.add(level as string);
  }
  totals.cycles = Math.max(totals.cycles, levels.size);
  return { schema: 1, totals, levels: [...levels].sort() };
}

export const mergeAccountFreezeClaims = mergeStreakFreezeClaims;

export function mergeAccountRecords(existing: unknown, incoming: unknown): UnknownRecord {
  const merged = new Map(Object.entries(recordOf(existing)));
  for (const [key, record] of Object.entries(recordOf(incoming))) {
    if (!isStorageRecord(record)) continue;
    const prior = merged.get(key);
    const isKnown = isStorageRecord(prior);
    if (isKnown ? isBetter(record, prior) : merged.size < MAX_NAMES) merged.set(key, record);
  }
  return Object.fromEntries(merged);
}

function isBetter(record: UnknownRecord, prior: UnknownRecord): boolean {
  const lead = sanitizeNumber(record.score) - sanitizeNumber(prior.score);
  return lead > 0 || (lead === 0 && textOf(record.date) > textOf(prior.date));
}

/** Games have no id, so games that differ in any field count as different. */
export const mergeAccountHistory = (existing: unknown, incoming: unknown): UnknownRecord[] =>
  distinctValues(listsOf(existing, incoming).filter(isStorageRecord), ({ date }) => date)
    .sort((a, b) => byText(textOf(a.date), textOf(b.date)))
    .slice(-LIST_LIMIT);
