/*
 * Declares the row types of the ranking tables and a stored table for each of them, wrapped in a
 * named section with a function that creates it.
 */
import { createStoredTable, section } from "../state/stored-table.ts";

/** A row of the weekly (`weekStart`) or daily (`dayStart`) rating table. */
export interface EloPeriodEntry {
  playerName: string;
  elo: number;
  wins: number;
  losses: number;
  /**
   * Tells which period the numbers belong to; a row with an older key no longer counts in the
   * ratings.
   */
  weekStart?: string;
  dayStart?: string;
}

export interface SoloRankingEntry {
  playerName: string;
  totalScore: number;
  /**
   * Belongs to the week in weekStart, as dailyScore does to dayStart. An old value can stay here
   * until the next game.
   */
  weeklyScore: number;
  dailyScore: number;
  gamesPlayed: number;
  nationality: string;
  school: string;
  lastPlayedAt: string;
  weekStart: string;
  dayStart: string;
}

export interface AscensionEntry {
  allTimeScore: number;
  allTimeMaxLevel: number;
  allTimeMaxLevelLabel: string;
  gamesPlayed: number;
  weeklyScore: number;
  weeklyMaxLevel: number;
  weeklyMaxLevelLabel: string;
  /** The local key of the week. */
  weekStart: string;
  playerName: string;
  lastPlayedAt: string;
}

export const weeklyScores = section("weekly", () => createStoredTable<EloPeriodEntry>({ forget: "own rows" }));

export const dailyScores = section("daily", () => createStoredTable<EloPeriodEntry>({ forget: "own rows" }));

export const soloRankings = section("soloRankings", () => createStoredTable<SoloRankingEntry>({ forget: "own rows" }));

export const ascensionRankings = section("ascensionRankings", () =>
  createStoredTable<AscensionEntry>({ forget: "own rows" }),
);
