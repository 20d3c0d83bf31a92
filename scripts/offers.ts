// Checks the table `page`: every requested function is offered, every offered one is requested, and no file requests a function
// that it could import.
import { broughtBy, fileNamed, importsOf, liesAbove, type SourceFile } from "./layers.ts";
import { offeredNames } from "./offered-names.ts";

const LIST = /declare module "[^"]*page\.ts" \{\n {2}interface Page \{\n([\s\S]*?)\n {2}\}/g;
/** Matches `page.menuStats`, or the name as a text: `opens("menuStats")`. */
const ASKED = /(?<![\w."/])page\.(\w+)|"(\w+)"/g;
const IMPORTED = /^import \{([^}]*)\} from "(\.[^"]+)";/gm;
const TYPES = /^import type [^;]*;/gm;

interface Owner {
  path: string;
  /** The file with the function. Some files only register functions of others. */
  source: string;
}

function ownersIn({ path, text }: SourceFile): { name: string; owner: Owner }[] {
  const sources = new Map(
    [...text.matchAll(IMPORTED)].flatMap(([, names, file]) =>
      names!.split(",").map((name) => [name.trim(), fileNamed(file!, path)]),
    ),
  );
  return offeredNames(text).map((name) => ({ name, owner: { path, source: sources.get(name) ?? path } }));
}

export function checkOffers(sources: readonly SourceFile[]): string[] {
  const files = sources.filter(({ path }) => path.startsWith("app/") && !path.includes("fixture"));
  const owners = new Map<string, Owner[]>();
  for (const { name, owner } of files.flatMap(ownersIn)) owners.set(name, [...(owners.get(name) ?? []), owner]);

  const missing = files.flatMap(({ path, text }) =>
    [...text.matchAll(LIST)]
      .flatMap(([, list]) => [...list!.matchAll(/^ {4}(\w+)\??[:(]/gm)])
      .filter(([, name]) => !owners.has(name!))
      .map(([, name]) => `${path} declares ${name} in the table "page", but no file offers it.`),
  );

  const asked = files.flatMap(({ path, text }) =>
    [...new Set([...text.matchAll(ASKED)].map(([, name, quoted]) => name ?? quoted!))]
      .filter((name) => owners.has(name))
      .map((name) => ({ path, name })),
  );
  const wanted = new Set(asked.map(({ name }) => name));
  const idle = [...owners]
    .filter(([name]) => !wanted.has(name))
    .map(([name, [owner]]) => `${owner!.path} offers ${name} in the table "page", but no file uses it.`);

  const graph = new Map(files.map((file) => [file.path, importsOf(file)]));
  const loaded = new Map(
    files.map(({ path, text }) => [path, importsOf({ path, text: text.replace(TYPES, "") })] as const),
  );
  // No import is suggested that would add a file to the first screen, or a file of the page to the room server.
  const starts = [["app/main.ts"], [...loaded.keys()].filter((path) => path.startsWith("app/server/"))].map((entries) =>
    broughtBy(entries, loaded),
  );
  const detours = asked.flatMap(({ path, name }) => {
    const offers = owners.get(name)!;
    if (offers.some((owner) => liesAbove(owner.path, path))) return [];
    const { source } = offers[0]!;
    if (source === path || broughtBy([source], graph).has(path)) return [];
    if (starts.some((start) => start.has(path) && !start.has(source))) return [];
    return `${path} takes ${name} from the table "page", but can import it from ${source}.`;
  });
  return [...missing, ...idle, ...detours];
}
