// Signs as the language on display wants them, whatever text, number or piece of markup they come from: "88 %" in French
// and Spanish, "88%" in English and Chinese; no line that begins with ":" or "?"; no blank behind "。", and one between
// a Chinese word and a number. Every markup passes here on its way to the page.
import { getUiLanguage, type UiLanguage } from "./localisation.ts";

const FIXED_BLANK = "\u00a0";
const PERCENT: Readonly<Record<UiLanguage, string>> = {
  fr: `$1${FIXED_BLANK}%`,
  en: "$1%",
  es: `$1${FIXED_BLANK}%`,
  zh: "$1%",
};

/** One piece of text between two tags; the number of a percentage may stand before the tag. */
function typesetText(text: string, language: UiLanguage): string {
  let set = text;
  if (set.includes("%")) set = set.replace(/(\d|^(?=\s))[ \u00a0\u202f]?%/g, PERCENT[language]);
  if (language === "fr") return set.replace(/ +(?=[?!:;»€])/g, FIXED_BLANK).replace(/« /g, `«${FIXED_BLANK}`);
  if (language !== "zh") return set;
  return set
    .replace(/ *\(([^()]*[\u4e00-\u9fff][^()]*)\)/g, "（$1）")
    .replace(/ +(?=（)/g, "")
    .replace(/([。！？：；，、）]) +/g, "$1")
    .replace(/([\u4e00-\u9fff])(?=[\dA-Za-z])/g, "$1 ")
    .replace(/([\dA-Za-z%)\u00b2\u00b3\u2080-\u2089])(?=[\u4e00-\u9fff])/g, "$1 ");
}

/** What is read out or shown as a hint. */
const SPOKEN = /( (?:aria-label|title|alt|placeholder)=")([^"]+)/g;

/** What the player types himself stays as it is, and so does everything else inside a tag. */
const PARTS = /<(textarea|style)\b[\s\S]*?<\/\1>|<[^>]*>|[^<]+/g;
const ENDS_FULL_WIDTH = /[。！？：；，、）]$/;

export function typeset(markup: string, language = getUiLanguage()): string {
  // The sign before a blank may stand in another element: "<strong>提示：</strong> 计算".
  let follows = false;
  return markup.replace(PARTS, (part) => {
    if (part[0] === "<") return part.replace(SPOKEN, (_, name, label) => name + typesetText(label, language));
    const text = typesetText(follows ? part.replace(/^ +/, "") : part, language);
    if (language === "zh" && text) follows = ENDS_FULL_WIDTH.test(text);
    return text;
  });
}
