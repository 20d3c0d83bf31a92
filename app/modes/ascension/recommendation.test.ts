/*
 * Checks which level and operation are recommended, from climbs written as short strings. Every
 * five signs are one level, starting at ce1; the spaces are only for reading and are removed.
 */
import { expect, test } from "vitest";
import type { AnswerResult } from "../../core/question.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { getAscensionPracticeRecommendation } from "./recommendation.ts";

/** Each letter is an answer: "." is right, and any other sign is the operation that was wrong. */
const WRONG: Readonly<Record<string, string>> = { "×": "multiplication", "+": "addition", "²": "puissance" };
const climb = (letters: string) =>
  [...letters.replaceAll(" ", "")].map(
    (letter) => ({ correct: letter === ".", operation: WRONG[letter] ?? "addition" }) as AnswerResult,
  );
const player = (defaultLevel: string, userType = "eleve") =>
  ({ profile: {}, settings: { defaultLevel, userType } }) as unknown as SavedData;

// In the first case ce2 has 2 errors in 5 answers (0.4) and cm1 has 1 in 3 (0.33), so ce2 wins. In
// the fifth, powers are not allowed at ce1, which leaves no operation to count and gives
// "melange".
test.each([
  ["the stage with the largest share of errors", "..... ××... +..", player("cm1"), "ce2 multiplication"],
  ["without errors the last stage", "..... ..... ..", player("cm2"), "cm1 melange"],
  ["levels above the pupil's do not count", "..... ....+ ×××××", player("ce2"), "ce2 addition"],
  ["adults practise every level", "..... ..... ×××××", player("ce1", "parent"), "cm1 multiplication"],
  ["an operation that the level does not have yet", "²²... .....", player("cm1"), "ce1 melange"],
  ["no answers", "", player("cm1"), undefined],
])("%s", (_, letters, data, expected) => {
  const advice = getAscensionPracticeRecommendation(climb(letters), data);
  expect(advice ? `${advice.level} ${advice.operation}` : undefined).toBe(expected);
});
