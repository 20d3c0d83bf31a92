// A match on two devices with a real server: one player uses only the keyboard, the other only touch on a phone.

import type { BrowserContext, Page, Route } from "playwright-core";
import { expect, test } from "vitest";
import { ONLINE_SERVER_URL } from "../app/core/sharing/addresses.ts";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import type { ConquestOperation } from "../app/rules/conquest/conquest-levels.ts";
import { getOrCreateRanking } from "../app/server/accounts/accounts.ts";
import { findSteps } from "../app/server/conquest/testing.ts";
import { startServer } from "../app/server/testing.ts";
import { buildGalleryPage } from "../scripts/gallery/gallery-page.ts";
import { openEar } from "./ear.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { online, onlineDevices } from "./online-devices.ts";
import { RECORDS } from "./records.ts";
import { storeRecord } from "./stored.ts";

/**
 * Collects the uncaught errors of all pages that `visit` opens; both tests end by expecting none.
 */
const errors: string[] = [];

/**
 * The id and the recovery code depend only on the name, so a second visit under the same name is
 * the same player again.
 */
function person(name: string) {
  const record = RECORDS.fresh(new Date());
  const own = { playerId: `player_${name}_0123`, onlinePseudo: name, recoveryCode: `${name}23456` };
  return { ...record, profile: { ...record.profile, ...own } };
}

/** Opens a new page on the same device, and the conquest in it. */
async function visit(device: BrowserContext, serverUrl: string, name: string): Promise<Page> {
  // Closes the pages left on the device, so that one player is never present in two pages.
  for (const former of device.pages()) await former.close();
  // The record has to be stored before the new page loads, because the page starts with what it
  // finds there.
  await storeRecord(device, online(person(name)), { address: `${serverUrl}/api/meta` });
  const page = await device.newPage();
  // The listener is added before the page loads, so that errors during the start are caught too.
  page.on("pageerror", (error) => errors.push(String(error)));
  await page.goto(`${serverUrl}/gallery.html`);
  await page.evaluate(() => gallery.page.menuConquete!());
  return page;
}

/** Chooses a cell and solves its calculation. */
async function conquer(page: Page, hand: Hand, cell: number): Promise<void> {
  await page.locator(`[data-conquest-cell="${cell}"]:enabled`).waitFor();
  await hand.press(`[data-conquest-cell="${cell}"]`);
  // When the same cell is chosen again, its numbers are already shown and the calculation starts again.
  await page.locator("[data-conquest]:not([aria-busy]) .conquest-tokens").waitFor();
  // Reads the puzzle from the page as a player would: the numbers, the target and the operations
  // on offer. Only the first child node of each element counts, so anything that follows it in a
  // button is left out.
  const puzzle = await page.evaluate(() => {
    const read = (selector: string) =>
      [...document.querySelectorAll(selector)].map(({ firstChild }) => firstChild!.textContent!);
    return {
      numbers: read("[data-conquest-token]").map(Number),
      target: Number(read(".conquest-work h2 b")[0]),
      operations: read("[data-conquest-operation]") as ConquestOperation[],
    };
  });
  // Each step is an operation, two numbers and a confirmation. The left number disappears when the
  // step is done; without waiting for that, the next press could hit a number of the old state.
  for (const { left, operation, right } of findSteps(puzzle)) {
    await hand.press(`[data-conquest-operation="${operation}"]`);
    await hand.press(`[data-conquest-token="${left}"]`);
    await hand.press(`[data-conquest-token="${right}"]`);
    await hand.press("[data-conquest-step]");
    await page.locator(`[data-conquest-token="${left}"]`).waitFor({ state: "detached" });
  }
  await hand.press(".validate-btn", "Valider la conquête");
  // Returns once the building stage is over, so a caller may then move the clock without cutting
  // off the answer.
  await page.locator(".conquest-work:not([data-key=building])").waitFor();
}

const ROUND_MS = 10_000;
/** Longer than the time after which a silent player is replaced. */
const LONG_ROUND_MS = 15_000;
/**
 * The length of the pause that shows a round's outcome; the tests let it pass to reach the next
 * round.
 */
const REVEAL_MS = 1000;

/** The server's clock only moves when the test calls `pass`, so a round lasts as long as the browsers need. */
function standingClock(roundMs = ROUND_MS) {
  // Begins at the real time and is shared by `pass` and `now`, so the server sees each jump at its
  // next look at the clock.
  let time = Date.now();
  const pass = (ms: number) => {
    time += ms;
  };
  return { pass, conquestOptions: { roundMs, revealMs: REVEAL_MS, now: () => time } };
}

/**
 * The conquest matches in the history of this page's player.
 */
const matchesOf = (page: Page) =>
  page.evaluate(() => gallery.loadData().historique.filter(({ operation }) => operation === "conquete"));

test("two players finish a match, also after a closed page and a lost connection, and play again", async () => {
  const { pass, conquestOptions } = standingClock();
  // This server also serves the page.
  const [{ url }] = await Promise.all([startServer({ conquestOptions, programDir: "dist" }), buildGalleryPage()]);
  const open = await onlineDevices(url);
  const [lea, tom] = [(await open(person("Lea"))).context(), (await open(person("Tom"), PHONE)).context()];
  const computer = await visit(lea, url, "Lea");
  // The phone's page is replaced during the test, so it and the hand that works on it are
  // variables.
  let phone = await visit(tom, url, "Tom");
  const leaHand = keys(computer);
  let tomHand = thumb(phone);

  const start = async () => {
    // Waits for the enabled button, because the start has to be possible before the key is
    // pressed.
    await computer.locator(".validate-btn:enabled", { hasText: "Démarrer la partie" }).waitFor();
    await leaHand.press(".validate-btn", "Démarrer la partie");
  };
  // Plays one full round. The clock moves on only after both players have finished, since neither
  // could still answer in a round that is over.
  const both = async (red: number, blue: number) => {
    await Promise.all([conquer(computer, leaHand, red), conquer(phone, tomHand, blue)]);
    pass(REVEAL_MS);
  };

  // The ears are opened before the first action, so that no announcement is missed.
  const [leaEar, tomEar] = [await openEar(computer), await openEar(phone)];
  await leaHand.press("button", "Créer le salon");
  // A code of the right length for which there is no room, to see how a refusal is shown and
  // announced.
  await phone.getByLabel("Code à six caractères").fill("ABCDEF");
  await phone.getByRole("button", { name: "Rejoindre le salon" }).click();
  await tomEar.hear(/^Ce salon est introuvable\./);
  const refusal = (await phone.getByText("Ce salon est introuvable.").boundingBox())!;
  expect(refusal.y > 0 && refusal.y < phone.viewportSize()!.height, "seen without scrolling").toBe(true);
  // The letters stand apart on the screen, so the blanks between them are removed.
  const code = (await computer.locator(".lobby-letters").innerText()).replace(/\s/g, "");
  // Blanks around the code and small letters must not matter.
  await phone.getByLabel("Code à six caractères").fill(` ${code.toLowerCase()} `);
  await phone.getByRole("button", { name: "Rejoindre le salon" }).click();
  await leaEar.hear(/^Tom est là\.$/);
  await start();
  await computer.getByText("Vous jouez pour le camp Rouge.").waitFor();
  for (const text of ["Vous jouez pour le camp Bleu.", "Priorité en cas de conflit : Rouge."])
    await phone.getByText(text).waitFor();
  await both(1, 23);

  // The phone's page is closed and opened again, and then loses the network for a moment.
  phone = await visit(tom, url, "Tom");
  tomHand = thumb(phone);
  // The new page offers the running match again, and the second round is played from it.
  await phone.getByRole("button", { name: "Reprendre le salon" }).tap();
  await both(2, 22);
  const network = `${ONLINE_SERVER_URL}/**`;
  // Kept in a constant because `unroute` needs the same function to remove just this route.
  const fail = (route: Route) => route.abort();
  await tom.route(network, fail);
  await phone.getByText(/^Connexion interrompue/).waitFor();
  // Léa solves the third round alone while the phone is cut off, so she ends with 3 solved rounds
  // and Tom with 2.
  await conquer(computer, leaHand, 3);
  await tom.unroute(network, fail);
  // Neither player makes another move.
  pass(4 * (ROUND_MS + REVEAL_MS));

  // The clock has jumped by 4 × 11 seconds, enough to end the third round and the three after it.
  // Both histories therefore count 6 rounds, with the unplayed ones as not solved.
  for (const [page, correctes] of [
    [computer, 3],
    [phone, 2],
  ] as const) {
    await page.locator(".tfx-play-results").waitFor();
    expect(await matchesOf(page)).toMatchObject([{ style: "conquete", niveau: "cm1", total: 6, correctes }]);
  }
  // Either camp may win, so both headings are accepted; the number of solved objectives is fixed.
  await leaEar.hear(/^\[heading\] (Votre camp remporte la conquête !|Une belle bataille de nombres\.)$/);
  await leaEar.hear(/^Le camp (Rouge|Bleu) termine en tête\. 3 objectifs réussis sur 6/);
  // So much time has passed at once that each player counts as absent until the next request of that player's page.
  await computer.getByRole("button", { name: "Préparer la revanche" }).waitFor();
  await leaHand.press("button", "Préparer la revanche");
  // The rematch needs Tom's consent before Léa's start button is enabled.
  await phone.getByRole("button", { name: "Je suis prêt" }).click();
  await start();
  await conquer(computer, leaHand, 23);
  // Tom must have reached the match before he leaves, so that a running game is broken off and not
  // just the room.
  await phone.locator(".cells").waitFor();
  await phone.getByRole("button", { name: "Quitter le salon" }).first().click();
  await phone.getByRole("button", { name: "Quitter", exact: true }).click();
  await computer.getByText("La partie s’est interrompue").waitFor();
  // Léa had conquered a cell in the rematch, yet the interrupted match is not added to her
  // history.
  expect(await matchesOf(computer)).toHaveLength(1);
  expect(errors).toEqual([]);
});

test("a player whose partner has closed the page plays for both, and the partner can return in the next round", async () => {
  const { pass, conquestOptions } = standingClock(LONG_ROUND_MS);
  const [server] = await Promise.all([startServer({ conquestOptions, programDir: "dist" }), buildGalleryPage()]);
  const open = await onlineDevices(server.url);
  const page = await visit((await open(person("Lea"))).context(), server.url, "Lea");
  const hand = keys(page);
  await page.getByLabel("Joueurs").selectOption("2v2");
  await hand.press("button", "Créer le salon");
  const code = (await page.locator(".lobby-letters").innerText()).replace(/\s/g, "");
  // The other three players have no page. They join by direct requests and then stay silent, which
  // is how the server comes to see them as gone.
  const as = (playerId: string) => ({ playerId, accountToken: `token-${playerId}`, code });
  for (const name of ["Tom", "Eve", "Max"]) {
    getOrCreateRanking(server.context, name, name, `token-${name}`);
    await server.post("/api/conquest/join", as(name));
  }
  const start = page.locator(".validate-btn:enabled", { hasText: "Démarrer la partie" });
  await start.waitFor();
  await hand.press(".validate-btn", "Démarrer la partie");
  await page.locator('[data-conquest-cell="1"]:enabled').waitFor();
  await hand.press('[data-conquest-cell="1"]');
  // After 13 of 15 seconds the silent partner counts as absent while the round still runs. The
  // usual round of 10 seconds would already be over.
  pass(13_000);
  await page.getByText("Eve n’est plus là : vous réalisez les deux étapes.").waitFor();
  await conquer(page, hand, 1);

  // Eve returns during the round, and has the first step in the next one.
  await server.post("/api/conquest/join", as("Eve"));
  // The remaining 2 seconds of the round and 1 second for its outcome, 3000 ms in all, lead into
  // the next round.
  pass(LONG_ROUND_MS - 13_000 + REVEAL_MS);
  await page.locator('[data-conquest-cell="2"]:enabled').waitFor();
  await hand.press('[data-conquest-cell="2"]');
  // Eve is a partner again: Léa has chosen the cell but has to leave the first step to her.
  await page.getByText("C’est à Eve de réaliser cette étape.").waitFor();
  expect(errors).toEqual([]);
});
