// The browser as a process: a profile of its own, and nothing on its screen but our window.
import { type ChildProcess, spawn } from "node:child_process";
import { existsSync, mkdirSync, writeFileSync } from "node:fs";
import { homedir } from "node:os";
import { join } from "node:path";
import { findBrowser } from "./find-browser.ts";

const FLAGS = [
  "--remote-debugging-pipe",
  "--class=Tallyfox",
  "--window-size=850,650",
  // The window shows the browser's own colour until there is a page.
  "--force-dark-mode",
  // Else a second page is always ready, for a tab that nobody opens, and sound has a process of its own.
  "--disable-features=SpareRendererForSitePerProcess,AudioServiceOutOfProcess",
  "--no-first-run",
  "--no-default-browser-check",
  "--hide-crash-restore-bubble",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-domain-reliability",
  "--no-pings",
  // Else a banner tells of the host rules, and of the sandbox that root does not have.
  "--test-type",
  // Else the system may ask for the password of its key ring.
  "--password-store=basic",
  "--use-mock-keychain",
  // Chromium has no sandbox for root.
  ...(process.getuid?.() === 0 ? ["--no-sandbox"] : []),
];

/** What only settings can switch off: the browser's own offers and bubbles. */
const SETTINGS = {
  translate: { enabled: false },
  browser: { enable_spellchecking: false },
  credentials_enable_service: false,
  profile: { password_manager_enabled: false },
  autofill: { profile_enabled: false, credit_card_enabled: false },
  download_bubble: { partial_view_enabled: false },
};

/** Those of the browser as a whole. The menu of a title bar may offer its task manager too: it ends nothing then. */
const SHARED_SETTINGS = { task_manager: { end_process_enabled: false } };

/** A browser installed as a snap may only write into its own folder. */
const profileDir = (browser: string, userDataDir: string) =>
  browser.startsWith("/snap/") ? join(homedir(), "snap/chromium/common/tallyfox") : join(userDataDir, "window");

const hasDisplay = () =>
  process.platform === "win32" ||
  process.platform === "darwin" ||
  Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY);

/** Starts the browser with one window at this address. Throws a sentence for the user where that cannot be. */
export function startBrowser(
  address: string,
  userDataDir: string,
  gateFlag: string,
  hasDeveloperTools: boolean,
): ChildProcess {
  const browser = findBrowser();
  if (!browser) throw new Error("Neither Chromium, Chrome, Edge nor Brave is installed here");
  if (!hasDisplay()) throw new Error("There is no display here");
  const profile = profileDir(browser, userDataDir);
  const settings = join(profile, "Default", "Preferences");
  if (!existsSync(settings)) {
    mkdirSync(join(profile, "Default"), { recursive: true });
    writeFileSync(settings, JSON.stringify(SETTINGS));
    writeFileSync(join(profile, "Local State"), JSON.stringify(SHARED_SETTINGS));
  }
  const flags = [...FLAGS, gateFlag, ...(hasDeveloperTools ? ["--auto-open-devtools-for-tabs"] : [])];
  return spawn(browser, [...flags, `--user-data-dir=${profile}`, `--app=${address}`], {
    stdio: ["ignore", "ignore", "ignore", "pipe", "pipe"],
    // Control-C in the terminal is ours: the browser is then closed in good order.
    detached: process.platform !== "win32",
    // On Linux that colour comes from the desktop's theme; and where no language is set, a file whose name has an accent
    // would be saved as "download".
    env: { GTK_THEME: "Adwaita:dark", LANG: "C.UTF-8", ...process.env },
  });
}
