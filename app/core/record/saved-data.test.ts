/*
 * Feeds empty, damaged, partial and newer records to `normalizeData`, and checks which values are
 * repaired, kept, dropped or set aside. Later tests go on with a normalised record: they credit
 * experience through the ledger, or change `xp` and the badges and let `syncCosmeticsWithLevel`
 * unlock what follows from them. These steps write to the same `data` object, so their order
 * within a test matters.
 */
import { expect, test } from "vitest";
import { getCosmeticProgress, migrateLegacyAvatarId, syncCosmeticsWithLevel } from "../catalogue/cosmetics-catalog.ts";
import { normalizeData } from "./saved-data.ts";
import { ExperienceLedger } from "./xp-ledger.ts";

test.each([null, undefined, [], 3, "x", {}])("%j becomes a complete record", (value) => {
  const data = normalizeData(value);
  expect(data.profile).toMatchObject({ studentName: "Élève", teacherClassLevel: "ce1", avatarId: "avatar_a01" });
  expect(data.settings).toMatchObject({ volume: 0.7, musicVolume: 0.3, iconPack: "kids", backgroundId: "bg_01" });
  expect(data.stats).toMatchObject({ xp: 0, streakDays: 0, streakFreezeClaims: [], activityDays: [] });
  expect(data.stats).not.toHaveProperty("xpLedger");
  // A second pass must change nothing, since every read repairs the record again. Without the
  // clone, a repair made in place would alter both sides of the comparison.
  expect(normalizeData(structuredClone(data))).toEqual(data);
});

// An unreadable volume is not treated like a missing one: `musicVolume` "x" becomes 0.7, a missing
// one 0.3. Readable numbers are rounded and cut to the range, so "0.456" gives 0.46 and 5 gives 1.
test.each([
  ["profile", { age: 12 }, { age: "12" }],
  ["profile", { studentName: true, isTeacherHost: "true" }, { studentName: "Élève", isTeacherHost: false }],
  ["profile", { avatarId: "avatar_07" }, { avatarId: "avatar_a01" }],
  ["profile", { teacherChallenge: [] }, { teacherChallenge: { title: "Défi de classe", targetScore: 40 } }],
  ["profile", { teacherChallenge: { odd: 1 } }, { teacherChallenge: { odd: 1 } }],
  ["settings", { volume: "0.456", musicVolume: "x" }, { volume: 0.46, musicVolume: 0.7 }],
  ["settings", { volume: 5, musicVolume: -1, iconPack: "pets" }, { volume: 1, musicVolume: 0, iconPack: "kids" }],
  ["settings", { activeTitle: 7, activeRole: {} }, { activeTitle: "", activeRole: "student" }],
  ["settings", { lastRewardLevel: "x", unlockedTitles: {} }, { lastRewardLevel: 1, unlockedTitles: [] }],
  ["stats", { xp: "-5", streakFreezes: 9 }, { xp: 0, streakFreezes: 3 }],
])("repairs %s %j", (section, stored, repaired) => {
  expect(normalizeData({ [section]: stored })).toMatchObject({ [section]: repaired });
});

test("keeps every field it does not know", () => {
  const unknown = { _chest: { tier: "gold" }, profile: { cards: { owned: [1] } }, later: { a: 1 } };
  expect(normalizeData(structuredClone(unknown))).toMatchObject(unknown);
});

const game = { niveau: "cm1", operation: "addition", style: "vies", score: 9, correctes: 8, total: 10 };
// The second value holds the fields that differ after the repair, and undefined means that the
// whole game is dropped. A damaged score becomes 0 and the game stays, but a game without a usable
// `correctes` or `operation` goes.
test.each([
  [null, undefined],
  [{ later: true }, { later: true }],
  [{ total: "10", score: {} }, { score: 0 }],
  [
    { score: 1e308, style: 4 },
    { score: 0, style: "normal" },
  ],
  [{ date: "soon", meilleurCombo: {}, roomName: [] }, {}],
  [{ correctes: null }, undefined],
  [{ operation: {} }, undefined],
])("a game with %j is repaired to %j", (damage, repaired) => {
  // Each call builds a new object, so the history and `records` do not share one game. A null
  // stays null instead of being spread into a valid game.
  const stored = () => damage && { ...game, ...damage };
  const left = repaired && { ...game, ...repaired };
  const { historique, records } = normalizeData({ historique: [stored()], records: { best: stored() } });
  expect([historique, records]).toEqual(left ? [[left], { best: left }] : [[], {}]);
});

test("forge and academy keep their progress when their owner is missing; records of a newer version are set aside", () => {
  const id = "player_abcdefghij12";
  const of = (profile: object) => normalizeData({ profile }).profile;
  const room = { schema: 1, ownerId: id, revision: 4 };
  expect(of({ playerId: id, forge: { ...room, ownerId: null }, academyRoom: { ...room, schema: null } })).toMatchObject(
    { forge: room, academyRoom: room },
  );
  // The player's own id is unusable here, so it is taken back from the `ownerId` of the forge.
  expect(of({ playerId: { odd: 1 }, forge: room }).playerId).toBe(id);
  const newer = { ...room, schema: 2 };
  expect(of({ playerId: id, forge: newer })).toMatchObject({ forgeSetAside: newer });
  expect(of({ playerId: id, forge: newer })).not.toHaveProperty("forge");
});

test.each([{ profile: { playerId: "Lou é" } }, { stats: { xp: 1e308 } }, { stats: { xp: 2 ** 53 - 1 } }])(
  "with %j the player still earns",
  (damaged) => {
    // `isNumber` rejects both amounts of experience, 2 ** 53 - 1 because the limit itself is
    // excluded. Adding 10 to either would not give an exact sum.
    expect(ExperienceLedger.credit(normalizeData(damaged), 10)).toBe(10);
  },
);

test("the experience comes from the ledger; after a damaged ledger the total is kept", () => {
  const data = normalizeData({ stats: { xp: 500 } });
  ExperienceLedger.credit(data, 120);
  data.stats.xp = 3;
  // The ledger holds 500 + 120 = 620, which replaces the 3 written directly to `xp`.
  expect(normalizeData(data).stats.xp).toBe(620);
  const newer = { ...(data.stats.xpLedger as object), schema: 2 };
  data.stats.xpLedger = newer;
  // This relies on `normalizeData` changing `data` itself: the credit goes to the returned record,
  // and the next line finds it through `data`. The total of 620 outlasts the ledger that is set
  // aside, and 620 + 30 = 650.
  ExperienceLedger.credit(normalizeData(data), 30);
  expect(normalizeData(data).stats).toMatchObject({ xp: 650, xpLedgerSetAside: newer });
});

test("a known minor cannot use the public server, but can use the classroom", () => {
  const settingsAt = (age: string, settings: object) => normalizeData({ profile: { age }, settings }).settings;
  // The comma counts as a decimal point: 14.5 is below 15, so the earlier confirmation is
  // withdrawn.
  expect(settingsAt("14,5", { onlineAgeConfirmed: true })).toMatchObject({
    onlineAgeConfirmed: false,
    offlineMode: true,
  });
  expect(settingsAt("14", { lanOnlyMode: true })).not.toHaveProperty("offlineMode");
  expect(settingsAt("15", { onlineAgeConfirmed: true })).toMatchObject({ onlineAgeConfirmed: true });
});

test("levels, badges and chests unlock items, which are reported once and never removed", () => {
  const data = normalizeData({
    settings: {
      unlockedAvatarIds: ["avatar_gone", "avatar_h27", "avatar_h07"],
      unlockedChestAvatars: ["avatar_chest_robot"],
    },
  });
  // avatar_h27 is converted to avatar_h07, which the list also contains, and avatar_gone does not
  // keep its place at the front.
  expect(data.settings.unlockedAvatarIds.slice(0, 2)).toEqual(["avatar_a01", "avatar_h07"]);
  expect(data.settings.unlockedAvatarIds).toContain("avatar_chest_robot");

  data.stats.xp = 80;
  const told = () => syncCosmeticsWithLevel(data).map(({ id }) => id);
  expect(told()).toEqual(["avatar_a03", "avatar_f03", "avatar_h03", "bg_02"]);
  expect(told()).toEqual([]);
  data.badges.push({ id: "tournoi_champion", date: "" });
  expect(told()).toEqual(["avatar_champion_crown"]);
  // Losing experience takes nothing back: `lastRewardLevel` stays 2 and bg_02 stays unlocked. Only
  // the chosen portrait changes, because avatar_a20 has not been unlocked.
  data.stats.xp = 0;
  data.profile.avatarId = "avatar_a20";
  syncCosmeticsWithLevel(data);
  expect(data.profile.avatarId).toBe("avatar_a01");
  expect(data.settings).toMatchObject({ lastRewardLevel: 2, unlockedBackgroundIds: ["bg_01", "bg_02"] });
  expect(getCosmeticProgress(data).nextReward).toMatchObject({ label: "Animal 4", type: "avatar", levelsAway: 2 });

  data.stats.xp = 1e6;
  syncCosmeticsWithLevel(data);
  const { nextReward, completionPct } = getCosmeticProgress(data);
  expect(nextReward).toBeNull();
  // No level reward is left, yet the percentage stays below 100, so it also counts items that
  // levels do not give.
  expect(completionPct).toBeLessThan(100);
});

test("portraits that no longer exist are replaced", () => {
  const ids = [
    "avatar_a21",
    "avatar_f30",
    "avatar_h40",
    "avatar_a20",
    "avatar_a41",
    "avatar_b25",
    "avatar_chest_robot",
  ];
  // The first three numbers drop by 20: 21 becomes 01, 30 becomes 10 and 40 becomes 20. The other
  // four ids must come back unchanged.
  expect(ids.map(migrateLegacyAvatarId)).toEqual(["avatar_a01", "avatar_f10", "avatar_h20", ...ids.slice(3)]);
});
