// The items, workshops and regions of the forge. Their names and descriptions are shown, and are the keys of their
// translations.
export type Resource = "coins" | "copper" | "iron" | "crystal";
export type Slot = "tool" | "guard" | "charm";
export type Post = "anvil" | "bellows" | "library";
export type Region = "grove" | "quarry" | "observatory";
/**
 * A resource that is not needed is left out instead of stored as 0, so code that reads a cost must
 * treat a missing key as zero: apprentice_hammer has no iron key at all.
 */
export type Cost = Readonly<Partial<Record<Resource, number>>>;

/** What the player must have reached first: a region explored, or a level of the anvil. */
export interface Unlock {
  readonly anvil?: number;
  readonly zone?: Region;
}

interface Entry {
  readonly id: string;
  readonly name: string;
  readonly description: string;
}

interface Material extends Entry {
  readonly id: Exclude<Resource, "coins">;
  readonly icon: string;
  readonly unlock: Unlock;
}

/**
 * The id stays a plain string here, while materials, workshops and zones narrow theirs, so the
 * compiler can't catch a misspelt recipe id. Look it up with recipe() and handle undefined.
 */
export interface Recipe extends Entry {
  readonly slot: Slot;
  readonly tier: 1 | 2 | 3;
  /** The item's index in the picture that contains all items. */
  readonly icon: number;
  readonly cost: Cost;
  readonly stats: { readonly power: number; readonly focus: number; readonly luck: number };
  readonly sellPrice: number;
  readonly unlock: Unlock;
}

interface Workshop extends Entry {
  readonly id: Post;
  /**
   * Equals costs.length in each entry below; going from level n to n + 1 costs costs[n]. normalize
   * in economy.ts clamps stored levels to STEP_LIMIT, also 3, so with a fourth level added only
   * here a saved 4 would become 3 again.
   */
  readonly maxLevel: number;
  readonly icon: string;
  /** The prices of the levels, starting with level 1. */
  readonly costs: readonly Cost[];
}

export interface Zone extends Entry {
  readonly id: Region;
  readonly minPower: number;
  readonly icon: number;
  readonly unlock: Unlock;
  readonly reward: Cost;
  readonly bonusMaterial: Material["id"];
}

/**
 * Freezes nested objects and arrays first, then the value itself, and returns the same object, not
 * a copy. Object.freeze alone would stop at the outer array and leave each cost and unlock
 * changeable. The data must contain no cycle, or the recursion would not end.
 */
function frozen<T extends object>(value: T): T {
  for (const part of Object.values(value)) if (typeof part === "object" && part !== null) frozen(part);
  return Object.freeze(value);
}

/**
 * normalize builds the resources in this order and merge may compare records as JSON text, so
 * reordering changes that text. isValidSnapshot wants every key present, so after adding a
 * resource it would refuse records saved without it.
 */
export const RESOURCES: readonly Resource[] = ["coins", "copper", "iron", "crystal"];
export const SLOTS: readonly Slot[] = ["tool", "guard", "charm"];

export const MATERIALS: readonly Material[] = frozen([
  {
    id: "copper",
    name: "Cuivre",
    description: "Le minerai des premières créations.",
    icon: "copper",
    unlock: {},
  },
  {
    id: "iron",
    name: "Fer",
    description: "Un métal solide à découvrir dans la clairière.",
    icon: "iron",
    unlock: { zone: "grove" },
  },
  {
    id: "crystal",
    name: "Cristal",
    description: "Une matière lumineuse révélée par la carrière.",
    icon: "crystal",
    unlock: { zone: "quarry" },
  },
]);

/**
 * The ids are keys in saved records: if one is renamed or removed, normalize drops its counts and
 * isValidSnapshot refuses records that hold it. Each sellPrice is above the coins in the cost, so
 * forging turns ore into coins: apprentice_hammer takes 3 coins and 4 copper and sells for 5, a
 * gain of 2 coins.
 */
export const RECIPES: readonly Recipe[] = frozen([
  {
    id: "apprentice_hammer",
    name: "Marteau d’apprenti",
    description: "Votre premier outil pour explorer et apprendre.",
    slot: "tool",
    tier: 1,
    icon: 0,
    cost: { coins: 3, copper: 4 },
    stats: { power: 2, focus: 0, luck: 0 },
    sellPrice: 5,
    unlock: {},
  },
  {
    id: "copper_guard",
    name: "Bouclier de cuivre",
    description: "Une protection aux formes régulières.",
    slot: "guard",
    tier: 1,
    icon: 1,
    cost: { coins: 4, copper: 5 },
    stats: { power: 2, focus: 1, luck: 0 },
    sellPrice: 7,
    unlock: {},
  },
  {
    id: "counting_charm",
    name: "Talisman des nombres",
    description: "Un petit repère pour les esprits curieux.",
    slot: "charm",
    tier: 1,
    icon: 2,
    cost: { coins: 5, copper: 5 },
    stats: { power: 1, focus: 1, luck: 1 },
    sellPrice: 8,
    unlock: {},
  },
  {
    id: "iron_hammer",
    name: "Marteau de fer",
    description: "Un outil plus puissant pour ouvrir la carrière.",
    slot: "tool",
    tier: 2,
    icon: 3,
    cost: { coins: 10, copper: 2, iron: 5 },
    stats: { power: 5, focus: 0, luck: 0 },
    sellPrice: 15,
    unlock: { anvil: 1, zone: "grove" },
  },
  {
    id: "equal_guard",
    name: "Bouclier d’égalité",
    description: "L’équilibre devient votre meilleur allié.",
    slot: "guard",
    tier: 2,
    icon: 4,
    cost: { coins: 12, copper: 3, iron: 5 },
    stats: { power: 4, focus: 2, luck: 0 },
    sellPrice: 17,
    unlock: { anvil: 1, zone: "grove" },
  },
  {
    id: "compass_charm",
    name: "Compas de précision",
    description: "Pour tracer son chemin parmi les nombres.",
    slot: "charm",
    tier: 2,
    icon: 5,
    cost: { coins: 14, iron: 4, crystal: 1 },
    stats: { power: 3, focus: 2, luck: 2 },
    sellPrice: 20,
    unlock: { anvil: 1, zone: "grove" },
  },
  {
    id: "prism_hammer",
    name: "Marteau prismatique",
    description: "La lumière du cristal renforce vos explorations.",
    slot: "tool",
    tier: 3,
    icon: 6,
    cost: { coins: 25, iron: 5, crystal: 4 },
    stats: { power: 9, focus: 2, luck: 1 },
    sellPrice: 32,
    unlock: { anvil: 2, zone: "quarry" },
  },
  {
    id: "symmetry_guard",
    name: "Bouclier de symétrie",
    description: "Une création aussi solide qu’harmonieuse.",
    slot: "guard",
    tier: 3,
    icon: 7,
    cost: { coins: 24, iron: 4, crystal: 4 },
    stats: { power: 7, focus: 4, luck: 0 },
    sellPrice: 30,
    unlock: { anvil: 2, zone: "quarry" },
  },
  {
    id: "astrolabe",
    name: "Astrolabe des savants",
    description: "Un instrument pour voir plus loin dans le ciel des nombres.",
    slot: "charm",
    tier: 3,
    icon: 8,
    cost: { coins: 28, copper: 2, crystal: 6 },
    stats: { power: 5, focus: 4, luck: 3 },
    sellPrice: 35,
    unlock: { anvil: 2, zone: "quarry" },
  },
  {
    id: "master_emblem",
    name: "Emblème du maître",
    description: "La signature d’un atelier qui a exploré les trois régions.",
    slot: "charm",
    tier: 3,
    icon: 9,
    cost: { coins: 45, iron: 8, crystal: 8 },
    stats: { power: 8, focus: 5, luck: 4 },
    sellPrice: 55,
    unlock: { anvil: 3, zone: "observatory" },
  },
]);

/**
 * The anvil's first level costs no iron or crystal, and the tier 2 recipes and the quarry wait for
 * it. A new record has 20 coins and 12 copper; after one apprentice_hammer, 17 coins and 8 copper
 * remain, still enough for the 15 and 8 asked here.
 */
export const WORKSHOPS: readonly Workshop[] = frozen([
  {
    id: "anvil",
    name: "Enclume",
    description: "+1 puissance par niveau, et de nouveaux plans à découvrir.",
    maxLevel: 3,
    icon: "anvil",
    costs: [
      { coins: 15, copper: 8 },
      { coins: 35, copper: 8, iron: 8 },
      { coins: 65, iron: 12, crystal: 6 },
    ],
  },
  {
    id: "bellows",
    name: "Soufflet",
    description: "+1 minerai par niveau à chaque collecte réussie.",
    maxLevel: 3,
    icon: "bellows",
    costs: [
      { coins: 12, copper: 6 },
      { coins: 28, copper: 4, iron: 6 },
      { coins: 45, iron: 8, crystal: 4 },
    ],
  },
  {
    id: "library",
    name: "Bibliothèque",
    description: "Des coups de pouce supplémentaires pour comprendre les exercices.",
    maxLevel: 3,
    icon: "library",
    costs: [
      { coins: 12, copper: 5 },
      { coins: 30, iron: 5, crystal: 1 },
      { coins: 50, iron: 6, crystal: 4 },
    ],
  },
]);

/**
 * Each unlock names an earlier region, so the chain can be finished; a loop would keep its regions
 * closed. The power of prism_hammer, symmetry_guard and astrolabe adds up to 9 + 7 + 5 = 21,
 * exactly the minPower of the observatory, so weakening one of them makes that region harder to
 * reach.
 */
export const ZONES: readonly Zone[] = frozen([
  {
    id: "grove",
    name: "Clairière des additions",
    description: "Une première expédition accueillante, ouverte à tous les apprentis.",
    minPower: 0,
    icon: 0,
    unlock: {},
    reward: { coins: 12, copper: 6, iron: 2 },
    bonusMaterial: "copper",
  },
  {
    id: "quarry",
    name: "Carrière des équations",
    description: "Retrouvez le fer et les premiers cristaux au cœur de la roche.",
    minPower: 9,
    icon: 1,
    unlock: { zone: "grove", anvil: 1 },
    reward: { coins: 22, iron: 6, crystal: 2 },
    bonusMaterial: "iron",
  },
  {
    id: "observatory",
    name: "Observatoire des savants",
    description: "Une exploration sous les constellations, jusqu’à l’emblème du maître.",
    minPower: 21,
    icon: 2,
    unlock: { zone: "quarry", anvil: 2 },
    reward: { coins: 38, iron: 3, crystal: 6 },
    bonusMaterial: "crystal",
  },
]);

/**
 * Takes the list first and returns a lookup that keeps the list's entry type. The id is unknown
 * because economy.ts passes raw saved values: null, a number or "constructor" equals no id and
 * gives undefined. The first match wins, so a duplicate id would hide the later entry.
 */
const finder =
  <T extends Entry>(entries: readonly T[]) =>
  (id: unknown): T | undefined =>
    entries.find((entry) => entry.id === id);

export const material = finder(MATERIALS);
export const recipe = finder(RECIPES);
export const workshop = finder(WORKSHOPS);
export const zone = finder(ZONES);
