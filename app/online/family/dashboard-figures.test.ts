/*
 * Checks the figures of the week, the rating of operations and the readiness for the next level on
 * small made-up records. `game` and `record` build the input, and `record` sends it through
 * `normalizeData`, so the functions get the shape of saved data. The clock is fixed, and the dates
 * carry no zone, so they are read as local time on whatever machine runs the tests.
 */
import { expect, test } from "vitest";
import { normalizeData } from "../../core/record/saved-data.ts";
import { ratedSkills, readinessOf, weekFigures } from "./dashboard-figures.ts";

// A Wednesday. The week began on Monday, 9 March.
const NOW = new Date("2026-03-11T18:00:00");

/**
 * At 6 seconds per answer, the default 10 answers last one minute and 100 answers last ten, which
 * gives the expected `minutes` of the cases without counted time.
 */
const game = (date: string, correctes = 8, total = 10, operation = "addition") => ({
  ...{ date, correctes, total, operation, niveau: "cm1", style: "normal", score: 0, tempsMoyen: 6 },
});
const record = (historique: object[], dailyMinutesByDate: object = {}, settings: object = { defaultLevel: "cm1" }) =>
  normalizeData({ historique, settings, stats: { dailyMinutesByDate } });

// In the first case today has minutes, so last week counts from 2 to 4 March: 50, and (40 - 50) /
// 50 is -20 %. In the second today is empty, so it ends on 3 March: 40 against 40.
test.each([
  [
    "compares with the same days of last week only",
    { "2026-03-04": 50, "2026-03-08": 60, "2026-03-11": 40 },
    [],
    { minutes: 40, change: -20 },
  ],
  [
    "does not compare today before the first game",
    { "2026-03-03": 40, "2026-03-04": 50, "2026-03-10": 40 },
    [],
    { change: 0 },
  ],
  ["has no change without play last week", { "2026-03-01": 50, "2026-03-10": 40 }, [], { minutes: 40, change: null }],
  [
    "a game late on Sunday belongs to the old week",
    {},
    [game("2026-03-08T23:30:00"), game("2026-03-09T00:30:00", 5)],
    { games: 1, accuracy: 50, minutes: 1, change: null },
  ],
  [
    "uses the time of the games when it is longer than the counted one",
    { "2026-03-10": 1 },
    [game("2026-03-10T10:00:00", 80, 100)],
    { minutes: 10 },
  ],
])("%s", (_, minutes, games, figures) => {
  expect(weekFigures(record(games, minutes), NOW)).toMatchObject(figures);
});

test("operations with at least five answers are rated, the best first", () => {
  // Addition adds up to 11 of 15, which rounds to 73. Multiplication is perfect but has only four
  // answers, so it is missing from the result.
  const games = [game("", 2, 5, "division"), game("", 4, 4, "multiplication"), game("", 4, 5), game("", 7, 10)];
  expect(ratedSkills(record(games))).toEqual([
    { operation: "addition", pct: 73, mastery: "fair" },
    { operation: "division", pct: 40, mastery: "weak" },
  ]);
  // Tests both sides of the limits at 80 and 50.
  const rated = (right: number) => ratedSkills(record([game("", right, 100)]))[0]!.mastery;
  expect([80, 79, 50, 49].map(rated)).toEqual(["good", "fair", "fair", "weak"]);
});

const OPERATIONS = ["addition", "soustraction", "multiplication"];
/**
 * The rounding spreads `right` over ten games of 100 answers so that their sum is exactly `right`
 * of 1000: 846 gives four games with 84 and six with 85.
 */
const ten = (right: number, operations = OPERATIONS) =>
  Array.from({ length: 10 }, (_, i) => game("", Math.floor((right + i) / 10), 100, operations[i % operations.length]));
test.each([
  ["84.6 % count as 85", ten(846), "cm1", true],
  ["84.4 % do not", ten(844), "cm1", false],
  ["two operations are too few", ten(1000, ["addition", "soustraction"]), "cm1", false],
  ["sudoku is no operation", [...ten(1000, ["addition", "soustraction"]), ...ten(1000, ["sudoku"])], "cm1", false],
  ["no answer without a game at this level", ten(1000), "cm2", undefined],
  ["no answer at the last level", ten(1000), "concours", undefined],
])("ready for the next level: %s", (_, games, defaultLevel, isReady) => {
  // A missing readiness becomes undefined here, which keeps it apart from "not ready".
  expect(readinessOf(record(games, {}, { defaultLevel }))?.isReady).toBe(isReady);
});
