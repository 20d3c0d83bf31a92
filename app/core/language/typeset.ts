// Adapts punctuation and spaces to the current language, wherever a text, number or markup comes from: "88 %" in French and
// Spanish, "88%" in English and Chinese; no line starts with ":" or "?"; no space after "。", and one between a Chinese word and
// a number. All markup passes through here before it is added to the page.
import { getUiLanguage, type UiLanguage } from "./localisation.ts";

const FIXED_BLANK = "\u00a0";
const PERCENT: Readonly<Record<UiLanguage, string>> = {
  fr: `$1${FIXED_BLANK}%`,
  en: "$1%",
  es: `$1${FIXED_BLANK}%`,
  zh: "$1%",
};

/** Adapts the text between two tags. The number of a percentage may be in the element before it. */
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

/** Attributes that are read aloud or shown as a hint. */
const SPOKEN = /( (?:aria-label|title|alt|placeholder)=")([^"]+)/g;

/** Splits markup into tags and texts. A text area counts as a tag, so that the player's own text stays unchanged. */
const PARTS = /<(textarea|style)\b[\s\S]*?<\/\1>|<[^>]*>|[^<]+/g;
const ENDS_FULL_WIDTH = /[。！？：；，、）]$/;

export function typeset(markup: string, language = getUiLanguage()): string {
  // The sign before a space may be in another element: "<strong>提示：</strong> 计算".
  let follows = false;
  return markup.replace(PARTS, (part) => {
    if (part[0] === "<") return part.replace(SPOKEN, (_, name, label) => name + typesetText(label, language));
    const text = typesetText(follows ? part.replace(/^ +/, "") : part, language);
    if (language === "zh" && text) follows = ENDS_FULL_WIDTH.test(text);
    return text;
  });
}
