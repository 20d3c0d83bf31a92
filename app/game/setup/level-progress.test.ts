/*
 * Checks two things that are worked out from the saved games: which school levels are open or
 * mastered, and which operations are suggested for revision. The helpers build small records and
 * pass them through normalizeData, so the functions under test get complete data without any
 * storage.
 */
import { expect, test } from "vitest";
import { LEVELS } from "../../core/catalogue/tables.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { GameRecord } from "../../core/record/saved-data-types.ts";
import { defaultFocus, recentPracticeStats, weakestFirst } from "../progress/practice-stats.ts";
import { game } from "../progress/saved-games.fixture.ts";
import { getNiveauProgressionStatus } from "./level-progress.ts";

/**
 * Makes a number of equal games with 20 questions each. The changes come last and can override any
 * field, such as the total.
 */
const games = (niveau: string, count: number, correctes = 0, changes: Partial<GameRecord> = {}) =>
  Array.from({ length: count }, () => game({ niveau, correctes, total: 20, ...changes }));

const record = (school: string, historique: GameRecord[], defaultLevel = "") =>
  normalizeData({ profile: { teacherClassLevel: school }, settings: { defaultLevel }, historique });

// The columns are the school level, the games played, the open levels and the mastered ones. Three
// games open the next level whatever their result. For mastery, 16 of 20 counts as good and 15 of
// 20 does not. Games in cm1 open nothing while ce2 is closed, and the player's own class is open
// together with the levels below it.
test.each<[string, string, GameRecord[], string, string[]]>([
  ["a new player", "ce1", [], "ce1 concours", []],
  ["a player without a school level", "concours", [], "ce1 concours", []],
  ["two games", "ce1", games("ce1", 2), "ce1 concours", []],
  ["three games with any result", "ce1", games("ce1", 3), "ce1 ce2 concours", []],
  ["games that do not count", "ce1", games("ce1", 9, 20, { allowChallengeProgress: false }), "ce1 concours", []],
  ["games without a question", "ce1", games("ce1", 9, 0, { total: 0 }), "ce1 concours", []],
  ["fifteen of twenty", "ce1", games("ce1", 5, 15), "ce1 ce2 concours", []],
  ["sixteen of twenty", "ce1", games("ce1", 5, 16), "ce1 ce2 concours", ["ce1"]],
  ["a level above a closed one", "ce1", games("cm1", 5, 20), "ce1 concours", []],
  ["three games in the player's own class", "6eme", games("6eme", 3), "ce1 ce2 cm1 cm2 6eme 5eme concours", []],
])("%s: these levels are open", (_, school, historique, open, mastered) => {
  const progress = getNiveauProgressionStatus(record(school, historique));
  // Filtering LEVELS keeps its order, so the open levels can be compared as one text.
  expect(LEVELS.filter((level) => progress[level].status !== "locked").join(" ")).toBe(open);
  expect(LEVELS.filter((level) => progress[level].status === "mastered")).toEqual(mastered);
});

test("operations with recent errors are suggested for revision, the weakest first", () => {
  // Local times, in a month without a change between summer and winter time.
  const on = (date: string, operation: string, correctes: number, changes: Partial<GameRecord> = {}) =>
    game({ niveau: "cm1", operation, correctes, date, ...changes });
  // The first two games lie one millisecond apart at the edge of the period: the first counts, the
  // second is too old. If both counted, division would show 15 errors in 20 questions.
  const data = record("cm1", [
    on("2026-01-01T23:59:59.999", "division", 5),
    on("2026-01-01T23:59:59.998", "division", 0),
    on("2026-01-02T10:00:00", "addition", 7),
    on("2026-01-03T10:00:00", "soustraction", 7),
    on("2026-01-04T10:00:00", "multiplication", 10),
    on("2026-01-05T10:00:00", "melange", 0),
    on("2026-01-06T10:00:00", "puissance", 0),
    on("2026-01-07T10:00:00", "trou", 0, { activityId: "tour_calcul" }),
    on("2026-01-08T10:00:00", "trou", 0, { niveau: "ce2" }),
    on("2026-01-09T10:00:00", "trou", 11),
    on("2026-02-01T10:00:00", "trou", 0),
  ]);
  const weak = (limit: number) =>
    weakestFirst(recentPracticeStats(data, "2026-01-31", "cm1", limit)).map(
      ({ operation, errors, total }) => `${operation} ${errors}/${total}`,
    );
  // Division has the most errors. The other two are equal, and the one played later comes first.
  expect(weak(40)).toEqual(["division 5/10", "soustraction 3/10", "addition 3/10"]);
  // The limit takes the newest games that count, here multiplication without an error and
  // soustraction with three. The left-out games, such as the one with 11 correct answers, do not
  // use up a place.
  expect(weak(2)).toEqual(["soustraction 3/10"]);
  // These suggestions depend on the level alone and need no saved games.
  expect((["ce1", "ce2", "6eme"] as const).map(defaultFocus)).toEqual(["complement", "multiplication", "melange"]);
});
