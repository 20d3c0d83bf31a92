/*
 * Tests the repeating goals with a fake clock, because the choice of a goal, its progress and its
 * reward depend on the current date. Most tests build a small record with `player` and `game`,
 * read the goals from it, and then award them on the same record. Awarding changes the record, so
 * a second call shows whether the reward is given twice.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { getOperationsForLevel } from "../../core/catalogue/tables.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import {
  awardDailyObjectivesXp,
  awardWeeklyChallengeXp,
  DAILY_CHALLENGES,
  getDailyChallenge,
  getDailyObjectives,
  getWeeklyChallenge,
  WEEKLY_CHALLENGES,
} from "./challenges.ts";

const at = (moment: string) => vi.setSystemTime(new Date(moment));
const game = (more = {}) => ({
  date: "2026-12-24T10:00:00.000Z",
  niveau: "6eme",
  operation: "addition",
  style: "normal",
  score: 10,
  correctes: 9,
  total: 10,
  ...more,
});
/**
 * Holds just the fields that the goals need, hence the cast. The array of games is passed on
 * without a copy.
 */
const player = ({ xp = 0, level = "6eme", games = [] as object[], settings = {} } = {}) =>
  ({
    profile: { playerId: "player_abc" },
    settings: { defaultLevel: level, ...settings },
    stats: { xp },
    historique: games,
  }) as unknown as SavedData;

beforeEach(() => {
  vi.useFakeTimers();
  at("2026-12-24T10:30:00Z");
});
afterEach(() => {
  vi.useRealTimers();
});

// For the day, 2026 + 12 + 24 = 2062, and 2062 % 5 = 2 selects the third challenge. For the week,
// 52 + 2026 = 2078, which with all ten eligible selects index 8. The 24th is a Thursday, so four
// days are left.
it("picks the day's challenge for everybody, and the week's by what the level allows", () => {
  expect(getDailyChallenge(player())).toMatchObject({ id: "speed_5", dateKey: "2026-12-24", completed: false });
  // The weekly challenge uses the player's local days.
  at("2026-12-24T12:00");
  expect(getWeeklyChallenge(player())).toMatchObject({
    id: "semaine_soustraction",
    weekKey: "2026-W52",
    mondayKey: "2026-12-21",
    daysLeft: 4,
  });
  expect(getWeeklyChallenge(player({ level: "ce1" })).id).toBe("semaine_score");
  // Sixty Wednesdays at noon UTC, far from the change of week in local time, and long enough to
  // pass into the next year.
  for (let week = 0; week < 60; week++) {
    at(new Date(Date.UTC(2026, 0, 7 + 7 * week, 12)).toISOString());
    expect(getWeeklyChallenge(player({ level: "ce1" })).id).not.toBe("semaine_fractions");
  }
});

it.each([
  ["a game that completes it", [{ reponsesRapides: 5 }], {}, true],
  ["one that does not count for challenges", [{ reponsesRapides: 5, allowChallengeProgress: false }], {}, false],
  ["one of yesterday", [{ reponsesRapides: 5, date: "2026-12-23T23:59:59.000Z" }], {}, false],
  ["a stored reward without its game", [], { _dailyChallengeAwarded: "2026-12-24" }, true],
])("completes the daily challenge by %s: %#", (_, games, settings, completed) => {
  expect(getDailyChallenge(player({ games: games.map(game), settings })).completed).toBe(completed);
});

// Two separate calculations are compared: the daily challenge judges one game, the objective adds
// up the day's answers. A short game against the clock counts in both.
it.each([
  [1, 1, true],
  [12, 12, true],
  [12, 20, false],
])("in a game against the clock, %i right answers of %i are at least 80 per cent: %s", (correctes, total, reached) => {
  const timed = game({ style: "contre_montre", correctes, total });
  const isMet = DAILY_CHALLENGES.find(({ id }) => id === "accuracy_80")!.check(timed as never);
  const [, accuracy] = getDailyObjectives(player({ games: [timed] }));
  expect([isMet, accuracy!.completed]).toEqual([reached, reached]);
});

// Eleven games exceed the target of ten, so `current` and the percentage are capped. Clearing the
// marker in the copy shows a second barrier: the bonus is also refused because its id was already
// credited.
it("rewards the weekly challenge once, and the record can still be copied", () => {
  const record = player({ games: Array.from({ length: 11 }, () => game({ operation: "soustraction" })) });
  expect(getWeeklyChallenge(record)).toMatchObject({ current: 10, completed: true, progressPct: 100 });
  expect([awardWeeklyChallengeXp(record), awardWeeklyChallengeXp(record)]).toEqual([80, 0]);
  const copy = structuredClone(record);
  copy.settings._weeklyAwarded = "";
  expect(awardWeeklyChallengeXp(copy)).toBe(0);
  expect(copy.stats).toMatchObject({ xp: 80, weeklyChallengesCompleted: 1 });
});

// The numbers follow the order of WEEKLY_CHALLENGES. Precision counts one game: 9 of 10 is enough,
// 8 of 10 is not, and 9 of 9 has too few questions.
it("measures each weekly challenge over the games of the week", () => {
  const games = [
    game({ operation: "division", reponsesRapides: 4, meilleurCombo: 6 }),
    game({ operation: "fraction", correctes: 8 }),
    game({ operation: "fraction", total: 9, score: 5 }),
  ] as never[];
  expect(WEEKLY_CHALLENGES.map(({ check }) => check(games))).toEqual([0, 2, 4, 1, 3, 2, 6, 1, 0, 25]);
});

it("asks for another operation every day", () => {
  const asked = Array.from({ length: 30 }, (_, i) => {
    at(`2026-09-${String(i + 1).padStart(2, "0")}T12:00:00Z`);
    return getDailyObjectives(player({ xp: 0, games: [] }))[2]!.label;
  });
  expect(asked.filter((label, i) => label === asked[i + 1])).toEqual([]);
  expect(new Set(asked).size).toBeGreaterThan(5);
});

// Level 12 asks for 4 games and 85 per cent. The third game counts towards the number of games,
// although it is excluded from the other two objectives.
it("gives a player of level 12 the objectives and their reward once a day", () => {
  const record = player({ xp: 950, games: [game(), game(), game({ allowChallengeProgress: false })] });
  const [games, accuracy, operation] = getDailyObjectives(record);
  expect(games).toMatchObject({ label: "Fais 4 parties aujourd’hui", current: 3, completed: false, xpReward: 20 });
  expect(accuracy).toMatchObject({ label: "Obtiens 85%+ de réussite", completed: true, xpReward: 25 });
  expect(operation).toMatchObject({ label: "Essaie le mode Division", completed: false, xpReward: 20 });
  expect(awardDailyObjectivesXp(record)).toBe(0);

  // The division game completes the last two open objectives, and the sum is 20 + 25 + 20 = 65.
  record.historique.push(game({ operation: "division" }));
  expect([awardDailyObjectivesXp(record), awardDailyObjectivesXp(record)]).toEqual([65, 0]);
  // Later games do not undo a completed objective.
  record.historique.push(game({ correctes: 0 }));
  expect(getDailyObjectives(record).map(({ current, completed }) => [current, completed])).toEqual([
    [4, true],
    [1, true],
    [1, true],
  ]);
  at("2026-12-25T00:10:00Z");
  expect(getDailyObjectives(record)[0]!.current).toBe(0);
});

// From level 50 the base is 10 + 5 * 10 = 60, so the three objectives give 60 + 65 + 60 = 185. One
// game per operation makes sure that the operation of the day was played.
it("the reward stops growing at level 50, and a refused bonus does not prevent saving the game", () => {
  const games = getOperationsForLevel("6eme").map(({ id }) => game({ operation: id }));
  // Hides the clock helper of the same name inside this test.
  const at = (xp: number) => player({ xp, games });
  expect([7700, 5_000_000, Number.MAX_SAFE_INTEGER].map((xp) => awardDailyObjectivesXp(at(xp)))).toEqual([
    185, 185, 185,
  ]);
  vi.spyOn(console, "warn").mockReturnValue();
  expect(awardDailyObjectivesXp({ ...at(7700), profile: {} } as SavedData)).toBe(0);
});
