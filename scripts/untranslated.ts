// Finds the French texts that screens show and no row translates.
//   npx tsx scripts/untranslated.ts    prints them as rows to complete in app/core/language/runtime-rows.ts
import { runtimeRows } from "../app/core/language/runtime-rows.ts";
import { readSources, type SourceFile } from "./layers.ts";

// The text may be written as "…", '…' or `…`; one with ${…} inside can have no row: its values belong into slots.
const CALL = /\b\w*(?:[rR]untime|Remainder)Ui\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;

export function findUntranslated(sources: readonly SourceFile[]): string[] {
  const translated = new Set(runtimeRows().map(([, french]) => french));
  const missing = new Map<string, string>();
  for (const { path, text } of sources)
    if (path.startsWith("app/") && !path.includes(".test."))
      for (const [, literal] of text.matchAll(CALL)) {
        const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
        if (!translated.has(french)) missing.set(french, missing.get(french) ?? path);
      }
  return Array.from(missing, ([french, path]) => `  [${JSON.stringify(french)}, "", "", ""], // ${path}`);
}

if (process.argv[1]?.endsWith("untranslated.ts")) {
  const missing = findUntranslated(readSources("."));
  console.log([...missing, `${missing.length} without translation, ${runtimeRows().length} with.`].join("\n"));
}
