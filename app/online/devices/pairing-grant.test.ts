/*
 * Runs `readGrant` on a table of grants while the clock stands still at `NOW`. Each row changes
 * the same base grant and ends with the minutes of validity expected, where 0 means that the call
 * must throw.
 */
import { afterEach, expect, test, vi } from "vitest";
import { readGrant } from "./pairing-grant.ts";

afterEach(() => vi.useRealTimers());

const NOW = Date.parse("2026-03-10T16:30:00Z");
const MINUTE = 60_000;
const grant = (change: object = {}) => ({
  ...{ pairingCode: "HKTM-42QX-9RWB", scope: "family" as const, permissions: { recovery: false } },
  ...change,
});
const at = (minutes: number) => new Date(NOW + minutes * MINUTE).toISOString();

test.each([
  ["the remaining time counts, not the clocks", { ttlSeconds: 900, expiresAt: at(-600) }, 15],
  ["is valid for 15 minutes at most", { ttlSeconds: 86_400 }, 15],
  ["is refused without remaining time", { ttlSeconds: 0, expiresAt: at(15) }, 0],
  ["is refused if it gives access to the account", { ttlSeconds: 900, permissions: { recovery: true } }, 0],
  ["is refused for another scope", { ttlSeconds: 900, scope: "class" }, 0],
  ["is refused if it is malformed", { ttlSeconds: 900, pairingCode: "HKTM-42QX-9RW0" }, 0],
])("a pairing code: %s", (_, change, minutes) => {
  // The clock must stand still because the end is compared exactly: 900 seconds must give `NOW`
  // plus 15 minutes, to the millisecond.
  vi.useFakeTimers({ now: NOW });
  const read = () => readGrant(grant(change), "family").expiresAt;
  if (minutes) expect(read()).toBe(NOW + minutes * MINUTE);
  else expect(read).toThrow();
});
