/*
 * Sends and receives card codes against a stubbed storage and checks the card state that is stored
 * afterwards. Before each test the player holds two copies of card "01", the smallest number from
 * which one can be sent. Tests change single fields of the state with `hold`, and make saving fail
 * through `storage.full`. Within a test the steps build on each other, because each call loads
 * what the one before it saved.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadData, saveData } from "../../core/record/storage.ts";
import { stubStorage } from "../progress/saved-games.fixture.ts";
import { getCardDef } from "./card-catalog.ts";
import { getCardsState } from "./card-state.ts";
import { getCardTransferHistory, receiveCard, sendCard } from "./card-transfers.ts";

let storage: ReturnType<typeof stubStorage>;
const zero = getCardDef("01")!;
/**
 * Replaces whole fields of the stored card state: a given `collection` takes the place of the old
 * one and is not merged with it. Fields that are not given stay as they are.
 */
const hold = (cards: object) => {
  const data = loadData();
  data.profile.cards = { ...getCardsState(data), ...cards };
  saveData(data);
};
/**
 * Turns a number into four letters, one for each digit, so that each number below 10000 gives a
 * different code. For example 102 becomes "0102" and then "ABAC".
 */
const letters = (i: number) => [...String(i).padStart(4, "0")].map((digit) => "ABCDEFGHJK"[Number(digit)]).join("");

// The storage is stubbed before `hold` writes to it. Vitest runs the returned function after each
// test, which removes the spies.
beforeEach(() => {
  vi.spyOn(console, "warn").mockReturnValue();
  storage = stubStorage();
  hold({ collection: { "01": 2 } });
  return () => vi.restoreAllMocks();
});

test("a code gives away one copy, but never the last; it adds a card on another device, but not on this one", () => {
  const sent = sendCard(zero) as { code: string };
  expect(getCardTransferHistory()).toEqual([{ cardId: "01", code: sent.code, sentAt: expect.any(String) }]);
  expect(getCardsState().collection).toEqual({ "01": 1 });
  expect(sendCard(zero)).toEqual({ refusal: "last copy" });
  expect(receiveCard(sent.code)).toEqual({ refusal: "own code" });

  // Without the card and the list of sent codes, the record looks like that of another device.
  // With the list still there, the code would be refused as "own code" again.
  hold({ collection: {}, sentTransfers: [] });
  // The code is typed in small letters, with a space before it and one after its first "1". It
  // must still be read as the same code.
  expect(receiveCard(` ${sent.code.toLowerCase().replace("1", "1 ")}`)).toEqual({ card: zero, count: 1 });
  expect(receiveCard(sent.code)).toEqual({ refusal: "used" });
  expect(getCardsState().dailyQuota).toBeUndefined();
});

test("if saving fails, no card is removed or added, and the code can still be used", () => {
  // sendCard and receiveCard change the loaded data before they save it, so the state is read
  // again below to see what was really stored.
  storage.full = true;
  expect([sendCard(zero), receiveCard("02ABCD")]).toEqual([{ refusal: "not saved" }, { refusal: "not saved" }]);
  storage.full = false;
  expect(getCardsState()).toMatchObject({ collection: { "01": 2 }, sentTransfers: [], usedCodes: [] });
  expect(receiveCard("02ABCD")).toMatchObject({ count: 1 });
});

test("a code that is already used is drawn again, but not endlessly", () => {
  // Each draw takes four numbers. The first four give AAAA, which is used, and the next four give
  // AAAB. After that the list is empty and `set` changes nothing, so the second sendCard draws no
  // free code and gives up after its 16 attempts.
  const draws = [0, 0, 0, 0, 0, 0, 0, 1];
  vi.spyOn(crypto, "getRandomValues").mockImplementation((values) => {
    (values as Uint32Array).set(draws.splice(0, 4));
    return values;
  });
  hold({ usedCodes: ["01AAAA"] });
  expect(sendCard(zero)).toEqual({ code: "01AAAB" });
  // The first sending left one copy. Without a second one, the refusal would be "last copy" before
  // any code is drawn.
  hold({ collection: { "01": 2 } });
  expect(sendCard(zero)).toEqual({ refusal: "no code" });
  expect(getCardsState().collection).toEqual({ "01": 2 });
});

test("the newest 100 sent cards and 200 received codes are stored; invalid entries are not shown", () => {
  // 100 valid entries, then three that the history leaves out: a code of card "01" stored for card
  // "02", an empty object and null.
  const sentTransfers = [
    ...Array.from({ length: 100 }, (_, i) => ({ cardId: "01", code: `01${letters(i)}`, sentAt: "" })),
    ...[{ cardId: "02", code: "01ZZZZ", sentAt: "" }, {}, null],
  ];
  hold({ sentTransfers, usedCodes: Array.from({ length: 200 }, (_, i) => `02${letters(i)}`) });
  expect(getCardTransferHistory()).toHaveLength(100);
  expect(receiveCard("01AAAA")).toEqual({ refusal: "own code" });
  // Sending adds an entry at the end, and the cut to 100 drops the oldest ones. 01AAAA is among
  // them, so this device no longer knows it as its own and accepts it.
  sendCard(zero);
  expect(receiveCard("01AAAA")).toMatchObject({ card: zero });
  // Receiving 01AAAA pushed 02AAAA out of the 200 used codes, so it counts as new. Receiving it
  // pushes out 02AAAB in turn, and 02AAAC is the oldest code still refused.
  expect(receiveCard("02AAAA")).toMatchObject({ count: 1 });
  expect(receiveCard("02AAAC")).toEqual({ refusal: "used" });
  expect(getCardsState().usedCodes).toHaveLength(200);
});
