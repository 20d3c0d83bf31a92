import { afterEach, expect, test, vi } from "vitest";
import { loadData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { duelSession } from "../matches/duel-session.ts";
import { rejoindreClasseDirecte } from "./join-room.ts";

afterEach(() => vi.restoreAllMocks());

test("nobody is given an opponent who has gone to his class", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  const player = { playerId: "player_lea000000000", accountToken: "t".repeat(48) };
  saveProfile({ ...player, studentName: "Léa" });
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, activeMode: "online" });
  duelSession.search = { ...player, level: "cm1", active: true };
  const asked: string[] = [];
  vi.spyOn(window, "fetch").mockImplementation(async (address, { method = "GET" } = {}) => {
    const { pathname } = new URL(String(address));
    // Every account makes itself known first.
    if (pathname === "/api/account/sync") return new Response('{"ok":true}');
    asked.push(`${method} ${pathname}`);
    return new Response('{"ok":false}', { status: 404 });
  });
  await rejoindreClasseDirecte("AB23CD45", "http://127.0.0.1:31845");
  expect(asked[0]).toBe("DELETE /api/matchmaking/cancel/player_lea000000000");
  expect(asked[1]).toContain("/api/rooms/AB23CD45/");
  expect([duelSession.search, loadData().settings.activeMode]).toEqual([null, "classroom"]);
});
