// The orders of a school's counter never end: twelve tell a story, then six come back in turn, larger from round to round.
import { isCount } from "../../../core/record/record-shapes.ts";
import { frozenOnFirstUse } from "../rule-module.ts";
import { type Counts, entryOf, idsOf, mapOf, sum } from "../values.ts";
import { baseRecipes } from "../workshop/workshop-content.ts";
import { type CampaignOrderRow, campaignOrderRows, type RepeatOrderRow, repeatOrderRows } from "./order-rows.ts";

export interface MarketOrder extends CampaignOrderRow {
  readonly minReputation: number;
  readonly renewable?: true;
  /** Number of a renewable order, from 1. */
  readonly repeatIndex?: number;
  readonly tier?: number;
}

/** A building that the school buys with its tokens. */
export interface MarketTier {
  readonly name: string;
  readonly cost: number;
  readonly minReputation: number;
}

export const MAX_REPEAT_ORDERS = 1_000_000;
/** Things of a kind that the reserve holds once the campaign is over. */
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

/** Renewable order number n, from 0. */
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

/** The order that a school delivers as its nth, from 0. */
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

/** After these the renewable orders begin again. */
const round = frozenOnFirstUse((): readonly MarketOrder[] =>
  Array.from({ length: repeatOrders().length * TIERS_OF_ORDERS }, (_, n) => repeatOrder(n)!),
);

/** What the first orders have paid, all together. */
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

/** What the reserve may hold: all that the rest of the campaign asks for, and later a little of everything. */
export function remainingDemand(completed: number): Counts {
  const open = campaignOrders().slice(completed);
  return mapOf(idsOf(baseRecipes()), (id) =>
    open.length ? sum(open.map(({ requirements }) => requirements[id] ?? 0)) : RESERVE_LIMIT,
  );
}
