// The short games in the built page, with the keyboard only and with touch only: every button can be reached and seen.

import type { Page } from "playwright-core";
import { describe, expect, test } from "vitest";
import { findPairs, type Hand, reachTarget, solveCase } from "../app/modes/short-games/players.fixture.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

// Three devices times three games give nine tests. Each device supplies a function that turns the
// page into a `Hand`, so the same players can solve a game by keys or by touch.
describe.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on an old iPhone", { ...PHONE, viewport: { width: 375, height: 553 } }, thumb],
  ["by touch alone on a phone on its side", { ...PHONE, viewport: { width: 667, height: 331 } }, thumb],
])("%s", (_, device, handOn) => {
  // Two games have five rounds and go through `fiveTimes`, while the pairs are found in a single
  // call.
  test.each([
    ["Nombre cible", "5 / 5 cibles atteintes", (hand: Hand) => fiveTimes(hand, reachTarget)],
    ["Mémo calculs", "4 paires retrouvées", findPairs],
    ["Détective du calcul", "5 / 5 enquêtes résolues", (hand: Hand) => fiveTimes(hand, solveCase)],
  ])("%s, from the home to the result", async (title, result, play) => {
    const { page, errors, close } = await startJourney({ ...device, record: RECORDS.week(), now: NOW });
    const hand = handOn(page);
    await page.getByRole("button", { name: "S’entraîner" }).click();
    // Only the start of the name is compared, because the button may contain more text than the
    // title.
    await page.getByRole("button", { name: new RegExp(`^${title}`) }).click();
    await page.getByRole("button", { name: "Commencer" }).click();
    await play(hand);
    await page.getByRole("heading", { name: result }).waitFor();
    expect(errors).toEqual([]);
    await close();
  });
});

async function fiveTimes(hand: Hand, solve: (hand: Hand) => Promise<void>): Promise<void> {
  for (let i = 0; i < 5; i++) {
    await solve(hand);
    // Pressed after the fifth round too, which leads to the result heading that the test awaits.
    await hand.press(".short-next");
  }
}
