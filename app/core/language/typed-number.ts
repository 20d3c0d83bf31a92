import { getUiLanguage } from "./localisation.ts";

/** What stands between groups of three digits. A blank, as in French, is read everywhere. */
const GROUP_MARKS: Readonly<Record<string, string>> = { en: ",", es: ".", zh: "," };

/** "1,409" as "1409" in English. "0,409", "1,40" and a French "1,409" are decimals and stay. */
export function withoutGroupMarks(typed: string): string {
  const mark = GROUP_MARKS[getUiLanguage()];
  if (!mark) return typed;
  const grouped = new RegExp(`^(\\s*[-+−]?[1-9]\\d{0,2})((?:[${mark}]\\d{3})+)(?![\\d${mark}])`);
  return typed.replace(grouped, (_, first: string, groups: string) => first + groups.replaceAll(mark, ""));
}

function read(typed: string): number {
  const text = typed
    .trim()
    .replace("−", "-")
    .replace(/^([+-]?\d{1,3})((?:\s\d{3})+)(?!\d)/, (_, first, groups) => first + groups.replace(/\s/g, ""))
    .replace(",", ".");
  return /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)$/.test(text) ? Number(text) : Number.NaN;
}

/**
 * A typed number, as pupils write it: with a comma or a point, with a blank between thousands, and whichever minus sign
 * their keyboard has. NaN for every other text. The right answer tells whether "1,409" is a decimal: where a whole number
 * is asked, the marks of the player's language between groups of three digits fall away.
 */
export function typedNumber(typed = "", rightAnswer?: number): number {
  const number = read(typed);
  const isDecimal = !Number.isNaN(number) && !Number.isInteger(rightAnswer);
  return number === rightAnswer || isDecimal ? number : read(withoutGroupMarks(typed));
}
