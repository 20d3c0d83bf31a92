/*
 * Gathers the functions, limits and tables of the identity, management and directory modules into
 * one object, so that callers need a single import. It adds no rule of its own. `ROLES`, `EMBLEMS`
 * and `GUILD_COLORS` go to `ruleModule` in a separate second argument, apart from the plain
 * functions and numbers.
 */
import { ruleModule } from "../rule-module.ts";
import * as directory from "./guild-directory.ts";
import { emblems, guildColors, identity, validIdentity } from "./guild-identity.ts";
import * as management from "./guild-management.ts";

const { createManagement, validManagement, normalizeManagement, settings, MAX_DESCRIPTION } = management;
const { role, permissions, canModerate, guildRoles } = management;
const { PROJECT_GOALS, RAID_GOALS, MAX_QUERY, MAX_PAGE_SIZE } = directory;
const { scoreDetails, score, publicView, queryKey, search, ranking } = directory;

/** Roles, settings and directory of schools in one object. */
export const AcademyGuildRules = ruleModule(
  {
    PROJECT_GOALS,
    RAID_GOALS,
    MAX_QUERY,
    MAX_DESCRIPTION,
    MAX_PAGE_SIZE,
    createManagement,
    validManagement,
    normalizeManagement,
    settings,
    validIdentity,
    identity,
    role,
    permissions,
    canModerate,
    scoreDetails,
    score,
    publicView,
    queryKey,
    search,
    ranking,
  },
  { ROLES: guildRoles, EMBLEMS: emblems, GUILD_COLORS: guildColors },
);
