// Two children at home: one opens a private room and tells the other its code.
import { expect, test } from "vitest";
import { openEar } from "./ear.ts";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether } from "./together.ts";

async function play(player: OnlinePlayer, count: number, right = true): Promise<string[]> {
  const asked: string[] = [];
  for (let i = 0; i < count; i++) asked.push(await player.answer(right));
  return asked;
}

test("a private room from its code to the second round, with a reloaded page and a host who leaves", async () => {
  const { join, errors } = await openTogether();
  const lea = await join("Léa");
  const tom = await join("Tom", PHONE);
  for (const { press } of [lea, tom]) {
    await press("Jouer en ligne");
    await press(/^Salon privé/);
  }
  await lea.page.getByLabel("Nom du salon").fill("Club & Co");
  await lea.press("Créer un salon");
  const start = lea.page.getByRole("button", { name: /^Lancer la partie/ });
  await start.waitFor();
  expect(await start.isDisabled()).toBe(true);
  const code = await lea.page.locator(".salon-code strong").innerText();

  // The host's choices stay as they are while others enter.
  await lea.page.getByLabel("Niveau").selectOption("5eme");
  await lea.page.getByLabel("Opération").selectOption("division");
  const level = lea.page.getByLabel("Niveau");
  await level.focus();
  const [leaEar, tomEar] = [await openEar(lea.page), await openEar(tom.page)];
  await tom.page.getByLabel("Code du salon").fill("aaaaaaaa");
  await tom.press("Rejoindre");
  await tomEar.hear(/Salon AAAAAAAA introuvable sur le serveur\./);
  await tom.press(/^Salon privé/);
  await tom.page.getByLabel("Code du salon").fill(` ${code.slice(0, 4)} ${code.slice(4)}`.toLowerCase());
  await tom.page.keyboard.press("Enter");
  await leaEar.hear(/^Tom est là\.$/);
  await lea.says("Joueurs connectés (2)");
  await tom.says("Léa choisit la partie");
  expect(await tom.page.locator(".subtitle").innerText()).toBe("Club & Co");
  expect([await level.inputValue(), await lea.page.getByLabel("Opération").inputValue()]).toEqual(["5eme", "division"]);
  expect(await level.evaluate((field) => field === document.activeElement)).toBe(true);

  await level.selectOption("ce1");
  await lea.page.getByLabel("Opération").selectOption("multiplication");
  await lea.page.getByLabel("Mode").selectOption("calme");
  await start.click();
  // The countdown disappears after five seconds, so a page that learns of the round late shows it for a shorter time.
  await leaEar.hear(/^Club & Co\. Départ dans/);
  await tom.says("CE1 • Multiplication • Calme");
  const first = await play(lea, 3);
  await lea.page.reload();
  const [rest, his] = await Promise.all([play(lea, 7), play(tom, 10, false)]);
  expect([...first, ...rest]).toEqual(his);
  expect(his.join()).not.toMatch(/\d\d/);
  await lea.says("Tu gagnes la manche !");
  await tom.says("Léa gagne la manche !");

  await tom.press("Retour au salon");
  await lea.press("Retour au salon");
  await lea.page.getByLabel("Opération").selectOption("addition");
  await lea.page.getByLabel("Mode").selectOption("calme");
  await start.click();
  expect(await lea.answer()).toBe(await tom.answer());
  await lea.page.close();
  await play(tom, 9);
  await tom.press("Retour au salon");
  await tom.says("Léa a quitté le salon.");
  expect(errors).toEqual([]);
});

test("the host can start the next round while a slower player finishes the last one, whose result still counts", async () => {
  const { join, errors } = await openTogether();
  const [lea, tom] = [await join("Léa"), await join("Tom", PHONE)];
  for (const { press } of [lea, tom]) {
    await press("Jouer en ligne");
    await press(/^Salon privé/);
  }
  await lea.press("Créer un salon");
  const code = await lea.page.locator(".salon-code strong").innerText();
  await tom.page.getByLabel("Code du salon").fill(code);
  await tom.page.keyboard.press("Enter");
  await lea.says("Joueurs connectés (2)");
  await lea.page.getByLabel("Opération").selectOption("addition");
  await lea.page.getByLabel("Mode").selectOption("calme");
  const start = lea.page.getByRole("button", { name: /^Lancer la partie/ });
  await start.click();
  await tom.answer();
  await play(lea, 10);
  await lea.press("Retour au salon");
  await lea.page.getByLabel("Opération").selectOption("addition");
  await lea.page.getByLabel("Mode").selectOption("calme");
  await start.click();
  // A player who finishes during the countdown enters the next round directly.
  await lea.page.locator("#answerInput").waitFor();
  await play(tom, 9);
  await tom.says("La manche suivante a déjà commencé.");
  expect(await tom.page.locator(".ranking-table .is-me").innerText()).toMatch(/100\s%/);
  await tom.press("Jouer la manche en cours");
  expect(await lea.answer()).toBe(await tom.answer());

  // A player who returns to the home from the results has left the private room, also after a reload.
  await play(tom, 9);
  await tom.press("Menu principal");
  await tom.says("Conquête des nombres");
  await play(lea, 9);
  await lea.press("Retour au salon");
  await lea.says("Joueurs connectés (1)");
  await tom.page.reload();
  await tom.says("Jouer en ligne");
  expect(errors).toEqual([]);
});
