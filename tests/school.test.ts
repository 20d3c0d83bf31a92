// A school of two: one founds it at the computer, the other joins by its code on a phone, and in the end nobody is left.
import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether } from "./together.ts";

async function enterSchool({ page, press }: OnlinePlayer): Promise<void> {
  await press("S’entraîner");
  await press(/^L’Académie des Savoirs/);
  await page.locator("[data-academy-dock=school]").click();
  await page.getByRole("heading", { name: "Votre guilde devient une école" }).waitFor();
}

/** Opens a panel unless it is open. */
async function unfold(page: Page, key: string): Promise<void> {
  const panel = page.locator(`[data-academy-panel=${key}]`);
  if ((await panel.getAttribute("open")) === null) await panel.locator("summary").first().click();
}

test("friends found a school, visit each other, hand it over and leave", async () => {
  const { join, errors } = await openTogether();
  const lea = await join("Léa");
  const tom = await join("Tom", PHONE);
  await enterSchool(lea);
  await lea.page.getByLabel("Votre pseudo dans l’école").fill("Comète");
  await lea.page.getByLabel("Nom de l’école").fill("Les Chouettes");
  await lea.page.keyboard.press("Enter");
  await lea.page.getByRole("heading", { name: "Les Chouettes" }).waitFor();
  await unfold(lea.page, "guild");
  const code = await lea.page.locator(".school-invite strong").innerText();

  await enterSchool(tom);
  await tom.page.getByLabel("Votre pseudo dans l’école").fill("Pixel");
  await tom.page.getByLabel("Code d’invitation").fill(code.toLowerCase());
  await tom.press("Rejoindre");
  await tom.page.locator("[data-place=north]", { hasText: "Comète" }).tap();
  await tom.page.getByRole("heading", { name: "La salle de Comète" }).waitFor();
  await tom.press("Retour à mon école");

  await lea.press("Actualiser");
  await lea.page.getByRole("button", { name: /^La salle de Pixel/ }).waitFor();
  expect(await lea.page.getByRole("button", { name: "Quitter l’école" }).isEnabled()).toBe(false);
  await unfold(lea.page, "guildHub");
  await lea.press("Transmettre la maîtrise");
  await lea.press("Transférer la direction");
  await lea.press("Quitter l’école");
  await lea.press("Quitter la guilde");
  await lea.says("Vous avez quitté l’école. Votre salle est conservée.");

  await tom.press("Actualiser");
  await tom.page.getByText("1 classe", { exact: true }).waitFor();
  await unfold(tom.page, "guild");
  await tom.press("Quitter l’école");
  await tom.press("Fermer la guilde");
  await tom.page.getByRole("heading", { name: "Votre guilde devient une école" }).waitFor();
  expect(errors).toEqual([]);
});
