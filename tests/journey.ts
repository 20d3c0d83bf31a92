// Opens the built program in a real browser. It does not build the program: `npm test` does that first.
import { pathToFileURL } from "node:url";
import { type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { storeRecord } from "./stored.ts";

export interface JourneyOptions extends BrowserContextOptions {
  /** The record in the device's storage, as `tallyfox_data` contains it. */
  record?: object;
  /** The time on the page's clock when it opens. */
  now?: Date | string;
}

export interface Journey {
  page: Page;
  /** Exceptions, and errors that the page reports in the console. */
  errors: string[];
  /** Addresses outside the program that the page has requested. The requests are blocked. */
  outside: string[];
  /** Closes the window and opens it again on the same device. */
  reopen: () => Promise<Page>;
  /** Opens the page of a server, which has its own storage. */
  visit: (server: string) => Promise<unknown>;
  close: () => Promise<void>;
}

export async function startJourney({ record, now, ...options }: JourneyOptions = {}): Promise<Journey> {
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const context = await browser.newContext({ locale: "fr-FR", viewport: { width: 1280, height: 800 }, ...options });
  const errors: string[] = [];
  const outside: string[] = [];
  await context.route(/^(?!file:|data:|blob:)/, (route) => {
    outside.push(route.request().url());
    return route.abort();
  });
  context.setDefaultTimeout(PATIENCE_MS);
  if (now) await context.clock.install({ time: now });
  await storeRecord(context, record);

  const journey: Journey = {
    page: undefined as unknown as Page,
    errors,
    outside,
    async reopen() {
      // The browser needs a moment to store the page's last changes. No user closes a window faster than that.
      await journey.page?.waitForTimeout(300);
      await journey.page?.close();
      journey.page = await context.newPage();
      journey.page.on("pageerror", (error) => errors.push(String(error)));
      journey.page.on("console", (message) => {
        // A request that was blocked above is no fault of the page.
        if (message.type() === "error" && !message.text().includes("ERR_FAILED")) errors.push(message.text());
      });
      await journey.page.goto(pathToFileURL("dist/page/index.html").href);
      return journey.page;
    },
    async visit(server) {
      await storeRecord(context, record, { address: `${server}/api/meta` });
      // A page in the background runs slowly.
      await journey.page.bringToFront();
      return journey.page.goto(server);
    },
    close: () => browser.close(),
  };
  await journey.reopen();
  return journey;
}
