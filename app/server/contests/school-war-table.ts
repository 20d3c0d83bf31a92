import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";
import type { SchoolCategory } from "../week-keys.ts";
import { leaveTeam, type TeamPlayer, type WeeklyTeam } from "./weekly-teams.ts";

interface SchoolWarPlayer extends TeamPlayer {
  /** His school level. */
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
  /** The schools that won the weeks before those of the history. */
  earlierWinners: [] as string[],
  /** By player: the key of the last week in which nobody scored more for his school. */
  champions: createStoredTable<string>({ forget: "own rows" }),
  /** By player: how many weeks his school had won when he last scored in a week that it won. */
  victories: createStoredTable<number>({ forget: "own rows" }),
}));
