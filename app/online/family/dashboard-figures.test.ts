import { expect, test } from "vitest";
import { normalizeData } from "../../core/record/saved-data.ts";
import { ratedSkills, readinessOf, weekFigures } from "./dashboard-figures.ts";

// A Wednesday. The week began on Monday, 9 March.
const NOW = new Date("2026-03-11T18:00:00");

const game = (date: string, correctes = 8, total = 10, operation = "addition") => ({
  ...{ date, correctes, total, operation, niveau: "cm1", style: "normal", score: 0, tempsMoyen: 6 },
});
const record = (historique: object[], dailyMinutesByDate: object = {}, settings: object = { defaultLevel: "cm1" }) =>
  normalizeData({ historique, settings, stats: { dailyMinutesByDate } });

test.each([
  [
    "less than on the same days, whatever the rest of that week brought",
    { "2026-03-04": 50, "2026-03-08": 60, "2026-03-11": 40 },
    [],
    { minutes: 40, change: -20 },
  ],
  [
    "a day without play may still bring some",
    { "2026-03-03": 40, "2026-03-04": 50, "2026-03-10": 40 },
    [],
    { change: 0 },
  ],
  ["nothing last week to compare with", { "2026-03-01": 50, "2026-03-10": 40 }, [], { minutes: 40, change: null }],
  [
    "a game late on Sunday ends its own week",
    {},
    [game("2026-03-08T23:30:00"), game("2026-03-09T00:30:00", 5)],
    { games: 1, accuracy: 50, minutes: 1, change: null },
  ],
  [
    "the games know more than this device counted",
    { "2026-03-10": 1 },
    [game("2026-03-10T10:00:00", 80, 100)],
    { minutes: 10 },
  ],
])("%s", (_, minutes, games, figures) => {
  expect(weekFigures(record(games, minutes), NOW)).toMatchObject(figures);
});

test("operations with at least five answers are rated, the best first", () => {
  const games = [game("", 2, 5, "division"), game("", 4, 4, "multiplication"), game("", 4, 5), game("", 7, 10)];
  expect(ratedSkills(record(games))).toEqual([
    { operation: "addition", pct: 73, mastery: "fair" },
    { operation: "division", pct: 40, mastery: "weak" },
  ]);
  const rated = (right: number) => ratedSkills(record([game("", right, 100)]))[0]!.mastery;
  expect([80, 79, 50, 49].map(rated)).toEqual(["good", "fair", "fair", "weak"]);
});

const OPERATIONS = ["addition", "soustraction", "multiplication"];
const ten = (right: number, operations = OPERATIONS) =>
  Array.from({ length: 10 }, (_, i) => game("", Math.floor((right + i) / 10), 100, operations[i % operations.length]));
test.each([
  ["84.6 % are 85", ten(846), "cm1", true],
  ["84.4 % are not", ten(844), "cm1", false],
  ["two operations are too few", ten(1000, ["addition", "soustraction"]), "cm1", false],
  ["sudokus are no operation", [...ten(1000, ["addition", "soustraction"]), ...ten(1000, ["sudoku"])], "cm1", false],
  ["a level without a game says nothing", ten(1000), "cm2", undefined],
  ["nothing comes after the last level", ten(1000), "concours", undefined],
])("ready for the next level: %s", (_, games, defaultLevel, isReady) => {
  expect(readinessOf(record(games, {}, { defaultLevel }))?.isReady).toBe(isReady);
});
