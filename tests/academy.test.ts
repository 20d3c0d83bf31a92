// From the home screen to the first desks, with the keyboard only and with touch only. The page is closed during a
// series.

import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type { SavedProfile } from "../app/core/record/saved-data-types.ts";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import type { AcademyRun } from "../app/rules/academy/room/exercise-run.ts";
import { type AcademyRoom, create } from "../app/rules/academy/room/room-record.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

/**
 * Returns the profile as last saved in the browser's storage, not the state in the page's memory.
 * Callers therefore wait for a visible result first.
 */
const profileOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem("tallyfox_data")!).profile as SavedProfile);

/**
 * Solves the given number of exercises of the series that is open, taking each right answer from
 * the saved run. It expects a question on the screen and ends with a press on the next button, so
 * after the last exercise the page shows whatever follows the series.
 */
async function solve(page: Page, hand: Hand, exercises: number): Promise<void> {
  for (let i = 0; i < exercises; i++) {
    const { index, questions } = (await profileOf(page)).academyRun as AcademyRun;
    // The index is that of the question on the screen. A decimal answer is typed with a comma,
    // such as "0,5" for 0.5.
    await hand.type("#academyAnswer", String(questions[index]!.answer).replace(".", ","));
    await hand.press(".answer-row .validate-btn, .numpad-ok");
    await page.locator(".exercise-next:focus").waitFor();
    await hand.press(".exercise-next");
  }
}

test.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", async (_, device, handOn) => {
  const journey = await startJourney({ ...device, record: RECORDS.fresh(), now: NOW });
  // Both variables change later: reopening gives a new page, and a hand works only on the page it
  // was made for.
  let { page } = journey;
  let hand = handOn(page);
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^L’Académie des Savoirs/ }).click();
  await hand.press("[data-academy-anchor=lina]");
  await hand.press("button", "Fabriquer");
  // Only two of the three exercises are solved, so that the page closes in the middle of the
  // series.
  await solve(page, hand, 2);

  page = await journey.reopen();
  hand = handOn(page);
  await page.getByRole("button", { name: "L’Académie des Savoirs · Bêta" }).click();
  // The count shows that both answers outlived the closing of the page. One exercise is left,
  // which is why the next call solves just one.
  await page.getByText("2/3 exercices validés.").waitFor();
  await hand.press("button", "Reprendre");
  await solve(page, hand, 1);
  await page.getByRole("heading", { name: "Votre boussole est prête" }).waitFor();
  await hand.press("button", "Livrer à Lina");
  await page.getByRole("heading", { name: "La serre est retrouvée !" }).waitFor();
  // These amounts are the basis for the final check: installing the desks takes knowledge from 13
  // to 7 and wood from 8 to 4.
  expect((await profileOf(page)).academyRoom).toMatchObject({ resources: { knowledge: 13, wood: 8, crystal: 0 } });
  await hand.press("button", "Installer les pupitres");
  await solve(page, hand, 3);
  await page.getByRole("heading", { name: "Les pupitres sont installés" }).waitFor();
  await hand.press("button", "Retour à ma salle");
  // It is enough that the 3D element is in the document. Waiting for it to be visible would ask
  // for more than this test needs.
  await page.locator("[data-academy-3d]").waitFor({ state: "attached" });

  const { academyRoom, academyRun } = await profileOf(page);
  // A finished series must be removed from the profile, or the page would offer to resume it.
  expect(academyRun).toBeNull();
  // The six right answers are the 2 + 1 of the first series and the 3 for the desks. Both series
  // were free of mistakes, even the interrupted one, hence two perfect ones.
  expect(academyRoom as AcademyRoom).toMatchObject({
    upgrades: { desks: 1 },
    resources: { knowledge: 7, wood: 4 },
    totals: { upgraded: 1, mathCorrect: 6, perfect: 2 },
  });
  expect(journey.errors).toEqual([]);
  await journey.close();
});

test.each([
  [360, 640],
  [390, 664],
])("on a phone of %i × %i the whole room is visible below the next step", async (width, height) => {
  const record = RECORDS.fresh();
  const room = create(record.profile.playerId);
  // Object.assign replaces nested objects as a whole. The upgrades are therefore spread from the
  // new room first, and only the desks are changed.
  Object.assign(room, { resources: { knowledge: 90, wood: 1, crystal: 9 }, upgrades: { ...room.upgrades, desks: 2 } });
  // Two levels of desks mean two upgrades made, so the total is kept in step with them.
  room.totals.upgraded = 2;
  Object.assign(record.profile, { academyRoom: room });
  // The viewport stands after the phone's options and so replaces the size that they may contain.
  const { page, close } = await startJourney({ ...PHONE, viewport: { width, height }, record, now: NOW });
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^L’Académie des Savoirs/ }).click();
  await page.getByRole("button", { name: "Choisir une mission" }).waitFor();
  const edge = async (selector: string) => (await page.locator(selector).boundingBox())!;
  // Gives the number of pixels by which the bottom of the room reaches below the top of the rail.
  // A room from 200 with a height of 350 ends at 550; with the rail at 560 the result is -10, and
  // nothing is covered.
  const hidden = async () => {
    const { y, height: deep } = await edge(".academy-viewport");
    return y + deep - (await edge(".tfx-rail")).y;
  };
  // The measurement is repeated until it fits or time runs out, because the layout may still be
  // changing when the button appears.
  await expect.poll(hidden).toBeLessThanOrEqual(0);
  await close();
});
