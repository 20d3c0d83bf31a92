// Installs a browser and a virtual display for the tests if there is none.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import { findBrowser } from "../desktop/find-browser.ts";

export { findBrowser };

function run(command: string, ...args: string[]): boolean {
  console.log(`  ${command} ${args.join(" ")}`);
  const env = { ...process.env, DEBIAN_FRONTEND: "noninteractive" };
  return spawnSync(command, args, { stdio: ["ignore", "ignore", "inherit"], env }).status === 0;
}

const isDebianRoot = () => process.getuid?.() === 0 && existsSync("/usr/bin/apt-get");

const installPackage = (name: string) =>
  run("apt-get", "update", "-qq") && run("apt-get", "install", "-y", "-qq", name);

export function ensureBrowser(): string {
  const found = findBrowser();
  if (found) return found;
  console.log("No Chromium-family browser found; getting one for the tests:");
  if (isDebianRoot()) installPackage("chromium");
  else run(process.execPath, "node_modules/playwright-core/cli.js", "install", "chromium");
  const got = findBrowser();
  if (!got) throw new Error("No browser could be installed. Install Chromium, or name a browser in TALLYFOX_BROWSER.");
  return got;
}

/** The tests of the desktop window need a virtual display. Without one they are skipped with a message. */
export function ensureDisplay(): void {
  if (!isDebianRoot() || existsSync("/usr/bin/Xvfb")) return;
  console.log("No virtual display found; getting one for the tests of the desktop window:");
  installPackage("xvfb");
}
