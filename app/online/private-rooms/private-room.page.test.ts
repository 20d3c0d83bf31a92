/*
 * Checks private rooms from the outside: real screens are drawn into a page, buttons are clicked,
 * and the RoomClient calls that a test needs are replaced by spies. Each test starts from empty
 * storage with a consenting player who may play online. Rooms are built by roomOf from a short
 * table of scores, and most tests then enter with enterPrivateRoom and wait until the page shows
 * the expected state. Since the lobby draws after asynchronous answers, such checks are repeated
 * with vi.waitFor.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { runningActivity } from "../../core/activity.ts";
import { page } from "../../core/page.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { dispatchUiAction } from "../../core/screen/actions.ts";
import { html } from "../../core/screen/markup.ts";
import { renderScreen } from "../../core/screen/screen.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import { requestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import "../../texts/area.ts";
import "../home/online-home.ts";
import { enterPrivateRoom, menuLobbySalonPrive } from "./private-room.ts";
import { menuSalleLibreEnLigne } from "./private-room-menu.ts";
import { renderRanking } from "./private-round-result.ts";

const ME = "player_me0000000000";
const app = () => document.getElementById("app")!;

/** The score of each player. Null: still playing. Undefined: has joined without playing. */
function roomOf(scores: Readonly<Record<string, number | null | undefined>>): RoomView {
  const names = Object.entries(scores);
  // Only a number makes a result, so a score of 0 would count as finished, while null and
  // undefined leave the player out of the ranking.
  const players = names.flatMap(([playerId, score]) =>
    typeof score === "number"
      ? [{ playerId, studentName: playerId, score, accuracy: 90, updatedAt: "2026-03-02" }]
      : [],
  );
  // Everyone in the table is present in the room, including those without a result. Only null
  // gives the status that the headline reads as still playing.
  const presence = names.map(([playerId, score]) => ({
    ...{ playerId, studentName: playerId, isTeacher: false },
    status: score === null ? "playing_round" : "connected",
  }));
  // The cast is needed because only some fields of a room are filled in. No round is current, but
  // the tournament holds one, so there is a last round whose results can be ranked.
  return {
    ...{ roomCode: "AB23CD45", roomName: "Club & Co", teacherName: "Tom", leaderboard: { players }, presence },
    ...{ currentRound: null, tournament: { rounds: [{ startsAt: "2026-03-01" }] }, updatedAt: "2026-03-02" },
  } as unknown as RoomView;
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  // Buttons drawn with uiActionAttrs do nothing by themselves; this listener on the document
  // carries out their clicks.
  document.addEventListener("click", dispatchUiAction);
  localStorage.clear();
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true, parentBlockOnline: false });
  // The real name and the online name differ on purpose, so that a later test can tell which of
  // them is sent.
  saveProfile({ playerId: ME, accountToken: "t".repeat(48), studentName: "Léa Martin", onlinePseudo: "Nina7" });
  // Vitest runs the returned function after each test. Without it the listeners would pile up on
  // the shared document.
  return () => document.removeEventListener("click", dispatchUiAction);
});

// Covers a win, a loss, a tie, unfinished players and a lone result. The name with a tag in it
// also checks escaping: it must appear as text, not turn into an element.
test.each([
  [{ [ME]: 50, Tom: 40 }, "Tu gagnes la manche !"],
  [{ [ME]: 50, "<b>Tom": 60 }, "<b>Tom gagne la manche !"],
  [{ [ME]: 50, Tom: 50, Zoé: 10 }, "Égalité !"],
  [{ [ME]: 50, Tom: null, Zoé: null }, "Tom, Zoé jouent encore…"],
  [{ [ME]: 50, Tom: undefined }, "Manche terminée"],
])("a round: %o", (scores, headline) => {
  app().innerHTML = renderRanking(roomOf(scores))!.markup;
  expect(app().querySelector("h2")!.innerText.trim()).toBe(headline);
});

test("every screen tells whether parents or the offline mode block online play", () => {
  for (const open of [menuSalleLibreEnLigne, menuLobbySalonPrive]) {
    // With both blocks set, the parents' message must win. Only the parents' block is then lifted,
    // so the offline message shows that the other setting was kept.
    saveSettings({ parentBlockOnline: true, offlineMode: true });
    open();
    expect(app().innerText).toContain("désactivé par un parent");
    saveSettings({ parentBlockOnline: false });
    open();
    expect(app().innerText).toContain("Mode hors ligne actif");
  }
});

test("a failed start shows its reason, and after leaving nothing is sent or shown any more", async () => {
  const told = vi.spyOn(RoomClient, "sendRoomPresence").mockResolvedValue(roomOf({ [ME]: undefined, Tom: undefined }));
  const left = vi.spyOn(RoomClient, "leaveRoom").mockResolvedValue({ ok: true });
  vi.spyOn(RoomClient, "updateSharedSession").mockRejectedValue(new Error("Serveur de salle indisponible"));
  enterPrivateRoom("AB23CD45", "key");
  // Searched again on each call, because the lobby may be redrawn and an old button would no
  // longer be the one on the page. While it is missing, reading it throws, and vi.waitFor simply
  // tries again.
  const start = () => [...app().querySelectorAll("button")].find((button) => button.innerText.includes("Lancer"))!;
  await vi.waitFor(() => expect(start().disabled).toBe(false));
  // Even the host is announced under the online name and as an ordinary player.
  expect(told.mock.lastCall![0]).toMatchObject({ studentName: "Nina7", isTeacherHost: false });
  start().click();
  await vi.waitFor(() => expect(app().innerText).toContain("Impossible de lancer la partie : Serveur de salle"));

  // Holds back the server's answer until the test calls this function, so that the answer can
  // arrive after the player has left.
  let answer = (_: RoomView) => {};
  told.mockReturnValue(new Promise((resolve) => (answer = resolve)));
  menuLobbySalonPrive();
  app().querySelector<HTMLElement>(".hero-back-btn")!.click();
  expect(left).toHaveBeenCalledOnce();
  renderScreen({ navSection: "home", title: "Ailleurs", content: html`` });
  answer(roomOf({ Tom: 3 }));
  // Gives the late answer time to be handled; checking at once would pass even if it were about to
  // redraw the screen.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(app().innerText).toContain("Ailleurs");
  // After leaving, results of other games are not sent to the room, and a teacher's screens do not take it for a class.
  expect(loadData().profile).toMatchObject({ roomCode: "AB23CD45", hostUrl: "", adminKey: "", isTeacherHost: false });

  // A host who returns to the room is its host again.
  vi.spyOn(RoomClient, "fetchSharedLeaderboard").mockResolvedValue(roomOf({ Tom: undefined }));
  page.menuSalleLibreEnLigne!();
  // Nothing is typed: the field is already filled with the code that stayed in the profile. The
  // start button appearing again shows that the host's key was found in the remembered room.
  app().querySelector<HTMLElement>("#salonJoin .validate-btn")!.click();
  await vi.waitFor(() => expect(start().disabled).toBe(false));
});

test("a player whose time limit is reached does not read that the next round starts by itself", async () => {
  vi.spyOn(RoomClient, "sendRoomPresence").mockResolvedValue(roomOf({ [ME]: 50, Tom: 40 }));
  vi.spyOn(RoomClient, "leaveRoom").mockResolvedValue({ ok: true });
  const data = loadData();
  // Twenty minutes already played today: a limit of 30 leaves time, while a limit of 20 is reached
  // exactly and already counts as used up.
  data.stats.dailyMinutesByDate = { [toLocalDateString(Date.now())]: 20 };
  saveData(data);
  for (const [parentTimeLimit, told] of [
    [30, "Elle commencera toute seule."],
    [20, "Ton temps de jeu est écoulé."],
  ] as const) {
    saveSettings({ parentTimeLimit });
    enterPrivateRoom("AB23CD45");
    await vi.waitFor(() => expect(app().querySelector("#salonNext")!.textContent).toContain(told));
  }
});

test("a player who quit during a round returns for the next one, and after losing the page for the same one", async () => {
  const round = { id: "m1", level: "ce1", operation: "addition", style: "calme", seed: 7, startsAt: "2026-03-01" };
  // The same round m1 appears in two states: finished and without a current round in one room,
  // active in the other.
  const rounds = [{ ...round, status: "finished" }];
  const over = { ...roomOf({ Tom: 50 }), tournament: { rounds } } as unknown as RoomView;
  const running = { ...over, currentRound: { ...round, status: "active" } } as unknown as RoomView;
  const told = vi.spyOn(RoomClient, "sendRoomPresence");
  vi.spyOn(RoomClient, "leaveRoom").mockResolvedValue({ ok: true });
  const comeBack = async (room: RoomView, shown: string) => {
    told.mockResolvedValue(room);
    enterPrivateRoom("AB23CD45");
    await vi.waitFor(() => expect(app().querySelector(shown)).not.toBeNull());
  };
  await comeBack(running, "#answerInput");
  // The player has not left the game, only entered the room again, so the round is resumed
  // although the room already lists it as finished.
  await comeBack(over, "#answerInput");
  runningActivity()!.leave();
  await comeBack(running, "#answerInput");
  runningActivity()!.leave();
  // The same room state as two steps earlier, but after leaving the game: now the result is shown
  // instead of the questions.
  await comeBack(over, ".salon-result");
});

// A status of 0 means that no answer came, and the player stays in the room with a warning. A real
// status such as 404 sends the player back to the menu once enough requests have failed.
test.each([
  ["the network is down", 0, "La connexion est instable."],
  ["the room is closed", 404, "Le salon ne répond plus."],
])("half a minute without an answer: %s", async (_, status, told) => {
  vi.spyOn(RoomClient, "sendRoomPresence").mockResolvedValue(null);
  vi.spyOn(RoomClient, "fetchSharedLeaderboard").mockRejectedValue(requestError("", { status }));
  vi.spyOn(RoomClient, "leaveRoom").mockResolvedValue({ ok: true });
  // Must come before entering, so that the timers of the lobby's polling are the fake ones.
  vi.useFakeTimers({ now: Date.now() });
  enterPrivateRoom("AB23CD45");
  // Five failures three seconds apart are enough to count the room as lost, so thirty seconds
  // leave a clear margin.
  await vi.advanceTimersByTimeAsync(30_000);
  vi.useRealTimers();
  expect(app().innerText).toContain(told);
});
