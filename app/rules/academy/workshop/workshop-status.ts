/*
 * Derives from a room what its workshop can make, deliver and still lacks. `status` normalizes the
 * record, counts the stock and sums the upgrades, and then combines these with the content lists.
 * `compare` measures needs against a stock for assemblies and commissions, while the inner `craft`
 * gives recipes and assemblies their shared fields. The contracts are worked out before the result
 * is built, because the chapters and the totals read them. Nothing is kept between calls.
 */
import { isCount } from "../../../core/record/record-shapes.ts";
import { type Counts, entryOf, idsOf, mapOf, partOf, sum } from "../values.ts";
import type { Solution, SolutionId } from "./commission-rows.ts";
import {
  type Assembly,
  allRecipes,
  assemblies,
  type Commission,
  type Contract,
  commissions,
  contracts,
  type Recipe,
  type WorkshopChapter,
  workshopChapters,
} from "./workshop-content.ts";
import { deposits, MAX_CRAFTED, normalize, stockCounts } from "./workshop-record.ts";

interface Craft {
  readonly crafted: number;
  readonly stock: number;
  readonly masteryRank: number;
  /**
   * Null once the last threshold is reached.
   */
  readonly nextMasteryAt: number | null;
  readonly upgradesAvailable: boolean;
  readonly specialtyAvailable: boolean;
  readonly unlocked: boolean;
  readonly maxed: boolean;
}

export interface IngredientCount {
  readonly id: string;
  readonly required: number;
  readonly available: number;
  readonly missing: number;
}

export type RecipeStatus = Recipe & Craft;

export type AssemblyStatus = Assembly &
  Craft & {
    readonly ingredientCounts: readonly IngredientCount[];
    /**
     * Holds just the ingredients that fall short, while `ingredientCounts` lists the covered ones
     * too.
     */
    readonly missingIngredients: Readonly<Counts>;
    readonly ingredientsReady: boolean;
  };

export interface ContractStatus extends Contract {
  readonly delivered: boolean;
  readonly unlocked: boolean;
  readonly missing: number;
  readonly ready: boolean;
}

export interface SolutionStatus extends Solution {
  readonly ingredientCounts: readonly IngredientCount[];
  readonly missing: Readonly<Counts>;
  readonly ready: boolean;
}

export interface CommissionStatus extends Commission {
  /**
   * Empty until the commission is delivered; the recorded choice is itself the mark of delivery.
   */
  readonly choice: SolutionId | "";
  readonly delivered: boolean;
  readonly unlocked: boolean;
  readonly upgradesAvailable: boolean;
  readonly choices: readonly SolutionStatus[];
  readonly selectedChoice: SolutionStatus | null;
}

interface WorkshopChapterStatus extends WorkshopChapter {
  readonly delivered: number;
  readonly total: number;
  readonly complete: boolean;
  readonly unlocked: boolean;
}

export type WorkshopStatus = ReturnType<typeof status>;

/**
 * With 2 compasses needed and 1 in stock, the count reads required 2, available 1, missing 1, and
 * `missing` becomes { compass: 1 }. A surplus counts as 0 missing, never as a negative number.
 */
function compare(needs: Readonly<Counts>, stock: Readonly<Counts>) {
  const ingredientCounts = Object.entries(needs).map(([id, required]): IngredientCount => {
    const available = entryOf(stock, id);
    return { id, required, available, missing: Math.max(required - available, 0) };
  });
  // Covered ingredients must stay out of `missing`, because callers take an empty object to mean
  // that everything is there.
  const lacking = ingredientCounts.filter(({ missing }) => missing > 0);
  return { ingredientCounts, missing: Object.fromEntries(lacking.map(({ id, missing }) => [id, missing])) };
}

const isEmpty = (counts: object) => Object.keys(counts).length === 0;

/** The state of recipes, contracts and commissions, computed from the room's record. */
export function status(room: unknown) {
  // A record that fails validation reads as a new workshop here, so the code below can rely on its
  // shape.
  const record = normalize(partOf(room, "workshop"));
  const { deliveries } = record;
  const { inventory, assemblyInventory } = stockCounts(record);
  // Both kinds of stock share one set of ids here. An assembly with the id of a recipe would hide
  // that recipe's stock.
  const stock = { ...inventory, ...assemblyInventory };
  // Records without a specialized part add nothing: spreading undefined is allowed.
  const made: Counts = { ...record.crafted, ...record.specialized?.crafted };
  const crafted = mapOf(idsOf(allRecipes()), (id) => made[id] ?? 0);
  const built = record.assemblies;
  // Adds the levels of all upgrades, so four upgrades at level 3 give 12 to compare with
  // `minUpgrades`. Values that are not counts are left out of the sum.
  const upgrades = sum(Object.values(partOf(room, "upgrades") ?? {}).filter((level) => isCount(level)));

  // Serves assemblies as well, which carry the same four fields. The thresholds must ascend,
  // because `find` takes the first one above the count: with 5, 10 and 20, a count of 12 gives
  // rank 2 and the next mastery at 20.
  const craft = ({ id, mastery, minUpgrades, specialty }: Recipe, count: number): Craft => {
    const upgradesAvailable = upgrades >= minUpgrades;
    // A recipe without a specialty is open to every room.
    const specialtyAvailable = !specialty || specialty === partOf(room, "specialty");
    return {
      crafted: count,
      stock: entryOf(stock, id),
      masteryRank: mastery.filter((threshold) => count >= threshold).length,
      nextMasteryAt: mastery.find((threshold) => count < threshold) ?? null,
      upgradesAvailable,
      specialtyAvailable,
      unlocked: upgradesAvailable && specialtyAvailable,
      maxed: count >= MAX_CRAFTED,
    };
  };

  // A contract opens when the one before it is delivered; one without a predecessor is open from
  // the start. Its `missing` looks at recipe stock alone: 3 wanted with 1 in stock leaves 2. The
  // list order matters, since `currentContract` is the first undelivered entry.
  const contractList = contracts().map((contract): ContractStatus => {
    const delivered = deliveries[contract.id] === 1;
    const unlocked = !contract.previousId || deliveries[contract.previousId] === 1;
    const missing = Math.max(contract.quantity - entryOf(inventory, contract.recipeId), 0);
    return { ...contract, delivered, unlocked, missing, ready: !delivered && unlocked && missing === 0 };
  });

  return {
    deposited: deposits(record),
    crafted,
    inventory,
    assemblyInventory,
    deliveries,
    recipes: allRecipes().map((recipe): RecipeStatus => ({ ...recipe, ...craft(recipe, entryOf(crafted, recipe.id)) })),
    assemblies: assemblies().map((assembly): AssemblyStatus => {
      // Ingredients come from recipe stock alone, so an assembly cannot count towards another one.
      const { ingredientCounts, missing } = compare(assembly.ingredients, inventory);
      return {
        ...assembly,
        ...craft(assembly, built?.crafted[assembly.id] ?? 0),
        ingredientCounts,
        missingIngredients: missing,
        ingredientsReady: isEmpty(missing),
      };
    }),
    contracts: contractList,
    commissions: commissions().map((commission): CommissionStatus => {
      const choice = built?.commissions[commission.id] ?? "";
      const delivered = choice !== "";
      const unlocked = upgrades >= commission.minUpgrades;
      const choices = commission.alternatives.map((solution): SolutionStatus => {
        // Uses the merged stock, because a solution may ask for finished assemblies.
        const compared = compare(solution.requirements, stock);
        // After delivery no alternative is ready any more, not even the chosen one.
        return { ...solution, ...compared, ready: !delivered && unlocked && isEmpty(compared.missing) };
      });
      const selectedChoice = choices.find(({ id }) => id === choice) ?? null;
      return { ...commission, choice, delivered, unlocked, upgradesAvailable: unlocked, choices, selectedChoice };
    }),
    chapters: workshopChapters().map((chapter): WorkshopChapterStatus => {
      // Filtering keeps the contract order, so entry 0 is the chapter's first contract and the
      // chapter opens together with it.
      const own = contractList.filter(({ chapterId }) => chapterId === chapter.id);
      const delivered = own.filter((contract) => contract.delivered).length;
      return {
        ...chapter,
        delivered,
        total: own.length,
        complete: delivered === own.length,
        unlocked: entryOf(own, 0).unlocked,
      };
    }),
    currentContract: contractList.find(({ delivered }) => !delivered) ?? null,
    completedContracts: contractList.filter(({ delivered }) => delivered).length,
    totalContracts: contractList.length,
    craftedTotal: sum([...Object.values(crafted), ...Object.values(built?.crafted ?? {})]),
    complete: contractList.every(({ delivered }) => delivered),
  };
}
