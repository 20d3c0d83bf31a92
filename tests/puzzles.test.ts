// Sudoku, fusion, cross numbers and the tower from the catalogue to the results: with a keyboard alone on a computer, with a finger on a phone.
import type { Locator, Page } from "playwright-core";
import { afterEach, expect, test } from "vitest";
import { calculated } from "../app/modes/exercises/pupil.fixture.ts";
import { type Drawn, nextNumber } from "../app/modes/puzzles/crossmath-player.fixture.ts";
import { solveSudoku } from "../app/rules/puzzles/sudoku-solver.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

const PHONE = {
  userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36",
  ...{ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true },
};

/** Walks there with the tab key, as far as it may be. */
async function pressKey({ keyboard }: Page, target: Locator): Promise<void> {
  const isThere = () => target.evaluateAll((found) => found.includes(document.activeElement as HTMLElement));
  for (let steps = 0; !(await isThere()); steps++) {
    if (steps > 90) throw new Error(`No way with the keyboard to ${target}`);
    await keyboard.press("Tab");
  }
  await keyboard.press("Enter");
}

interface Hand {
  page: Page;
  press: (target: Locator) => Promise<void>;
  button: (name: string) => Promise<void>;
}

async function openCatalogue(device: string): Promise<Hand> {
  const byTouch = device === "finger";
  journey = await startJourney({ record: RECORDS.week(new Date()), ...(byTouch && PHONE) });
  const { page } = journey;
  const press = (target: Locator) => (byTouch ? target.first().tap() : pressKey(page, target));
  const button = (name: string) => press(page.getByRole("button", { name }));
  await button("S’entraîner");
  return { page, press, button };
}

/** Whoever plays never has to scroll. */
const expectStill = async (page: Page) => expect(await page.evaluate(() => scrollY)).toBe(0);

test.each(["keyboard", "finger"])("a sudoku, by %s alone", async (device) => {
  const { page, press, button } = await openCatalogue(device);
  await button("Sudoku");
  await button("Nouvelle grille");
  const cells = page.locator(".sudoku-cell");
  const givens = (await cells.allInnerTexts()).map(Number);
  const { solution } = solveSudoku(givens, 6);
  const open = givens.flatMap((value, cell) => (value ? [] : [cell]));
  let selected = open[0]!;
  for (const cell of open) {
    if (device === "finger") {
      await press(cells.nth(cell));
      await press(page.locator(".sudoku-key").nth(solution![cell]! - 1));
    } else {
      for (; selected < cell - (cell % 6); selected += 6) await page.keyboard.press("ArrowDown");
      for (; selected < cell; selected++) await page.keyboard.press("ArrowRight");
      for (; selected > cell; selected--) await page.keyboard.press("ArrowLeft");
      await page.keyboard.press(String(solution![cell]));
    }
    await expectStill(page);
  }
  await page.getByText(`${open.length} cases complétées · ${open.length} sans erreur ni indice révélé.`).waitFor();
  expect(journey.errors).toEqual([]);
});

test.each(["keyboard", "finger"])("a fusion expedition, by %s alone", async (device) => {
  const { page, press, button } = await openCatalogue(device);
  await button("Fusion Glimmerkins");
  await button("Commencer l’expédition");
  const tiles = page.locator(".fusion-tile");
  while (!(await page.locator(".tfx-play-results").count())) {
    await expectStill(page);
    if (await page.locator(".fusion-gift").count()) {
      await press(page.locator(".fusion-gift").first());
      continue;
    }
    await button("Une piste pour la cible");
    const [, left, sign, right] = /(\d+) ([+−×÷]) (\d+)/.exec(await page.locator(".fusion-status").innerText())!;
    const hinted = await tiles.evaluateAll((all) =>
      all.flatMap((tile, place) =>
        tile.matches(".is-hinted") ? [{ place, value: tile.querySelector("b")!.innerText }] : [],
      ),
    );
    const first = hinted.find(({ value }) => value === left)!;
    const second = hinted.find((tile) => tile !== first && tile.value === right)!;
    await press(tiles.nth(first.place));
    await press(tiles.nth(second.place));
    await press(page.locator(".fusion-operations button", { hasText: sign! }));
    await button("Confirmer la fusion");
  }
  await page.getByRole("heading", { name: "Expédition réussie !" }).waitFor();
  expect(journey.errors).toEqual([]);
});

test.each(["keyboard", "finger"])("cross numbers, by %s alone", async (device) => {
  const { page, press, button } = await openCatalogue(device);
  await button("Chiffres croisés");
  await button("Expert");
  const [cells, bands] = [page.locator(".cm-cell"), page.locator(".cm-band")];
  const read = (drawn: Locator): Promise<Drawn[]> =>
    drawn.evaluateAll((all) =>
      all.map((one) => [(one as HTMLElement).style.gridArea, one.textContent!.trim()] as const),
    );
  while (!(await page.locator(".tfx-play-results").count())) {
    const { cell, value } = nextNumber(await read(bands), await read(cells));
    if (device === "finger") {
      await press(page.locator(".cm-number:enabled").getByText(`${value}`, { exact: true }));
      await press(cells.nth(cell));
    } else {
      await page.keyboard.type(`${value}`);
      await pressKey(page, cells.nth(cell));
    }
    await expectStill(page);
  }
  await page.getByText("avec 0 erreur(s)").waitFor();
  expect(journey.errors).toEqual([]);
});

test.each(["keyboard", "finger"])("a tower, by %s alone", async (device) => {
  const { page, press, button } = await openCatalogue(device);
  await button("Tour de calcul");
  await press(page.locator(".card", { hasText: "CM1" }));
  await button("Initiation");
  for (let question = 1; !(await page.locator(".tfx-play-results").count()); question++) {
    const sum = await page.locator(".question-text").innerText();
    // The third answer is wrong.
    const digits = `${calculated(sum.split("=")[0]!) + (question === 3 ? 1 : 0)}`;
    if (device === "keyboard") await page.keyboard.type(digits);
    else for (const digit of digits) await press(page.locator(".numpad-btn").getByText(digit, { exact: true }));
    if (device === "keyboard") await page.keyboard.press("Enter");
    else await press(page.locator(".numpad-ok"));
    await expectStill(page);
    if (question === 3) await button("Continuer la tour");
    await page.locator(`.subtitle:not(:has-text("Q${question}/"))`).first().waitFor();
  }
  await page.getByText("Ta tour est terminée !").waitFor();
  expect(journey.errors).toEqual([]);
});
