// Questions about a long division with one missing value.

import { pick, rand } from "../../core/random.ts";
import type { DIVISION_POSEE_LEVELS } from "../../home/pages/games.ts";
import { computeLongDivisionSteps, type LongDivisionSteps } from "./division-steps.ts";

/** The missing value. Steps and digits are counted from 0. */
export type HiddenValue =
  { type: "quotient" | "reste" } | { type: "sub_step" | "mid_step" | "quotient_digit"; index: number };

export interface LongDivisionProblem {
  dividend: number;
  divisor: number;
  quotient: number;
  remainder: number;
  steps: LongDivisionSteps;
  /** The value that the player has to find. */
  hidden: HiddenValue;
  answer: number;
}

type DivisionLevelKey = (typeof DIVISION_POSEE_LEVELS)[number];

interface DivisionLevel {
  dividend: readonly [min: number, max: number];
  divisor: readonly [min: number, max: number];
  kinds: readonly HiddenValue["type"][];
}

const ENDS = ["quotient", "reste"] as const;
const SUBTRACTIONS = [...ENDS, "sub_step"] as const;
/** Only for levels whose quotients have at least two digits. */
const ALL = [...SUBTRACTIONS, "mid_step", "quotient_digit"] as const;

/** The smallest dividend of a level is at least twice its largest divisor, so the divisor always goes into it. */
const DIVISION_POSEE_CONFIG = {
  cm1: { dividend: [24, 99], divisor: [2, 9], kinds: ENDS },
  cm2: { dividend: [100, 999], divisor: [2, 9], kinds: SUBTRACTIONS },
  "6eme": { dividend: [100, 999], divisor: [11, 25], kinds: SUBTRACTIONS },
  "5eme": { dividend: [500, 4999], divisor: [11, 35], kinds: ALL },
  "4eme": { dividend: [1000, 9999], divisor: [12, 50], kinds: ALL },
  "3eme": { dividend: [2000, 19_999], divisor: [13, 75], kinds: ALL },
  "2nde": { dividend: [5000, 99_999], divisor: [15, 99], kinds: ALL },
  "1ere": { dividend: [10_000, 199_999], divisor: [17, 125], kinds: ALL },
  terminale: { dividend: [50_000, 999_999], divisor: [19, 200], kinds: ALL },
} as const satisfies Record<DivisionLevelKey, DivisionLevel>;

const isDivisionLevel = (level: string): level is DivisionLevelKey => Object.hasOwn(DIVISION_POSEE_CONFIG, level);

export function genererDivisionPosee(level: string): LongDivisionProblem {
  const {
    dividend: dividends,
    divisor: divisors,
    kinds,
  }: DivisionLevel = DIVISION_POSEE_CONFIG[isDivisionLevel(level) ? level : "cm1"];
  const divisor = rand(...divisors);
  const dividend = rand(...dividends);
  const steps = computeLongDivisionSteps(dividend, divisor);
  const quotient = Math.floor(dividend / divisor);
  const remainder = dividend % divisor;
  const problem = { dividend, divisor, quotient, remainder, steps };

  const last = steps.quotientDigits.length - 1;
  const type = pick(kinds);
  switch (type) {
    case "quotient":
      return { ...problem, hidden: { type }, answer: quotient };
    case "reste":
      return { ...problem, hidden: { type }, answer: remainder };
    case "sub_step": {
      const index = rand(0, last);
      return { ...problem, hidden: { type, index }, answer: steps.subtractions[index]! };
    }
    case "mid_step": {
      // The first step has no such line, because its digits are part of the dividend.
      const index = rand(1, last);
      return { ...problem, hidden: { type, index }, answer: steps.beforeStepValues[index]! };
    }
    case "quotient_digit": {
      const index = rand(0, last);
      return { ...problem, hidden: { type, index }, answer: steps.quotientDigits[index]! };
    }
  }
}
