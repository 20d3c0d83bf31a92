/*
 * Stores a short or a very long history, calls syncAtClose and reads the body of the beacon that
 * the browser accepted. The long record must still get through, with fewer games and without the
 * cards.
 */
import { afterEach, expect, test, vi } from "vitest";
import { RECORDS } from "../../../tests/records.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { syncAtClose } from "./background-sync.ts";

afterEach(() => void vi.restoreAllMocks());

test.each([
  ["week", 12, true],
  ["full", 20, false],
] as const)(
  "a page that is being closed sends the last games, even with years of history: %s",
  async (name, count, isWhole) => {
    const record = RECORDS[name](new Date());
    // Hundreds of records, like those of a player who has tried every game.
    if (!isWhole) for (const [key, entry] of Object.entries(record.records)) record.records[`${key}_2`] = entry;
    const settings = { ...record.settings, offlineMode: false, onlineAgeConfirmed: true };
    saveData(Object.assign(loadData(), record, { settings }));

    const out: Blob[] = [];
    const sendBeacon = navigator.sendBeacon.bind(navigator);
    vi.spyOn(navigator, "sendBeacon").mockImplementation((_, body) => {
      // Sends a real beacon, because only the browser knows its size limit.
      const isTaken = sendBeacon(location.origin, body);
      // Refused beacons are not kept, so the length of 1 below counts accepted ones and allows for
      // larger attempts before.
      if (isTaken) out.push(body as Blob);
      return isTaken;
    });
    syncAtClose();
    expect(out).toHaveLength(1);
    const { profileData } = JSON.parse(await out[0]!.text());
    expect(profileData.historique).toEqual(record.historique.slice(-count));
    // The total covers the whole history, even when only the last 20 games are sent.
    expect(profileData).toMatchObject({ totalParties: record.historique.length });
    expect("cards" in profileData).toBe(isWhole);
  },
);
