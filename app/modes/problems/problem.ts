// A word problem and what its authors need. Numbers stand in a text as JavaScript writes them, in every language; a
// text has plain spaces, the screen joins "3 €" and "combien ?" itself.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { getLang, getUiLanguage, isUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import { withMinus } from "../../core/language/minus.ts";
import { type ContextLabel, contextRows } from "./contexts.ts";
import type { Working } from "./working.ts";

interface ProblemVersion {
  context: string;
  text: string;
  /** Follows the answer ("5 billes"); empty when the answer is a bare number. */
  unit: string;
  hint: string;
  /** Line by line, the last one with the answer. */
  working: readonly string[];
}
type ProblemVersions = Readonly<Record<UiLanguage, ProblemVersion>>;

interface Solution {
  /** A fraction is a text such as "5/10", not reduced. */
  answer: number | string;
  isFraction?: true;
}

export interface WordProblem extends ProblemVersion, Solution {
  curriculum?: { minLevel: Niveau; skill: string };
}

export type ProblemFactory = () => WordProblem;

export interface GradedProblemFactory {
  /** The first school level that is offered it. */
  minLevel: Niveau;
  skill: string;
  generate: ProblemFactory;
}

export const gradedProblemFactory = (
  minLevel: Niveau,
  skill: string,
  generate: ProblemFactory,
): GradedProblemFactory => ({ minLevel, skill, generate });

type Texts = Readonly<Record<UiLanguage, string>>;

interface ProblemParts extends Solution {
  context: ContextLabel | Texts;
  text: Texts;
  unit: Texts;
  hint: Texts;
  /** One for each language where their statements show other numbers. */
  working: Working | Readonly<Record<UiLanguage, Working>>;
}

const contextTexts = (label: ContextLabel): Texts => {
  const [en, es, zh] = contextRows()[label];
  return { fr: label, en, es, zh };
};

/** "8/10" and then "4/5", which is the same and simpler. */
function writtenResult({ answer, isFraction }: Solution): string[] {
  const [top, bottom] = String(answer).split("/").map(Number);
  if (!isFraction || !top || !bottom) return [String(answer)];
  let divisor = bottom;
  while (top % divisor || bottom % divisor) divisor--;
  const simplest = bottom === divisor ? `${top / divisor}` : `${top / divisor}/${bottom / divisor}`;
  return divisor === 1 ? [String(answer)] : [String(answer), simplest];
}

/** The form in which problems are written down: the four languages of each text side by side. */
export function wordProblem({ context, text, unit, hint, working, ...solution }: ProblemParts): WordProblem {
  const label = typeof context === "string" ? contextTexts(context) : context;
  const withResult = (lines: Working): string[] =>
    [lines]
      .flat()
      .map((line, i, { length }) => (i === length - 1 ? [line, ...writtenResult(solution)].join(" = ") : line));
  const version = (language: UiLanguage): ProblemVersion => ({
    context: label[language],
    text: withMinus(text[language]),
    unit: unit[language],
    hint: hint[language],
    working: withResult(typeof working === "object" && "fr" in working ? working[language] : working),
  });
  return PB({ ...solution, fr: version("fr"), en: version("en"), es: version("es"), zh: version("zh") });
}

/** Beside the problem instead of in it: the record that is shown, answered and counted has one language. */
const _problemUiPresentations = new WeakMap<WordProblem, ProblemVersions>();

const versionIn = (versions: ProblemVersions, language: string): ProblemVersion =>
  (isUiLanguage(language) && versions[language]) || versions.fr;

function PB({ fr, en, es, zh, ...solution }: Solution & ProblemVersions): WordProblem {
  const versions = { fr, en, es, zh };
  const problem = { ...versionIn(versions, getLang()), ...solution };
  _problemUiPresentations.set(problem, versions);
  return problem;
}

/** A copy to be shown, in the language given or in that of the screen. */
export function presentWordProblem(problem: WordProblem, language: string = getUiLanguage()): WordProblem {
  const versions = _problemUiPresentations.get(problem);
  return versions ? { ...problem, ...versionIn(versions, language) } : { ...problem };
}

/** The key under which right answers are counted, whatever language the problem was solved in. */
export const frenchContext = (problem: WordProblem): string =>
  _problemUiPresentations.get(problem)?.fr.context ?? problem.context;

/** Never the stream of shared rounds: a word problem is nobody else's, and would put their next questions out of step. */
export const randomInt = (min: number, max: number): number => Math.floor(Math.random() * (max - min + 1)) + min;

export const pickFrom = <T>(list: readonly T[]): T => list[randomInt(0, list.length - 1)]!;

/** "1 day", "2 days", in English and Spanish. */
export const count = (n: number, one: string, many = `${one}s`): string => `${n} ${n === 1 ? one : many}`;

/** French says "0 jour" as it says "1 jour". */
export const countFr = (n: number, one: string, many = `${one}s`): string => `${n} ${n < 2 ? one : many}`;
