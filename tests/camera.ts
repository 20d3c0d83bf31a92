/*
 * Turns a text into a QR code image in the test process, then makes the page's getUserMedia return
 * a canvas stream that shows it.
 */
import type { Page } from "playwright-core";
import qrcode from "qrcode-generator";

/** From now on the page's camera shows this text as a QR code. */
export async function holdBeforeCamera(page: Page, text: string): Promise<void> {
  const code = qrcode(0, "M");
  code.addData(text);
  code.make();
  await page.evaluate(
    async (source) => {
      const picture = new Image();
      picture.src = source;
      await picture.decode();
      const camera = Object.assign(document.createElement("canvas"), { width: 640, height: 480 });
      const surface = camera.getContext("2d")!;
      // The repeated drawing keeps frames coming, because a canvas stream gets a new one only
      // after the canvas is painted.
      setInterval(() => surface.drawImage(picture, 120, 40, 400, 400), 30);
      navigator.mediaDevices.getUserMedia = async () => camera.captureStream(30);
    },
    code.createDataURL(8, 16),
  );
}
