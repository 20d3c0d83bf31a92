/*
 * Launches four number games inside a gallery page and measures whether the question and the
 * keypad fit on a small screen. Each game is drawn twelve times at four levels, which makes 192
 * drawings for each screen size. Misfits are collected instead of stopping the loop, and the
 * browser is closed before they are compared, so a failure shows them all.
 */
import { chromium } from "playwright-core";
import { expect, test } from "vitest";
import { findBrowser } from "../scripts/browser.ts";
import { buildGalleryPage, openDevice, openScreen } from "../scripts/gallery/gallery-page.ts";

test.each([
  ["a small phone", 360, 560],
  ["a small phone on its side", 667, 331],
])("on %s every sequence, chain, equation and race is visible together with the keypad", async (_, width, height) => {
  const address = await buildGalleryPage();
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const context = await openDevice(browser, { width, height, still: true });
  const phone = await openScreen(context, address, ["chain-question", "parent"]);
  const hidden = await phone.evaluate(async () => {
    const { lancerCalculEnchaine, lancerContreMontrePro, menuEquations2Inconnues, menuSuiteLogique } = gallery.page;
    const games = [lancerCalculEnchaine!, lancerContreMontrePro!, menuEquations2Inconnues!, menuSuiteLogique!];
    const faults: string[] = [];
    for (const launch of games)
      for (const level of [launch === menuSuiteLogique ? "cm1" : "6eme", "3eme", "2nde", "terminale"])
        for (let i = 0; i < 12; i++) {
          launch(level, "normal");
          // The heights are shared out after the drawing, but before the browser paints.
          await Promise.resolve();
          const asked = document.querySelector<HTMLElement>(".series-ask")!;
          const shown = [...asked.querySelectorAll("li, p")].map((part) => part.getBoundingClientRect());
          const key = document.querySelector(".numpad-ok")!.getBoundingClientRect();
          // Rounding can take half a pixel.
          const fits =
            shown.every(({ left, right }) => left >= 0 && right <= innerWidth) && key.bottom <= innerHeight + 0.5;
          // Names the level, the question on a single line and the bottom edge of the key. On a
          // screen 560 high, "(575)" means that the key ends 15 pixels too low.
          if (!fits) faults.push(`${level}: ${asked.innerText.replace(/\s+/g, " ")} (${Math.round(key.bottom)})`);
        }
    return faults;
  });
  await browser.close();
  expect(hidden).toEqual([]);
});
