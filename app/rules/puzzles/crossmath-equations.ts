/*
 * Makes single equations whose numbers stay within a calculation profile, either freely or around
 * a number that is already in the grid. For a given number, the operand table proposes a and b for
 * one operator, the result is computed from them, and the shared check accepts or refuses the
 * whole equation. An impossible choice travels through as NaN until that check, so the table needs
 * no error handling. Randomness comes from the draw passed in, which makes a repeatable sequence
 * possible.
 */
import { chance, type Draw, drawOne } from "../draws.ts";
import type { CrossmathCalculationProfile, CrossmathOperator } from "./crossmath-levels.ts";

const MAX = 999;

/** a op b = r */
export interface Calculation {
  a: number;
  op: CrossmathOperator;
  b: number;
  r: number;
}

/** The position of a number in its equation: 0 for a, 1 for b, 2 for r. */
export type Position = 0 | 1 | 2;

export interface CrossmathEquationGenerator {
  free(op?: CrossmathOperator): Calculation;
  /** An equation with this number in this position, or null when there is none. */
  withValue(value: number, position: Position): Calculation | null;
}

/**
 * Zero is excluded, so a subtraction must leave at least 1.
 */
const isNumber = (value: number) => Number.isInteger(value) && value >= 1 && value <= MAX;
const between = (value: number, min: number, max: number) => value >= min && value <= max;

/** NaN for a division with a remainder, so that it equals no number. */
export function crossmathCalculationValue(a: number, op: string, b: number): number {
  if (op === "+") return a + b;
  if (op === "−") return a - b;
  if (op === "×") return a * b;
  return op === "÷" && b !== 0 && a % b === 0 ? a / b : Number.NaN;
}

export function isCrossmathCalculationAllowed(
  { a, op, b, r }: Calculation,
  bounds: CrossmathCalculationProfile,
): boolean {
  // Sums, differences and dividends have no range of their own in the profile; this limit of 1 to
  // 999 is the only one they get.
  if (!isNumber(a) || !isNumber(b) || !isNumber(r) || !bounds.ops.includes(op)) return false;
  if (crossmathCalculationValue(a, op, b) !== r) return false;
  if (op === "×") return between(a, bounds.mulAMin, bounds.mulAMax) && between(b, bounds.mulBMin, bounds.mulBMax);
  // Limits the divisor and the quotient. The dividend follows from them.
  if (op === "÷")
    return between(b, bounds.divisorMin, bounds.divisorMax) && between(r, bounds.quotientMin, bounds.quotientMax);
  return between(a, bounds.minOperand, bounds.maxOperand) && between(b, bounds.minOperand, bounds.maxOperand);
}

export function createCrossmathEquationGenerator(
  bounds: CrossmathCalculationProfile,
  integer: Draw = chance,
): CrossmathEquationGenerator {
  const { minOperand, maxOperand, mulAMin, mulAMax, mulBMin, mulBMax } = bounds;
  const { divisorMin, divisorMax, quotientMin, quotientMax } = bounds;
  /** NaN when the range is empty. The equation is then refused. */
  const choose = (min: number, max: number) => (min > max ? Number.NaN : integer(min, max));
  // Collects the fitting values before drawing, so one draw is enough and no retry is needed.
  const chooseWhere = (min: number, max: number, fits: (value: number) => boolean) => {
    const values: number[] = [];
    for (let value = min; value <= max; value++) if (fits(value)) values.push(value);
    return values.length ? drawOne(integer, values) : Number.NaN;
  };

  /** The two operands of an equation with `value` at that position. */
  const operands: Record<CrossmathOperator, (value: number, position: Position) => [a: number, b: number]> = {
    "+"(value, position) {
      if (position === 2) {
        // Both limits keep b in range too. With operands from 1 to 10 and the sum 15, a lies
        // between 5 and 10, and so does b.
        const a = choose(Math.max(minOperand, value - maxOperand), Math.min(maxOperand, value - minOperand));
        return [a, value - a];
      }
      const other = choose(minOperand, Math.min(maxOperand, MAX - value));
      return position === 0 ? [value, other] : [other, value];
    },
    "−"(value, position) {
      // Stopping at value − 1 leaves a result of at least 1.
      if (position === 0) return [value, choose(minOperand, Math.min(maxOperand, value - 1))];
      if (position === 1) return [choose(Math.max(minOperand, value + 1), maxOperand), value];
      // Here `value` is the difference, so b has to leave room for a = b + value below the
      // maximum.
      const b = choose(minOperand, maxOperand - value);
      return [b + value, b];
    },
    "×"(value, position) {
      // Caps the product: for 250 the other factor is at most 3, since 4 × 250 would exceed 999.
      if (position === 0) return [value, choose(mulBMin, Math.min(mulBMax, Math.floor(MAX / value)))];
      if (position === 1) return [choose(mulAMin, Math.min(mulAMax, Math.floor(MAX / value))), value];
      const a = chooseWhere(
        mulAMin,
        mulAMax,
        (factor) => value % factor === 0 && between(value / factor, mulBMin, mulBMax),
      );
      return [a, value / a];
    },
    "÷"(value, position) {
      if (position === 0) {
        // For the dividend 12, with divisors from 2 to 5 and quotients from 2 to 10, the choices
        // are 2, 3 and 4.
        const fits = (divisor: number) => value % divisor === 0 && between(value / divisor, quotientMin, quotientMax);
        return [value, chooseWhere(divisorMin, divisorMax, fits)];
      }
      // The largest partner that keeps the dividend within 999. Only the partner is limited here;
      // whether `value` itself suits the profile is left to the final check.
      const most = Math.floor(MAX / value);
      if (position === 1) return [value * choose(quotientMin, Math.min(quotientMax, most)), value];
      const b = choose(divisorMin, Math.min(divisorMax, most));
      return [b * value, b];
    },
  };

  const complete = (op: CrossmathOperator, [a, b]: [number, number]): Calculation => ({
    a,
    op,
    b,
    r: crossmathCalculationValue(a, op, b),
  });

  return {
    // Draws directly and returns without the final check, so it relies on a profile whose ranges
    // are not empty.
    free(op = drawOne(integer, bounds.ops)) {
      if (op === "+") {
        const a = integer(minOperand, maxOperand);
        return complete(op, [a, integer(minOperand, Math.min(maxOperand, MAX - a))]);
      }
      if (op === "−") {
        // Starts one above the minimum, so that a smaller b always exists.
        const a = integer(minOperand + 1, maxOperand);
        return complete(op, [a, integer(minOperand, a - 1)]);
      }
      if (op === "×") {
        const a = integer(mulAMin, mulAMax);
        return complete(op, [a, integer(mulBMin, Math.min(mulBMax, Math.floor(MAX / a)))]);
      }
      const b = integer(divisorMin, divisorMax);
      // Multiplies the divisor by a quotient, so there can be no remainder.
      return complete(op, [b * integer(quotientMin, Math.min(quotientMax, Math.floor(MAX / b))), b]);
    },

    withValue(value, position) {
      // Also protects the divisions by `value` in the operand table from zero.
      if (!isNumber(value) || ![0, 1, 2].includes(position)) return null;
      // Starts at a random operator and then tries each one once, wrapping around: with four
      // operators and start 2 the order is 2, 3, 0, 1. Null therefore means that each operator's
      // proposal was refused.
      const start = integer(0, bounds.ops.length - 1);
      for (let i = 0; i < bounds.ops.length; i++) {
        const op = bounds.ops[(start + i) % bounds.ops.length]!;
        const found = complete(op, operands[op](value, position));
        const held = [found.a, found.b, found.r][position];
        if (held === value && isCrossmathCalculationAllowed(found, bounds)) return found;
      }
      return null;
    },
  };
}
