/*
 * Checks reading, saving, repairing and clearing of the player's record against in-memory
 * storages. A test opens one or more pages that share these storages but have separate module
 * state, acts through their functions, then compares the raw stored text with what a page reads.
 * Raw texts are also written directly to imitate damage, older records or another window. New
 * storages are set up before each test, so no record passes from one test to the next.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { memoryStorage } from "./memory-storage.ts";

/** Loads the modules again, as a newly opened page with the same storage. */
async function openPage() {
  // Without the reset, the import would return the cached modules with their key, pending copy and
  // warning. Pages opened earlier keep their own instances, so two can be used side by side.
  vi.resetModules();
  return { ...(await import("./storage.ts")), ...(await import("./writers.ts")) };
}

const fails = () => {
  throw new Error("denied");
};
const stored = () => JSON.parse(localStorage.tallyfox_data);

beforeEach(() => {
  vi.restoreAllMocks();
  vi.spyOn(console, "warn").mockImplementation(() => {});
  vi.stubGlobal("localStorage", memoryStorage());
  vi.stubGlobal("sessionStorage", memoryStorage());
});

test("credentials are kept from the first save on, are obfuscated in the storage and survive a restart", async () => {
  const { loadData, saveData } = await openPage();
  const first = loadData();
  // Reading an empty storage writes nothing, so each read creates another player until one is
  // saved.
  expect(loadData().profile.playerId).not.toBe(first.profile.playerId);
  first.profile.adminKey = "host-key";
  expect(saveData(first)).toBe(true);
  // The tokens are converted in a copy of the profile, so the caller's record stays readable.
  expect(first.profile.adminKey).toBe("host-key");
  for (const field of ["accountToken", "recoveryCode", "adminKey"])
    expect(stored().profile[field]).toMatch(/^obf:[A-Za-z0-9+/]+=*$/);
  expect(localStorage.tallyfox_obf_key_v1).toMatch(/^[0-9a-f]{64}$/);
  expect((await openPage()).loadData()).toEqual(first);
});

test("fields of a newer version are kept when saving", async () => {
  localStorage.tallyfox_data = JSON.stringify({ laterField: 1, stats: { xp: 120 } });
  const { loadData, saveData } = await openPage();
  saveData(loadData());
  expect(stored()).toMatchObject({ laterField: 1, stats: { xp: 120 } });
});

test("viewData returns the latest save, also of another window, and cannot be changed", async () => {
  const { viewData, loadData, saveData, saveSettings } = await openPage();
  saveData(loadData());
  const view = viewData();
  // The same object is returned as long as neither the text nor the key has changed.
  expect(viewData()).toBe(view);
  expect(() => view.settings.unlockedTitles.push("stolen")).toThrow(TypeError);
  saveSettings({ lang: "es" });
  expect(viewData().settings.lang).toBe("es");
  localStorage.tallyfox_data = JSON.stringify({ settings: { lang: "en" } });
  // The direct write does not reset the flag that marks the view as current. The microtask queued
  // by the last `viewData` does, and it runs before the test continues.
  await Promise.resolve(); // Another window writes before the next task of this one.
  expect(viewData().settings.lang).toBe("en");
});

test("after the clock was set back, lost saves are still found, and others are not restored", async () => {
  vi.useFakeTimers({ toFake: ["Date"] });
  const [one, other] = [await openPage(), await openPage()];
  const save = ({ saveData, loadData }: typeof one) => saveData(loadData());
  save(one);
  // Marks made from now on have a clock 15 minutes behind the first save. The other page has read
  // that save, so its 40 saves must not make it count as lost.
  vi.setSystemTime(Date.now() - 15 * 60_000);
  for (let i = 0; i < 40; i++) save(other);
  expect(one.hasLostSaves()).toBe(false);

  // Putting this text back makes the next save of the other page build on a state without the save
  // of the first.
  const before = localStorage.tallyfox_data;
  save(one);
  localStorage.tallyfox_data = before; // The other page has not seen the save yet.
  save(other);
  expect(one.hasLostSaves()).toBe(true);
  vi.useRealTimers();
});

test("reads a record written by another build", async () => {
  localStorage.tallyfox_obf_key_v1 = Array.from({ length: 32 }, (_, i) => (i + 1).toString(16).padStart(2, "0")).join(
    "",
  );
  // A token without the prefix is taken as it stands; one with it is decoded with the stored key.
  localStorage.tallyfox_data = JSON.stringify({
    profile: { playerId: "player_old", accountToken: "in clear", recoveryCode: "obf:QEBAQEBAQEA=" },
  });
  const { loadData } = await openPage();
  expect(loadData().profile).toMatchObject({ accountToken: "in clear", recoveryCode: "ABCDEFGH" });
});

// The first text is no longer complete JSON. The second is valid JSON, but a list is no record.
test.each([
  ["the text is cut", () => localStorage.setItem("tallyfox_data", localStorage.tallyfox_data.slice(0, 500))],
  ["the text is a list", () => localStorage.setItem("tallyfox_data", "[1]")],
])("sets an unreadable record aside: %s", async (_, damage) => {
  const before = await openPage();
  before.saveProfile({ studentName: "Lou" });
  damage();
  const text = localStorage.tallyfox_data;
  const { loadData, saveData, consumeStorageWarning } = await openPage();
  expect(loadData().profile.studentName).toBe("Élève");
  expect(consumeStorageWarning()).toMatch(/corrompues/);
  const fresh = loadData();
  // The second read finds the text that is already pending, so it sets no new warning.
  expect(consumeStorageWarning()).toBe("");
  expect(localStorage.tallyfox_data).toBe(text);
  expect(saveData(fresh)).toBe(true);
  expect(localStorage.tallyfox_corrupted_data).toBe(text);
  expect(loadData()).toEqual(fresh);
});

test("without the key, the player gets new credentials, which stay the same at every read", async () => {
  const before = (await openPage()).saveProfile({ studentName: "Lou" });
  // The tokens can no longer be decoded and count as lost, while the player id is stored in clear
  // and survives.
  localStorage.removeItem("tallyfox_obf_key_v1");
  const { loadData, viewData, saveData } = await openPage();
  const { profile } = loadData();
  expect(profile).toMatchObject({ studentName: "Lou", playerId: before.playerId });
  expect(profile.accountToken).toMatch(/^\w{48}$/);
  expect(loadData().profile).toEqual(profile);
  expect(viewData().profile).toEqual(profile);
  saveData(loadData());
  expect((await openPage()).loadData().profile).toEqual(profile);
});

test("a readable copy is not replaced by an unreadable text", async () => {
  (await openPage()).saveProfile({ studentName: "Lou" });
  // The place for the copy now holds a readable record, so the save below must drop the pending
  // "{" instead of storing it there.
  localStorage["tallyfox_corrupted_data"] = localStorage["tallyfox_data"];
  localStorage["tallyfox_data"] = "{";
  const { loadData, saveData, recordSetAside } = await openPage();
  expect(recordSetAside()?.record?.profile.studentName).toBe("Lou");
  saveData(loadData());
  expect(recordSetAside()?.record?.profile.studentName).toBe("Lou");
});

test.each(["tallyfox_data", "tallyfox_obf_key_v1"])("overwrites nothing while %s cannot be read", async (broken) => {
  (await openPage()).saveProfile({ studentName: "Lou" });
  const text = localStorage.tallyfox_data;
  const { loadData, saveData, saveSettings, consumeStorageWarning } = await openPage();
  // Taken before the spy is set, otherwise the mock would call itself.
  const read = Object.getPrototypeOf(localStorage).getItem;
  vi.spyOn(Object.getPrototypeOf(localStorage), "getItem").mockImplementation(function (this: unknown, key: unknown) {
    return key === broken ? fails() : read.call(this, key);
  });
  const standIn = loadData();
  expect(consumeStorageWarning()).toMatch(/inaccessible/);
  saveSettings({ lang: "en" });
  expect(saveData(standIn)).toBe(false);
  vi.mocked(localStorage.getItem).mockRestore();
  // The storage works again, but slow code still holds the default record that it received in the meantime.
  expect(loadData().profile.studentName).toBe("Lou");
  expect(saveData(standIn)).toBe(false);
  expect(localStorage.tallyfox_data).toBe(text);
  expect(localStorage.tallyfox_corrupted_data).toBeUndefined();
});

test("if the storage is full, the old record stays and saving reports the failure", async () => {
  const { loadData, saveData, consumeStorageWarning } = await openPage();
  const data = loadData();
  const write = vi.spyOn(Object.getPrototypeOf(localStorage), "setItem").mockImplementation(fails);
  // The key is stored before the record, so the first write already fails.
  expect(saveData(data)).toBe(false); // not even the key can be stored
  expect(Object.keys(localStorage)).toEqual([]);
  expect(consumeStorageWarning()).toMatch(/insuffisant/);
  write.mockRestore();
  saveData(data);
  const text = localStorage.tallyfox_data;
  // "é" is U+00E9 and fits into one byte, but "€" is U+20AC. Scrambling changes only the low byte,
  // so `btoa` throws before anything is written.
  expect(saveData({ ...data, profile: { ...data.profile, adminKey: "clé€" } })).toBe(false);
  expect(localStorage.tallyfox_data).toBe(text);
});

test("clearing removes the player's data and nothing else", async () => {
  const { clearAppLocalData, loadData, saveData } = await openPage();
  saveData(loadData());
  // The device id has no underscore after "tallyfox", so the prefix pattern does not match it and
  // only the option decides.
  const kept = { theme: "dark", tallyfoxDeviceId: "device-1" };
  Object.assign(localStorage, kept, { tallyfox_sync_status_v1: "x", tfx_realnames_A: "x" });
  expect(clearAppLocalData()).toBe(true);
  expect({ ...localStorage }).toEqual(kept);
  clearAppLocalData({ preserveDeviceId: false });
  expect({ ...localStorage }).toEqual({ theme: "dark" });
});

test("after clearing in another window, an open page saves a record that the next start can read", async () => {
  const old = await openPage();
  old.saveProfile({ studentName: "Lou" });
  const other = await openPage();
  other.clearAppLocalData();
  // The old page still has its key in memory and must store it again with the record, because the
  // clearing removed it.
  old.saveProfile({ studentName: "Max" });
  expect((await openPage()).loadData().profile.studentName).toBe("Max");
});
