/** Cyrillic, Greek and other letters, with the Latin letters that they look like, in lower or upper case. */
const OTHERS = "аαɑвβсԁеεɛһнηіιıјкκӏмμоοрρԛѕтτуυԝхχζν";
const LATIN = "aaabbcdeeehhhiiijkklmmooppqsttyywxxzn";
const TWINS = new Map(Array.from(OTHERS, (letter, i) => [letter, LATIN[i]!]));

/** The text must be in lower case. */
export const asLatin = (text: string): string => text.replace(/[^ -~]/gu, (letter) => TWINS.get(letter) ?? letter);
