// Schools compete for a week: the best score of every pupil counts.

import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { SCHOOL_WAR_MIN_PLAYERS } from "../server-limits.ts";
import { getWeekKey } from "../week-keys.ts";
import type { SchoolWarSchool } from "./school-war-table.ts";

const ARCHIVED_WEEKS = 12;
const TOP_SCORES = 5;

/** Archives the standings of an ended week and begins the new one. */
export function checkSchoolWarWeekReset(server: ServerContext): void {
  const data = server.schoolWarData;
  const week = getWeekKey(server.now());
  // Makes the check cheap to repeat: within the same week it changes nothing.
  if (data.week === week) return;
  // The week is empty before the first check, so there is nothing to archive then, only a week to
  // begin.
  if (data.week && data.scores.size) {
    const schools = Array.from(data.scores, ([school, { category, players, weeklyTotal }]) => ({
      school,
      category,
      playerCount: players.size,
      weeklyTotal,
      avgScore: Math.round(weeklyTotal / players.size),
    }))
      .filter(({ playerCount }) => playerCount >= SCHOOL_WAR_MIN_PLAYERS)
      .sort((a, b) => b.weeklyTotal - a.weeklyTotal);
    // Weeks are added at the end, so the slice drops the oldest once there are more than twelve.
    data.history = [...data.history, { week: data.week, schools }].slice(-ARCHIVED_WEEKS);
  }
  data.week = week;
  // Must come after the archive is built, because the standings are read from these scores.
  data.scores.clear();
  markRankingsDirty(server);
}

export interface SchoolWarRankingEntry {
  school: string;
  category: string;
  /** Those who have scored. */
  playerCount: number;
  weeklyTotal: number;
  avgScore: number;
  /** Without names: anybody may read them. */
  topScores: number[];
}

function rankingEntry(school: string, { category, players, weeklyTotal }: SchoolWarSchool): SchoolWarRankingEntry {
  // Pupils without points are left out of the count and the average. With best scores 30, 0 and 10
  // and a total of 40, playerCount is 2 and avgScore is 20.
  const scores = Array.from(players.values(), ({ bestScore }) => bestScore).filter((score) => score > 0);
  return {
    school,
    category,
    playerCount: scores.length,
    weeklyTotal,
    avgScore: Math.round(weeklyTotal / scores.length),
    topScores: scores.sort((a, b) => b - a).slice(0, TOP_SCORES),
  };
}

/** `category`: one of them, or "all". */
export function getSchoolWarRankings(server: ServerContext, category = "all"): SchoolWarRankingEntry[] {
  // Has to run before the scores are read, or the first request of a new week would still show the
  // old standings.
  checkSchoolWarWeekReset(server);
  return Array.from(server.schoolWarData.scores, ([name, school]) => rankingEntry(name, school))
    .filter((entry) => entry.playerCount >= SCHOOL_WAR_MIN_PLAYERS)
    .filter((entry) => category === "all" || entry.category === category)
    .sort((a, b) => b.weeklyTotal - a.weeklyTotal);
}
