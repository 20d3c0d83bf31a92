/*
 * Runs `sendWhatCanBeSent` on real stored records and replaces only `fetch`, whose parsed request
 * body goes to `server`, so the tests can read what would have left the device. The record in
 * `localStorage` is shared by all steps of a test and cleared before the next one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveSettings } from "../../core/record/writers.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { sendWhatCanBeSent } from "./last-send.ts";

const server = vi.fn<(body: { profileData?: { xpLedger?: { events: { delta: number }[] } } }) => Promise<Response>>();

beforeEach(() => {
  localStorage.clear();
  server.mockReset().mockResolvedValue(Response.json({ ok: false }, { status: 500 }));
  vi.spyOn(globalThis, "fetch").mockImplementation((_, options) => server(JSON.parse(String(options?.body))));
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Each call adds 70 on top of what is already stored, so experience that was not sent stays in the
 * ledger.
 */
function playLesson({ epoch = "" }) {
  const data = loadData();
  ExperienceLedger.credit(data, 70);
  Object.assign(data.stats.xpLedger as object, { epoch });
  data.settings.activeMode = "classroom";
  saveData(data);
}

test("a lesson is sent to an existing account before the record is removed, and no account is created for it", async () => {
  playLesson({ epoch: "" });
  await sendWhatCanBeSent();
  expect(server).not.toHaveBeenCalled();

  playLesson({ epoch: "epoch:1" });
  await sendWhatCanBeSent();
  // The first request carries both lessons, 70 and 70, because the first one was kept.
  expect(server.mock.calls[0]?.[0].profileData?.xpLedger?.events).toMatchObject([{ delta: 70 }, { delta: 70 }]);
});

test("an unresponsive network does not block the player", async () => {
  playLesson({ epoch: "epoch:1" });
  server.mockReturnValue(new Promise(() => {}));
  vi.useFakeTimers();
  // Not awaited yet: the clock must move first, or the test would hang.
  const sent = sendWhatCanBeSent();
  await vi.advanceTimersByTimeAsync(10_000);
  await sent;
});
