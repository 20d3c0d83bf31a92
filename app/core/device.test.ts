/*
 * Checks which version the page address may set, and how user agent and touch points choose
 * between the page's own keypad and a keyboard. The device constants are computed once, at load,
 * so each device case stubs `navigator` and empties the module cache before importing the module
 * again.
 */
import { afterEach, expect, test, vi } from "vitest";
import { getRuntimeAppVersion } from "./device.ts";

test.each([
  ["?appVersion=1.2.3&roomServerStatus=ready", "1.2.3"],
  ["?appVersion=", "0.8.1"],
  ["?appVersion=1.2.3 — appelle le 0800", "0.8.1"],
  ["", "0.8.1"],
])("%j runs version %s", (search, version) => {
  expect(getRuntimeAppVersion(search, "0.8.1")).toBe(version);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

/**
 * The iPad and the Mac share this string, so only 5 against 0 touch points separates them.
 */
const SAFARI = "Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/605.1.15 Version/17.5 Safari/605.1.15";

test.each([
  ["an iPad since 2019", SAFARI, 5, "keypad of our own"],
  ["a Mac", SAFARI, 0, "keyboard"],
  [
    "an Android tablet",
    "Mozilla/5.0 (Linux; Android 13; SM-X200) Chrome/120.0.0.0 Safari/537.36",
    5,
    "keypad of our own",
  ],
  ["a laptop with a touch screen", "Mozilla/5.0 (Windows NT 10.0; Win64; x64) Chrome/120.0.0.0", 10, "keyboard"],
])("%s", async (_, userAgent, maxTouchPoints, typesOn) => {
  vi.stubGlobal("navigator", { userAgent, maxTouchPoints });
  vi.resetModules();
  const { IS_MOBILE_APP, IS_IOS } = await import("./device.ts");
  expect(IS_MOBILE_APP).toBe(typesOn === "keypad of our own");
  expect(IS_IOS).toBe(userAgent === SAFARI && IS_MOBILE_APP);
});
