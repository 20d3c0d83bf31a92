// Sudoku and fusion in the built page, with the keyboard only and with touch only: every button can be reached and seen.

import type { Page } from "playwright-core";
import { describe, expect, test } from "vitest";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";
import { solveSudoku } from "../app/rules/puzzles/sudoku-solver.ts";
import { keys, PHONE, thumb } from "./hands.ts";
import { type JourneyOptions, startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

describe.each<[string, JourneyOptions, (page: Page) => Hand]>([
  ["by keyboard alone", {}, keys],
  ["by touch alone on a phone", PHONE, thumb],
])("%s", (_, device, handOn) => {
  const usesKeys = handOn === keys;

  async function open(game: string, start: string) {
    const journey = await startJourney({ ...device, record: RECORDS.week(), now: NOW });
    const { page } = journey;
    await page.getByRole("button", { name: "S’entraîner" }).click();
    await page.getByRole("button", { name: new RegExp(`^${game}`) }).click();
    // The players with touch type the results.
    if (!usesKeys && game !== "Sudoku") await page.getByLabel("Façon de jouer").selectOption("entrainement");
    // The button below the choices; another one with the same name is above them.
    await page.getByRole("button", { name: start }).last().click();
    return { ...journey, hand: handOn(page) };
  }

  test("a sudoku", async () => {
    const { page, hand, errors, close } = await open("Sudoku", "Nouvelle grille");
    const givens = (await hand.read(".sudoku-cell")).map(Number);
    const { solution } = solveSudoku(givens, 6);
    const empty = givens.flatMap((value, cell) => (value ? [] : [cell]));
    let selected = empty[0]!;
    const walkTo = async (cell: number) => {
      for (; selected < cell - (cell % 6); selected += 6) await page.keyboard.press("ArrowDown");
      for (; selected < cell; selected++) await page.keyboard.press("ArrowRight");
      for (; selected > cell; selected--) await page.keyboard.press("ArrowLeft");
    };
    for (const cell of empty) {
      const value = String(solution![cell]);
      if (usesKeys) {
        await walkTo(cell);
        await page.keyboard.press(value);
      } else {
        await hand.press(`.sudoku-cell:nth-child(${cell + 1})`);
        await hand.press(`.sudoku-key:nth-child(${value})`);
      }
    }
    const result = `${empty.length} cases complétées · ${empty.length} sans erreur ni indice révélé.`;
    await page.locator("#app").getByText(result).waitFor();
    expect(errors).toEqual([]);
    await close();
  });

  test("a fusion expedition", async () => {
    const { page, hand, errors, close } = await open("Fusion", "Commencer l’expédition");
    while (!(await page.locator(".tfx-play-results").count())) {
      if (await page.locator(".fusion-gift").count()) await hand.press(".fusion-gift");
      else await followHint(page, hand, usesKeys);
    }
    await page.getByRole("heading", { name: "Expédition réussie !" }).waitFor();
    expect(errors).toEqual([]);
    await close();
  });
});

const SIGNS: Readonly<Record<string, (a: number, b: number) => number>> = {
  "+": (a, b) => a + b,
  "−": (a, b) => a - b,
  "×": (a, b) => a * b,
  "÷": (a, b) => a / b,
};

async function followHint(page: Page, hand: Hand, confirms: boolean): Promise<void> {
  await hand.press(".fusion-hint");
  const [status] = await hand.read(".fusion-status");
  const [, left, sign, right] = /(\d+) ([+−×÷]) (\d+)/.exec(status!)!;
  const hinted = await page
    .locator(".fusion-tile")
    .evaluateAll((tiles) =>
      tiles.flatMap((tile, i) => (tile.matches(".is-hinted") ? [[tile.textContent, i + 1]] : [])),
    );
  const first = hinted.find(([value]) => value === left)!;
  for (const [, place] of [first, ...hinted.filter((tile) => tile !== first)])
    await hand.press(`.fusion-tile:nth-child(${place})`);
  await hand.press(".fusion-operations button", sign);
  if (confirms) return hand.press(".fusion-answer .validate-btn");
  await hand.type(".answer-input", String(SIGNS[sign!]!(Number(left), Number(right))));
  await hand.press(".numpad-ok");
}
