/*
 * Plays the conquest through its page while the test supplies the server's answers. Most of the
 * flow starts with a room opened by `showRooms` or a press on the home screen; newer views then
 * come in through `conquestAcceptRoom` or a poll. The checks look at the visible text, the focus,
 * the stored room code and the match history. The document, the storage, the room client and the
 * current visit are shared by all tests, so the hooks build them up and reset them around each
 * one.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stopActivity } from "../../core/activity.ts";
import { page } from "../../core/page.ts";
import { loadData } from "../../core/record/storage.ts";
import "../../core/screen/page-listeners.ts";
import "../../game/area.ts";
import { seat } from "../../home/pages/home.fixture.ts";
import { menuChoixRole } from "../../home/pages/homes.ts";
import type { ConquestRoomView } from "../../rules/conquest/room-view.ts";
import "../../texts/area.ts";
import { requestError } from "../client/request-error.ts";
import { RoomClient } from "../client/room-client.ts";
import { tellOfClosedGame } from "../matches/closed-page.ts";
import { conquestAcceptRoom } from "./conquest-follow.ts";
import { quitterConquete } from "./conquest-leave.ts";
import { answerWith, building, openConquestHome, pressCreate, roomAt, showRooms } from "./conquest-match.fixture.ts";
import { currentVisit } from "./conquest-session.ts";

/**
 * A copy taken before any test changes the client. `afterEach` hands it back; a plain reference
 * would change along with the client.
 */
const real = { ...RoomClient };
/**
 * The `!` only satisfies the type checker. A missing element gives null, and the test fails where
 * that null is first used.
 */
const $ = (selector: string) => document.querySelector<HTMLElement>(`#app ${selector}`)!;
const shown = () => document.getElementById("app")!.innerText;
const resume = () => loadData().settings.conquestResume;
const matches = () => loadData().historique.filter(({ operation }) => operation === "conquete");

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  seat();
  page.menuAccueilEnLigne = vi.fn();
});
afterEach(() => {
  // Two tests end with fake timers still on, so the real clock is restored here.
  vi.useRealTimers();
  // Ends the visit, which stops the polling and the clock and books the play time. The storage is
  // cleared afterwards, so nothing saved at this point reaches the next test.
  stopActivity();
  answerWith(real);
  delete page.menuAccueilEnLigne;
  localStorage.clear();
});

test("a newer view of the same round keeps focus and selection, and an older one is ignored", async () => {
  const room = building(roomAt({ status: "playing", round: 2 }), 6, 0);
  const session = await showRooms(room);
  const token = $('[data-conquest-token="1"]');
  token.focus();
  token.click();
  // The callback can stay empty, because `takeRecords` fetches the pending changes directly after
  // the click. Observing starts after the first number is selected, so only the second click is
  // measured.
  const seen = new MutationObserver(() => {});
  seen.observe($("[data-conquest]"), { childList: true, subtree: true });
  $('[data-conquest-token="2"]').click();
  // Only the text of the calculation is redrawn.
  expect(seen.takeRecords().map(({ target }) => (target as Element).className)).toEqual(["conquest-sum num"]);

  const teams = { red: { committed: false }, blue: { committed: true } };
  // Same round, one revision higher, and only the other camp's state differs. The button must
  // therefore remain the same element, still focused and pressed.
  conquestAcceptRoom(session, { ...room, revision: room.revision + 1, teams });
  expect(shown()).toContain("A validé");
  expect(document.activeElement).toBe(token);
  expect(token.ariaPressed).toBe("true");
  // This view has the original revision, one behind the view just accepted, so its lobby must not
  // replace the board.
  conquestAcceptRoom(session, { ...room, status: "lobby" });
  expect(shown()).toContain("A validé");

  // The partner's step changes the numbers, so the selection is cleared.
  const next = { ...building(room, 6, 1), revision: room.revision + 2 };
  conquestAcceptRoom(session, next);
  expect(session.tokenSelection).toEqual([]);
  // The number that had the focus can no longer hold it, so `redrawWithFocus` moves the focus to
  // the workshop's heading.
  expect(document.activeElement).toBe($(".conquest-work h2"));
});

test("the reason for a refused move stays until the player acts or the round ends", async () => {
  const refusal = "Le calcul de ton camp a changé. Actualise avant de jouer.";
  const room = building(roomAt({ status: "playing", round: 2 }), 6, 1);
  const session = await showRooms(room);
  const resetConquest = vi.fn().mockRejectedValue(requestError(refusal, { status: 409 }));
  answerWith({ resetConquest, getConquest: async () => ({ ok: true, room: { ...room, revision: 99 } }) });
  $(".conquest-actions .icon-btn").click();
  await vi.waitFor(() => expect(shown()).toContain(refusal));
  // Polls at once instead of waiting for the next turn. Revision 99 makes the reply newer, which
  // shows that a new view of the same round does not remove the message.
  await session.follower!.ask();
  expect([session.room.revision, shown().includes(refusal)]).toEqual([99, true]);
  conquestAcceptRoom(session, { ...roomAt({ status: "reveal", round: 2 }), revision: 100 });
  expect(shown()).not.toContain(refusal);
});

// After round 5 the text can promise another round; after round 6 it cannot.
test.each([
  [5, "Une nouvelle occasion à la manche suivante."],
  [6, "Pas de case choisie."],
])("a camp without a new cell in round %i reads: %s", async (round, text) => {
  const room = roomAt({ status: "reveal", round: 6 });
  // Both round numbers are changed together, so the room and its last round agree.
  await showRooms({ ...room, round, lastRound: { ...room.lastRound!, round } });
  expect($(".round-camp[data-team=red]").innerText).toContain(text);
});

test("a room that arrives after the player has gone is left again", async () => {
  const room = roomAt({ status: "lobby" });
  // A placeholder until the room is requested. From then on it resolves that request, so the test
  // decides when the reply arrives.
  let arrive = (_: { ok: true; room: ConquestRoomView }) => {};
  const leaveConquest = vi.fn(real.leaveConquest).mockResolvedValue({ ok: true, left: true });
  answerWith({ createConquest: () => new Promise((resolve) => (arrive = resolve)), leaveConquest });
  openConquestHome();
  pressCreate();
  // The player moves to another screen while the request is still pending.
  menuChoixRole();
  const home = shown();
  arrive({ ok: true, room });
  await vi.waitFor(() => expect(leaveConquest).toHaveBeenCalled());
  expect(leaveConquest.mock.lastCall![1]).toMatchObject({ code: room.code, matchId: room.matchId });
  // The late reply changes nothing on the page: same screen, no stored code, no visit.
  expect([shown(), resume(), currentVisit()]).toEqual([home, undefined, undefined]);
});

// With 404 or 403 the player has no seat there, so leaving counts as done. A 500 leaves that open:
// the code stays stored and the retry button appears.
test.each([
  ["the server forgot the room", requestError("Cette salle n’existe plus.", { status: 404 }), true],
  ["an earlier answer was lost", requestError("Tu ne fais pas partie de cette salle.", { status: 403 }), true],
  ["the server is in trouble", requestError("Serveur de salle indisponible", { status: 500 }), false],
])("leaving tells whether the player is out when %s", async (_, error, isOut) => {
  await showRooms(roomAt({ status: "lobby" }));
  answerWith({ leaveConquest: () => Promise.reject(error) });
  expect(await quitterConquete()).toBe(isOut);
  expect(resume()).toEqual(isOut ? undefined : expect.objectContaining({ code: "K7QX4M" }));
  expect(shown().includes("Réessayer le départ")).toBe(!isOut);
});

test("a match counts once, even if the next one was prepared before its result was shown", async () => {
  const reveal = roomAt({ status: "reveal", round: 6 });
  const over = roomAt({ status: "finished", round: 6 });
  const { matchId, level, result, me } = over;
  const teams = { [me.playerId]: "red" as const };
  const previousMatch = { matchId, level, result: result!, teams };
  const again = { ...roomAt({ status: "lobby" }), matchId: "f".repeat(32), revision: 99, previousMatch };
  // The page goes from the reveal straight to the next lobby and never gets the finished view. The
  // player is red in `previousMatch` but blue in the new room, so the score must come from the old
  // camp.
  const session = await showRooms(reveal, { ...again, me: { ...again.me, team: "blue" } });
  expect(matches()).toMatchObject([{ score: over.scores.red, metadata: { won: false, alignmentBonus: true } }]);
  expect(shown()).toContain("Une belle bataille de nombres.");
  conquestAcceptRoom(session, { ...again, revision: 100 });
  // After a reload the page still shows the reward of the match.
  const earned = () => $(".earned-line").innerText;
  const before = earned();
  // The first digit may not be zero, so "+0" would fail.
  expect(before).toMatch(/^\+[1-9]/);
  await showRooms(over);
  expect([matches().length, earned()]).toEqual([1, before]);
});

test("a player who is still in another room is offered to return to it or to leave it", async () => {
  const room = roomAt({ status: "lobby" });
  const leaveConquest = vi.fn(async () => ({ ok: true, left: true as const }));
  const refusal = requestError("Quitte d’abord ton autre salle de Conquête.", { status: 409 });
  answerWith({
    createConquest: () => Promise.reject(refusal),
    getConquest: async () => ({ ok: true, room }),
    leaveConquest,
  });
  openConquestHome();
  pressCreate();
  await vi.waitFor(() => expect(shown()).toContain("Vous êtes encore dans un autre salon."));
  expect(shown()).toContain("Reprendre le salon");
  $(".conquest-resume .text-btn").click();
  await vi.waitFor(() => expect(shown()).toContain(`Vous avez quitté le salon ${room.code}.`));
  expect(leaveConquest).toHaveBeenCalledWith(
    expect.anything(),
    expect.objectContaining({ code: room.code, matchId: room.matchId }),
  );
  expect(resume()).toBeUndefined();
});

test("polls less often while the server does not answer", async () => {
  // `Date` is faked along with the timeouts, so the recorded times follow the advanced clock.
  vi.useFakeTimers({ toFake: ["Date", "setTimeout", "clearTimeout"] });
  await showRooms(roomAt({ status: "lobby" }));
  const asked: number[] = [];
  let isDown = true;
  answerWith({
    getConquest: async () => {
      asked.push(Date.now());
      if (isDown) throw requestError("Connexion impossible : offline");
      return { ok: true, room: roomAt({ status: "lobby" }) };
    },
  });
  await vi.advanceTimersByTimeAsync(30_000);
  expect(shown()).toContain("Connexion interrompue.");
  isDown = false;
  await vi.advanceTimersByTimeAsync(12_000);
  const pauses = asked.slice(1).map((time, i) => (time - asked[i]!) / 1000);
  // The pause doubles from 2.4 to 4.8 to 9.6 seconds and then stays there. The fifth poll comes
  // 2.4 + 4.8 + 9.6 + 9.6 = 26.4 seconds after the first and still fails. The sixth, at 36
  // seconds, succeeds, so the pauses after it drop to 1.2.
  expect(pauses.slice(0, 7)).toEqual([2.4, 4.8, 9.6, 9.6, 9.6, 1.2, 1.2]);
  expect(shown()).not.toContain("Connexion interrompue.");
});

test("a reload returns the player to the seat, once and only for a short time", async () => {
  const room = roomAt({ status: "playing", round: 2 });
  const joinConquest = vi.fn().mockResolvedValue({ ok: true, room });
  // Imitates a reload: the page announces its end, then the visit in memory is dropped. Only what
  // was stored can bring the player back.
  const reload = () => {
    window.dispatchEvent(new PageTransitionEvent("pagehide"));
    stopActivity();
  };
  await showRooms(room);
  const leaveConquest = vi.fn();
  answerWith({ joinConquest, leaveConquest, getConquest: async () => ({ ok: true, room }) });
  reload();
  await tellOfClosedGame();
  await vi.waitFor(() => expect(currentVisit()?.session?.room.code).toBe(room.code));
  reload();
  await tellOfClosedGame();
  // The player has opened another screen before the reply arrives, and must not lose the seat because of that.
  stopActivity();
  // A reply that must have no effect leaves nothing to wait for, so the test gives it a short
  // fixed time.
  await new Promise((done) => setTimeout(done, 20));
  expect([joinConquest.mock.calls.length, leaveConquest.mock.calls]).toEqual([2, []]);

  await showRooms(room);
  reload();
  // Two minutes later the return is no longer offered. Neither of the two calls below joins, so
  // the count stays at 2.
  vi.useFakeTimers({ now: Date.now() + 120_000 });
  for (let i = 0; i < 2; i++) await tellOfClosedGame();
  expect([joinConquest.mock.calls.length, currentVisit()]).toEqual([2, undefined]);
});
