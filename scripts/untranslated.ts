// Finds the French texts that screens show and no row translates. Rows stand in app/core/language/runtime-rows.ts, or in
// a table that the area itself adds with `addRuntimeRows`.
//   npx tsx scripts/untranslated.ts    prints them as rows to complete
import { dirname, join, resolve } from "node:path";
import { runtimeRows } from "../app/core/language/runtime-rows.ts";
import type { ScreenText } from "../app/core/language/runtime-texts.ts";
import { readSources, type SourceFile } from "./layers.ts";

// The text may be written as "…", '…' or `…`; one with ${…} inside can have no row: its values belong into slots.
const CALL = /\b\w*(?:[rR]untime|Remainder)Ui\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;
const ADDED = /^addRuntimeRows\((\w+)\);$/gm;

const areaOf = (path: string) => path.split("/", 2).join("/");

/** French texts by the area that adds them. Other areas cannot count on them: they may be there or not. */
async function addedTexts(sources: readonly SourceFile[]): Promise<[area: string, french: string][]> {
  const tables = sources.flatMap(({ path, text }) =>
    [...text.matchAll(ADDED)].map(async ([, name]) => {
      const file = new RegExp(`import \\{[^}]*\\b${name}\\b[^}]*\\} from "(.+)"`).exec(text)![1]!;
      const module = await import(resolve(join(dirname(path), file)));
      return (module[name!]() as readonly ScreenText[]).map(([french]): [string, string] => [areaOf(path), french]);
    }),
  );
  return (await Promise.all(tables)).flat();
}

export async function findUntranslated(sources: readonly SourceFile[]): Promise<string[]> {
  const everywhere = new Set(runtimeRows().map(([, french]) => french));
  const added = await addedTexts(sources);
  const within = new Set(added.map((entry) => entry.join("\n")));
  const missing = new Map<string, string>();
  for (const { path, text } of sources)
    if (path.startsWith("app/") && !path.includes(".test."))
      for (const [, literal] of text.matchAll(CALL)) {
        const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
        if (!everywhere.has(french) && !within.has(`${areaOf(path)}\n${french}`))
          missing.set(french, missing.get(french) ?? path);
      }
  const seen = new Set(everywhere);
  const twice = added.filter(([, french]) => seen.size === seen.add(french).size);
  return [
    ...Array.from(missing, ([french, path]) => `  [${JSON.stringify(french)}, "", "", ""], // ${path}`),
    ...twice.map(([area, french]) => `${area} adds a row for ${JSON.stringify(french)}, which has one already.`),
  ];
}

if (process.argv[1]?.endsWith("untranslated.ts")) console.log((await findUntranslated(readSources("."))).join("\n"));
