/*
 * Measures the length, peak, loudness and quiet ends of every built music track. Node reads the
 * files, the browser decodes them into samples, and the results are compared with fixed limits
 * after the last track. A failure therefore lists all tracks that are out of range, with their
 * measurements.
 */
import { readFileSync } from "node:fs";
import { chromium } from "playwright-core";
import { expect, it } from "vitest";
import { findBrowser } from "../scripts/browser.ts";

const FOLDER = "dist/page/";

it("plays its music at an even volume, without clipping, starting and ending in silence", async () => {
  const tracks: string[] = JSON.parse(readFileSync(`${FOLDER}assets/bgm-tracks.json`, "utf8"));
  expect(tracks.length).toBeGreaterThanOrEqual(8);
  const browser = await chromium.launch({ executablePath: findBrowser() });
  const page = await browser.newPage();
  const heard = [];
  for (const track of tracks) {
    const file = readFileSync(FOLDER + track, "base64");
    const measured = await page.evaluate(async (file) => {
      const bytes = Uint8Array.from(atob(file), (sign) => sign.charCodeAt(0));
      // Decoding resamples to the rate of the context, so the 500 samples checked at each end last
      // about 16 ms.
      const audio = await new OfflineAudioContext(2, 1, 32_000).decodeAudioData(bytes.buffer);
      const sound = audio.getChannelData(0);
      const power = (part: Float32Array) =>
        Math.sqrt(part.reduce((sum, value) => sum + value * value, 0) / part.length);
      const highest = (part: Float32Array) => part.reduce((most, value) => Math.max(most, Math.abs(value)), 0);
      return {
        seconds: audio.duration,
        peak: highest(sound),
        ends: Math.max(highest(sound.subarray(0, 500)), highest(sound.subarray(-500))),
        loudness: 20 * Math.log10(power(sound)),
      };
    }, file);
    heard.push({ track, ...measured });
  }
  await browser.close();
  // The loudness may lie between -23.5 and -19.5 dB, where a constant level of 1 would be 0 dB.
  const odd = heard.filter(
    ({ seconds, peak, ends, loudness }) =>
      seconds < 45 || seconds > 90 || peak > 0.9 || ends > 0.002 || Math.abs(loudness + 21.5) > 2,
  );
  expect(odd).toEqual([]);
});
