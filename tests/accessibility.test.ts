// Every screen in both themes, on a computer and on a phone, as a screen reader and an unsteady finger meet it.
import { readFileSync } from "node:fs";
import { cpus } from "node:os";
import type { AxeResults, RunOptions } from "axe-core";
import { type Browser, chromium, type Page } from "playwright-core";
import { expect, test } from "vitest";
import { findBrowser } from "../scripts/browser.ts";
import { buildGalleryPage, openDevice, openScreen, showScreen } from "../scripts/gallery/gallery-page.ts";
import type { Owner } from "../scripts/gallery/screens.ts";

const AXE = readFileSync("node_modules/axe-core/axe.min.js", "utf8");
const COLOURS = ["color-contrast"];
const ALL_RULES = ["wcag2a", "wcag2aa", "wcag21a", "wcag21aa", "wcag22aa", "best-practice"];

const DEVICES = [
  ["computer", { width: 1280, height: 800, still: true }],
  ["phone", { width: 390, height: 844, still: true }],
] as const;
/** What a finger needs, in pixels. */
const TARGET = 44;
/** The hundredth card of a shelf is built like the third, and costs as much to check. */
const ENOUGH = 12;
/** Screens that one page shows after another: starting it takes longer than checking them. */
const A_ROW = 8;

declare const axe: { run(context: { exclude: string[] }, options: RunOptions): Promise<AxeResults> };

/** Leaves the first of many alike, and waits until no colour is on its way to another. */
const settle = (page: Page) =>
  page.evaluate(async (enough) => {
    for (const list of document.querySelectorAll(".tfx-content :is(div, ul, ol, tbody, svg)"))
      if (list.childElementCount > 2 * enough) for (const more of [...list.children].slice(enough)) more.remove();
    const changes = document.getAnimations().filter((animation) => animation instanceof CSSTransition);
    await Promise.allSettled(changes.map(({ finished }) => finished));
  }, ENOUGH);

const violations = (page: Page, runOnly: string[]) =>
  page.evaluate(
    async (options) => {
      // The fox in the corner is a named picture, and part of no section.
      const { violations } = await axe.run({ exclude: [".mascot"] }, options);
      const theme = document.documentElement.dataset["theme"];
      return violations.flatMap(({ id, nodes }) =>
        nodes.map(
          ({ html, failureSummary }) => `${theme}: ${id}: ${html.slice(0, 120)}: ${failureSummary?.slice(0, 250)}`,
        ),
      );
    },
    { runOnly, resultTypes: ["violations"], preload: false } as RunOptions,
  );

/** What can be pressed and is too small for it. Links within a sentence may be as high as their line. */
const smallTargets = (page: Page) =>
  page.evaluate((least) => {
    const controls = "button, a[href], input, select, textarea, summary, [role=button]";
    return [...document.querySelectorAll<HTMLElement>(controls)].flatMap((control) => {
      if (!control.checkVisibility({ opacityProperty: true, visibilityProperty: true }) || control.closest("p"))
        return [];
      const { width, height } = (control.closest("label") ?? control).getBoundingClientRect();
      // Half a pixel is lost in rounding.
      const small = width > 1 && Math.min(width, height) < least - 0.5;
      return small ? [`small: ${Math.round(width)} × ${Math.round(height)}: ${control.outerHTML.slice(0, 120)}`] : [];
    });
  }, TARGET);

/** Screens of the same player, in rows that one page can show. */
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

test("no screen shuts anybody out", { timeout: 300_000 }, async () => {
  const [browser, address] = await Promise.all([
    chromium.launch({ executablePath: findBrowser() }),
    buildGalleryPage(),
  ]);
  const rows = await readRows(browser, address);
  const waiting = DEVICES.flatMap(([device, look]) => rows.map((row) => [device, look, ...row] as const));
  const faults: Record<string, string[]> = {};
  const work = async () => {
    for (let row = waiting.shift(); row; row = waiting.shift()) {
      const [device, look, owner, names] = row;
      const context = await openDevice(browser, look);
      let page: Page | undefined;
      for (const name of names) {
        // What lies over a screen would lie over the next one too.
        if (page && (await page.evaluate(() => document.querySelector("dialog[open], .overlay")))) page = undefined;
        if (page) await showScreen(page, name);
        else {
          page = await openScreen(context, address, [name, owner], look);
          await page.evaluate(AXE);
        }
        await settle(page);
        const found = [...(await violations(page, ALL_RULES)), ...(await smallTargets(page))];
        await page.evaluate(() => gallery.page.toggleTheme!());
        await settle(page);
        found.push(...(await violations(page, COLOURS)));
        if (found.length) faults[`${device}: ${name}`] = found;
      }
      await context.close();
    }
  };
  await Promise.all(Array.from({ length: cpus().length }, work));
  await browser.close();
  expect(faults).toEqual({});
});
