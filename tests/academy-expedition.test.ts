// An expedition from the departure to the reward, once with the keyboard only and once with touch only.

import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import type { AcademyRun } from "../app/rules/academy/room/exercise-run.ts";
import { type AcademyRoom, create, normalize } from "../app/rules/academy/room/room-record.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

/**
 * Reads the profile from the browser's storage anew on each call, so the result is what the page
 * has saved at that moment. Before a record is saved the parsed value is null, and taking the
 * profile out of it throws.
 */
const academyOf = async (page: Page) => {
  const { profile } = await page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!));
  return profile as { academyRoom: AcademyRoom; academyRun: AcademyRun | null };
};

test.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", async (_, device, handOn) => {
  const record = RECORDS.fresh();
  const { playerId } = record.profile;
  // Replaces the whole set of upgrades from create, so all four levels must be given here. The
  // other fields of the new room stay as they are.
  const room = { ...create(playerId), upgrades: { desks: 2, board: 1, library: 0, decor: 0 } };
  Object.assign(record.profile, { academyRoom: normalize(room, playerId) });
  const journey = await startJourney({ ...device, record, now: NOW });
  const { page } = journey;
  const hand = handOn(page);
  // With the default empty text the locator filters nothing, and the first match of the selector
  // is scrolled into view. The scrolling comes first, because an element lower on the page may be
  // outside the window when the hand reaches for it.
  const press = async (selector: string, text = "") => {
    await page.locator(`#app ${selector}`, { hasText: text }).first().scrollIntoViewIfNeeded();
    await hand.press(selector, text);
  };
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^L’Académie des Savoirs/ }).click();
  await press(".academy-more summary");
  await press("[data-academy-dock=expeditions]");
  await press("[data-academy-map-route=ruins]");
  await press("[data-academy-expedition-team=leonie]");
  await press("[data-academy-target=bramble]", "Envoyer cette équipe");
  // The expedition takes 3 min 12 s, and some seconds have passed.
  await page.locator("[data-academy-map-countdown]", { hasText: /^Arrivée dans [23] min/ }).waitFor();

  // 195 seconds are 3 min 15 s, a little more than the journey of 3 min 12 s, so the arrival is
  // due without any real waiting.
  await page.clock.fastForward(195_000);
  // The selector matches the arrival button only once it is enabled.
  await press("[data-academy-map-arrival]:enabled");
  for (let i = 0; i < 3; i++) {
    // The run is read again in each round, because the index of the current question moves on
    // after every answer.
    const { index, questions } = (await academyOf(page)).academyRun!;
    // The answer is typed with a decimal comma as in French: 2.5 becomes "2,5". Whole numbers stay
    // unchanged.
    await hand.type("#academyAnswer", String(questions[index]!.answer).replace(".", ","));
    await hand.press(".answer-row .validate-btn, .numpad-ok");
    // The next button must have the focus before it is pressed, which shows that the page has
    // dealt with the answer.
    await page.locator(".exercise-next:focus").waitFor();
    await hand.press(".exercise-next");
  }
  await page.getByText("Rowan, Léonie : retour dans votre salle.").waitFor();
  // Read only after the return message is visible. The amounts expected below fit a start with 10
  // knowledge, 8 wood and no crystal: 10 + 6 = 16, 8 + 10 = 18 and 1 + 2 + 1 = 4.
  const { academyRoom } = await academyOf(page);
  expect(academyRoom.journey).toMatchObject({ expedition: null, expeditionsCompleted: 1 });
  // The guardian gives 10 wood and 1 crystal, the route 2 crystals and the alchemist 1; the expedition also gives 6
  // knowledge.
  expect(academyRoom.resources).toEqual({ knowledge: 16, wood: 18, crystal: 4 });
  expect(journey.errors).toEqual([]);
  await journey.close();
});
