// Joins two card collections. Cards leave a collection when they are sent to a friend, so the larger count alone would
// bring them back: the receipts tell which side has not heard of it yet.
import { isStorageRecord } from "../core/record-shapes.ts";
import { accountObject, byText, listsOf, textOf } from "./progress-merge.ts";
import { sanitizeNumber } from "./room-utils.ts";

/**
 * The result of a merge: each id in `collection` has a count from 1 to 999 and a date in
 * `acquiredAt`.
 */
export interface CardCollection {
  collection: Record<string, number>;
  /** ISO times. */
  acquiredAt: Record<string, string>;
  /** Exchange codes already redeemed. */
  usedCodes: string[];
  sentTransfers: CardReceipt[];
  dailyQuota: unknown;
}

interface CardReceipt {
  cardId: string;
  code: string;
  sentAt: string;
}

const MAX_COPIES = 999;
const MAX_RECEIPTS = 100;
const MAX_USED_CODES = 200;

/** The card and four letters. */
const EXCHANGE_CODE = /^(\d{2,3})[A-Z]{4}$/;

/**
 * "05" passes, "5" and "381" do not.
 */
const isNumberedCard = (id: string) => /^\d{2,3}$/.test(id) && Number(id) >= 1 && Number(id) <= 380;
const isCard = (id: string) => id === "s01" || isNumberedCard(id);

/**
 * Returns an empty list for an unusable receipt so that `flatMap` drops it. The digits of the code
 * must be the card: "045ABCD" goes with "045" only.
 */
function readReceipt(value: unknown): CardReceipt[] {
  const { cardId, code, sentAt } = accountObject(value);
  const card = EXCHANGE_CODE.exec(textOf(code))?.[1];
  if (card === undefined || card !== cardId || !isNumberedCard(card) || typeof sentAt !== "string") return [];
  return [{ cardId: card, code: textOf(code), sentAt: sentAt.slice(0, 40) }];
}

function readSide(value: unknown) {
  const side = accountObject(value);
  const receipts = listsOf(side.sentTransfers).flatMap(readReceipt);
  return {
    collection: accountObject(side.collection),
    acquiredAt: accountObject(side.acquiredAt),
    usedCodes: listsOf(side.usedCodes).map(textOf),
    dailyQuota: side.dailyQuota,
    receipts,
    codes: new Set(receipts.map(({ code }) => code)),
  };
}

const copiesIn = (count: unknown) => (Number.isSafeInteger(count) ? Math.min(count as number, MAX_COPIES) : 0);

/**
 * The later day wins as a whole. On the same day the higher count is kept, not the sum, so that
 * merging again adds nothing: 2 and 3 give 3.
 */
function mergeQuota(existing: unknown, incoming: unknown): unknown {
  if (!isStorageRecord(existing) || !isStorageRecord(incoming))
    return [incoming, existing].find(isStorageRecord) ?? null;
  const [before, after] = [textOf(existing.date), textOf(incoming.date)];
  if (before !== after) return before > after ? existing : incoming;
  return { date: after, count: Math.max(sanitizeNumber(existing.count), sanitizeNumber(incoming.count)) };
}

/** `now`: when a card was acquired that neither side has dated. */
export function mergeCardsCollections(existing: unknown, incoming: unknown, now = Date.now()): CardCollection | null {
  if ((existing ?? incoming ?? null) === null) return null;
  const sides = [readSide(existing), readSide(incoming)] as const;
  // Keyed by code, a receipt that both sides hold counts once.
  const receipts = new Map(sides.flatMap((side) => side.receipts).map((receipt) => [receipt.code, receipt]));
  // Oldest first, so the cut drops the oldest.
  const sentTransfers = [...receipts.values()].sort((a, b) => byText(a.sentAt, b.sentAt)).slice(-MAX_RECEIPTS);

  const merged: CardCollection = {
    collection: {},
    acquiredAt: {},
    usedCodes: [...new Set(sides.flatMap(({ usedCodes }) => usedCodes))]
      .filter((code) => EXCHANGE_CODE.test(code))
      .slice(-MAX_USED_CODES),
    sentTransfers,
    dailyQuota: mergeQuota(sides[0].dailyQuota, sides[1].dailyQuota),
  };
  for (const id of new Set(sides.flatMap(({ collection }) => Object.keys(collection)))) {
    if (!isCard(id)) continue;
    // Each side loses the transfers it has no receipt for. If one side has 3 copies and has not
    // heard of a transfer, and the other has 2 and the receipt, both come to 2; the plain maximum
    // would bring the card back.
    const copies = sides.map(
      ({ collection, codes }) =>
        copiesIn(collection[id]) - sentTransfers.filter(({ cardId, code }) => cardId === id && !codes.has(code)).length,
    );
    const most = Math.max(...copies);
    // A card whose last copy was sent away leaves no entry, not even a date.
    if (most <= 0) continue;
    merged.collection[id] = most;
    // The earliest date wins; sorting as text is enough for ISO times.
    const dates = sides.map(({ acquiredAt }) => textOf(acquiredAt[id])).filter(Boolean);
    merged.acquiredAt[id] = dates.sort()[0] ?? new Date(now).toISOString();
  }
  return merged;
}
