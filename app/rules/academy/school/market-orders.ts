// The orders at a school's counter: a campaign of twelve, then six renewable orders in turn, whose quantities grow from
// round to round.
import { isCount } from "../../../core/record/record-shapes.ts";
import { frozenOnFirstUse } from "../rule-module.ts";
import { type Counts, entryOf, idsOf, mapOf, sum } from "../values.ts";
import { baseRecipes } from "../workshop/workshop-content.ts";
import { type CampaignOrderRow, campaignOrderRows, type RepeatOrderRow, repeatOrderRows } from "./order-rows.ts";

export interface MarketOrder extends CampaignOrderRow {
  readonly minReputation: number;
  readonly renewable?: true;
  /** Number of the renewable order, from 1. */
  readonly repeatIndex?: number;
  readonly tier?: number;
}

/** A stage of the counter or a monument, which the school buys with its tokens. */
export interface MarketTier {
  readonly name: string;
  readonly cost: number;
  readonly minReputation: number;
}

export const MAX_REPEAT_ORDERS = 1_000_000;
/** Maximum of each thing in the reserve after the campaign. */
export const RESERVE_LIMIT = 20;
const TIERS_OF_ORDERS = 3;

export const campaignOrders = frozenOnFirstUse((): readonly MarketOrder[] => {
  let minReputation = 0;
  return campaignOrderRows().map((row) => {
    const order = { ...row, minReputation };
    minReputation += row.reputationReward;
    return order;
  });
});
export const repeatOrders = frozenOnFirstUse((): readonly RepeatOrderRow[] => repeatOrderRows());

export const counterTiers = frozenOnFirstUse((): readonly MarketTier[] => [
  { name: "Les vitrines des découvertes", cost: 20, minReputation: 1 },
  { name: "La galerie des visiteurs", cost: 45, minReputation: 5 },
  { name: "Le grand comptoir de l’école", cost: 75, minReputation: 12 },
]);
export const monuments = frozenOnFirstUse((): readonly MarketTier[] => [
  { name: "L’horloge monumentale", cost: 60, minReputation: 12 },
  { name: "Le planétarium de la guilde", cost: 90, minReputation: 23 },
]);

/** `n` counts the renewable orders from 0. */
export function repeatOrder(n: unknown): MarketOrder | null {
  if (!isCount(n, MAX_REPEAT_ORDERS - 1)) return null;
  const templates = repeatOrders();
  const template = entryOf(templates, n % templates.length);
  const more = Math.floor(n / templates.length) % TIERS_OF_ORDERS;
  const requirements = Object.fromEntries(
    Object.entries(template.requirements).map(([id, count], place) => [id, place === 0 ? count + more : count]),
  );
  return {
    ...template,
    id: `repeat-${n + 1}-${template.id}`,
    requirements,
    treasuryReward: template.treasuryReward + 4 * more,
    reputationReward: 1,
    creditsPerItem: 6 + 2 * more,
    minReputation: 0,
    renewable: true,
    repeatIndex: n + 1,
    tier: more + 1,
  };
}

/** `n` counts all orders of a school from 0. */
export function orderAt(n: unknown): MarketOrder | null {
  const campaign = campaignOrders();
  if (!isCount(n)) return null;
  const order = campaign[n];
  return order ? structuredClone(order) : repeatOrder(n - campaign.length);
}

export const itemsOf = ({ requirements }: MarketOrder): number => sum(Object.values(requirements));

interface OrderTotals {
  treasury: number;
  reputation: number;
  credits: number;
}

const totalsOf = (orders: readonly MarketOrder[], times = 1): OrderTotals => ({
  treasury: times * sum(orders.map(({ treasuryReward }) => treasuryReward)),
  reputation: times * sum(orders.map(({ reputationReward }) => reputationReward)),
  credits: times * sum(orders.map((order) => itemsOf(order) * order.creditsPerItem)),
});

/** All different renewable orders: after them the same quantities and rewards come again. */
const round = frozenOnFirstUse((): readonly MarketOrder[] =>
  Array.from({ length: repeatOrders().length * TIERS_OF_ORDERS }, (_, n) => repeatOrder(n)!),
);

/** The sum of all rewards of the first `count` orders. */
export function prefixTotals(count: number): OrderTotals {
  const repeated = Math.max(0, count - campaignOrders().length);
  const rounds = Math.floor(repeated / round().length);
  const parts = [
    totalsOf(campaignOrders().slice(0, count)),
    totalsOf(round(), rounds),
    totalsOf(round().slice(0, repeated % round().length)),
  ];
  return {
    treasury: sum(parts.map(({ treasury }) => treasury)),
    reputation: sum(parts.map(({ reputation }) => reputation)),
    credits: sum(parts.map(({ credits }) => credits)),
  };
}

/** Maximum of each thing in the reserve: the needs of the remaining campaign orders, or `RESERVE_LIMIT` after the campaign. */
export function remainingDemand(completed: number): Counts {
  const open = campaignOrders().slice(completed);
  return mapOf(idsOf(baseRecipes()), (id) =>
    open.length ? sum(open.map(({ requirements }) => requirements[id] ?? 0)) : RESERVE_LIMIT,
  );
}
