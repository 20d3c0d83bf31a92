/*
 * Runs small samples through both parts of the support for old browsers: `findTooNew` must report
 * code that they cannot run, and `olderLook` must rewrite styles that they cannot read. The code
 * samples pass through esbuild first, because the patterns expect its output.
 */
import { transform } from "esbuild";
import { expect, test } from "vitest";
import { findTooNew, OLDEST_BROWSERS } from "./old-browsers.ts";
import { olderLook } from "./older-looks.ts";

test.each([
  ["text.replace(/(?<=\\d),/g, '.')", "look-behind"],
  ['new RegExp("(?<!x)" + name)', "look-behind"],
  ["/[\\p{L}--[a-z]]/v.test(text)", "a regular expression with the flag v"],
  ["rows.toSorted()", "an array method of 2023"],
  ["URL.canParse(text)", "URL.canParse"],
  ["fetch(url, { signal: AbortSignal.timeout(9) })", "AbortSignal.timeout"],
  ["text.replace(/(\\d),(?=\\d)/gu, '$1.').at(-1)", ""],
])("%s", async (code, fault) => {
  const { code: written } = await transform(code, { target: OLDEST_BROWSERS, logLevel: "silent" });
  // Messages take their file name from the last comment of this form. An empty `fault` means that
  // no message at all may come.
  const faults = findTooNew(`// app/x.ts\n${written}`);
  expect(faults).toEqual(fault ? [expect.stringContaining(`app/x.ts: ${fault}`)] : []);
});

// `max-width` includes its value, so "below 36rem" becomes 36 - 0.001 = 35.999rem.
test.each([
  [".a{--camp:#ff0000}", "--camp_r:calc(255)"],
  [".a{color:color-mix(in oklab, var(--camp) 16%, #ffffff)}", "calc((var(--camp_r) * 0.16 + 255 * 0.84))"],
  [".a{color:oklch(from var(--tint) 0.6 0.2 h / 0.28)}", "calc(var(--tint_b)) / calc(0.28)"],
  ["@media not (min-width: 40rem) { .a { gap: 0 } }", "@media (max-width: 39.999rem)"],
  ["@container game (width < 36rem) { .a { gap: 0 } }", "@media (max-width: 35.999rem)"],
  ['.a::before{content: "→" / ""}', 'content: "→"}'],
  [".a{min-block-size:100dvh}", "calc(100 * var(--dvh))"],
])("converts %s for older browsers", (css, plain) => {
  expect(olderLook(css)).toContain(plain);
});
