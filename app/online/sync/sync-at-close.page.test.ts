import { afterEach, expect, test, vi } from "vitest";
import { RECORDS } from "../../../tests/records.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { syncAtClose } from "./background-sync.ts";

afterEach(() => void vi.restoreAllMocks());

test.each([
  ["week", 12, true],
  ["full", 20, false],
] as const)(
  "a closing page tells the account what was played last, also of who has played for years: %s",
  async (name, count, isWhole) => {
    const record = RECORDS[name](new Date());
    // Hundreds of records, as somebody has who tries every game.
    if (!isWhole) for (const [key, entry] of Object.entries(record.records)) record.records[`${key}_2`] = entry;
    const settings = { ...record.settings, offlineMode: false, onlineAgeConfirmed: true };
    saveData(Object.assign(loadData(), record, { settings }));

    const out: Blob[] = [];
    const sendBeacon = navigator.sendBeacon.bind(navigator);
    vi.spyOn(navigator, "sendBeacon").mockImplementation((_, body) => {
      // The browser itself says whether it takes so much.
      const isTaken = sendBeacon(location.origin, body);
      if (isTaken) out.push(body as Blob);
      return isTaken;
    });
    syncAtClose();
    expect(out).toHaveLength(1);
    const { profileData } = JSON.parse(await out[0]!.text());
    expect(profileData.historique).toEqual(record.historique.slice(-count));
    expect(profileData).toMatchObject({ totalParties: record.historique.length });
    expect("cards" in profileData).toBe(isWhole);
  },
);
