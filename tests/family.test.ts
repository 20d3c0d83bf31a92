import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { startServer } from "../app/server/testing.ts";
import { onlineDevices } from "./online-devices.ts";
import { RECORDS } from "./records.ts";

const press = (page: Page, name: string | RegExp) => page.getByRole("button", { name }).first().click();
const says = (page: Page, text: string | RegExp) => page.getByText(text).first().waitFor();

/** Somebody of this name, with an account of his own. */
function person(kind: "week" | "parent", name: string) {
  const record = RECORDS[kind](new Date());
  const letters = name.toLowerCase().padEnd(12, "0");
  return {
    ...record,
    profile: {
      ...record.profile,
      ...{ studentName: name, playerId: `player_${letters}`, accountToken: letters.repeat(4) },
      recoveryCode: `${name.toUpperCase()}2345678`.slice(0, 8),
    },
  };
}

/** Answers until the results are there, and takes the chest that may come with them. */
async function play(page: Page): Promise<void> {
  for (let i = 0; i < 20; i++) {
    await page.locator("#answerInput").fill("7");
    await page.keyboard.press("Enter");
    await page.locator(".verdict").waitFor();
    await page.keyboard.press("Enter");
  }
  await page.getByRole("heading", { name: "Résultats", exact: true }).waitFor();
  const chest = page.getByRole("button", { name: "Récupérer" });
  await page.waitForTimeout(1500);
  if (await chest.isVisible()) await chest.click();
}

test("a parent gives three games, the child plays them, and the parent sees it", async () => {
  const server = await startServer({ programDir: "dist" });
  const open = await onlineDevices(server.url);
  const lea = person("week", "Lea");
  const child = await open(lea);
  await child.locator('[data-sync-state="synced"]').waitFor({ state: "attached" });
  const parent = await open(person("parent", "Claire"));

  await press(parent, "Gérer ma famille");
  await parent.getByLabel("Nom de la famille").fill("Les Renards");
  await press(parent, "Créer la famille");
  await says(parent, "Famille créée !");

  const { playerId, accountToken } = lea.profile;
  const grant = await server.post("/api/account/pairing-code", { playerId, accountToken, scope: "family" });
  await parent.getByLabel("Code de rattachement de l’enfant").fill(String(grant.body["pairingCode"]).toLowerCase());
  await parent.keyboard.press("Enter");
  await says(parent, "Ajouter un enfant (1/6)");
  await press(parent, "Donner un devoir à Lea");
  await press(parent, "Envoyer le devoir");
  await says(parent, "1 devoir en cours");

  await press(child, "Jouer");
  await says(child, "Devoir à faire");
  await press(child, "Voir mes devoirs");
  await child.locator(".homework-card", { hasText: "Addition • CE1" }).click();
  await play(child);
  await child.screenshot({ path: "shots/family-result.png" });
  await press(child, "Rejouer");
  await play(child);
  await press(child, "Rejouer");
  await play(child);
  await child.screenshot({ path: "shots/family-result3.png" });
  await press(child, "Menu principal");
  await says(child, "1 coffre bonus débloqué");
  expect(await child.getByText("Devoir à faire").count()).toBe(0);

  await press(parent, "Famille");
  await press(parent, "Gérer ma famille");
  await says(parent, "1 devoir terminé");
});
