import { afterEach, expect, test } from "vitest";
import { startServer } from "../app/server/testing.ts";
import { holdBeforeCamera } from "./camera.ts";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

test("a friend's challenge starts when its code is held in front of the camera", async () => {
  journey = await startJourney({ record: RECORDS.week(new Date()) });
  const { page } = journey;
  await holdBeforeCamera(page, "D221-21I3V9-52");

  await page.getByRole("button", { name: "Tous les défis" }).click();
  await page.getByRole("button", { name: "Scanner le QR" }).click();
  await page.locator("#answerInput").waitFor();
  expect(journey.errors).toEqual([]);
});

test("a page that cannot load the QR reader without a network says so", async () => {
  const { url } = await startServer({ programDir: "dist" });
  journey = await startJourney({ record: RECORDS.week(new Date()) });
  const { page } = journey;
  await page
    .context()
    .route(`${url}/**`, (route) => (/jsqr/.test(route.request().url()) ? route.abort() : route.continue()));
  await journey.visit(url);
  await holdBeforeCamera(page, "D221-21I3V9-52");
  await page.getByRole("button", { name: "Tous les défis" }).click();
  await page.getByRole("button", { name: "Scanner le QR" }).click();
  await page.getByText("Sans réseau, cette page ne peut pas lire les QR. Tape le code à la main.").first().waitFor();
});
