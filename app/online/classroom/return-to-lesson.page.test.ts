/*
 * Plays through reloads, long sleeps and changes of player on a classroom device, and checks which
 * screen appears and which name reaches the room. openLesson sets a fake clock, replaces the
 * server calls with fixed answers and returns helpers that reopen the page or fill in the class
 * form. The remembered room and the saved profile live on between two openings, as they would
 * after a real reload. Time passes in two ways: advancing the timers stands for a page in use, and
 * sleep moves the clock without running them.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { stopActivity } from "../../core/activity.ts";
import { state } from "../../core/game-state.ts";
import { page } from "../../core/page.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { saveProfile, saveSettings } from "../../core/record/writers.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import type { RoomView, RoundSummary } from "../../rules/replies/room-replies.ts";
import { RoomClient } from "../client/room-client.ts";
import "./class-home.ts";
import { keepLesson, knownLesson } from "./lesson-memory.ts";
import { rememberRoom } from "./room-memory.ts";
import "./return-to-lesson.ts";
import { keepProgress } from "./round-progress.ts";

// The lesson is forgotten while the page tries to return, as soon as the remembered room has no
// adminKey. The first room has one, so its names stay; remembering a second room without a key
// makes the next attempt delete them.
test("names and mistakes of a class are deleted once the teacher can no longer return to the lesson", async () => {
  const kept = async () => {
    await page.reprendreSeanceClasse!();
    return knownLesson("AB23CD45") !== undefined;
  };
  saveProfile({ playerId: "player_teacher00000" });
  keepLesson({ roomCode: "AB23CD45" } as RoomView);
  rememberRoom({ roomCode: "AB23CD45", hostUrl: "", adminKey: "key" });
  expect(await kept()).toBe(true);
  rememberRoom({ roomCode: "EF67GH89", hostUrl: "" });
  expect(await kept()).toBe(false);
});

const MINUTE = 60_000;
const hostUrl = "http://192.168.1.5:31845";
const round = { id: "1", title: "Manche 1", level: "cm1", operation: "addition", style: "calme", seed: 7 };

/**
 * Moves the clock while the page is hidden. setSystemTime fires no timers, so the page finds out
 * about the lost time only after waking.
 */
function sleep(ms: number): void {
  const hidden = vi.spyOn(document, "hidden", "get").mockReturnValue(true);
  document.dispatchEvent(new Event("visibilitychange"));
  vi.setSystemTime(Date.now() + ms);
  // The real `hidden` must be back before the second event, or listeners would still see a hidden
  // page.
  hidden.mockRestore();
  document.dispatchEvent(new Event("visibilitychange"));
}

/** Opens a tablet in a lesson with a running round. Returns the names that the tablet has sent to the room. */
function openLesson() {
  vi.useFakeTimers({ now: new Date("2026-03-10T09:00:00") });
  // Registered at once, so the real clock also comes back when an assertion fails.
  onTestFinished(() => void vi.useRealTimers());
  localStorage.clear();
  saveSettings({ rgpdConsent: true, offlineMode: false });
  saveProfile({ studentName: "Léa" });
  // The start is taken from the fake clock, so the round has begun at the moment the lesson opens.
  const currentRound = { ...round, startsAt: new Date().toISOString() } as RoundSummary;
  const names: unknown[] = [];
  vi.spyOn(RoomClient, "fetchSharedLeaderboard").mockResolvedValue({} as never);
  vi.spyOn(RoomClient, "fetchServerMeta").mockResolvedValue({ ok: true } as never);
  vi.spyOn(RoomClient, "sendRoomPresence").mockImplementation(async ({ studentName }) => {
    names.push(studentName);
    const now = new Date().toISOString();
    return {
      ...{ createdAt: now, updatedAt: now },
      ...{ roomCode: "AB23CD45", className: "CM1 A", teams: ["CM1 A"], presence: [], latestRoundDetails: null },
      ...{ leaderboard: { players: [], teams: [] }, tournament: { rounds: [], cumulativeTeams: [] }, currentRound },
    } as unknown as RoomView;
  });
  // Imitates a reload. The return is attempted only with a home element in the page, no running
  // activity and no roomCode in the profile, so all three are set up first. The server has to
  // answer the first try: the pause between tries is a timer, and the clock is advanced only after
  // the await.
  const openPage = async () => {
    stopActivity();
    document.body.innerHTML = '<main id="app"><div data-hub-role></div></main>';
    saveProfile({ roomCode: "" });
    await page.reprendreSeanceClasse!();
    await vi.advanceTimersByTimeAsync(100);
  };
  const enterAs = async (name: string) => {
    document.querySelector<HTMLInputElement>("#studentName")!.value = name;
    document.querySelector<HTMLInputElement>("#quickClassroomCode")!.value = "AB23CD45";
    document.querySelector<HTMLInputElement>("#manualTeacherIp")!.value = hostUrl;
    document.querySelector<HTMLButtonElement>("#classEntry [type=submit]")!.click();
    await vi.advanceTimersByTimeAsync(100);
  };
  // Both parts are needed: the missing answer field shows that no round is being played, and the
  // filled-in code tells the class page from another screen without questions.
  const isAtDoor = () =>
    document.querySelector("#answerInput") === null &&
    document.querySelector<HTMLInputElement>("#quickClassroomCode")?.value === "AB23CD45";
  return { names, openPage, enterAs, isAtDoor };
}

test("a pupil returns to the lesson after some minutes; after a long absence the class page asks for name and code", async () => {
  const { names, openPage, isAtDoor } = openLesson();
  rememberRoom({ roomCode: "AB23CD45", hostUrl });
  vi.setSystemTime(Date.now() + 4 * MINUTE);
  await openPage();
  expect([isAtDoor(), names.at(-1)]).toEqual([false, "Léa"]);
  // Answering questions counts as presence, however long it takes.
  await vi.advanceTimersByTimeAsync(30 * MINUTE);
  expect(isAtDoor()).toBe(false);
  // About 34 minutes after rememberRoom the page still goes straight in, so the age of the room
  // has to count from the last presence and not from the first entry.
  await openPage();
  expect(isAtDoor()).toBe(false);

  // The network corrects the tablet's clock. Then the tablet sleeps while the teacher explains something.
  vi.setSystemTime(Date.now() + 60 * MINUTE);
  // Gives the page a few seconds awake, so that the jump of the clock is noticed before the sleep
  // begins and isn't added to it.
  await vi.advanceTimersByTimeAsync(6000);
  sleep(15 * MINUTE);
  await vi.advanceTimersByTimeAsync(6000);
  expect(isAtDoor()).toBe(false);

  // The tablet sleeps for long in the middle of the round, and then between two lessons.
  for (const wake of [() => vi.advanceTimersByTimeAsync(6000), openPage]) {
    // The first pass wakes the page that is still open, the second opens it anew; both must end at
    // the class page.
    sleep(40 * MINUTE);
    const heard = names.filter((name) => name === "Léa").length;
    await wake();
    expect(isAtDoor()).toBe(true);
    // `heard` counts the requests sent as Léa, `names` holds all of them. After waking, at most
    // one more may have gone out, because another child may now hold the tablet.
    expect(names.length).toBeLessThanOrEqual(heard + 1);
  }
});

test("the next child on a tablet plays from the first question under the typed name, and the account keeps its name", async () => {
  const { names, openPage, enterAs, isAtDoor } = openLesson();
  const data = loadData();
  // Has to come before the next line, since Object.assign throws when xpLedger is undefined.
  ExperienceLedger.ensureClient(data);
  Object.assign(data.stats.xpLedger as object, { epoch: "epoch:1" });
  saveData(data);
  rememberRoom({ roomCode: "AB23CD45", hostUrl });
  await openPage();
  state.questionNum = 3;
  keepProgress();
  await openPage();
  // Progress was kept at question 3, so the reopened round goes on with question 4.
  expect([state.questionNum, isAtDoor()]).toEqual([4, false]);

  page.menuAccueilClasse!();
  await enterAs("Tom");
  // Tom starts at question 1 instead of inheriting Léa's progress. His name goes to the room, but
  // the saved profile still says Léa.
  expect([state.questionNum, names.at(-1), loadData().profile.studentName]).toEqual([1, "Tom", "Léa"]);
  await openPage();
  expect(names.at(-1)).toBe("Tom");
  // Léa is back and corrects the name of her account.
  saveProfile({ studentName: "Léa B." });
  await openPage();
  // A name changed in the account after Tom's entry wins over the typed one.
  expect(names.at(-1)).toBe("Léa B.");
  // Without an account, the typed name becomes the player's name.
  const { stats } = data;
  saveData({ ...data, stats: { ...stats, xpLedger: undefined } });
  page.menuAccueilClasse!();
  await enterAs("Zoé");
  expect([names.at(-1), loadData().profile.studentName]).toEqual(["Zoé", "Zoé"]);
});

// Each row gives the wording, the minutes since the round ended and a selector for the expected
// screen. Ten minutes count as a recent round and lead to its results; thirty exceed the limit in
// hasRested and lead to the home.
test.each([
  ["ten minutes after a round returns to the lesson", 10, "#classLive"],
  ["half an hour after a round sees the home, which offers to return or to end the lesson", 30, ".spotlight"],
])("a teacher who comes back %s", async (_, minutes, shown) => {
  const { openPage } = openLesson();
  saveSettings({ activeMode: "teacher", activeRole: "teacher", userType: "enseignant" });
  rememberRoom({ roomCode: "AB23CD45", hostUrl, adminKey: "key" });
  const now = Date.now();
  const finishedAt = new Date(now - minutes * MINUTE).toISOString();
  // Replaces the answer from openLesson, whose running round would keep hasRested false.
  // `updatedAt` stays at the time of opening, so in the ten-minute row the home expected after the
  // sleep can't come from hasRested.
  vi.spyOn(RoomClient, "sendRoomPresence").mockResolvedValue({
    ...{ roomCode: "AB23CD45", presence: [], currentRound: null, latestRoundDetails: { players: [] } },
    ...{ createdAt: new Date(now - 60 * MINUTE).toISOString(), updatedAt: new Date(now).toISOString() },
    tournament: { rounds: [{ ...round, status: "finished", finishedAt }] },
  } as never);
  await openPage();
  expect(document.querySelector(shown)).not.toBeNull();
  // The teacher closes the laptop between two classes.
  sleep(40 * MINUTE);
  await vi.advanceTimersByTimeAsync(6000);
  const home = document.querySelector(".spotlight")!.textContent;
  for (const way of ["Retour dans la salle", "Terminer la séance"]) expect(home).toContain(way);
});
