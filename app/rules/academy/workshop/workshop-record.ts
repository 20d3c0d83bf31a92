// The record counts what was made and given away. The stock is computed from it, so a copy that gave away more than it
// made is recognised as invalid. No count ever decreases.
import { isCount, isStorageRecord, type UnknownRecord } from "../../../core/record/record-shapes.ts";
import { type Counts, change, entryOf, hasExactly, idsOf, isMapOf, LIMIT, mapOf, sum } from "../values.ts";
import type { SolutionId } from "./commission-rows.ts";
import { allRecipes, assemblies, baseRecipes, commissions, contracts, specializedRecipes } from "./workshop-content.ts";

export interface WorkshopRecord {
  /** Format 1 allows 99 of each recipe; the hundredth changes the record to format 2. */
  format: 1 | 2;
  crafted: Counts;
  /** 1 for a delivered contract, else 0. */
  deliveries: Counts;
  /** Things deposited at schools, by base recipe. */
  deposited?: Counts;
  specialized?: { crafted: Counts; deposited: Counts };
  assemblies?: { crafted: Counts; commissions: Record<string, SolutionId | ""> };
}

export const FORMAT = 1;
export const RENEWABLE_FORMAT = 2;
export const LEGACY_MAX_CRAFTED = 99;
export const MAX_CRAFTED = LIMIT;

const zeros = (list: readonly { readonly id: string }[]): Counts => mapOf(idsOf(list), () => 0);

export const create = (): WorkshopRecord => ({
  format: FORMAT,
  crafted: zeros(baseRecipes()),
  deliveries: zeros(contracts()),
});
export const createSpecialized = () => ({
  crafted: zeros(specializedRecipes()),
  deposited: zeros(specializedRecipes()),
});
export const createAssemblies = (): NonNullable<WorkshopRecord["assemblies"]> => ({
  crafted: zeros(assemblies()),
  commissions: mapOf(idsOf(commissions()), () => ""),
});

/** The stock by recipe and assembly. A negative number means an invalid record. */
export function stockCounts({ crafted, deliveries, deposited, specialized, assemblies: built }: WorkshopRecord) {
  const stock: Counts = {
    ...zeros([...allRecipes(), ...assemblies()]),
    ...crafted,
    ...specialized?.crafted,
    ...built?.crafted,
  };
  const take = (needs: Readonly<Counts> = {}, times = 1) => {
    for (const [id, count] of Object.entries(needs)) change(stock, id, -count * times);
  };
  take(deposited);
  take(specialized?.deposited);
  for (const { id, recipeId, quantity } of contracts()) take({ [recipeId]: quantity }, deliveries[id]);
  for (const { id, ingredients } of assemblies()) take(ingredients, built?.crafted[id] ?? 0);
  for (const { id, alternatives } of commissions())
    take(alternatives.find((solution) => solution.id === built?.commissions[id])?.requirements);
  return {
    inventory: mapOf(idsOf(allRecipes()), (id) => entryOf(stock, id)),
    assemblyInventory: mapOf(idsOf(assemblies()), (id) => entryOf(stock, id)),
  };
}

const OPTIONAL = ["deposited", "specialized", "assemblies"];
const isSolution = (choice: unknown) => choice === "" || choice === "simple" || choice === "advanced";

function isWellFormed(value: unknown): value is WorkshopRecord {
  if (!isStorageRecord(value)) return false;
  const parts = OPTIONAL.filter((name) => Object.hasOwn(value, name));
  if (!hasExactly(value, ["format", "crafted", "deliveries", ...parts])) return false;
  const { format, crafted, deliveries, deposited, specialized, assemblies: built } = value;
  if (format !== FORMAT && format !== RENEWABLE_FORMAT) return false;

  const isMade = (count: unknown) => isCount(count, MAX_CRAFTED);
  const isMadeInFormat = (count: unknown) => isCount(count, format === FORMAT ? LEGACY_MAX_CRAFTED : MAX_CRAFTED);
  const isSpecialized = ({ crafted, deposited }: UnknownRecord) =>
    [crafted, deposited].every((counts) => isMapOf(counts, idsOf(specializedRecipes()), isMade)) &&
    idsOf(specializedRecipes()).every((id) => entryOf(deposited as Counts, id) <= entryOf(crafted as Counts, id));
  const isBuilt = ({ crafted, commissions: chosen }: UnknownRecord) =>
    isMapOf(crafted, idsOf(assemblies()), isMade) && isMapOf(chosen, idsOf(commissions()), isSolution);

  return (
    isMapOf(crafted, idsOf(baseRecipes()), isMadeInFormat) &&
    isMapOf(deliveries, idsOf(contracts()), (count) => isCount(count, 1)) &&
    (!parts.includes("deposited") || isMapOf(deposited, idsOf(baseRecipes()), isMadeInFormat)) &&
    (!parts.includes("specialized") ||
      (hasExactly(specialized, ["crafted", "deposited"]) && isSpecialized(specialized))) &&
    (!parts.includes("assemblies") || (hasExactly(built, ["crafted", "commissions"]) && isBuilt(built)))
  );
}

export function isWorkshopRecord(value: unknown): value is WorkshopRecord {
  if (!isWellFormed(value)) return false;
  const { deliveries } = value;
  const { inventory, assemblyInventory } = stockCounts(value);
  return (
    contracts().every(({ id, previousId }) => !deliveries[id] || !previousId || deliveries[previousId]) &&
    [...Object.values(inventory), ...Object.values(assemblyInventory)].every((count) => isCount(count))
  );
}

/** The workshop of a room, or the value itself when it is a workshop record; null when neither is valid. */
function workshopOf(value: unknown): WorkshopRecord | null {
  const record = isStorageRecord(value) && value.workshop !== undefined ? value.workshop : value;
  return isWorkshopRecord(record) ? record : null;
}

export const valid = (value: unknown): boolean => workshopOf(value) !== null;

/** A copy, without `deposited` when it is all zeros. */
export function normalize(value: unknown): WorkshopRecord {
  const record = workshopOf(value);
  if (!record) return create();
  const copy = structuredClone(record);
  if (copy.deposited && sum(Object.values(copy.deposited)) === 0) delete copy.deposited;
  return copy;
}

export function hasProgress(value: unknown): boolean {
  const record = workshopOf(value);
  if (!record) return false;
  const { crafted, deliveries, specialized, assemblies: built } = record;
  return Boolean(specialized || built) || [crafted, deliveries].some((counts) => sum(Object.values(counts)) > 0);
}

/** Things deposited at schools, by recipe. */
export function deposits(value: unknown): Counts {
  const record = workshopOf(value);
  return { ...zeros(allRecipes()), ...record?.deposited, ...record?.specialized?.deposited };
}

export const hasDeposits = (value: unknown): boolean => sum(Object.values(deposits(value))) > 0;

// The following functions tell which parts of the record a program version must support.
export const needsNewCapability = (value: unknown): boolean => workshopOf(value)?.format === RENEWABLE_FORMAT;
export const needsSpecializedCapability = (value: unknown): boolean => workshopOf(value)?.specialized !== undefined;
export const needsLivingCapability = (value: unknown): boolean => workshopOf(value)?.assemblies !== undefined;

/**
 * The record with these deposits by recipe, or null when the workshop cannot have them. A total below the current one
 * is refused, so that a deposit that a school has confirmed never returns to the player.
 */
export function withDeposits(value: unknown, totals: unknown): WorkshopRecord | null {
  const record = workshopOf(value);
  const all = idsOf(allRecipes());
  const isTotal = (count: unknown) => isCount(count, MAX_CRAFTED);
  if (!record || ![idsOf(baseRecipes()), all].some((ids) => isMapOf(totals, ids, isTotal))) return null;
  const before = deposits(record);
  const after = { ...before, ...(totals as Counts) };
  if (all.some((id) => entryOf(after, id) < entryOf(before, id))) return null;

  const copy = normalize(record);
  const given = (list: readonly { readonly id: string }[]) => mapOf(idsOf(list), (id) => entryOf(after, id));
  copy.deposited = given(baseRecipes());
  const ofSpecialized = given(specializedRecipes());
  if (copy.specialized || sum(Object.values(ofSpecialized)) > 0)
    copy.specialized = { ...(copy.specialized ?? createSpecialized()), deposited: ofSpecialized };
  return isWorkshopRecord(copy) ? normalize(copy) : null;
}
