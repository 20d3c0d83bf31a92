// Finds the functions that a file adds to the table `page`.

const OFFER = /^offer(?:Screens)?\(\{(?: (.*) |\n([\s\S]*?\n))\}\);$/gm;
const ASSIGNED = /^page\.(\w+) = /gm;

/** The code is formatted, so the names in a longer table are indented by two spaces. */
const namesIn = ([, line, block]: RegExpMatchArray): string[] =>
  Array.from(
    (block ?? line!).matchAll(block ? /^ {2}(?:async )?(\w+)(?=[,:(])/gm : /(?:^|, )(\w+)(?=,|:|$)/g),
    ([, name]) => name!,
  );

const offersIn = (source: string) => [...source.matchAll(OFFER)];

export const offeredNames = (source: string): string[] => [
  ...offersIn(source).flatMap(namesIn),
  ...Array.from(source.matchAll(ASSIGNED), ([, name]) => name!),
];

/** Those that a press on a button may wait for, because they open a screen. */
export const offeredScreens = (source: string): string[] =>
  offersIn(source)
    .filter(([offer]) => offer.startsWith("offerScreens"))
    .flatMap(namesIn);
