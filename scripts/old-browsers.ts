// Defines the oldest supported browsers: those of iPads limited to iPadOS 15, and of computers with Windows 7. Users of older
// ones get a message from `app/first-paint.ts`. The build converts newer syntax, but it cannot add missing functions, so the
// page must not use them.
import { type BuildOptions, build, transform } from "esbuild";
import { olderLook } from "./older-looks.ts";

export const OLDEST_BROWSERS = ["chrome99", "firefox104", "safari15.4"];

type Rule = [fault: string, pattern: RegExp];

/** Code that these browsers do not support, as esbuild writes it. `tsc` refuses other functions, which its types lack. */
const TOO_NEW: readonly Rule[] = [
  ["look-behind in a regular expression", /\(\?<[=!]/],
  ["a regular expression with the flag v", /new RegExp\(.*, "[a-z]*v[a-z]*"\)/],
  ["an array method of 2023: use [...list].sort() or the like", /\.to(?:Sorted|Reversed|Spliced)\(/],
  ["URL.canParse or URL.parse: use try { new URL(…) }", /\bURL\.(?:canParse|parse)\(/],
  ["AbortSignal.timeout or .any: use abortAfter()", /\bAbortSignal\.(?:timeout|any)\(/],
  ["Intl.Segmenter or Intl.DurationFormat", /\bnew Intl\.(?:Segmenter|DurationFormat)\(/],
  ["an element's method of 2022 or later", /\.(?:checkVisibility|(?:show|hide|toggle)Popover|requestClose|setHTML)\(/],
];

/** Returns one message for each unsupported line. In the bundle `code`, the name of each file precedes its code. */
export function findTooNew(code: string): string[] {
  let file = "";
  return code.split("\n").flatMap((line) => {
    file = /^\s*\/\/ (\S+\.\w+)$/.exec(line)?.[1] ?? file;
    return TOO_NEW.filter(([, pattern]) => pattern.test(line)).map(([fault]) => `  ${file}: ${fault}: ${line.trim()}`);
  });
}

const bundled = {
  bundle: true,
  write: false,
  outdir: "dist/page",
  external: ["assets/*"],
  target: OLDEST_BROWSERS,
  logLevel: "warning",
} satisfies BuildOptions;

/** Checks all code of the page, including packages. */
export async function checkOldBrowsers(): Promise<string[]> {
  const entryPoints = { main: "scripts/whole-page.ts", recuperer: "app/online/recovery-page/recuperer.ts" };
  const { outputFiles } = await build({ ...bundled, entryPoints });
  return [...outputFiles.flatMap(({ text }) => findTooNew(text)), ...(await olderSheets().then(() => [], String))];
}

/** The style sheets for browsers that also lack functions of CSS. `olderLook` throws when it cannot replace one. */
export async function olderSheets(): Promise<{ name: string; css: string }[]> {
  const entryPoints = { style: "app/style.css", "after-home": "app/after-home.css" };
  const { outputFiles } = await build({ ...bundled, entryPoints });
  return Promise.all(
    outputFiles.map(async ({ path, text }) => {
      const { code } = await transform(olderLook(text), { loader: "css", minify: true, target: OLDEST_BROWSERS });
      return { name: `older-${path.replace(/^.*[\\/]/, "")}`, css: code };
    }),
  );
}
