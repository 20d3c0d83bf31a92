import { availableParallelism } from "node:os";
import { playwright } from "@vitest/browser-playwright";
import { defineConfig } from "vitest/config";
import { findBrowser } from "./scripts/browser.ts";
import { PATIENCE_MS } from "./tests/patience.ts";

/** Tests that open every screen. */
const TOURS = ["tests/accessibility.test.ts", "tests/chinese.test.ts"];

// Settings of the machine that would change results. Without a UTF-8 locale, Chromium saves "Évaluation.csv" as "download"; and a
// proxy cannot reach the local addresses that the tests use.
process.env.LC_ALL = "C.UTF-8";
for (const name of Object.keys(process.env)) if (/_proxy$/i.test(name)) delete process.env[name];

export default defineConfig({
  cacheDir: ".cache/vite",
  test: {
    // So long that only a hanging test reaches them, even on a slow laptop.
    testTimeout: 600_000,
    hookTimeout: 600_000,
    expect: { poll: { timeout: PATIENCE_MS } },
    // A busy machine may pause for seconds, and random questions may be unusual. A real fault fails every time.
    retry: 2,
    setupFiles: ["tests/wait-patiently.ts"],
    // Before the first test, the browser loads all code of the page.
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
          // Each test opens one to three browsers, so they run after the unit tests and on half of the processors.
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
          // These open some 400 screens, on as many pages as there are processors, so they run last and one after the other.
          sequence: { groupOrder: 2 },
          maxWorkers: 1,
          retry: 1,
        },
      },
    ],
  },
});
