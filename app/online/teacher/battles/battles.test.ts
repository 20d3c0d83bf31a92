/*
 * Checks the parts of the battles that work without a screen or a server: the CSV text and its
 * file name, the advice, and the choice of game and level for a pupil. Small builders make the
 * input: `side` a class and `report` a whole report around such classes. The expected values are
 * written out in full or by their beginnings, so a change of wording in those places has to be
 * made here too.
 */
import { expect, test } from "vitest";
import type { ClassBattleReport } from "../../../rules/replies/competition-replies.ts";
import { battleFile, battleReportToCsv } from "./battle-exports.ts";
import { battleAdvice } from "./battle-report.ts";
import { gameOfTheme, levelPlayed } from "./day-themes.ts";

/**
 * `playerCount` follows the average and not the list of players: an average of 0 means that nobody
 * has played.
 */
const side = (className: string, avgScore: number, players: [string, number][] = []) => ({
  ...{ classId: className, className, playerCount: avgScore ? 1 : 0, weeklyTotal: avgScore, avgScore, topPlayers: [] },
  allPlayers: players.map(([playerName, bestScore]) => ({ playerName, bestScore, attempts: 1 })),
});
/**
 * The leader stays "CM2 A" even with a gap of 0, so the draw in the first test has to come from
 * the gap.
 */
const report = (classes: ClassBattleReport["classes"], gap = 0, leader = "CM2 A"): ClassBattleReport => ({
  ...{ battleId: "b", class1Name: "CM2 A", class2Name: "6ème B", week: "2026-W05", leader, gap, classes },
  ...{ today: { id: "enchaine", label: "", icon: "" }, history: [] },
});

test("in a spreadsheet, names are never read as formulas, and a draw has no leader", () => {
  const classes = [
    side("CM2 A", 40, [
      ["=1+1", 40],
      ["Dupont; Marie", 12],
    ]),
    side("6E1", 40),
  ];
  const lines = battleReportToCsv(report(classes)).split("\r\n");
  // A leading apostrophe keeps "=1+1" as text, and a name containing the separator is put in
  // quotes.
  expect(lines.filter((line) => line.startsWith("CM2 A;"))).toEqual([
    ...["CM2 A;1;40;40", "CM2 A;1;'=1+1;40;1", 'CM2 A;2;"Dupont; Marie";12;1'],
  ]);
  // "6E1" needs the apostrophe as well, since a spreadsheet would read it as the number 60.
  expect(lines).toEqual(expect.arrayContaining(["Semaine;2026-W05", "Classe en tête;Égalité", "'6E1;1;40;40"]));
  // The space and the "è" each become an underscore.
  expect(battleFile(report([]))).toBe("bataille-CM2_A-vs-6_me_B-2026-W05.csv");
  expect(battleFile({})).toBe("bataille-classe1-vs-classe2-semaine.csv");
});

test.each([
  ["a gap of 50", report([side("A", 90), side("B", 60)], 50), []],
  ["a gap of 51", report([side("A", 90), side("B", 60)], 51), ["L'écart"]],
  ["equal low averages name the second class", report([side("A", 40), side("B", 40)]), ["La moyenne de « B »"]],
  ["one class alone", report([side("A", 90), side("B", 0)], 9), ["Seule la classe « A »"]],
  ["nobody", report([side("A", 0), side("B", 0)]), ["Aucun élève"]],
])("advises on %s", (_, battle, beginnings) => {
  const advice = battleAdvice(battle);
  // Without a matching beginning, `slice` keeps the whole text, so a surplus piece of advice fails
  // the test.
  expect(advice.map((text, i) => text.slice(0, beginnings[i]?.length))).toEqual(beginnings);
});

test("a theme that the youngest have not learnt yet is replaced by mixed operations", () => {
  // The third id is a style and not an operation, so it gives mixed operations played in that
  // style.
  const games = [gameOfTheme("enchaine", "cm1"), gameOfTheme("enchaine", "ce1"), gameOfTheme("contre_montre", "cm1")];
  expect(games.map(({ operation, style }) => `${operation} ${style}`)).toEqual([
    ...["cascade normal", "melange normal", "melange contre_montre"],
  ]);
});

test("a pupil competes at the level of his last game, except for the level that a climb has reached", () => {
  const game = (niveau: string, style = "normal") => ({
    ...{ niveau, style, operation: "addition" },
    ...{ score: 9, correctes: 1, total: 1 },
  });
  const levelOf = (defaultLevel: string, ...historique: ReturnType<typeof game>[]) =>
    levelPlayed({ settings: { defaultLevel }, historique });
  // First case: the climb to "2nde" is skipped and the game before it gives "ce2". Second: with
  // nothing but a climb, the school level counts. Third: an empty level is not valid, so "cm1"
  // remains.
  expect([
    levelOf("3eme", game("ce1"), game("ce2"), game("2nde", "ascension")),
    levelOf("ce1", game("2nde", "ascension")),
    levelOf(""),
  ]).toEqual(["ce2", "ce1", "cm1"]);
});
