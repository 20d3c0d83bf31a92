/*
 * Plays whole lessons over HTTP against a running server, as a host and pupils would, and checks
 * the answers, the event streams and sometimes the server's own tables. Before each test a new
 * server is put into a shared variable, which the helpers read when they are called. A test
 * normally opens a class, lets pupils enter and then sends the actions of both sides. Time moves
 * through server.pass, so the waits between steps are part of each case: they decide whether a
 * round has started, a pupil counts as gone or a result comes too soon.
 */
import { beforeEach, expect, test } from "vitest";
import { MAX_ROOMS_PER_ADDRESS, MAX_SHARED_ROOMS } from "../server-limits.ts";
import type { EventStream } from "../state/room-records.ts";
import { listen, startTimedServer } from "../testing.ts";

type Server = Awaited<ReturnType<typeof startTimedServer>>;
type Fields = Record<string, unknown>;

let server: Server;
beforeEach(async () => {
  server = await startTimedServer();
});

/**
 * The id's bytes are repeated until 24 are filled, which makes 48 hexadecimal digits. The token
 * depends on the id alone, so a test can work out any pupil's token, or send another's on purpose.
 */
const tokenOf = (playerId: string) => Buffer.alloc(24, playerId).toString("hex");
/**
 * Sent with each result of the submit helper. Tests search for its question in an answer to see
 * who may read the mistakes.
 */
const wrong = [{ question: "7 × 8", expected: "56", given: "54" }];

/**
 * Opens a room and returns what the host and the pupils need to act in it. The given fields come
 * last and so replace the defaults, for instance to reopen a room under its old code.
 */
async function openClass(fields: Fields = {}) {
  const { body: room } = await server.post("/api/rooms/create", {
    teacherName: "Mme Roy",
    teams: "Rouge,Bleu",
    ...fields,
  });
  const path = `/api/rooms/${room.roomCode}`;
  // The answer to the creation is where the host gets the key. Requests that carry this header
  // count as the host's.
  const key = { "X-Room-Admin-Key": String(room.adminKey) };

  // Enters in two steps, as a member must: join registers the token for the id, and presence
  // reports the pupil as connected. The id also serves as the name unless a test sends another
  // one.
  const pupil = async (playerId: string, teamName = "Rouge") => {
    const access = { playerId, roomAccessToken: tokenOf(playerId) };
    // The extra fields come last, so a test can override even the name or the team, or add a wrong
    // key.
    const send = (action: string, more: Fields = {}) =>
      server.post(`${path}/${action}`, { ...access, studentName: playerId, teamName, roomName: "Salle A", ...more });
    expect((await send("join")).status).toBe(200);
    await send("presence", { status: "connected" });
    return {
      send,
      // An empty round id stands for a game that the pupil plays alone, outside the round of the
      // class.
      submit: (sharedRoundId: string, score: number, accuracy = 50) =>
        send("submit", { sharedRoundId, score, accuracy, wrongAnswers: wrong }),
      // A pupil's stream is identified by the query, the host's by the key header.
      listen: () => listen(`${server.url}${path}/events?${new URLSearchParams(access)}`),
    };
  };
  return {
    room,
    path,
    pupil,
    host: (action: string, body: Fields = {}) => server.post(`${path}/${action}`, body, key),
    key,
  };
}

test("plays a round that starts for all at once and ends with the last result", async () => {
  const { path, pupil, host, key } = await openClass();
  const lea = await pupil("Léa");
  const tom = await pupil("Tom", "Bleu");
  // The order matters further down: index 2 is the host's screen, the only one that may show the
  // mistakes.
  const screens = [await lea.listen(), await tom.listen(), await listen(`${server.url}${path}/events`, key)];

  // The round asks for a start in one second, but the server is expected to give the class three.
  // Neither "thales" nor "calme" is in the lists of room-utils.ts, and both must come back
  // unchanged.
  const round = { id: "m1", operation: "thales", level: "3eme", style: "calme", startsInSeconds: 1, seed: 7 };
  const { body: started } = await host("round", { round });
  // Compared to the millisecond, so the clock must not move between the host's request and this
  // line.
  const startsAt = new Date(Date.now() + 3000).toISOString();
  expect(started["currentRound"]).toMatchObject({
    ...{ id: "m1", operation: "thales", style: "calme", seed: 7 },
    startsAt,
  });
  // Each screen must get the same start time, since that is what lets all pupils begin together.
  for (const { next } of screens)
    expect(await next(({ room }) => (room as Fields)["currentRound"])).toMatchObject({
      room: { currentRound: { startsAt } },
    });

  expect(await lea.submit("m1", 50)).toMatchObject({
    ...{ status: 409, body: { ok: false, error: "Round submission rejected: round_not_started" } },
  });
  await server.pass(3000);
  const first = await lea.submit("m1", 50);
  // Tom has not finished yet, so one result must leave the round open and without a summary.
  expect(first).toMatchObject({ status: 200, body: { currentRound: { playerCount: 1 }, latestRoundSummary: null } });
  // Within five seconds after the first result, the pupil must read the reason, not that the results come too fast.
  expect((await lea.submit("m1", 90)).body["error"]).toBe("Round submission rejected: duplicate_submission");
  // Tom's is the last missing result, so the answer to it already shows the round as ended. Bleu
  // wins with 80 against 50.
  const last = await tom.submit("m1", 80);
  const winner = { teamName: "Bleu", score: 80, players: 1, accuracy: 50 };
  expect(last.body).toMatchObject({
    currentRound: null,
    latestRoundSummary: { roundId: "m1", participantCount: 2, winner },
  });
  // With the round over, a repeated result must still be called a duplicate and not a late one.
  expect((await tom.submit("m1", 80)).body["error"]).toBe("Round submission rejected: duplicate_submission");

  for (const [i, { next }] of screens.entries()) {
    const text = JSON.stringify(await next(({ latestRoundSummary }) => latestRoundSummary));
    // Every screen shows Tom's name, but the question of the mistake appears only on the host's.
    expect([text.includes("Tom"), text.includes("7 × 8")]).toEqual([true, i === 2]);
  }
  // Not even the pupil who sent the mistakes gets them back.
  expect(JSON.stringify(last.body)).not.toContain("7 × 8");
  const { body: sheet } = await server.ask(`${path}/export`, { headers: key });
  expect(sheet["room"]).toMatchObject({
    leaderboard: {
      players: [
        { studentName: "Tom", rank: 1, wrongAnswers: wrong },
        { studentName: "Léa", rank: 2 },
      ],
    },
    tournament: { cumulativeTeams: [{ teamName: "Bleu", rounds: 1, rank: 1 }, { teamName: "Rouge" }] },
  });
});

test("rounds that the class played as one team do not count in the ranking of its teams", async () => {
  const { pupil, host } = await openClass({ teams: ["CM1 A"] });
  const ana = await pupil("Ana");
  // Returns the ranking of the teams over all rounds as short texts, such as "Rouge 20". Six
  // seconds are enough for the round to have started.
  const play = async (id: string, score: number) => {
    await host("round", { round: { id } });
    await server.pass(6000);
    const { tournament } = (await ana.submit(id, score)).body as { tournament: { cumulativeTeams: Fields[] } };
    return tournament.cumulativeTeams.map(({ teamName, score }) => `${teamName} ${score}`);
  };
  expect(await play("m1", 50)).toEqual(["CM1 A 50"]);
  // Ana's requests name the team Rouge from the start, but only now does it exist in the room.
  await host("teams", { teams: ["Rouge", "Bleu"] });
  // The 50 points of the first round must not appear under any of the new teams.
  expect(await play("m2", 20)).toEqual(["Rouge 20"]);
});

test("a round waits for slow pupils who still report, and not for a pupil who has gone", async () => {
  const { pupil, host } = await openClass();
  const [quick, slow, gone] = [await pupil("Ana"), await pupil("Bob"), await pupil("Cyd")];
  await host("round", { round: { id: "m1" } });
  await server.pass(5000);
  await quick.submit("m1", 10);
  // Cyd's only report during the round. From here on nothing more comes from this pupil.
  await gone.send("presence", { status: "playing_round" });
  // Eight reports, twelve seconds apart, take 96 seconds. Bob stays in the round through his
  // reports, while Cyd's silence grows to the full 96 seconds.
  for (let i = 0; i < 8; i++) {
    await slow.send("presence", { status: "playing_round", lastScore: i });
    await server.pass(12_000);
  }
  const { body } = await slow.submit("m1", 20);
  // Bob's result ends the round at once with two participants, because Cyd is no longer waited
  // for.
  expect(body).toMatchObject({ currentRound: null, latestRoundSummary: { participantCount: 2 } });
  const presence = (body["presence"] as Fields[]).map(({ studentName, status }) => `${studentName} ${status}`);
  // Ana has been silent as long as Cyd, but her result keeps her shown as finished.
  expect(presence).toEqual(["Ana finished", "Bob finished", "Cyd idle"]);
});

test("a round ends when the last pupil without a result leaves it or stops reporting", async () => {
  const { pupil, host } = await openClass();
  const [ana, bob] = [await pupil("Ana"), await pupil("Bob")];
  // Leaves the round open with Ana's result in it and Bob still playing, so that whatever happens
  // next to Bob decides how it ends.
  const play = async (id: string) => {
    await host("round", { round: { id } });
    await server.pass(5000);
    await bob.send("presence", { status: "playing_round" });
    expect((await ana.submit(id, 10)).body).toMatchObject({ currentRound: { id } });
  };
  await play("m1");
  // Bob's report that he is no longer playing is enough; no time has to pass.
  expect((await bob.send("presence", { status: "idle" })).body["currentRound"]).toBeNull();
  await play("m2");
  // Bob last reported just before Ana's result, so 91 seconds of silence must be enough to stop
  // waiting for him.
  await server.pass(91_000);
  // The host's own presence report serves as a way to read the state without acting for a pupil.
  const look = async () => (await host("presence", { playerId: "roy", isTeacher: true })).body;
  expect(await look()).toMatchObject({
    currentRound: null,
    latestRoundSummary: { roundId: "m2", participantCount: 1 },
  });
  // The round also ends when the pupils who had finished have closed their pages by then.
  await play("m3");
  for (const one of [ana, bob]) await one.send("presence", { status: "left" });
  expect(await look()).toMatchObject({ currentRound: null, latestRoundSummary: { roundId: "m3" } });
});

test("a class finishes its round together after a network failure of a minute; a pupil who returns later finishes it alone", async () => {
  const { pupil, host } = await openClass();
  const [ana, bob, cyd, dan] = [await pupil("Ana"), await pupil("Bob"), await pupil("Cyd"), await pupil("Dan")];
  // Reads the state as the host, so that looking does not count as a sign of life from any pupil.
  const look = async () => (await host("presence", { playerId: "roy", isTeacher: true })).body;
  const board = async () => (await look()).leaderboard as { players: { studentName: string; score: number }[] };
  const scores = async () => (await board()).players.map(({ studentName, score }) => `${studentName} ${score}`);
  await host("round", { round: { id: "m1" } });
  await server.pass(20_000);
  // The last report of these three before the failure. Their silence is counted from here.
  for (const one of [bob, cyd, dan]) await one.send("presence", { status: "playing_round" });
  await ana.submit("m1", 10);
  // A game that Ana plays alone while the round runs does not change her result.
  await server.pass(6000);
  await ana.submit("", 40);
  expect(await scores()).toEqual(["Ana 10"]);

  // With the six seconds above, the three have been silent for 66 seconds, and the round must
  // still be open.
  await server.pass(60_000);
  expect((await look())["currentRound"]).toMatchObject({ id: "m1" });
  // The report names the round, as a page would that kept playing without a connection.
  const back = { status: "playing_round", sharedRoundId: "m1", lastScore: 7 };
  for (const one of [bob, cyd]) await one.send("presence", back);
  // Bob and Cyd have now been silent for 60 seconds, but Dan for 126. Bob's result therefore
  // leaves the round waiting for Cyd alone.
  await server.pass(60_000);
  expect((await bob.submit("m1", 20)).body).toMatchObject({ currentRound: { id: "m1" } });
  const ended = { currentRound: null, latestRoundSummary: { roundId: "m1", participantCount: 3 } };
  expect((await cyd.submit("m1", 30)).body).toMatchObject(ended);
  // The round has ended, so Dan's return changes nothing for the others until his result arrives.
  expect((await dan.send("presence", back)).body).toMatchObject(ended);
  expect(await look()).toMatchObject(ended);
  // Dan's late result raises the participants from three to four, but must not open the round
  // again.
  await dan.submit("m1", 15);
  expect(await scores()).toEqual(["Cyd 30", "Bob 20", "Dan 15", "Ana 10"]);
  expect(await look()).toMatchObject({ currentRound: null, latestRoundSummary: { participantCount: 4 } });
});

test("lets in pupils who have the code, and nobody under another pupil's id", async () => {
  const { path, pupil, host, key, room } = await openClass();
  const lea = await pupil("lea");
  const screen = await lea.listen();
  const join = (playerId: string, roomAccessToken: string) =>
    server.post(`${path}/join`, { playerId, roomAccessToken });
  // The same id with the same token may join repeatedly, as a page does when it is loaded again.
  expect((await join("lea", tokenOf("lea"))).status).toBe(200);
  expect((await join("lea", tokenOf("thief"))).status).toBe(403);
  expect(
    (await server.post(`${path}/presence`, { playerId: "lea", roomAccessToken: tokenOf("thief") })).body["code"],
  ).toBe("room_auth_required");
  // A wrong host key is refused although Léa's own token is right; the server must not ignore it
  // and treat her as a pupil.
  expect((await lea.send("submit", { adminKey: "wrong" })).status).toBe(403);
  expect((await server.ask(`${path}/leaderboard`)).status).toBe(403);
  expect((await lea.send("round")).status).toBe(403);

  // A player is shown as the teacher only when the request has the host's key.
  await lea.send("presence", { isTeacher: true });
  // The host comes first in the list, although Léa entered earlier. Her claim to be the teacher
  // has no effect.
  expect((await host("presence", { playerId: "roy", isTeacher: true })).body["presence"]).toMatchObject([
    { playerId: "roy", isTeacher: true, status: "host" },
    { playerId: "lea", isTeacher: false },
  ]);
  // The id that the host reported under is taken too, so no pupil can enter with it.
  expect((await join("roy", tokenOf("roy"))).status).toBe(403);

  await lea.send("presence", { status: "left" });
  // The condition accepts no message, so next reads on until the stream has nothing more to give.
  expect(await screen.next(() => false)).toBeUndefined();
  // Leaving gives up the claim to the id, so a token that was refused before can now take the
  // place.
  expect((await join("lea", tokenOf("thief"))).status).toBe(200);

  const missing = "/api/rooms/AAAAAAAA";
  // Leaving a room that does not exist counts as done, since the pupil is out of it either way.
  expect((await server.post(`${missing}/leave`, {})).body).toEqual({ ok: true, alreadyGone: true });
  expect((await server.post(path, {})).status).toBe(405);
  // Two failed attempts were made above.
  for (let i = 0; i < 28; i++) expect((await server.post(`${missing}/join`, {})).status).toBe(404);
  // The two attempts above and these 28 make thirty. The next one must wait a minute.
  expect(await server.post(`${missing}/join`, {})).toMatchObject({ status: 429, body: { retryAfterSeconds: 60 } });
  // A request with the right code passes, however many wrong codes came from the same address.
  expect((await join("tom", tokenOf("tom"))).status).toBe(200);
  await server.pass(60_000);

  // The proof from the first creation is what allows its holder to open a room under the same code
  // again.
  const again = { roomCode: room.roomCode, roomCodeProof: room["roomCodeProof"] };
  // Even the right proof cannot replace a lesson that is still running.
  expect((await server.post("/api/rooms/create", again)).status).toBe(409);
  // After eight hours the room is gone, and the host's key opens nothing any more.
  await server.pass(8 * 3_600_000);
  expect((await server.ask(`${path}/export`, { headers: key })).status).toBe(404);
  // The wrong proof is tried first, while the code is free. So it is the proof that decides, not a
  // code already in use.
  expect((await openClass({ ...again, roomCodeProof: "guessed" })).path).not.toBe(path);
  expect((await openClass(again)).path).toBe(path);
});

test("a pupil cannot use ids read in one lesson to keep others out of the next", async () => {
  const { path, host, key } = await openClass();
  // Two of the names differ only in case, which makes the server number one of them.
  const names: Fields = { player_lea: "Léa", player_zoe: "léa", player_tom: "Tom" };
  const send = (room: string, action: string, playerId: string, fields: Fields = {}) =>
    server.post(`${room}/${action}`, {
      ...{ playerId, roomAccessToken: tokenOf(playerId), studentName: names[playerId], ...fields },
    });
  // Returns the first status that is not 200, so a pupil who may join but not report also counts
  // as kept out.
  const enter = async (room: string, playerId: string, fields?: Fields) => {
    const { status } = await send(room, "join", playerId, fields);
    return status === 200 ? (await send(room, "presence", playerId, fields)).status : status;
  };
  // The ids that Tom must never read. His own is left out, because his views may contain it.
  const secrets = ["player_lea", "player_roy", "player_zoe"];
  await host("presence", { playerId: "player_roy", isTeacher: true, studentName: "Mme Roy" });
  await host("round", { round: { id: "m1" } });
  await server.pass(5000);
  for (const id in names) await enter(path, id);
  const tom = { playerId: "player_tom", roomAccessToken: tokenOf("player_tom") };
  const screen = await listen(`${server.url}${path}/events?${new URLSearchParams(tom)}`);
  for (const id in names) await send(path, "submit", id, { score: 10, sharedRoundId: "m1" });
  // Waits for the message that carries a finished round, since only that one contains the results
  // with their ids.
  const news = await screen.next(({ latestRoundSummary }) => latestRoundSummary);
  const { body: read } = await send(path, "presence", "player_tom");
  const stolen = new Set<string>();
  // The answer to a request and the message of a stream are checked alike, so neither can give
  // away an id that the other hides.
  for (const view of [read, news!["room"] as Fields]) {
    const text = JSON.stringify(view);
    expect(secrets.filter((secret) => text.includes(secret))).toEqual([]);
    const { players } = view["latestRoundDetails"] as { players: { playerId: string; studentName: string }[] };
    // Tom's own result keeps his id, and the two pupils named Léa can be told apart.
    expect(players.map(({ studentName }) => studentName).sort()).toEqual(["Léa", "Tom", "léa 2"]);
    expect(players.find(({ studentName }) => studentName === "Tom")!.playerId).toBe("player_tom");
    // These are the replacement ids shown for the other pupils, all that Tom could try in another
    // lesson.
    for (const { playerId } of players) if (playerId !== "player_tom") stolen.add(playerId);
  }
  const { body: sheet } = await server.ask(`${path}/export`, { headers: key });
  // The host's export keeps the real ids.
  expect(JSON.stringify(sheet)).toContain("player_lea");

  // Tom enters the next lesson under every id that he has read.
  const next = await openClass();
  // The replacements are accepted as ordinary new ids. What matters is that they occupy no real
  // pupil's place, which the last line checks.
  for (const id of stolen) expect(await enter(next.path, id)).toBe(200);
  // Tom has even registered an account with Léa's id, and deleted it.
  const account = { playerId: "player_lea", accountToken: "thief", playerName: "Nom" };
  await server.post("/api/account/sync", account);
  expect((await server.post("/api/account/delete", account)).status).toBe(200);
  for (const id in names) expect(await enter(next.path, id)).toBe(200);
});

test("a pupil continues on a second tablet once the first one is silent, and keeps the results", async () => {
  const { path, pupil, host } = await openClass();
  const join = (playerId: string, roomAccessToken: string, account: Fields = {}) =>
    server.post(`${path}/join`, { playerId, roomAccessToken, ...account });
  const [lea, tom] = [await pupil("lea"), await pupil("tom")];
  await host("round", { round: { id: "m1", startsInSeconds: 3 } });
  await server.pass(20_000);
  await lea.submit("m1", 30);
  const screen = await lea.listen();
  // Has 48 hexadecimal digits like the tokens of tokenOf, but belongs to another device.
  const second = "ab".repeat(24);
  // Léa has only just sent her result, so her place is not free yet.
  expect(await join("lea", second)).toMatchObject({ status: 403, body: { code: "place_taken" } });
  // Both pupils are now silent for 31 seconds. Léa's open stream does not count as a report, so
  // her place becomes free all the same.
  await server.pass(31_000);
  // Tom's first tablet was only asleep and reports again.
  expect((await tom.send("presence")).status).toBe(200);
  expect((await join("tom", second)).status).toBe(403);
  expect((await join("lea", second)).status).toBe(200);
  // The first tablet's stream must end when the second one takes over, or two devices would follow
  // the same place.
  expect(await screen.next(() => false)).toBeUndefined();
  const { body } = await server.post(`${path}/presence`, { playerId: "lea", roomAccessToken: second });
  expect(body).toMatchObject({ leaderboard: { players: [{ playerId: "lea", score: 30 }] } });
  // From now on only the second token is valid, and the first tablet cannot simply join again,
  // because the second has just reported.
  expect((await lea.send("presence")).status).toBe(403);
  expect((await join("lea", tokenOf("lea"))).status).toBe(403);

  // A player who has an account on this server must send its token.
  await server.post("/api/account/sync", { playerId: "tom", accountToken: "own", playerName: "Nom" });
  // Makes Tom's place free again, so that only the account token can decide about the next two
  // requests.
  await server.pass(31_000);
  expect((await join("tom", second, { accountToken: "guessed" })).status).toBe(403);
  expect((await join("tom", second, { accountToken: "own" })).status).toBe(200);
});

test("the 201st pupil reads that the room is full, and can enter once another pupil has left", async () => {
  const { path, pupil } = await openClass();
  const join = (playerId: string) => server.post(`${path}/join`, { playerId, roomAccessToken: tokenOf(playerId) });
  const lea = await pupil("lea");
  // Léa and these 199 pupils make 200. They have only joined and never reported, and still take up
  // places.
  for (let i = 1; i < 200; i++) await join(`pupil_${i}`);
  expect(await join("tom")).toMatchObject({ status: 429, body: { code: "room_full" } });
  await lea.send("presence", { status: "left" });
  expect((await join("tom")).status).toBe(200);
});

test("a result keeps the name of the child who played it when another child takes the tablet", async () => {
  const { pupil, host } = await openClass();
  const [tablet, other] = [await pupil("Zoé"), await pupil("Tom")];
  await host("round", { round: { id: "m1" } });
  await server.pass(20_000);
  await tablet.submit("m1", 40);
  await other.submit("m1", 20);
  // The tablet keeps its id and token; only the name changes. Because another Tom is present, one
  // of the two gets a number.
  const { body } = await tablet.send("presence", { studentName: "Tom" });
  const names = (pupils: unknown) => (pupils as Fields[]).map(({ studentName }) => studentName);
  expect(names(body["presence"])).toEqual(["Tom", "Tom 2"]);
  // Both tables were filled before the change of name and must still show the name under which
  // each result was played.
  for (const table of ["leaderboard", "latestRoundDetails"])
    expect(names((body[table] as Fields)["players"])).toEqual(["Zoé", "Tom"]);
});

test("every request to an ended lesson reads that it is over, and its code can be used again", async () => {
  const { path, pupil, host, room } = await openClass();
  const lea = await pupil("lea");
  const screen = await lea.listen();
  expect((await host("end")).body).toEqual({ ok: true });
  expect(await screen.next(() => false)).toBeUndefined();
  // A member and a pupil who was never in the room get the same answer.
  const over = { status: 410, body: { code: "lesson_over" } };
  expect(await lea.send("presence")).toMatchObject(over);
  expect(await server.post(`${path}/join`, { playerId: "tom", roomAccessToken: tokenOf("tom") })).toMatchObject(over);
  const { roomCode, roomCodeProof } = room;
  // After an ended lesson the code is free at once, whereas a running one answers 409 to the same
  // request.
  expect((await openClass({ roomCode, roomCodeProof })).path).toBe(path);
});

test("a late result counts everywhere, or nowhere once the host has closed the round", async () => {
  const { pupil, host } = await openClass({ teams: ["CM1"], roomName: "Salle Z" });
  const [ana, bob] = [await pupil("Ana"), await pupil("Bob")];
  // Counts the results in the three places where they appear: ranking, details of the last round
  // and its summary. Equal numbers show that a result was counted everywhere.
  const counted = ({ body }: { body: Fields }) => [
    (body["leaderboard"] as { players: [] }).players.length,
    (body["latestRoundDetails"] as { players: [] } | null)?.players.length,
    (body["latestRoundSummary"] as Fields | null)?.["participantCount"],
  ];
  // Starting a round empties the ranking and the shown points. Bob then stays silent for 100
  // seconds, so Ana's result alone ends the round.
  const play = async (id: string) => {
    const { body } = await host("round", { round: { id } });
    expect(body).toMatchObject({ leaderboard: { players: [] }, presence: [{ lastScore: 0 }, { lastScore: 0 }] });
    await server.pass(100_000);
    await ana.send("presence", { status: "playing_round", lastScore: 5 });
    return ana.submit(id, 10);
  };
  // Bob's network fails for so long that the round ends without him.
  expect(counted(await play("m1"))).toEqual([1, 1, 1]);
  expect(counted(await bob.submit("m1", 20))).toEqual([2, 2, 2]);
  // Results of one pupil need a pause of more than five seconds between them, or the next one is
  // refused as too fast.
  await server.pass(6000);
  // A game that Bob plays alone between two rounds joins the ranking, and changes no round.
  const alone = await bob.submit("", 99);
  // The ranking replaces Bob's 20 with 99, but the details of the round keep the 20. The room's
  // own name is shown, not the one that his requests contain.
  expect(alone.body).toMatchObject({
    leaderboard: { players: [{ score: 99, roomName: "Salle Z" }, { score: 10 }] },
    latestRoundDetails: { players: [{ score: 20 }, { score: 10 }] },
  });

  await host("round", { round: { id: "m2" } });
  await server.pass(10_000);
  await ana.submit("m2", 10);
  await bob.send("presence", { status: "playing_round" });
  await host("round", { action: "finish" });
  // Here the host ended the round, so Bob's result is refused. In the first round only his silence
  // had ended it, and the late result counted.
  expect((await bob.submit("m2", 99)).body["error"]).toBe("Round submission rejected: round_finished");
  await server.pass(6000);
  // The game played alone gives the ranking a second player, while the closed round stays at one.
  expect(counted(await bob.submit("", 99))).toEqual([2, 1, 1]);

  // The host starts the next round while Bob still plays the last one. His results and his points count in their own round.
  const reached = async (status: string, lastScore: number) => {
    const { body } = await bob.send("presence", { status, lastScore });
    return (body["presence"] as Fields[]).find(({ studentName }) => studentName === "Bob")!["lastScore"];
  };
  await bob.send("presence", { status: "connected" });
  await play("m3");
  // The third round has ended without Bob and no new one runs, so his points are still shown.
  expect(await reached("playing_round", 20)).toBe(20);
  await host("round", { round: { id: "m4" } });
  await server.pass(10_000);
  // The 25 points belong to the third round. Shown during the fourth, they would look like a lead
  // in it.
  expect(await reached("playing_round", 25)).toBe(0);
  // The late result joins the details of its own round and leaves the ranking of the running one
  // empty.
  const { body } = await bob.submit("m3", 30);
  expect(body).toMatchObject({ latestRoundDetails: { roundId: "m3", players: [{ score: 30 }, { score: 10 }] } });
  expect(body).toMatchObject({ currentRound: { id: "m4" }, leaderboard: { players: [] } });
  expect(await reached("finished_round", 30)).toBe(0);
  // With the old result delivered, Bob's next points belong to the fourth round and are shown
  // again.
  expect(await reached("playing_round", 5)).toBe(5);
  await server.pass(6000);
  await ana.submit("m4", 10);
  expect(counted(await bob.submit("m4", 40))).toEqual([2, 2, 2]);
});

test("a restarted server gets the lesson back with all its rounds", async () => {
  const before = await openClass();
  const pupils = [await before.pupil("Ana"), await before.pupil("Bob", "Bleu")];
  for (const id of ["m1", "m2", "m3"]) {
    await before.host("round", { round: { id, title: id } });
    await server.pass(10_000);
    // Ana, at index 0, sends no result in the third round. It is therefore still open when the
    // room is lost, and her team has one round fewer.
    for (const [i, one] of pupils.entries()) if (id !== "m3" || i) await one.submit(id, 10 * (i + 1));
  }
  const { body: lost } = await before.host("session");
  const { roomCode, roomCodeProof } = before.room;
  // A pupil who plays several rounds counts as one player of the team.
  expect(lost["tournament"]).toMatchObject({
    cumulativeTeams: [
      { rounds: 3, players: 1 },
      { rounds: 2, players: 1 },
    ],
  });
  // Takes the room out of the server's memory, as a restart would, while the host still has the
  // last state.
  server.context.sharedRooms.clear();
  const again = await openClass({ roomCode, roomCodeProof });
  const { body: found } = await again.host("restore", { room: lost });
  for (const part of ["teams", "tournament", "latestRoundSummary", "currentRound"])
    expect(found[part]).toEqual(lost[part]);
  // The times of updates and of finishing may differ after the restoration, so they are removed
  // before the comparison.
  for (const part of ["leaderboard", "latestRoundDetails", "presence"])
    expect(found[part]).toMatchObject(
      JSON.parse(JSON.stringify(lost[part], (key, value) => (/updatedAt|finishedAt/.test(key) ? undefined : value))),
    );
  // The third round was restored as still running: Ana's missing result ends it with two
  // participants.
  expect((await (await again.pupil("Ana")).submit("m3", 5)).body).toMatchObject({
    currentRound: null,
    latestRoundSummary: { roundId: "m3", participantCount: 2 },
  });
  // Cyd finishes a round that the restored room knows by its totals only.
  const { tournament } = (await (await again.pupil("Cyd", "Bleu")).submit("m1", 7, 90)).body as {
    tournament: { rounds: Fields[] };
  };
  // Bob's 20 points and Cyd's 7 make 27. The accuracy is the mean of 50 and 90, so the restored
  // totals must still know how many players they stand for.
  expect(tournament.rounds.find(({ id }) => id === "m1")).toMatchObject({
    playerCount: 3,
    teamTotals: [{ teamName: "Bleu", score: 27, players: 2, accuracy: 70 }, { teamName: "Rouge" }],
  });
  // A second restoration is refused, since it would replace the results that have arrived since
  // the first.
  expect((await again.host("restore", { room: lost })).status).toBe(409);
  const odd = await openClass();
  // Each part has a wrong type somewhere. The server must pass over such parts and still answer
  // normally.
  const rubbish = { room: { presence: [null, 3], tournament: { rounds: [{ teamTotals: 7 }, []] }, currentRound: "x" } };
  expect((await odd.host("restore", rubbish)).status).toBe(200);
});

test("a round in the style of Ascension is played in the normal style", async () => {
  const { body } = await (await openClass()).host("round", { round: { id: "m1", style: "ascension" } });
  // Unlike the unknown style "calme" in the first test, this one is replaced.
  expect((body["currentRound"] as Fields)["style"]).toBe("normal");
});

test("a result sent to a room under another player's id does not delay that player's own next result", async () => {
  const lea = { playerId: "lea", accountToken: "token", playerName: "Léa" };
  await server.post("/api/account/sync", lea);
  const { pupil } = await openClass();
  expect((await (await pupil("lea")).send("submit", { score: 0, deviceId: "thief" })).status).toBe(200);
  // No time passes between the two results. If the room's result counted for the player's waiting
  // time, this one would be refused.
  const { status, body } = await server.post("/api/solo-rankings/submit", { ...lea, score: 5, deviceId: "own" });
  expect([status, body["totalScore"]]).toEqual([200, 5]);
});

test("a pupil without an account keeps the place in the room when another person registers the same id", async () => {
  const { pupil } = await openClass();
  const lea = await pupil("lea");
  // Nine points need some time since the entry, or the score would be refused as impossible.
  await server.pass(1000);
  await lea.send("submit", { score: 9 });
  const thief = { playerId: "lea", accountToken: "thief", playerName: "Nom" };
  expect((await server.post("/api/account/sync", thief)).status).toBe(200);
  // The room token alone keeps the place. An account token is asked for only when another device
  // wants to take it over.
  expect((await lea.send("presence")).body).toMatchObject({ leaderboard: { players: [{ score: 9 }] } });
});

test("unused rooms are closed to make place for a class", async () => {
  const { pupil, path } = await openClass();
  await (await pupil("lea")).send("presence");
  const { sharedRooms } = server.context;
  const [first] = sharedRooms.values();
  // Starts at 1, because the class already occupies one of the allowed rooms. Each copy needs its
  // own empty list of participants, or Léa would make all of them look used.
  for (let i = 1; i < MAX_SHARED_ROOMS; i++)
    sharedRooms.set(`R${i}`, { ...first!, roomCode: `R${i}`, participants: new Map() });
  const open = async () => (await server.post("/api/rooms/create", {})).status;
  // All rooms are still new, so even the empty ones may not be closed yet.
  expect(await open()).toBe(503);
  await server.pass(60_000);
  expect(await open()).toBe(200);
  // The room code is the last eight characters of the path. What remains is the class with its
  // pupil and the room just opened.
  expect([sharedRooms.size, sharedRooms.has(path.slice(-8))]).toEqual([2, true]);
});

test("one address cannot use up the rooms of all others", async () => {
  await openClass();
  const open = async (address: string) =>
    (await server.post("/api/rooms/create", {}, { "x-real-ip": address })).body.roomCode;
  const { sseClients, sharedRooms } = server.context;
  const enter = (code: unknown) => sseClients.set(String(code), new Set([{ end() {} } as EventStream]));
  // Finds the rooms of the first address in the server's table. The other rooms, including the
  // class opened above, are left out.
  const opened = () =>
    [...sharedRooms].flatMap(([code, { _openedFrom }]) => (_openedFrom === "v4:203.0.113.9" ? code : []));
  const lesson = await open("203.0.113.9");
  enter(lesson);
  // The address loses the oldest of its empty rooms, and the class keeps its own.
  for (let i = 0; i < 300; i++) expect(await open("203.0.113.9")).toBeTruthy();
  expect(opened()).toHaveLength(MAX_ROOMS_PER_ADDRESS);
  expect(opened()).toContain(lesson);
  // The limit holds for each address separately, so another one can still open a room.
  expect(await open("203.0.113.10")).toBeTruthy();

  // Every room gets an open stream, as if it were in use.
  opened().forEach(enter);
  await server.pass(60_000);
  // All rooms of the address now have a stream, so none can be given up for a new one.
  expect(await open("203.0.113.9")).toBeUndefined();
  // Ten minutes after the streams were added, the address can open rooms again, although the test
  // has closed none of them.
  await server.pass(540_000);
  expect(await open("203.0.113.9")).toBeTruthy();
});

test("keeps teams, names and challenge in order when the host changes them", async () => {
  const { pupil, host } = await openClass();
  const tom = await pupil("Tom", "Bleu");
  // A game played alone cannot have brought more points than the time since the pupil entered allows.
  await server.pass(10_000);
  // Zoé enters ten seconds after Tom. The same 200 points are therefore impossible for her and
  // possible for him.
  const zoe = await pupil("Zoé");
  expect((await zoe.send("submit", { score: 200 })).body["error"]).toBe("Score invalide");
  expect((await zoe.send("presence", { lastScore: 200 })).body["participant"]).toMatchObject({ lastScore: 0 });
  expect((await tom.send("submit", { score: 200, accuracy: 150 })).status).toBe(200);
  // The surname in this team's name would be an insult elsewhere.
  const team = "CM2 Mme Nègre";
  const { body } = await host("teams", { teams: [team, "Jaune"] });
  // Neither old team exists any more, so each new team gets one pupil, and Tom's earlier result
  // moves to a new name too. His accuracy of 150 was limited to 100.
  expect(body).toMatchObject({
    leaderboard: { players: [{ teamName: team, accuracy: 100 }] },
    presence: [{ teamName: team }, { teamName: "Jaune" }],
  });
  expect((await host("challenge")).body.teacherChallenge).toEqual({
    ...{ title: "Défi de classe", operation: "melange", style: "normal", targetScore: 40, active: false },
  });
  await tom.send("presence", { studentName: `${"x".repeat(5000)}`, status: "y".repeat(5000) });
  const { body: reset } = await host("reset");
  expect(reset).toMatchObject({ playerCount: 0, presence: [{ status: "connected", lastScore: 0 }, {}] });
  // Name and status were 5000 characters each, so an answer this short proves that neither was
  // kept in full.
  expect(JSON.stringify(reset).length).toBeLessThan(2000);
  // Starts the rounds m0 to m12, each while the one before it is still waiting.
  for (let i = 0; i < 13; i++) await host("round", { round: { id: `m${i}` } });
  const { body: ended } = await host("round", { action: "finish" });
  const rounds = (ended["tournament"] as { rounds: Fields[] }).rounds.map(({ id, status }) => `${id} ${status}`);
  // Only twelve of the thirteen are kept, the newest first, so m0 has dropped out.
  expect([rounds.length, rounds[0], rounds.at(-1)]).toEqual([12, "m12 finished", "m1 pending"]);
});

test("a pupil who chooses no team joins the smallest, and nobody changes teams during a round", async () => {
  const { pupil, host } = await openClass({ teams: ["Renards", "Loups"] });
  const names = ["Ana", "Bob", "Cyd", "Dan", "Eva", "Fay"];
  const pupils = await Promise.all(names.map((name) => pupil(name, "")));
  // Lets the pupils report one after another and returns the first letters of their teams in the
  // order of the list. A missing choice is sent as an empty name.
  const teams = async (choices: readonly string[]) => {
    let room: Fields = {};
    for (const [i, { send }] of pupils.entries())
      ({ body: room } = await send("presence", { teamName: choices[i] ?? "" }));
    return (room["presence"] as { teamName: string }[]).map(({ teamName }) => teamName[0]).join("");
  };
  // Sorted, because the pupils entered at the same time and only the sizes of the teams are
  // certain.
  expect([...(await teams([]))].sort().join("")).toBe("LLLRRR");
  const chosen = ["Loups", "Loups", "Loups"];
  // The first three choose Loups. Dan, Eva and Fay leave the choice open and must fill Renards,
  // which makes three in each.
  expect(await teams(chosen)).toBe("LLLRRR");
  await host("round", { round: {} });
  await server.pass(5000);
  // During the round Ana's own choice still moves her, which leaves two against four. The three
  // without a choice stay where they are and are not moved to level the teams.
  expect(await teams(["Renards", ...chosen.slice(1)])).toBe("RLLRRR");
});

test("refuses scores that are not yet possible in the round, and does not show them either", async () => {
  const { host, pupil } = await openClass();
  const [lea, tom] = [await pupil("lea"), await pupil("tom")];
  await host("round", { round: { id: "m1", startsInSeconds: 3, style: "normal" } });
  // The round has been running for only 0.2 seconds.
  await server.pass(3200);
  expect((await lea.submit("m1", 10_000)).body["error"]).toBe("Score invalide");
  const { participant } = (await lea.send("presence", { lastScore: 10_000 })).body as { participant: Fields };
  // The points shown during the game are limited in the same way as the final result.
  expect(participant["lastScore"]).toBeLessThan(100);
  // The highest score of twenty questions at one second each.
  await server.pass(17_000);
  // The refused result does not use up Tom's turn: the possible one directly after it is accepted.
  expect((await tom.submit("m1", 481)).status).toBe(400);
  expect((await tom.submit("m1", 480)).status).toBe(200);
});

test("a member can have three open streams, which takes none from other members", async () => {
  const { pupil, room } = await openClass();
  const [lea, tom] = [await pupil("lea"), await pupil("tom")];
  const streams = [];
  for (let i = 0; i < 10; i++) streams.push(await lea.listen());
  expect((await tom.listen()).status).toBe(200);
  // Léa's three newest streams and Tom's one. Her seven older ones were closed as new ones came.
  expect(server.context.sseClients.get(String(room.roomCode))?.size).toBe(4);
  // The seventh stream is the last that had to give way; the eighth to tenth stay open.
  expect(await streams[6]!.next(() => false)).toBeUndefined();
  expect(await streams[9]!.next()).toBeDefined();
});

test("a stream that is not read does not delay the others, and then gets the latest state", async () => {
  const { path, host, key, room } = await openClass();
  const { participants } = server.context.sharedRooms.get(String(room.roomCode))!;
  // Written straight into the room, since only 200 pupils could join by request. The long names
  // make each state larger than 100 kB.
  for (let i = 0; i < 1000; i++) {
    const known = { teamName: "Rouge", roomName: "Salle A", isTeacher: false, status: "connected", lastScore: 0 };
    participants.set(`p${i}`, { playerId: `p${i}`, studentName: "x".repeat(100), ...known, updatedAt: "" });
  }
  // Opened before the other stream, because the test later takes the first stream of the room to
  // be this one.
  const stuck = await listen(`${server.url}${path}/events`, key);
  stuck.pause();
  const quick = await listen(`${server.url}${path}/events`, key);
  const titled = (title: string) => (message: Fields) =>
    ((message["room"] as Fields)["session"] as Fields)["title"] === title;
  for (let i = 1; i <= 100; i++) {
    await host("session", { session: { title: `${i}` } });
    // Waiting for each title ensures that the server has really sent all hundred states, none
    // merged with the next.
    expect(await quick.next(titled(`${i}`))).toBeDefined();
  }
  const [behind] = server.context.sseClients.get(String(room.roomCode))!;
  // A hundred queued states would be over 10 MB. Less than 1 MB means that outdated ones are not
  // kept for a slow reader.
  expect(behind!.writableLength).toBeLessThan(1_000_000);
  stuck.resume();
  // Once it reads again, the slow screen must arrive at the last title, even if it never saw those
  // between.
  expect(await stuck.next(titled("100"))).toBeDefined();
});
