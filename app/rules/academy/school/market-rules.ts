// The common counter of a school: members deposit things that they have made, visitors buy complete orders, and the
// makers get tokens. Only the server changes a counter; the page uses these rules to show it.
import { isCount } from "../../../core/record/record-shapes.ts";
import { type CosmeticReward, reward, rewards } from "../classroom/rewards.ts";
import { ANONYMOUS, add, amountOf, isPlayerId, MAX_IDENTITIES, passToSchool } from "../player-ids.ts";
import { ruleModule } from "../rule-module.ts";
import { type Counts, change, entryOf, sum } from "../values.ts";
import { baseRecipes } from "../workshop/workshop-content.ts";
import * as orders from "./market-orders.ts";
import type { MarketSale, SchoolMarket } from "./market-record.ts";
import * as record from "./market-record.ts";
import { currentOrder, missingFor, view } from "./market-view.ts";

/**
 * The operations below work on a copy and leave the caller's record as it was, so a change is lost
 * unless the caller stores `market`.
 */
export interface MarketResult {
  ok: boolean;
  /** The record after the change, or the unchanged record after a refusal; null for an invalid record. */
  market: SchoolMarket | null;
  /**
   * Empty on success, otherwise one of the texts in `ERRORS`.
   */
  error: string;
}

const ERRORS = Object.freeze({
  invalid: "Les données du comptoir sont invalides.",
  deposit: "Choisissez un objet et une quantité de 1 à 10.",
  identity: "Le comptoir a atteint sa capacité de contributeurs.",
  excess: "La réserve contient déjà les objets nécessaires aux commandes restantes.",
  missing: "La réserve commune ne contient pas encore tous les objets demandés.",
  upgrade: "Cette amélioration du comptoir est inconnue.",
  maximum: "Cette construction a atteint son dernier niveau.",
  reputation: "Livrez d’autres commandes pour développer la réputation de l’école.",
  treasury: "La caisse commune ne contient pas assez de jetons.",
  purchase: "Cette récompense personnelle est inconnue.",
  credits: "Il manque des jetons personnels pour cette récompense.",
  limit: "Le comptoir a atteint sa limite de commandes.",
});

const MAX_DEPOSIT = 10;

const { valid } = record;
const accept = (market: SchoolMarket) => ({ ok: true, market, error: "" });
/**
 * Without `market` the result holds null, which is how an invalid record is refused.
 */
const refuse = (reason: keyof typeof ERRORS, market?: SchoolMarket): MarketResult => ({
  ok: false,
  market: market ? structuredClone(market) : null,
  error: ERRORS[reason],
});

/** Orders after the campaign need format 2. */
const copyForOrders = (market: SchoolMarket): SchoolMarket =>
  record.isCampaignComplete(market) ? record.toRenewable(market) : structuredClone(market);

/**
 * Adds things to the reserve only as far as the remaining orders need them. After the campaign the
 * limit is 20 of each thing, so with 18 in stock a deposit of 3 is refused and one of 2 accepted.
 */
function deposit(
  market: unknown,
  { playerId, recipeId, quantity }: { playerId: string; recipeId: string; quantity: number },
): MarketResult {
  if (!valid(market)) return refuse("invalid");
  const isThing = record.recipeIds().includes(recipeId);
  // `isCount` accepts 0, so an empty deposit needs its own check.
  if (!isPlayerId(playerId) || !isThing || !isCount(quantity, MAX_DEPOSIT) || quantity === 0)
    return refuse("deposit", market);
  const known = record.identities(market);
  // Only a newcomer needs a free place. Players who already have tokens or things in the reserve
  // can still deposit when the counter is full.
  if (!known.has(playerId) && known.size >= MAX_IDENTITIES) return refuse("identity", market);
  const room = entryOf(orders.remainingDemand(market.completed), recipeId) - entryOf(market.stock, recipeId);
  if (!currentOrder(market) || quantity > room) return refuse("excess", market);
  // The first deposit after the campaign changes the record to format 2, because `valid` demands
  // an empty reserve from a completed record in format 1.
  const next = copyForOrders(market);
  // Stock and owners must grow by the same quantity, since `valid` compares each stock with the
  // sum of its owners.
  add(next.stock, recipeId, quantity);
  add(entryOf(next.contributors, recipeId), playerId, quantity);
  return accept(next);
}

/** Divides an order among the owners of the things in proportion to their shares, in whole things. */
function apportion(amounts: Readonly<Counts>, quantity: number): [playerId: string, share: number][] {
  const stock = sum(Object.values(amounts));
  // Each owner first gets the rounded-down share. With 2 things each from a and b and an order for
  // 3, both get floor(6 / 4) = 1 with remainder 2. The ids break the tie, so the result does not
  // depend on the order of deposits.
  const parts = Object.entries(amounts)
    .map(([id, amount]) => ({
      id,
      share: Math.floor((amount * quantity) / stock),
      remainder: (amount * quantity) % stock,
    }))
    .sort((a, b) => b.remainder - a.remainder || (a.id < b.id ? -1 : 1));
  // The things still to hand out go one each to the largest remainders; in the example a gives 2
  // and b gives 1. There are fewer of them than owners with a remainder, so nobody gives more than
  // they own as long as `quantity` is not above the stock.
  const left = quantity - sum(parts.map(({ share }) => share));
  return parts.map(({ id, share }, place) => [id, share + (place < left ? 1 : 0)]);
}

/**
 * Delivers the current order: takes the things from their owners, pays the tokens and records the
 * sale, all on a copy that is checked once more at the end.
 */
function fulfill(market: unknown): MarketResult & { sale?: MarketSale } {
  if (!valid(market)) return refuse("invalid");
  const order = currentOrder(market);
  if (!order) return refuse("limit", market);
  if (market.reputation < order.minReputation) return refuse("reputation", market);
  // This also guarantees `apportion` enough stock for each recipe.
  if (sum(Object.values(missingFor(order, market))) > 0) return refuse("missing", market);

  const next = copyForOrders(market);
  const credits: Counts = {};
  for (const [recipeId, quantity] of Object.entries(order.requirements)) {
    const amounts = entryOf(next.contributors, recipeId);
    for (const [playerId, share] of apportion(amounts, quantity)) {
      add(amounts, playerId, -share);
      // Tokens are paid per whole thing, because `valid` rejects a sale whose amounts are not
      // multiples of `creditsPerItem`.
      add(credits, playerId, share * order.creditsPerItem);
    }
    change(next.stock, recipeId, -quantity);
  }
  // `credits` has first collected the tokens from all recipes of the order, so the sale and the
  // players' totals grow by the same amounts.
  for (const [playerId, amount] of Object.entries(credits)) add(next.credits, playerId, amount);

  const sale: MarketSale = {
    orderId: order.id,
    totalItems: orders.itemsOf(order),
    treasury: order.treasuryReward,
    reputation: order.reputationReward,
    credits,
  };
  next.sales.push(sale);
  // A renewable order comes only after the campaign, when `copyForOrders` has returned format 2,
  // so `repeatCompleted` exists here.
  if (order.renewable) next.repeatCompleted! += 1;
  else next.completed += 1;
  next.reputation += sale.reputation;
  next.treasury += sale.treasury;
  // One sale is added at a time, so moving one is enough. After 30 orders 24 sales remain and 6
  // are archived. The tokens must move along, because `valid` adds the archive and the sales to
  // check `credits`.
  if (next.archive && next.sales.length > record.HISTORY_LIMIT) {
    const oldest = next.sales.shift()!;
    next.archive.orders += 1;
    for (const [playerId, amount] of Object.entries(oldest.credits)) add(next.archive.credits, playerId, amount);
  }
  // Every step above keeps the record consistent, so only a count above its maximum can make it invalid.
  return valid(next) ? { ...accept(next), sale: structuredClone(sale) } : refuse("limit", market);
}

function upgrade(market: unknown, { kind }: { kind: "counter" | "monument" }): MarketResult {
  if (!valid(market)) return refuse("invalid");
  if (kind !== "counter" && kind !== "monument") return refuse("upgrade", market);
  const [tiers, level] =
    kind === "counter" ? [orders.counterTiers(), "level" as const] : [orders.monuments(), "monumentLevel" as const];
  // The level counts the stages already bought, so it is also the index of the next one: level 0
  // gives the first stage, and past the last there is none.
  const tier = tiers[market[level]];
  if (!tier) return refuse("maximum", market);
  if (market.reputation < tier.minReputation) return refuse("reputation", market);
  if (market.treasury < tier.cost) return refuse("treasury", market);
  const next = structuredClone(market);
  next[level] += 1;
  // Reputation is a condition and is not used up. Level and treasury must change together, as
  // `valid` derives the treasury from the stages bought.
  next.treasury -= tier.cost;
  return accept(next);
}

/** Takes the price from the player's tokens. The server's ledger records the purchase itself. */
function spend(
  market: unknown,
  { playerId, itemId }: { playerId: string; itemId: string },
): MarketResult & { item?: CosmeticReward } {
  if (!valid(market)) return refuse("invalid");
  const item = reward(itemId);
  if (!isPlayerId(playerId) || !item) return refuse("purchase", market);
  // `credits` keeps everything ever earned, so the balance is that amount less `spent`. A price
  // equal to the balance is accepted.
  if (amountOf(market.credits, playerId) - amountOf(market.spent, playerId) < item.cost)
    return refuse("credits", market);
  // Format 1 has no `spent`, so a purchase changes the record to format 2 even during the
  // campaign.
  const next = record.toRenewable(market);
  add(next.spent, playerId, item.cost);
  return { ...accept(next), item: { ...item } };
}

/** The player's deposits and tokens pass to the anonymous entry of the school. */
function forgetPlayer(market: unknown, playerId: unknown): MarketResult {
  if (!valid(market)) return refuse("invalid");
  if (!isPlayerId(playerId)) return refuse("deposit", market);
  const next = structuredClone(market);
  // These are objects inside `next`, so the loop changes the copy itself. All places must pass to
  // the school together: if tokens moved in `credits` but not in the sales or archive, the totals
  // would no longer agree. The default `{}` only spares format 1 a special case.
  const { contributors, sales, credits, spent = {}, archive } = next;
  const ofSales = sales.map((sale) => sale.credits);
  for (const amounts of [...Object.values(contributors), ...ofSales, credits, spent, archive?.credits ?? {}])
    passToSchool(amounts, playerId);
  return accept(next);
}

export const AcademyMarketRules = ruleModule(
  {
    FORMAT: record.FORMAT,
    RENEWABLE_FORMAT: record.RENEWABLE_FORMAT,
    HISTORY_LIMIT: record.HISTORY_LIMIT,
    MAX_IDENTITIES,
    MAX_REPEAT_ORDERS: orders.MAX_REPEAT_ORDERS,
    RESERVE_LIMIT: orders.RESERVE_LIMIT,
    ANONYMOUS,
    ERRORS,
    create: record.create,
    valid,
    normalize: record.normalize,
    deposit,
    fulfill,
    upgrade,
    spend,
    view,
    forgetPlayer,
    remainingDemand: orders.remainingDemand,
    repeatOrder: orders.repeatOrder,
    orderAt: orders.orderAt,
    currentOrder,
  },
  {
    IDS: record.recipeIds,
    RECIPES: baseRecipes,
    ORDERS: orders.campaignOrders,
    REPEAT_ORDERS: orders.repeatOrders,
    TIERS: orders.counterTiers,
    MONUMENTS: orders.monuments,
    REWARDS: rewards,
  },
);
