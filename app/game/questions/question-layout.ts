// Draws calculations as pupils write them on paper. All texts come from our own generators.
import { withMinus } from "../../core/language/minus.ts";
import type { Question } from "../../core/question.ts";
import { type Fragment, html, type Markup } from "../../core/screen/markup.ts";

export const buildVerticalQuestionHtml = (a: number, b: number, symbol: string): string =>
  `<div class="vertical-question"><div class="vertical-line top">${a}</div>` +
  `<div class="vertical-line"><span class="vertical-symbol">${symbol}</span>${b}</div>` +
  `<div class="vertical-separator"></div><div class="vertical-line result">?</div></div>`;

export const fracHtml = (num: number | string, den: number | string): string =>
  `<span class="frac"><span class="frac-num">${num}</span><span class="frac-bar"></span><span class="frac-den">${den}</span></span>`;

const WRITTEN_FRACTION = new RegExp(fracHtml("([^<]*)", "([^<]*)"), "g");

const equation = (parts: readonly string[]): string =>
  `<div class="frac-equation">${parts
    .map((part) => (part.startsWith("<") ? part : `<span class="frac-op">${part}</span>`))
    .join("")}</div>`;

/**
 * The parts are fractions made by `fracHtml` and plain texts. `texte` contains all operands, because it is read aloud and
 * stored.
 */
export const fracEq = (parts: readonly string[]): Pick<Question, "texte" | "html"> => ({
  texte: parts
    .map((part) => part.replace(WRITTEN_FRACTION, "$1/$2").replace(/<[^>]*>/g, ""))
    .join(" ")
    .replace(/\s+/g, " ")
    .trim(),
  html: equation(parts),
});

const words = (text: string): string[] => text.split(/\s+/).filter(Boolean);

/** Draws every "a/b" of a question that only has a text. */
export function formatFractionHtml(question: Question): Question {
  if (question.html) return question;
  const parts: string[] = [];
  let end = 0;
  for (const found of question.texte.matchAll(/(\?|\d+)\s*\/\s*(\?|\d+)/g)) {
    parts.push(...words(question.texte.slice(end, found.index)), fracHtml(found[1]!, found[2]!));
    end = found.index + found[0].length;
  }
  parts.push(...words(question.texte.slice(end)));
  return { ...question, html: equation(parts) };
}

/** Whether the question is a sentence instead of a calculation. */
export const isLongQuestion = (text: string): boolean => lengthOnScreen(text) > 28;

/** Measured in Latin characters. A Chinese character is twice as wide. */
export const lengthOnScreen = (text: string): number =>
  text.replace(/\s+/g, " ").replace(/[\u3000-\u9fff\uff00-\uffef]/g, "  ").length;

const PLAINER: readonly (readonly [RegExp, string])[] = [
  [/Hypétenuse/, "Hypoténuse"],
  // Without these additions, the question does not say which side is the longest or which lengths belong together.
  [/^(Triangle rectangle : [ab] = \d+), c/, "$1, hypoténuse c"],
  [/^Thalès : /, "Thalès, AB/AC = DE/DF : "],
  // Writes "x³ − x" for "1x³ − 1x", and "ln(x)" for "1·ln(x)".
  [/(^|[^\d,.])1(?:·|(?=x))/g, "$1"],
  [/ - /g, " − "],
  [/([+−×÷]\s+)(-\d+(?:\/\d+)?)/g, "$1($2)"],
];

/**
 * The question as it is shown to pupils. The original text must not change, because stored questions and translations contain
 * it.
 */
export const spelledOut = (text: string): string =>
  withMinus(PLAINER.reduce((written, [pattern, by]) => written.replace(pattern, by), text));

/** Matches the powers in "e^(x + 5)", "10^3" and "e^?". */
const POWER = /\^(\([^)]*\)|\w+|\?)/;

/** Draws exponents as superscripts. `write` draws the other parts and the exponents themselves. */
export const withPowers = (text: string, write: (part: string) => Fragment = (part) => part): Markup =>
  html`${text
    .split(POWER)
    .map((part, i) => (i % 2 ? html`<sup>${write(part.replace(/^\((.*)\)$/, "$1"))}</sup>` : write(part)))}`;

/** Allows line breaks only before "=". Otherwise "= 40" above "+ 13" would look like two results. */
export const stepByStep = (method: string): string => method.replace(/ (?=[+−×÷])|([=+−×÷]) /g, "$1\u00a0");
