// Finds a QR code in the current picture of the camera.

/** Returns the text of the code, or null when the picture contains none. */
export type Reader = () => Promise<string | null>;

/**
 * Null when the browser does not allow reading the video's pictures. Rejects when the decoder would have to be loaded and the
 * network is off.
 */
export const readerOf = async (video: HTMLVideoElement): Promise<Reader | null> =>
  platformReader(video) ?? (await imageReader(video));

interface BarcodeDetectorLike {
  detect(source: HTMLVideoElement): Promise<{ rawValue?: string }[]>;
}

function platformReader(video: HTMLVideoElement): Reader | null {
  const { BarcodeDetector } = globalThis as {
    BarcodeDetector?: new (options: { formats: string[] }) => BarcodeDetectorLike;
  };
  if (!BarcodeDetector) return null;
  const detector = new BarcodeDetector({ formats: ["qr_code"] });
  return async () => {
    const [found] = await detector.detect(video);
    return found ? (found.rawValue ?? "") : null;
  };
}

const LONGEST_SIDE = 640;
const DECODING_PAUSE_MS = 150;

/** Decoding runs on the main thread, so pictures are small and there are pauses between them. */
async function imageReader(video: HTMLVideoElement): Promise<Reader | null> {
  const canvas = document.createElement("canvas");
  const surface = canvas.getContext("2d", { willReadFrequently: true });
  if (!surface) return null;
  // The package builds its tables when it loads, so it is loaded on first use.
  const { default: jsQR } = await import("jsqr");
  let last = Number.NEGATIVE_INFINITY;
  return async () => {
    const now = performance.now();
    if (now - last < DECODING_PAUSE_MS) return null;
    last = now;
    const { videoWidth, videoHeight } = video;
    if (!videoWidth || !videoHeight) return null;
    const scale = Math.min(1, LONGEST_SIDE / Math.max(videoWidth, videoHeight));
    const width = Math.round(videoWidth * scale);
    const height = Math.round(videoHeight * scale);
    // Setting the size clears the canvas, so it is only set when it changes.
    if (canvas.width !== width) canvas.width = width;
    if (canvas.height !== height) canvas.height = height;
    surface.drawImage(video, 0, 0, width, height);
    const { data } = surface.getImageData(0, 0, width, height);
    return jsQR(data, width, height, { inversionAttempts: "dontInvert" })?.data || null;
  };
}
