/*
 * Runs `checkOffers` on small invented files, given as path and text, and compares the messages it
 * returns. Nothing is read from the disk. The paths matter as much as the texts: only those under
 * "app/" are checked, and the area decides whether an import is possible.
 */
import { expect, test } from "vitest";
import { checkOffers } from "./offers.ts";

/**
 * Both helpers put `imports` first on a line of its own, because the patterns find imports only at
 * the start of a line.
 */
const asks = (path: string, name: string, imports = "") => ({ path, text: `${imports}\npage.${name}?.();\n` });
const offers = (path: string, name: string, imports = "") => ({
  path,
  text: `${imports}\nexport function ${name}(): void {}\n\noffer({ ${name} });\n`,
});

// The cases with an empty list protect the exceptions, where a function is taken from the table
// although another file offers it. In the second case the message names the file that the function
// is imported from, not the one that registers it.
test.each([
  [
    "used from a higher area",
    [asks("app/home/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats")],
    ['app/home/a.ts takes menuStats from the table "page", but can import it from app/game/stats.ts.'],
  ],
  [
    "used in the same area, and offered by another file",
    [
      { path: "app/game/a.ts", text: 'hubButton(label, opens("menuStats"));' },
      { path: "app/game/register.ts", text: 'import { menuStats } from "./stats.ts";\n\noffer({ menuStats });\n' },
    ],
    ['app/game/a.ts takes menuStats from the table "page", but can import it from app/game/stats.ts.'],
  ],
  [
    "offered but never used",
    [offers("app/game/stats.ts", "menuStats")],
    ['app/game/stats.ts offers menuStats in the table "page", but no file uses it.'],
  ],
  [
    "declared but never offered",
    [
      {
        path: "app/core/neighbours.ts",
        text: 'declare module "./page.ts" {\n  interface Page {\n    menuStats: () => void;\n  }\n}\n',
      },
    ],
    ['app/core/neighbours.ts declares menuStats in the table "page", but no file offers it.'],
  ],
  ["used from a lower area", [asks("app/core/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats")], []],
  [
    "used where an import would be circular",
    [asks("app/game/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats", 'import { x } from "./a.ts";')],
    [],
  ],
  [
    "used by the first screen, but loaded later",
    [
      { path: "app/main.ts", text: 'import "./online/a.ts";\nimport("./online/stats.ts");' },
      asks("app/online/a.ts", "menuStats"),
      offers("app/online/stats.ts", "menuStats"),
    ],
    [],
  ],
  [
    "used by code that also runs in the room server",
    [
      { path: "app/server/server.ts", text: 'import { x } from "../core/language.ts";' },
      asks("app/core/language.ts", "savedLanguage"),
      offers("app/core/saved-language.ts", "savedLanguage"),
    ],
    [],
  ],
])("checks functions %s", (_, files, faults) => {
  // Compares the whole list, so an additional message fails too.
  expect(checkOffers(files)).toEqual(faults);
});
