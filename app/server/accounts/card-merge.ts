// Joins two card collections. Cards leave a collection when they are sent to a friend, so the larger count alone would
// bring them back: the receipts tell which side has not heard of it yet.
import { isStorageRecord } from "../../core/record/record-shapes.ts";
import { isStillToCome } from "../period-keys.ts";
import { sanitizeNumber } from "../request/sanitize.ts";
import { accountObject, byText, listsOf, textOf } from "./progress-merge.ts";

interface CardCollection {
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

const isNumberedCard = (id: string) => /^\d{2,3}$/.test(id) && Number(id) >= 1 && Number(id) <= 380;
const isCard = (id: string) => id === "s01" || isNumberedCard(id);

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

type Side = ReturnType<typeof readSide>;

/** Without those that another device has sent away. */
function copiesOf(id: string, { collection, codes }: Side, sentTransfers: readonly CardReceipt[]): number {
  const count = collection[id];
  let copies = Number.isSafeInteger(count) ? Math.min(count as number, MAX_COPIES) : 0;
  for (const { cardId, code } of sentTransfers) if (cardId === id && !codes.has(code)) copies--;
  return copies;
}

/** One of a day still to come would make today's begin anew after every synchronisation. */
const reachedQuota = (quota: unknown, now: number): unknown =>
  isStillToCome(textOf(accountObject(quota).date), now) ? null : quota;

function mergeQuota(existing: unknown, incoming: unknown): unknown {
  if (!isStorageRecord(existing) || !isStorageRecord(incoming))
    return [incoming, existing].find(isStorageRecord) ?? null;
  const [before, after] = [textOf(existing.date), textOf(incoming.date)];
  if (before !== after) return before > after ? existing : incoming;
  return { date: after, count: Math.max(sanitizeNumber(existing.count), sanitizeNumber(incoming.count)) };
}

/** `now`: also the date of a card that neither side has dated. */
export function mergeCardsCollections(existing: unknown, incoming: unknown, now = Date.now()): CardCollection | null {
  if ((existing ?? incoming ?? null) === null) return null;
  const [stored, sent] = [readSide(existing), readSide(incoming)];
  const receipts = new Map([...stored.receipts, ...sent.receipts].map((receipt) => [receipt.code, receipt]));
  const sentTransfers = [...receipts.values()].sort((a, b) => byText(a.sentAt, b.sentAt)).slice(-MAX_RECEIPTS);

  const merged: CardCollection = {
    collection: {},
    acquiredAt: {},
    usedCodes: [...new Set([...stored.usedCodes, ...sent.usedCodes])]
      .filter((code) => EXCHANGE_CODE.test(code))
      .slice(-MAX_USED_CODES),
    sentTransfers,
    dailyQuota: mergeQuota(reachedQuota(stored.dailyQuota, now), reachedQuota(sent.dailyQuota, now)),
  };
  for (const id in { ...stored.collection, ...sent.collection }) {
    if (!isCard(id)) continue;
    const copies = Math.max(copiesOf(id, stored, sentTransfers), copiesOf(id, sent, sentTransfers));
    if (copies <= 0) continue;
    merged.collection[id] = copies;
    const [before, after] = [textOf(stored.acquiredAt[id]), textOf(sent.acquiredAt[id])];
    const isAfterEarlier = after && (!before || after < before);
    merged.acquiredAt[id] = (isAfterEarlier ? after : before) || new Date(now).toISOString();
  }
  return merged;
}
