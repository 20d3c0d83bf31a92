// Opens any screen of the built page with the data of any player, for pictures and tests of all screens.
import { readFileSync, writeFileSync } from "node:fs";
import { pathToFileURL } from "node:url";
import { build } from "esbuild";
import type { Browser, BrowserContext, Frame, Page } from "playwright-core";
import { NOW, RECORDS, type RecordName } from "../../tests/records.ts";
import { pageOptions } from "../build.ts";
import type { Owner } from "./owner.ts";
import type { Gallery } from "./page-entry.ts";

declare global {
  var gallery: Gallery;
}

/** Requires a built page. Returns the address of a second page beside it, whose scripts give access to the game. */
export async function buildGalleryPage(): Promise<string> {
  await build({ ...pageOptions, entryPoints: { gallery: "scripts/gallery/page-entry.ts" } });
  const html = readFileSync("dist/page/index.html", "utf8");
  writeFileSync(
    "dist/page/gallery.html",
    html.replace("main.js", "gallery.js").replace('rel="after-home"', 'rel="stylesheet"'),
  );
  const frame = '<iframe src="gallery.html" style="border: 0; width: 100vw; height: 100vh">';
  writeFileSync(
    "dist/page/window.html",
    `<meta name="viewport" content="width=device-width"><body style="margin: 0">${frame}`,
  );
  return pathToFileURL("dist/page/gallery.html").href;
}

export interface Look {
  theme?: "dark" | "light";
  width?: number;
  height?: number;
  lang?: string;
  colorblind?: string;
  iconPack?: string;
  wallpaper?: string;
  /** Whether animations are skipped. */
  still?: boolean;
  /** The player's record, if it differs from the one defined for the screen. */
  record?: RecordName;
}

/** The visible size below the bars of a browser, on an old iPhone, on phones in landscape format, and on a school's laptop. */
export const LOW_WINDOWS = [
  { width: 375, height: 553 },
  { width: 667, height: 331 },
  { width: 780, height: 360 },
  { width: 1366, height: 645 },
] as const;

/** Below this length of the shorter side, the device counts as a phone. */
const PHONE_WIDTH = 600;
const PHONE = "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36";

export async function openDevice(browser: Browser, look: Look = {}): Promise<BrowserContext> {
  const { width = 1280, height = 800, lang = "fr" } = look;
  const context = await browser.newContext({
    locale: lang,
    viewport: { width, height },
    reducedMotion: look.still ? "reduce" : "no-preference",
    ...(Math.min(width, height) < PHONE_WIDTH && { userAgent: PHONE, hasTouch: true, isMobile: true }),
  });
  await context.route(/^(?!file:|data:|blob:)/, (route) => route.abort());
  await context.clock.setFixedTime(NOW);
  return context;
}

/** Opens an empty page with the data of that player. */
export async function openPage(context: BrowserContext, owner: Owner, look: Look): Promise<Page> {
  const page = await context.newPage();
  await page.addInitScript(layOut, { record: JSON.stringify(recordOf(owner, look)), theme: look.theme ?? "dark" });
  return page;
}

/** Opens a new page with this screen and waits for its images. */
export async function openScreen(
  context: BrowserContext,
  address: string,
  [name, owner]: readonly [name: string, owner: Owner],
  look: Look = {},
): Promise<Page> {
  const page = await openPage(context, owner, look);
  await page.goto(address);
  await showScreen(page, name);
  return page;
}

/** Shows another screen of the same player without reloading the page. */
export async function showScreen(page: Page | Frame, name: string): Promise<void> {
  await page.evaluate(async (screen) => {
    // Style sheets that were added for the picture of one screen must not affect the next one.
    document.adoptedStyleSheets = [];
    await gallery.bringCardTexts();
    await gallery.SCREENS[screen]![1]();
    for (const image of document.images) image.loading = "eager";
    await document.fonts.ready;
  }, name);
  // Checked by time and not by frame, because a page in 3D may draw its frames seconds apart.
  await page.waitForFunction(() => [...document.images].every(({ complete }) => complete), null, { polling: 100 });
}

/** The number of screens shown on one page after another. Starting a page takes longer than showing a screen. */
const A_ROW = 15;

/** The screens grouped by player, with at most `A_ROW` in a group. */
async function readRows(browser: Browser, address: string): Promise<[Owner, string[]][]> {
  const page = await browser.newPage();
  await page.goto(address);
  const screens = await page.evaluate(() =>
    Object.entries(gallery.SCREENS).map(([name, [owner]]) => ({ name, owner })),
  );
  await page.close();
  return [...new Set(screens.map(({ owner }) => owner))].flatMap((owner) => {
    const names = screens.filter((screen) => screen.owner === owner).map(({ name }) => name);
    const rows = Math.ceil(names.length / A_ROW);
    return Array.from({ length: rows }, (_, i): [Owner, string[]] => [owner, names.slice(i * A_ROW, (i + 1) * A_ROW)]);
  });
}

/** Removes dialogs, which would also cover the next screen. */
export const clearAway = (page: Page | Frame): Promise<void> =>
  page.evaluate(() => {
    for (const above of document.querySelectorAll("dialog, .overlay, .quit-modal-overlay")) above.remove();
  });

interface Tour<Shown> {
  browser: Browser;
  /** The address of the gallery page. */
  address: string;
  look: Look;
  /** The number of pages used at the same time. */
  pages: number;
  /** `openScreen`, or `openWindow` for tests that change the size of the window. */
  open: (context: BrowserContext, address: string, screen: [string, Owner], look: Look) => Promise<Shown>;
  opened?: (page: Shown) => Promise<unknown>;
  see: (page: Shown, name: string) => Promise<void>;
}

/** Shows all screens one after another. */
export async function visitScreens<Shown extends Page | Frame>(tour: Tour<Shown>): Promise<void> {
  const { browser, address, look, pages, open, opened, see } = tour;
  const waiting = await readRows(browser, address);
  const visit = async () => {
    const context = await openDevice(browser, look);
    for (let row = waiting.shift(); row; row = waiting.shift()) {
      const [owner, [first, ...others]] = row;
      const page = await open(context, address, [first!, owner], look);
      await opened?.(page);
      for (const name of [first!, ...others]) {
        if (name !== first) await showScreen(page, name);
        await see(page, name);
        await clearAway(page);
      }
      for (const shown of context.pages()) await shown.close();
    }
    await context.close();
  };
  await Promise.all(Array.from({ length: pages }, visit));
}

/** Runs in the page before all other scripts. Random numbers are always the same, and so are the pictures. */
function layOut({ record, theme }: { record: string; theme: string }): void {
  let seed = 7;
  Math.random = () => {
    seed = (seed * 48_271) % 0x7fffffff;
    return seed / 0x7fffffff;
  };
  localStorage.clear();
  localStorage.setItem("theme", theme);
  localStorage.setItem("tallyfox_data", record);
}

function recordOf(owner: Owner, { theme, lang, colorblind, iconPack, wallpaper, record }: Look): object {
  const stored = owner === "nobody" ? { settings: {} } : RECORDS[record ?? owner]();
  const wanted = {
    ...{ darkMode: theme !== "light", lang: lang ?? "fr" },
    ...(colorblind && { colorblindMode: colorblind }),
    ...(iconPack && { iconPack }),
    ...(wallpaper && { backgroundId: wallpaper, unlockedBackgroundIds: [wallpaper] }),
  };
  return { ...stored, settings: { ...stored.settings, ...wanted } };
}
