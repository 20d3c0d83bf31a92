// Checks that every colour and measure used in a style sheet or drawing as `var(--name)` is defined somewhere. Browsers report
// no error for an undefined one, and paint it black.
import { readdirSync, readFileSync } from "node:fs";
import type { SourceFile } from "./layers.ts";

const SET = /(--[\w-]+)["'`]?\s*[:,]/g;
/** A name with a fallback, `var(--name, 1)`, may be undefined. */
const ASKED = /var\((--[\w-]*)(\)|\$\{)/g;

export const readSheets = (root: string): SourceFile[] =>
  readdirSync(`${root}/app`, { recursive: true, encoding: "utf8" })
    .filter((name) => name.endsWith(".css"))
    .map((name) => ({ path: `app/${name}`, text: readFileSync(`${root}/app/${name}`, "utf8") }));

export function findUnsetColours(files: readonly SourceFile[]): string[] {
  const set = [...new Set(files.flatMap(({ text }) => [...text.matchAll(SET)].map(([, name]) => name!)))];
  return files.flatMap(({ path, text }) =>
    [...new Set([...text.matchAll(ASKED)].map(([, name, end]) => `${name}${end === ")" ? "" : "…"}`))]
      .filter((name) =>
        // For `var(--chart-${mastery})`, one known name with this beginning is enough. For `var(--${tone})`, nothing can be
        // checked.
        name.endsWith("…")
          ? name === "--…" || !set.some((known) => known.startsWith(name.slice(0, -1)))
          : !set.includes(name),
      )
      .map((name) => `${path} uses ${name}, but no file defines it.`),
  );
}
