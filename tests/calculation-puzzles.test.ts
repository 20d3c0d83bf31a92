// Cross numbers and the tower in the built page, with the keyboard only and with touch only: every button can be reached and
// seen.

import type { Page } from "playwright-core";
import { describe, expect, test } from "vitest";
import { calculated } from "../app/modes/exercises/pupil.fixture.ts";
import { type Drawn, nextNumber } from "../app/modes/puzzles/crossmath/crossmath-player.fixture.ts";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

// Each game is played twice with the same record and clock. Only the device and the way of
// pressing differ, and `handOn` also tells the tests which of the two is running.
describe.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", (_, device, handOn) => {
  async function open(game: string) {
    const journey = await startJourney({ ...device, record: RECORDS.week(), now: NOW });
    const { page } = journey;
    await page.getByRole("button", { name: "S’entraîner" }).click();
    await page.getByRole("button", { name: new RegExp(`^${game}`) }).click();
    // Counts without waiting, so the loops can ask before each turn whether the game is over.
    const isOver = async () => (await page.locator(".tfx-play-results").count()) > 0;
    return { ...journey, hand: handOn(page), isOver };
  }

  test("an expert grid of cross numbers", async () => {
    const { page, hand, isOver, errors, close } = await open("Chiffres croisés");
    await page.getByRole("button", { name: "Expert" }).click();
    await page.locator(".cm-cell").first().waitFor();
    // Gives the place in the grid and the visible text of each element, in page order.
    const drawn = (selector: string): Promise<Drawn[]> =>
      page
        .locator(selector)
        .evaluateAll((all) => all.map((one) => [(one as HTMLElement).style.gridArea, one.textContent!.trim()]));
    while (!(await isOver())) {
      // Read again in each turn, because every number placed changes what can be worked out next.
      const cells = await drawn(".cm-cell");
      const { cell, value } = nextNumber(await drawn(".cm-band"), cells);
      // Digits that are typed slowly count as separate numbers, so they are sent without waiting for each one.
      if (handOn === keys) await Promise.all([...`${value}`].map((digit) => page.keyboard.press(digit)));
      else await hand.press(`.cm-number:enabled[aria-label^="Nombre ${value},"]`);
      // The number is chosen first, then its cell. `cell` is an index into the list read above.
      // The browser reports a place as "2 / 3", but the attribute is compared as text and has
      // "2/3", so the spaces are removed.
      await hand.press(`.cm-cell[style="grid-area:${cells[cell]![0].replaceAll(" ", "")}"]`);
    }
    await page.locator("#app").getByText("avec 0 erreur").waitFor();
    expect(errors).toEqual([]);
    await close();
  });

  test("the first tower, with a mistake", async () => {
    const { page, hand, isOver, errors, close } = await open("Tour de calcul");
    for (const choice of ["CM1", "Initiation"]) await page.locator(".card", { hasText: choice }).click();
    await page.locator(".question-text").waitFor();
    for (let question = 1; !(await isOver()); question++) {
      const [sum] = await hand.read(".question-text");
      // Only the part before the equals sign is calculated: "12 + 5 =" gives 17. The third
      // question gets one more, here 18, which is the planned mistake.
      await hand.type("", `${calculated(sum!.split("=")[0]!) + (question === 3 ? 1 : 0)}`);
      // The keyboard confirms in the answer field, while touch needs the OK key of the number pad.
      if (handOn === keys) await hand.press(".answer-input");
      else await hand.press(".numpad-ok");
      // After a mistake the tower goes on only when this button is pressed.
      if (question === 3) await hand.press("button", "Continuer la tour");
      // Waits until the subtitle no longer shows this question, or the loop would read the old sum
      // and answer it twice. The slash keeps "Q1/" from matching "Q10/".
      await page.locator(`.subtitle:not(:has-text("Q${question}/"))`).waitFor();
    }
    await page.getByRole("heading", { name: "La tour est terminée !" }).waitFor();
    expect(errors).toEqual([]);
    await close();
  });
});
