/*
 * Checks that `networkKey` gives one key to all spellings of an address and to a whole IPv6 /56.
 */
import { expect, test } from "vitest";
import { networkKey } from "./client-address.ts";

test("different spellings of an address count as the same network", () => {
  // Only the upper byte of the fourth group counts: `a0a` and `AFF` both become `0a00`, while
  // `b00` differs.
  for (const [address, key] of [
    ["203.0.113.9", "v4:203.0.113.9"],
    ["::ffff:203.0.113.9", "v4:203.0.113.9"],
    ["::ffff:cb00:7109", "v4:203.0.113.9"],
    ["2001:db8:0:a0a::1", "v6:2001:0db8:0000:0a00::/56"],
    ["2001:DB8:0:AFF:ffff::2", "v6:2001:0db8:0000:0a00::/56"],
    ["2001:db8:0:b00::1", "v6:2001:0db8:0000:0b00::/56"],
    ["fe80::1%eth0", "v6:fe80:0000:0000:0000::/56"],
    ["3405803785", "unknown"],
    ["", "unknown"],
  ] as const)
    expect([address, networkKey(address)]).toEqual([address, key]);
});
