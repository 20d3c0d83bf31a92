const JOINED_SPACE = / (?=[?!:;»%€])|([«=+×÷−]) |(\d|\by) (?![=+×÷−-])/gu;
/** Excludes hyphens in the attributes of a tag. */
const HYPHEN = /(\p{L})-(?=\p{L})(?![^<>]*>)/gu;

/**
 * Prevents line breaks inside "1 000", "3 €", "12 billes" and "y a-t-il", and before a question mark. A calculation can only
 * break before one of its signs.
 */
export const unbroken = (text: string): string =>
  text.replace(JOINED_SPACE, "$1$2\u00a0").replace(HYPHEN, "$1\u2060-\u2060");

const CALCULATION = /(^|\s)([\dx-z…]\S*(?: [+×÷−=≈] [\dx-z…]\S*)+)/g;

/** Keeps each calculation of at most `most` characters on one line. */
export const wholeCalculations = (text: string, most = Infinity): string =>
  text.replace(CALCULATION, (all, before: string, whole: string) =>
    whole.length > most ? all : before + whole.replaceAll(" ", "\u00a0"),
  );
