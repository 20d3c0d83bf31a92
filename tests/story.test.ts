// A world of the story on the smallest phone, with touch only. Its guardian's questions are the longest ones.

import { expect, test } from "vitest";
import { startJourney } from "./journey.ts";
import { NOW, RECORDS } from "./records.ts";

/** Tries numbers until the equation is true, using only what the screen shows. */
function solve(line: string): number {
  const [left, right] = line
    .replace(/\s/g, "")
    .replaceAll("×", "*")
    .replaceAll("÷", "/")
    .replaceAll("−", "-")
    .split("=");
  const holds = (x: number) => new Function(`return ${left} === ${right}`.replace("?", `(${x})`))();
  for (let x = 0; x < 10_000; x++) if (holds(x)) return x;
  throw new Error(`No number solves ${line}`);
}

test("the guardian of the forest is beaten by touch, and its lantern is lit", async () => {
  const record = RECORDS.week();
  const stagesCompleted = ["s1", "s2", "s3", "s4", "s5", "s6", "s7", "s8"];
  Object.assign(record.settings, { storyProgress: { foret: { stagesCompleted } } });
  const { page, errors, close } = await startJourney({
    ...{ viewport: { width: 360, height: 640 }, hasTouch: true, isMobile: true, record, now: NOW },
    userAgent: "Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36",
  });
  await page.getByRole("button", { name: "Mode Histoire" }).tap();
  await page.getByRole("button", { name: "Continuer l’aventure" }).tap();
  await page.getByRole("button", { name: "Gardien Feuillu" }).tap();

  for (let n = 1; n <= 15; n++) {
    await page.locator(".game-step", { hasText: `${n} / 15` }).waitFor();
    const { y, height } = (await page.locator(".numpad").boundingBox())!;
    // Rounding can take half a pixel.
    expect(y + height, `question ${n}`).toBeLessThanOrEqual(640.5);
    for (const digit of String(solve(await page.locator(".question-text").innerText())))
      await page.locator(".numpad-btn", { hasText: digit }).tap();
    await page.locator(".numpad-ok").tap();
    await page.locator(".verdict", { hasText: "Correct" }).waitFor();
    // The page ignores a faster second press at the same place.
    await page.clock.runFor(360);
    await page.locator(".tfx-feedback .validate-btn").tap();
  }
  await page.locator(".story-scene.is-freed").waitFor();
  expect(await page.locator(".story-path").innerText()).toMatch(/lanterne de la forêt.*9\/9.*Monde suivant/s);
  expect(errors).toEqual([]);
  await close();
});
