import qrcode from "qrcode-generator";
import { afterEach, expect, test } from "vitest";
import { type Journey, startJourney } from "./journey.ts";
import { RECORDS } from "./records.ts";

let journey: Journey;
afterEach(() => journey?.close());

test("a friend's challenge starts when its code is held in front of the camera", async () => {
  journey = await startJourney({ record: RECORDS.week(new Date()) });
  const { page } = journey;
  const code = qrcode(0, "M");
  code.addData("D221-21I3V9-52");
  code.make();
  await page.evaluate(
    async (source) => {
      const picture = new Image();
      picture.src = source;
      await picture.decode();
      const camera = Object.assign(document.createElement("canvas"), { width: 640, height: 480 });
      const surface = camera.getContext("2d")!;
      setInterval(() => surface.drawImage(picture, 120, 40, 400, 400), 30);
      navigator.mediaDevices.getUserMedia = async () => camera.captureStream(30);
    },
    code.createDataURL(8, 16),
  );

  await page.getByRole("button", { name: "Tous les défis" }).click();
  await page.getByRole("button", { name: "Scanner le QR" }).click();
  await page.locator("#answerInput").waitFor();
  expect(journey.errors).toEqual([]);
});
