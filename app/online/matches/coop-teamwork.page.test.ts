/*
 * Plays the team action of the co-operative fight in a real browser page. Before each test this
 * player enters a room as host, with a full meter and the partner's vote for the attack already in
 * it. The server client is replaced, so a test decides how and when a vote is answered, and then
 * reads the status line, the panel or the session. The room changes only through the reply to a
 * vote or by direct assignment.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page as browserWindow } from "vitest/browser";
import { questionSuivante } from "../../game/play/question-screen.ts";
import "../../core/screen/page-listeners.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { shareWindow } from "../../core/screen/shared-height.ts";
import type { CoopRoomView } from "../../rules/replies/live-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { enterCoopRoom } from "./coop-room.ts";
import { coopSession } from "./coop-session.ts";
import "../../style.css";
import "../../after-home.css";

// Only this flag is replaced, the rest of the module stays real. Vitest moves the call above the
// imports, so modules that read the flag while loading see it too.
vi.mock("/app/core/device.ts", async (original) => ({ ...(await original<object>()), IS_MOBILE_APP: true }));

/**
 * The same id is the host of the room, the saved profile and the key of the own vote, so that the
 * panel recognises this player.
 */
const ME = "player_me0000000000";

/** With `charge` 6 the meter is full. With a higher `cycle` the team has acted and begins to fill it again. */
const roomWith = (revision: number, cycle: number, charge: number, votes = {}) =>
  ({
    ...{ code: "K7MP2X", bossId: "dragon", bossName: "Dragon des Chiffres", bossHp: 124, bossMaxHp: 200, revision },
    ...{ sharedLives: 5, sharedLivesMax: 5, niveau: "cm1", operation: "multiplication", hostId: ME, guestId: "tom" },
    ...{ status: "playing", startedAt: "2026-03-10T16:30:00Z", playerStats: {} },
    teamwork: { schema: 1, enabled: true, cycle, charge, target: 6, votes, guard: false },
  }) as unknown as CoopRoomView;

const status = () => document.getElementById("coopTeamworkStatus")!;
const strike = () =>
  [...document.querySelectorAll("button")].find(({ textContent }) => textContent!.includes("Attaque combinée"))!;

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  shareWindow(document.getElementById("app")!);
  // The game is measured with the shell around it.
  saveSettings({ rgpdConsent: true, onboardingCompleted: true });
  saveProfile({ playerId: ME, accountToken: "t".repeat(48), onlinePseudo: "Nina7" });
  // The stream never speaks and the request below never settles, so no update can replace the room
  // that a test has set.
  vi.spyOn(RoomClient, "connectCoopEvents").mockReturnValue({ close() {} } as never);
  vi.spyOn(RoomClient, "fetchCoopRoom").mockReturnValue(new Promise(() => {}));
  enterCoopRoom(roomWith(1, 0, 6, { tom: "attack" }), true);
});

test("on a phone the message about the vote and the whole keypad are visible", async () => {
  const vote = vi.spyOn(RoomClient, "chooseCoopTeamwork");
  // Revision 2 is newer than the room's 1, so the snapshot is accepted. Cycle and charge stay the
  // same, which keeps the message of the vote visible.
  const chosen = roomWith(2, 0, 6, { [ME]: "attack" });
  const before = [innerWidth, innerHeight] as const;
  const hidden: string[] = [];
  for (const [text, reply] of [
    ["Le choix n’a pas été confirmé.", () => Promise.reject(new Error("offline"))],
    ["Ton choix est prêt.", async () => ({ ok: true, room: chosen, activated: null })],
  ] as const) {
    vote.mockImplementationOnce(reply as never);
    strike().click();
    await vi.waitFor(() => expect(status().textContent).toContain(text));
    for (const [width, height] of [
      [360, 560],
      [375, 553],
      [390, 664],
      [667, 331],
      [740, 360],
    ] as const) {
      await browserWindow.viewport(width, height);
      // The page only reacts to its new size in the next frame.
      await new Promise(requestAnimationFrame);
      const { left, top, right, bottom } = status().getBoundingClientRect();
      const keypad = document.querySelector(".numpad-ok")!.getBoundingClientRect();
      // The layout may round by half a pixel.
      const isSeen = document.elementFromPoint((left + right) / 2, (top + bottom) / 2) === status();
      // The topmost element in the middle of the message must be the message itself, so one that
      // is covered or outside the window fails.
      if (!isSeen || keypad.bottom > height + 0.5)
        hidden.push(`${width} × ${height}: ${text} ${isSeen} ${keypad.bottom}`);
    }
  }
  // Restored before the check, because a failed expectation throws and would leave the last size
  // to the next test.
  await browserWindow.viewport(...before);
  expect(hidden).toEqual([]);
});

test("the panel of the team's goals keeps its open or closed state from one question to the next", () => {
  const details = () => document.querySelector<HTMLDetailsElement>("#coopMissionHud > details")!;
  // Both values are tried, so a fixed default cannot pass. The comparison with the former element
  // proves that the panel was really rebuilt.
  for (const open of [true, false]) {
    const before = details();
    before.open = open;
    questionSuivante();
    expect([details() !== before, details().open]).toEqual([true, open]);
  }
});

test("a lost reply shows no error once the team has acted", async () => {
  let lose = (_: Error) => {};
  vi.spyOn(RoomClient, "chooseCoopTeamwork").mockReturnValue(new Promise((_, reject) => (lose = reject)));
  strike().click();
  const session = coopSession.now!;
  // The stage goes from "0:true" to "1:false", while the error is filed under "0:true" and is
  // therefore hidden. With a charge of 0 the line would announce the team action instead of being
  // empty.
  session.room = roomWith(3, 1, 1);
  lose(new Error("timeout"));
  await vi.waitFor(() => expect(session.powerBusy).toBe(false));
  expect(status().textContent).toBe("");
});
