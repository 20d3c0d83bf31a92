// A calculation method from the catalogue, its explanation step by step, and a whole series, with the keyboard only and with
// touch only.

import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { GameRecord } from "../app/core/record/saved-data-types.ts";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

test.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", async (_, device, handOn) => {
  // The record is fresh, so that the game played here is the only one in the history that is
  // compared at the end.
  const journey = await startJourney({ ...device, record: RECORDS.fresh(), now: NOW });
  const { page } = journey;
  const hand = handOn(page);
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^Méthode Trachtenberg/ }).click();
  await hand.press(".multiply-lessons button", "× 9");
  // `thumb` does not scroll and fails on a button outside the screen, so the test brings this part
  // into view itself.
  await page.locator(".multiply-ways").scrollIntoViewIfNeeded();
  await hand.press("button", "Étape suivante");
  await hand.press("button", "Étape suivante");
  await page.getByText("23 × 9 = 207").waitFor();
  // If the focus were lost, `activeElement` would be the body, and its text would be that of the
  // whole page.
  expect(await page.evaluate(() => document.activeElement!.textContent)).toBe("1. Je repère");

  await hand.press("button", "M’entraîner avec cette règle");
  await hand.press("button", "Commencer les 5 calculs");
  const field = page.locator("#trachtenbergAnswer");
  for (let i = 0; i < 5; i++) {
    // Without the `g` flag only the first number is matched: "23 × 9" gives "23", and the answer
    // typed below is 207.
    const [number] = (await page.locator(".question-text").innerText()).match(/\d+/)!;
    // `keys` ignores the selector when it types, so the characters reach the field only if it has
    // the focus.
    await expect.poll(() => field.evaluate((input) => input === document.activeElement)).toBe(true);
    if (i === 0) {
      // Wrong for every two-digit number, since the smallest product is 9 × 10 = 90.
      await hand.type("#trachtenbergAnswer", "1");
      await hand.press(".answer-row .validate-btn, .numpad-ok");
      await page.locator("#app").getByText("Pas encore.").waitFor();
    }
    // After the wrong try this works only if the page has emptied or selected the field. Otherwise
    // 207 would be added to the 1.
    await hand.type("#trachtenbergAnswer", String(9 * Number(number)));
    await hand.press(".answer-row .validate-btn, .numpad-ok");
    await page.locator(".multiply-next:focus").waitFor();
    await hand.press(".multiply-next");
  }
  await page.getByRole("heading", { name: "Les cinq calculs sont validés" }).waitFor();

  const games = await page.evaluate(
    () => JSON.parse(localStorage.getItem("tallyfox_data")!).historique as GameRecord[],
  );
  // All five calculations were completed, but the first needed a second try, so four count as
  // correct. The list must also contain exactly one game.
  expect(games).toMatchObject([
    {
      ...{ operation: "trachtenberg", total: 5, correctes: 4, score: 70, completed: true },
      metadata: { lessonId: "times9", multiplier: 9, digits: 2, assisted: false, firstTry: false },
    },
  ]);
  expect(journey.errors).toEqual([]);
  await journey.close();
});
