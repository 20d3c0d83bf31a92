/*
 * Checks the pure functions behind the update notices: comparing versions, choosing a download for
 * a device, and accepting addresses that came from the network. No server is contacted, and
 * browser and platform are passed in as arguments.
 */
import { expect, test } from "vitest";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { detectDownloadUrlForPlatform, trustedMobileUpdateDownload } from "./updates.ts";
import { compareVersionsSimple, webAddress } from "./versions.ts";

// Parts are compared as numbers: 10 is higher than 9, although it would sort lower as text. Empty
// and missing versions count as 0.
test.each([
  ["0.8.10", "0.8.9", 1],
  ["0.10.0", "0.9", 1],
  ["1.2", "1.2.0", 0],
  ["1.2.3-beta", "1.2.3", 0],
  ["", "0.1", -1],
  [undefined, "0", 0],
])("version %s against %s: %i", (a, b, expected) => {
  expect(compareVersionsSimple(a, b)).toBe(expected);
});

// The fifth row has a Mac browser on the platform "ios": the platform decides before the desktop
// names are tried.
test.each([
  ["Mozilla/5.0 (Linux; Android 14; Pixel 8)", "", "android"],
  ["Mozilla/5.0 (X11; Linux x86_64)", "", "linux_appimage"],
  ["Mozilla/5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)", "", "ios"],
  ["Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)", "", "macos"],
  ["Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)", "ios", "ios"],
  ["Mozilla/5.0 (Windows NT 10.0; Win64; x64)", "", "windows"],
  ["something else", "", "windows"],
])("%s %s downloads for %s", (browser, platform, key) => {
  // Each entry has its own name as its address, so the result shows which one was chosen.
  const downloads = Object.fromEntries(
    ["windows", "macos", "linux_appimage", "linux_deb", "android", "ios"].map((name) => [name, name]),
  );
  expect(detectDownloadUrlForPlatform(downloads, browser, platform)).toBe(key);
});

const APK = `${ONLINE_SERVER_URL}/downloads/Tallyfox.apk`;

// The URL parser resolves "/downloads/../uploads/" to "/uploads/" before the path is tested. An
// address without a host cannot be parsed at all and is refused for that reason.
test.each([
  [APK, APK],
  [`${APK}?from=mail#top`, APK],
  [APK.replace("Tallyfox.apk", "Tallyfox-GooglePlay.apk"), APK.replace("Tallyfox.apk", "Tallyfox-GooglePlay.apk")],
  [APK.replace("https:", "http:"), undefined],
  [APK.replace("https://", "https://user:pass@"), undefined],
  [APK.replace("/downloads/", "/downloads/../uploads/"), undefined],
  ["https://elsewhere.example/downloads/Tallyfox.apk", undefined],
  [`${ONLINE_SERVER_URL}:8443/downloads/Tallyfox.apk`, undefined],
  ["/downloads/Tallyfox.apk", undefined],
  [undefined, undefined],
])("a phone installs from %s: %s", (address, accepted) => {
  expect(trustedMobileUpdateDownload(address)).toBe(accepted);
});

test("only web addresses from the network become links", () => {
  const offered = ["https://a.example/x", "http://a.example/", "javascript:alert(1)", "file:///etc/passwd", "/x", ""];
  expect(offered.map(webAddress)).toEqual([...offered.slice(0, 2), undefined, undefined, undefined, undefined]);
});
