import { typedNumber } from "../../core/language/typed-number.ts";
import { presentWordProblem, type WordProblem } from "./problem.ts";

const NEARLY_EQUAL = 1e-9;

/** "3/4", and what is a fraction just as well: "1" and "0,75". NaN for every other text. */
function valueOfFraction(text: string): number {
  const [, above, below] = /^([^/]+)\/([^/]+)$/.exec(text) ?? [];
  if (above === undefined) return typedNumber(text);
  const [top, bottom] = [typedNumber(above), typedNumber(below)];
  return Number.isInteger(top) && Number.isInteger(bottom) && bottom ? top / bottom : Number.NaN;
}

/** "8 billes", "1 bille", "30 minutes" instead of "min", "€12.50", "11/20": the unit asked for may stand beside the number. */
function withoutUnit(typed: string, unit: string): string {
  if (unit.startsWith("/") && typed.endsWith(unit)) return typed.slice(0, -unit.length);
  const [, sign, number, word = sign] = /^([€$])?\s*([-+−]?[\d\s.,]*\d)\s*(\D.*)?$/.exec(typed) ?? [];
  return number && word && isUnit(word.toLowerCase(), unit.toLowerCase()) ? number : typed;
}

const METRES = "m[eè]t(re|er|ro)s?";
const GRAMS = "gram(me|o)?s?";
/** Questions ask for "centimètres" and answers say "cm". */
const WRITTEN_OUT: Record<string, string> = {
  "€": "euros?",
  mm: `mill?[ií]${METRES}`,
  cm: `cent[ií]${METRES}`,
  m: METRES,
  km: `kil[oó]${METRES}`,
  g: GRAMS,
  kg: `kilo(s|${GRAMS})?`,
  ml: "mill?ilit(re|er|ro)s?",
  h: "(heure|hour|hora)s?",
};

const isUnit = (word: string, unit: string): boolean =>
  word === unit ||
  (unit in WRITTEN_OUT && new RegExp(`^(${WRITTEN_OUT[unit]})$`).test(word)) ||
  (Math.min(word.length, unit.length) >= 3 && (word.startsWith(unit) || unit.startsWith(word)));

/** Undefined when the text is no answer to such a problem. Every way to write a fraction is right. */
export function judgeProblemAnswer(typed: string, problem: WordProblem): boolean | undefined {
  const { answer, isFraction } = problem;
  const bare = withoutUnit(typed.trim(), presentWordProblem(problem).unit);
  const value = isFraction ? valueOfFraction(bare) : typedNumber(bare);
  if (!Number.isFinite(value)) return;
  return Math.abs(value - (isFraction ? valueOfFraction(String(answer)) : Number(answer))) < NEARLY_EQUAL;
}
