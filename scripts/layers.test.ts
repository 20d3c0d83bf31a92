/*
 * Checks the import rules and the search for forgotten files on small invented projects, without
 * reading the disk. Most cases build their files with `file`, which turns a list of targets into
 * import lines; the others write their text out, because its form matters.
 */
import { expect, test } from "vitest";
import { checkLayers, findForgotten } from "./layers.ts";

const file = (path: string, ...imports: string[]) => ({
  path,
  text: imports.map((target) => `import { x } from "${target}";\n`).join(""),
});

test.each([
  [
    "an import from a higher area",
    [file("app/core/a.ts", "../game/b.ts"), file("app/game/b.ts")],
    /core is a lower area than game/,
  ],
  ["the page importing the server", [file("app/core/a.ts", "../server/b.ts")], /the page runs in a browser/],
  [
    "a type-only import upwards",
    [{ path: "app/core/a.ts", text: 'import type {\n  B,\n} from "../home/b.ts";' }],
    /core is a lower area than home/,
  ],
  [
    "circular imports",
    [file("app/core/a.ts", "./b.ts"), file("app/core/b.ts", "./c.ts"), file("app/core/c.ts", "./a.ts")],
    /Circular imports: .*a\.ts → .*b\.ts → .*c\.ts → .*a\.ts/,
  ],
])("refuses %s", (_, files, sentence) => {
  // One case may give several messages, so they are joined and the expected sentence may stand in
  // any of them.
  expect(checkLayers(files).join("\n")).toMatch(sentence);
});

test("accepts imports from lower areas, from the same area, and of shared rules in the server", () => {
  const files = [
    file("app/core/a.ts"),
    file("app/game/b.ts", "../core/a.ts", "./c.ts"),
    file("app/game/c.ts", "../core/a.ts"),
    file("app/server/d.ts", "../game/c.ts"),
    file("desktop/e.ts", "../app/server/d.ts"),
  ];
  expect(checkLayers(files)).toEqual([]);
});

test("finds a file that no other one loads", () => {
  // The entry is named as a string in the build script, and the rows match the beginning
  // "app/texts/". The fixture is exempt. The forgotten file imports another, but nothing names it.
  const files = [
    { path: "scripts/build.ts", text: 'const entries = ["app/main.ts"];' },
    { path: "app/main.ts", text: `import "./game/a.ts";\nimport(\`./texts/\${language}-rows.ts\`);` },
    file("app/game/a.ts"),
    file("app/game/forgotten.ts", "./a.ts"),
    file("app/game/a.fixture.ts"),
    file("app/texts/en-rows.ts"),
  ];
  expect(findForgotten(files)).toEqual(["No file loads app/game/forgotten.ts."]);
});
