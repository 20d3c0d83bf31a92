/*
 * Checks chest draws, stored counts, the owner of a reward and exchange codes against a catalogue
 * reduced to one card per rarity. Each test starts with a fixed clock, stubbed storage and a saved
 * record, so no cards carry over. Where a result depends on chance, `draw` queues the random
 * numbers in advance.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { stubStorage } from "../progress/saved-games.fixture.ts";
import { decoderCodeCarte, genererCodeCarte } from "./card-codes.ts";
import {
  addCardToCollection,
  cardRewardOwnerMatches,
  getCardCount,
  getQuotaRemaining,
  prepareChestCardsReward,
  tirerCartesCoffre,
  tirerRarete,
} from "./card-state.ts";

/** Only one card of each rarity, so that the random number alone determines the card. */
const few = vi.hoisted(() =>
  Object.entries({ "07": "commune", "21": "rare", "27": "epique", "100": "legendaire", s01: "special" }).map(
    ([id, rarity]) => ({ id, rarity, name: id, family: "savoirs", lore: id }),
  ),
);
// Keeps the rest of the real module and replaces the list and the lookup together, so that both
// know the same cards. The factory is moved above the imports, which is why `few` is made with
// `vi.hoisted`.
vi.mock("./card-catalog.ts", async (original) => ({
  ...(await original<object>()),
  CARD_DEFS: few,
  getCardDef: (id: string) => few.find((card) => card.id === id) ?? null,
}));

/**
 * Kept outside the setup so that a test can make saving fail through `storage.full`.
 */
let storage: ReturnType<typeof stubStorage>;
const draw = (...chances: number[]) => {
  // Once the queue is empty, each further number is 0, which draws the common card "07".
  const random = vi.spyOn(Math, "random").mockReturnValue(0);
  // Each card needs two random numbers: one for the rarity, one for the card.
  for (const chance of chances) random.mockReturnValueOnce(chance).mockReturnValueOnce(0);
};

beforeEach(() => {
  // Only `Date` is replaced; real timers keep running.
  vi.useFakeTimers({ toFake: ["Date"], now: new Date("2026-03-10T12:00:00Z") });
  vi.spyOn(console, "warn").mockReturnValue();
  storage = stubStorage();
  saveData(loadData());
  // Vitest runs the returned function after each test.
  return () => {
    vi.useRealTimers();
    vi.restoreAllMocks();
  };
});

// The chances lie next to the limits between rarities. For silver, 0.989 gives 98.9 - 60 - 30 =
// 8.9, below the 9 of "epique"; 0.991 leaves 9.1, which passes on to "legendaire".
it.each([
  ["bronze", 0.999, "epique"],
  ["silver", 0.989, "epique"],
  ["silver", 0.991, "legendaire"],
  ["gold", 0.349, "commune"],
  ["gold", 0.749, "rare"],
  ["gold", 0.951, "legendaire"],
] as const)("a %s chest at %d brings a card that is %s", (tier, chance, rarity) => {
  draw(chance);
  expect(tirerRarete(tier)).toBe(rarity);
});

it("draws up to five cards from chests per UTC day", () => {
  const data = loadData();
  draw(0, 0, 0.5);
  // The second "07" is not new, because each card is put into the state before the next is drawn.
  expect(prepareChestCardsReward(data, "gold").map(({ id, isNew }) => [id, isNew])).toEqual([
    ["07", true],
    ["07", false],
    ["21", true],
  ]);
  expect(data.profile.cards).toMatchObject({
    collection: { "07": 2, "21": 1 },
    acquiredAt: { "07": "2026-03-10T12:00:00.000Z" },
    dailyQuota: { date: "2026-03-10", count: 3 },
  });
  // This is the fourth card of the day, so the next gold chest brings one card instead of three.
  expect(prepareChestCardsReward(data, "bronze")).toHaveLength(1);
  expect(prepareChestCardsReward(data, "gold")).toHaveLength(1);
  // A copy is needed because the state is changed in place and would otherwise be compared with
  // itself.
  const full = structuredClone(data.profile.cards);
  expect(prepareChestCardsReward(data, "gold")).toEqual([]);
  expect(prepareChestCardsReward(data, "wood" as "gold")).toEqual([]);
  expect(data.profile.cards).toEqual(full);
  vi.setSystemTime(new Date("2026-03-11T00:00:01Z"));
  expect(prepareChestCardsReward(data, "gold")).toHaveLength(3);
  expect(data.profile.cards).toMatchObject({ dailyQuota: { date: "2026-03-11", count: 3 } });
});

it("reports the stored number of cards when saving fails", () => {
  expect(addCardToCollection("s01")).toBe(1);
  storage.full = true;
  // The count is read back from storage, so the failed copy is missing from it.
  expect(addCardToCollection("07")).toBe(0);
  expect(tirerCartesCoffre("gold")).toMatchObject({ length: 0, storageFailed: true });
  expect([getCardCount("07"), getQuotaRemaining()]).toEqual([0, 5]);
  storage.full = false;
  expect(tirerCartesCoffre("gold")).toHaveLength(3);
  expect(getQuotaRemaining()).toBe(2);
});

it("gives a reward only to the player who earned it", () => {
  saveData(loadData());
  const { playerId, accountToken } = loadData().profile;
  const owners = [{ playerId: "" }, { playerId }, { playerId, accountToken: "other" }, { playerId, accountToken }];
  expect(owners.map((owner) => cardRewardOwnerMatches(owner))).toEqual([false, false, false, true]);
});

it.each([[7], ["7"], ["07"], ["100"]])("makes a code for card %s and reads it back", (id) => {
  const code = genererCodeCarte(id)!;
  expect(code).toMatch(/^(07|100)[A-HJ-NP-Z]{4}$/);
  // Turns "07ABCD" into " 07 ab cd \n", as a friend might type it.
  const typed = ` ${code.toLowerCase().replace(/(..)/g, "$1 ")}\n`;
  expect(decoderCodeCarte(typed)).toMatchObject({ code, cardId: String(id).padStart(2, "0") });
});

it.each(["s01", "08", "007", "-7"])("makes no code for card %s", (id) => {
  expect(genererCodeCarte(id)).toBeNull();
});

// Covers wrong lengths, wrong padding, a digit or an accent among the letters, and cards without a
// code.
it.each(["", undefined, "07ABC", "07ABCDE", "7ABCD", "007ABCD", "0100ABCD", "07AB1D", "07ABÉD", "08ABCD", "s01ABCD"])(
  "reads no card in %j",
  (text) => {
    expect(decoderCodeCarte(text)).toBeNull();
  },
);
