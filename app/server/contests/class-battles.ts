// Two classes of one teacher compete, week after week, until he deletes their battle.

import { WEEK_MS } from "../../core/durations.ts";
import { firstName, pupilNames } from "../classes/class-members.ts";
import { dateNow } from "../date-now.ts";
import { getDayKey } from "../period-keys.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { CLASS_BATTLE_MAX_ATTEMPTS } from "../server-limits.ts";
import { mayEnd } from "../state/trusted-clock.ts";
import { getTodayTheme, getWeekKey } from "../week-keys.ts";
import { withReport } from "./battle-archive.ts";
import type { ClassBattle } from "./class-battle-table.ts";
import { averageOf, joinTeam, recordAttempt, scorersOf, type WeeklyTeam } from "./weekly-teams.ts";

const ARCHIVED_WEEKS = 12;
const TOP_PLAYERS = 5;

export const nameOfClass = ({ class1Id, class1Name, class2Name }: ClassBattle, classId: string): string =>
  classId === class1Id ? class1Name : class2Name;

/** The leading class first. */
const standings = <Row extends { weeklyTotal: number }>(
  { scores }: Pick<ClassBattle, "scores">,
  rowOf: (team: WeeklyTeam, classId: string) => Row,
): Row[] => Array.from(scores, ([classId, team]) => rowOf(team, classId)).sort((a, b) => b.weeklyTotal - a.weeklyTotal);

function archiveWeek(battle: ClassBattle, week: string, scores = battle.scores): void {
  const classes = standings({ scores }, ({ players, weeklyTotal }, classId) => ({
    classId,
    className: nameOfClass(battle, classId),
    playerCount: players.size,
    weeklyTotal,
    avgScore: averageOf(weeklyTotal, players.size),
  }));
  battle.history = [...battle.history, { week, classes }].slice(-ARCHIVED_WEEKS);
}

const goneClassOf = ({ teacherClasses }: ServerContext, { class1Id, class2Id }: ClassBattle): string | undefined =>
  [class1Id, class2Id].find((id) => !teacherClasses.has(id));

/** Nobody plays against a class that is gone. The other one reads so for the rest of the week, and of the next one if it had played. */
function dropEnded(server: ServerContext): void {
  const { battles } = server.classBattleData;
  for (const [id, battle] of battles) {
    if (goneClassOf(server, battle) === undefined) continue;
    const { teacherId, class1Name, class2Name } = battle;
    const archive = server.teacherBattleArchives.peek(teacherId) ?? [];
    const hasPlayed = [...battle.scores.values()].some(({ weeklyTotal }) => weeklyTotal > 0);
    if (hasPlayed || !archive.some(({ battleId }) => battleId === id)) {
      const report = buildClassBattleReport(server, battle, "teacher");
      const { week, leader, gap } = report;
      const entry = { battleId: id, class1Name, class2Name, week, leader: leader ?? "", gap, report };
      server.teacherBattleArchives.set(teacherId, withReport(archive, { ...entry, archivedAt: dateNow(server) }));
    }
    if (!hasPlayed) battles.delete(id);
  }
}

/**
 * Archives the scores of an ended week, in every battle, and begins the new one. While the clock is in doubt, as after the
 * summer, the old scores are held: they end when it proves right, and go on with those scored since when it is set back.
 */
export function checkClassBattleWeekReset(server: ServerContext): void {
  const data = server.classBattleData;
  const week = getWeekKey(server.now());
  if (data.week === week && !data.heldWeek) return;
  const isSure = !data.week || mayEnd(server);
  if (data.heldWeek && (isSure || data.heldWeek === week)) settleHeld(server, week);
  if (data.week === week) return;
  if (isSure) dropEnded(server);
  data.battles.changeEach((battle) => {
    if (isSure && data.week) archiveWeek(battle, data.week);
    if (!isSure && data.heldWeek) return false;
    if (!isSure) battle.held = battle.scores;
    battle.scores = new Map([...battle.scores.keys()].map((id) => [id, { players: new Map(), weeklyTotal: 0 }]));
    return true;
  });
  if (!isSure) data.heldWeek ||= data.week;
  data.week = week;
  markRankingsDirty(server);
}

function settleHeld(server: ServerContext, week: string): void {
  const data = server.classBattleData;
  const isBack = data.heldWeek === week;
  data.battles.changeEach((battle) => {
    const { held, scores } = battle;
    if (!held) return false;
    if (isBack) {
      for (const [id, team] of held) joinTeam(team, scores.get(id)!);
      battle.scores = held;
    } else archiveWeek(battle, data.heldWeek, held);
    delete battle.held;
    return true;
  });
  data.heldWeek = "";
  // A clock that was set right had named no week of these days.
  const lately = [0, 1, 2, 3].map((weeks) => getWeekKey(server.now() - weeks * WEEK_MS));
  if (!lately.includes(data.week)) data.week = week;
  markRankingsDirty(server);
}

/** Pupils read the names under which the others play; their teacher knows them by their first names. */
export function buildClassBattleReport(server: ServerContext, battle: ClassBattle, reader: "pupil" | "teacher") {
  const classes = standings(battle, (team, classId) => {
    const { weeklyTotal } = team;
    const entry = reader === "teacher" ? server.teacherClasses.peek(classId) : undefined;
    const names = entry && pupilNames(server, entry);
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
  const [leader, other] = classes;
  const goneId = goneClassOf(server, battle);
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
    ...(goneId !== undefined && { goneClass: nameOfClass(battle, goneId) }),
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
  checkClassBattleWeekReset(server);
  const team = server.classBattleData.battles.get(battleId)?.scores.get(classId);
  if (!team) return { ok: false, error: "class_data_missing" } as const;
  const day = getDayKey(server.now());
  const attempt = recordAttempt(team, playerId, { playerName }, { score, day, maxAttempts: CLASS_BATTLE_MAX_ATTEMPTS });
  if (!attempt.ok) return attempt;
  markRankingsDirty(server);
  const scorers = scorersOf(team);
  const { bestScore } = attempt;
  return {
    ...attempt,
    classTotal: team.weeklyTotal,
    playerRank: scorers.findIndex(([, other]) => other.playerName === playerName && other.bestScore === bestScore) + 1,
    totalPlayers: scorers.length,
  };
}
