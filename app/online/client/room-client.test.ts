// The page's client against the real server.
import { beforeAll, beforeEach, expect, test, vi } from "vitest";
import { letDevicesIn, openDevice } from "../../../tests/devices.ts";
import { SCHOOL_ACTIONS } from "../../rules/replies/academy-replies.ts";
import type { DuelMatch, DuelProgress } from "../../rules/replies/live-replies.ts";
import { startServer } from "../../server/testing.ts";
import type { RoomRequestError } from "./request-error.ts";

const load = async () => ({
  ...(await import("./room-client.ts")),
  ...(await import("../../core/record/storage.ts")),
  ...(await import("../../core/record/writers.ts")),
});

beforeAll(letDevicesIn);
// Also removes the spy of `watchRequests`, so that the next test starts with the real `fetch`
// again.
beforeEach(() => void vi.restoreAllMocks());

/** A device whose player has allowed network access, and a list of the requests that it sends. */
async function openPage(name: string) {
  const page = await openDevice(load);
  page.run(({ saveProfile, saveSettings }) => {
    saveSettings({ rgpdConsent: true });
    saveProfile({ onlinePseudo: name });
  });
  return { ...page, me: () => page.run(({ loadData }) => loadData().profile) };
}

function watchRequests() {
  const asked: string[] = [];
  // The spy must call the function saved here; through `globalThis` it would call itself without
  // end.
  const { fetch } = globalThis;
  vi.spyOn(globalThis, "fetch").mockImplementation((url, init) => {
    // The path loses "/api/", its first five characters, and the query is left out, so a request
    // for "/api/account/devices?playerId=p" is noted as "GET account/devices".
    asked.push(`${init?.method ?? "GET"} ${new URL(String(url)).pathname.slice(5)}`);
    return fetch(url, init);
  });
  // `splice(0)` empties the list, so each check covers only the requests since the previous one.
  return () => asked.splice(0);
}

/**
 * An unexpected success throws in the first callback. The second callback of the same `then` does
 * not catch that, so the test fails instead of comparing an error of its own.
 */
const errorOf = (promise: Promise<unknown>) =>
  promise.then(
    () => expect.unreachable("It did not fail"),
    (error: RoomRequestError) => ({ message: error.message, status: error.status, code: error.code }),
  );

test("registers the player once before the first request that needs an account, and again after a refusal", async () => {
  const { url, context } = await startServer();
  const requests = watchRequests();
  const lea = await openPage("Léa");
  const { playerId, accountToken } = lea.me();
  const devices = () => lea.run(({ RoomClient }) => RoomClient.fetchAccountDevices(url, { playerId, accountToken }));

  // Both calls start before the player is registered, and must share one registration instead of
  // sending two.
  await Promise.all([devices(), devices()]);
  expect(requests()).toEqual(["POST account/sync", "GET account/devices", "GET account/devices"]);
  await devices();
  // These requests need no account.
  await lea.run(({ RoomClient }) => Promise.all([RoomClient.fetchRankings(url), RoomClient.fetchServerMeta(url)]));
  expect(requests()).toEqual(["GET account/devices", "GET rankings", "GET meta"]);

  // The server has lost its data.
  context.rankings.clear();
  // The refused request is not repeated. The refusal only makes the client forget that the player
  // is registered, so the next call sends `account/sync` first.
  expect(await errorOf(devices())).toMatchObject({ status: 403, message: "Token invalide" });
  expect((await devices()).devices).toHaveLength(1);
  expect(requests()).toEqual(["GET account/devices", "POST account/sync", "GET account/devices"]);
});

test("every request of the client has a route on the server", async () => {
  const { url } = await startServer();
  const lea = await openPage("Léa");
  const { fetch } = globalThis;
  const asked = new Map<string, string>();
  vi.spyOn(globalThis, "fetch").mockImplementation(async (address, init) => {
    const answer = await fetch(address, init);
    // The client still has to read the answer, and a body can be read only once.
    const { error = "" } = await answer.clone().json();
    asked.set(`${init?.method} ${address}`, error);
    return answer;
  });
  // Passes for any argument: a text for some operations, a payload for others.
  const anything = Object.assign(new String("x"), { playerId: "x", accountToken: "x", roomCode: "x", hostUrl: url });
  const asksNothing = /^(connect|parse|leaderboard|describe|build|normalize|createHosted|shared|.*Beacon)/;
  // Refusals of the placeholder arguments are ignored, because only the recorded errors count. The
  // `async` wrapper also turns an exception thrown at once into a rejection that `catch` can take.
  for (const [name, operation] of Object.entries<(...values: never[]) => unknown>(lea.RoomClient))
    if (!asksNothing.test(name))
      await lea.run(async () => operation(...([url, ...Array(4).fill(anything)] as never[]))).catch(() => {});

  // The last part of this operation's address is an argument, so the loop above cannot cover these
  // routes.
  for (const action of SCHOOL_ACTIONS)
    await lea.run(({ RoomClient }) => RoomClient.academyAction(url, action, {})).catch(() => {});
  // These texts mean that nothing on the server handled the request. Any other error counts as the
  // answer of an existing route.
  const isUnanswered = /endpoint not found|not allowed|Fonction de l’académie introuvable|Action de jeu inconnue/;
  expect([...asked].filter(([, error]) => isUnanswered.test(error))).toEqual([]);
  // Without this, an empty map would pass the check above, for example if the client refused
  // everything before sending.
  expect(asked.size).toBeGreaterThan(100);
});

test("a teacher creates a class and homework, and a pupil joins and submits it", async () => {
  const { url } = await startServer();
  const [mme, lea] = [await openPage("Mme Roux"), await openPage("Léa")];
  const teacher = { teacherId: mme.me().playerId, accountToken: mme.me().accountToken };
  const { playerId, accountToken } = lea.me();

  const created = { ...teacher, className: "CM2 A", niveau: "cm2" };
  const { classId } = await mme.run(({ RoomClient }) => RoomClient.createTeacherClass(url, created));
  // The code is made on the pupil's device and used on the teacher's, whose request then needs no
  // token of the pupil.
  const { pairingCode } = await lea.run(({ RoomClient }) =>
    RoomClient.createAccountPairingCode(url, { scope: "class" }),
  );
  const scanned = lea.RoomClient.parsePairingCode(`tfxlink1:class:${pairingCode}`, "class");
  expect(scanned).toBe(pairingCode);
  await mme.run(({ RoomClient }) => RoomClient.addStudentToClass(url, { ...teacher, classId, pairingCode: scanned }));
  const homework = { title: "Tables", operation: "multiplication", niveau: "cm2", style: "normal" };
  await mme.run(({ RoomClient }) =>
    RoomClient.createHomework(url, { ...teacher, classId, ...homework, minParties: 1, deadlineDays: 3 }),
  );

  const list = () => lea.run(({ RoomClient }) => RoomClient.fetchStudentHomeworks(url, playerId, accountToken));
  const [task] = (await list()).homeworks;
  expect(task).toMatchObject({ ...homework, className: "CM2 A", sourceType: "school", completed: false });
  const game = { playerId, accountToken, homeworkId: task!.id, playerName: "Léa", score: 80, correctes: 8, total: 10 };
  await lea.run(({ RoomClient }) => RoomClient.submitHomework(url, game));
  expect((await list()).homeworks[0]).toMatchObject({ completed: true, bestScore: 80 });
  const { students } = await mme.run(({ RoomClient }) =>
    RoomClient.fetchHomeworkResults(url, teacher.teacherId, teacher.accountToken, task!.id),
  );
  // `toMatchObject` also compares the lengths of arrays, so there must be exactly one pupil with
  // exactly one counted game.
  expect(students).toMatchObject([{ playerId, parties: [{ correctes: 8, total: 10 }] }]);
});

test("brings two players into a duel and tells each about the other's progress", async () => {
  const { url, context } = await startServer();
  const players = [await openPage("Léa"), await openPage("Tom")];
  const level = "cm1";
  for (const { run } of players) await run(({ RoomClient }) => RoomClient.joinMatchmaking(url, { level }));
  const [lea, tom] = players as [(typeof players)[0], (typeof players)[0]];
  // The stream is opened after both players have joined the queue, so the server must also
  // announce the match to a player who connects late.
  const wait = lea.run(({ RoomClient }) => RoomClient.connectMatchmakingEvents(url, lea.me().playerId));
  const match = await new Promise<DuelMatch>((resolve) => {
    wait.onmessage = ({ data }) => resolve(JSON.parse(data));
  });
  wait.close();
  expect(match).toMatchObject({ level, opponent: { playerId: tom.me().playerId, playerName: "Tom" } });

  const { roomCode } = match;
  // The server accepts points only after the start of the duel.
  context.sharedRooms.get(roomCode)!.duel!.startsAt = new Date(Date.now() - 60_000).toISOString();
  const news: { type: string; progress?: Record<string, DuelProgress> }[] = [];
  const duel = lea.run(({ RoomClient }) => RoomClient.connectDuelEvents(url, roomCode, lea.me().playerId));
  duel.onmessage = ({ data }) => news.push(JSON.parse(data));
  // Tom must not report before the stream is open. Its first message shows that it is, and makes
  // his progress the second one, `news[1]`.
  await vi.waitFor(() => expect(news[0]?.type).toBe("room_update"));
  const report = { playerId: tom.me().playerId, score: 30, question: 3, total: 20 };
  await tom.run(({ RoomClient }) => RoomClient.sendDuelProgress(url, roomCode, report));
  await vi.waitFor(() => expect(news[1]?.progress?.[report.playerId]?.score).toBe(30));
  duel.close();

  await tom.run(({ RoomClient }) => RoomClient.abandonDuel(url, roomCode, report.playerId));
  // A failed progress report must not interrupt the game.
  const lost = tom.run(({ RoomClient }) => RoomClient.sendDuelProgress("http://127.0.0.1:9", roomCode, report));
  // Nothing is expected to answer at that address, and the promise resolves to null instead of
  // rejecting like those of other operations.
  expect(await lost).toBeNull();
  await lea.run(({ RoomClient }) =>
    RoomClient.sendDuelFinish(url, roomCode, { playerId: lea.me().playerId, score: 40, accuracy: 90 }),
  );
  const { duel: end } = await lea.run(({ RoomClient }) => RoomClient.fetchDuelStatus(url, roomCode, lea.me().playerId));
  expect(end).toMatchObject({ status: "finished", winner: lea.me().playerId });
});

test("a class joins its teacher’s room without sending account tokens", async () => {
  const { url, context } = await startServer();
  const [mme, lea] = [await openPage("Mme Roux"), await openPage("Léa")];
  const created = await mme.run(({ RoomClient }) => RoomClient.createHostedRoom(url, { roomName: "Salle 2" }));
  const { roomCode, adminKey } = created;
  // `isRoomHost` needs the flag, the key, and the same room and address together. The pupil below
  // lacks the flag, so her device uses a member's token in spite of the key in her profile.
  const host = { ...mme.me(), roomCode, adminKey, hostUrl: url, isTeacherHost: true };
  // She has the admin key of another room, which must not be sent to this one.
  const pupil = { ...lea.me(), roomCode, hostUrl: url, studentName: "Léa", adminKey: "key-of-another-room" };

  const requests = watchRequests();
  await lea.run(({ RoomClient }) => RoomClient.sendRoomPresence(pupil));
  await mme.run(({ RoomClient }) => RoomClient.sendRoomPresence(host, "host"));
  // The pupil's first report is preceded by a join. The host's is not, because she is recognised
  // by the admin key. No `account/sync` appears, since rooms need no online account.
  expect(requests()).toEqual([`join`, `presence`, `presence`].map((route) => `POST rooms/${roomCode}/${route}`));
  const answer = { correct: false, question: "7 × 8", reponseCorrecte: 56, reponseJoueur: 54 };
  const game = { score: 0, correctes: 2, total: 3, niveau: "cm2" };
  await lea.run(({ RoomClient }) => RoomClient.submitSharedScore(pupil, game, { resultats: Array(70).fill(answer) }));
  const room = await mme.run(({ RoomClient }) => RoomClient.fetchSharedLeaderboard(url, roomCode, host));
  const [best] = room.leaderboard.players;
  // Two right answers of three give 66.7 percent, rounded to 67. Of the 70 wrong answers sent, 50
  // are kept.
  expect(best).toMatchObject({ studentName: "Léa", accuracy: 67, wrongAnswers: { length: 50 } });
  expect(best?.wrongAnswers?.[0]).toEqual({ question: "7 × 8", expected: "56", given: "54" });

  const sent: Blob[] = [];
  // `sendBeacon` returns whether the message was queued. `push` returns the new length, so the
  // stub reports success.
  vi.stubGlobal("navigator", { sendBeacon: (_: string, body: Blob) => sent.push(body) > 0 });
  lea.run(({ RoomClient }) => RoomClient.sendRoomPresenceBeacon(pupil));
  // She is not the host of this room, so an empty text is sent in place of the key in her profile.
  expect(JSON.parse(await sent[0]!.text())).toMatchObject({ adminKey: "", status: "left" });

  // Simulates a restart of the desktop program: the same code, but an empty room.
  context.sharedRooms.clear();
  const again = await mme.run(({ RoomClient }) => RoomClient.createHostedRoom(url, { roomCode }));
  expect(again.roomCode).toBe(roomCode);
  // The first report fails and makes the client join again with the second one.
  const report = () => lea.run(({ RoomClient }) => RoomClient.sendRoomPresence(pupil, "playing_round"));
  // The new room does not know the pupil's token, so the first report resolves to null. A join is
  // remembered for each token while the page is open; if the client did not forget it, the second
  // report would fail too.
  expect([await report(), (await report())?.roomCode]).toEqual([null, roomCode]);
  const seen = await lea.run(({ RoomClient }) => RoomClient.fetchSharedLeaderboard(url, roomCode, pupil));
  expect(seen.leaderboard.players).toEqual([]);
  await lea.run(({ RoomClient }) => RoomClient.leaveRoom(url, roomCode, pupil.playerId));
  // Only those who join get an entry, so the host, who does not, leaves none behind.
  expect(context.sharedRooms.get(roomCode)?.memberAccess.size).toBe(0);
});

test("sends nothing that the player’s settings forbid, and closes open streams", async () => {
  const { url } = await startServer();
  const lea = await openPage("Léa");
  const errors = vi.fn();
  const stream = lea.run(({ RoomClient }) => RoomClient.connectPermanentRoomEvents(url, "cm1", "lea"));
  // Both handlers are attached in one step. `onerror` stays in place until the end of the test, to
  // notice an error reported when the stream is closed.
  const first = new Promise((resolve) => Object.assign(stream, { onmessage: resolve, onerror: errors }));
  await first;
  const { fetch } = globalThis;
  const requests = watchRequests();
  // Takes precedence once over the spy of `watchRequests`, so this request is not in the list. The
  // setting changes while the request is under way, after the client has let it pass.
  vi.mocked(globalThis.fetch).mockImplementationOnce((address, init) => {
    lea.run(({ saveSettings }) => saveSettings({ offlineMode: true }));
    return fetch(address, init);
  });
  const cut = lea.run(({ RoomClient }) => RoomClient.fetchServerMeta(url));
  // The request had already been let through, so it fails like a broken connection; the later ones
  // get "network_blocked".
  expect((await errorOf(cut)).message).toMatch(/^Connexion impossible : /);
  for (const address of [url, "https://play.tallyfox.example"])
    expect(await errorOf(lea.run(({ RoomClient }) => RoomClient.fetchServerMeta(address)))).toMatchObject({
      code: "network_blocked",
    });
  // A stream is refused with an exception at once, not with a rejected promise, so the call must
  // be wrapped in a function.
  expect(() => lea.run(({ RoomClient }) => RoomClient.connectPermanentRoomEvents(url, "cm1", "lea"))).toThrow(
    "désactivée",
  );
  // The client closed the open stream itself, which must not reach `onerror`.
  expect([requests(), errors.mock.calls]).toEqual([[], []]);
});

test("sends nothing for a deleted account, or after the player of the device has changed", async () => {
  const { url } = await startServer();
  const lea = await openPage("Léa");
  const { playerId, accountToken } = lea.me();
  const ask = () => lea.run(({ RoomClient }) => RoomClient.fetchMyFamily(url, playerId, accountToken));
  const change = (fields: object) =>
    lea.run(({ loadData, saveData }) => {
      const data = loadData();
      Object.assign(data.profile, fields);
      saveData(data);
    });
  const requests = watchRequests();
  const asked = ask();
  // `ask` has started the registration but is not awaited, so the token changes while that request
  // is under way. The client must check the player again afterwards and drop the request for the
  // family, which is why only `account/sync` is seen.
  change({ accountToken: "b".repeat(48) });
  expect(await errorOf(asked)).toMatchObject({ code: "ACCOUNT_REQUEST_STALE" });
  expect(requests()).toEqual(["POST account/sync"]);
  change({ accountToken, remoteAccountDeleted: true });
  // The status is set on the device: the list checked below stays empty, so no server was asked.
  expect(await errorOf(ask())).toMatchObject({ status: 410 });
  expect(requests()).toEqual([]);
});
