/*
 * Works out from a counter's record which order is next, what it lacks and what one player can see
 * of it. `view` checks the record first, then combines `currentOrder`, `missingFor` and the
 * remaining demand without changing the record. Deposits and deliveries use the same two
 * functions, so the display and the rules agree on the next order.
 */
import { isCount } from "../../../core/record/record-shapes.ts";
import { amountOf, isPlayerId } from "../player-ids.ts";
import { type Counts, entryOf, mapOf, partOf } from "../values.ts";
import {
  campaignOrders,
  counterTiers,
  type MarketOrder,
  type MarketTier,
  monuments,
  orderAt,
  remainingDemand,
} from "./market-orders.ts";
import { isCampaignComplete, recipeIds, type SchoolMarket, valid } from "./market-record.ts";

type NextTier = MarketTier & { available: boolean };

/** The counter as the service shows it to a member. */
export interface MarketView extends SchoolMarket {
  /**
   * 0 for a record in format 1, which lacks this field.
   */
  repeatCompleted: number;
  campaignComplete: boolean;
  /** Number of orders in the campaign. */
  totalOrders: number;
  /**
   * True only when no order is left at all, unlike `campaignComplete`, after which renewable
   * orders follow.
   */
  complete: boolean;
  nextOrder: (MarketOrder & { ready: boolean; missing: Counts }) | null;
  remainingDemand: Counts;
  /**
   * The demand less the stock: after the campaign, 5 things in the reserve leave room for 15.
   */
  depositCapacity: Counts;
  /**
   * Earned tokens less spent ones; 0 without a valid player id.
   */
  personalCredits: number;
  personalEarnedCredits: number;
  upgrades: { counter: NextTier | null; monument: NextTier | null };
}

/** Null after the last possible order, or for an invalid record. */
export function currentOrder(market: unknown): MarketOrder | null {
  const completed = partOf(market, "completed");
  const repeated = partOf(market, "repeatCompleted") ?? 0;
  const campaign = campaignOrders().length;
  // A missing `repeatCompleted` has become 0 above, so format 1 passes this check.
  if (!isCount(completed, campaign) || !isCount(repeated)) return null;
  // Renewable orders continue the numbering of the campaign: 12 + 8 delivered orders give index
  // 20, the ninth renewable order.
  return orderAt(completed < campaign ? completed : campaign + repeated);
}

/** Missing quantities by recipe. */
export const missingFor = ({ requirements }: MarketOrder, { stock }: SchoolMarket): Counts =>
  mapOf(Object.keys(requirements), (id) => Math.max(entryOf(requirements, id) - entryOf(stock, id), 0));

export function view(market: unknown, playerId: unknown): MarketView | null {
  if (!valid(market)) return null;
  const { completed, reputation, treasury, stock, credits, spent, level, monumentLevel } = market;
  const order = currentOrder(market);
  const missing = order && missingFor(order, market);
  const demand = remainingDemand(completed);
  const earned = isPlayerId(playerId) ? amountOf(credits, playerId) : 0;
  // The same two conditions as in `upgrade`; null once the last stage is bought.
  const next = (tier: MarketTier | undefined): NextTier | null =>
    tier ? { ...tier, available: reputation >= tier.minReputation && treasury >= tier.cost } : null;
  return {
    ...structuredClone(market),
    repeatCompleted: market.repeatCompleted ?? 0,
    campaignComplete: isCampaignComplete(market),
    totalOrders: campaignOrders().length,
    complete: !order,
    nextOrder: order && {
      ...order,
      ready: reputation >= order.minReputation && Object.values(missing!).every((count) => count === 0),
      missing: missing!,
    },
    remainingDemand: demand,
    depositCapacity: mapOf(recipeIds(), (id) => (order ? entryOf(demand, id) - entryOf(stock, id) : 0)),
    personalCredits: isPlayerId(playerId) ? earned - amountOf(spent, playerId) : 0,
    personalEarnedCredits: earned,
    upgrades: { counter: next(counterTiers()[level]), monument: next(monuments()[monumentLevel]) },
  };
}
