/*
 * Declares the data of the school competition: the current week, a stored table of schools with
 * their players, and the archived weeks. In memory the players of a school are a Map by id; in
 * storage they are a list whose rows carry the id.
 */
import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface SchoolWarPlayer {
  playerName: string;
  classe: string;
  bestScore: number;
  attempts: number;
  lastDate: string;
  dailyAttempts: number;
  /** UTC day. */
  dailyDate: string;
}

export interface SchoolWarSchool {
  category: string;
  players: Map<string, SchoolWarPlayer>;
  weeklyTotal: number;
}

export interface SchoolWarWeek {
  week: string;
  schools: { school: string; category: string; playerCount: number; weeklyTotal: number; avgScore: number }[];
}

interface StoredSchool {
  school: string;
  category: string;
  weeklyTotal?: number;
  players?: Keyed<SchoolWarPlayer>[];
}

export const schoolWarData = section("schoolWar", () => ({
  /** Local week key. */
  week: "",
  scores: createStoredTable<SchoolWarSchool, StoredSchool>({
    // The school name is the key of the table, so write puts it into the row and keyOf finds it
    // again.
    keyOf: ({ school }) => school,
    write: ({ category, weeklyTotal, players }, school) => ({
      school,
      category,
      weeklyTotal,
      players: withId(players),
    }),
    // A stored row without a total is read as 0.
    read: ({ category, players, weeklyTotal = 0 }) => ({ category, players: byId(players), weeklyTotal }),
  }),
  history: [] as SchoolWarWeek[],
}));
