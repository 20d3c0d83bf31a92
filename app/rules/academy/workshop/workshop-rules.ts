/*
 * Gathers the workshop's record functions, content lookups, status and actions into one object, so
 * that callers reach them through a single import. No rule is worked out here: `ruleModule`
 * receives the imported members as they are. Its second argument takes the content lists under
 * upper-case names, and functions such as `allRecipes` are handed over uncalled.
 */
import { ruleModule } from "../rule-module.ts";
import { canAction, commit } from "./workshop-actions.ts";
import * as content from "./workshop-content.ts";
import * as record from "./workshop-record.ts";
import { status } from "./workshop-status.ts";

/**
 * `workshopChapter` becomes `chapter`, since the shorthand key below takes its name from the local
 * constant.
 */
const { recipe, assembly, commission, contract, workshopChapter: chapter } = content;
const { FORMAT, RENEWABLE_FORMAT, LEGACY_MAX_CRAFTED, MAX_CRAFTED } = record;
const { create, createSpecialized, createAssemblies, valid, normalize, hasProgress } = record;
const { deposits, hasDeposits, withDeposits } = record;
const { needsNewCapability, needsSpecializedCapability, needsLivingCapability } = record;

/** Records, stock and actions of the personal workshop in one object. */
export const AcademyWorkshopRules = ruleModule(
  {
    FORMAT,
    RENEWABLE_FORMAT,
    LEGACY_MAX_CRAFTED,
    MAX_CRAFTED,
    create,
    createSpecialized,
    createAssemblies,
    valid,
    normalize,
    hasProgress,
    deposits,
    hasDeposits,
    withDeposits,
    needsNewCapability,
    needsSpecializedCapability,
    needsLivingCapability,
    status,
    canAction,
    commit,
    recipe,
    assembly,
    commission,
    contract,
    chapter,
  },
  {
    BASE_RECIPES: content.baseRecipes,
    SPECIALIZED_RECIPES: content.specializedRecipes,
    RECIPES: content.allRecipes,
    ASSEMBLIES: content.assemblies,
    COMMISSIONS: content.commissions,
    CONTRACTS: content.contracts,
    CHAPTERS: content.workshopChapters,
  },
);
