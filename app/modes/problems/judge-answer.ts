import { typedNumber } from "../../core/language/typed-number.ts";
import { withoutUnit } from "../../core/language/typed-unit.ts";
import { presentWordProblem, type WordProblem } from "./problem.ts";

const NEARLY_EQUAL = 1e-9;

/** The value of a fraction such as "3/4", or of the same value written as "1" or "0,75". NaN for any other text. */
function valueOfFraction(text: string): number {
  const [, above, below] = /^([^/]+)\/([^/]+)$/.exec(text) ?? [];
  if (above === undefined) return typedNumber(text);
  const [top, bottom] = [typedNumber(above), typedNumber(below)];
  return Number.isInteger(top) && Number.isInteger(bottom) && bottom ? top / bottom : Number.NaN;
}

/** Returns undefined when the text is no possible answer. A fraction may be written in any equivalent form. */
export function judgeProblemAnswer(typed: string, problem: WordProblem): boolean | undefined {
  const { answer, isFraction } = problem;
  const bare = withoutUnit(typed.trim(), presentWordProblem(problem).unit);
  const value = isFraction ? valueOfFraction(bare) : typedNumber(bare, Number(answer));
  if (!Number.isFinite(value)) return;
  return Math.abs(value - (isFraction ? valueOfFraction(String(answer)) : Number(answer))) < NEARLY_EQUAL;
}
