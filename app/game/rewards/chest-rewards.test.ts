/*
 * Tests the drawing of chest rewards and the daily limit for homework chests. Chance is controlled
 * by replacing the random source, so each case of the table has one fixed result. The records are
 * small objects that the draw changes, and the tests then read the lists and the experience in
 * them. The homework test replaces storage and clock as well, because its limit depends on saved
 * counts and on the day.
 */
import { afterEach, expect, it, vi } from "vitest";
import {
  CHEST_EFFECTS,
  CHEST_EXCLUSIVE_AVATARS,
  CHEST_EXCLUSIVE_BACKGROUNDS,
  CHEST_TITLES,
} from "../../core/catalogue/chest-tables.ts";
import { page } from "../../core/page.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { octroyerBonusCoffreDevoir, rollChestReward } from "./chest-rewards.ts";

/**
 * Maps 0 to 1 onto the full range of a 32-bit number, so 1 gives the highest possible value. Every
 * draw within a test gets the same number.
 */
const drawing = (chance: number) =>
  vi.spyOn(crypto, "getRandomValues").mockImplementation((values) => {
    (values as Uint32Array)[0] = Math.round(chance * 0xffffffff);
    return values;
  });
/**
 * Items without a rarity stay in the list. `everything` therefore owns all items except those
 * marked legendary.
 */
const ids = (items: readonly { id: string; rarity?: string }[]) =>
  items.filter(({ rarity }) => rarity !== "legendary").map(({ id }) => id);
const avatars = { unlockedChestAvatars: ids(CHEST_EXCLUSIVE_AVATARS) };
const backgrounds = { unlockedChestBgs: ids(CHEST_EXCLUSIVE_BACKGROUNDS) };
const titles = { unlockedTitles: ids(CHEST_TITLES) };
const everything = { ...avatars, ...backgrounds, ...titles, unlockedEffects: ids(CHEST_EFFECTS) };
/**
 * Copies the settings, so that a list added by a draw does not end up in the constants above.
 */
const player = (settings = {}) =>
  ({ profile: { playerId: "player_abc" }, settings: { ...settings }, stats: { xp: 0 } }) as unknown as SavedData;

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// The bronze cases with 0.6 repeat one draw with growing possessions. The reward moves from avatar
// to background, title and effect, and ends as experience when nothing is left.
it.each([
  ["bronze", 0.54, {}, "+15 XP bonus"],
  ["bronze", 0.6, {}, "avatar_chest_dragon"],
  ["bronze", 0.6, avatars, "bg_chest_galaxy"],
  ["bronze", 0.6, { ...avatars, ...backgrounds }, "title_rapide"],
  ["bronze", 0.6, { ...avatars, ...backgrounds, ...titles }, "effect_confetti_gold"],
  ["bronze", 0.6, everything, "+15 XP bonus"],
  ["silver", 0.99, everything, "+25 XP bonus"],
  ["gold", 0.9, {}, "effect_confetti_gold"],
  ["gold", 0.3, everything, "avatar_chest_alien"],
  ["gold", 1, {}, "effect_rainbow"],
] as const)("a %s chest with chance %d and %o owned gives %s", (tier, chance, owned, expected) => {
  drawing(chance);
  const data = player(owned);
  const reward = rollChestReward(data, tier, { id: "chest:1" });
  expect("id" in reward ? reward.id : reward.label).toBe(expected);
  const lists = [
    data.settings.unlockedTitles,
    data.settings.unlockedEffects,
    data.settings.unlockedChestAvatars,
    data.settings.unlockedChestBgs,
  ];
  // A new item must be in exactly one list, once. The experience started at 0, so it must equal
  // the bonus.
  if ("id" in reward) expect(lists.flat().filter((id) => id === expected)).toHaveLength(1);
  else expect(data.stats.xp).toBe(reward.bonusXp);
});

it("gives the experience of a chest only once", () => {
  drawing(0);
  const data = player();
  rollChestReward(data, "gold", { id: "chest:1" });
  // The same source id on the same record gives a reward of 0 and not an error.
  expect(rollChestReward(data, "gold", { id: "chest:1" })).toMatchObject({ bonusXp: 0, label: "+0 XP bonus" });
  expect(data.stats.xp).toBe(50);
});

it("gives up to five homework chests a day, one for each homework", () => {
  const store = new Map<string, string>();
  vi.stubGlobal("localStorage", {
    getItem: (key: string) => store.get(key) ?? null,
    setItem: (key: string, value: string) => store.set(key, value),
    removeItem: (key: string) => store.delete(key),
  });
  vi.useFakeTimers({ now: Date.UTC(2026, 0, 7, 12) });
  const toasts: string[] = [];
  page.showOnlineToast = (message) => toasts.push(message);

  // The second "a" is a repeat. "a" to "e" use up the five places, so "f" is refused, and so is
  // the empty id.
  expect(["a", "a", "b", "c", "d", "e", "f", ""].map(octroyerBonusCoffreDevoir)).toEqual([
    true,
    false,
    true,
    true,
    true,
    true,
    false,
    false,
  ]);
  expect(toasts).toHaveLength(6);
  expect(toasts[0]).toBe("🎁 Devoir terminé ! +1 coffre bonus débloqué (1/5). Encore 4 possibles aujourd'hui.");
  // The fourth message belongs to "d", since the repeated "a" shows none: 5 - 4 leaves 1, with a
  // singular ending.
  expect(toasts[3]).toMatch(/Encore 1 possible aujourd'hui\.$/);
  expect(loadData().settings.bonusChestsEarnedToday).toBe(5);
  // One minute into the next day in UTC the count starts again, and "a" is accepted once more.
  vi.setSystemTime(Date.UTC(2026, 0, 8, 0, 1));
  expect(octroyerBonusCoffreDevoir("a")).toBe(true);
  // The hook and the clock are put back here, because afterEach does not cover them.
  delete page.showOnlineToast;
  vi.useRealTimers();
});
