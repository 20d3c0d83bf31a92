// Several players, each with their own browser, and a real room server.
import { pathToFileURL } from "node:url";
import { type BrowserContext, type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { onTestFinished } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { takeRewards } from "./rewards.ts";
import { storeRecord } from "./stored.ts";

interface Person {
  profile: object;
  settings: object;
}

export const online = (record: Person) => ({
  ...record,
  settings: { ...record.settings, offlineMode: false, onlineAgeConfirmed: true },
});

/** Without a network connection the browser reports to be offline, although the server runs on the same machine. */
export const pretendNetwork = (context: BrowserContext) =>
  context.addInitScript(() => void Object.defineProperty(navigator, "onLine", { value: true }));

/** Requests to the maker's server are sent to `serverUrl`. */
export async function onlineDevices(serverUrl: string) {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  onTestFinished(() => browser.close());
  return async (record: Person, options: BrowserContextOptions = {}): Promise<Page> => {
    const context = await browser.newContext({ locale: "fr-FR", ...options });
    context.setDefaultTimeout(PATIENCE_MS);
    await context.route(`${ONLINE_SERVER_URL}/**`, async (route) => {
      const url = route.request().url().replace(ONLINE_SERVER_URL, serverUrl);
      // The page may have been closed meanwhile.
      await route.fetch({ url }).then(
        (response) => route.fulfill({ response }),
        () => route.abort(),
      );
    });
    await pretendNetwork(context);
    await storeRecord(context, online(record));
    const page = await context.newPage();
    await takeRewards(page);
    await page.goto(pathToFileURL("dist/page/index.html").href);
    return page;
  };
}
