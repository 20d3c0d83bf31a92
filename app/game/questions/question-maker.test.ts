/*
 * Pins which kind of question comes next in a classic game, and that shared rounds can be
 * reproduced. Solo questions use `Math.random`, which the tests fix where the outcome depends on
 * luck. Shared rounds use the stream in `live.sharedRoundRngState`, which the tests set and rewind
 * themselves. `state` and `live` are shared by all tests, so both are put back around each one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { GameRules } from "../../core/activity.ts";
import { live, state } from "../../core/game-state.ts";
import type { AnswerResult } from "../../core/question.ts";
import { genererQuestionPartageeLegacy046 } from "./frozen/frozen-engine.ts";
import { genererQuestion } from "./question-maker.ts";
import { genPiegeQuestion } from "./special-questions.ts";

/**
 * A deep copy, because tests push into arrays such as `resultats`. It is cloned again before each
 * test, so that the pushes never reach this original.
 */
const atStart = structuredClone(state);
beforeEach(() => {
  Object.assign(state, structuredClone(atStart), { niveau: "6eme", operation: "addition", style: "endurant" });
});
afterEach(() => {
  vi.restoreAllMocks();
  live.sharedRoundRngState = null;
});

/**
 * `happens` compares a roll from 0 to 100 with a small limit, so the lowest draw makes a chance
 * succeed and a draw near 1 makes it fail.
 */
const LUCK = 0;
const NO_LUCK = 0.999;
/**
 * The given draws are used up first, then every draw is `LUCK`. A single `NO_LUCK` therefore
 * refuses the first chance that is rolled, normally the bonus, and lets the next one succeed.
 */
function luck(...draws: number[]): void {
  const random = vi.spyOn(Math, "random").mockReturnValue(LUCK);
  for (const draw of draws) random.mockReturnValueOnce(draw);
}

const playedFor = (game: GameRules) => ({ activity: { name: "training", leave: () => true, game } });
const right = [1, 2, 3];
const mixed = { operation: "melange" };
// Columns are the question number, the changed state, the first draws and the expected kind. 35 is
// a multiple of both 7 and 5, so it shows that the boss wins over the mirror. 8 is a multiple of
// neither, which leaves only the kinds decided by chance. The plain games use 7, where a boss
// would otherwise be due.
test.each([
  ["the boss goes before the mirror", 35, { recentCorrectAnswers: right }, [], "boss"],
  ["no boss against the clock", 35, { recentCorrectAnswers: right, style: "contre_montre" }, [], "miroir"],
  ["no mirror before three right answers", 10, { recentCorrectAnswers: [1, 2] }, [], "bonus"],
  ["nothing special at the start", 2, mixed, [], undefined],
  ["a trap in a mixed game", 3, mixed, [NO_LUCK], "piege"],
  ["no trap in primary school", 3, { ...mixed, niveau: "cm2" }, [NO_LUCK], undefined],
  ["no gift before question 5", 4, {}, [NO_LUCK], undefined],
  ["a gift", 5, {}, [NO_LUCK], "loot"],
  ["never two bonus questions running", 8, { ...mixed, questionMode: "bonus" }, [], undefined],
  ["a bonus after a trap", 8, { ...mixed, questionMode: "piege" }, [], "bonus"],
  ["no trap after a mirror", 8, { ...mixed, questionMode: "miroir" }, [NO_LUCK], undefined],
  ["an exam asks plain questions", 7, { style: "examen" }, [], undefined],
  ["so does a calm game", 7, { style: "calme" }, [], undefined],
  ["so does daily practice", 7, playedFor({ plainQuestions: true }), [], undefined],
  ["so does a salon", 7, playedFor({ evenQuestions: true }), [], undefined],
])("%s", (_, questionNum, game, draws, special) => {
  Object.assign(state, game, { questionNum });
  luck(...draws);
  expect(genererQuestion().special).toBe(special);
});

test.each([
  ["ce1", 0, 22],
  ["ce1", 1, 24],
  ["4eme", 15, 6400],
])("the largest result of a boss question at %s with bonus %s is %s", (niveau, difficulteBonus, reponse) => {
  Object.assign(state, { niveau, difficulteBonus, questionNum: 7 });
  // A draw just below 1 picks the top of each range. The boss is due at question 7 without any
  // roll, so this value only affects the calculation.
  vi.spyOn(Math, "random").mockReturnValue(0.999999);
  expect(genererQuestion().reponse).toBe(reponse);
  expect(state.bossQuestions).toBe(1);
});

test.each([
  ["complement", "ce1", 9],
  ["division", "ce1", 15],
])("asks every %s of %s before one is repeated, and then in another order", (operation, niveau, different) => {
  Object.assign(state, { operation, niveau, style: "calme", resultats: [] });
  const asked = Array.from({ length: 2 * different }, () => {
    const { texte } = genererQuestion();
    // The history has to grow as in a real game, because what was already asked is recorded there.
    state.resultats.push({ question: texte } as AnswerResult);
    return texte;
  });
  const [first, second] = [asked.slice(0, different), asked.slice(different)];
  expect([new Set(first).size, new Set(second).size]).toEqual([different, different]);
  expect(second).not.toEqual(first);
  // Also covers the border between the two passes, where the last question of the first could come
  // again at once.
  expect(asked.filter((texte, i) => texte === asked[i + 1])).toEqual([]);
});

test("the question for the missing operator has exactly one solution", () => {
  for (let i = 0; i < 3000; i++) {
    const { texte, reponse } = genPiegeQuestion();
    const [, a, b, result] = (/^(\d+) \? (\d+) = (\d+)$/.exec(texte) ?? []).map(Number);
    // Roman numeral traps do not match the pattern, so their operands are undefined and they are
    // skipped. A result of 0 is still checked, as in 5 − 5.
    if (!a || !b) continue;
    const solutions = [a + b, a - b, a * b].flatMap((value, index) => (value === result ? [index + 1] : []));
    expect(solutions, texte).toEqual([reponse]);
  }
});

test("the questions of a shared round only depend on its seed, and an activity may supply its own", () => {
  const trained = { texte: "2 × 3", reponse: 6 };
  Object.assign(state, playedFor({ question: () => trained }));
  expect(genererQuestion()).toBe(trained);

  // The activity from above is still set, so this also shows that a shared round takes precedence
  // over it. The bonus of 15 has no influence, because a round is drawn with 0.
  Object.assign(state, { sharedRoundId: "round", niveau: "ce1", operation: "melange", difficulteBonus: 15 });
  live.sharedRoundRngState = 1;
  expect(Array.from({ length: 6 }, () => genererQuestion().texte)).toEqual([
    "10  −  5",
    "1  +  ?  =  10",
    "17  −  6",
    "7  +  4",
    "?  ×  2  =  4",
    "Moitié de 8",
  ]);
  // Pins how many random numbers six questions use. One draw more or less would shift the later
  // questions of the round.
  expect(live.sharedRoundRngState).toBe(1403919595);
});

test("a shared round never repeats a question directly, and its other questions depend on its seed", () => {
  const operation = "multiplication";
  let repeated = 0;
  for (let seed = 1; seed <= 100; seed++) {
    Object.assign(state, { niveau: "ce2", operation, sharedRoundId: "round", resultats: [] });
    live.sharedRoundRngState = seed;
    // The plain sequence of the seed, including its direct repeats, serves as the reference for
    // the round played below.
    const round = Array.from({ length: 20 }, () => genererQuestionPartageeLegacy046(operation, 0).texte);
    live.sharedRoundRngState = seed;
    for (const [i, texte] of round.entries()) {
      const before: number | null = live.sharedRoundRngState;
      const asked = genererQuestion();
      const after = live.sharedRoundRngState;
      // After a reload, a game continues from the last answer.
      live.sharedRoundRngState = before;
      // Asking again from the same position must give the same question and leave the stream at
      // the same place, also when a repeat was replaced.
      expect(genererQuestion()).toEqual(asked);
      expect(live.sharedRoundRngState).toBe(after);

      const last = state.resultats.at(-1)?.question;
      expect(asked.texte).not.toBe(last);
      if (texte === last) repeated++;
      else expect(asked.texte).toBe(texte);
      state.resultats.push({ question: asked.texte, correct: i % 2 > 0 } as AnswerResult);
    }
  }
  // Ensures that the replacement of repeats was really exercised among the 2000 questions.
  expect(repeated).toBeGreaterThan(50);
});
