/*
 * Checks that the pages of rooms recover from a lost connection, first through real screens and
 * then through `followRoom` alone. For the screens, functions of `RoomClient` are replaced by ones
 * that obey the shared `network` object: its state decides whether requests and streams answer,
 * and its newest player's name has to turn up in the text of the page. The later tests hold the
 * streams in their own hands and count polls, openings and closings. All of them run on fake
 * timers, so time passes only when a test advances it.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { stopActivity } from "../../core/activity.ts";
import { page } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import "../../core/screen/page-listeners.ts";
import "../../game/area.ts";
import type { CoopRoomView, LevelRoom } from "../../rules/replies/live-replies.ts";
import type { RoomView } from "../../rules/replies/room-replies.ts";
import "../../texts/area.ts";
import { afficherSalonPermanent } from "../permanent-rooms/permanent-room.ts";
import "../classroom/room-table.ts";
import { menuAttenteEleve } from "../classroom/waiting-room.ts";
import { roomAt, showRooms } from "../conquest/conquest-match.fixture.ts";
import { enterCoopRoom } from "../matches/coop-room.ts";
import type { RoomEventStream } from "./event-source.ts";
import { type FollowedRoom, followRoom } from "./follow-room.ts";
import { requestError } from "./request-error.ts";
import { RoomClient } from "./room-client.ts";

/**
 * A copy, because the setup overwrites functions on `RoomClient` itself. The teardown writes these
 * back.
 */
const real = { ...RoomClient };

/** The state of the simulated network, and the name of the newest player in the room. */
const network = { is: "up" as "up" | "dead" | "refusing", newest: "Tom" };

/**
 * Holds the streams that are open now: each adds itself when opened and removes itself when
 * closed, so the size reveals a forgotten one.
 */
const streams = new Set<RoomEventStream>();

const never = new Promise<never>(() => {});

/** A dead connection never answers, a stopped server refuses at once. */
const answer =
  <Reply>(reply: () => Reply) =>
  async (): Promise<Reply> => {
    // The state is read when the request is made. A request sent to a dead network stays
    // unanswered even after the network is up again, so only a new one can bring news.
    if (network.is === "dead") return never;
    if (network.is === "refusing") throw requestError("Connexion impossible : offline");
    return reply();
  };

const stream = (news: () => object) => (): RoomEventStream => {
  const opened: RoomEventStream = { onmessage: null, onerror: null, close: () => streams.delete(opened) };
  // Kept from the moment of opening: a stream opened on a dead network stays silent after the
  // network has recovered, as a real one would.
  const { is } = network;
  streams.add(opened);
  // Waits for a timer, because the caller can set its handlers only after it has received the
  // stream.
  setTimeout(() => {
    if (is === "up") opened.onmessage?.({ data: JSON.stringify(news()) });
    else if (is === "refusing") opened.onerror?.({ type: "error" });
  });
  return opened;
};

/**
 * The casts in these samples let them leave out fields of the full types. The newest name is read
 * at each call, so a later answer shows a later player.
 */
const coopRoom = () =>
  ({
    ...{ code: "AB23CD", status: "waiting", hostId: "me", hostName: "Léa", guestId: network.newest, revision: 1 },
    ...{ guestName: network.newest, bossName: "Dragon des Chiffres", bossIcon: "🐉", bossImage: null, playerStats: {} },
  }) as unknown as CoopRoomView;

const levelRoom = () =>
  ({
    ...{ level: "cm1", phase: "joining", roundNum: 1, operation: "addition", style: "normal", playerCount: 1 },
    ...{ players: [{ playerId: "p", playerName: network.newest }], submittedPlayerIds: [], joinDeadline: "" },
  }) as unknown as LevelRoom;

const classRoom = () =>
  ({
    ...{ roomCode: "AB23CD45", roomName: "Salle A", className: "CM1 A", teams: ["CM1 A"], session: null },
    ...{ createdAt: "2026-03-10", updatedAt: "2026-03-10", latestRoundSummary: null, currentRound: null },
    presence: [{ playerId: "p", studentName: network.newest, isTeacher: false, status: "connected" }],
    leaderboard: { players: [], teams: [] },
    tournament: { rounds: [], cumulativeTeams: [] },
    teacherChallenge: { title: "", active: false },
  }) as unknown as RoomView;

/**
 * Grows with each answer, because a view with a lower revision counts as late and the new name
 * might then never be shown.
 */
let revision = 0;
const conquestRoom = () => ({
  ...roomAt({ status: "lobby", players: ["Nina", network.newest] }),
  revision: ++revision,
});

beforeEach(() => {
  vi.useFakeTimers();
  document.body.innerHTML = '<main id="app"></main><div id="sr-announcer"></div>';
  saveSettings({ rgpdConsent: true, offlineMode: false, onlineAgeConfirmed: true });
  saveProfile({ studentName: "Léa", roomCode: "AB23CD45", hostUrl: "http://192.168.1.5:31845" });
  Object.assign(network, { is: "up", newest: "Tom" });
  Object.assign(RoomClient, {
    fetchCoopRoom: answer(() => ({ room: coopRoom() })),
    connectCoopEvents: stream(() => ({ type: "coop_snapshot", room: coopRoom() })),
    leaveCoopRoom: answer(() => ({})),
    listPermanentRooms: answer(() => ({ rooms: [levelRoom()] })),
    connectPermanentRoomEvents: stream(() => ({ room: levelRoom() })),
    leavePermanentRoom: answer(() => ({})),
    // Like the real function, which returns null when the request fails.
    sendRoomPresence: () => answer(classRoom)().catch(() => null),
    fetchSharedLeaderboard: answer(classRoom),
    connectSharedRoomEvents: stream(() => ({ room: classRoom() })),
  } satisfies Partial<Record<keyof typeof RoomClient, unknown>>);
});
// The activity is stopped while the simulated client is still in place, so a request made on
// leaving does not reach the real one.
afterEach(() => {
  stopActivity();
  Object.assign(RoomClient, real);
  vi.useRealTimers();
  document.body.innerHTML = "";
  localStorage.clear();
  streams.clear();
});

const shown = () => document.getElementById("app")!.innerText;

// The number is how many streams may be open at the end. It is 0 for the waiting class and the
// conquest, whose simulated news come from requests alone.
test.each<[string, () => unknown, number]>([
  ["a fight of two", () => enterCoopRoom(coopRoom(), true), 1],
  ["a salon", () => afficherSalonPermanent("cm1"), 1],
  ["a class that waits", () => menuAttenteEleve(), 0],
  ["the table of a class", () => page.menuClassementPartage!(), 1],
  [
    "a conquest",
    async () => {
      vi.useRealTimers();
      await showRooms(conquestRoom());
      vi.useFakeTimers();
      RoomClient.getConquest = answer(() => ({ ok: true, room: conquestRoom() }));
      // A pause begun on real timers does not move with the fake clock. This event makes the
      // follower ask at once, and its next pause then runs on fake time.
      window.dispatchEvent(new Event("online"));
    },
    0,
  ],
])("%s goes on after the device slept, and after the server started again", async (_, enter, openStreams) => {
  await enter();
  await vi.advanceTimersByTimeAsync(100);
  expect(shown()).toContain("Tom");

  // The open streams report no error here, they just say nothing, and polls sent during these 12
  // seconds hang.
  network.is = "dead";
  await vi.advanceTimersByTimeAsync(12_000);
  Object.assign(network, { is: "up", newest: "Eve" });
  // Stands for the device waking up. Only 100 ms follow, far less than the usual pause of 3
  // seconds, so the page must ask at once to pass.
  document.dispatchEvent(new Event("visibilitychange"));
  await vi.advanceTimersByTimeAsync(100);
  expect(shown()).toContain("Eve");

  network.is = "refusing";
  // Goes through a copy, since a handler may close its stream and so change the set during the
  // loop.
  for (const { onerror } of [...streams]) onerror!({ type: "error" });
  await vi.advanceTimersByTimeAsync(9000);
  Object.assign(network, { is: "up", newest: "Max" });
  // Ten seconds is also the longest wait before a broken stream is opened again, so one more
  // attempt fits in whatever pause was running.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(shown()).toContain("Max");
  // More streams than expected would mean that a replaced one was never closed.
  expect(streams.size).toBe(openStreams);
});

/** Follows one room, and records the opened streams and the received news. */
function follow(particular: Partial<FollowedRoom<number>> = {}) {
  const opened: RoomEventStream[] = [];
  const heard: number[] = [];
  const ask = vi.fn(async () => 0);
  const open = () => {
    const next: RoomEventStream = { onmessage: null, onerror: null, close: vi.fn() };
    opened.push(next);
    return next;
  };
  const { stop } = followRoom<number>({ ask, open, hear: (news) => heard.push(news), ...particular });
  // Without this the follower would keep its timer and its listeners on the document, and react to
  // events of the next test.
  onTestFinished(stop);
  // No `read` is given, so `JSON.parse` turns "2" into 2. Use numbers other than 0: `followRoom`
  // drops falsy news from a stream.
  const say = (i: number, news: number) => opened[i]!.onmessage!({ data: String(news) });
  return { opened, heard, ask, say };
}

test("a silent stream stays open until its replacement has spoken, because closing it would remove the player from the room", async () => {
  const { opened, heard, ask, say } = follow({ isSeat: true });
  say(0, 1);
  await vi.advanceTimersByTimeAsync(29_000);
  // After 29 quiet seconds the stream is still believed: no second one and no poll.
  expect([opened.length, ask.mock.calls.length]).toEqual([1, 0]);
  await vi.advanceTimersByTimeAsync(60_000);
  expect(opened).toHaveLength(2);
  expect(ask).toHaveBeenCalled();
  // With `isSeat`, the old stream must survive although a second one has been opened, as that one
  // has not spoken yet.
  expect(opened[0]!.close).not.toHaveBeenCalled();
  say(1, 2);
  expect(opened[0]!.close).toHaveBeenCalled();
  // Forgets the polls of the silent time, so that the next check counts only those made after the
  // new stream spoke.
  ask.mockClear();
  await vi.advanceTimersByTimeAsync(29_000);
  expect([ask.mock.calls.length, opened.length, heard.at(-1)]).toEqual([0, 2, 2]);
});

test("a broken stream is opened again after 1, 2, 4, 8, 10 and 10 s, until the activity ends", async () => {
  let isWanted = true;
  const { opened } = follow({ isWanted: () => isWanted });
  const waits: number[] = [];
  for (let i = 0; i < 6; i++) {
    const start = Date.now();
    opened[i]!.onerror!({ type: "error" });
    // Stream `i` broke, so the loop waits for number `i + 2` to be opened. Steps of 500 ms are
    // fine enough for pauses of whole seconds.
    while (opened.length < i + 2) await vi.advanceTimersByTimeAsync(500);
    waits.push((Date.now() - start) / 1000);
  }
  expect(waits).toEqual([1, 2, 4, 8, 10, 10]);
  isWanted = false;
  opened.at(-1)!.onerror!({ type: "error" });
  await vi.advanceTimersByTimeAsync(60_000);
  // The first stream and six replacements. The seventh breaks too, but nobody wants the news any
  // more, so no eighth follows.
  expect(opened).toHaveLength(7);
});

test("an answer requested before the last stream message is ignored, and a missing answer is not waited for", async () => {
  // Each poll puts its own resolver here, so `reply` answers the newest poll.
  let reply = (_: number) => {};
  const ask = vi.fn(() => new Promise<number>((resolve) => (reply = resolve)));
  const miss = vi.fn();
  const { opened, heard, say } = follow({ ask, miss });
  // The break triggers the first poll, and a second later the replacement stream opens.
  opened[0]!.onerror!({ type: "error" });
  await vi.advanceTimersByTimeAsync(1000);
  // The stream speaks while the poll is still running, so the 1 that arrives next is older than
  // the 2 and must not be heard.
  say(1, 2);
  reply(1);
  await vi.advanceTimersByTimeAsync(0);
  expect(heard).toEqual([2]);
  opened[1]!.onerror!({ type: "error" });
  await vi.advanceTimersByTimeAsync(12_000);
  expect(miss).toHaveBeenCalledOnce();
  // One poll for each of the two breaks, and a third after the second was given up as missing.
  // Were the missing answer waited for, there would be only two.
  expect(ask).toHaveBeenCalledTimes(3);
});
