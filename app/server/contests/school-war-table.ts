import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";
import type { SchoolCategory } from "../week-keys.ts";
import { leaveTeam, type TeamPlayer, type WeeklyTeam } from "./weekly-teams.ts";

interface SchoolWarPlayer extends TeamPlayer {
  /** The pupil's school level. */
  classe: string;
  /** Always "". */
  lastDate: string;
}

export interface SchoolWarSchool extends WeeklyTeam<SchoolWarPlayer> {
  category: SchoolCategory;
}

interface SchoolWarWeek {
  week: string;
  schools: { school: string; category: SchoolCategory; playerCount: number; weeklyTotal: number; avgScore: number }[];
}

interface StoredSchool {
  school: string;
  category: SchoolCategory;
  weeklyTotal?: number;
  players?: Keyed<SchoolWarPlayer>[];
}

export const schoolWarData = section("schoolWar", () => ({
  week: "",
  scores: createStoredTable<SchoolWarSchool, StoredSchool>({
    forget: leaveTeam,
    keyOf: ({ school }) => school,
    write: ({ category, weeklyTotal, players }, school) => ({
      school,
      category,
      weeklyTotal,
      players: withId(players),
    }),
    read: ({ category, players, weeklyTotal = 0 }) => ({ category, players: byId(players), weeklyTotal }),
  }),
  history: [] as SchoolWarWeek[],
  /** The schools that won in the weeks before `history`. */
  earlierWinners: [] as string[],
  /** By player id: the key of the last week in which the player had the best score of the school. */
  champions: createStoredTable<string>({ forget: "own rows" }),
  /** By player id: the number of weeks that the school had won when the player last scored in a winning week. */
  victories: createStoredTable<number>({ forget: "own rows" }),
}));
