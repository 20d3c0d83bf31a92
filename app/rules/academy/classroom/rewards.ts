/*
 * Lists the cosmetic rewards of the school with their prices and texts, and finds one by its id.
 * `reward` searches the same table that `AcademyRewards` exposes as `ITEMS`. Nothing here spends
 * tokens or records a purchase.
 */
import { frozenOnFirstUse, lookup, ruleModule } from "../rule-module.ts";

/**
 * `as const` keeps the literal names, from which `CosmeticReward` derives the type of `kind`. A
 * name added here widens the list and the type together.
 */
export const KINDS = Object.freeze(["decor", "outfit", "effect"] as const);

/** A purely visual reward, bought with tokens of the school's counter. */
export interface CosmeticReward {
  readonly id: string;
  readonly name: string;
  readonly kind: (typeof KINDS)[number];
  /**
   * In tokens: 12 for decor, 24 for an outfit, and 16 or 36 for an effect.
   */
  readonly cost: number;
  readonly color: string;
  readonly description: string;
}

export const rewards = frozenOnFirstUse((): readonly CosmeticReward[] => [
  {
    id: "starlamp",
    name: "Lampe des constellations",
    kind: "decor",
    cost: 12,
    color: "#e6bd6b",
    description: "Une lampe étoilée pour exposer vos découvertes dans votre classe.",
  },
  {
    id: "fern",
    name: "Fougère des découvertes",
    kind: "decor",
    cost: 12,
    color: "#75bf91",
    description: "Une grande fougère pour créer un coin de verdure dans votre classe.",
  },
  {
    id: "astral-uniform",
    name: "Tenue des astronomes",
    kind: "outfit",
    cost: 24,
    color: "#867ad8",
    description: "Une tenue violette et dorée pour les apprentis présents dans votre classe.",
  },
  {
    id: "botanist-uniform",
    name: "Tenue des botanistes",
    kind: "outfit",
    cost: 24,
    color: "#64a97c",
    description: "Une tenue verte pour les apprentis qui font vivre votre classe.",
  },
  {
    id: "delivery-ribbon",
    name: "Ruban des messagers",
    kind: "effect",
    cost: 16,
    color: "#68c6c3",
    description: "Un ruban coloré accompagne les déplacements des apprentis de votre classe.",
  },
  {
    id: "celebration-trail",
    name: "Éclats de découverte",
    kind: "effect",
    cost: 36,
    color: "#e3bd70",
    description: "De discrets éclats soulignent les réussites enregistrées dans votre classe.",
  },
]);

export const reward = lookup(rewards);

export const AcademyRewards = ruleModule({ KINDS, item: reward }, { ITEMS: rewards });
