/*
 * Checks the typed-answer parser, the choice of levels and the booking of play time, without
 * drawing a screen. The first two groups call functions directly, with records built by
 * `normalizeData`. The last one follows a single session through prepare, collect, commit and
 * finish, on a fake clock and with a replaced booking function on the shared `page` object.
 */
import { afterEach, expect, test, vi } from "vitest";
import { ADVANCED_MODE_LEVELS, LEVELS } from "../../core/catalogue/tables.ts";
import { page } from "../../core/page.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { getSpecialModeLevelsForProfile } from "./levels.ts";
import { parseIntegerAnswer } from "./parse-answer.ts";
import { collectSpecialModeCheckpointTime, commitSpecialModeCheckpointTime } from "./play-time.ts";
import { finishSpecialModeSession, prepareSpecialModeSession, type SpecialModeSession } from "./session.ts";

afterEach(() => {
  vi.useRealTimers();
  // `page` is shared by the tests, so a stub left here would still be called by a later one.
  delete page.enregistrerTempsJeuParental;
});

test.each([
  ...([
    ["12", 12],
    ["+12", 12],
    ["-7", -7],
    ["007", 7],
    [" 12,00 ", 12],
    ["-0", 0],
    ["−7", -7],
    ["12 500", 12_500],
    ["9007199254740991", 2 ** 53 - 1],
  ] as const),
  ...(["", "3.9", "1 00", "12 billes", "1e3", "1,0,0", "9007199254740992", "0x10"] as const).map(
    (text) => [text, Number.NaN] as const,
  ),
])("the typed answer %j is read as %d", (typed, value) => {
  // `toBe` compares with `Object.is`: NaN equals NaN, and "-0" has to give 0, not negative zero.
  expect(parseIntegerAnswer(typed, 1)).toBe(value);
});

test("pupils can choose earlier levels but not higher ones, and adults can choose every level", () => {
  const record = (settings: object, teacherClassLevel = "") =>
    normalizeData({ settings, profile: { teacherClassLevel } });
  const advanced = (data: SavedData, assigned?: string) =>
    getSpecialModeLevelsForProfile(ADVANCED_MODE_LEVELS, data, assigned);
  expect(advanced(record({}, "cm2"))).toEqual([]);
  expect(advanced(record({}, "5eme"))).toEqual(["6eme", "5eme"]);
  // Homework adds just the assigned level: "4eme", which lies between, stays closed.
  expect(advanced(record({}, "5eme"), "3eme")).toEqual(["6eme", "5eme", "3eme"]);
  expect(advanced(record({ userType: "parent" }, "ce1"))).toEqual(ADVANCED_MODE_LEVELS);
  // An active teacher role does not lift the limit while `userType` is still "eleve".
  expect(advanced(record({ userType: "eleve", activeRole: "teacher" }, "ce1"))).toEqual([]);
  expect(getSpecialModeLevelsForProfile(LEVELS, record({ defaultLevel: "nowhere" }, "nowhere"))).toEqual(["ce1"]);
});

test("the play time of a failed save is contained in the next one, once", () => {
  vi.useFakeTimers();
  page.enregistrerTempsJeuParental = (start, data) => {
    data!.stats.dailyMinutesByDate = { "2026-03-10": (performance.now() - start) / 60_000 };
  };
  const stored = () => normalizeData({ stats: { dailyMinutesByDate: { "2026-03-10": 10 } } });
  const minutes = (data: SavedData) => data.stats.dailyMinutesByDate;
  const session: SpecialModeSession = {};
  prepareSpecialModeSession(session);

  vi.advanceTimersByTime(120_000);
  // This record is dropped and no commit follows, as after a failed save, so the 2 minutes stay
  // pending.
  collectSpecialModeCheckpointTime(session, stored());
  vi.advanceTimersByTime(60_000);
  const saved = stored();
  expect(collectSpecialModeCheckpointTime(session, saved)).toBe(180_000);
  // 10 stored minutes + 2 pending + 1 new = 13.
  expect(minutes(saved)).toEqual({ "2026-03-10": 13 });
  commitSpecialModeCheckpointTime(session);

  vi.advanceTimersByTime(60_000);
  const book = vi.fn();
  page.enregistrerTempsJeuParental = book;
  finishSpecialModeSession(session);
  finishSpecialModeSession(session);
  // Only the minute after the commit is booked, and the second finish adds no call because
  // `_parentTimeRecorded` is already set.
  expect(book.mock.calls).toEqual([[performance.now() - 60_000]]);
});
