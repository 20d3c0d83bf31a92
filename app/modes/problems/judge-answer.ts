import { typedNumber } from "../../core/language/typed-number.ts";
import { withoutUnit } from "../../core/language/typed-unit.ts";
import { presentWordProblem, type WordProblem } from "./problem.ts";

const NEARLY_EQUAL = 1e-9;

/** "3/4", and what is a fraction just as well: "1" and "0,75". NaN for every other text. */
function valueOfFraction(text: string): number {
  const [, above, below] = /^([^/]+)\/([^/]+)$/.exec(text) ?? [];
  if (above === undefined) return typedNumber(text);
  const [top, bottom] = [typedNumber(above), typedNumber(below)];
  return Number.isInteger(top) && Number.isInteger(bottom) && bottom ? top / bottom : Number.NaN;
}

/** Undefined when the text is no answer to such a problem. Every way to write a fraction is right. */
export function judgeProblemAnswer(typed: string, problem: WordProblem): boolean | undefined {
  const { answer, isFraction } = problem;
  const bare = withoutUnit(typed.trim(), presentWordProblem(problem).unit);
  const value = isFraction ? valueOfFraction(bare) : typedNumber(bare, Number(answer));
  if (!Number.isFinite(value)) return;
  return Math.abs(value - (isFraction ? valueOfFraction(String(answer)) : Number(answer))) < NEARLY_EQUAL;
}
