/*
 * Checks how typed text is judged against the answer to a word problem, and how an answer is
 * written with its unit. Two tables feed judgeProblemAnswer through a minimal problem, first
 * without and then with a unit, and expect true, false or undefined, the last for text that can't
 * be read as an answer. The third table covers answerWithUnit, whose result depends on the
 * interface language.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "../../core/language/localisation.ts";
import { answerWithUnit } from "./amount.ts";
import { judgeProblemAnswer } from "./judge-answer.ts";
import type { WordProblem } from "./problem.ts";

/**
 * A string answer stands for a fraction and sets isFraction. For a number the spread of false adds
 * nothing.
 */
const asking = (answer: number | string, unit = ""): WordProblem => ({
  ...{ context: "", text: "", unit, hint: "", working: [], answer },
  ...(typeof answer === "string" && { isFraction: true }),
});

// 12.50000001 is wrong because it is off by 1e-8, more than the judge's tolerance of 1e-9.
test.each<[typed: string, answer: number | string, expected: boolean | undefined]>([
  ["12,5", 12.5, true],
  [" 7 ", 7, true],
  ["12.50000001", 12.5, false],
  ["1,000,5", 1000.5, undefined],
  ["7 billes", 7, undefined],
  ["1 200", 1200, true],
  ["", 0, undefined],
  ["1/2", 0.5, undefined],
  ["3 / 4", "6/8", true],
  ["2/3", "6/8", false],
  ["0,75", "6/8", true],
  ["1", "2/2", true],
  ["1", "1/2", false],
  ["3/0", "6/8", undefined],
])("%j, where %s is right", (typed, answer, expected) => {
  expect(judgeProblemAnswer(typed, asking(answer))).toBe(expected);
});

// Units are recognised but not converted: 3 mètres for 300 cm counts as unreadable, not as right
// or wrong.
test.each([
  ["8 billes", 8, "billes", true],
  ["1 bille", 1, "billes", true],
  ["7 billes", 8, "billes", false],
  ["8 bonbons", 8, "billes", undefined],
  ["90 minutes", 90, "min", true],
  ["90 m", 90, "min", undefined],
  ["300 centimètres", 300, "cm", true],
  ["3 mètres", 300, "cm", undefined],
  ["2 kilos", 2, "kg", true],
  ["59,40 €", 59.4, "€", true],
  ["59.4 euros", 59.4, "€", true],
  ["€59.40", 59.4, "€", true],
  ["1 200 m", 1200, "m", true],
  ["28 m/s", 28, "m/s", true],
  ["60%", 60, "%", true],
  ["11/20", 11, "/20", true],
])("%j, where %s and the unit %j are right", (typed, answer, unit, expected) => {
  expect(judgeProblemAnswer(typed, asking(answer, unit))).toBe(expected);
});

// The language has to be active while answerWithUnit runs, hence the callback.
test.each([
  ["fr", 12.5, "€", "12,50\u00a0€"],
  ["fr", 12, "€", "12\u00a0€"],
  ["en", 12.5, "€", "€12.50"],
  ["en", 35, "%", "35%"],
  ["en", 8, "marbles", "8\u00a0marbles"],
  ["zh", 8, "颗", "8\u00a0颗"],
  ["fr", 12, "/20", "12/20"],
  ["fr", "5/10", "", "5/10"],
])("an answer in %s: %s %s", (language, answer, unit, expected) => {
  expect(withUiLanguage(language, () => answerWithUnit({ answer, unit }))).toBe(expected);
});
