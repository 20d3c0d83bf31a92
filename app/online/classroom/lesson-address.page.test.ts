/*
 * Checks which addresses are offered to pupils for a local server, a school server and the online
 * server.
 */
import { expect, test, vi } from "vitest";
import { LOCAL_ROOM_SERVER_URL } from "../../core/device.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { addressesOf } from "./lesson-address.ts";

test("the board shows addresses that pupils can type, and never a loopback address", async () => {
  saveSettings({ rgpdConsent: true });
  const urls = ["http://127.0.0.1:31845", "http://192.168.1.20:31845", "http://10.4.0.7:31845", "http://school:31845"];
  vi.spyOn(window, "fetch").mockImplementation(async () => Response.json({ ok: true, urls }));
  expect(await addressesOf(LOCAL_ROOM_SERVER_URL)).toEqual([
    "192.168.1.20:31845",
    "10.4.0.7:31845",
    "http://school:31845",
  ]);
  // An address that is not loopback is returned without asking its server.
  expect(await addressesOf("https://calcul.ecole.example")).toEqual(["https://calcul.ecole.example"]);
  expect(await addressesOf(ONLINE_SERVER_URL)).toEqual([]);
});
