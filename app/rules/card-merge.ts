// Merges the card collections of two devices, on the page and in the account. Cards leave a collection when they are given to a
// friend, so taking the higher count would bring them back. The receipts tell which cards one side has given away and the other
// side still counts.
import { isText, listOf, recordOf, type UnknownRecord } from "../core/record/record-shapes.ts";

/** The receipt of a copy that was given away. */
export interface SentCard {
  cardId: string;
  code: string;
  sentAt: string;
}

/** Chest cards of one UTC day. */
interface CardQuota {
  date: string;
  count: number;
}

interface MergedCards {
  /** Copies by card id. */
  collection: Record<string, number>;
  /** The time of the first copy of each card, when either side knows it. */
  acquiredAt: Record<string, string>;
  /** Exchange codes already redeemed, oldest first. */
  usedCodes: string[];
  sentTransfers: SentCard[];
  dailyQuota: CardQuota | null;
}

const MAX_COPIES = 999;
const MAX_RECEIPTS = 100;
export const USED_CODES_KEPT = 200;

/** The card's number and four letters. */
const CODE = /^(\d{2,3})[A-Z]{4}$/;
const isNumbered = (id: string) => /^\d{2,3}$/.test(id) && Number(id) >= 1 && Number(id) <= 380;
const isCard = (id: string) => id === "s01" || isNumbered(id);

function readReceipt(value: unknown): SentCard[] {
  const { cardId, code, sentAt } = recordOf(value);
  if (!isText(cardId) || !isText(code) || !isText(sentAt)) return [];
  return isNumbered(cardId) && CODE.exec(code)?.[1] === cardId ? [{ cardId, code, sentAt: sentAt.slice(0, 40) }] : [];
}

function readQuota(value: unknown): CardQuota[] {
  const { date, count } = recordOf(value);
  return isText(date) && Number.isFinite(count) ? [{ date, count: Math.max(count as number, 0) }] : [];
}

function readSide(value: unknown) {
  const side = recordOf(value);
  const receipts = listOf(side.sentTransfers).flatMap(readReceipt);
  return {
    collection: recordOf(side.collection),
    acquiredAt: recordOf(side.acquiredAt),
    usedCodes: listOf(side.usedCodes).filter((code): code is string => isText(code) && CODE.test(code)),
    quota: readQuota(side.dailyQuota),
    receipts,
    ownCodes: new Set(receipts.map(({ code }) => code)),
  };
}

type Side = ReturnType<typeof readSide>;

/** The copies of a card without those that the other side has given away. */
function copiesOf(id: string, { collection, ownCodes }: Side, sentTransfers: readonly SentCard[]): number {
  const count = collection[id];
  const copies = Number.isSafeInteger(count) ? Math.min(count as number, MAX_COPIES) : 0;
  return copies - sentTransfers.filter(({ cardId, code }) => cardId === id && !ownCodes.has(code)).length;
}

const byText = (a: string, b: string): number => Number(a > b) - Number(a < b);

/** Null when neither side has ever had cards. */
export function mergeAccountCards(existing: unknown, incoming: unknown): MergedCards | null {
  if ((existing ?? incoming ?? null) === null) return null;
  const sides = [readSide(existing), readSide(incoming)];
  const receipts = new Map(sides.flatMap((side) => side.receipts).map((receipt) => [receipt.code, receipt]));
  const sentTransfers = [...receipts.values()].sort((a, b) => byText(a.sentAt, b.sentAt)).slice(-MAX_RECEIPTS);
  const [dailyQuota = null] = sides
    .flatMap(({ quota }) => quota)
    .sort((a, b) => byText(b.date, a.date) || b.count - a.count);

  const merged: MergedCards = {
    collection: {},
    acquiredAt: {},
    usedCodes: [...new Set(sides.flatMap(({ usedCodes }) => usedCodes))].slice(-USED_CODES_KEPT),
    sentTransfers,
    dailyQuota,
  };
  const ids: UnknownRecord = Object.assign({}, ...sides.map(({ collection }) => collection));
  for (const id of Object.keys(ids).filter(isCard)) {
    const copies = Math.max(...sides.map((side) => copiesOf(id, side, sentTransfers)));
    if (copies <= 0) continue;
    merged.collection[id] = copies;
    const dates = sides.map(({ acquiredAt }) => acquiredAt[id]).filter((date) => isText(date) && date !== "");
    if (dates.length) merged.acquiredAt[id] = (dates as string[]).sort()[0]!;
  }
  return merged;
}
