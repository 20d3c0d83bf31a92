// Three players in one arena. Each round eliminates one of them.
import { expect, test } from "vitest";
import { roundAge } from "../app/server/matches/arena.ts";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether } from "./together.ts";

/**
 * Moves only the clocks of the given pages, by 125 seconds, so their round runs out at once. The
 * server's clock is not touched.
 */
const endRound = (...players: OnlinePlayer[]) =>
  Promise.all(players.map(({ page }) => page.clock.fastForward(125_000)));

test("an arena from its code to its winner, also for a player without streams", async () => {
  const { server, join, errors } = await openTogether();
  const lea = await join("Léa");
  const tom = await join("Tom", PHONE);
  // The three players also enter in three ways: Léa creates the arena, Tom types its code and Zoé
  // picks it from the list.
  const zoe = await join("Zoé", { withoutStreams: "closed" });
  for (const { press } of [lea, tom, zoe]) {
    await press("Jouer en ligne");
    await press(/^Battle Royale/);
  }
  await lea.page.getByLabel("Opération").selectOption("addition");
  await lea.press("Créer une arène");
  const start = lea.page.getByRole("button", { name: "Lancer la partie" });
  await start.waitFor();
  // One player alone cannot start, so the button is there but disabled.
  expect(await start.isDisabled()).toBe(true);
  const code = await lea.page.locator(".coop-code strong").innerText();
  // Sent in lower case to check that the code is accepted regardless of case.
  await tom.page.getByLabel("Code de l’arène").fill(code.toLowerCase());
  await tom.page.keyboard.press("Enter");
  await zoe.page.locator("#arenaList li", { hasText: code }).getByRole("button").click();
  // Starting before the host's page has counted all three could leave a player out of the first
  // round.
  await lea.says("Joueurs (3)");
  await start.click();

  // Zoé alone answers wrongly and so is the one eliminated. The returned questions must collapse
  // to a single value, which shows that all three were asked the same thing.
  const questions = await Promise.all([lea.answer(), tom.answer(), zoe.answer(false)]);
  expect(new Set(questions).size).toBe(1);
  // Only Léa's time is over here, which gives the 1 of 3 that her page reports while the others
  // are still in their round.
  await endRound(lea);
  await lea.says(/1\/3 joueurs ont terminé/);
  // Messages about the other players must not start the round again.
  expect(await tom.page.locator("#app .question-text").count()).toBe(1);
  await endRound(tom, zoe);
  await zoe.says("Tu es hors jeu. 2 joueurs restants.");

  // The server refuses answers that are faster than anyone can read.
  const [lobby] = [...server.context.brLobbies.values()];
  await expect.poll(() => lobby!.roundNum).toBe(2);
  // This second passes in real time, because moving the clock of a page does not make the server's
  // round older.
  await expect.poll(() => roundAge(server.context, lobby!.currentRound!)).toBeGreaterThan(1000);
  // Tom is wrong this time and goes out second. That fixes the final places as Léa 1, Tom 2 and
  // Zoé 3, and gives Tom one right answer in two rounds.
  await Promise.all([lea.answer(), tom.answer(false)]);
  await tom.says("2 joueurs en lice");
  await endRound(lea, tom);
  await lea.says("Tu es le dernier debout !");
  await lea.says("Roi de l'arène");
  await tom.says("Ta place : 2");
  await zoe.says("Ta place : 3");
  await zoe.says("3 joueurs — 2 manches");
  await tom.says("1 bonne réponse sur 2");
  expect(errors).toEqual([]);
});

test("a lobby keeps a player who loses the connection for a moment, and gets a new host when its host leaves", async () => {
  const { server, join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa"), await join("Tom")];
  for (const { press } of [lea, tom]) {
    await press("Jouer en ligne");
    await press(/^Battle Royale/);
  }
  await lea.press("Créer une arène");
  await lea.says("Joueurs (1)");
  await tom.page.locator("#arenaList li").getByRole("button").click();
  await lea.says("Joueurs (2)");
  // Each entry of the map holds a group of streams, so they are flattened into one list. It is
  // read anew at each call.
  const streams = () => [...server.context.brSseClients.values()].flatMap((some) => [...some]);
  // Both pages read the lobby first and then open their stream.
  await expect.poll(() => streams().length).toBe(2);
  // Tom joined after Léa, so his stream is the last in the list.
  const lost = streams().at(-1)!;
  lost.destroy();
  // Tom's page asks for his place at once and then opens a new stream. A player who has lost the place could not do that.
  await expect.poll(() => streams().includes(lost)).toBe(false);
  // Two again means Léa's old stream and a new one for Tom, since the destroyed one is already
  // gone from the list.
  await expect.poll(() => streams().length).toBe(2);
  await lea.says("Joueurs (2)");
  await lea.page.close();
  // The start button belongs to the host, so its appearance on Tom's page shows that he has taken
  // over.
  await tom.page.getByRole("button", { name: "Lancer la partie" }).waitFor();
  await tom.says("Joueurs (1)");
  expect(errors).toEqual([]);
});

test("a host whose phone closes the page is host again when the page is reopened", async () => {
  const { server, join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa", PHONE), await join("Tom")];
  for (const { press } of [lea, tom]) {
    await press("Jouer en ligne");
    await press(/^Battle Royale/);
  }
  await lea.press("Créer une arène");
  const code = await lea.page.locator(".coop-code strong").innerText();
  await expect.poll(() => server.context.brSseClients.size).toBe(1);
  // Kept because the saved data lives in the context and outlasts the page. The page opened later
  // is therefore still Léa.
  const context = lea.page.context();
  // Has to listen before the crash is caused, or the event could be missed.
  const crashed = lea.page.waitForEvent("crash");
  // A crashed page may never answer the command, so its promise is not awaited and its failure is
  // ignored.
  (await context.newCDPSession(lea.page)).send("Page.crash").catch(() => {});
  await crashed;
  // Tom may join only after the server has noticed the lost stream. Otherwise the test would not
  // cover an arena whose host is away.
  await expect.poll(() => server.context.brSseClients.size).toBe(0);
  await tom.page.getByLabel("Code de l’arène").fill(code);
  await tom.page.keyboard.press("Enter");
  await tom.says("Joueurs (2)");
  const back = await context.newPage();
  await back.goto(`${server.url}/page/index.html`);
  await back.getByRole("button", { name: "Lancer la partie" }).waitFor();
  await back.getByText("Joueurs (2)").waitFor();
  expect(errors).toEqual([]);
});
