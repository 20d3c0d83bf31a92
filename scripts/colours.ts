// Every colour and measure that a sheet or a drawing asks for, `var(--name)`, is set somewhere. A browser says nothing of
// one that is not: it paints black.
import { readdirSync, readFileSync } from "node:fs";
import type { SourceFile } from "./layers.ts";

const SET = /(--[\w-]+)["'`]?\s*[:,]/g;
/** With a value of its own for want of another, `var(--name, 1)`, it may be missing. */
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
        // Of `var(--chart-${mastery})` the beginning must do; `var(--${tone})` hides the whole name.
        name.endsWith("…")
          ? name === "--…" || !set.some((known) => known.startsWith(name.slice(0, -1)))
          : !set.includes(name),
      )
      .map((name) => `${path} asks for ${name}, which nothing sets.`),
  );
}
