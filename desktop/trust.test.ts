/*
 * Checks the two decisions about addresses: whether a page is the application's own, and whether a
 * link stays in the window or goes to the system. Both work on plain strings and on the simulated
 * page, so no window is needed.
 */
import { pathToFileURL } from "node:url";
import { expect, test } from "vitest";
import { isExternalAddress, mayNavigate } from "./outside-links.ts";
import { ENTRY, fakePage, INDEX } from "./page.fixture.ts";
import { isLocalAppContents, isLocalAppUrl, isTrustedAppSender } from "./trust.ts";

const ROOT = pathToFileURL("/").href;

// Query and fragment do not matter, and `..` is resolved before comparing. A host makes the
// address foreign even with the same path, and a path without a scheme is no valid URL, which
// counts as a refusal.
test.each([
  [ENTRY, true],
  [`${ENTRY}#/home`, true],
  [`${ROOT}opt/tallyfox/page/../page/index.html`, true],
  [`${ROOT}opt/tallyfox/page/other.html`, false],
  ["file://server/opt/tallyfox/page/index.html", false],
  ["http://localhost/opt/tallyfox/page/index.html", false],
  ["/opt/tallyfox/page/index.html", false],
  ["", false],
])("recognises its own page by the address: %s", (url, own) => {
  expect(isLocalAppUrl(url, INDEX)).toBe(own);
});

test.runIf(process.platform === "win32")("knows its own page whichever way the drive was typed", () => {
  // Changes `C:` to `c:` and compares in both directions, since either side may have the small
  // letter.
  const typed = INDEX.replace(/^./, (drive) => drive.toLowerCase());
  expect([isLocalAppUrl(ENTRY, typed), isLocalAppUrl(pathToFileURL(typed).href, INDEX)]).toEqual([true, true]);
});

test("trusts only the main frame of the application's page", () => {
  const page = fakePage();
  const elsewhere = { url: "file:///tmp/other.html" };
  expect(isLocalAppContents(page, INDEX)).toBe(true);
  expect(isTrustedAppSender({ page, frame: page.mainFrame }, INDEX)).toBe(true);
  // The address is right, but the frame is another object. Frames are compared by identity.
  expect(isTrustedAppSender({ page, frame: { url: ENTRY } }, INDEX)).toBe(false);
  expect(isTrustedAppSender({ page, frame: null }, INDEX)).toBe(false);

  // Each change spoils a single property of a page that would otherwise be accepted.
  for (const doubt of [{ isDestroyed: true }, { url: elsewhere.url }, { mainFrame: elsewhere }, { mainFrame: null }])
    expect(isLocalAppContents(fakePage(doubt), INDEX)).toBe(false);
  const left = fakePage({ mainFrame: elsewhere });
  expect(isTrustedAppSender({ page: left, frame: left.mainFrame }, INDEX)).toBe(false);
});

// Upper case is accepted for outside links, and the colon must follow the scheme directly, so
// `httpsomething:` matches nothing.
test.each([
  // Address, whether the window may open it, whether the system opens it.
  [ENTRY, true, false],
  ["blob:null/8ba1179a", true, false],
  ["data:text/csv,a;b", true, false],
  ["file:///tmp/other.html", true, false],
  ["HTTPS://example.com/", false, true],
  ["mailto:a@example.com", false, true],
  ["tel:+331234", false, true],
  ["ftp://example.com/", false, false],
  ["javascript:alert(1)", false, false],
  ["httpsomething:x", false, false],
])("opens %s in the right place", (url, goesAhead, outside) => {
  expect([mayNavigate(url, ENTRY), isExternalAddress(url)]).toEqual([goesAhead, outside]);
});
