// Cards of two devices. A card that one of them has given away must not come back from the other, which has not heard of
// it: the receipts tell.
import { collectionCounter, isStorageRecord, listOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { SentCard } from "../../game/cards/card-state.ts";

/**
 * Applied to each side before given-away cards are deducted, so 1200 stored copies with one
 * foreign receipt become 999 - 1 = 998.
 */
const MAX_COPIES = 999;
const MAX_RECEIPTS = 100;
const MAX_CODES = 200;

/**
 * Ids have at least two digits: "07" passes and "7" does not, while "00" and "381" fail the range.
 */
const isNumbered = (id: string) => /^\d{2,3}$/.test(id) && Number(id) >= 1 && Number(id) <= 380;
const CODE = /^(\d{2,3})[A-Z]{4}$/;

interface Quota {
  date: string;
  count: number;
}

interface Side {
  collection: UnknownRecord;
  acquiredAt: UnknownRecord;
  codes: string[];
  sent: SentCard[];
  quota: Quota[];
}

/**
 * The list holds one receipt or none, so `flatMap` drops malformed entries. The code must start
 * with the card's own id, compared strictly: "12ABCD" fits "12", but neither "13" nor the number
 * 12.
 */
function readSent(value: unknown): SentCard[] {
  if (!isStorageRecord(value)) return [];
  const { cardId, code, sentAt } = value;
  const fits = typeof code === "string" && CODE.exec(code)?.[1] === cardId && isNumbered(String(cardId));
  return fits && typeof sentAt === "string" ? [{ cardId: String(cardId), code, sentAt: sentAt.slice(0, 40) }] : [];
}

function readQuota(value: unknown): Quota[] {
  if (!isStorageRecord(value)) return [];
  const { date, count } = value;
  return typeof date === "string" && Number.isFinite(count) ? [{ date, count: Math.max(Number(count), 0) }] : [];
}

function readSide(value: unknown): Side {
  const side = isStorageRecord(value) ? value : {};
  const section = (name: string) => (isStorageRecord(side[name]) ? side[name] : {});
  return {
    collection: section("collection"),
    acquiredAt: section("acquiredAt"),
    codes: listOf(side["usedCodes"]).filter((code): code is string => typeof code === "string" && CODE.test(code)),
    sent: listOf(side["sentTransfers"]).flatMap(readSent),
    quota: readQuota(side["dailyQuota"]),
  };
}

/** Null when neither side has ever had cards. */
export function mergeAccountCards(existing: unknown, incoming: unknown): UnknownRecord | null {
  if ((existing ?? incoming ?? null) === null) return null;
  const sides = [readSide(existing), readSide(incoming)];
  // Keyed by code, so a receipt known to both sides is counted once.
  const receipts = new Map(sides.flatMap(({ sent }) => sent).map((receipt) => [receipt.code, receipt]));
  const sentTransfers = [...receipts.values()]
    .sort((a, b) => Number(a.sentAt > b.sentAt) - Number(a.sentAt < b.sentAt))
    .slice(-MAX_RECEIPTS);

  /** Without those that the other side has given away. */
  const given = sides.map(({ sent }) => {
    // A side's own receipts are taken as already deducted from its collection. Only foreign ones
    // count: with 3 copies here, and 2 copies plus a receipt there, the sides become 3 - 1 = 2 and
    // 2 - 0 = 2.
    const own = new Set(sent.map(({ code }) => code));
    const counts = new Map<string, number>();
    for (const { cardId, code } of sentTransfers) if (!own.has(code)) counts.set(cardId, (counts.get(cardId) ?? 0) + 1);
    return counts;
  });
  const collection: Record<string, number> = {};
  const acquiredAt: Record<string, string> = {};
  for (const id of new Set(sides.flatMap((side) => Object.keys(side.collection)))) {
    if (id !== "s01" && !isNumbered(id)) continue;
    const copies = sides.map(
      (side, i) => Math.min(collectionCounter(side.collection[id]), MAX_COPIES) - (given[i]!.get(id) ?? 0),
    );
    // The larger count, not the sum, since both sides may list the same copies. A card with
    // nothing left gets neither a count nor a date.
    const most = Math.max(...copies);
    if (most <= 0) continue;
    collection[id] = most;
    // Text order puts the earliest ISO date first.
    const [first] = sides
      .map((side) => side.acquiredAt[id])
      .filter((date): date is string => typeof date === "string" && date !== "")
      .sort();
    if (first) acquiredAt[id] = first;
  }
  // The later day wins, then the higher count on the same day. Null if neither side has a valid
  // quota.
  const [dailyQuota = null] = sides
    .flatMap(({ quota }) => quota)
    .sort((a, b) => b.date.localeCompare(a.date) || b.count - a.count);
  const usedCodes = [...new Set(sides.flatMap(({ codes }) => codes))].slice(-MAX_CODES);
  return { collection, acquiredAt, usedCodes, sentTransfers, dailyQuota };
}
