// QR codes are drawn on the device, so they work offline and no other service learns their content.

import qrcode from "qrcode-generator";
import { runtimeUi } from "../language/runtime-texts.ts";

import { html, type Markup } from "../screen/markup.ts";

const LONGEST_TEXT = 2048;
/** The blank margin on every side, in modules. Scanners need it. */
const QUIET_ZONE = 4;

export function createLocalQr(text: string): QRCode {
  if (text.length > LONGEST_TEXT) throw new Error("Texte QR trop long");
  const qr = qrcode(0, "M");
  qr.addData(text, "Byte");
  qr.make();
  return qr;
}

const pixels = (size: unknown, standard: number): number =>
  Math.min(1024, Math.max(72, Math.round(Number(size ?? standard)) || standard));

/** An address for the `src` of an image, or "" when the text does not fit into a code. */
export function localQrDataUrl(text: string, size = 180): string {
  if (!text) return "";
  try {
    const side = pixels(size, 180);
    const svg = createLocalQr(text).createSvgTag({ cellSize: 4, margin: 4 * QUIET_ZONE, scalable: true });
    const sized = svg.replace("<svg", `<svg width="${side}px" height="${side}px"`);
    return `data:image/svg+xml;charset=utf-8,${encodeURIComponent(sized)}`;
  } catch {
    return "";
  }
}

/** An image to save or share, or null when the text does not fit into a code. */
export async function localQrPngBlob(text: string, size = 480): Promise<Blob | null> {
  if (!text) return null;
  try {
    const qr = createLocalQr(text);
    const modules = qr.getModuleCount();
    // Modules of whole pixels stay sharp.
    const scale = Math.max(1, Math.floor(pixels(size, 480) / (modules + 2 * QUIET_ZONE)));
    const canvas = document.createElement("canvas");
    canvas.width = canvas.height = (modules + 2 * QUIET_ZONE) * scale;
    const surface = canvas.getContext("2d")!;
    surface.fillStyle = "#ffffff";
    surface.fillRect(0, 0, canvas.width, canvas.height);
    surface.fillStyle = "#000000";
    for (let row = 0; row < modules; row++) {
      for (let column = 0; column < modules; column++) {
        if (qr.isDark(row, column)) {
          surface.fillRect((column + QUIET_ZONE) * scale, (row + QUIET_ZONE) * scale, scale, scale);
        }
      }
    }
    return await new Promise((resolve) => canvas.toBlob(resolve, "image/png"));
  } catch {
    return null;
  }
}

/** The code as a picture, or as text to type when it cannot be drawn. */
export function genererQRCodeHTML(text: string, size = 180): Markup {
  const source = localQrDataUrl(text, size);
  const side = pixels(size, 180);
  return html`<div class="coop-qr-wrap">${
    source
      ? html`<img class="coop-qr-img" src="${source}" alt="${runtimeUi("Code QR {code}", { code: text })}" width="${side}" height="${side}">`
      : html`<div class="coop-qr-fallback">${text}</div>`
  }</div>`;
}
