/*
 * Checks long divisions at three stages: the calculated steps, their layout in columns, and the
 * random questions made from them. The first two tests use fixed divisions with results written
 * out by hand. The last one draws many questions per level and compares the drawing with a gap to
 * the completed drawing, so the stated answer has to be the one that fits.
 */
import { expect, test } from "vitest";
import { withUiLanguage } from "../../core/language/localisation.ts";
import type { Markup } from "../../core/screen/markup.ts";
import { DIVISION_POSEE_LEVELS } from "../../home/pages/games.ts";
import { buildDivisionLines, renderDivisionPoseeVisual } from "./division-drawing.ts";
import { genererDivisionPosee, type LongDivisionProblem } from "./division-questions.ts";
import { computeLongDivisionSteps } from "./division-steps.ts";
import { divisionPoseePromptHtml } from "./division-texts.ts";
import "./exercises.ts";

// Each step is written as "before-subtracted=after@column", with columns counted from 0. For 6130
// ÷ 15, "130-120=10@3" is the step that ends at the last digit. A dividend smaller than the
// divisor still gives one step, which subtracts 0.
test.each([
  [24, 3, "24-24=0@1"],
  [24, 2, "2-2=0@0 4-4=0@1"],
  [224, 21, "22-21=1@1 14-0=14@2"],
  [6130, 15, "61-60=1@1 13-0=13@2 130-120=10@3"],
  [7, 12, "7-0=7@0"],
])("%i ÷ %i is worked out digit by digit", (dividend, divisor, expected) => {
  const { beforeStepValues, subtractions, afterStepValues, stepColEnd } = computeLongDivisionSteps(dividend, divisor);
  // The step arrays run in parallel: the same index belongs to the same step in all of them.
  const steps = subtractions.map((sub, i) => `${beforeStepValues[i]}-${sub}=${afterStepValues[i]}@${stepColEnd[i]}`);
  expect(steps.join(" ")).toBe(expected);
});

/** The drawing as text: one line for each row, with the digits in their columns. */
const drawn = (problem: LongDivisionProblem): string[] => {
  // One character more than the dividend leaves room for a minus sign on the left. A number ending
  // in column 1 is therefore padded to 3 characters, as in "-60".
  const width = problem.steps.dividendLength;
  return buildDivisionLines(problem).map(({ type, value, colEnd }) =>
    `${type === "sub" ? "-" : ""}${value}`.padStart(colEnd + 2).padEnd(width + 1),
  );
};

test("digits of the same place are below each other", () => {
  const steps = computeLongDivisionSteps(6130, 15);
  // 408 × 15 + 10 = 6130. The lines contain the remainder 10 although it is the hidden value, so
  // hiding it is not the task of `buildDivisionLines`.
  const problem = { dividend: 6130, divisor: 15, quotient: 408, remainder: 10, steps, answer: 10 };
  expect(drawn({ ...problem, hidden: { type: "reste" } })).toEqual([
    " 6130",
    "-60  ",
    "  13 ",
    "  -0 ",
    "  130",
    " -120",
    "   10",
  ]);
});

/** The digits in the squares. */
const digitsOf = ({ markup }: Markup): string => markup.split("<p ")[0]!.replace(/<[^>]+>|\s/g, "");

const promptIn = (language: string, problem: LongDivisionProblem): string =>
  withUiLanguage(language, () => divisionPoseePromptHtml(problem).markup);

test.each(DIVISION_POSEE_LEVELS)("%s: exactly one value is missing, and the answer completes the division", (level) => {
  const kinds = new Set<string>();
  // Many draws are needed because the last check expects every kind of gap of the level to have
  // occurred.
  for (let draw = 0; draw < 600; draw++) {
    const problem = genererDivisionPosee(level);
    const { dividend, divisor, quotient, remainder, steps, hidden, answer } = problem;
    kinds.add(hidden.type);
    expect(quotient * divisor + remainder).toBe(dividend);
    expect(remainder).toBeLessThan(divisor);
    expect(Number(steps.quotientDigits.join(""))).toBe(quotient);
    if (hidden.type === "mid_step") expect(hidden.index).toBeGreaterThan(0);
    // In a quotient below 10, a hidden digit would be the same question as a hidden quotient.
    if (hidden.type === "quotient_digit") expect(quotient).toBeGreaterThan(9);

    expect(promptIn("en", problem)).not.toBe(promptIn("fr", problem));
    const [gap, whole] = [false, true].map((answered) => digitsOf(renderDivisionPoseeVisual(problem, answered)));
    // Only the first question mark is replaced, so a second gap would remain and make the
    // comparison fail.
    expect(gap!.replace("?", String(answer))).toBe(whole);
  }
  // Levels without an entry here use all five kinds.
  expect([...kinds].sort()).toEqual(
    {
      cm1: ["quotient", "reste"],
      cm2: ["quotient", "reste", "sub_step"],
      "6eme": ["quotient", "reste", "sub_step"],
    }[level as string] ?? ["mid_step", "quotient", "quotient_digit", "reste", "sub_step"],
  );
});
