// One player with several pages in one browser. Each page runs in its own process, and sees the changes of the others with a
// delay.
import { build } from "esbuild";
import { type BrowserContext, chromium, type Page } from "playwright-core";
import { afterAll, beforeAll, expect, test, vi } from "vitest";
import type { ClientLedger } from "../app/core/record/xp-ledger.ts";
import { findBrowser } from "../scripts/browser.ts";

/**
 * Nothing has to listen here, as the route below answers. All pages share this origin and
 * therefore one localStorage.
 */
const ADDRESS = "http://127.0.0.1/";
/**
 * Puts the three functions on `globalThis`, where `page.evaluate` can reach them.
 */
const ENTRY = `
import "./app/core/area.ts";
import { loadData, saveData } from "./app/core/record/storage.ts";
import { sauvegarderPartie } from "./app/game/progress/game-save.ts";
Object.assign(globalThis, { loadData, saveData, sauvegarderPartie });`;

interface Parts {
  loadData: typeof import("../app/core/record/storage.ts").loadData;
  saveData: typeof import("../app/core/record/storage.ts").saveData;
  sauvegarderPartie: typeof import("../app/game/progress/game-save.ts").sauvegarderPartie;
}
/**
 * Four pages and five rounds make 20 games. Keep both numbers at ten or below: names are compared
 * in sorted order, and "r10p0" would sort before "r2p0".
 */
const PAGES = 4;
const ROUNDS = 5;

let context: BrowserContext;

beforeAll(async () => {
  // The bundle stays in memory and is one plain script, which can stand inside the page's HTML.
  const { outputFiles } = await build({
    stdin: { contents: ENTRY, resolveDir: "." },
    ...{ bundle: true, write: false, format: "iife", logLevel: "silent" },
  });
  const browser = await chromium.launch({ executablePath: findBrowser() });
  context = await browser.newContext();
  // A "</script" within the code would end the tag too early. The added backslash does not change
  // the value of a JavaScript string.
  await context.route(ADDRESS, (route) =>
    route.fulfill({
      contentType: "text/html",
      body: `<main id="app"></main><script>${outputFiles[0]!.text.replaceAll("</script", "<\\/script")}</script>`,
    }),
  );
});
// The context is missing if the setup failed before creating it.
afterAll(() => context?.browser()?.close());

/** All pages end a game at the same moment. */
const play = (page: Page, at: number, name: string) =>
  page.evaluate(
    async ([moment, rewardId]) => {
      const parts = globalThis as unknown as Parts;
      // Sleeps until 20 ms before the moment, then spins, because a timer could wake each page at
      // a slightly different time.
      while (Date.now() < moment - 20) await new Promise((resolve) => setTimeout(resolve, 1));
      while (Date.now() < moment);
      const game = { niveau: "cm1", operation: "addition", style: "normal", score: 60, correctes: 8, total: 10 };
      parts.sauvegarderPartie(game, { rewardId });
    },
    [at, name] as const,
  );

test("games that end in several pages at the same moment are all kept", async () => {
  const pages = await Promise.all(Array.from({ length: PAGES }, () => context.newPage()));
  for (const page of pages) await page.goto(ADDRESS);
  // One page saves a record first, and the test waits until every page reads the same player from
  // it.
  await pages[0]!.evaluate(() => {
    const { saveData, loadData } = globalThis as unknown as Parts;
    saveData(loadData());
  });
  const player = (page: Page) => page.evaluate(() => (globalThis as unknown as Parts).loadData().profile.playerId);
  for (const page of pages) await vi.waitFor(async () => expect(await player(page)).toBe(await player(pages[0]!)));
  const games: string[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    const names = pages.map((_, i) => `r${round}p${i}`);
    // The 300 ms let the call reach all pages before the moment comes.
    const at = Date.now() + 300;
    await Promise.all(pages.map((page, i) => play(page, at, names[i]!)));
    games.push(...names);
    for (const page of pages)
      await vi.waitFor(async () => {
        const { historique, stats } = await page.evaluate(() => (globalThis as unknown as Parts).loadData());
        expect(historique.map(({ rewardId }) => rewardId).sort()).toEqual(games);
        // Each game adds 8 right answers: 4 games and 32 after the first round, 20 and 160 after
        // the last.
        expect(stats).toMatchObject({ totalParties: games.length, totalCorrectes: 8 * games.length });
        const gains = (stats.xpLedger as ClientLedger).pending.map(({ id }) => id);
        // The ledger may hold other gains as well, but each game must have its own.
        expect(gains).toEqual(expect.arrayContaining(games.map((game) => `game:${game}`)));
      });
  }
});
