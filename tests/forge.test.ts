// From the home to the first hammer, with the keyboard only and with touch only. The page is closed in the middle of the
// series.

import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { SavedProfile } from "../app/core/record/saved-data-types.ts";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import type { ForgeEconomy } from "../app/rules/forge/economy.ts";
import type { ForgeRun } from "../app/rules/forge/run.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

const profileOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).profile as SavedProfile);

/**
 * Takes the answer from the saved run, not from the screen. `index` selects the question, so the
 * page must have stored its move to the next question before this is called. The button that leads
 * on is left to the caller.
 */
async function solve(page: Page, hand: Hand): Promise<void> {
  const { index, questions } = (await profileOf(page)).forgeRun as ForgeRun;
  // 2.5 is entered as "2,5". With `thumb` each character is a key of its own on the numpad, the
  // comma too.
  await hand.type("#forgeAnswer", String(questions[index]!.answer).replace(".", ","));
  await hand.press(".answer-row .validate-btn, .numpad-ok");
  // Waits for the focus and not only for the button, because a player with the keyboard goes on
  // from there.
  await page.locator(".exercise-next:focus").waitFor();
}

test.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", async (_, device, handOn) => {
  const journey = await startJourney({ ...device, record: RECORDS.fresh(), now: NOW });
  let { page } = journey;
  let hand = handOn(page);
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^La Forge aux nombres/ }).click();
  await page.getByRole("button", { name: "Poursuivre cet objectif" }).click();
  // Two of the three exercises are solved before the page closes, hence "2/3" after it opens
  // again.
  for (let i = 0; i < 2; i++) {
    await solve(page, hand);
    await hand.press(".exercise-next");
  }

  page = await journey.reopen();
  // A hand is bound to the page that it was made for, and the earlier page is closed now.
  hand = handOn(page);
  await page.getByRole("button", { name: "La Forge aux nombres" }).click();
  await page.getByText("2/3 exercices validés.").waitFor();
  await hand.press("button", "Reprendre mon défi");
  await solve(page, hand);
  await hand.press(".exercise-next", "Terminer la commande");
  await page.getByRole("heading", { name: "Marteau d’apprenti rejoint votre inventaire." }).waitFor();
  await hand.press("button", "Équiper cette création");
  // The same button turns disabled once the press has taken effect.
  await page.getByRole("button", { name: "Équiper cette création", disabled: true }).waitFor();
  await hand.press("button", "Retour à l’atelier");
  await page.getByRole("heading", { name: "Votre équipement" }).waitFor();

  const { forge, forgeRun } = await profileOf(page);
  expect(forgeRun).toBeNull();
  // The three correct answers are two from before the page was closed and one from after it, so a
  // lost answer would show here. Fields that are not listed are ignored.
  expect(forge as ForgeEconomy).toMatchObject({
    resources: { coins: 17, copper: 8 },
    equipment: { tool: "apprentice_hammer" },
    totals: { forged: 1, mathCorrect: 3, perfect: 1 },
  });
  expect(journey.errors).toEqual([]);
  await journey.close();
});
