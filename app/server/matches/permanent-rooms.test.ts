/*
 * Runs the permanent level rooms through their phases on a clock the tests move by hand. A server
 * starts with three known accounts; send acts as one of them, and look reads a room from the list
 * as a stranger. The rooms cycle by themselves through 30 s of joining, up to 240 s of play and 10
 * s of results, so the time passed decides which actions a room accepts.
 */
import { expect, test } from "vitest";
import type { LevelRoom } from "../../rules/replies/live-replies.ts";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import { listen, startTimedServer } from "../testing.ts";

async function open() {
  const server = await startTimedServer();
  for (const id of ["a", "b", "c"]) getOrCreateRanking(server.context, id, `Nom${id}`, `token-${id}`);
  const send = async (level: string, action: string, playerId: string, more: object = {}) => {
    const sent = { playerId, playerName: `Nom${playerId}`, accountToken: `token-${playerId}`, ...more };
    const { body } = await server.post(`/api/permanent-rooms/${level}/${action}`, sent);
    return body as { room: LevelRoom; error?: string };
  };
  const look = async (level: string) => {
    const { rooms } = (await server.ask("/api/permanent-rooms/list")).body as { rooms: LevelRoom[] };
    return rooms.find((room) => room.level === level)!;
  };
  return { ...server, send, look };
}

test("goes from round to round with all players who have joined", async () => {
  const { send, look, pass, url } = await open();
  const { seed } = await look("cm1");
  // Nobody has joined, so the joining phase starts over with a new seed and no round is counted.
  await pass(30_000);
  expect(await look("cm1")).toMatchObject({ phase: "joining", roundNum: 0 });
  expect((await look("cm1")).seed).not.toBe(seed);

  expect((await send("cm1", "join", "a", { playerName: "x" })).error).toBe(
    "Le pseudo doit faire au moins 2 caractères",
  );
  await send("cm1", "join", "a");
  await send("cm2", "join", "b");
  await send("cm1", "join", "b");
  // Joining cm1 took b out of cm2.
  expect((await look("cm2")).players).toEqual([]);
  expect((await send("cm1", "submit", "a")).error).toBe("No active round");
  const screen = await listen(`${url}/api/permanent-rooms/cm1/events`);
  await pass(30_000);
  expect(await screen.next(({ room }) => (room as LevelRoom).phase === "playing")).toMatchObject({
    room: { roundNum: 1 },
  });
  expect((await send("cm1", "join", "c")).error).toBe("La manche a déjà commencé, attendez la prochaine");

  // The score limit grows with the time since the round began: 50 is too much at once but accepted
  // 10 s later.
  expect((await send("cm1", "submit", "a", { score: 50 })).error).toBe("Score invalide");
  await pass(10_000);
  // The player c has not joined, so the round goes on until the other two have played.
  await send("cm1", "submit", "c", { score: 50, accuracy: 80, playerName: "Usurpateur" });
  expect((await send("cm1", "submit", "a", { score: 50, accuracy: 90 })).room.phase).toBe("playing");
  // With b gone, a is the only player left and has played, which ends the round at once.
  await send("cm1", "leave", "b");
  expect(await look("cm1")).toMatchObject({ phase: "results" });
  await pass(3000);
  // A score sent during the results still counts, even from b, who has left. 90 goes first; a and
  // c both have 50, so accuracy 90 against 80 decides.
  const { lastResults } = (await send("cm1", "submit", "b", { score: 90 })).room;
  expect(lastResults!.players.map(({ rank, playerName }) => `${rank} ${playerName}`)).toEqual([
    "1 Nomb",
    "2 Noma",
    "3 Nomc",
  ]);
  // Ids are dropped before comparing: the reply shows b its own id, and place numbers change once
  // the player list is emptied.
  const results = lastResults!.players.map(({ playerId, ...result }) => result);
  await pass(7000);
  expect(await look("cm1")).toMatchObject({
    phase: "joining",
    players: [],
    submittedPlayerIds: [],
    lastResults: { players: results },
  });
});

test("shows no player id except the reader's own", async () => {
  const { context, send, ask, pass, url } = await open();
  await send("cm1", "join", "a");
  // This name equals the placeholder of a, the first to join. Filling in a reader's id must leave
  // it alone.
  await send("cm1", "join", "b", { playerName: "place_1" });
  await send("cm1", "join", "c");
  const readers: [name: string, query: string, own: string[]][] = [
    ["a player", "?playerId=a", ["a"]],
    ["whose name is another's place", "?playerId=b", ["b"]],
    ["a stranger", "", []],
    ["somebody who does not play", "?playerId=d", []],
  ];
  const idsIn = ({ players, submittedPlayerIds, lastResults }: LevelRoom) =>
    [players, lastResults?.players ?? []]
      .map((list) => list.map(({ playerId }) => playerId))
      .concat([submittedPlayerIds]);
  const streams = await Promise.all(
    readers.map(([, query]) => listen(`${url}/api/permanent-rooms/cm1/events${query}`)),
  );
  const read = async (phase: string) => {
    for (const [i, [name, query, own]] of readers.entries()) {
      const { rooms } = (await ask(`/api/permanent-rooms/list${query}`)).body;
      const listed = (rooms as LevelRoom[]).find(({ level }) => level === "cm1")!;
      const told = (await streams[i]!.next(({ room }) => (room as LevelRoom).phase === phase))!["room"] as LevelRoom;
      expect(told, name).toEqual(listed);
      const known = idsIn(told)
        .flat()
        .filter((id) => !id.startsWith("place_"));
      expect([...new Set(known)], name).toEqual(own);
      expect(told.players.map(({ playerName }) => playerName)).toEqual(["Noma", "place_1", "Nomc"]);
    }
  };
  await read("joining");
  await pass(30_000);
  await read("playing");
  await pass(60_000);
  await send("cm1", "submit", "c");
  await send("cm1", "submit", "b");
  // Players stand in the order of joining, the last list in the order of submitting: c, b, a. Only
  // the id of a, the sender, is real.
  expect(idsIn((await send("cm1", "submit", "a")).room)).toEqual([
    ["a", "place_2", "place_3"],
    expect.anything(),
    ["place_3", "place_2", "a"],
  ]);
  await read("results");
  expect(context.serverErrors).toEqual([]);
});

test("a round ends after its time when a player never answers", async () => {
  const { send, look, pass } = await open();
  await send("ce1", "join", "a");
  await pass(30_000 + 239_999);
  expect(await look("ce1")).toMatchObject({ phase: "playing" });
  // The round lasts 240 s. It ends with an empty ranking, since endWhenAllHavePlayed needs at
  // least one score before it ends a round early.
  await pass(1);
  expect(await look("ce1")).toMatchObject({ phase: "results", lastResults: { players: [] } });
});

test("a silent player does not delay the others, but may return", async () => {
  const { send, look, pass, url, context, ask } = await open();
  const follow = async (playerId: string) => {
    const stream = await listen(`${url}/api/permanent-rooms/cm1/events?playerId=${playerId}`);
    await stream.next();
    return stream;
  };
  const streams = context.permanentRoomSseClients;
  const close = async (stream: Awaited<ReturnType<typeof follow>>) => {
    const before = streams.get("cm1")!.size;
    stream.leave();
    await expect.poll(() => streams.get("cm1")?.size ?? 0).toBe(before - 1);
  };
  await follow("a");
  for (const id of ["a", "b"]) await send("cm1", "join", id);
  const first = await follow("b");
  await pass(30_000);
  // The grace time of b runs out in the next 15 s, but no score has been sent, so the round goes
  // on. The new stream makes b count again, and the score of a alone does not end it.
  await close(first);
  await pass(15_000);
  const second = await follow("b");
  await send("cm1", "submit", "a", { score: 10 });
  expect(await look("cm1")).toMatchObject({ phase: "playing" });
  // A proxy closes the player's streams, so the page polls.
  await close(second);
  // Polls 14 s apart stay within the 15 s of grace and renew it, 42 s in all. Once they stop, 15 s
  // are enough to end the round, long before its 240 s.
  for (let i = 0; i < 3; i++) {
    await pass(14_000);
    await ask("/api/permanent-rooms/list?playerId=b");
  }
  expect(await look("cm1")).toMatchObject({ phase: "playing" });
  await pass(15_000);
  expect(await look("cm1")).toMatchObject({ phase: "results" });
});
