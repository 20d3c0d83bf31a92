import { getUiLanguage } from "./localisation.ts";

/** The separators of groups of three digits. Spaces, as in French, are accepted in every language. */
const GROUP_MARKS: Readonly<Record<string, string>> = { en: ",", es: ".", zh: "," };

/** Returns "1409" for "1,409" in English. "0,409", "1,40" and a French "1,409" are decimals and stay unchanged. */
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
 * Reads a number as pupils type it: with a comma or a point, spaces between thousands, and any kind of minus sign. Other texts
 * give NaN. `rightAnswer` decides whether "1,409" is a decimal: if it is a whole number, the thousands separators of the
 * player's language are removed.
 */
export function typedNumber(typed = "", rightAnswer?: number): number {
  const number = read(typed);
  const isDecimal = !Number.isNaN(number) && !Number.isInteger(rightAnswer);
  return number === rightAnswer || isDecimal ? number : read(withoutGroupMarks(typed));
}
