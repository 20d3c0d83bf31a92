/*
 * Gathers the constants, functions and catalogues of the academy's rule files into one exported
 * object and adds no rule of its own. Members arrive through direct imports, through destructuring
 * of the journey and workshop objects, and through the two namespace imports. ruleModule then
 * takes them in two groups, with functions and constants first and catalogues second. The
 * destructuring runs while the module loads, so the objects it reads must exist by then.
 */
import { LEVELS } from "../../../core/catalogue/tables.ts";
import { AcademyClassroom } from "../classroom/classroom.ts";
import { AcademyLife } from "../classroom/duties.ts";
import { AcademyJourney, journeyCatalogues } from "../journey/journey.ts";
import { RESOURCES } from "../resources.ts";
import { ruleModule } from "../rule-module.ts";
import { LIMIT } from "../values.ts";
import { AcademyWorkshopRules } from "../workshop/workshop-rules.ts";
import { normalizeRun } from "./exercise-run.ts";
import { canPlace, DEFAULT_LAYOUT, ENTRANCE_CELLS, footprint, GRID_SIZE, occupiedCells } from "./floor-plan.ts";
import { apply, canAction } from "./room-actions.ts";
import * as catalogues from "./room-catalogues.ts";
import { goal } from "./room-goal.ts";
import { matchesSnapshot, merge, snapshotCapability } from "./room-merge.ts";
import * as record from "./room-record.ts";

/**
 * Functions taken out of their object this way lose it as `this`, so they must not depend on it.
 */
const { apprentice, research, ambience, boss, role, route, apprenticeRole, order } = AcademyJourney;
const { chapterStatus, expeditionStatus, expeditionPreview, storyStatus, stats: journeyStats } = AcademyJourney;
/**
 * Renamed because names such as status or recipe would be ambiguous in the combined object;
 * journeyStats likewise leaves the name stats to the room record.
 */
const { recipe: theoryRecipe, contract: theoryContract } = AcademyWorkshopRules;
const { status: workshopStatus, hasProgress: workshopHasProgress } = AcademyWorkshopRules;
/**
 * These are the lookups by id from the catalogues. The action kinds named mission and upgrade are
 * different objects with the same names.
 */
const { specialty, upgrade, mission, project, projectGoal, projectUnlocked } = catalogues;
const { SCHEMA, TOTAL_LIMIT, RECEIPT_LIMIT, create, normalize, isValidSnapshot, stats } = record;

/** All rules of a player's own academy in one object. */
export const AcademyRules = ruleModule(
  {
    SCHEMA,
    LIMIT,
    TOTAL_LIMIT,
    RECEIPT_LIMIT,
    GRID_SIZE,
    DEFAULT_LAYOUT,
    ENTRANCE_CELLS,
    LEVELS,
    RESOURCES,
    CLASSROOM: AcademyClassroom,
    LIFE: AcademyLife,
    WORKSHOP: AcademyWorkshopRules,
    create,
    normalize,
    isValidSnapshot,
    stats,
    specialty,
    upgrade,
    mission,
    project,
    projectGoal,
    projectUnlocked,
    footprint,
    canPlace,
    occupiedCells,
    canAction,
    apply,
    goal,
    normalizeRun,
    merge,
    matchesSnapshot,
    snapshotCapability,
    apprentice,
    research,
    ambience,
    boss,
    role,
    route,
    apprenticeRole,
    order,
    journeyStats,
    chapterStatus,
    storyStatus,
    expeditionPreview,
    expeditionStatus,
    theoryRecipe,
    theoryContract,
    workshopStatus,
    workshopHasProgress,
  },
  {
    ...journeyCatalogues,
    SPECIALTIES: catalogues.specialties,
    UPGRADES: catalogues.upgrades,
    EQUIPMENT: catalogues.equipment,
    MISSIONS: catalogues.missions,
    PROJECTS: catalogues.projects,
  },
);
