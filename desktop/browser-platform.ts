// The platform of the desktop application: an installed browser in application mode, whose windows are controlled from here.
import type { ChildProcess } from "node:child_process";
import { spawn } from "node:child_process";
import { once } from "node:events";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { setTimeout as pause } from "node:timers/promises";
import { pathToFileURL } from "node:url";
import { type BrowserPage, leadPage } from "./browser-page.ts";
import { startBrowser } from "./browser-process.ts";
import { connectPipe, type Debugger, type Params } from "./devtools-pipe.ts";
import type { Platform, PlatformReactions } from "./platform.ts";
import { openWindowGate, WAITING_ADDRESS, type WindowGate } from "./window-gate.ts";

/** Long enough for a browser on a very slow disk to answer or to close. */
const ANSWER_MS = 60_000;
const CLOSE_MS = 20_000;
const NO_WINDOW = "The browser could not open a window here";

type BrowserPlatformOptions = Omit<Platform, "connect" | "openWindow" | "closeWindows" | "openExternal"> & {
  /** The folder with the scripts of the bridge. */
  windowDir: string;
};

export function createBrowserPlatform({ windowDir, ...settings }: BrowserPlatformOptions): Platform {
  const { indexFile, version, isPackaged, userDataDir } = settings;
  const scripts = ["bridge.js", ...(isPackaged ? ["browser-keys.js"] : [])];
  let platform: PlatformReactions;
  let child: ChildProcess | undefined;
  let browser: Debugger;
  let gate: WindowGate;
  let pageGlobals = "";
  let reportFirstPage: (opened: Promise<void>) => void;
  /** Resolves when the first window shows its page; rejects when the browser refuses it. */
  const firstPage = new Promise<void>((resolve) => {
    reportFirstPage = resolve;
  });

  /** By target id. A page is undefined until the browser has attached to it. */
  const pages = new Map<string, BrowserPage | undefined>();
  const sessions = new Map<string, BrowserPage>();

  async function adopt(targetId: string, waitingUrl: string): Promise<void> {
    pages.set(targetId, undefined);
    const { sessionId } = await browser.send("Target.attachToTarget", { targetId, flatten: true });
    const entryUrl = pathToFileURL(indexFile).href + new URL(waitingUrl).search;
    const page = leadPage(browser, { targetId, sessionId, entryUrl, version, gate }, platform);
    pages.set(targetId, page);
    sessions.set(sessionId, page);
    await page.open([pageGlobals, ...scripts.map((name) => readFileSync(join(windowDir, name), "utf8"))]);
  }

  /** Windows of the application start with this address, including those that another running copy has asked for. */
  function seeTarget({ targetId, type, url, openerId }: Params): void {
    if (type !== "page" || !url || pages.has(targetId)) return;
    if (url.startsWith(WAITING_ADDRESS)) {
      const opened = adopt(targetId, url);
      opened.catch(() => {});
      reportFirstPage(opened);
      return;
    }
    // Other pages are normal browser windows or developer tools, and are closed. The print dialog is kept.
    if (!isPackaged || url.endsWith("://print/")) return;
    browser.send("Target.closeTarget", { targetId }).catch(() => {});
    pages.get(openerId)?.windowRequested(url);
  }

  function onEvent(method: string, params: Params, sessionId?: string): void {
    if (sessionId) sessions.get(sessionId)?.onEvent(method, params);
    else if (method === "Target.targetCreated" || method === "Target.targetInfoChanged") seeTarget(params.targetInfo);
    else if (method === "Target.targetDestroyed") {
      pages.get(params.targetId)?.destroyed();
      // On macOS, a browser keeps running without windows.
      if (pages.delete(params.targetId) && pages.size === 0) browser.send("Browser.close").catch(() => {});
    }
  }

  async function closeWindows(): Promise<void> {
    if (!child || child.exitCode !== null || child.signalCode !== null) return;
    const ended = once(child, "exit");
    browser.send("Browser.close").catch(() => {});
    const limit = setTimeout(() => child?.kill("SIGKILL"), CLOSE_MS);
    await ended;
    clearTimeout(limit);
  }

  return {
    ...settings,
    connect(reactions) {
      platform = reactions;
    },
    async openWindow(query, globals) {
      pageGlobals = `if (self === top && location.protocol === "file:") Object.assign(self, ${JSON.stringify(globals)});`;
      gate = await openWindowGate();
      const address = `${WAITING_ADDRESS}?${new URLSearchParams(query)}`;
      const running = startBrowser(address, userDataDir, gate.flag, !isPackaged);
      child = running;
      browser = connectPipe(running, onEvent);
      const ended = once(running, "exit").then(
        ([code]) => code as number | null,
        () => null,
      );
      const limit = setTimeout(() => running.kill("SIGKILL"), ANSWER_MS);
      const isOurs = await browser.send("Target.setDiscoverTargets", { discover: true }).then(
        () => true,
        () => false,
      );
      const code = isOurs ? 0 : await ended;
      clearTimeout(limit);
      if (code !== 0) throw new Error(NO_WINDOW);
      if (!isOurs) {
        // Another copy is running: its browser has opened the window, so this process can end.
        console.log("Tallyfox is already open: it shows one more window.");
        return platform.allWindowsClosed();
      }
      // When the window is closed, the server ends too. If no window could be opened, the server keeps running for other
      // browsers.
      firstPage.then(() => ended).then(platform.allWindowsClosed, () => {});
      const isShown = await Promise.race([
        firstPage.then(
          () => true,
          () => closeWindows().then(() => false),
        ),
        ended.then(() => false),
        // A school's browser may first ask for a sign-in. After this time its window is left open.
        pause(ANSWER_MS, false, { ref: false }),
      ]);
      if (!isShown) throw new Error(NO_WINDOW);
    },
    closeWindows,
    openExternal(url) {
      const [command, ...args] =
        process.platform === "win32"
          ? ["rundll32", "url.dll,FileProtocolHandler", url]
          : [process.platform === "darwin" ? "open" : "xdg-open", url];
      spawn(command!, args, { stdio: "ignore", detached: true })
        .on("error", () => {})
        .unref();
    },
  };
}
