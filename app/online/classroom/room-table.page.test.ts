/*
 * Runs the room's table in a page with a mocked RoomClient, so that no test needs a server. Each
 * test saves a profile as pupil or host, opens the table through the page object, and then presses
 * buttons or feeds in messages. The checks look at the screen, at the calls that reached
 * RoomClient, or at the stored copy of the lesson. Importing the table's module is what makes its
 * screen available on the page object.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import "../../core/screen/page-listeners.ts";
import { page } from "../../core/page.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import type { RoomEventStream } from "../client/event-source.ts";
import { RoomClient } from "../client/room-client.ts";
import { knownLesson } from "./lesson-memory.ts";
import "./room-table.ts";

const round = { id: "r1", title: "Tables", level: "cm1", operation: "addition", style: "calme" } as RoundSummary;

/**
 * Builds a room with just the fields that these tests need, hence the cast. With null there is no
 * running round.
 */
function roomOf(currentRound: RoundSummary | null): RoomView {
  const now = Date.now();
  // The start lies five seconds ahead, so a pupil who joins at once still meets the countdown.
  const startsAt = new Date(now + 5000).toISOString();
  return {
    ...{ roomCode: "AB23CD45", roomName: "Salle A", className: "CM1 A", teams: ["CM1 A"], presence: [], session: null },
    ...{ createdAt: "2026-03-10", updatedAt: new Date(now).toISOString(), latestRoundSummary: null },
    leaderboard: { players: [], teams: [] },
    tournament: { rounds: [], cumulativeTeams: [] },
    teacherChallenge: { title: "", active: false },
    currentRound: currentRound && { ...currentRound, startsAt },
  } as unknown as RoomView;
}

/**
 * Waits until a button containing the label is on the screen. It is looked up once more
 * afterwards, so that the caller gets the element that is in the page now and not one that a
 * redraw has replaced.
 */
async function button(label: string): Promise<HTMLButtonElement> {
  const find = () => [...document.querySelectorAll("button")].find(({ innerText }) => innerText.includes(label));
  await vi.waitFor(() => expect(find()).toBeDefined());
  return find()!;
}

beforeEach(() => {
  document.body.innerHTML = '<main id="app"></main>';
  localStorage.clear();
  saveSettings({ rgpdConsent: true });
  // By default no stream can be opened, so the table lives on the answers to its own requests.
  // Tests that need a stream replace this mock.
  vi.spyOn(RoomClient, "connectSharedRoomEvents").mockImplementation(() => {
    throw new Error("no stream");
  });
});

test("a pupil joins the running round from the table", async () => {
  saveProfile({ studentName: "Léa", roomCode: "AB23CD45", hostUrl: "http://192.168.1.5:31845" });
  vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(async () => roomOf(round));
  void page.menuClassementPartage!();
  (await button("Rejoindre la manche")).click();
  await vi.waitFor(() => expect(document.getElementById("classCountdown")).not.toBeNull());
});

test("a double click starts one session, because a second one would replace the round and lose its results", async () => {
  saveProfile({ isTeacherHost: true, roomCode: "AB23CD45", adminKey: "key", hostUrl: "http://127.0.0.1:31845" });
  const room = async () => roomOf(null);
  vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(room);
  for (const name of ["fetchSharedLeaderboard", "updateSharedSession", "updateSharedTeams"] as const)
    vi.spyOn(RoomClient, name).mockImplementation(room);
  const start = vi.spyOn(RoomClient, "updateSharedRound").mockImplementation(room);
  void page.menuClassementPartage!();
  // The detail of a click is its count: a browser sends 1 for the first click of a double click
  // and 2 for the second.
  const press = (detail: number) =>
    button("Lancer la séance").then((control) =>
      control.dispatchEvent(new MouseEvent("click", { detail, bubbles: true, cancelable: true })),
    );
  await press(1);
  await press(2);
  await vi.waitFor(() => expect(document.querySelector(".notice")?.textContent).toContain("Séance lancée"));
  // The start is already confirmed on the screen here, and a late second click must still have no
  // effect.
  await press(2);
  // Leaves time for an unwanted second start to reach the mock before the calls are counted.
  await new Promise((resolve) => setTimeout(resolve, 50));
  expect(start).toHaveBeenCalledOnce();
});

test("a new round replaces a running one only when the teacher confirms it", async () => {
  saveProfile({ isTeacherHost: true, roomCode: "AB23CD45", adminKey: "key", hostUrl: "http://127.0.0.1:31845" });
  const presence = [{ playerId: "player_lea000000000", studentName: "Léa", status: "playing_round" }];
  let room = { ...roomOf(round), presence } as RoomView;
  for (const name of [
    "sendRoomPresence",
    "updateSharedSession",
    "updateSharedTeams",
    "fetchSharedLeaderboard",
  ] as const)
    vi.spyOn(RoomClient, name).mockImplementation(async () => room);
  // The mock changes the room that the other mocked calls return, so the table sees no running
  // round after "finish" and a running one after "start".
  const steer = vi.spyOn(RoomClient, "updateSharedRound").mockImplementation(async (_, action) => {
    room = roomOf(action === "start" ? round : null);
    return room;
  });
  // Another test spies on the same method, and its calls could otherwise be counted here.
  steer.mockClear();
  const done = () => steer.mock.calls.map(([, action]) => action);
  await page.menuClassementPartage!();
  (await button("Lancer la séance")).click();
  (await button("Continuer la manche")).click();
  // The refusal has to be fully handled first; an empty list of calls would prove nothing while
  // the dialog is open or work is going on.
  await vi.waitFor(() => expect(document.querySelector("[role=dialog], [aria-busy]")).toBeNull());
  expect(done()).toEqual([]);
  (await button("Lancer la séance")).click();
  await button("Continuer la manche");
  // The last button of the dialog is the one that confirms.
  [...document.querySelectorAll<HTMLElement>("[role=dialog] button")].at(-1)!.click();
  // The order matters: the running round is finished before the new one starts.
  await vi.waitFor(() => expect(done()).toEqual(["finish", "start"]));
});

test("the teacher's table keeps a copy of the lesson for a restarted server", async () => {
  saveProfile({ isTeacherHost: true, roomCode: "AB23CD45", adminKey: "key", hostUrl: "http://127.0.0.1:31845" });
  vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(async () => roomOf(null));
  const stream = { close() {} } as RoomEventStream;
  vi.spyOn(RoomClient, "connectSharedRoomEvents").mockReturnValue(stream);
  await page.menuClassementPartage!();
  // The first answer had an empty leaderboard, so finding Léa in the stored lesson proves that it
  // came from the stream.
  const room = { ...roomOf(null), leaderboard: { players: [{ studentName: "Léa", score: 90 }], teams: [] } };
  stream.onmessage!({ data: JSON.stringify({ room }) });
  expect(knownLesson("AB23CD45")).toMatchObject({ leaderboard: room.leaderboard });
});

test("a table asks the server itself when its stream is open but silent, as behind a buffering proxy", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  saveProfile({ isTeacherHost: true, roomCode: "AB23CD45", adminKey: "key", hostUrl: "http://127.0.0.1:31845" });
  const connect = vi.spyOn(RoomClient, "connectSharedRoomEvents").mockReturnValue({ close() {} } as RoomEventStream);
  const report = vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(async () => roomOf(null));
  for (const spy of [connect, report]) spy.mockClear();
  await page.menuClassementPartage!();
  // With a request every 10 s, reports fall at 0, 10 and 20 s, which makes three; the extra 500 ms
  // keeps the last one inside the span. The open stream is not connected a second time.
  await vi.advanceTimersByTimeAsync(20_500);
  expect([connect.mock.calls.length, report.mock.calls.length]).toEqual([1, 3]);
});
