// Two classes of one teacher compete every week until the teacher deletes the battle.

import { firstName, pupilNames } from "../classes/class-members.ts";
import { getDayKey } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { CLASS_BATTLE_MAX_ATTEMPTS } from "../server-limits.ts";
import type { ReadonlyRow } from "../state/stored-table.ts";
import { getTodayTheme } from "../week-keys.ts";
import type { ClassBattle } from "./class-battle-table.ts";
import { turnWeek } from "./week-turn.ts";
import { averageOf, recordAttempt, scorersOf, type WeeklyTeam } from "./weekly-teams.ts";

const ARCHIVED_WEEKS = 12;
const TOP_PLAYERS = 5;

/**
 * Any id other than the first class's gives the second name, so callers must pass one of the
 * battle's two class ids. The names come from the battle and outlive a deleted class.
 */
export const nameOfClass = ({ class1Id, class1Name, class2Name }: ReadonlyRow<ClassBattle>, classId: string): string =>
  classId === class1Id ? class1Name : class2Name;

/** Sorted by points, the leading class first. */
const standings = <Row extends { weeklyTotal: number }>(
  { scores }: ReadonlyRow<ClassBattle>,
  rowOf: (team: ReadonlyRow<WeeklyTeam>, classId: string) => Row,
): Row[] => Array.from(scores, ([classId, team]) => rowOf(team, classId)).sort((a, b) => b.weeklyTotal - a.weeklyTotal);

function archiveWeek(battle: ClassBattle, week: string): void {
  const classes = standings(battle, ({ players, weeklyTotal }, classId) => ({
    classId,
    className: nameOfClass(battle, classId),
    playerCount: players.size,
    weeklyTotal,
    avgScore: averageOf(weeklyTotal, players.size),
  }));
  // The oldest week is at the front, so the slice drops it once a thirteenth is added.
  battle.history = [...battle.history, { week, classes }].slice(-ARCHIVED_WEEKS);
}

/** Archives the scores of the last week in every battle and starts the new week. */
export function checkClassBattleWeekReset(server: ServerContext): void {
  turnWeek(server, server.classBattleData, (week) =>
    server.classBattleData.battles.changeEach((battle) => {
      // Must run before the next line, which discards the scores it reads. Without a key for the
      // ended week nothing is archived, but the scores are still reset.
      if (week) archiveWeek(battle, week);
      // Keeps the class ids in their order, which decides who leads at equal totals. Each class
      // gets its own new players map.
      battle.scores = new Map([...battle.scores.keys()].map((id) => [id, { players: new Map(), weeklyTotal: 0 }]));
      return true;
    }),
  );
}

/** Pupils read the pseudonyms of the players, their teacher reads the first names. */
export function buildClassBattleReport(
  server: ServerContext,
  battle: ReadonlyRow<ClassBattle>,
  reader: "pupil" | "teacher",
) {
  const classes = standings(battle, (team, classId) => {
    const { weeklyTotal } = team;
    // Only a teacher's report looks up the class. For pupils, or once the class is deleted, there
    // are no names and the pseudonyms remain.
    const entry = reader === "teacher" ? server.teacherClasses.peek(classId) : undefined;
    const names = entry && pupilNames(server, entry);
    // The name from the class is used only if the account itself has a first name; otherwise the
    // result is empty and the pseudonym is shown below.
    const knownAs = (playerId: string) => firstName(server.rankings.peek(playerId)) && names?.get(playerId);
    const allPlayers = scorersOf(team).map(([playerId, { playerName, bestScore, attempts }]) => ({
      playerName: knownAs(playerId) || playerName,
      bestScore,
      attempts,
    }));
    return {
      classId,
      className: nameOfClass(battle, classId),
      playerCount: allPlayers.length,
      weeklyTotal,
      avgScore: averageOf(weeklyTotal, allPlayers.length),
      topPlayers: allPlayers.slice(0, TOP_PLAYERS).map(({ playerName, bestScore }) => ({ playerName, bestScore })),
      allPlayers,
    };
  });
  // The rows are already sorted, so the gap is never negative. At equal totals the first class
  // leads with a gap of 0.
  const [leader, other] = classes;
  return {
    battleId: battle.id,
    class1Name: battle.class1Name,
    class2Name: battle.class2Name,
    week: server.classBattleData.week,
    today: getTodayTheme(server.now()),
    classes,
    leader: leader?.className ?? null,
    gap: leader && other ? leader.weeklyTotal - other.weeklyTotal : 0,
    history: battle.history,
  };
}

export function submitClassBattleScore(
  server: ServerContext,
  battleId: string,
  playerId: string,
  playerName: string,
  classId: string,
  score: number,
) {
  // Has to come before the team is looked up: the reset replaces the scores map, and points added
  // to a team fetched earlier would be lost with the old map.
  checkClassBattleWeekReset(server);
  const team = server.classBattleData.battles.get(battleId)?.scores.get(classId);
  if (!team) return { ok: false, error: "class_data_missing" } as const;
  const day = getDayKey(server.now());
  const attempt = recordAttempt(team, playerId, { playerName }, { score, day, maxAttempts: CLASS_BATTLE_MAX_ATTEMPTS });
  // A refused attempt goes back as it is, and nothing is marked for saving.
  if (!attempt.ok) return attempt;
  markRankingsDirty(server);
  // Read after the attempt is recorded, so that the rank includes it. A player who has only scored
  // 0 is not in this list: findIndex gives -1 and the rank becomes 0.
  const scorers = scorersOf(team);
  const { bestScore } = attempt;
  return {
    ...attempt,
    classTotal: team.weeklyTotal,
    playerRank: scorers.findIndex(([, other]) => other.playerName === playerName && other.bestScore === bestScore) + 1,
    totalPlayers: scorers.length,
  };
}
