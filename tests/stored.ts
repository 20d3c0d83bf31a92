import { pathToFileURL } from "node:url";
import type { BrowserContext } from "playwright-core";

/** A page without scripts that has the same origin as the built one. */
const BESIDE_THE_PROGRAM = pathToFileURL("package.json").href;

/**
 * Stores the player's record on a new device, through a page of the same origin that stays open. A script that writes while the
 * program's own page loads would sometimes write to a storage that Chromium then discards.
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
