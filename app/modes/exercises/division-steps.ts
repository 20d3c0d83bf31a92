// Calculates a long division as on paper: from the left, bringing down one digit at a time.

/** Each list has one entry for each step. */
export interface LongDivisionSteps {
  /** Together these digits are the quotient, without a leading zero. */
  quotientDigits: number[];
  /** The quotient digit of the step times the divisor. */
  subtractions: number[];
  beforeStepValues: number[];
  /** The last entry is the remainder of the division. */
  afterStepValues: number[];
  /** The column of the last digit of the dividend that the step uses; 0 is on the left. */
  stepColEnd: number[];
  dividendLength: number;
}

/** Both numbers must be positive integers. */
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
    // The first digits are taken together until the divisor fits into them. After that a quotient digit of 0 is a step like any
    // other.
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
