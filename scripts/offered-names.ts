// Finds the functions that a file adds to the table `page`.

const OFFER = /^offer\(\{(?: (.*) |\n([\s\S]*?\n))\}\);$/gm;
const ASSIGNED = /^page\.(\w+) = /gm;

/** The code is formatted, so the names in a longer table are indented by two spaces. */
export function offeredNames(source: string): string[] {
  const offered = [...source.matchAll(OFFER)].flatMap(([, line, block]) =>
    block ? [...block.matchAll(/^ {2}(?:async )?(\w+)(?=[,:(])/gm)] : [...line!.matchAll(/(?:^|, )(\w+)(?=,|:|$)/g)],
  );
  return [...offered, ...source.matchAll(ASSIGNED)].map(([, name]) => name!);
}
