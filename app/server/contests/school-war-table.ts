import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";
import type { SchoolCategory } from "../week-keys.ts";
import { leaveTeam, type TeamPlayer, type WeeklyTeam } from "./weekly-teams.ts";

interface SchoolWarPlayer extends TeamPlayer {
  /** His school level. */
  classe: string;
  /** Always "": older versions look for it. */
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
  /** Who brought his school the most points in a week that is over: its key, by player. */
  champions: createStoredTable<string>({ forget: "own rows" }),
  /** How many weeks a school had won with the last one to which the player brought it points. */
  victories: createStoredTable<number>({ forget: "own rows" }),
}));
