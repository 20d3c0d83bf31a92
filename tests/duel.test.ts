// Two strangers find each other, play a duel, and play again.
import { expect, test } from "vitest";
import { openEar } from "./ear.ts";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether, type PlayerOptions } from "./together.ts";

/**
 * Players go through the menu one after the other, so the first in the array asks for an opponent
 * before the second. Nothing here waits for a match, which lets a caller check the queue or change
 * screens in between.
 */
const search = async (players: OnlinePlayer[]) => {
  for (const { press } of players) {
    await press("Jouer en ligne");
    await press(/^Duel 1v1/);
    await press("Chercher un adversaire");
  }
};

test.each<[string, PlayerOptions]>([
  ["with open streams", {}],
  ["with streams that deliver nothing", { withoutStreams: "held back" }],
])("a duel and its rematch, %s", async (_, options) => {
  const { join, errors } = await openTogether();
  const lea = await join("Léa", options);
  const tom = await join("Tom", { ...options, ...PHONE });
  await search([lea, tom]);
  // Both answer the same round at the same time, Léa rightly and Tom wrongly, so Tom must fall
  // behind. Equal return values show that both were asked the same question.
  const questions = await Promise.all([lea.answer(), tom.answer(false)]);
  expect(questions[0]).toBe(questions[1]);
  // The number must start with 1 to 9, so a gap of 0 does not end the wait.
  await tom.page.locator("#duelOverlay", { hasText: /[1-9]\d* à rattraper/ }).waitFor();

  // Each page has its own clock. Moving only Léa's by 125 seconds ends the duel for her while Tom
  // still plays, so she has to wait until his clock is moved too.
  await lea.page.clock.fastForward(125_000);
  await lea.says("En attente de l'adversaire");
  await tom.page.clock.fastForward(125_000);
  await tom.says("Défaite");
  await tom.says("ELO : −16");
  await lea.says("Victoire");
  await lea.says("Nouvelle carte !");
  await lea.says("Première victoire");

  // The ear hears only what changes after it is opened, so it has to exist before the button is
  // pressed.
  const ear = await openEar(tom.page);
  await tom.press("Jouer la revanche");
  await ear.hear(/^En attente de l’accord de ton adversaire…$/);
  await lea.says("Ton adversaire propose une revanche amicale.");
  // `hear` has already fetched the waiting message, so this covers what came after that. `news`
  // also throws if a status text appeared on the page without being announced.
  expect(await ear.news()).toEqual([]);
  await lea.press("Jouer la revanche");
  await Promise.all([lea.answer(false), tom.answer()]);
  // `isVisible` does not wait, and it is also false when the element does not exist.
  expect(await lea.page.locator("#onlineToast").isVisible()).toBe(false);
  // When a player gives up, the opponent does not have to wait.
  await lea.press("Abandonner le duel");
  await lea.page.locator(".quit-modal-confirm").click();
  await lea.press(/^Duel 1v1/);
  await tom.page.clock.fastForward(125_000);
  await tom.says("Partie amicale : ELO et classement inchangés.");
  await tom.says("Victoire");
  expect(errors).toEqual([]);
});

test("a search continues on other screens, a duel after a reload, and a player who leaves does not block the other", async () => {
  const { join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa"), await join("Tom")];
  await search([lea]);
  await lea.says("Position dans la file");
  // Léa leaves the search screen while she is still alone in the queue, so the news of the match
  // has to reach her on another screen.
  await lea.press("Progression");
  await search([tom]);
  await lea.says("Adversaire trouvé !");
  await lea.answer();
  await tom.answer(false);
  await tom.page.reload();
  // Each player answered once before this, so equal questions show that Tom is back in the same
  // duel, at the same round as Léa, although the reload discarded the state of his page.
  expect(await tom.answer()).toBe(await lea.answer());
  await tom.page.close();
  await lea.says("Tom n’est plus là.");
  await lea.page.clock.fastForward(125_000);
  await lea.says("Victoire !");
  expect(errors).toEqual([]);
});

test("a search that was ended by another game can be continued after that game", async () => {
  const { join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa", PHONE), await join("Tom")];
  // Only Léa searches until her solo game is over, so no opponent can turn up during that game.
  await search([lea]);
  await lea.says("Position dans la file");
  await lea.press("Accueil");
  await lea.press("Commencer à jouer");
  await lea.press("Choisir le style");
  await lea.page.locator("#soloSetupLaunch").click();
  await lea.answer();
  expect(await lea.page.locator("#onlineToast").count()).toBe(0);
  await lea.page.keyboard.press("Escape");
  await lea.page.locator(".quit-modal-confirm").click();
  await lea.press("Chercher à nouveau");
  await lea.says("Position dans la file");
  await search([tom]);
  await lea.says("Adversaire trouvé !");
  expect(errors).toEqual([]);
});

test("a player who finishes first can do something else, and gets the result and its card later", async () => {
  const { server, join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa", PHONE), await join("Tom")];
  await search([lea, tom]);
  await lea.answer();
  await tom.answer(false);
  await lea.page.clock.fastForward(125_000);
  await lea.press("Afficher le résultat maintenant");
  await lea.says("Résultat provisoire : Tom joue encore.");
  await lea.press("Accueil");
  await lea.press("Commencer à jouer");
  await lea.press("Choisir le style");
  await lea.page.locator("#soloSetupLaunch").click();
  // This answer belongs to the solo game. Léa is therefore in the middle of another game when
  // Tom's clock ends the duel.
  await lea.answer();

  await tom.page.clock.fastForward(125_000);
  await tom.says("Défaite");
  const { playerId } = lea.account;
  // Read afresh at each poll. A profile that is not there yet counts as 0 cards, so the poll goes
  // on instead of failing.
  const cards = () => server.context.rankings.peek(playerId)?._syncedProfile?.cards as { collection: object };
  await expect.poll(() => Object.keys(cards()?.collection ?? {}).length).toBe(1);
  // Léa is told once she has finished her game.
  expect(await lea.page.locator("#onlineToast").count()).toBe(0);
  await lea.page.keyboard.press("Escape");
  await lea.page.locator(".quit-modal-confirm").click();
  await lea.page.locator("#onlineToast", { hasText: "Ton duel contre Tom est terminé" }).getByText("Rejoindre").click();
  await lea.says("Victoire !");
  await lea.says("Nouvelle carte !");
  expect(errors).toEqual([]);
});

test("after a restart of the server both players are told at once that their duel has ended", async () => {
  const { server, join, errors } = await openTogether();
  // One player has streams and the other is refused them, so the end of the duel has to reach both
  // kinds of connection.
  const [lea, tom] = [await join("Léa"), await join("Tom", { withoutStreams: "refused" })];
  await search([lea, tom]);
  await tom.answer();
  await lea.answer();
  await lea.page.clock.fastForward(125_000);
  await lea.says("En attente de l'adversaire");
  const { sharedRooms, sseClients } = server.context;
  // The server process keeps running. Cutting the open streams and emptying the rooms leaves the
  // players as a restart would: connections lost and the duel unknown. No clock is moved
  // afterwards, so the message may not depend on the duel running out.
  for (const streams of sseClients.values()) for (const stream of streams) stream.destroy();
  sharedRooms.clear();
  for (const { says } of [lea, tom]) await says("Le serveur n'a pas pu valider ce duel");
  expect(errors).toEqual([]);
});
