// The report of a battle as a teacher's page has sent it. Only known fields are kept, in the amount that a battle can have.
import { listOf, numberOf, recordOf, textOf } from "../../core/record/record-shapes.ts";
import type { ClassBattleReport } from "../../rules/replies/competition-replies.ts";

const MAX_TEXT = 80;
const CLASSES = 2;
/** More than a class usually has, because pupils may have left and others have joined during the week. */
const MAX_PLAYERS = 100;
const MAX_WEEKS = 12;

const text = (value: unknown): string => textOf(value).slice(0, MAX_TEXT);

const rowsOf = <Row>(list: unknown, most: number, read: (row: Record<string, unknown>) => Row): Row[] =>
  listOf(list)
    .slice(0, most)
    .map((row) => read(recordOf(row)));

const standingOf = ({ classId, className, playerCount, weeklyTotal, avgScore }: Record<string, unknown>) => ({
  classId: text(classId),
  className: text(className),
  playerCount: numberOf(playerCount),
  weeklyTotal: numberOf(weeklyTotal),
  avgScore: numberOf(avgScore),
});

const playerOf = ({ playerName, bestScore }: Record<string, unknown>) => ({
  playerName: text(playerName),
  bestScore: numberOf(bestScore),
});

export function readReport(sent: unknown): ClassBattleReport | null {
  if (typeof sent !== "object" || sent === null) return null;
  const { battleId, class1Name, class2Name, week, today, classes, leader, gap, history } = recordOf(sent);
  const { id, label, icon } = recordOf(today);
  return {
    battleId: text(battleId),
    class1Name: text(class1Name),
    class2Name: text(class2Name),
    week: text(week),
    today: { id: text(id), label: text(label), icon: text(icon) },
    classes: rowsOf(classes, CLASSES, (row) => ({
      ...standingOf(row),
      topPlayers: rowsOf(row["topPlayers"], MAX_PLAYERS, playerOf),
      allPlayers: rowsOf(row["allPlayers"], MAX_PLAYERS, (player) => ({
        ...playerOf(player),
        attempts: numberOf(player["attempts"]),
      })),
    })),
    leader: text(leader) || null,
    gap: numberOf(gap),
    history: rowsOf(history, MAX_WEEKS, (row) => ({
      week: text(row["week"]),
      classes: rowsOf(row["classes"], CLASSES, standingOf),
    })),
  };
}
