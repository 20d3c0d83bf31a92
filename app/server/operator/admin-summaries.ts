// Summaries of the schools for the operator's page.

import { getSchoolWarRankings, topSchools } from "../contests/school-war.ts";
import { getDayKey } from "../period-keys.ts";
import { sanitizeText } from "../request/sanitize.ts";
import type { ServerContext } from "../server-context.ts";
import { getTodayTheme } from "../week-keys.ts";

/**
 * Scores count for the whole week, but the figures for today include only players whose last
 * recorded day is today.
 */
export function schoolWarSummary(server: ServerContext) {
  // Called first, because it starts a new week if one is due.
  const ranking = getSchoolWarRankings(server);
  const { week, scores } = server.schoolWarData;
  const today = getDayKey(server.now());
  // Holds one number for each player who has played today. Its length is therefore the number of
  // players and its sum the number of attempts: six players with 2 each give 6 and 12.
  const attempts = [...scores.values()]
    .flatMap(({ players }) => [...players.values()])
    .filter(({ dailyDate, dailyAttempts }) => dailyDate === today && dailyAttempts > 0)
    .map(({ dailyAttempts }) => dailyAttempts);
  return {
    week,
    theme: getTodayTheme(server.now()),
    totalSchools: scores.size,
    qualifiedSchools: ranking.length,
    todayPlayers: attempts.length,
    todayAttempts: attempts.reduce((sum, count) => sum + count, 0),
    topSchools: topSchools(ranking),
  };
}

/** The schools named in accounts, the largest first. */
export function schoolsSummary({ rankings }: ServerContext) {
  // Counts players by school and then by class. Maps are used because the names are free text, and
  // "__proto__" would not work as a key of a plain object.
  const schools = new Map<string, Map<string, number>>();
  for (const account of rankings.values()) {
    const { school, classe } = account?._syncedProfile ?? {};
    const name = sanitizeText(school);
    if (!name) continue;
    const levels = schools.get(name) ?? new Map<string, number>();
    schools.set(name, levels);
    // Players without a class are counted as "inconnu", so the levels of a school add up to its
    // number of players.
    const level = sanitizeText(classe, "inconnu");
    levels.set(level, (levels.get(level) ?? 0) + 1);
  }
  return Array.from(schools, ([name, levels]) => ({
    name,
    players: [...levels.values()].reduce((sum, count) => sum + count, 0),
    levels: Object.fromEntries(levels),
  })).sort((a, b) => b.players - a.players);
}
