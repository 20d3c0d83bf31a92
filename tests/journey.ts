// The built program in a real browser, for tests that walk through it. Nothing here builds: `npm test` has done so.
import { pathToFileURL } from "node:url";
import { type BrowserContextOptions, chromium, type Page } from "playwright-core";
import { findBrowser } from "../scripts/browser.ts";
import { PATIENCE_MS } from "./patience.ts";
import { storeRecord } from "./stored.ts";

export interface JourneyOptions extends BrowserContextOptions {
  /** What the player's device has stored, as `tallyfox_data` holds it. */
  record?: object;
  /** The time at which the page opens; from there it runs on. */
  now?: Date | string;
}

export interface Journey {
  page: Page;
  /** Faults of the page: exceptions and what it reports as an error. */
  errors: string[];
  /** Addresses outside the program that the page asked for. None is ever reached. */
  outside: string[];
  /** Closes the window and opens it again on the same device. */
  reopen: () => Promise<Page>;
  /** Goes on with the page of a server, which has a storage of its own. */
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
      // What the page has just stored is on its way to the browser; nobody closes a window faster than that.
      await journey.page?.waitForTimeout(300);
      await journey.page?.close();
      journey.page = await context.newPage();
      journey.page.on("pageerror", (error) => errors.push(String(error)));
      journey.page.on("console", (message) => {
        // An address that was held back above is no fault of the page.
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
