// A classic game on a phone, played by tapping always at the same place.

import { expect, test } from "vitest";
import { startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

// Each row gives a style, the words for the title, and the selector of what must be on the screen
// after the double tap. In the normal style the second click must not dismiss the correction,
// while in the other style the game moves on by itself.
test.each([
  ["normal", "the correction stays", ".tfx-feedback"],
  ["contre_montre", "the next question comes", ".game-step:has-text('Question 2')"],
])("%s: after a double tap on the validate key %s", async (style, _, stands) => {
  const { page, errors, close } = await startJourney({
    ...{ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, record: RECORDS.week(), now: NOW },
    userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36",
  });
  await page.getByRole("button", { name: /^Nouvelle partie/ }).tap();
  await page.getByRole("button", { name: "Addition" }).tap();
  await page.getByRole("button", { name: "Choisir le style" }).tap();
  const choice = page.locator(`[data-solo-style="${style}"]`);
  // The style may be inside a closed fold. The fold is tapped only when needed, because a tap on
  // an open one would close it.
  if (!(await choice.isVisible())) await page.locator("details.fold summary").tap();
  await choice.tap();
  await page.getByRole("button", { name: "Lancer la partie" }).tap();
  await page.locator(".numpad-btn", { hasText: "1" }).tap();

  // Measured before the taps, since the key may be gone afterwards while the thumb stays where it
  // was.
  const { x, y, width, height } = (await page.locator(".numpad-ok").boundingBox())!;
  const thumb = { clientX: x + width / 2, clientY: y + height / 2 };
  const tap = () =>
    page.evaluate(
      async ([place, times]) => {
        for (let i = 0; i < times; i++) {
          const click = new PointerEvent("click", { ...place, bubbles: true, cancelable: true, pointerType: "touch" });
          // The element is looked up again for each click, so the second click hits whatever the
          // first one has put under the thumb.
          document.elementFromPoint(place.clientX, place.clientY)!.dispatchEvent(click);
          // The heights are shared out before anyone can press again.
          await null;
        }
      },
      [thumb, 2] as const,
    );
  await tap();
  await page.locator(stands).waitFor();

  if (stands === ".tfx-feedback") {
    // After 400 ms of page time, a single tap at the same place must lead on to question 2.
    await page.clock.runFor(400);
    await page.touchscreen.tap(thumb.clientX, thumb.clientY);
    await page.locator(".game-step", { hasText: "Question 2" }).waitFor();
  }
  expect(errors).toEqual([]);
  await close();
});
