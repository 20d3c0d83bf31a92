/*
 * Feeds three made-up states of one room to the teacher's live screen and compares its counts and
 * closing sentence. `room` builds a state from the ids that have a result, and `show` passes it on
 * through a replaced `sendRoomPresence`, then reads the page. The presence list stays the same
 * throughout, so only the results and the end of the round change the numbers.
 */
import { expect, test, vi } from "vitest";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import { menuSuiviLiveEnseignant } from "./live-follow.ts";

test("a round ends with its last pupil, not when a fast pupil has closed the page", async () => {
  document.body.innerHTML = '<main id="app"></main>';
  saveSettings({ rgpdConsent: true, offlineMode: false });
  saveProfile({ roomCode: "AB23CD45", isTeacherHost: true, adminKey: "key" });
  const round = { id: "m1", startsAt: "2026-01-01T08:00:00.000Z" };
  const pupil = (playerId: string, status: string) => ({ playerId, studentName: playerId, status, lastScore: 5 });
  const result = (playerId: string) => ({ playerId, studentName: playerId, score: 9, accuracy: 100 });
  const room = (finished: readonly string[], isOver = false) => ({
    ...{ roomCode: "AB23CD45", currentRound: isOver ? null : round, latestRoundDetails: null },
    presence: [pupil("Ana", "left"), pupil("Bob", "connected"), pupil("Cyd", "playing_round")],
    leaderboard: { players: finished.map((id) => ({ ...result(id), updatedAt: "2026-01-01T08:01:00.000Z" })) },
    tournament: { rounds: isOver ? [{ ...round, status: "finished" }] : [] },
  });
  const show = async (seen: object) => {
    vi.spyOn(RoomClient, "sendRoomPresence").mockResolvedValue(seen as RoomView);
    menuSuiviLiveEnseignant();
    // The screen first draws zeros and fills in after the answer, so a count other than "0" shows
    // that the new state has arrived.
    await vi.waitFor(() => expect(document.querySelector(".class-counts .is-done strong")?.textContent).not.toBe("0"));
    return [...document.querySelectorAll(".class-counts strong, .class-over h2")].map((n) => n.textContent);
  };
  // Present is 2 results plus Cyd, so 3, although Ana has left; finished is 2, and only Cyd is
  // still running.
  expect(await show(room(["Ana", "Bob"]))).toEqual(["3", "2", "1"]);
  // Cyd was away when the round ended, and still calculates after coming back.
  expect(await show(room(["Ana", "Bob"], true))).toEqual(["3", "2", "1", "La manche est close."]);
  expect(await show(room(["Ana", "Bob", "Cyd"], true))).toEqual(["3", "3", "0", "Tous les élèves ont terminé !"]);
});
