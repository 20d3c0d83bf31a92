// The saved record of a player's forge: creates, repairs and checks it, and chooses between the records of two devices.
import { MAX_DATE } from "../../core/durations.ts";
import { isCount, isStorageRecord, listOf, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { isOwnerId, isReceiptId } from "../record-ids.ts";
import { type Post, RECIPES, RESOURCES, type Region, type Resource, recipe, SLOTS, type Slot } from "./catalogue.ts";

export const SCHEMA = 1;
export const LIMIT = 1_000_000;
export const RECEIPT_LIMIT = 200;
export const REVISION_LIMIT = 1_000_000_000;
const TOTAL_LIMIT = 10_000_000_000;
/** The highest value of mastery, tempering and each part of the workshop. */
export const STEP_LIMIT = 3;

const POSTS: readonly Post[] = ["anvil", "bellows", "library"];
const REGIONS: readonly Region[] = ["grove", "quarry", "observatory"];
const TOTALS = ["forged", "sold", "expeditions", "upgraded", "mined", "mathCorrect", "perfect"] as const;
const RECIPE_IDS = RECIPES.map(({ id }) => id);

/** Numbers by recipe id. A zero is left out. */
type RecipeCounts = Record<string, number>;

/** Devices compare records as JSON text, so the order of the fields is part of the format. */
export interface ForgeEconomy {
  schema: typeof SCHEMA;
  ownerId: string;
  /** The number of actions applied. */
  revision: number;
  updatedAt: number;
  resources: Record<Resource, number>;
  inventory: RecipeCounts;
  crafted: RecipeCounts;
  /** The number of perfect crafts. Each adds a coin to the price. */
  mastery: RecipeCounts;
  /** Each step adds 1 power while the item is equipped. */
  tempering: RecipeCounts;
  equipment: Record<Slot, string>;
  workshop: Record<Post, number>;
  /** The number of completed expeditions. */
  zones: Record<Region, number>;
  totals: Record<(typeof TOTALS)[number], number>;
  /** The ids of the last actions, oldest first, so that none is applied twice. */
  receipts: string[];
}

export const clamp = (value: unknown, max: number): number =>
  Number.isFinite(value) ? Math.min(Math.max(Math.floor(value as number), 0), max) : 0;

const mapOf = <Key extends string, T>(keys: readonly Key[], value: (key: Key) => T) =>
  Object.fromEntries(keys.map((key) => [key, value(key)])) as Record<Key, T>;

export function create(ownerId: unknown): ForgeEconomy {
  return {
    schema: SCHEMA,
    ownerId: isOwnerId(ownerId) ? ownerId : "",
    revision: 0,
    updatedAt: 0,
    resources: { coins: 20, copper: 12, iron: 0, crystal: 0 },
    inventory: {},
    crafted: {},
    mastery: {},
    tempering: {},
    equipment: mapOf(SLOTS, () => ""),
    workshop: mapOf(POSTS, () => 0),
    zones: mapOf(REGIONS, () => 0),
    totals: mapOf(TOTALS, () => 0),
    receipts: [],
  };
}

const sum = (counts: Record<string, number>) => Object.values(counts).reduce((total, count) => total + count, 0);

/** Turns any stored value into a usable record. Another owner's record is replaced by a new one. */
export function normalize(raw: unknown, ownerId: unknown): ForgeEconomy {
  if (!isStorageRecord(raw) || raw.schema !== SCHEMA || raw.ownerId !== ownerId || !isOwnerId(ownerId))
    return create(ownerId);

  const section = (name: string): UnknownRecord => recordOf(raw[name]);
  const counts = <Key extends string>(name: string, keys: readonly Key[], max: number) => {
    const stored = section(name);
    return mapOf(keys, (key) => clamp(stored[key], max));
  };
  const byRecipe = (count: (id: string) => number): RecipeCounts =>
    Object.fromEntries(RECIPE_IDS.map((id) => [id, count(id)] as const).filter(([, number]) => number > 0));

  const inventory = byRecipe((id) => clamp(section("inventory")[id], LIMIT));
  const crafted = byRecipe((id) => Math.max(clamp(section("crafted")[id], LIMIT), inventory[id] ?? 0));
  const zones = counts("zones", REGIONS, LIMIT);
  const totals = counts("totals", TOTALS, TOTAL_LIMIT);
  return {
    schema: SCHEMA,
    ownerId,
    revision: clamp(raw.revision, REVISION_LIMIT),
    updatedAt: clamp(raw.updatedAt, MAX_DATE),
    resources: counts("resources", RESOURCES, LIMIT),
    inventory,
    crafted,
    mastery: byRecipe((id) => clamp(section("mastery")[id], STEP_LIMIT)),
    tempering: byRecipe((id) => clamp(section("tempering")[id], STEP_LIMIT)),
    equipment: mapOf(SLOTS, (slot) => {
      const item = recipe(section("equipment")[slot]);
      return item?.slot === slot && inventory[item.id] ? item.id : "";
    }),
    workshop: counts("workshop", POSTS, STEP_LIMIT),
    zones,
    totals: {
      ...totals,
      forged: Math.max(totals.forged, sum(crafted)),
      expeditions: Math.max(totals.expeditions, sum(zones)),
    },
    receipts: [...new Set(listOf(raw.receipts).filter(isReceiptId))].slice(-RECEIPT_LIMIT),
  };
}

/** Whether the value contains only counts under known keys. With `complete`, every key must be present. */
function areCounts(value: unknown, keys: readonly string[], max: number, complete = false): boolean {
  if (!isStorageRecord(value)) return false;
  const own = Object.keys(value);
  return (
    own.every((key) => keys.includes(key) && isCount(value[key], max)) && (!complete || own.length === keys.length)
  );
}

function isEquipment(value: unknown, inventory: UnknownRecord): boolean {
  if (!isStorageRecord(value) || Object.keys(value).length !== SLOTS.length) return false;
  return SLOTS.every((slot) => {
    const item = recipe(value[slot]);
    return value[slot] === "" || (item?.slot === slot && Number(inventory[item.id] ?? 0) > 0);
  });
}

const areReceipts = (value: unknown): boolean =>
  Array.isArray(value) &&
  value.length <= RECEIPT_LIMIT &&
  value.every(isReceiptId) &&
  new Set(value).size === value.length;

/** Used for records that devices and server exchange. A damaged one is refused, not repaired. */
export const isValidSnapshot = (raw: unknown, ownerId: unknown): boolean =>
  isStorageRecord(raw) &&
  raw.schema === SCHEMA &&
  raw.ownerId === ownerId &&
  isOwnerId(ownerId) &&
  isCount(raw.revision, REVISION_LIMIT) &&
  isCount(raw.updatedAt, MAX_DATE) &&
  areCounts(raw.resources, RESOURCES, LIMIT, true) &&
  areCounts(raw.inventory, RECIPE_IDS, LIMIT) &&
  areCounts(raw.crafted, RECIPE_IDS, LIMIT) &&
  areCounts(raw.mastery, RECIPE_IDS, STEP_LIMIT) &&
  areCounts(raw.tempering, RECIPE_IDS, STEP_LIMIT) &&
  areCounts(raw.workshop, POSTS, STEP_LIMIT, true) &&
  areCounts(raw.zones, REGIONS, LIMIT, true) &&
  areCounts(raw.totals, TOTALS, TOTAL_LIMIT, true) &&
  isEquipment(raw.equipment, raw.inventory as UnknownRecord) &&
  areReceipts(raw.receipts);

/**
 * Chooses one whole record. Mixing both would spend resources twice. The result does not depend on the order, so every device
 * and the server choose the same.
 */
export function merge(local: unknown, remote: unknown, ownerId: unknown): ForgeEconomy {
  const [first, second] = [local, remote]
    .filter((side) => isValidSnapshot(side, ownerId))
    .map((side) => normalize(side, ownerId));
  if (!first || !second) return first ?? create(ownerId);
  const lead = first.revision - second.revision || first.updatedAt - second.updatedAt;
  return lead > 0 || (lead === 0 && JSON.stringify(first) >= JSON.stringify(second)) ? first : second;
}
