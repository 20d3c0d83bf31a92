// Finds the French texts that screens show and no row translates, and those that two rows translate.
//   npx tsx scripts/untranslated.ts    prints them as rows to complete
import { pathToFileURL } from "node:url";
import { runtimeRows } from "../app/core/language/runtime-rows.ts";
import type { Translations } from "../app/core/language/text-pack.ts";
import { readSources, type SourceFile } from "./layers.ts";

// The text may be written as "…", '…' or `…`; one with ${…} inside can have no row: its values belong into slots.
const CALL = /\b\w*(?:[rR]untime|Remainder)Ui\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;
const LATER_ROWS = /^app\/.*-ui-rows\.ts$/;

/** The tables of the later areas: a file each, whose one function gives the rows. */
async function laterTexts(sources: readonly SourceFile[]): Promise<{ path: string; french: string }[]> {
  const tables = sources.filter(({ path }) => LATER_ROWS.test(path));
  const texts = await Promise.all(
    tables.map(async ({ path }) => {
      const functions = Object.values(await import(pathToFileURL(path).href)) as (() => readonly Translations[])[];
      return functions.flatMap((rows) => rows().map(([french]) => ({ path, french })));
    }),
  );
  return texts.flat();
}

export async function findUntranslated(sources: readonly SourceFile[]): Promise<string[]> {
  const translated = new Map(runtimeRows().map(([, french]) => [french, "app/core/language/runtime-rows.ts"]));
  const faults: string[] = [];
  for (const { path, french } of await laterTexts(sources)) {
    const other = translated.get(french);
    if (other) faults.push(`  ${JSON.stringify(french)} stands in ${other} and in ${path}`);
    translated.set(french, path);
  }
  const missing = new Map<string, string>();
  for (const { path, text } of sources)
    if (path.startsWith("app/") && !path.includes(".test."))
      for (const [, literal] of text.matchAll(CALL)) {
        const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
        if (!translated.has(french)) missing.set(french, missing.get(french) ?? path);
      }
  return [
    ...faults,
    ...Array.from(missing, ([french, path]) => `  [${JSON.stringify(french)}, "", "", ""], // ${path}`),
  ];
}

if (process.argv[1]?.endsWith("untranslated.ts"))
  console.log((await findUntranslated(readSources("."))).join("\n") || "Every text has one row.");
