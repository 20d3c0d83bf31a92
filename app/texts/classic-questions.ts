// Questions are created, checked and stored in French. These functions translate them for display.
import { getUiLanguage, type UiLanguage, uiT } from "../core/language/localisation.ts";
import { type SourcePattern, sourcePattern, textPack } from "../core/language/text-pack.ts";
import type { Question } from "../core/question.ts";
import { type Fragment, html } from "../core/screen/markup.ts";
import { classicRows, OPERATOR_HINT } from "./classic-rows.ts";

const pack = textPack("classic", classicRows);

/**
 * The slots that catch an optional French plural "s". Chinese gets them empty, or the letter would
 * end up in its text.
 */
const NO_PLURAL = { s: "", ws: "", ds: "" };
/**
 * Slots that are not numbers. Any other slot matches a whole or decimal number with an optional
 * minus, such as "−4,5".
 */
const SLOT_VALUES: Readonly<Record<string, string>> = { measures: ".+", value: ".+", s: "s?", ws: "s?", ds: "s?" };

/** Created when the first question is translated. */
let templates: readonly SourcePattern[] | undefined;
/**
 * Rows without a slot are left out, because `pack.has` finds them directly.
 */
const makeTemplates = () =>
  classicRows()
    .filter(([, french]) => french.includes("{"))
    .map(([, french]) => sourcePattern(french, /\{(\w+)\}/, (name) => SLOT_VALUES[name] ?? "[-−]?\\d+(?:[.,]\\d+)?"));

/**
 * The lookahead leaves the second digit unread. "3,5" becomes "3.5", but a comma followed by a
 * space stays.
 */
const pointed = (text: string) => text.replace(/(\d),(?=\d)/g, "$1.");

/** Finds the row for the whole text and inserts its values. */
function translate(text: string, language: UiLanguage): string | undefined {
  // An exact row wins over the patterns. Among the patterns the first match in row order wins, so
  // a broad row placed early would hide later ones.
  if (pack.has(text)) return pack.text(text, {}, language);
  templates ??= makeTemplates();
  for (const template of templates) {
    const found = template.match(text);
    if (!found) continue;
    // The caught value can be French itself, so it goes through the whole translation before it is
    // inserted.
    if (found["value"]) found["value"] = presentClassicText(found["value"], language);
    return pack.text(template.source, language === "zh" ? { ...found, ...NO_PLURAL } : found, language);
  }
  return;
}

const UNITS: Readonly<Record<string, { week: string; day: string; hour: string; minute: string }>> = {
  en: { week: "wk", day: "d", hour: "h", minute: "min" },
  es: { week: "sem.", day: "d", hour: "h", minute: "min" },
  zh: { week: "周", day: "天", hour: "小时", minute: "分钟" },
};

/**
 * Recognises sums such as "1 sem. 2 j 12 h 30 min + 3 h 20 min = 1 sem. 2 j 15 h ? min". Their
 * parts vary, so the units are replaced one by one instead of through a row.
 */
const isDurationSum = (text: string) =>
  /^\d+ (?:(?:sem\.|j|h) |min)/.test(text) && / min.* = /.test(text) && text.endsWith(" h ? min");

/** Translates a French question, label or hint. A text without a row is returned unchanged. */
export function presentClassicText(value: unknown, requestedLanguage?: unknown): string {
  const text = String(value ?? "");
  const language = getUiLanguage(requestedLanguage);
  if (language === "fr") return text;
  const translated = translate(text, language);
  // Spanish keeps the decimal comma; English and Chinese get a point.
  if (translated !== undefined) return language === "es" ? translated : pointed(translated);
  if (isDurationSum(text)) {
    const { week, day, hour, minute } = UNITS[language]!;
    // The word boundaries protect the letters j and h inside longer words, and no inserted unit is
    // changed by a later replacement.
    return text
      .replace(/\bsem\./g, week)
      .replace(/\bj\b/g, day)
      .replace(/\bh\b/g, hour)
      .replace(/\bmin\b/g, minute);
  }
  // Only the word is cut off, so the icons and the space before it survive.
  if (text.startsWith("🎁") && text.endsWith(" Cadeau"))
    return text.slice(0, -"Cadeau".length) + uiT("classic.gift", {}, language);
  // Limited to digits, spaces and signs of calculation, so that commas in an unknown sentence are
  // not touched.
  return language !== "es" && /^[\d\s().,+−\-×÷*/=^?²³√π]*$/.test(text) ? pointed(text) : text;
}

/**
 * Serves both to find the French hint and to build its replacement. It has to equal the markup in
 * the questions exactly, or the hint stays French.
 */
const hintBlock = (hint: string) => html`<div class="special-question-hint">${hint}</div>`.markup;

/** Draws the fractions of a translated question. The question's own drawing contains French words. */
function drawFractions(text: string): string {
  const parts: Fragment[] = [];
  // Skips empty pieces, such as the one before a fraction that opens the text.
  const words = (part: string) => part && parts.push(html`<span>${part}</span>`);
  let end = 0;
  // Either side of the slash may be the unknown. "3/4 of 12 = ?" gives one fraction, then the
  // words " of 12 = ?".
  for (const found of text.matchAll(/(\?|\d+)\s*\/\s*(\?|\d+)/g)) {
    words(text.slice(end, found.index));
    parts.push(
      html`<span class="frac"><span class="frac-num">${found[1]}</span><span class="frac-bar"></span><span class="frac-den">${found[2]}</span></span>`,
    );
    end = found.index + found[0].length;
  }
  words(text.slice(end));
  // The label holds the full sentence and the drawing is hidden from screen readers, so the
  // question is read out once and in order.
  return html`<div class="question-text" role="heading" aria-level="2" aria-label="${text}" style="font-size:0.95em"><span class="frac-equation" aria-hidden="true" style="font-size:inherit">${parts}</span></div>`
    .markup;
}

/** A copy of a question for display. The question itself stays French: answers, results and reports rely on it. */
export function presentClassicQuestion<T extends Partial<Question> | null | undefined>(
  question: T,
  language?: unknown,
): T {
  if (typeof question !== "object" || question === null) return question;
  const spoken = getUiLanguage(language);
  const french = String(question.texte ?? "");
  // The copy is shallow: nested objects are still shared with the question and must not be changed
  // through it.
  const copy = { ...question, texte: presentClassicText(french, spoken) };
  for (const field of ["specialLabel", "specialHint"] as const)
    if (typeof copy[field] === "string") copy[field] = presentClassicText(copy[field], spoken);
  // A fraction drawing is rebuilt only if the text has changed. Otherwise just the operator hint
  // is replaced, through a function so that a "$" in the new markup would have no special meaning.
  if (typeof copy.html === "string") {
    copy.html =
      copy.texte !== french && /\bclass="frac-equation"/.test(copy.html)
        ? drawFractions(copy.texte)
        : copy.html.replace(hintBlock(OPERATOR_HINT), () => hintBlock(presentClassicText(OPERATOR_HINT, spoken)));
  }
  return copy;
}
