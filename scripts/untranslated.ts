// Finds the French texts that screens show and no row translates, those that stand in two tables, and translations that
// disagree with each other or lost a value.
//   npx tsx scripts/untranslated.ts    prints the missing ones as rows to complete
import { pathToFileURL } from "node:url";
import type { Translations, UiTextRow } from "../app/core/language/text-pack.ts";
import { readSources, type SourceFile } from "./layers.ts";

// The text may be written as "…", '…' or `…`; one with ${…} inside can have no row: its values belong into slots.
const CALL = /\b(?:runtimeUi|accountUiLabel)\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;

/** Found by `runtimeUi`: a French text stands once in all of them. */
const BY_FRENCH = /(?:-ui|\/runtime)-rows\.ts$/;
/** Their texts are found by key, or by what a record holds, so a French text may stand again. */
const OTHERS = /^app\/(?:texts(?!\/cards\/)|game\/progress)\/.*-rows\.ts$/;

/** One French word for two things that other languages tell apart. */
const MEANINGS = new Set(["Bien joué !", "Collecter", "Collège", "Légendaire", "Niveau", "Primaire", "Pythagore"]);

export interface Row {
  path: string;
  texts: Translations;
}

export async function rowsOf(sources: readonly SourceFile[], tables: RegExp): Promise<Row[]> {
  const rows = await Promise.all(
    sources
      .filter(({ path }) => tables.test(path))
      .map(async ({ path }) => {
        const functions = Object.values(await import(pathToFileURL(path).href)).filter(
          (rows) => typeof rows === "function",
        ) as (() => readonly (UiTextRow | Translations)[])[];
        return functions.flatMap((table) =>
          table().map((row): Row => ({ path, texts: row.slice(-4) as unknown as Translations })),
        );
      }),
  );
  return rows.flat();
}

/** Which values a text shows. A choice only shows those in its forms. */
const slotsOf = (text: string) => [...new Set(text.match(/\{\w+\}/g))].sort().join();

function faultsOf(rows: readonly Row[]): string[] {
  const found = new Map<string, Row>();
  return rows.flatMap(({ path, texts }) => {
    const [french, ...others] = texts;
    const faults = others
      .filter((text) => !text.trim() || slotsOf(text) !== slotsOf(french))
      .map((text) => `  ${path}: ${JSON.stringify(text)} lost a value of ${JSON.stringify(french)}`);
    const known = found.get(french);
    found.set(french, { path, texts });
    if (!known) return faults;
    if (BY_FRENCH.test(known.path) && BY_FRENCH.test(path))
      return [...faults, `  ${JSON.stringify(french)} stands in ${known.path} and in ${path}`];
    return known.texts.join() === texts.join() || MEANINGS.has(french)
      ? faults
      : [...faults, `  ${JSON.stringify(french)} has other translations in ${known.path} than in ${path}`];
  });
}

export async function findUntranslated(sources: readonly SourceFile[]): Promise<string[]> {
  const rows = await rowsOf(sources, BY_FRENCH);
  const translated = new Set(rows.map(({ texts }) => texts[0]));
  const missing = new Map<string, string>();
  for (const { path, text } of sources)
    if (path.startsWith("app/") && !path.includes(".test."))
      for (const [, literal] of text.matchAll(CALL)) {
        const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
        if (!translated.has(french)) missing.set(french, missing.get(french) ?? path);
      }
  return [
    ...faultsOf([...rows, ...(await rowsOf(sources, OTHERS))]),
    ...Array.from(missing, ([french, path]) => `  [${JSON.stringify(french)}, "", "", ""], // ${path}`),
  ];
}

if (process.argv[1]?.endsWith("untranslated.ts"))
  console.log((await findUntranslated(readSources("."))).join("\n") || "Every text has one row.");
