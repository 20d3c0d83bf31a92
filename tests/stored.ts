import { pathToFileURL } from "node:url";
import type { BrowserContext } from "playwright-core";

/** A page without scripts, from the folder of the built one. */
const BESIDE_THE_PROGRAM = pathToFileURL("package.json").href;

/**
 * Gives a new device its player's record, on a page of the same origin, which stays open. A script that writes to the storage
 * while the program's own page loads would reach one that Chromium throws away, in one case of ten.
 */
export async function storeRecord(
  context: BrowserContext,
  record: object | undefined,
  { address = BESIDE_THE_PROGRAM, theme = "" } = {},
): Promise<void> {
  const page = await context.newPage();
  await page.goto(address);
  await page.evaluate(
    ([text, look]) => {
      if (!text || localStorage.getItem("tallyfox_data")) return;
      localStorage.setItem("tallyfox_data", text);
      if (look) localStorage.setItem("theme", look);
    },
    [record && JSON.stringify(record), theme] as const,
  );
}
