import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";
import type { TeamPlayer, WeeklyTeam } from "./weekly-teams.ts";

export interface ClassBattleWeek {
  week: string;
  classes: { classId: string; className: string; playerCount: number; weeklyTotal: number; avgScore: number }[];
}

export interface ClassBattle {
  id: string;
  teacherId: string;
  class1Id: string;
  class2Id: string;
  class1Name: string;
  class2Name: string;
  /** By class id, the first class first. */
  scores: Map<string, WeeklyTeam>;
  history: ClassBattleWeek[];
  createdAt: string;
}

export interface BattleArchiveEntry {
  battleId: string;
  class1Name: string;
  class2Name: string;
  week: string;
  leader: string;
  gap: number;
  archivedAt: string;
  report: unknown;
}

type StoredBattle = Omit<ClassBattle, "scores"> & {
  scores?: { classId: string; weeklyTotal?: number; players?: Keyed<TeamPlayer>[] }[];
};

export const classBattleData = section("classBattle", () => ({
  /** Local week key. */
  week: "",
  battles: createStoredTable<ClassBattle, StoredBattle>({
    keyOf: ({ id }) => id,
    write: ({ scores, history, createdAt, ...battle }) => ({
      ...battle,
      scores: Array.from(scores, ([classId, { weeklyTotal, players }]) => ({
        classId,
        weeklyTotal,
        players: withId(players),
      })),
      history,
      createdAt,
    }),
    read: ({ scores = [], ...battle }) => ({
      ...battle,
      scores: new Map(
        scores.map(({ classId, players, weeklyTotal = 0 }) => [classId, { players: byId(players), weeklyTotal }]),
      ),
      history: battle.history ?? [],
    }),
  }),
}));

/** By teacher. */
export const teacherBattleArchives = section("teacherBattleArchives", () =>
  createStoredTable<BattleArchiveEntry[]>({ read: (archive) => (Array.isArray(archive) ? archive : undefined) }),
);
