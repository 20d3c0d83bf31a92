import { expect, test } from "vitest";
import { checkOffers } from "./offers.ts";

const asks = (path: string, name: string, imports = "") => ({ path, text: `${imports}\npage.${name}?.();\n` });
const offers = (path: string, name: string, imports = "") => ({
  path,
  text: `${imports}\nexport function ${name}(): void {}\n\noffer({ ${name} });\n`,
});

test.each([
  [
    "asked downwards",
    [asks("app/home/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats")],
    ['app/home/a.ts asks the table "page" for menuStats: import it from app/game/stats.ts.'],
  ],
  [
    "asked in the same area, and registered by another file",
    [
      { path: "app/game/a.ts", text: 'hubButton(label, opens("menuStats"));' },
      { path: "app/game/register.ts", text: 'import { menuStats } from "./stats.ts";\n\noffer({ menuStats });\n' },
    ],
    ['app/game/a.ts asks the table "page" for menuStats: import it from app/game/stats.ts.'],
  ],
  [
    "offered for nobody",
    [offers("app/game/stats.ts", "menuStats")],
    ["app/game/stats.ts offers menuStats, and nobody asks for it."],
  ],
  [
    "listed and offered by nobody",
    [
      {
        path: "app/core/neighbours.ts",
        text: 'declare module "./page.ts" {\n  interface Page {\n    menuStats: () => void;\n  }\n}\n',
      },
    ],
    ["app/core/neighbours.ts asks for menuStats, and nobody offers it."],
  ],
  ["asked upwards", [asks("app/core/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats")], []],
  [
    "asked where an import would run in a circle",
    [asks("app/game/a.ts", "menuStats"), offers("app/game/stats.ts", "menuStats", 'import { x } from "./a.ts";')],
    [],
  ],
  [
    "asked by the first screen of what comes later",
    [
      { path: "app/main.ts", text: 'import "./online/a.ts";\nimport("./online/stats.ts");' },
      asks("app/online/a.ts", "menuStats"),
      offers("app/online/stats.ts", "menuStats"),
    ],
    [],
  ],
  [
    "asked by what the room server runs too",
    [
      { path: "app/server/server.ts", text: 'import { x } from "../core/language.ts";' },
      asks("app/core/language.ts", "savedLanguage"),
      offers("app/core/saved-language.ts", "savedLanguage"),
    ],
    [],
  ],
])("reports functions %s", (_, files, faults) => {
  expect(checkOffers(files)).toEqual(faults);
});
