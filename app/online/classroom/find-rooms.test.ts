/*
 * Checks how a typed room code and address are read, and which network addresses are searched for
 * a teacher's computer. Both functions are called directly, without any network.
 */
import { expect, test } from "vitest";
import { buildSubnetCandidates } from "./find-rooms.ts";
import { readRoomEntry } from "./room-entry.ts";

// Columns: typed text, separate address, expected code, expected server. An address typed with the
// code wins over the separate one; port 31845 is added only when none is given.
test.each([
  ["ab23cd45", "", "AB23CD45", ""],
  [" ab23 cd45 ", "", "AB23CD45", ""],
  ["ab23cd45 192.168.1.50", "", "AB23CD45", "http://192.168.1.50:31845"],
  ["ab23 cd45 @ 192.168.1.50", "", "AB23CD45", "http://192.168.1.50:31845"],
  ["ab23cd45@https://play.example:8443/", "", "AB23CD45", "https://play.example:8443"],
  ["ab23cd45@10.0.0.7", "192.168.1.50", "AB23CD45", "http://10.0.0.7:31845"],
  ["ab23cd45", "192.168.1.50:4000", "AB23CD45", "http://192.168.1.50:4000"],
  ["192.168.1.50", "10.0.0.7", "", "http://192.168.1.50:31845"],
  ["", "192.168.1.50", "", "http://192.168.1.50:31845"],
])("reads the typed code %j and address %j", (typed, address, code, hostUrl) => {
  expect(readRoomEntry(typed, address)).toEqual({ code, hostUrl });
});

test("looks for the teacher in the device's own network first, and never at itself", () => {
  const hosts = buildSubnetCandidates({
    urls: ["http://127.0.0.1:31845", "http://192.168.1.20:31845", "http://10.0.0.5:31845"],
  });
  const networks = [...new Set(hosts.map((host) => host.replace(/\.\d+$/, "")))];
  // The own third number is 1, so the steps -3 and -2 fall below 0 and are dropped; -1 gives 0.
  expect(networks).toEqual(["192.168.1", "192.168.0", "192.168.2", "192.168.3", "192.168.4"]);
  // Five networks of 254 hosts, less the device itself: 1269.
  expect([hosts.length, hosts[0], hosts.includes("192.168.1.20")]).toEqual([5 * 254 - 1, "192.168.1.1", false]);
  // Private addresses starting with 172 end at 172.31, so this one yields no candidates.
  expect(buildSubnetCandidates({ urls: ["http://172.32.0.1:31845"] })).toEqual([]);
});
