// Long division as it is done on paper: from the left, one digit brought down at a time.

/** One entry a step in each list. */
export interface LongDivisionSteps {
  /** Joined they are the quotient, without a leading zero. */
  quotientDigits: number[];
  /** What each step takes away: its quotient digit times the divisor. */
  subtractions: number[];
  beforeStepValues: number[];
  /** The last one is the remainder of the division. */
  afterStepValues: number[];
  /** Column of the last digit of the dividend that a step uses, from 0 on the left. */
  stepColEnd: number[];
  dividendLength: number;
}

/** For whole numbers, both above 0. */
export function computeLongDivisionSteps(dividend: number, divisor: number): LongDivisionSteps {
  const digits = [...String(dividend)].map(Number);
  const steps: LongDivisionSteps = {
    quotientDigits: [],
    subtractions: [],
    beforeStepValues: [],
    afterStepValues: [],
    stepColEnd: [],
    dividendLength: digits.length,
  };
  let value = 0;
  for (const [column, digit] of digits.entries()) {
    value = value * 10 + digit;
    const isLast = column === digits.length - 1;
    // The first digits are taken together until the divisor goes into them. From there on a 0 is a step like any other.
    if (value < divisor && !steps.quotientDigits.length && !isLast) continue;
    const quotientDigit = Math.floor(value / divisor);
    const after = value - quotientDigit * divisor;
    steps.quotientDigits.push(quotientDigit);
    steps.subtractions.push(value - after);
    steps.beforeStepValues.push(value);
    steps.afterStepValues.push(after);
    steps.stepColEnd.push(column);
    value = after;
  }
  return steps;
}
