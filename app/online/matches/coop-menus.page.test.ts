/*
 * Checks that a player who moves to another screen while a join request is running stays there,
 * and that the room joined too late is left again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { runningActivity } from "../../core/activity.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { demarrerCoopRejoindre } from "./coop-menus.ts";

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  localStorage.clear();
});

test("leaving before the server has opened the room keeps the new screen, and tells the server", async () => {
  saveSettings({ rgpdConsent: true });
  saveProfile({ playerId: "player_me0000000000", accountToken: "t".repeat(48), onlinePseudo: "Nina7" });
  // Replaced by the promise's `resolve` below, so the test decides when the server answers.
  let open = (_: { ok: true; room: CoopRoomView }) => {};
  vi.spyOn(RoomClient, "joinCoopRoom").mockReturnValue(new Promise((resolve) => (open = resolve)));
  const leave = vi.spyOn(RoomClient, "leaveCoopRoom").mockResolvedValue({ ok: true });
  // The code is typed in lower case, while the room and the expected leave call use upper case.
  renderScreen({ navSection: "home", title: "Rejoindre", content: html`<input id="coopJoinCode" value="abc234">` });
  const joining = demarrerCoopRejoindre();
  // The request is still pending here; this order creates the late answer.
  renderScreen({ navSection: "home", title: "Ailleurs", content: html`` });
  open({ ok: true, room: { code: "ABC234", status: "waiting", hostName: "Tom" } as CoopRoomView });
  await joining;
  // No activity may remain either, or the player would still count as being in a game.
  expect([document.querySelector("h1")!.textContent, runningActivity()]).toEqual(["Ailleurs", null]);
  expect(leave.mock.lastCall![1]).toMatchObject({ code: "ABC234", playerId: "player_me0000000000" });
});
