/*
 * Assembles the public face of the journey rules from the modules that implement them. Functions
 * go into ruleModule as the first argument and catalogues as the second, and readers of the result
 * use a catalogue as a plain list, as in STORIES[1].
 */
import { ruleModule } from "../rule-module.ts";
import { expeditionPreview, expeditionStatus } from "./expeditions.ts";
import * as catalogues from "./journey-catalogues.ts";
import { create, normalize, valid } from "./journey-record.ts";
import { chapterStatus, stats, storyStatus } from "./progress.ts";
import { validTeam } from "./trip.ts";

const { apprentice, research, chapter, ambience, boss, role, route, order, apprenticeRole } = catalogues;

/**
 * The values are the catalogue functions themselves, not their results, so loading this module
 * builds no catalogue.
 */
export const journeyCatalogues = {
  APPRENTICES: catalogues.apprentices,
  RESEARCH: catalogues.researches,
  CHAPTERS: catalogues.chapters,
  AMBIENCES: catalogues.ambiences,
  BOSSES: catalogues.bosses,
  ROLES: catalogues.roles,
  ROUTES: catalogues.routes,
  ORDERS: catalogues.orders,
  STORIES: catalogues.stories,
};

/** The long journey of an academy: apprentices, research, chapters, visitors and expeditions. */
export const AcademyJourney = ruleModule(
  {
    apprentice,
    research,
    chapter,
    ambience,
    boss,
    role,
    route,
    order,
    apprenticeRole,
    create,
    valid,
    normalize,
    stats,
    chapterStatus,
    storyStatus,
    validTeam,
    expeditionPreview,
    expeditionStatus,
  },
  journeyCatalogues,
);
