// Two ways to play the built page: by keys alone, and by thumb alone on a phone.
import type { Page } from "playwright-core";
import { expect } from "vitest";
import type { Hand } from "../app/modes/short-games/players.fixture.ts";

declare const clicked: Promise<void>;

const read = (page: Page) => (selector: string) => page.locator(`#app ${selector}`).allInnerTexts();

/** A button that the page has just led the player to takes no Enter: it would be the second one of an impatient hand. */
const AGAIN_MS = 400;
const DOUBLE_CLICK_MS = 700;

/** Walks with Tab to what it wants to press. */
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

/** Touches what stands in the window, and never scrolls. */
export const thumb = (page: Page): Hand => {
  let last = { x: 0, y: 0, time: 0 };
  const press = async (selector: string, text = "") => {
    const control = page.locator(`#app ${selector}`, { hasText: text }).first();
    const { x, y, width, height } = (await control.boundingBox())!;
    const { width: most, height: lowest } = page.viewportSize()!;
    // What shares a window loses up to half a pixel in rounding.
    expect(
      [x >= 0, y >= 0, x + width <= most, y + height <= lowest + 0.5, width >= 44, height >= 44],
      `${selector} ${text}`,
    ).toEqual(Array(6).fill(true));
    const next = { x: x + width / 2, y: y + height / 2 };
    // The page takes two presses at one place for one, as far as the browser calls them a double click.
    if (Math.hypot(next.x - last.x, next.y - last.y) < 40)
      await page.waitForTimeout(Math.max(0, last.time + DOUBLE_CLICK_MS - Date.now()));
    // The click comes a little later than the touch.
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
