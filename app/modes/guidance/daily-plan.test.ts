/*
 * Checks how the two operations of a day are chosen and which stored plans are accepted again.
 * `pupil` builds the saved data for all of this, and a plan made from it can be put back through
 * its last parameter. The recommendation receives its day directly, but building and reading a
 * plan ask the clock, so the tests run at a fixed time.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { buildDailyPracticePlan, dailyPracticeRecommendation } from "./daily-choice.ts";
import { dailyPracticeId, storedPlan } from "./daily-plan.ts";

const TODAY = "2026-03-04";

// The time has no zone, so it is read as local time and the local date is `TODAY` wherever the
// tests run.
beforeEach(() => void vi.useFakeTimers({ now: new Date(`${TODAY}T17:00:00`) }));
// Also ends the later date that one of the tests sets.
afterEach(() => void vi.useRealTimers());

type Game = [operation: string, total: number, right: number, more?: object];

/**
 * `more` is spread last, so it can replace the class or add an activity. All games share one date
 * by default; their position in the list then tells which was played last. The cast is needed
 * because only a few fields of the saved data are filled in.
 */
const pupil = (games: readonly Game[] = [], level = "cm1", dailyPractice: unknown = null): SavedData =>
  ({
    profile: { playerId: "p1", studentName: "Élève", dailyPractice },
    settings: { defaultLevel: level },
    historique: games.map(([operation, total, correctes, more]) => ({
      ...{ niveau: level, operation, total, correctes, date: `${TODAY}T16:00:00` },
      ...more,
    })),
  }) as unknown as SavedData;

// The columns after the games are the confidence operation, the focus and the errors of the focus.
// In the row with equal operations both rates are 0.2: the later subtraction becomes the focus,
// and division still passes the limit of 0.2 for confidence. Without a strong operation the
// confidence is addition, or `double_moitie` when addition is the focus.
test.each<[string, string, Game[], string, string, number]>([
  ["a first day", "cm1", [], "addition", "multiplication", 0],
  ["a first day in the first class", "ce1", [], "addition", "complement", 0],
  ["a first day in secondary school", "6eme", [], "addition", "melange", 0],
  ["additions alone, some wrong", "cm1", [["addition", 10, 8]], "double_moitie", "addition", 2],
  [
    "with equal operations the last played one is practised",
    "cm1",
    [
      ["division", 10, 8],
      ["soustraction", 5, 4],
    ],
    "division",
    "soustraction",
    1,
  ],
  [
    "one wrong out of five is still known well, four answers are too few",
    "cm1",
    [
      ["soustraction", 5, 4],
      ["trou", 4, 4],
      ["division", 2, 0],
    ],
    "soustraction",
    "division",
    2,
  ],
  [
    "mixed games, activities and other classes say nothing",
    "cm1",
    [
      ["melange", 10, 0],
      ["division", 10, 0, { activityId: "division_posee" }],
      ["division", 10, 0, { niveau: "ce2" }],
      ["division", 10, 12],
    ],
    "addition",
    "multiplication",
    0,
  ],
])("%s", (_, level, games, confidence, focus, errors) => {
  const { operations, observedErrors } = dailyPracticeRecommendation(pupil(games, level), TODAY, level as "cm1");
  expect([operations, observedErrors]).toEqual([[confidence, focus], errors]);
});

test("ids match those of other devices", () => {
  // The accented letters matter: É is one UTF-16 code unit but two UTF-8 bytes, so hashing bytes
  // would give another id. A different order or separator of the parts would do so too.
  const id = dailyPracticeId(TODAY, "local:Élève:eleve", "cm1", ["addition", "multiplication"]);
  expect(id).toBe("practice-2026-03-04-d550az");
});

/**
 * The default values pass every check on a receipt: a run id of 17 permitted characters, 5
 * questions and 3 right answers.
 */
const receipt = (stepId: string, runId = "practice-ABCDEFGH") => ({ stepId, runId, total: 5, correctes: 3 });

test("a stored plan is only valid for its day, player and level, and invalid parts are removed", () => {
  const plan = buildDailyPracticePlan(pupil());
  // `level` is the class of the pupil, while the plan keeps its own, so the two can be made to
  // differ.
  const stored = (change: object, level = "cm1") => storedPlan(pupil([], level, { ...plan, ...change }));
  expect(stored({ extra: 1 })).toEqual(plan);

  const [first, second] = [receipt("confidence"), receipt("focus")];
  expect(stored({ completed: [second, first] })?.completed, "in the order of the steps").toEqual([first, second]);
  expect(stored({ completed: [second] })?.completed, "no second step without the first").toEqual([]);
  // The focus step can only be pending when it is next. With nothing completed the next step is
  // confidence, and the entry is dropped.
  const pending = { stepId: "focus", runId: "practice-ABCDEFGH" };
  expect([stored({ pending })?.pending, stored({ pending, completed: [first] })?.pending]).toEqual([null, pending]);

  expect(stored({}, "cm2"), "another class").toBeNull();
  expect(stored({ owner: "id:p2" }), "another player").toBeNull();
  // The id is kept while an operation changes, so the id computed from the stored steps no longer
  // matches.
  const steps = [plan.steps[0], { ...plan.steps[1], operation: "division" }];
  expect(stored({ steps }), "changed by hand").toBeNull();
  // Comes last, because from this moment on every plan made above is out of date.
  vi.setSystemTime(new Date("2026-03-05T00:00:01"));
  expect(stored({}), "yesterday's").toBeNull();
});

test("the result of the first step does not change the plan", () => {
  const plan = buildDailyPracticePlan(pupil());
  // Without the stored plan, five wrong additions would make addition the focus and
  // `double_moitie` the confidence operation. The stored plan is returned before the games are
  // looked at.
  expect(buildDailyPracticePlan(pupil([["addition", 5, 0]], "cm1", plan))).toEqual(plan);
});
