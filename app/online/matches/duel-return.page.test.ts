/*
 * Checks that a duel left after the player's own game was over is settled on return, and only
 * once. A kept duel is written to localStorage, `returnToDuel` takes it and asks the mocked
 * server, and the rewards are read from the toast, the card collection and the stored badges.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { getCardsState } from "../../game/cards/card-state.ts";
import "../../modes/session/mode-badges.ts";
import { RoomClient } from "../client/room-client.ts";
import { returnToDuel } from "./duel-play.ts";

const ME = "player_lea000000000";
const match = {
  ...{ roomCode: "AB23CD", seed: 7, level: "cm1", startsAt: "", friendly: false },
  opponent: { playerId: "player_tom", playerName: "Tom", elo: 1000 },
};
const end = {
  type: "duel_finished",
  duel: {
    ...{ status: "finished", winner: ME, results: { [ME]: { score: 40 }, player_tom: { score: 10 } } },
    cardReward: { winnerId: ME, rarity: "rare", reason: "duel_won", accuracy: 90 },
  },
  rankings: { [ME]: { elo: 1120, wins: 10, losses: 3 } },
};

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  localStorage.clear();
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ playerId: ME, accountToken: "t".repeat(48) });
  const game = { score: 40, correct: 4, answers: 4, combo: 4 };
  // Left one hour ago, which is within the six hours a duel is kept. It names no page, so there is
  // no wait for an earlier page to end.
  const left = { playerId: ME, match, at: Date.now() - 3_600_000, isOver: true, endsAt: 0, game };
  localStorage.setItem("tallyfox_duel", JSON.stringify(left));
});

test("a player who closed the page before the opponent had finished gets result, card and badges on return, once", async () => {
  const ask = vi.spyOn(RoomClient, "fetchDuelStatus").mockResolvedValue(end as never);
  expect(await returnToDuel()).toBe(false);
  // The promise above may settle before the rewards are given, so the toast is awaited.
  await vi.waitFor(() => expect(document.querySelectorAll(".toast")).toHaveLength(1));
  expect(Object.values(getCardsState().collection)).toEqual([1]);
  const badges = loadData().badges.map(({ id }) => id);
  expect(badges).toEqual(["duel_premier", "duel_victoire", "duel_10_wins", "duel_rang_argent"]);
  // The first return has removed the kept duel, so this one finds nothing and sends no request.
  expect(await returnToDuel()).toBe(false);
  expect(ask).toHaveBeenCalledOnce();
});
