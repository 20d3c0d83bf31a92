// The record of a school's counter holds its earnings and the delivered orders from which they follow. `valid` compares
// both and so rejects damaged or forged records.
import { isCount, isStorageRecord, type UnknownRecord } from "../../../core/record/record-shapes.ts";
import { add, amountOf, isContributor, MAX_IDENTITIES } from "../player-ids.ts";
import { type Counts, entryOf, hasExactly, idsOf, isMapOf, mapOf, sum } from "../values.ts";
import { baseRecipes } from "../workshop/workshop-content.ts";
import {
  campaignOrders,
  counterTiers,
  itemsOf,
  MAX_REPEAT_ORDERS,
  monuments,
  orderAt,
  prefixTotals,
  remainingDemand,
} from "./market-orders.ts";

export interface MarketSale {
  orderId: string;
  totalItems: number;
  treasury: number;
  reputation: number;
  /** Tokens paid for this sale, by player. */
  credits: Counts;
}

export interface SchoolMarket {
  /** Format 2 has renewable orders, spent tokens and an archive. */
  format: 1 | 2;
  /** Things in the reserve, by base recipe. */
  stock: Counts;
  /** The owners of the things in the reserve: quantities by recipe and player. */
  contributors: Record<string, Counts>;
  completed: number;
  reputation: number;
  treasury: number;
  level: number;
  monumentLevel: number;
  /** All tokens ever earned, by player. */
  credits: Counts;
  /** The last sales, oldest first. */
  sales: MarketSale[];
  repeatCompleted?: number;
  spent?: Counts;
  /** Totals of the sales that are no longer in `sales`. */
  archive?: { orders: number; credits: Counts };
}

type RenewableMarket = Required<SchoolMarket>;

export const FORMAT = 1;
export const RENEWABLE_FORMAT = 2;
export const HISTORY_LIMIT = 24;
const MAX_COUNT = 1_000_000_000;

const FIELDS = [
  ...["format", "stock", "contributors", "completed", "reputation", "treasury", "level", "monumentLevel"],
  ...["credits", "sales"],
];
const RENEWABLE_FIELDS = [...FIELDS, "repeatCompleted", "spent", "archive"];

export const recipeIds = () => idsOf(baseRecipes());

export const create = (): SchoolMarket => ({
  format: FORMAT,
  stock: mapOf(recipeIds(), () => 0),
  contributors: mapOf(recipeIds(), () => ({})),
  completed: 0,
  reputation: 0,
  treasury: 0,
  level: 0,
  monumentLevel: 0,
  credits: {},
  sales: [],
});

export const isCampaignComplete = ({ completed }: SchoolMarket): boolean => completed === campaignOrders().length;

/** All players with tokens or with things in the reserve. */
export const identities = ({ credits, contributors }: SchoolMarket): Set<string> =>
  new Set([credits, ...Object.values(contributors)].flatMap(Object.keys));

const isAmounts = (value: unknown): value is Counts =>
  isStorageRecord(value) &&
  Object.keys(value).length <= MAX_IDENTITIES &&
  Object.entries(value).every(([id, amount]) => isContributor(id) && amount !== 0 && isCount(amount, MAX_COUNT));

function isWellFormed(value: unknown): value is SchoolMarket {
  if (!isStorageRecord(value)) return false;
  const isRenewable = value.format === RENEWABLE_FORMAT;
  if (!hasExactly(value, isRenewable ? RENEWABLE_FIELDS : FIELDS) || (!isRenewable && value.format !== FORMAT))
    return false;
  const { repeatCompleted, spent, archive } = value;
  const isLater =
    isCount(repeatCompleted, value.completed === campaignOrders().length ? MAX_REPEAT_ORDERS : 0) &&
    isAmounts(spent) &&
    hasExactly(archive, ["orders", "credits"]) &&
    isCount(archive.orders) &&
    isAmounts(archive.credits);
  return (
    isCount(value.completed, campaignOrders().length) &&
    [value.reputation, value.treasury].every((amount) => isCount(amount, MAX_COUNT)) &&
    isCount(value.level, counterTiers().length) &&
    isCount(value.monumentLevel, monuments().length) &&
    isMapOf(value.stock, recipeIds(), (count) => isCount(count, MAX_COUNT)) &&
    isMapOf(value.contributors, recipeIds(), isAmounts) &&
    isAmounts(value.credits) &&
    Array.isArray(value.sales) &&
    (!isRenewable || isLater)
  );
}

/** Whether the sale has the rewards of order number `n`, and its tokens belong to whole things. */
function isSaleOf(sale: unknown, n: number): sale is MarketSale {
  const order = orderAt(n);
  if (!order || !hasExactly(sale, ["orderId", "totalItems", "treasury", "reputation", "credits"])) return false;
  const { credits } = sale as UnknownRecord;
  return (
    sale.orderId === order.id &&
    sale.totalItems === itemsOf(order) &&
    sale.treasury === order.treasuryReward &&
    sale.reputation === order.reputationReward &&
    isAmounts(credits) &&
    Object.values(credits).every((amount) => amount % order.creditsPerItem === 0) &&
    sum(Object.values(credits)) === itemsOf(order) * order.creditsPerItem
  );
}

function areSalesRight({ completed, sales, credits, repeatCompleted = 0, archive }: SchoolMarket): boolean {
  const delivered = completed + repeatCompleted;
  const archived = archive ? Math.max(0, delivered - HISTORY_LIMIT) : 0;
  if (sales.length !== delivered - archived || !sales.every((sale, i) => isSaleOf(sale, archived + i))) return false;
  if (archive && archive.orders !== archived) return false;
  const early = archive?.credits ?? {};
  if (sum(Object.values(early)) !== prefixTotals(archived).credits) return false;
  const earned = { ...early };
  for (const sale of sales) for (const [id, amount] of Object.entries(sale.credits)) add(earned, id, amount);
  return (
    isMapOf(credits, Object.keys(earned), () => true) && Object.keys(earned).every((id) => credits[id] === earned[id])
  );
}

function isReserveRight(market: SchoolMarket): boolean {
  const { stock, contributors, completed, format } = market;
  // Format 1 has no orders after the campaign, so its reserve must then be empty.
  const most = format === FORMAT && isCampaignComplete(market) ? {} : remainingDemand(completed);
  return Object.entries(stock).every(
    ([id, count]) => count <= (most[id] ?? 0) && count === sum(Object.values(entryOf(contributors, id))),
  );
}

function isTreasuryRight({ completed, repeatCompleted = 0, reputation, treasury, level, monumentLevel }: SchoolMarket) {
  const earned = prefixTotals(completed + repeatCompleted);
  const bought = [...counterTiers().slice(0, level), ...monuments().slice(0, monumentLevel)];
  return (
    reputation === earned.reputation &&
    treasury === earned.treasury - sum(bought.map(({ cost }) => cost)) &&
    bought.every(({ minReputation }) => reputation >= minReputation)
  );
}

export const valid = (value: unknown): value is SchoolMarket =>
  isWellFormed(value) &&
  isReserveRight(value) &&
  identities(value).size <= MAX_IDENTITIES &&
  areSalesRight(value) &&
  isTreasuryRight(value) &&
  Object.entries(value.spent ?? {}).every(([id, amount]) => amount <= amountOf(value.credits, id));

/** A copy in format 2, which can hold renewable orders. */
export const toRenewable = (market: SchoolMarket): RenewableMarket => ({
  repeatCompleted: 0,
  spent: {},
  archive: { orders: 0, credits: {} },
  ...structuredClone(market),
  format: RENEWABLE_FORMAT,
});

export const normalize = (value: unknown): RenewableMarket | null => (valid(value) ? toRenewable(value) : null);
