// A word problem, and helpers for writing one. In all languages numbers are written as in JavaScript and spaces are plain; the
// screen formats both.
import type { Niveau } from "../../core/catalogue/tables.ts";
import { getLang, getUiLanguage, isUiLanguage, type UiLanguage } from "../../core/language/localisation.ts";
import { withMinus } from "../../core/language/minus.ts";
import { type ContextLabel, contextRows } from "./contexts.ts";
import type { Working } from "./working.ts";

interface ProblemVersion {
  context: string;
  text: string;
  /** The unit after the answer ("5 billes"), or "" when the answer is only a number. */
  unit: string;
  hint: string;
  /** The calculation line by line. The last line contains the answer. */
  working: readonly string[];
}
type ProblemVersions = Readonly<Record<UiLanguage, ProblemVersion>>;

interface Solution {
  /** A fraction is stored as text, for example "5/10", and need not be reduced. */
  answer: number | string;
  isFraction?: true;
}

export interface WordProblem extends ProblemVersion, Solution {
  curriculum?: { minLevel: Niveau; skill: string };
}

export type ProblemFactory = () => WordProblem;

export interface GradedProblemFactory {
  /** The first school level to which the problem is offered. */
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
  /** One working for each language if the statements contain different numbers. */
  working: Working | Readonly<Record<UiLanguage, Working>>;
}

const contextTexts = (label: ContextLabel): Texts => {
  const [en, es, zh] = contextRows()[label];
  return { fr: label, en, es, zh };
};

/** The answer, followed by its reduced form if there is one: "8/10" and "4/5". */
function writtenResult({ answer, isFraction }: Solution): string[] {
  const [top, bottom] = String(answer).split("/").map(Number);
  if (!isFraction || !top || !bottom) return [String(answer)];
  let divisor = bottom;
  while (top % divisor || bottom % divisor) divisor--;
  const simplest = bottom === divisor ? `${top / divisor}` : `${top / divisor}/${bottom / divisor}`;
  return divisor === 1 ? [String(answer)] : [String(answer), simplest];
}

/** Creates a word problem from texts that are written side by side in four languages. */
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

/** The translations are stored beside the problem, because the problem itself has the language in which it was created. */
const _problemUiPresentations = new WeakMap<WordProblem, ProblemVersions>();

const versionIn = (versions: ProblemVersions, language: string): ProblemVersion =>
  (isUiLanguage(language) && versions[language]) || versions.fr;

function PB({ fr, en, es, zh, ...solution }: Solution & ProblemVersions): WordProblem {
  const versions = { fr, en, es, zh };
  const problem = { ...versionIn(versions, getLang()), ...solution };
  _problemUiPresentations.set(problem, versions);
  return problem;
}

/** A copy of the problem in the given language, by default in the language of the screen. */
export function presentWordProblem(problem: WordProblem, language: string = getUiLanguage()): WordProblem {
  const versions = _problemUiPresentations.get(problem);
  return versions ? { ...problem, ...versionIn(versions, language) } : { ...problem };
}

/** The French theme, which is the key for counting right answers in every language. */
export const frenchContext = (problem: WordProblem): string =>
  _problemUiPresentations.get(problem)?.fr.context ?? problem.context;

/**
 * Does not use the random numbers of shared rounds: a word problem belongs to one player, and would change the next shared
 * questions.
 */
export const randomInt = (min: number, max: number): number => Math.floor(Math.random() * (max - min + 1)) + min;

export const pickFrom = <T>(list: readonly T[]): T => list[randomInt(0, list.length - 1)]!;

/** A number with its noun in English or Spanish: "1 day", "2 days". */
export const count = (n: number, one: string, many = `${one}s`): string => `${n} ${n === 1 ? one : many}`;

/** The same for French, where 0 takes the singular: "0 jour". */
export const countFr = (n: number, one: string, many = `${one}s`): string => `${n} ${n < 2 ? one : many}`;
