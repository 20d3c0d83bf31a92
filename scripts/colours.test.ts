import { expect, test } from "vitest";
import { findUnsetColours } from "./colours.ts";

test.each([
  ["a sheet asks for a colour that another one sets", "p { color: var(--mid) }", []],
  ["nothing sets it", "p { color: var(--middle) }", ["a.css asks for --middle, which nothing sets."]],
  ["it has a value of its own", "p { opacity: var(--faint, 1) }", []],
  ["the rest of its name comes later", `style="--bar:var(--chart-\${tone})`, []],
  ["no name begins so", `style="--bar:var(--graph-\${tone})`, ["a.css asks for --graph-…, which nothing sets."]],
  ["the whole name comes later, and nobody finds it", `var(--\${tone})`, ["a.css asks for --…, which nothing sets."]],
])("%s", (_, text, faults) => {
  const tokens = { path: "tokens.css", text: ":root { --mid: #123; --chart-good: #456 }" };
  expect(findUnsetColours([{ path: "a.css", text }, tokens])).toEqual(faults);
});
