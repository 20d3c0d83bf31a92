import { availableParallelism } from "node:os";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findBrowser } from "./scripts/browser.ts";
import { PATIENCE_MS } from "./tests/patience.ts";

/** They look at every screen there is. */
const TOURS = ["tests/accessibility.test.ts", "tests/chinese.test.ts"];

// What a machine has of its own and no test is about. Without a language that writes accents, Chromium saves "Évaluation.csv" as
// "download"; and a proxy knows none of the addresses that lead to this machine in a test alone.
process.env.LC_ALL = "C.UTF-8";
for (const name of Object.keys(process.env)) if (/_proxy$/i.test(name)) delete process.env[name];

export default defineConfig({
  cacheDir: ".cache/vite",
  test: {
    // Only a hung test meets these, on a slow laptop too.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    expect: { poll: { timeout: PATIENCE_MS } },
    // A busy machine stands still for seconds, and what is drawn at random may be rare: a fault fails every time.
    retry: 2,
    setupFiles: ["tests/wait-patiently.ts"],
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
          // Each opens one to three browsers: after the others, and no more than the processors carry.
          sequence: { groupOrder: 1 },
          maxWorkers: Math.max(1, Math.floor(availableParallelism() / 2)),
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
        },
      },
    ],
  },
});
