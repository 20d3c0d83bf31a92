// Schools compete for a week with the best score of every pupil.

import { getDayKey } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { SCHOOL_WAR_MAX_ATTEMPTS, SCHOOL_WAR_MIN_PLAYERS } from "../server-limits.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { getSchoolCategory, SCHOOL_CATEGORIES, type SchoolCategory } from "../week-keys.ts";
import type { SchoolWarSchool } from "./school-war-table.ts";
import { turnWeek } from "./week-turn.ts";
import { averageOf, recordAttempt, scorersOf } from "./weekly-teams.ts";

/**
 * Older weeks leave the history, and archiveWeek keeps only the name of their winning school.
 */
const ARCHIVED_WEEKS = 12;
const TOP_SCORES = 5;
const TOP_SCHOOLS = 5;

/** The players with the highest score, or none when too few pupils have played for the school. */
function bestOf(team: ReadonlyRow<SchoolWarSchool>): string[] {
  // The first scorer's score serves as the highest below, so scorersOf must put the best first.
  // Pupils who share that score are all returned.
  const scorers = scorersOf(team);
  if (scorers.length < SCHOOL_WAR_MIN_PLAYERS) return [];
  return scorers.filter(([, { bestScore }]) => bestScore === scorers[0]![1].bestScore).map(([id]) => id);
}

/** The number of weeks that a school has won. */
export const victoriesOf = ({ schoolWarData }: ServerContext, name: string): number =>
  [...schoolWarData.earlierWinners, ...schoolWarData.history.map(({ schools }) => schools[0]?.school)].filter(
    (winner) => winner === name,
  ).length;

/**
 * Must run while the scores of the ended week are still in place. The steps build on each other:
 * the history is stored first, because victoriesOf counts from it when the victories of the pupils
 * are set.
 */
function archiveWeek(server: ServerContext, week: string): void {
  const data = server.schoolWarData;
  const { scores } = data;
  // A week in which nobody played leaves no entry, so it does not push an older week out of the
  // history.
  if (!week || !scores.size) return;
  const schools = Array.from(scores, ([school, { category, players, weeklyTotal }]) => ({
    school,
    category,
    playerCount: players.size,
    weeklyTotal,
    avgScore: averageOf(weeklyTotal, players.size),
  }))
    .filter(({ playerCount }) => playerCount >= SCHOOL_WAR_MIN_PLAYERS)
    .sort((a, b) => b.weeklyTotal - a.weeklyTotal);
  const history = [...data.history, { week, schools }];
  // With 13 weeks, splice removes the oldest one. With 5, the count is -7, which splice treats as
  // 0, so nothing is removed. A week in which no school had enough players has no winner to keep.
  for (const { schools } of history.splice(0, history.length - ARCHIVED_WEEKS))
    if (schools[0]) data.earlierWinners = [...data.earlierWinners, schools[0].school];
  // victoriesOf adds up both lists, so a week that has moved from one to the other is still
  // counted once.
  data.history = history;
  // Each school with enough players has its champions, not just the school that won the week.
  for (const team of scores.values()) for (const id of bestOf(team)) data.champions.set(id, week);
  const winner = schools[0]?.school ?? "";
  const winners = scores.peek(winner);
  // Stores the school's whole count, not one more for each pupil. A pupil who first scores in the
  // school's third winning week gets 3.
  for (const [id] of winners ? scorersOf(winners) : []) data.victories.set(id, victoriesOf(server, winner));
}

/** Archives the standings of the last week and starts the new week. */
function checkSchoolWarWeekReset(server: ServerContext): void {
  // The callback archives before it clears, because archiveWeek reads the same scores.
  turnWeek(server, server.schoolWarData, (week) => {
    archiveWeek(server, week);
    server.schoolWarData.scores.clear();
  });
}

interface SchoolWarRankingEntry {
  school: string;
  category: SchoolCategory;
  /** Players with a score above 0. */
  playerCount: number;
  weeklyTotal: number;
  /**
   * Computed from weeklyTotal and playerCount, so pupils who are still at 0 do not lower it.
   */
  avgScore: number;
  /** Without names, because the ranking is public. */
  topScores: number[];
}

/**
 * Turns a stored team into its public row. Sorting is harmless to the team, because it works on a
 * list collected here.
 */
function rankingEntry(
  school: string,
  { category, players, weeklyTotal }: ReadonlyRow<SchoolWarSchool>,
): SchoolWarRankingEntry {
  const scores: number[] = [];
  for (const { bestScore } of players.values()) if (bestScore > 0) scores.push(bestScore);
  return {
    school,
    category,
    playerCount: scores.length,
    weeklyTotal,
    avgScore: averageOf(weeklyTotal, scores.length),
    topScores: scores.sort((a, b) => b - a).slice(0, TOP_SCORES),
  };
}

/** `category` is a category of schools or "all". */
export function getSchoolWarRankings(server: ServerContext, category = "all"): SchoolWarRankingEntry[] {
  // Without this, the first request of a new week would still show the standings of the old one.
  checkSchoolWarWeekReset(server);
  return [...server.schoolWarData.scores]
    .filter(([, team]) => category === "all" || team.category === category)
    .map(([school, team]) => rankingEntry(school, team))
    .filter(({ playerCount }) => playerCount >= SCHOOL_WAR_MIN_PLAYERS)
    .sort((a, b) => b.weeklyTotal - a.weeklyTotal);
}

/**
 * Expects a ranking that is already sorted, and leaves out the average and the single scores.
 */
export const topSchools = (ranking: SchoolWarRankingEntry[]) =>
  ranking
    .slice(0, TOP_SCHOOLS)
    .map(({ school, category, weeklyTotal, playerCount }) => ({ school, category, weeklyTotal, playerCount }));

/** Starts at 1. Returns 0 for a school with too few players. */
export const rankOf = (ranking: SchoolWarRankingEntry[], school: string): number =>
  ranking.findIndex((entry) => entry.school === school) + 1;

/** The category of most players. If several are equal, the first one counts. */
function categoryOf({ players }: ReadonlyRow<SchoolWarSchool>): SchoolCategory {
  const categories = Array.from(players.values(), ({ classe }) => getSchoolCategory(classe));
  const sizeOf = (category: SchoolCategory) => categories.filter((other) => other === category).length;
  // "First" means the order of SCHOOL_CATEGORIES, not of the pupils: only a strictly larger
  // category replaces the current one, so at 2 against 2 the earlier one stays.
  return SCHOOL_CATEGORIES.reduce((largest, category) => (sizeOf(category) > sizeOf(largest) ? category : largest));
}

/**
 * Records one attempt and answers with the new standing of the school. A refused attempt is
 * returned as it is, before the category or the ranking is touched.
 */
export function submitSchoolWarScore(
  server: ServerContext,
  playerId: string,
  playerName: string,
  school: string,
  classe: string,
  score: number,
) {
  // Must come before the team is fetched, or the score would go to a team of the week that is
  // about to be archived.
  checkSchoolWarWeekReset(server);
  const { scores } = server.schoolWarData;
  // A new school starts with the category of its first pupil, which is worked out again after the
  // attempt.
  const team = scores.get(school) ?? { category: getSchoolCategory(classe), players: new Map(), weeklyTotal: 0 };
  scores.set(school, team);
  const presentation = { playerName, classe, lastDate: "" };
  const day = getDayKey(server.now());
  const attempt = recordAttempt(team, playerId, presentation, { score, day, maxAttempts: SCHOOL_WAR_MAX_ATTEMPTS });
  if (!attempt.ok) return attempt;
  // A new pupil can tip the majority, for example from 2 against 2 to 2 against 3, and the school
  // then moves to another ranking.
  team.category = categoryOf(team);
  markRankingsDirty(server);
  // Read after the attempt, so it includes this score. Until the school has enough players it is
  // missing here, and its rank is 0.
  const ranking = getSchoolWarRankings(server, team.category);
  return {
    ...attempt,
    schoolTotal: team.weeklyTotal,
    rank: rankOf(ranking, school),
    totalInCategory: ranking.length,
    topSchools: topSchools(ranking),
    category: team.category,
  };
}
