// Starts the browser with a profile of its own and without any of its usual interface.
import { type ChildProcess, spawn } from "node:child_process";
import { existsSync, mkdirSync, writeFileSync } from "node:fs";
import { homedir } from "node:os";
import { join } from "node:path";
import { findBrowser } from "./find-browser.ts";

const FLAGS = [
  "--remote-debugging-pipe",
  "--class=Tallyfox",
  "--window-size=850,650",
  // Until the page is drawn, the window shows the browser's own colour.
  "--force-dark-mode",
  // Saves memory: no spare process for further tabs, and no separate process for sound.
  "--disable-features=SpareRendererForSitePerProcess,AudioServiceOutOfProcess",
  "--no-first-run",
  "--no-default-browser-check",
  "--hide-crash-restore-bubble",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-domain-reliability",
  "--no-pings",
  // Hides a warning about the host rules, and about the missing sandbox when running as root.
  "--test-type",
  // Keeps the system from asking for the password of its key ring.
  "--password-store=basic",
  "--use-mock-keychain",
  // Chromium cannot use its sandbox as root.
  ...(process.getuid?.() === 0 ? ["--no-sandbox"] : []),
];

/** Settings that no command line flag can change. They disable offers and dialogs of the browser. */
const SETTINGS = {
  translate: { enabled: false },
  browser: { enable_spellchecking: false },
  credentials_enable_service: false,
  profile: { password_manager_enabled: false },
  autofill: { profile_enabled: false, credit_card_enabled: false },
  download_bubble: { partial_view_enabled: false },
};

/** Settings for the whole browser. The title bar's menu may offer the task manager, which then cannot end processes. */
const SHARED_SETTINGS = { task_manager: { end_process_enabled: false } };

/** A browser installed as a snap can only write into its own folder. */
const profileDir = (browser: string, userDataDir: string) =>
  browser.startsWith("/snap/") ? join(homedir(), "snap/chromium/common/tallyfox") : join(userDataDir, "window");

const hasDisplay = () =>
  process.platform === "win32" ||
  process.platform === "darwin" ||
  Boolean(process.env.DISPLAY || process.env.WAYLAND_DISPLAY);

/** Opens the browser with one window at this address. Throws an error with a text for the user if this is impossible. */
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
    // Control-C in the terminal must only end this process, which then closes the browser properly.
    detached: process.platform !== "win32",
    // On Linux, the first colour of the window comes from the desktop theme. Without a language setting, files with accents in
    // their names would be saved as "download".
    env: { GTK_THEME: "Adwaita:dark", LANG: "C.UTF-8", ...process.env },
  });
}
