/*
 * Runs `findIdleExports` on two invented files held in memory, where one exports four names and
 * the other uses them in some way. The first table uses a single name and expects the other three
 * to be reported; the second uses the module as a whole and expects no report.
 */
import { expect, test } from "vitest";
import { findIdleExports } from "./idle-exports.ts";

const NAMES =
  'export const used = 1;\nexport function idle() {}\nexport { first, second as other } from "./more.ts";\n';

test.each([
  ["an import", 'import { missing, used } from "./names.ts";'],
  ["a type and a new name", 'import {\n  type used as mine,\n} from "./names.ts";'],
  ["exporting it again", 'export { used } from "./names.ts";'],
  ["a later import", 'const { used } = await import("./names.ts");'],
  ["its type", 'let one: typeof import("./names.ts").used;'],
  ["a module", 'import * as names from "./names.ts";\nnames.used;'],
  ["extending it", 'declare module "./names.ts" {\n  interface used {\n    more: 1;\n  }\n}'],
])("reports the unused exports of a file when one is used by %s", (_, text) => {
  const files = [
    { path: "app/names.ts", text: NAMES },
    { path: "app/user.ts", text },
  ];
  // The user file may itself export a name that nobody uses, as when it exports `used` again, so
  // its own faults are left out.
  const faults = findIdleExports(files).filter((fault) => fault.startsWith("app/names.ts"));
  // The third word of a message is the name with its comma.
  expect(faults.map((fault) => fault.split(" ")[2])).toEqual(["idle,", "first,", "other,"]);
});

test.each([
  'import * as names from "./names.ts";\nconst all = { ...names, more };',
  `import(\`./na\${rest}.ts\`);`,
  'const load = (): Promise<typeof import("./names.ts")> => later();',
])("counts all exports of a file as used: %s", (text) => {
  const files = [
    { path: "app/names.ts", text: NAMES },
    { path: "app/user.ts", text },
  ];
  expect(findIdleExports(files)).toEqual([]);
});
