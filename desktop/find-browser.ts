// Finds an installed browser of the Chromium family.
import { existsSync } from "node:fs";
import { createRequire as requireFrom } from "node:module";
import { homedir } from "node:os";
import { delimiter, join } from "node:path";

/**
 * The order is the preference: findBrowser takes the first path that exists, and places lists one
 * name in all folders before it goes on to the next name.
 */
const ON_PATH = [
  "chromium",
  "chromium-browser",
  "google-chrome",
  "google-chrome-stable",
  "microsoft-edge",
  "brave-browser",
];
const ON_WINDOWS = [
  "Google\\Chrome\\Application\\chrome.exe",
  "Microsoft\\Edge\\Application\\msedge.exe",
  "BraveSoftware\\Brave-Browser\\Application\\brave.exe",
  "Chromium\\Application\\chrome.exe",
];
const ON_MAC = ["Google Chrome", "Chromium", "Microsoft Edge", "Brave Browser"];

/**
 * Candidate paths, not yet checked for existence. The program is the outer loop, so with a PATH of
 * /a and /b, chromium in /b comes before google-chrome in /a.
 */
function places(): string[] {
  const { env, platform } = process;
  if (platform === "win32") {
    // A variable that is not set must go, because join throws on undefined.
    const folders = [env.ProgramFiles, env["ProgramFiles(x86)"], env.LOCALAPPDATA].filter(
      (folder) => folder !== undefined,
    );
    return ON_WINDOWS.flatMap((program) => folders.map((folder) => join(folder, program)));
  }
  if (platform === "darwin") {
    const folders = ["/Applications", join(homedir(), "Applications")];
    return ON_MAC.flatMap((name) => folders.map((folder) => join(folder, `${name}.app/Contents/MacOS/${name}`)));
  }
  // An empty entry would turn into a bare relative name, which is looked up in the current folder.
  const folders = (env.PATH ?? "").split(delimiter).filter(Boolean);
  return ON_PATH.flatMap((name) => folders.map((folder) => join(folder, name)));
}

/** On a developer's computer, the only browser may be the one installed for tests. */
function findTestBrowser(): string | undefined {
  // The require throws where the package is not installed, which counts as no browser.
  try {
    const path = requireFrom(import.meta.url)("playwright-core").chromium.executablePath();
    return existsSync(path) ? path : undefined;
  } catch {
    return;
  }
}

/** The browser named in TALLYFOX_BROWSER, or else the first one installed. */
export const findBrowser = (): string | undefined =>
  process.env.TALLYFOX_BROWSER || places().find((path) => existsSync(path)) || findTestBrowser();
