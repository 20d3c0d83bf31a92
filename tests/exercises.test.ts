// Long division on a phone, from the home to the result, with touch only.

import { expect, test } from "vitest";
import { startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

test("ten divisions by touch: question, keypad and next button are always visible", async () => {
  const { page, errors, close } = await startJourney({
    ...{ viewport: { width: 390, height: 844 }, hasTouch: true, isMobile: true, record: RECORDS.week(), now: NOW },
    userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36",
  });
  await page.getByRole("button", { name: "S’entraîner" }).click();
  await page.getByRole("button", { name: /^Division posée/ }).click();
  await page.locator(".card", { hasText: "CM1" }).click();
  await page.locator(".card", { hasText: "Calme" }).click();

  // Measures the first match against the window, whose height of 844 is set above. Only the
  // vertical position counts. An element without a box makes the test fail here.
  const isInWindow = async (selector: string) => {
    const { y, height } = (await page.locator(selector).first().boundingBox())!;
    // Rounding can take half a pixel.
    return y >= 0 && y + height <= 844.5;
  };
  for (let n = 1; n <= 10; n++) {
    // Waiting for the counter keeps the numbers below from being read from the previous question.
    await page.locator("#app .subtitle", { hasText: `${n}/10` }).waitFor();
    const number = async (line: string) => Number(await page.locator(`.dp-${line}`).textContent());
    const [dividend, divisor] = [await number("dividende"), await number("diviseur")];
    // The hidden field tells what is asked. For 47 divided by 5, a hidden quotient needs 9;
    // otherwise the remainder 2 is typed.
    const asksQuotient = (await page.locator(".dp-quotient .dp-hidden").count()) > 0;
    expect([await isInWindow(".question-text"), await isInWindow(".numpad")]).toEqual([true, true]);
    // Taps one key per digit, from left to right, so 12 becomes "1" and then "2".
    for (const digit of String(asksQuotient ? Math.floor(dividend / divisor) : dividend % divisor))
      await page.locator(".numpad-btn", { hasText: digit }).tap();
    await page.locator(".numpad-ok").tap();
    await page.locator(".series-feedback", { hasText: "Bonne réponse" }).waitFor();
    // The button has to be visible without scrolling, and this must be checked before the tap,
    // because `tap` scrolls to its target by itself.
    expect(await isInWindow(".series-feedback .validate-btn")).toBe(true);
    // The page ignores a faster second press at the same place.
    await page.waitForTimeout(360);
    await page.locator(".series-feedback .validate-btn").tap();
  }
  // 13 + 14 + … + 20 points, then 20 for each answer.
  await page.locator("#app h2", { hasText: "172" }).waitFor();
  expect(errors).toEqual([]);
  await close();
});
