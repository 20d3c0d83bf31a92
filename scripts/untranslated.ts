// Prints the French texts that screens show and no row translates, as rows to complete in app/core/runtime-rows.ts.
import { RUNTIME_ROWS } from "../app/core/runtime-rows.ts";
import { readSources } from "./layers.ts";

// The text may be written as "…", '…' or `…`; one with ${…} inside can have no row: its values belong into slots.
const CALL = /\b(?:\w+R|r)untimeUi\(\s*("(?:[^"\\]|\\.)*"|'(?:[^'\\]|\\.)*'|`(?:[^`\\]|\\.)*`)/g;

const translated = new Set(RUNTIME_ROWS.map(([, french]) => french));
const missing = new Map<string, string>();
for (const { path, text } of readSources(".").filter((file) => file.path.startsWith("app/")))
  for (const [, literal] of text.matchAll(CALL)) {
    const french: string = literal!.includes("${") ? literal : new Function(`return ${literal}`)();
    if (!translated.has(french)) missing.set(french, missing.get(french) ?? path);
  }

for (const [french, path] of missing) console.log(`  [${JSON.stringify(french)}, "", "", ""], // ${path}`);
console.log(`${missing.size} without translation, ${translated.size} with.`);
