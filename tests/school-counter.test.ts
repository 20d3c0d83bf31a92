// Two friends make and sell things at the school's counter, and buy a reward with the tokens.
import { expect, test } from "vitest";
import { AcademyRules } from "../app/rules/academy/room/academy-rules.ts";
import { PHONE } from "./hands.ts";
import { type OnlinePlayer, openTogether } from "./together.ts";

/** Opens the academy with three compasses made. */
async function enterSchool({ page, press }: OnlinePlayer): Promise<void> {
  const playerId = await page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).profile.playerId);
  let room = AcademyRules.create(playerId);
  room.resources = { knowledge: 90, wood: 90, crystal: 90 };
  for (const receiptId of ["one", "two", "three"])
    room = AcademyRules.apply(room, { type: "craft", target: "compass" }, { receiptId }).state;
  await page.evaluate((academyRoom) => {
    const data = JSON.parse(localStorage.getItem("tallyfox_data")!);
    data.profile.academyRoom = academyRoom;
    localStorage.setItem("tallyfox_data", JSON.stringify(data));
  }, room as object);
  await page.reload();
  await press("S’entraîner");
  await press(/^L’Académie des Savoirs/);
  await page.locator("[data-academy-dock=school]").click();
  await page.getByRole("heading", { name: "Votre guilde devient une école" }).waitFor();
}

test("friends complete an order, sell it, and buy a reward with their tokens", async () => {
  const { join, errors } = await openTogether();
  const lea = await join("Léa");
  const tom = await join("Tom", PHONE);
  await enterSchool(lea);
  await lea.page.getByLabel("Nom de l’école").fill("Les Chouettes");
  await lea.page.keyboard.press("Enter");
  await lea.page.getByLabel("Quantité à déposer : Boussole des nombres").selectOption("3");
  await lea.press("Déposer Boussole des nombres");
  await lea.says("Commande prête");
  expect(await lea.page.getByText("Dans votre salle : 0").count()).toBe(4);

  const code = await lea.page.locator(".school-invite strong").textContent();
  await enterSchool(tom);
  await tom.page.getByLabel("Code d’invitation").fill(code!);
  await tom.press("Rejoindre");
  // The page ignores a press shortly after a new screen, as part of the previous press.
  await tom.page.clock.runFor(400);
  await tom.page.getByRole("button", { name: "Vendre la commande" }).tap();
  await tom.says("La bibliothèque des reflets");

  // The tokens belong to the player who made the things.
  await lea.press("Actualiser");
  await lea.page.getByText("La boutique des découvertes").click();
  await lea.press("Obtenir · 12 jetons Lampe des constellations");
  await lea.press("Voir dans ma salle");
  await lea.page.reload();
  await lea.press("S’entraîner");
  await lea.press(/^L’Académie des Savoirs/);
  await lea.page.getByText("Aménager ma salle", { exact: true }).click();
  await lea.page.getByText("La boutique des découvertes").click();
  await lea.page.getByRole("button", { name: "Retirer Lampe des constellations" }).waitFor();
  expect(errors).toEqual([]);
});
