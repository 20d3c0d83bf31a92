import { typedNumber } from "../typed-number.ts";
import type { WordProblem } from "./problem.ts";

const NEARLY_EQUAL = 1e-9;

/** "3/4", or NaN. */
function valueOfFraction(text: string): number {
  const [, above, below] = /^(-?\d+)\s*\/\s*(\d+)$/.exec(text.trim()) ?? [];
  return Number(below) ? Number(above) / Number(below) : Number.NaN;
}

/** Undefined when the text is no answer to such a problem. Every way to write a fraction is right. */
export function judgeProblemAnswer(typed: string, { answer, isFraction }: WordProblem): boolean | undefined {
  const value = isFraction ? valueOfFraction(typed) : typedNumber(typed);
  if (!Number.isFinite(value)) return;
  return Math.abs(value - (isFraction ? valueOfFraction(String(answer)) : Number(answer))) < NEARLY_EQUAL;
}
