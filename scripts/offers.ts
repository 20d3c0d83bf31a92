// What the areas ask of those above them, through the table `page`, and whether anybody offers it.
//   npx tsx scripts/offers.ts    lists the names that nobody offers yet

import { readSources, type SourceFile } from "./layers.ts";
import { offeredNames } from "./offered-names.ts";

/** Every name asked of them must be offered. The others are still being built. */
const COMPLETE = ["core", "game", "home"];

const LIST = /declare module "[^"]*page\.ts" \{\n {2}interface Page \{\n([\s\S]*?)\n {2}\}/g;
export interface Offers {
  /** Names by the area that will offer them. */
  awaited: Map<string, string[]>;
  faults: string[];
}

export function checkOffers(sources: readonly SourceFile[]): Offers {
  const texts = sources.filter(({ path }) => path.startsWith("app/") && !path.includes("fixture"));
  const offered = new Set(texts.flatMap(({ text }) => offeredNames(text)));
  const awaited = new Map<string, string[]>();
  for (const { text } of texts)
    for (const [, list] of text.matchAll(LIST)) {
      let area = "";
      for (const line of list!.split("\n")) {
        area = /^ {4}\/\/ (\w+)/.exec(line)?.[1] ?? area;
        const name = /^ {4}(\w+)\??: /.exec(line)?.[1];
        if (name && !offered.has(name)) awaited.set(area, [...(awaited.get(area) ?? []), name]);
      }
    }
  const missing = COMPLETE.flatMap((area) => (awaited.get(area) ?? []).map((name) => ({ area, name })));
  return { awaited, faults: missing.map(({ area, name }) => `${name} is asked of ${area}, and nobody offers it.`) };
}

if (process.argv[1]?.endsWith("offers.ts"))
  for (const [area, names] of checkOffers(readSources(".")).awaited) console.log(`${area}: ${names.join(", ")}`);
