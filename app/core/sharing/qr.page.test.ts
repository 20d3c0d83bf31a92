/*
 * Plays a simulated camera to the scanner and checks what it does with the codes it reads, then
 * checks the QR pictures themselves. A test draws a code with `hold`, opens a scanner whose
 * `getUserMedia` hands out a canvas stream, and waits for a handler call, a status text or the end
 * of the dialog. Streams and status texts gather in shared lists, which `beforeEach` empties.
 * `afterEach` stops the drawing and closes a scanner that a test left open.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import "../screen/page-listeners.ts";
import { page } from "../page.ts";
import { createLocalQr, genererQRCodeHTML, localQrDataUrl, localQrPngBlob } from "./qr-make.ts";
import { openQRScanner, scannerCoopQRCode, scannerQRCode } from "./qr-scan.ts";

const camera = document.createElement("canvas");
const surface = camera.getContext("2d")!;
/**
 * Unset until the first `hold`. `clearInterval` ignores an undefined timer, so no check is needed.
 */
let feed: ReturnType<typeof setInterval>;
let streams: MediaStream[];

/** Shows QR codes to a simulated camera, whose picture is a canvas. */
async function hold(text: string): Promise<void> {
  const picture = new Image();
  picture.src = localQrDataUrl(text, 400);
  await picture.decode();
  // Without this, the old and the new code would be drawn in turns.
  clearInterval(feed);
  // A canvas stream delivers a new frame only after something was drawn, so the same picture is
  // drawn again and again. It fits the 800 × 450 canvas: it ends at 460 across and 420 down.
  feed = setInterval(() => surface.drawImage(picture, 60, 20, 400, 400), 30);
}

const element = (id: string) => document.getElementById(id);
const status = () => element("qrScannerStatus")?.textContent ?? "";
/** All status texts of the scanner. Each one is soon replaced by the next. */
const said: string[] = [];
/**
 * The callback runs once for a batch of changes and reads the text of that moment. The same text
 * can therefore be listed several times, so tests look for patterns and their order, not for an
 * exact list.
 */
const ear = new MutationObserver(() => said.push(status()));
const heard = (words: RegExp) => vi.waitFor(() => expect(said.join("\n")).toMatch(words));

beforeEach(() => {
  streams = [];
  camera.width = 800;
  camera.height = 450;
  surface.fillStyle = "#777";
  surface.fillRect(0, 0, 800, 450);
  document.body.innerHTML =
    '<button id="opener">open</button><input id="welcomeChallengeCode"><input id="coopJoinCode">';
  element("opener")!.focus();
  said.length = 0;
  // Observing starts after the body was filled, so the list does not begin with the setup.
  ear.observe(document.body, { childList: true, subtree: true });
  vi.spyOn(navigator.mediaDevices, "getUserMedia").mockImplementation(async () => {
    const stream = camera.captureStream(30);
    streams.push(stream);
    return stream;
  });
});
afterEach(() => {
  clearInterval(feed);
  ear.disconnect();
  // Closing comes before the mocks are restored, and after the observer stopped, so it adds no
  // text.
  element("qrScannerCancel")?.click();
  vi.restoreAllMocks();
  // `page` outlives a test, so handlers set by one would still be called in the next.
  for (const key of ["choisirStyle", "demarrerCoopRejoindre"] as const) delete page[key];
});
/**
 * Also true for an empty list, so it proves something only after a camera was opened.
 */
const camerasOff = () => streams.every((stream) => stream.getTracks().every((track) => track.readyState === "ended"));

test("the scanner reads a drawn code: the link of a challenge starts the game, and everything is cleaned up", async () => {
  const started = vi.fn(() => true);
  page.choisirStyle = started;
  await hold("https://example.org/?lang=fr&defi=D221-21I3V9-52");
  await scannerQRCode("welcomeChallengeCode");
  // The scanner's promise ends while the dialog is still open. Reading comes later, hence the
  // waiting below.
  expect(document.activeElement?.id).toBe("qrScannerCancel");
  await vi.waitFor(() => expect(started).toHaveBeenCalledWith("normal", expect.anything()));
  await vi.waitFor(() => expect(element("qrScannerModal")).toBeNull());
  // Only the `defi` value of the link reaches the field.
  expect((element("welcomeChallengeCode") as HTMLInputElement).value).toBe("D221-21I3V9-52");
  expect(document.activeElement?.id).toBe("opener");
  expect(camerasOff()).toBe(true);
});

test("in a game started by a code, the answer field has the focus", async () => {
  page.choisirStyle = () => {
    const answer = Object.assign(document.createElement("input"), { id: "answerInput" });
    // The element that had the focus before the scan is gone, so the focus cannot simply go back
    // to it.
    element("opener")!.replaceWith(answer);
    answer.focus(); // The page behind a dialog cannot take the focus yet.
    return true;
  };
  await hold("D221-21I3V9-52");
  await scannerQRCode("welcomeChallengeCode");
  await vi.waitFor(() => expect(element("qrScannerModal")).toBeNull());
  expect(document.activeElement?.id).toBe("answerInput");
});

test("a wrong code is explained and the scan goes on to the right one", async () => {
  page.demarrerCoopRejoindre = vi.fn();
  // Five characters, one too few. The second code has six and arrives in the field in capitals.
  await hold("ABC12");
  await scannerCoopQRCode();
  await heard(/6 caractères attendus/);
  await hold("abc123");
  await vi.waitFor(() => expect(page.demarrerCoopRejoindre).toHaveBeenCalled());
  expect((element("coopJoinCode") as HTMLInputElement).value).toBe("ABC123");
});

test("with several codes, each one is handled once, even if that failed", async () => {
  // Both outcomes end up in the log: the returned text for A, the message of the error for B.
  const onCode = vi.fn((code: string) => {
    if (code === "B") throw new Error("Classe pleine");
    return `<b>${code}</b> ajouté`;
  });
  const onClose = vi.fn();
  await hold("A");
  await openQRScanner({ batch: true, onCode, onClose, instructions: "<i>Ici</i>" });
  expect(status()).toBe("<i>Ici</i>");
  // The code stays in front of the camera and is read again, which brings the second message. Flag
  // `m` lets `^` and `$` match at each joined line, `s` lets the dot cross lines.
  await heard(/^Prêt pour le QR suivant… \(1 scanné\)$.*déjà été scanné/ms);
  await hold("B");
  await heard(/Classe pleine.*déjà été scanné/s);
  expect(element("qrScannerBatchLog")!.textContent).toBe(" <b>A</b> ajouté Classe pleine");
  expect(onCode.mock.calls).toEqual([["A"], ["B"]]);
  window.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape" }));
  expect(element("qrScannerModal")).toBeNull();
  // The count given on closing is 2: the failed B is included.
  expect(onClose.mock.calls).toEqual([[2]]);
  expect(camerasOff()).toBe(true);
});

test("the camera is switched off if allowed after its dialog was closed; a new scanner closes the old one", async () => {
  let grant = () => {};
  // Only the first request waits for `grant`. The next one gets the immediate answer set in
  // `beforeEach`.
  vi.mocked(navigator.mediaDevices.getUserMedia).mockImplementationOnce(
    () =>
      new Promise((resolve) => {
        grant = () => {
          streams.push(camera.captureStream());
          resolve(streams[0]!);
        };
      }),
  );
  const firstClosed = vi.fn();
  const first = openQRScanner({ onClose: firstClosed });
  const second = openQRScanner({ title: "Deux" });
  // The first scanner is closed before its camera was granted, with no code read.
  expect(firstClosed).toHaveBeenCalledExactlyOnceWith(0);
  grant();
  await Promise.all([first, second]);
  expect(streams.map((stream) => stream.active)).toEqual([false, true]);
  expect(document.querySelectorAll("dialog")).toHaveLength(1);
  expect(element("qrScannerTitle")!.textContent).toBe("Deux");
});

test("pictures have the requested size and modules of whole pixels; if none can be drawn, the text is shown", async () => {
  const png = await createImageBitmap((await localQrPngBlob("ABC123", 480))!);
  // The margin adds 8 modules to the width. With 21 modules in the code that makes 29, and the
  // widest picture up to 480 is 16 × 29 = 464 pixels.
  const modules = createLocalQr("ABC123").getModuleCount() + 8;
  expect([png.width % modules, png.width <= 480, png.width > 480 - modules]).toEqual([0, true, true]);
  const width = (size: unknown) => /width="(\d+)px"/.exec(decodeURIComponent(localQrDataUrl("A", size as number)))?.[1];
  // Sizes are kept between 72 and 1024, and anything that is not a number becomes 180.
  expect([10, 5000, "abc", undefined, 200].map(width)).toEqual(["72", "1024", "180", "180", "200"]);
  expect(() => createLocalQr("x".repeat(2049))).toThrow("Texte QR trop long");
  // Here a failure gives an empty value instead of an error: one text is too long, the other is
  // empty.
  expect([localQrDataUrl("x".repeat(2049)), await localQrPngBlob("")]).toEqual(["", null]);
  expect(genererQRCodeHTML("<".repeat(2049)).markup).toContain(`coop-qr-fallback">&lt;&lt;`);
});
