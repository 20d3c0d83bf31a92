// The player's actions in the forge, with their costs and results.
import { MAX_DATE } from "../../core/durations.ts";
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { isOwnerId, isReceiptId } from "../record-ids.ts";
import {
  type Cost,
  material,
  RECIPES,
  RESOURCES,
  type Recipe,
  type Resource,
  recipe,
  SLOTS,
  type Unlock,
  workshop,
  zone,
} from "./catalogue.ts";
import { type Challenge, exercisesOf, isChallenge } from "./challenges.ts";
import { clamp, type ForgeEconomy, isValidSnapshot, LIMIT, normalize, REVISION_LIMIT, STEP_LIMIT } from "./economy.ts";

export interface ForgeAction {
  /** "equip" and "sell" take effect at once, without exercises. */
  type: Challenge | "equip" | "sell";
  /**
   * The id of a material for "mine", of a workshop post for "workshop", of a zone for
   * "expedition", and of a recipe for the other types.
   */
  target: string;
}

interface ForgeActionDetails {
  ok: boolean;
  /** The reason for a refusal, or "". */
  error: string;
  /**
   * Also filled in when the action is refused, for example because the player is too poor. Empty
   * when the action is free or unknown.
   */
  cost: Cost;
  /** The number of exercises to solve. */
  questions: number;
  description: string;
}

/**
 * Values derived from the economy each time they are needed. An action changes the levels,
 * equipment and totals behind them, not these numbers.
 */
export interface ForgeStats {
  power: number;
  focus: number;
  luck: number;
  /**
   * The library's level plus one for every 6 points of focus, at most 3. Focus already includes
   * the library's level.
   */
  hints: number;
  oreBonus: number;
  /**
   * Half of the luck, rounded down, at most 5: luck 7 gives 3 coins, luck 12 gives 5.
   */
  coinBonus: number;
  forged: number;
  crafts: number;
  expeditions: number;
  workshopLevel: number;
  discoveries: number;
  completedCampaign: boolean;
  rank: number;
  rankLabel: string;
}

/**
 * The amounts are the net change of each resource with the cost included, so they are negative for
 * an action that only costs something.
 */
interface ForgeReward extends Record<Resource, number> {
  summary: string;
  /**
   * A sale is listed with the count -1.
   */
  items: { id: string; count: number }[];
  deltas: { resource: Resource; amount: number }[];
}

export interface ForgeApplyResult {
  /**
   * False for a known receipt too; `alreadyApplied` tells that case from a real refusal.
   */
  ok: boolean;
  state: ForgeEconomy;
  reward: ForgeReward;
  error: string;
  effect: "none" | "mine" | "craft" | "upgrade" | "expedition" | "equip" | "sell";
  /** The receipt is already known, so a repeated request succeeds without a second effect. */
  alreadyApplied?: true;
}

export interface ForgeApplyOptions {
  receiptId: string;
  /** The revision at the start of the challenge. */
  baseRevision?: number;
  /** The share of exercises solved at the first try, in thirds: 0 to 3. */
  quality?: number;
  now?: number;
}

/**
 * `apply` compares the refusal with this text to recognise a repeated request, so both places must
 * use the constant.
 */
const ALREADY_APPLIED = "Cette action est déjà enregistrée.";
const RANKS = ["Apprenti", "Artisan", "Forgeron", "Savant", "Maître de la forge"];

export const ownEconomy = (raw: unknown): ForgeEconomy =>
  normalize(raw, isStorageRecord(raw) ? raw.ownerId : undefined);

function statsOf(economy: ForgeEconomy): ForgeStats {
  const { workshop: posts, zones, totals, crafted } = economy;
  // The levels of the anvil and the library count even without equipment. Luck comes from equipped
  // items alone.
  let [power, focus, luck] = [posts.anvil, posts.library, 0];
  for (const slot of SLOTS) {
    const item = recipe(economy.equipment[slot]);
    if (!item) continue;
    // Tempering belongs to the recipe, not to one copy, and adds to the power only while the item
    // is equipped.
    power += item.stats.power + (economy.tempering[item.id] ?? 0);
    focus += item.stats.focus;
    luck += item.stats.luck;
  }
  // Counts the different recipes crafted so far. Selling leaves `crafted` as it is, so a discovery
  // is not lost with the last copy.
  const discoveries = Object.keys(crafted).length;
  const completedCampaign = zones.observatory > 0 && discoveries === RECIPES.length;
  // The furthest zone decides, so the checks run from the highest rank down. Rank 5 needs the
  // observatory and every recipe.
  const rank = completedCampaign ? 5 : zones.observatory ? 4 : zones.quarry ? 3 : zones.grove ? 2 : 1;
  return {
    power,
    focus,
    luck,
    hints: Math.min(3, posts.library + Math.floor(focus / 6)),
    oreBonus: posts.bellows,
    coinBonus: Math.min(5, Math.floor(luck / 2)),
    forged: totals.forged,
    crafts: totals.forged,
    expeditions: totals.expeditions,
    workshopLevel: posts.anvil + posts.bellows + posts.library,
    discoveries,
    completedCampaign,
    rank,
    rankLabel: RANKS[rank - 1]!,
  };
}

export const stats = (raw: unknown): ForgeStats => statsOf(ownEconomy(raw));

/**
 * Returns "" when nothing is locked. If both the zone and the anvil are missing, the player reads
 * about the zone first.
 */
function lockOf({ zones, workshop: posts }: ForgeEconomy, unlock: Unlock): string {
  if (unlock.zone && !zones[unlock.zone]) return `Terminez d’abord ${zone(unlock.zone)!.name}.`;
  if (unlock.anvil && posts.anvil < unlock.anvil) return `Une enclume de niveau ${unlock.anvil} est nécessaire.`;
  return "";
}

/** The price of one copy. Each perfect craft adds a coin. */
const priceOf = ({ mastery }: ForgeEconomy, item: Recipe) => item.sellPrice + (mastery[item.id] ?? 0);

/**
 * An offer without a cost is free, and an empty error means that the action's own conditions are
 * met. `offerOf` then checks whether the player can pay.
 */
type Offer = Pick<ForgeActionDetails, "description"> & Partial<Pick<ForgeActionDetails, "error" | "cost">>;

/** The conditions of each action; undefined when its target does not exist. */
const OFFERS: Record<ForgeAction["type"], (economy: ForgeEconomy, target: string) => Offer | undefined> = {
  mine(economy, target) {
    const ore = material(target);
    return (
      ore && {
        description: `Réussissez 3 exercices pour collecter du ${ore.name.toLowerCase()}.`,
        error: lockOf(economy, ore.unlock),
      }
    );
  },

  craft(economy, target) {
    const item = recipe(target);
    if (!item) return;
    // `raise` stops at the limit, so without this check the player would pay for a copy that is
    // not added.
    const isFull = (economy.inventory[target] ?? 0) >= LIMIT;
    return {
      cost: item.cost,
      description: `Réussissez 3 exercices pour fabriquer ${item.name}.`,
      error: lockOf(economy, item.unlock) || (isFull ? "Le stock de cet objet est plein." : ""),
    };
  },

  temper(economy, target) {
    const item = recipe(target);
    if (!item) return;
    // Each step makes the next one dearer: the first costs 6 coins and 3 ore, the third 6 + 6 × 2
    // = 12 coins and 3 + 2 × 2 = 7 ore. The item's tier, counted from 1, picks the ore.
    const step = economy.tempering[target] ?? 0;
    const ore = (["copper", "iron", "crystal"] as const)[item.tier - 1]!;
    return {
      cost: { coins: 6 + 6 * step, [ore]: 3 + 2 * step },
      description: `Réussissez 3 exercices pour renforcer ${item.name} : +1 puissance.`,
      error: !economy.inventory[target]
        ? "Fabriquez d’abord cet objet."
        : step >= STEP_LIMIT
          ? "Cet objet a atteint son renforcement maximal."
          : "",
    };
  },

  workshop(economy, target) {
    const post = workshop(target);
    if (!post) return;
    // The present level is also the index of the price for the next one: a post at level 0 pays
    // `costs[0]`.
    const level = economy.workshop[post.id];
    return {
      cost: post.costs[level] ?? {},
      description: `Réussissez 3 exercices pour améliorer ${post.name} au niveau ${level + 1}.`,
      error: level >= post.maxLevel ? "Ce poste a atteint son niveau maximal." : "",
    };
  },

  expedition(economy, target) {
    const region = zone(target);
    if (!region) return;
    // Uses the same power as the displayed stats, so equipping or tempering an item can open the
    // way.
    const isWeak = statsOf(economy).power < region.minPower;
    return {
      description: `Réussissez 5 exercices pour explorer ${region.name}.`,
      error:
        lockOf(economy, region.unlock) ||
        (isWeak ? `Équipez ou renforcez vos créations pour atteindre ${region.minPower} de puissance.` : ""),
    };
  },

  equip(economy, target) {
    const item = recipe(target);
    return (
      item && {
        description: `Équiper ${item.name}.`,
        error: !economy.inventory[target]
          ? "Cet objet n’est pas dans votre inventaire."
          : economy.equipment[item.slot] === target
            ? "Cet objet est déjà équipé."
            : "",
      }
    );
  },

  // Equipment stores only the recipe's id, and the equipped copy still counts in the inventory.
  // The last copy of an equipped item therefore cannot be sold, or the slot would name an item
  // that the player no longer has.
  sell(economy, target) {
    const item = recipe(target);
    if (!item) return;
    const count = economy.inventory[target] ?? 0;
    return {
      description: `Vendre un exemplaire de ${item.name} pour ${priceOf(economy, item)} pièces.`,
      error: !count
        ? "Cet objet n’est pas dans votre inventaire."
        : count === 1 && economy.equipment[item.slot] === target
          ? "Gardez au moins un exemplaire de votre objet équipé."
          : "",
    };
  },
};

/**
 * Only own keys of `OFFERS` count, so an inherited name such as "toString" is no action type.
 * Whether the target exists is left to the offer.
 */
const isAction = (action: unknown): action is ForgeAction =>
  isStorageRecord(action) &&
  typeof action.type === "string" &&
  Object.hasOwn(OFFERS, action.type) &&
  typeof action.target === "string";

function offerOf(economy: ForgeEconomy, action: unknown): ForgeActionDetails {
  const type = isStorageRecord(action) ? action.type : undefined;
  // Worked out before the action is checked, so a challenge with an unknown target still reports
  // its number of exercises.
  const questions = isChallenge(type) ? exercisesOf(type) : 0;
  const offer = isAction(action) ? OFFERS[action.type](economy, action.target) : undefined;
  if (!offer) return { ok: false, error: "Action inconnue.", cost: {}, questions, description: "" };

  const { cost = {}, description } = offer;
  // One resource that falls short is enough. A cost equal to the stock can be paid.
  const isPoor = RESOURCES.some((resource) => (cost[resource] ?? 0) > economy.resources[resource]);
  const error =
    offer.error ||
    (isPoor ? "Il manque des ressources. Collectez du minerai, vendez une création ou explorez la clairière." : "");
  // The cost is copied, so a caller that changes it does not change the prices in the catalogue.
  return { ok: error === "", error, cost: { ...cost }, questions, description };
}

export const canAction = (raw: unknown, action: unknown): ForgeActionDetails => offerOf(ownEconomy(raw), action);

/**
 * Whatever exceeds the limit is lost. With 3 below the limit, a gain of 5 adds only 3.
 */
function credit({ resources }: ForgeEconomy, gains: Cost): void {
  for (const resource of RESOURCES) resources[resource] = Math.min(resources[resource] + (gains[resource] ?? 0), LIMIT);
}

/**
 * An id without an entry counts as 0, so the first call sets it to 1.
 */
const raise = (counts: Record<string, number>, id: string, max = LIMIT) => {
  counts[id] = Math.min((counts[id] ?? 0) + 1, max);
};

type Outcome = Pick<ForgeApplyResult, "effect"> & Pick<ForgeReward, "summary"> & Partial<Pick<ForgeReward, "items">>;

/** The effect of each allowed action, after its cost was paid. */
const EFFECTS: Record<
  ForgeAction["type"],
  (economy: ForgeEconomy, target: string, before: ForgeStats, isPerfect: boolean) => Outcome
> = {
  mine(economy, target, { oreBonus }, isPerfect) {
    const ore = material(target)!;
    // With bellows at level 2 and a perfect series, this gives 5 + 2 + 1 = 8 ore and 2 coins.
    credit(economy, { coins: 2, [ore.id]: 5 + oreBonus + (isPerfect ? 1 : 0) });
    economy.totals.mined++;
    return { effect: "mine", summary: `${ore.name} collecté.` };
  },

  craft(economy, target, _, isPerfect) {
    raise(economy.inventory, target);
    raise(economy.crafted, target);
    // Each point of mastery raises the selling price of all copies by a coin, up to the step
    // limit.
    if (isPerfect) raise(economy.mastery, target, STEP_LIMIT);
    economy.totals.forged++;
    return {
      effect: "craft",
      summary: `${recipe(target)!.name} rejoint votre inventaire.`,
      items: [{ id: target, count: 1 }],
    };
  },

  temper(economy, target) {
    raise(economy.tempering, target, STEP_LIMIT);
    economy.totals.upgraded++;
    return { effect: "upgrade", summary: `${recipe(target)!.name} renforcé : +1 puissance.` };
  },

  workshop(economy, target) {
    const post = workshop(target)!;
    // Raised before it is read, so the summary names the new level.
    const level = ++economy.workshop[post.id];
    economy.totals.upgraded++;
    return { effect: "upgrade", summary: `${post.name} atteint le niveau ${level}.` };
  },

  expedition(economy, target, { luck, coinBonus }) {
    const region = zone(target)!;
    credit(economy, region.reward);
    // Credited apart from the region's reward, because both may contain the same resource, and
    // merging them into one object would drop one amount. Luck 7 gives 3 coins and 2 of the bonus
    // material.
    credit(economy, { coins: coinBonus, [region.bonusMaterial]: Math.floor(luck / 3) });
    // Counts the visits. The first one already opens whatever depends on this zone.
    economy.zones[region.id] = Math.min(economy.zones[region.id] + 1, LIMIT);
    economy.totals.expeditions++;
    return {
      effect: "expedition",
      summary: `Région explorée : ${region.name}. Vos matériaux sont prêts pour de nouvelles créations.`,
    };
  },

  equip(economy, target) {
    const item = recipe(target)!;
    // The item that was in the slot stays in the inventory, where it was counted all along.
    economy.equipment[item.slot] = target;
    return { effect: "equip", summary: `${item.name} équipé.` };
  },

  sell(economy, target) {
    const item = recipe(target)!;
    economy.inventory[target]!--;
    credit(economy, { coins: priceOf(economy, item) });
    economy.totals.sold++;
    return { effect: "sell", summary: `${item.name} vendu.`, items: [{ id: target, count: -1 }] };
  },
};

/**
 * Compares two states instead of adding up gains, so costs and amounts lost at the limit are taken
 * into account. A refusal passes the same state twice and gets zeros and no deltas.
 */
function rewardOf(before: ForgeEconomy, after: ForgeEconomy, { summary, items = [] }: Partial<Outcome>): ForgeReward {
  const change = (resource: Resource) => after.resources[resource] - before.resources[resource];
  return {
    coins: change("coins"),
    copper: change("copper"),
    iron: change("iron"),
    crystal: change("crystal"),
    summary: summary ?? "",
    items,
    deltas: RESOURCES.map((resource) => ({ resource, amount: change(resource) })).filter(({ amount }) => amount !== 0),
  };
}

/**
 * Returns the first reason that applies, or "". The order matters for the receipt and the
 * revision.
 */
function refusalOf(raw: unknown, economy: ForgeEconomy, action: unknown, options: UnknownRecord): string {
  if (!isOwnerId(economy.ownerId)) return "Le propriétaire de cet atelier est inconnu.";
  // Checks the record as it was given, because `economy` has already been normalized.
  if (!isValidSnapshot(raw, economy.ownerId)) return "La sauvegarde de cet atelier est invalide.";
  if (!isReceiptId(options.receiptId)) return "Le reçu de cette action est invalide.";
  // Must come before the revision check. The first request raised the revision, so a repeat with
  // the old `baseRevision` would otherwise be told to start the series again.
  if (economy.receipts.includes(options.receiptId)) return ALREADY_APPLIED;
  // A caller that names no revision skips this check.
  if (options.baseRevision !== undefined && options.baseRevision !== economy.revision)
    return "Cet atelier a changé depuis le début de la série. Relancez cette activité.";
  const { error } = offerOf(economy, action);
  if (error) return error;
  return economy.revision >= REVISION_LIMIT ? "Cet atelier doit être mis à jour avant de continuer." : "";
}

/** Pays the cost and applies the effect, once for each receipt. The given record is not changed. */
export function apply(raw: unknown, action: unknown, options?: ForgeApplyOptions): ForgeApplyResult {
  const before = ownEconomy(raw);
  const given: UnknownRecord = recordOf(options);
  const error = refusalOf(raw, before, action, given);
  // `refusalOf` already gives an error for an unknown action. The second condition tells the type
  // checker that `action` is valid from here on.
  if (error || !isAction(action)) {
    const refused = { ok: false, state: before, reward: rewardOf(before, before, {}), error, effect: "none" } as const;
    return error === ALREADY_APPLIED ? { ...refused, alreadyApplied: true } : refused;
  }

  // A second reading of the record takes the changes, because `before` is still needed for the
  // bonuses and the reward.
  const economy = ownEconomy(raw);
  const { cost, questions } = offerOf(before, action);
  // Cannot go below zero, because `offerOf` has refused every cost above the stock.
  for (const resource of RESOURCES) economy.resources[resource] -= cost[resource] ?? 0;
  const isPerfect = clamp(given.quality, 3) === 3;
  // The bonuses are those from before the action, so they do not depend on what the effect
  // changes.
  const outcome = EFFECTS[action.type](economy, action.target, statsOf(before), isPerfect);
  economy.totals.mathCorrect += questions;
  // Equipping and selling have no exercises, so they do not count as perfect series, whatever
  // quality is sent.
  if (questions && isPerfect) economy.totals.perfect++;
  // Series begun with the former revision as `baseRevision` are refused from now on.
  economy.revision++;
  // The time does not go back when the clock does: with 1000 stored and 900 given, it stays 1000.
  economy.updatedAt = Math.max(before.updatedAt, clamp(given.now === undefined ? Date.now() : given.now, MAX_DATE));
  economy.receipts.push(given.receiptId as string);

  // Restores the order of the keys, and removes items without copies and the oldest receipts.
  const state = normalize(economy, before.ownerId);
  // The reward is measured on the normalized state, the one that the caller receives.
  return { ok: true, state, reward: rewardOf(before, state, outcome), error: "", effect: outcome.effect };
}
