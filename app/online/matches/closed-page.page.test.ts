/*
 * Checks what a player finds after a page has vanished in the middle of an online game. Each test
 * stores a note with `noteOpenGame`, then calls `tellOfClosedGame` and looks at the lobby, the
 * toast or the stored note. The stubs given to `offer` stand for the screens that the code reaches
 * through `page`.
 */
import { beforeEach, expect, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { offer } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { RoomClient } from "../client/room-client.ts";
import { forgetOpenGame, noteOpenGame, tellOfClosedGame } from "./closed-page.ts";

const KEY = "tallyfox_closed_game";
const afficherLobbyBR = vi.fn();
const rejoindreCoop = vi.fn();
const toast = () => document.querySelector<HTMLElement>(".toast")?.innerText ?? "";

/** Stores the note of a game whose page no longer exists. */
function kill(how: Parameters<typeof noteOpenGame>[0], change: object = {}): void {
  noteOpenGame(how, "AB23CD");
  // The note must be copied before `forgetOpenGame`, which erases it but also removes the listener
  // that would write it again. It then goes back under a page id that no open page has.
  const note = JSON.parse(localStorage.getItem(KEY)!);
  forgetOpenGame();
  localStorage.setItem(KEY, JSON.stringify({ ...note, page: "gone", ...change }));
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  localStorage.clear();
  vi.clearAllMocks();
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ playerId: "player_lea000000000" });
  offer({ afficherLobbyBR, rejoindreCoop });
});

test("a player whose page was ended by the browser returns to the arena, or reads that the game has stopped", async () => {
  const leave = vi.spyOn(RoomClient, "leavePermanentRoom").mockResolvedValue({ ok: true } as never);
  kill("arena");
  // The first call erases the note, so the second must not open the lobby again.
  for (let i = 0; i < 2; i++) await tellOfClosedGame();
  expect(afficherLobbyBR.mock.calls).toEqual([["AB23CD"]]);
  expect(toast()).toBe("");

  kill("salon");
  await tellOfClosedGame();
  expect(toast()).toContain("Ta partie en ligne s’est arrêtée");
  // The arena came back without leaving its room, so this single call is the salon's.
  expect(leave).toHaveBeenCalledOnce();

  kill("coop");
  await tellOfClosedGame();
  [...document.querySelectorAll("button")].find(({ innerText }) => innerText.includes("Rejoindre"))!.click();
  expect(rejoindreCoop.mock.calls).toEqual([["AB23CD"]]);
});

test.each([
  ["another player uses the device now", { playerId: "player_tom000000000" }],
  ["it was long ago", { at: Date.now() - 3_600_000 }],
])("the page does not return to an arena when %s", async (_, change) => {
  // The age in the second case is 3,600,000 ms, beyond the 600,000 ms allowed for a page that was
  // ended.
  kill("arena", change);
  await tellOfClosedGame();
  expect(afficherLobbyBR).not.toHaveBeenCalled();
});

test.each(["https", "http"])("a second page opened by %s leaves the first one its game", async (protocol) => {
  // Browsers offer `navigator.locks` only in secure contexts, so a page on plain http has to
  // manage without it.
  if (protocol === "http") vi.spyOn(navigator, "locks", "get").mockReturnValue(undefined as never);
  noteOpenGame("arena", "AB23CD");
  await tellOfClosedGame();
  expect(afficherLobbyBR).not.toHaveBeenCalled();
  expect(localStorage.getItem(KEY)).toContain("AB23CD");
  forgetOpenGame();
  expect(localStorage.getItem(KEY)).toBeNull();
});
