// A match on two devices and a real server: one is played by keys alone, the other by thumb alone on a phone.

import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import type { ConquestOperation } from "../app/rules/conquest/conquest-levels.ts";
import { findSteps } from "../app/server/conquest/testing.ts";
import { startServer } from "../app/server/testing.ts";
import { buildGalleryPage } from "../scripts/gallery/gallery-page.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

const MAKER = "https://play.tallyfox.example";

async function openDevice(serverUrl: string, address: string, name: string, options: JourneyOptions = {}) {
  const { profile, settings, ...record } = RECORDS.fresh(new Date());
  const journey = await startJourney({
    ...options,
    record: {
      ...{ ...record, settings: { ...settings, offlineMode: false } },
      profile: {
        ...profile,
        playerId: `player_${name}_0123`,
        onlinePseudo: name,
        recoveryCode: `${name}2345`.slice(0, 8),
      },
    },
  });
  const { page } = journey;
  const line = { isCut: false };
  await page.context().route(`${MAKER}/api/**`, async (route) => {
    if (line.isCut) return route.abort();
    const response = await route.fetch({ url: route.request().url().replace(MAKER, serverUrl) });
    return route.fulfill({ response });
  });
  const open = async () => {
    await page.goto(address);
    await page.evaluate(() => gallery.page.menuConquete!());
  };
  await open();
  return { ...journey, page, line, open };
}

/** Takes a cell and makes its number. */
async function conquer(page: Page, hand: Hand, cell: number): Promise<void> {
  await page.locator(`[data-conquest-cell="${cell}"]:enabled`).waitFor();
  await hand.press(`[data-conquest-cell="${cell}"]`);
  await page.locator(".conquest-tokens").waitFor();
  const puzzle = await page.evaluate(() => {
    const read = (selector: string) =>
      [...document.querySelectorAll(selector)].map(({ firstChild }) => firstChild!.textContent!);
    return {
      numbers: read("[data-conquest-token]").map(Number),
      target: Number(read(".conquest-work h2 b")[0]),
      operations: read("[data-conquest-operation]") as ConquestOperation[],
    };
  });
  for (const { left, operation, right } of findSteps(puzzle)) {
    await hand.press(`[data-conquest-operation="${operation}"]`);
    await hand.press(`[data-conquest-token="${left}"]`);
    await hand.press(`[data-conquest-token="${right}"]`);
    await hand.press("[data-conquest-step]");
    await page.locator(`[data-conquest-token="${left}"]`).waitFor({ state: "detached" });
  }
  await hand.press(".validate-btn", "Valider la conquête");
  await page.locator(".conquest-work:not([data-key=building])").waitFor();
}

const matchesOf = (page: Page) =>
  page.evaluate(() => gallery.loadData().historique.filter(({ operation }) => operation === "conquete"));

test("two players conquer a board, lose each other, and play again", async () => {
  let ahead = 0;
  const conquestOptions = { revealMs: 1500, now: () => Date.now() + ahead };
  const [server, address] = await Promise.all([startServer({ conquestOptions }), buildGalleryPage()]);
  const [lea, tom] = await Promise.all([
    openDevice(server.url, address, "Lea"),
    openDevice(server.url, address, "Tom", PHONE),
  ]);
  const [leaHand, tomHand] = [keys(lea.page), thumb(tom.page)];
  const start = async () => {
    await lea.page.locator(".validate-btn:enabled", { hasText: "Démarrer la partie" }).waitFor();
    await leaHand.press(".validate-btn", "Démarrer la partie");
  };
  await leaHand.press("button", "Créer le salon");
  const code = (await lea.page.locator(".lobby-letters").innerText()).replace(/\s/g, "");
  await tom.page.getByLabel("Code à six caractères").fill(code.toLowerCase());
  await tom.page.getByRole("button", { name: "Rejoindre le salon" }).click();
  await start();

  const both = (red: number, blue: number) =>
    Promise.all([conquer(lea.page, leaHand, red), conquer(tom.page, tomHand, blue)]);
  await both(1, 23);
  // The phone closes its page, comes back, and then has no network for a moment.
  await tom.open();
  await tomHand.press("button", "Reprendre le salon");
  await both(2, 22);
  tom.line.isCut = true;
  await tom.page.getByText(/^Connexion interrompue/).waitFor();
  await conquer(lea.page, leaHand, 3);
  tom.line.isCut = false;
  // Nobody makes a move any more.
  ahead = 300_000;

  for (const { page } of [lea, tom]) {
    await page.locator(".tfx-play-results").waitFor();
    expect(await matchesOf(page)).toMatchObject([{ style: "conquete", total: 6, niveau: "cm1" }]);
  }
  expect([(await matchesOf(lea.page))[0]!.correctes, (await matchesOf(tom.page))[0]!.correctes]).toEqual([3, 2]);
  await leaHand.press("button", "Préparer la revanche");
  await tom.page.getByRole("button", { name: "Je suis prêt" }).click();
  await start();
  await conquer(lea.page, leaHand, 23);
  await tom.page.getByRole("button", { name: "Quitter le salon" }).first().click();
  await tom.page.getByRole("button", { name: "Quitter", exact: true }).click();
  await lea.page.getByText("La partie s’est interrompue").waitFor();
  expect(await matchesOf(lea.page)).toHaveLength(1);
  expect([...lea.errors, ...tom.errors]).toEqual([]);
  await Promise.all([lea.close(), tom.close()]);
});
