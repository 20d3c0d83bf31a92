// Which functions a file puts into the table `page`, read from its text.

const OFFER = /^offer\(\{(?: (.*) |\n([\s\S]*?\n))\}\);$/gm;
const ASSIGNED = /^page\.(\w+) = /gm;

/** Code is formatted, so the names of a longer table stand two blanks from the margin. */
export function offeredNames(source: string): string[] {
  const offered = [...source.matchAll(OFFER)].flatMap(([, line, block]) =>
    block ? [...block.matchAll(/^ {2}(?:async )?(\w+)(?=[,:(])/gm)] : [...line!.matchAll(/(?:^|, )(\w+)(?=,|:|$)/g)],
  );
  return [...offered, ...source.matchAll(ASSIGNED)].map(([, name]) => name!);
}
