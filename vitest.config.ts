import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findBrowser } from "./scripts/browser.ts";

/** They look at every screen there is. */
const TOURS = ["tests/accessibility.test.ts", "tests/chinese.test.ts"];

export default defineConfig({
  cacheDir: ".cache/vite",
  test: {
    // A school computer or a busy test machine may take its time; a hung test still ends.
    testTimeout: 60_000,
    // A busy machine stands still for seconds, and what is drawn at random may be rare: a fault fails every time.
    retry: 2,
    setupFiles: ["tests/patience.ts"],
    // Before its first test a browser fetches all of the page's code.
    browser: { connectTimeout: 300_000 },
    projects: [
      {
        extends: true,
        test: {
          name: "rules",
          environment: "node",
          include: ["{app,desktop,scripts}/**/*.test.ts"],
          exclude: ["**/*.page.test.ts"],
        },
      },
      {
        extends: true,
        test: {
          name: "page",
          include: ["app/**/*.page.test.ts"],
          setupFiles: ["tests/empty-storage.ts"],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            provider: playwright({ launchOptions: { executablePath: findBrowser() } }),
            instances: [{ browser: "chromium" }],
          },
        },
      },
      {
        extends: true,
        test: {
          name: "journeys",
          environment: "node",
          include: ["tests/**/*.test.ts"],
          exclude: TOURS,
          // Each opens one to three browsers: after the others, and few at a time, or they wait for the processors.
          sequence: { groupOrder: 1 },
          maxWorkers: 6,
          testTimeout: 120_000,
          hookTimeout: 120_000,
        },
      },
      {
        extends: true,
        test: {
          name: "tours",
          environment: "node",
          include: TOURS,
          // Some 400 screens, on as many pages as there are processors: one tour after the other, and nothing beside them.
          sequence: { groupOrder: 2 },
          maxWorkers: 1,
          retry: 1,
          testTimeout: 600_000,
          hookTimeout: 120_000,
        },
      },
    ],
  },
});
