import { expect, test } from "vitest";
import type { AnswerResult } from "../../core/question.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { getAscensionPracticeRecommendation } from "./recommendation.ts";

/** One letter an answer: right, or the operation that went wrong. */
const WRONG: Readonly<Record<string, string>> = { "×": "multiplication", "+": "addition", "²": "puissance" };
const climb = (letters: string) =>
  [...letters.replaceAll(" ", "")].map(
    (letter) => ({ correct: letter === ".", operation: WRONG[letter] ?? "addition" }) as AnswerResult,
  );
const player = (defaultLevel: string, userType = "eleve") =>
  ({ profile: {}, settings: { defaultLevel, userType } }) as unknown as SavedData;

test.each([
  ["the largest share of errors", "..... ××... +..", player("cm1"), "ce2 multiplication"],
  ["no error: the last stage", "..... ..... ..", player("cm2"), "cm1 melange"],
  ["levels above the pupil's do not count", "..... ....+ ×××××", player("ce2"), "ce2 addition"],
  ["adults practise everywhere", "..... ..... ×××××", player("ce1", "parent"), "cm1 multiplication"],
  ["what the level does not know yet", "²²... .....", player("cm1"), "ce1 melange"],
  ["nothing answered", "", player("cm1"), undefined],
])("%s", (_, letters, data, expected) => {
  const advice = getAscensionPracticeRecommendation(climb(letters), data);
  expect(advice ? `${advice.level} ${advice.operation}` : undefined).toBe(expected);
});
