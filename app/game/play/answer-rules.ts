// How a typed answer is read, and how many points a right one earns.
import { typedNumber } from "../../core/language/typed-number.ts";
import { withoutUnit } from "../../core/language/typed-unit.ts";
import type { Question } from "../../core/question.ts";
import { presentClassicText } from "../../texts/classic-questions.ts";

/** A calculated decimal may differ from the typed number by a rounding error. */
function numbersMatchAnswer(actual: unknown, expected: unknown): boolean {
  if (!Number.isFinite(actual) || !Number.isFinite(expected)) return false;
  const [a, b] = [actual as number, expected as number];
  return Math.abs(a - b) <= Math.min(1e-9, 8 * Number.EPSILON * Math.max(Math.abs(a), Math.abs(b)));
}

export interface ReadAnswer {
  /** What was recognised: a number, "n/d" or the text of an accepted alternative; null if nothing was. */
  given: number | string | null;
  correct: boolean;
}

const FRACTION = /^(-?\d+)\s*\/\s*(\d+)$/;

export function readAnswer(
  entry: string,
  question: Pick<Question, "texte" | "reponse" | "fracDen" | "accept">,
): ReadAnswer {
  const { texte, reponse, fracDen, accept } = question;
  const typed = withoutUnit(entry.trim(), unitAsked(texte));
  const answer: ReadAnswer = { given: null, correct: false };
  const number = typedNumber(typed, reponse);
  const [, top, bottom] = FRACTION.exec(typed.replace("−", "-")) ?? [];
  if (!Number.isNaN(number)) {
    answer.given = number;
    answer.correct = Number.isInteger(reponse) ? number === reponse : numbersMatchAnswer(number, reponse);
  } else if (Number(bottom)) {
    const [num, den] = [Number(top), Number(bottom)];
    answer.given = `${num}/${den}`;
    answer.correct =
      !isRetyped(texte, num, den) && ((den === fracDen && num === reponse) || numbersMatchAnswer(num / den, reponse));
  }
  if (!answer.correct && typed && accept?.some((text) => compact(text) === compact(typed))) {
    answer.correct = true;
    answer.given ??= typed;
  }
  return answer;
}

/** The unit in questions such as "AE = ? cm", as shown to the player. "" if the question has none. */
const unitAsked = (texte: string): string => /(?:\?|多少)\s*(\p{L}+)/u.exec(presentClassicText(texte))?.[1] ?? "";

/** True if the answer only repeats the question, for example "24/6" for 24 ÷ 6. */
function isRetyped(question: string, ...typed: [top: number, bottom: number]): boolean {
  const asked = question.match(/\d+(?:,\d+)?/g) ?? [];
  return String(asked.sort()) === String(typed.map(String).sort());
}

const compact = (text: string): string => text.replace(/\s+/g, "").replace(",", ".");

/** The points of a right answer before any bonus. Faster answers earn more. */
export const basePointsFor = (seconds: number): number => Math.max(1, Math.round(10 - seconds));

/** Points are multiplied by 1, 2, 3 or 4. */
export const comboFactor = (combo: number): number => 1 + [5, 10, 20].filter((from) => combo >= from).length;

/** The additional points of special questions. A bonus question multiplies the points instead. */
export const SPECIAL_POINTS: Readonly<Record<string, number>> = { miroir: 5, boss: 10, piege: 8 };
export const BONUS_FACTOR = 5;
