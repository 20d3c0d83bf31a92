import { expect, test } from "vitest";
import { findUnsetColours } from "./colours.ts";

test.each([
  ["a sheet uses a colour defined in another one", "p { color: var(--mid) }", []],
  ["an undefined colour", "p { color: var(--middle) }", ["a.css asks for --middle, which nothing sets."]],
  ["an undefined name with a fallback", "p { opacity: var(--faint, 1) }", []],
  ["the rest of its name comes later", `style="--bar:var(--chart-\${tone})`, []],
  ["no name begins so", `style="--bar:var(--graph-\${tone})`, ["a.css asks for --graph-…, which nothing sets."]],
  ["a name that only exists at run time", `var(--\${tone})`, ["a.css asks for --…, which nothing sets."]],
])("%s", (_, text, faults) => {
  const tokens = { path: "tokens.css", text: ":root { --mid: #123; --chart-good: #456 }" };
  expect(findUnsetColours([{ path: "a.css", text }, tokens])).toEqual(faults);
});
