// Recipes, contracts and commissions of the personal workshop.
import { frozenOnFirstUse, lookup, ruleModule } from "../rule-module.ts";
import { VISITORS } from "../visitors.ts";
import { type CommissionRow, commissionRows } from "./commission-rows.ts";
import { type ChapterRow, type ContractRow, storyRows } from "./contract-rows.ts";
import {
  type AssemblyRow,
  assemblyRows,
  baseRecipeRows,
  type RecipeRow,
  specializedRecipeRows,
} from "./recipe-rows.ts";

interface Crafted {
  readonly artId: string;
  /** Quantity made that each rank of mastery needs. */
  readonly mastery: readonly number[];
}

export type Recipe = RecipeRow & Crafted;
export type Assembly = AssemblyRow & Crafted & { readonly kind: "assembly" };
export type Commission = CommissionRow & { readonly visitorName: string };

export interface Contract extends ContractRow {
  readonly chapterId: string;
  /** Position among the contracts of all chapters. */
  readonly order: number;
  /** The contract that must be delivered first. */
  readonly previousId: string | null;
  readonly visitorName: string;
  /**
   * Pieces of `recipeId` that a delivery consumes, 1 for every contract.
   */
  readonly quantity: number;
}

/**
 * The contracts are replaced by their ids, so a contract has to be looked up with `contract`.
 */
export interface WorkshopChapter extends Omit<ChapterRow, "contracts"> {
  readonly contractIds: readonly string[];
}

/**
 * All recipes and assemblies share these thresholds: 2 pieces made reach the first rank, 3 the
 * second and 6 the last.
 */
const crafted = <Row extends RecipeRow>(row: Row): Row & Crafted => ({ ...row, artId: row.id, mastery: [1, 3, 6] });

export const baseRecipes = frozenOnFirstUse((): readonly Recipe[] => baseRecipeRows().map(crafted));
export const specializedRecipes = frozenOnFirstUse((): readonly Recipe[] => specializedRecipeRows().map(crafted));
/** The recipes whose things can be deposited at a school. */
export const allRecipes = frozenOnFirstUse((): readonly Recipe[] => [...baseRecipes(), ...specializedRecipes()]);
export const assemblies = frozenOnFirstUse((): readonly Assembly[] =>
  assemblyRows().map((row) => ({ ...crafted(row), kind: "assembly" })),
);
/**
 * The visitor's name is resolved here once, so that messages such as the delivery summary need no
 * second lookup.
 */
export const commissions = frozenOnFirstUse((): readonly Commission[] =>
  commissionRows().map((row) => ({ ...row, visitorName: VISITORS[row.visitorId] })),
);
/**
 * The chapters are flattened before the second `map`, so `order` and `previousId` run on across
 * chapters. `garden-sections` opens the second chapter with order 4 and follows `welcome-sign`;
 * only `greenhouse-path`, at 0, has no predecessor and gets null.
 */
export const contracts = frozenOnFirstUse((): readonly Contract[] =>
  storyRows()
    .flatMap((chapter) => chapter.contracts.map((contract) => ({ ...contract, chapterId: chapter.id })))
    .map((contract, order, all) => ({
      ...contract,
      order,
      previousId: all[order - 1]?.id ?? null,
      visitorName: VISITORS[contract.visitorId],
      quantity: 1,
    })),
);
export const workshopChapters = frozenOnFirstUse((): readonly WorkshopChapter[] =>
  storyRows().map(({ contracts, ...chapter }) => ({ ...chapter, contractIds: contracts.map(({ id }) => id) })),
);

export const assembly = lookup(assemblies);
/**
 * Finds assemblies as well, although `allRecipes` leaves them out. `craft` relies on this to name
 * any creation.
 */
export const recipe = (id: unknown): Recipe | Assembly | undefined => lookup(allRecipes)(id) ?? assembly(id);
export const commission = lookup(commissions);
export const contract = lookup(contracts);
export const workshopChapter = lookup(workshopChapters);

/**
 * Groups the lookups and the lists under one object. `ALL_RECIPES` does not contain the
 * assemblies, so code that needs every creation must also read `ASSEMBLIES`.
 */
export const AcademyWorkshopContent = ruleModule(
  { recipe, assembly, commission, contract, chapter: workshopChapter },
  {
    RECIPES: baseRecipes,
    SPECIALIZED_RECIPES: specializedRecipes,
    ALL_RECIPES: allRecipes,
    ASSEMBLIES: assemblies,
    COMMISSIONS: commissions,
    CONTRACTS: contracts,
    CHAPTERS: workshopChapters,
  },
);
