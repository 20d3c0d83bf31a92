/*
 * Checks the generators of four number games with random questions and without a page. The answers
 * are found again by the helpers of `pupil.fixture.ts`, which work from the displayed terms and
 * equations, and are compared with the answer stated by the generator. The explanations are
 * checked too: sequences need three steps, and the calculations written in the other explanations
 * have to be true. An empty string means that a question is good; other strings end up in the
 * failure message.
 */
import { expect, test } from "vitest";
import { LEVELS, type Niveau } from "../../core/catalogue/tables.ts";
import { genererChaine, getChainLearningSteps } from "./chains.ts";
import { genererEquation2, getEquationLearningSteps } from "./equations.ts";
import { calculated, readings, solved } from "./pupil.fixture.ts";
import { genererSuite, getSequenceLearningSteps } from "./sequences.ts";
import { genClmQuestion } from "./time-attack.ts";

const ADVANCED = LEVELS.slice(4);

/** Returns every calculation in an explanation that is not true, for example "3 × 4 + 5 = 18". */
const untrue = (steps: string[], x = 0, y = 0): string[] =>
  steps
    .flatMap((step) => step.match(/[-(\dXY][-+−×÷() \dXY]*(?: = [-+−×÷() \dXY]*[\dXY)])+/g) ?? [])
    .filter((equation) => new Set(equation.split(" = ").map((side) => calculated(side, x, y))).size > 1);

/**
 * Sequences that were already checked, stored with the position of their gap. The same terms with
 * another gap are a different puzzle.
 */
const judged = new Set<string>();

const games: [string, readonly Niveau[], (level: Niveau, round: number) => string][] = [
  [
    "sequences",
    LEVELS,
    (level) => {
      const suite = genererSuite(level);
      const { seq, hideIdx, answer } = suite;
      // Puzzles with large gaps take long to check and are drawn repeatedly.
      const row = `${seq} ${hideIdx}`;
      // Counts as no fault, because the first occurrence has already been reported if it was bad.
      if (judged.has(row)) return "";
      judged.add(row);
      const possible = readings(seq, hideIdx);
      const whole = seq.every((term) => Number.isInteger(term) && term >= 0 && term <= 10_000);
      const told = getSequenceLearningSteps(suite).length === 3;
      // Passes only if exactly one number fits and it is the stated one, as two readings would be
      // joined by a comma.
      return String(possible) === String(answer) && whole && told ? "" : `${seq} (${answer}): ${possible}`;
    },
  ],
  [
    "chains",
    ADVANCED,
    (level) => {
      const chain = genererChaine(level);
      // The first step displays the starting number, the following ones an operation such as "×
      // 3".
      const [start, ...operations] = chain.steps.map(({ display }) => display);
      const values = [Number(start)];
      for (const operation of operations) values.push(calculated(`X ${operation}`, values.at(-1)));
      // Intermediate results count as well: a chain that passes through a fraction, zero or a
      // negative number is a fault even if its end is right.
      const whole = values.every((value) => Number.isInteger(value) && value > 0);
      const steps = getChainLearningSteps(chain);
      // The explanation has one step for each displayed step, including the start.
      const told = steps.length === chain.steps.length && untrue(steps).length === 0;
      return whole && values.at(-1) === chain.answer && told ? "" : [start, ...operations, ...steps].join(" ");
    },
  ],
  [
    "time attack",
    ADVANCED,
    (level, round) => {
      const { texte, answer } = genClmQuestion(level, round % 20);
      return calculated(texte) === answer && Number.isInteger(answer) && answer > 0 ? "" : `${texte} = ${answer}`;
    },
  ],
  [
    "equations",
    ADVANCED,
    (level) => {
      const equation = genererEquation2(level);
      const { x, y, eq1, eq2 } = equation;
      const steps = getEquationLearningSteps(equation);
      const told = untrue(steps, x, y ?? 0).length === 0;
      // Without a second equation, `solved` gives 0 for Y, which matches `y ?? 0`. Without a
      // unique solution it returns undefined, and the text "undefined" never equals a pair of
      // numbers.
      return String(solved(eq1, eq2)) === String([x, y ?? 0]) && told ? "" : [eq1, eq2, x, y, ...steps].join(" | ");
    },
  ],
];

test.each(games)("%s: the stated answer is the only solution of the question", (_name, levels, faultOf) => {
  // A set, so that the same fault found repeatedly counts once towards the limit of five.
  const faults = new Set<string>();
  for (let round = 0; round < 100_000 && faults.size < 5; round++) {
    const fault = faultOf(levels[round % levels.length]!, round);
    if (fault) faults.add(fault);
  }
  // Comparing with an empty list, not just a count, puts the faulty questions into the failure
  // message.
  expect([...faults]).toEqual([]);
});
