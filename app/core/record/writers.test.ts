/*
 * Checks that a changed copy of the settings or the profile is merged into the stored record by
 * the rules of each field. Each test starts from a record saved in an in-memory `localStorage`.
 * The tables compare both the returned section and the one loaded again, so a value that is
 * returned but not saved is noticed.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "./storage.ts";
import { sanitizeTargetScore, saveProfile, saveSettings } from "./writers.ts";
import { ExperienceLedger } from "./xp-ledger.ts";

beforeEach(() => {
  // A new map for each test, so that nothing saved by one test reaches the next.
  const stored = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  const data = loadData();
  Object.assign(data.settings, { dailyChestCount: 2, offlineMode: true, later: "kept", lastDefiDuJour: "2024-05-01" });
  data.profile.cards = { owned: ["new"] };
  saveData(data);
});

// An invalid value does not replace a valid one: the text "7" is not a finite number, so the
// stored 2 stays. A step of 12.7 becomes 12 and is then limited to 10.
test.each([
  [{ lang: "en" }, { lang: "en", offlineMode: true, later: "kept", lastDefiDuJour: "2024-05-01" }],
  [
    { offlineMode: false, notificationsEnabled: false },
    { offlineMode: false, notificationsEnabled: false },
  ],
  [{ volume: 1.234 }, { volume: 1, musicVolume: 0.3 }],
  [{ ascensionPracticeBest: { cm1: 12.7, zz: 3, ce2: "4" } }, { ascensionPracticeBest: { cm1: 10 } }],
  [
    { dailyChestCount: "7", bonusGrantedHomeworks: {} },
    { dailyChestCount: 2, bonusGrantedHomeworks: [] },
  ],
  [
    { backgroundId: "bg_20", iconPack: "pets" },
    { backgroundId: "bg_01", iconPack: "kids" },
  ],
])("saves the settings %j", (patch, expected) => {
  expect(saveSettings(patch)).toMatchObject(expected);
  expect(loadData().settings).toMatchObject(expected);
});

test("saves known settings only, and does not invent an answer about the age", () => {
  const later = { unknown: 1, later: "changed" };
  saveSettings({ ...later, langChosen: true });
  expect(loadData().settings).toMatchObject({ later: "kept" });
  expect(loadData().settings).not.toHaveProperty("unknown");
  expect(loadData().settings).not.toHaveProperty("onlineAgeConfirmed");
});

test.each([
  [
    { studentName: "  ", roomCode: " ab12 ", age: 12 },
    { studentName: "Élève", roomCode: "AB12", age: "12" },
  ],
  [
    { cards: { owned: ["old"] }, lastDuelLevel: "cm1" },
    { cards: { owned: ["new"] }, lastDuelLevel: "cm1" },
  ],
  [
    { teacherChallenge: { title: " ", targetScore: 2, active: true, niveau: "ce1" } },
    {
      teacherChallenge: {
        title: "Défi de classe",
        operation: "melange",
        style: "normal",
        targetScore: 5,
        active: true,
      },
    },
  ],
])("saves the profile %j", (patch, expected) => {
  expect(saveProfile(patch)).toMatchObject(expected);
  expect(loadData().profile).toMatchObject(expected);
});

test("the age of a child switches off the public server in the same save", () => {
  saveSettings({ offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ age: "9" });
  // Reads the stored text itself, so that a repair during loading cannot produce this result.
  expect(JSON.parse(localStorage.getItem("tallyfox_data")!).settings).toMatchObject({
    offlineMode: true,
    onlineAgeConfirmed: false,
  });
});

test("credentials of another player do not replace the saved ones, which the experience belongs to", () => {
  const { playerId, accountToken } = loadData().profile;
  // An empty id does not count as foreign, so the new token is saved while the stored id stays.
  expect(saveProfile({ playerId: "", accountToken: "server-token" })).toMatchObject({ playerId });
  const data = loadData();
  ExperienceLedger.credit(data, 50);
  saveData(data);
  // The ledger exists now, so the other id makes the save drop the credentials but keep the name.
  saveProfile({ playerId: "player_passing", accountToken: "passing", studentName: "Lou" });
  expect(loadData()).toMatchObject({
    profile: { playerId, accountToken: "server-token", studentName: "Lou" },
    stats: { xp: 50 },
  });
  expect(accountToken).not.toBe("server-token");
});

test("target scores", () => {
  // Without the arrow function, `map` would pass the index as the fallback. An empty text becomes
  // 0 and is raised to 5, but null becomes NaN and gives 40.
  expect([2, 17.5, "", "x", undefined, null].map((value) => sanitizeTargetScore(value))).toEqual([
    5, 18, 5, 40, 40, 40,
  ]);
});
