/*
 * Defines two persisted sections: the running battles between two classes of one teacher, and the
 * battle reports that teachers have archived. In memory, a battle holds its scores in nested maps,
 * by class id and then by player id. Writing flattens both levels to arrays and reading rebuilds
 * them. When accounts or classes depart, the forget callbacks decide whether a row goes entirely
 * or only loses what belongs to the departed players.
 */
import type { BattleArchiveEntry, ClassBattleReport } from "../../rules/replies/competition-replies.ts";
import { mentions, removeWhere } from "../state/departures.ts";
import { byId, type Keyed, withId } from "../state/keyed-records.ts";
import { createStoredTable, section } from "../state/stored-table.ts";
import { leaveTeam, type TeamPlayer, type WeeklyTeam } from "./weekly-teams.ts";

type ClassBattleWeek = ClassBattleReport["history"][number];

export interface ClassBattle {
  id: string;
  teacherId: string;
  class1Id: string;
  class2Id: string;
  class1Name: string;
  class2Name: string;
  /** By class id. The first class comes first. */
  scores: Map<string, WeeklyTeam>;
  history: ClassBattleWeek[];
  createdAt: string;
}

type StoredScores = { classId: string; weeklyTotal?: number; players?: Keyed<TeamPlayer>[] }[];
type StoredBattle = Omit<ClassBattle, "scores"> & { scores?: StoredScores };

const writeScores = (scores: ClassBattle["scores"]): StoredScores =>
  Array.from(scores, ([classId, { weeklyTotal, players }]) => ({ classId, weeklyTotal, players: withId(players) }));

/**
 * The map takes over the order of the stored array, so the first class is still first after a
 * restart.
 */
const readScores = (scores: StoredScores): ClassBattle["scores"] =>
  new Map(scores.map(({ classId, players, weeklyTotal = 0 }) => [classId, { players: byId(players), weeklyTotal }]));

export const classBattleData = section("classBattle", () => ({
  week: "",
  battles: createStoredTable<ClassBattle, StoredBattle>({
    forget({ teacherId, class1Id, class2Id, scores }, departure) {
      const { playerIds, classIds } = departure;
      if (playerIds.has(teacherId) || classIds.has(class1Id) || classIds.has(class2Id)) return "gone";
      // Array.from runs leaveTeam on both teams before includes looks at the results. A test that
      // stops at the first changed team would leave the player in the other one, and a pupil can
      // be in both classes.
      return Array.from(scores?.values() ?? [], (team) => leaveTeam(team, departure)).includes(true);
    },
    keyOf: ({ id }) => id,
    write: ({ scores, history, createdAt, ...battle }) => ({
      ...battle,
      scores: writeScores(scores),
      history,
      createdAt,
    }),
    // Unknown fields are dropped: they could name a player whose account has been deleted.
    read: ({ id, teacherId, class1Id, class2Id, class1Name, class2Name, scores = [], history = [], createdAt }) => ({
      ...{ id, teacherId, class1Id, class2Id, class1Name, class2Name },
      ...{ scores: readScores(scores), history, createdAt },
    }),
  }),
}));

export interface ArchivedBattle extends Omit<BattleArchiveEntry, "report"> {
  /** As the teacher's page has sent it. */
  report: object | null;
}

/** By the id of the teacher. */
export const teacherBattleArchives = section("teacherBattleArchives", () =>
  createStoredTable<ArchivedBattle[]>({
    // Without its teacher the whole archive goes; otherwise an entry that mentions a departed
    // player is removed as a whole.
    forget: (archive, { playerIds }, teacherId) =>
      playerIds.has(teacherId) ? "gone" : removeWhere(archive, (entry) => mentions(entry, playerIds)),
    read: (archive) => (Array.isArray(archive) ? archive : undefined),
  }),
);
