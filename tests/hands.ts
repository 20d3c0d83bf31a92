// Two ways to play the built page: with the keyboard only, and with touch only on a phone.
import type { Page } from "playwright-core";
import { expect } from "vitest";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";

declare const clicked: Promise<void>;

const read = (page: Page) => (selector: string) => page.locator(`#app ${selector}`).allInnerTexts();

/** The page ignores Enter for a moment on a button that has just received the focus, because it may be a repeated press. */
const AGAIN_MS = 400;
const DOUBLE_CLICK_MS = 700;

/** Moves to each button with the Tab key. */
export const keys = (page: Page): Hand => {
  const isThere = ([wanted, words]: string[]) => {
    const { activeElement } = document;
    return activeElement!.matches(`#app ${wanted}`) && (activeElement as HTMLElement).innerText.includes(words!);
  };
  return {
    async press(selector, text = "") {
      const wanted = page.locator(`#app ${selector}`, { hasText: text }).filter({ visible: true });
      await wanted.first().waitFor();
      let steps = 0;
      for (; !(await page.evaluate(isThere, [selector, text])); steps++) {
        if (steps === 80) throw new Error(`${selector} ${text} cannot be reached with Tab`);
        await page.keyboard.press("Tab");
      }
      if (!steps) await page.waitForTimeout(AGAIN_MS);
      await page.keyboard.press("Enter");
    },
    type: (_, text) => page.keyboard.type(text),
    read: read(page),
  };
};

/** Touches only elements that are visible without scrolling. */
export const thumb = (page: Page): Hand => {
  let last = { x: 0, y: 0, time: 0 };
  const press = async (selector: string, text = "") => {
    const control = page.locator(`#app ${selector}`, { hasText: text }).first();
    const { x, y, width, height } = (await control.boundingBox())!;
    const { width: most, height: lowest } = page.viewportSize()!;
    // Rounding can take half a pixel.
    expect(
      [x >= 0, y >= 0, x + width <= most, y + height <= lowest + 0.5, width >= 44, height >= 44],
      `${selector} ${text}`,
    ).toEqual(Array(6).fill(true));
    const next = { x: x + width / 2, y: y + height / 2 };
    // The page takes a second press at the same place within the time of a double click as part of the first.
    if (Math.hypot(next.x - last.x, next.y - last.y) < 40)
      await page.waitForTimeout(Math.max(0, last.time + DOUBLE_CLICK_MS - Date.now()));
    // The click event comes a little later than the touch.
    await page.evaluate(() => {
      const isDone = (done: () => void) =>
        window.addEventListener("click", () => setTimeout(done), { once: true, capture: true });
      Object.assign(window, { clicked: new Promise<void>(isDone) });
    });
    await page.touchscreen.tap(next.x, next.y);
    await page.evaluate(() => clicked);
    last = { ...next, time: Date.now() };
  };
  return {
    press,
    async type(_, text) {
      for (const digit of text) await press(".numpad-btn", digit);
    },
    read: read(page),
  };
};

export const PHONE = {
  ...{ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true },
  userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36",
};
