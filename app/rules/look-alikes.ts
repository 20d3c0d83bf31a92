/** Cyrillic, Greek and other letters, and the Latin ones that they look like, small or large. */
const OTHERS = "аαɑвβсԁеεɛһнηіιıјкκӏмμоοрρԛѕтτуυԝхχζν";
const LATIN = "aaabbcdeeehhhiiijkklmmooppqsttyywxxzn";
const TWINS = new Map(Array.from(OTHERS, (letter, i) => [letter, LATIN[i]!]));

/** Of a text in small letters. */
export const asLatin = (text: string): string => text.replace(/[^ -~]/gu, (letter) => TWINS.get(letter) ?? letter);
