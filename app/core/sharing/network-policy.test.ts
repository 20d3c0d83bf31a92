/*
 * Checks which addresses the page may request for a given player record. `player` builds a record
 * with consent, and the cases vary its settings and age. The public permission and the recognition
 * of local addresses are tested first, then the decision that combines them. The last test loads
 * the policy again under a stubbed `location`, because the page's own server matters there.
 */
import { expect, test, vi } from "vitest";
import { ONLINE_SERVER_URL, SITE_URL } from "./addresses.ts";
import { appNetworkAllowed, canUsePublicInternet, isEducationalLanUrl, isOfflineMode } from "./network-policy.ts";

const player = (settings: Record<string, unknown> = {}, age = "") => ({
  profile: { age },
  settings: { rgpdConsent: true, ...settings },
});

// A stored age outweighs the answer about age both ways: 16 opens the public network despite
// false, and 14,5 closes it despite true. Consent must be the boolean true, so the text "true" is
// refused.
test.each([
  [true, player()],
  [false, player({ rgpdConsent: "true" })],
  [false, player({ offlineMode: true })],
  [false, player({ lanOnlyMode: true })],
  [false, player({ activeMode: "classroom" })],
  [false, player({ parentBlockOnline: true })],
  [false, player({ onlineAgeConfirmed: false })],
  [true, player({ onlineAgeConfirmed: false }, "16")],
  [false, player({ onlineAgeConfirmed: true }, "14,5")],
  [true, player({ onlineAgeConfirmed: true }, "150")],
  [false, {}],
])("public Internet: %s for %j", (allowed, data) => {
  expect(canUsePublicInternet(data)).toBe(allowed);
});

test("a record that cannot be read means offline", () => expect(isOfflineMode()).toBe(true));

test("recognises addresses of the school's network", () => {
  const local = "localhost [::1] printer.local salle.lan [fd12:3456::1] [fe80::1] 10.0.0.1 172.31.255.1 169.254.1.1";
  // Near misses: the private range runs from 172.16 to 172.31, so 172.15 and 172.32 fall just
  // outside, and fdab.org has no brackets.
  const outside = "fdab.org fd12.example [fe90::1] [2001:db8::1] 172.32.0.1 172.15.0.1 10.0.0.1.example.org mylocal";
  for (const host of local.split(" "))
    expect([host, isEducationalLanUrl(`http://${host}:31845/x`)]).toEqual([host, true]);
  for (const host of outside.split(" ")) expect([host, isEducationalLanUrl(`https://${host}/`)]).toEqual([host, false]);
  expect(["ftp://10.0.0.1/", "file:///etc/hosts", "10.0.0.1", ""].some(isEducationalLanUrl)).toBe(false);
});

test("in classroom mode, only the online room and the local network can be reached", () => {
  const lan = "ws://192.168.1.20:31845/";
  const room = `${ONLINE_SERVER_URL}/api/rooms/AB12/join`;
  // The page requests this address before any room. If the request were blocked, a pupil could not find a lesson on that
  // server.
  const meta = `${ONLINE_SERVER_URL}/api/meta`;
  const reach = (data: object) =>
    [lan, meta, room, `${ONLINE_SERVER_URL}/api/stats`].map((url) => appNetworkAllowed(url, data));
  expect(reach(player())).toEqual([true, true, true, true]);
  // For lesson addresses the policy asks again with the mode set to solo, so classroom mode alone
  // does not block them. Statistics get no such exception.
  expect(reach(player({ activeMode: "classroom" }))).toEqual([true, true, true, false]);
  expect(reach(player({ activeMode: "classroom" }, "12"))).toEqual([true, false, false, false]);
  expect(reach(player({ lanOnlyMode: true }, "12"))).toEqual([true, false, false, false]);
  expect(reach(player({ offlineMode: true }))).toEqual([false, false, false, false]);
  expect(reach({ settings: {} })).toEqual([false, false, false, false]);
  // `new URL` resolves the dots to /api/stats before the path is compared, so the rooms prefix
  // does not match.
  const sneaky = `${ONLINE_SERVER_URL}/api/rooms/../stats`;
  expect(appNetworkAllowed(sneaky, player({ activeMode: "classroom" }))).toBe(false);
});

test.each([
  ["a school's own server on the internet", "https://calcul.ecole.example", "https://calcul.ecole.example", true],
  ["the maker's site", SITE_URL, SITE_URL, false],
  ["the maker's server, from the site", SITE_URL.replace("://", "://www."), ONLINE_SERVER_URL, false],
  ["the maker's server", ONLINE_SERVER_URL, ONLINE_SERVER_URL, false],
])("the page of a child sends requests to %s for lessons only", async (_, from, origin, isOpen) => {
  vi.stubGlobal("location", { protocol: "https:", origin: from, host: new URL(from).host, search: "" });
  // The cached modules are dropped so that the import evaluates them again while the stubbed
  // `location` is in place.
  vi.resetModules();
  const { appNetworkAllowed: allowed } = await import("./network-policy.ts");
  vi.unstubAllGlobals();
  // Age and both modes close the public network for this child, so an open result can come only
  // from the rule for the page's own server.
  const child = player({ activeMode: "classroom", lanOnlyMode: true }, "9");
  const reach = (settings: object) =>
    ["/api/meta", "/api/rooms/AB23CD45/join", "/api/rankings"].map((path) =>
      allowed(origin + path, { ...child, settings: { ...child.settings, ...settings } }),
    );
  expect(reach({})).toEqual([isOpen, isOpen, false]);
  expect(reach({ offlineMode: true })).toEqual([false, false, false]);
  expect(allowed("https://elsewhere.example/api/rooms/AB23CD45/join", child)).toBe(false);
});
