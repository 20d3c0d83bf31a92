// All tables that survive a restart, in the order of the state file. How a table is stored is declared in its own file.
import { deletedAccountIds, rankings } from "./accounts/account-table.ts";
import { teacherClasses } from "./classes/class-table.ts";
import { homeworkRequests, homeworks } from "./classes/homework-table.ts";
import { classBattleData, teacherBattleArchives } from "./contests/class-battle-table.ts";
import { schoolWarData } from "./contests/school-war-table.ts";
import { dailyAnalytics } from "./operator/analytics-table.ts";
import { onlineDailyBuckets } from "./operator/online-table.ts";
import { releaseNotice } from "./operator/release-notice-table.ts";
import { leagueData } from "./rankings/league-table.ts";
import { ascensionRankings, dailyScores, soloRankings, weeklyScores } from "./rankings/ranking-tables.ts";
import { betaSignups } from "./request/beta-signup-table.ts";
import { clock } from "./state/clock-table.ts";

/**
 * The keys matter beyond this object: they become the property names in `StoredTables`, and
 * `createStoredTables` uses them instead of the `name` inside each section.
 */
export const storedSections = {
  rankings,
  deletedAccountIds,
  weeklyScores,
  dailyScores,
  soloRankings,
  dailyAnalytics,
  onlineDailyBuckets,
  schoolWarData,
  classBattleData,
  teacherClasses,
  ascensionRankings,
  homeworks,
  teacherBattleArchives,
  leagueData,
  releaseNotice,
  betaSignups,
  homeworkRequests,
  clock,
};

type Sections = typeof storedSections;

/**
 * Derived from what each `create` returns, so a section added above gets its exact type here
 * without a second list to maintain.
 */
export type StoredTables = { readonly [Name in keyof Sections]: ReturnType<Sections[Name]["create"]> };

/**
 * Calls every `create` once, in the order above. `Object.fromEntries` loses the link between a key
 * and its type, so the cast restores it; it holds because keys and contents come from the same
 * entries.
 */
export const createStoredTables = (): StoredTables =>
  Object.fromEntries(Object.entries(storedSections).map(([name, { create }]) => [name, create()])) as StoredTables;
