/*
 * Checks what happens to a duel card that is won while the device has no space left. Both tests
 * let each write to the storage fail, win a card and then free the storage again. The first
 * follows the later attempts on the device across a change of player. The second follows the card
 * to the account and back.
 */
import { afterEach, expect, test, vi } from "vitest";
import { currentOwner } from "../../core/record/owner.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { getCardsState } from "../../game/cards/card-state.ts";
import { renderDuelCard, winDuelCard } from "./duel-card.ts";

// Both tests play as the same player, so cards left by the first would be counted in the second.
afterEach(() => localStorage.clear());

test("a card won on a full device is stored later, and only for the player who won it", async () => {
  saveProfile({ playerId: "player_lea000000000" });
  const cards = () => Object.values(getCardsState().collection);
  const saves = () => saveData(loadData());
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  const won = winDuelCard({ rarity: "rare", reason: "duel_won", accuracy: 90, winnerId: "" }, currentOwner())!;
  document.body.innerHTML = `<div>${renderDuelCard(won).markup}</div>`;
  expect([document.body.textContent, cards()]).toEqual([expect.stringContaining("attend"), []]);

  full.mockRestore();
  // This save starts a new attempt, but storeCard stops because the winner is not the current
  // player. The short wait gives the delayed attempt time to run.
  saveProfile({ playerId: "player_tom000000000" });
  await new Promise((done) => setTimeout(done, 10));
  expect(cards()).toEqual([]);
  saveProfile({ playerId: "player_lea000000000" });
  await vi.waitFor(() => expect(cards()).toEqual([1]));
  expect(document.querySelector(".duel-card")).not.toBeNull();
  // One more save must not add a second copy, since the listener ends once the card is stored.
  saves();
  await new Promise((done) => setTimeout(done, 10));
  expect(cards()).toEqual([1]);
});

test("a card that cannot be stored here is sent to the account, and not counted twice when the account brings it back", async () => {
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ playerId: "player_lea000000000", accountToken: "t".repeat(48) });
  const sent: string[] = [];
  vi.spyOn(globalThis, "fetch").mockImplementation(async (_, options) => {
    sent.push(String(options?.body));
    return new Response('{"ok":true}');
  });
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  const won = winDuelCard({ rarity: "rare", reason: "duel_won", accuracy: 90, winnerId: "" }, currentOwner())!;
  document.body.innerHTML = `<div>${renderDuelCard(won).markup}</div>`;
  await vi.waitFor(() => expect(document.body.textContent).toContain("Ton compte garde ta carte"));
  const { cards } = JSON.parse(sent.at(-1)!).profileData;
  expect(cards.collection).toEqual({ [won.card.id]: 1 });

  full.mockRestore();
  const data = loadData();
  // Plays the part of the synchronised account. The collection already holds one copy, which is
  // the number storeCard expects, so it marks the card as stored without adding another.
  data.profile.cards = cards;
  saveData(data);
  await vi.waitFor(() => expect(won.isStored).toBe(true));
  expect(getCardsState().collection).toEqual({ [won.card.id]: 1 });
});
