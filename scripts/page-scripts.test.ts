/*
 * Builds a tiny page with `writePageScripts` in an empty folder and opens it in a real browser.
 * Its files note in `ran` when they run, which shows the order and any repetition. Failed
 * downloads are tried before successful ones, because a script that has already loaded could no
 * longer fail.
 */
import { mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { dirname, join } from "node:path";
import { pathToFileURL } from "node:url";
import { chromium } from "playwright-core";
import { expect, onTestFinished, test } from "vitest";
import { emptyFolder } from "../app/server/testing.ts";
import { findBrowser } from "./browser.ts";
import { writePageScripts } from "./page-scripts.ts";

/**
 * Both areas import `puzzle.ts`, so one script must lend it to the other, including its default
 * export. The two files ending in `-rows.ts` count as tables, but only the greeting is needed at
 * the start.
 */
const PAGE: Record<string, string> = {
  "app/main.ts": `
    import { run, ran } from "./core/ran.ts";
    import { greetingRows } from "./core/greeting-rows.ts";
    run("main");
    Object.assign(globalThis, {
      ran,
      greeting: greetingRows()[0],
      openForge: async () => (await import("./modes/after-home.ts")).forge(),
      openSchool: async () => (await import("./academy/after-home.ts")).school(),
    });`,
  "app/core/ran.ts": "export const ran: string[] = []; export const run = (file: string) => ran.push(file);",
  "app/core/greeting-rows.ts": 'export const greetingRows = () => ["Bonjour"];',
  "app/core/puzzle.ts": 'import { run } from "./ran.ts"; run("puzzle"); export default "puzzle";',
  "app/modes/forge-rows.ts": 'export const forgeRows = () => ["Enclume"];',
  "app/modes/after-home.ts": `
    import { run } from "../core/ran.ts";
    import puzzle from "../core/puzzle.ts";
    import { forgeRows } from "./forge-rows.ts";
    run("modes");
    export const forge = () => [puzzle, ...forgeRows()];`,
  "app/academy/after-home.ts": `
    import { run } from "../core/ran.ts";
    import puzzle from "../core/puzzle.ts";
    run("academy");
    export const school = async () => [puzzle, (await import("./scene/scene.ts")).scene];`,
  "app/academy/scene/scene.ts": 'import { light } from "./light.ts"; export const scene = "scene in " + light;',
  "app/academy/scene/light.ts": 'import { run } from "../../core/ran.ts"; run("light"); export const light = "light";',
  "index.html": '<!doctype html><script src="tables.js"></script><script src="main.js"></script>',
};

/**
 * What `app/main.ts` above puts on `globalThis`. That code is only a string here, so the compiler
 * cannot compare the two.
 */
interface FirstScript {
  ran: string[];
  greeting: string;
  openForge: () => Promise<string[]>;
  openSchool: () => Promise<string[]>;
}

test("imported modules come in scripts of their own when they are needed, and every file runs once", async () => {
  const root = emptyFolder();
  for (const [file, text] of Object.entries(PAGE)) {
    mkdirSync(dirname(join(root, file)), { recursive: true });
    writeFileSync(join(root, file), text);
  }
  await writePageScripts({ bundle: true, format: "iife", minify: true }, ".", root);
  // The look-ahead refuses "Enclume" anywhere in the file; the flag s lets the dots cross line
  // breaks.
  expect(readFileSync(join(root, "tables.js"), "utf8")).toMatch(/^(?!.*Enclume).*Bonjour/s);

  const browser = await chromium.launch({ executablePath: findBrowser() });
  onTestFinished(() => browser.close());
  const page = await browser.newPage();
  let lost = "";
  // Every address includes the empty string, so without the first check an empty `lost` would
  // block all requests.
  await page.route("**", (route) => (lost && route.request().url().includes(lost) ? route.abort() : route.continue()));
  await page.goto(pathToFileURL(join(root, "index.html")).href);
  const first = () => page.evaluate(() => ({ ...(globalThis as unknown as FirstScript) }));
  // The inner function runs in the page and cannot see `name`, so it receives it as an argument. A
  // rejection becomes text for the test to read.
  const open = (name: "openForge" | "openSchool") =>
    page.evaluate((opener) => (globalThis as unknown as FirstScript)[opener]().catch(String), name);
  expect(await first()).toMatchObject({ greeting: "Bonjour", ran: ["main"] });

  // The loop assigns the outer `lost`, which the route reads at each request. The school needs
  // `modes.js` because `puzzle.ts` is in it. The question mark starts the version in the address.
  for (lost of ["modes.js", "scene.js"]) expect(await open("openSchool")).toContain(`${lost}?`);
  lost = "";
  expect(await open("openSchool")).toEqual(["puzzle", "scene in light"]);
  expect(await open("openForge")).toEqual(["puzzle", "Enclume"]);
  // "modes" precedes "academy" although the forge was opened last: its script already ran when the
  // school borrowed the puzzle. The failed attempts left no second entries.
  expect((await first()).ran).toEqual(["main", "puzzle", "modes", "academy", "light"]);
});
