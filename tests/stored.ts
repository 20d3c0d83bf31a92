import { pathToFileURL } from "node:url";
import type { BrowserContext, Page } from "playwright-core";

/**
 * Gives a new device its player's record. Only the first page looks, once: where a script of the test touches the storage
 * while a page loads again, Chromium loses all of it in one case of ten.
 */
export const storeRecord = (page: Page, record: object, theme = ""): Promise<unknown> =>
  page.addInitScript(
    ([text, look]) => {
      const known = `stored at ${location.origin}`;
      if (window.name === known) return;
      window.name = known;
      if (localStorage.getItem("tallyfox_data")) return;
      localStorage.setItem("tallyfox_data", text!);
      if (look) localStorage.setItem("theme", look);
    },
    [JSON.stringify(record), theme],
  );

/**
 * Keeps a page of the same origin open. Where none is there for a moment, as while one loads again, Chromium loses what was
 * last written to the storage, or all of it, in one case of thirty.
 */
export async function holdStorage(
  context: BrowserContext,
  address = pathToFileURL("package.json").href,
): Promise<void> {
  const page = await context.newPage();
  await page.goto(address);
  await page.evaluate(() => localStorage.length);
}
