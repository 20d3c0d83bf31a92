// Runs all checks and tests, the fastest ones first.
//   npm test             everything
//   npm run check        format, lint, types and layers only
import { spawnSync } from "node:child_process";
import { mkdirSync, readFileSync, rmSync } from "node:fs";
import { ensureBrowser, ensureDisplay } from "./browser.ts";
import { buildAll } from "./build.ts";
import { findUnsetColours, readSheets } from "./colours.ts";
import { findIdleExports } from "./idle-exports.ts";
import { checkLayers, findForgotten, readCode, withoutTests } from "./layers.ts";
import { checkOffers } from "./offers.ts";
import { checkOldBrowsers } from "./old-browsers.ts";
import { findRepeatedBadgeTexts } from "./repeated-badge-texts.ts";
import { checkShownRows } from "./shown-rows.ts";
import { findUntranslated } from "./untranslated.ts";
import { checkWording } from "./wording.ts";

const REPORT = ".cache/tests.json";
let passed = 0;
let failed = 0;

/**
 * An empty string means that the check passed. Lists of faults are therefore joined by the
 * callers, as an empty array would count as a failure.
 */
function check(name: string, faults: string): void {
  if (faults) failed++;
  else passed++;
  console.log(`${faults ? "✗" : "✓"} ${name}${faults && `\n${faults}\n`}`);
}

/**
 * Starts the tool with the Node that runs this script. A tool that fails without any output still
 * needs a text here, or `check` would count it as passed; so its status is reported instead.
 */
function run(name: string, bin: string, ...args: string[]): void {
  const { status, stdout, stderr } = spawnSync(process.execPath, [bin, ...args], { encoding: "utf8" });
  check(name, status === 0 ? "" : `${stdout}${stderr}`.trim() || `${bin} ended with ${status}`);
}

function finish(): never {
  console.log(`${passed} passed, ${failed} failed`);
  process.exit(failed ? 1 : 0);
}

run("format and lint", "node_modules/@biomejs/biome/bin/biome", "ci", "--colors=off", "--diagnostic-level=error", ".");
const tsc = "node_modules/typescript/bin/tsc";
run("types", tsc);
run("types of the page, without Node", tsc, "-p", "tsconfig.page.json");
run("types of the server and its rules, without a page", tsc, "-p", "tsconfig.server.json");
const code = readCode(".");
const sources = withoutTests(code);
check("layers", checkLayers(sources).join("\n"));
check("every file is loaded", findForgotten(sources).join("\n"));
// Gets `code` instead of `sources`, the list before `withoutTests` has filtered it.
check("every export is used by another file", findIdleExports(code).join("\n"));
check('every function of the table "page" is offered, used, and cannot be imported', checkOffers(sources).join("\n"));
check(
  "every colour is defined",
  findUnsetColours([...readSheets("."), ...sources.filter(({ path }) => path.startsWith("app/"))]).join("\n"),
);
check("nothing that the oldest browsers do not support", (await checkOldBrowsers()).join("\n"));
check("every text has one row of translations", (await findUntranslated(sources)).join("\n"));
check("every row is used, and every sentence with values has one", (await checkShownRows(sources)).join("\n"));
check("every badge text is written once", findRepeatedBadgeTexts(sources).join("\n"));
check("wording and punctuation in four languages", (await checkWording(sources)).join("\n"));
// The browser, the build and the tests take place only if all checks above have passed.
if (failed || process.argv.includes("--checks")) finish();

// Has to be set before Vitest starts, because the child process inherits this environment.
process.env.TALLYFOX_BROWSER = ensureBrowser();
ensureDisplay();
await buildAll();

mkdirSync(".cache", { recursive: true });
// Without this, a run that ends before writing its report would be counted with the results of the
// previous one. Now the missing file makes `readFileSync` throw. `force` accepts that there is no
// report yet.
rmSync(REPORT, { force: true });
const vitest = [
  "node_modules/vitest/vitest.mjs",
  "run",
  "--reporter=default",
  "--reporter=json",
  `--outputFile.json=${REPORT}`,
];
/**
 * The output goes straight to the terminal and cannot be read here, so the numbers come from the
 * JSON report.
 */
const { status } = spawnSync(process.execPath, vitest, { stdio: "inherit" });
const report = JSON.parse(readFileSync(REPORT, "utf8"));
// Single tests are added to the checks: after 14 passed checks, 200 passed tests give "214 passed,
// 0 failed".
passed += report.numPassedTests;
failed += report.numFailedTests;
// If a file cannot be loaded, the report contains no failed test, but the run must still fail.
if (status !== 0 && failed === 0) failed = 1;
finish();
