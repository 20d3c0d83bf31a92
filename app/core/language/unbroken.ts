const JOINED_SPACE = / (?=[?!:;»%€])|([«=+×÷−]) |(\d|\by) (?![=+×÷−-])/gu;
/** Not in the attributes of a tag. */
const HYPHEN = /(\p{L})-(?=\p{L})(?![^<>]*>)/gu;

/**
 * No line of a text ends inside "1 000", "3 €", "12 billes" or "y a-t-il", none begins with a question mark, and a
 * calculation breaks before its signs only.
 */
export const unbroken = (text: string): string =>
  text.replace(JOINED_SPACE, "$1$2\u00a0").replace(HYPHEN, "$1\u2060-\u2060");

const CALCULATION = /(^|\s)([\dx-z…]\S*(?: [+×÷−=≈] [\dx-z…]\S*)+)/g;

/** Calculations stay on one line, as far as they are no longer than `most`. */
export const wholeCalculations = (text: string, most = Infinity): string =>
  text.replace(CALCULATION, (all, before: string, whole: string) =>
    whole.length > most ? all : before + whole.replaceAll(" ", "\u00a0"),
  );
