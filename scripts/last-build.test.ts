/*
 * Checks when a finished build still counts as current. Each case creates a small project in an
 * empty folder, remembers its build, makes one change and asks again. The tested functions use
 * paths relative to the working directory, so each case moves there, and the end of the tests
 * moves back.
 */
import { mkdirSync, rmSync, writeFileSync } from "node:fs";
import { dirname } from "node:path";
import { afterAll, expect, test } from "vitest";
import { emptyFolder } from "../app/server/testing.ts";
import { describeSources, isBuilt, rememberBuild } from "./last-build.ts";

const home = process.cwd();
afterAll(() => process.chdir(home));

function write(path: string, text = ""): void {
  mkdirSync(dirname(path), { recursive: true });
  writeFileSync(path, text);
}

test.each<[string, () => void, boolean]>([
  ["nothing", () => {}, true],
  ["a source", () => write("app/home/page.ts", "new"), false],
  ["a deleted source", () => rmSync("app/home/page.ts"), false],
  ["the packages", () => write("node_modules/.package-lock.json", "{}"), false],
  ["the built files", () => write("dist/page/main.js", "half"), false],
])("a start only builds again if there is a change of %s", (_, change, expected) => {
  process.chdir(emptyFolder());
  const sources = ["app/home/page.ts", "desktop/main.ts", "scripts/build.ts", "package.json", "THIRD-PARTY.md"];
  for (const path of [...sources, "node_modules/.package-lock.json", "dist/page/main.js"]) write(path);
  // Without a stamp, nothing counts as built yet.
  expect(isBuilt()).toBe(false);
  // The sources are described before the change, as `rememberBuild` requires.
  rememberBuild(describeSources());
  change();
  expect(isBuilt()).toBe(expected);
});
