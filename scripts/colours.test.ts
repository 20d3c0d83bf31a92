/*
 * Each row's text stands in for the sheet a.css, and its list holds the exact messages expected
 * from findUnsetColours.
 */
import { expect, test } from "vitest";
import { findUnsetColours } from "./colours.ts";

test.each([
  ["a sheet uses a colour defined in another one", "p { color: var(--mid) }", []],
  ["an undefined colour", "p { color: var(--middle) }", ["a.css uses --middle, but no file defines it."]],
  ["an undefined name with a fallback", "p { opacity: var(--faint, 1) }", []],
  ["a known name whose end is inserted at run time", `style="--bar:var(--chart-\${tone})`, []],
  [
    "an unknown name whose end is inserted at run time",
    `style="--bar:var(--graph-\${tone})`,
    ["a.css uses --graph-…, but no file defines it."],
  ],
  ["a name that is only known at run time", `var(--\${tone})`, ["a.css uses --…, but no file defines it."]],
])("%s", (_, text, faults) => {
  // Passed second, so names count wherever they are defined. One name with the right beginning is
  // enough: --chart-good covers --chart-…, while nothing covers --graph-….
  const tokens = { path: "tokens.css", text: ":root { --mid: #123; --chart-good: #456 }" };
  expect(findUnsetColours([{ path: "a.css", text }, tokens])).toEqual(faults);
});
