/*
 * Plays whole arenas over HTTP against a server whose clock is moved by `server.pass`. `openArena`
 * creates an arena through its first player and returns functions that act on it, while a few
 * tests reach into `server.context` for what the replies do not show. Closed connections are
 * noticed in real time, so a test has to wait with `silent` or a poll before it moves the clock;
 * otherwise the grace time would begin too late.
 */
import { beforeEach, expect, test } from "vitest";
import { MAX_BR_LOBBIES, MAX_ROOMS_PER_ADDRESS } from "../server-limits.ts";
import type { BrLobby, EventStream } from "../state/room-records.ts";
import { listen, startTimedServer } from "../testing.ts";
import { ratingChange } from "./arena-ratings.ts";

type Fields = Record<string, unknown>;

let server: Awaited<ReturnType<typeof startTimedServer>>;
// Each test gets its own server, so arenas and ratings do not carry over.
beforeEach(async () => {
  server = await startTimedServer();
});

const accessOf = (playerId: string) => ({ playerId, accountToken: `token-${playerId}` });

/**
 * Returns undefined when the server refuses, because such a reply has no lobby.
 */
const create = async (playerId: string, more: Fields = {}) => {
  const sent = { ...accessOf(playerId), playerName: `Nom${playerId}`, ...more };
  return (await server.post("/api/battle-royale/create", sent)).body["lobby"] as BrLobby;
};

/**
 * The first player becomes the host and the others join in the given order, which later decides
 * ties and the next host. In automatic mode a fourth name would fail here, since the third one
 * starts the game.
 */
async function openArena(players: string[], more: Fields = {}) {
  const { id } = await create(players[0]!, more);
  const path = `/api/battle-royale/${id}`;
  const send = (action: string, playerId: string, fields: Fields = {}) =>
    server.post(`${path}/${action}`, { ...accessOf(playerId), playerName: `Nom${playerId}`, ...fields });
  for (const playerId of players.slice(1)) expect((await send("join", playerId)).status).toBe(200);
  return {
    send,
    // Asks without a credential, as a spectator does. The real ids still appear, because the
    // players act from the same address.
    look: async () => (await server.ask(`${path}/status`)).body["lobby"] as BrLobby,
    follow: async (playerId: string) => {
      const stream = await listen(`${server.url}${path}/events?${new URLSearchParams(accessOf(playerId))}`);
      // Reading the first message makes sure that the server has registered the stream before the
      // test goes on.
      await stream.next();
      return stream;
    },
  };
}

test("eliminates the weakest after each round until one is left", async () => {
  // The ids look like numbers, which a record would sort: the order of the results must not change.
  const [host, second, third, fourth] = ["9", "8", "7", "6"] as const;
  // A manual start lets four players gather. The invalid operation and level must be replaced by
  // the defaults, which is checked after the start.
  const arena = await openArena([host, second], { supportsAuthenticatedStart: true, operation: "<b>", level: "xyz" });
  expect((await arena.send("start", second)).status).toBe(403);
  expect((await arena.send("start", host)).body["error"]).toBe("Need at least 3 players");
  await arena.send("join", third);
  await arena.send("join", fourth);
  const screen = await arena.follow(fourth);
  await arena.send("start", host);
  expect(await arena.look()).toMatchObject({
    ...{ status: "playing", roundNum: 1, level: "cm1", operation: "melange" },
  });
  expect((await arena.send("join", "5")).body["error"]).toBe("Lobby already started");

  const play = (playerId: string, score: number, accuracy: number) =>
    arena.send("submit", playerId, { score, accuracy, playerName: "Usurpateur" });
  // Thirty points right after the announcement are too many for the elapsed time. The same result
  // is accepted ten seconds later.
  expect((await play(fourth, 30, 70)).body["error"]).toBe("Score invalide");
  await server.pass(10_000);
  await play(fourth, 30, 70);
  await play(host, 50, 90);
  await play(third, 30, 70);
  // The fourth and the third player have equal results, so the earlier one is eliminated.
  await play(second, 80, 60);
  // Of 4 players a third, rounded down, is eliminated, which is 1.
  expect(await arena.look()).toMatchObject({ eliminatedIds: [fourth], currentRound: { status: "finished" } });
  expect(JSON.stringify(await arena.look())).not.toContain("Usurpateur");
  expect((await play(fourth, 99, 99)).body["error"]).toBe("Joueur éliminé");

  await server.pass(5000);
  expect(await arena.look()).toMatchObject({ roundNum: 2, currentRound: { status: "active", submittedPlayerIds: [] } });
  await server.pass(1000);
  await play(host, 1, 100);
  // The others have sent nothing: both count as 0, and the first who joined is eliminated.
  await server.pass(130_000);
  expect(await arena.look()).toMatchObject({ eliminatedIds: [fourth, second] });
  await server.pass(5000);
  await arena.send("leave", third);
  await server.pass(5000);
  // When the third player leaves round 3, only the host remains. After the pause the counter rises
  // to 4 before the game ends, so a fourth round is counted but not played.
  expect(await arena.look()).toMatchObject({ status: "finished", aliveCount: 1, roundNum: 4 });
  expect(await screen.next(({ lobby }) => (lobby as BrLobby).status === "finished")).toBeDefined();
  const ratings = [host, second, third, fourth].map((id) => server.context.rankings.peek(id)!);
  // Everybody starts with 1000. The winner of 4 gains 20 * log2(4) = 40. Places 2, 3 and 4 give
  // 1.67, -1.67 and -5, rounded to 2, -2 and -5.
  expect(ratings.map(({ elo, wins, losses }) => [elo, wins, losses])).toEqual([
    [1040, 1, 0],
    [998, 0, 1],
    [1002, 0, 1],
    [995, 0, 1],
  ]);
});

/** Waits until the server has noticed the closed connections of these players. */
const silent = (...ids: string[]) =>
  expect.poll(() => [...([...server.context.brLobbies.values()][0]?._silent?.keys() ?? [])]).toEqual(ids);

test("starts with the third player, and goes on without players who leave or stay silent", async () => {
  const arena = await openArena(["a", "b"]);
  const streams = [await arena.follow("a"), await arena.follow("b"), await arena.follow("b")] as const;
  await arena.send("leave", "a");
  expect(await arena.look()).toMatchObject({ host: "b", playerCount: 1 });
  // The second stream of this player is still open, so no grace time begins.
  streams[1].leave();
  await arena.send("join", "a");
  // The start is compared to the millisecond, which works only because the clock stands still
  // between the calls.
  const startsAt = new Date(Date.now() + 5000).toISOString();
  expect((await arena.send("join", "c")).body["lobby"]).toMatchObject({
    status: "playing",
    currentRound: { startsAt },
  });
  streams[2].leave();
  await silent("b");
  await server.pass(14_000);
  // Returning after 14 s ends the grace time of 15 s. The two periods of 14 s must not add up to
  // an elimination.
  const back = await arena.follow("b");
  await server.pass(14_000);
  expect(await arena.look()).toMatchObject({ eliminatedIds: [] });
  back.leave();
  await silent("b");
  await server.pass(15_000);
  expect(await arena.look()).toMatchObject({ eliminatedIds: ["b"] });
  await arena.send("leave", "a");
  await server.pass(5000);
  expect(await arena.look()).toMatchObject({ status: "finished", eliminatedIds: ["b", "a"] });
});

test("a host may use another application for a while, but does not block the lobby for ever", async () => {
  const listed = async () => (await server.ask("/api/battle-royale/list")).body["lobbies"];
  const arena = await openArena(["a"], { supportsAuthenticatedStart: true });
  (await arena.follow("a")).leave();
  await silent("a");
  await server.pass(170_000);
  await arena.send("join", "b");
  await arena.follow("b");
  expect(await arena.look()).toMatchObject({ host: "a", playerCount: 2 });
  // Now 180 s have passed since the host left, the whole grace time of a waiting lobby. The second
  // player is present, so the host is removed and the role passes on.
  await server.pass(10_000);
  expect(await arena.look()).toMatchObject({ host: "b", playerCount: 1 });

  // Nobody is present in this arena: it is not listed any more, but the code still works.
  const code = await openArena(["c"], { supportsAuthenticatedStart: true });
  (await code.follow("c")).leave();
  // `silent` looks only at the first arena, and this one is the last.
  await expect.poll(() => [...server.context.brLobbies.values()].at(-1)!._silent?.size).toBe(1);
  await server.pass(200_000);
  expect(await listed()).toHaveLength(1);
  // The newcomer is the first present player, so the lost host is removed at last and the newcomer
  // takes over.
  await code.send("join", "d");
  expect(await code.look()).toMatchObject({ host: "d", playerCount: 1 });

  // A player who is silent when the round begins gets no more time than the others.
  for (const id of ["e", "f"]) await arena.send("join", id);
  (await arena.follow("f")).leave();
  await silent("f");
  await arena.send("start", "b");
  // The long grace time of the lobby would still be running. The start replaced it with the 15 s
  // of a round.
  await server.pass(15_000);
  expect(await arena.look()).toMatchObject({ status: "playing", eliminatedIds: ["f"] });
});

test("the next host is the first player who is present", async () => {
  const arena = await openArena(["a", "b", "c"], { supportsAuthenticatedStart: true });
  (await arena.follow("b")).leave();
  await silent("b");
  await arena.send("leave", "a");
  // The silent player is skipped as host but keeps the place, because the grace time is not over.
  expect(await arena.look()).toMatchObject({ host: "c", playerCount: 2 });
});

test("lists public arenas, and deletes those that never start", async () => {
  const ids = [await create("a"), await create("b", { visibility: "private" })].map(({ id }) => id);
  const listed = async () =>
    ((await server.ask("/api/battle-royale/list")).body["lobbies"] as BrLobby[]).map(({ id }) => id);
  expect(await listed()).toEqual([ids[0]]);
  // The credential is valid, but this player is not in the private arena.
  expect((await server.ask(`/api/battle-royale/${ids[1]}/status?playerId=a&accountToken=token-a`)).status).toBe(403);
  await server.post(`/api/battle-royale/${ids[1]}/join`, { ...accessOf("c"), playerName: "Nomc" });
  await server.post(`/api/battle-royale/${ids[0]}/join`, { ...accessOf("c"), playerName: "Nomc" });
  const places = [...server.context.brLobbies.values()].map(({ players }) => players.length);
  // Joining the second arena took the player out of the first one joined, so only the creator is
  // left there.
  expect(places).toEqual([2, 1]);
  await server.pass(600_001);
  expect(await listed()).toEqual([]);
});

test("a better place never gets a lower rating", () => {
  for (let players = 2; players <= 32; players++) {
    const changes = Array.from({ length: players }, (_, i) => ratingChange(i + 1, players));
    expect(changes).toEqual(changes.toSorted((a, b) => b - a));
    // The winner is left out, whose gain grows up to 100 points with 32 players.
    expect(changes.slice(1).every((change) => Math.abs(change) <= 5)).toBe(true);
  }
});

test("nobody can block arenas for the others", async () => {
  const { brLobbies } = server.context;
  await create("1");
  // The first arena loses its only player through this second request and is deleted, so one
  // remains.
  await create("1");
  const [arena] = brLobbies.values();
  expect(brLobbies.size).toBe(1);
  // These arenas are finished but too recent to be deleted, so the table is full until the time
  // has passed.
  for (let i = 1; i < MAX_BR_LOBBIES; i++) brLobbies.set(`R${i}`, { ...arena!, status: "finished" });
  expect(await create("2")).toBeUndefined();
  await server.pass(600_001);
  expect(await create("2")).toMatchObject({ host: "2" });

  // One address cannot block them either, by inventing players.
  const createdAt = new Date(server.context.now()).toISOString();
  // The share of this address is used up, but nobody follows these arenas, so they do not stand in
  // the way of a new one.
  for (let i = 1; i < MAX_ROOMS_PER_ADDRESS; i++) brLobbies.set(`R${i}`, { ...arena!, createdAt, status: "waiting" });
  expect(await create("3")).toMatchObject({ host: "3" });
  // With an open stream each arena is in use, and the same address gets no further one.
  for (const id of brLobbies.keys()) server.context.brSseClients.set(id, new Set([{ end() {} } as EventStream]));
  expect(await create("4")).toBeUndefined();
  // Once the arenas belong to another address, the share is free again.
  for (const lobby of brLobbies.values()) lobby._openedFrom = "v4:203.0.113.9";
  expect(await create("4")).toMatchObject({ host: "4" });
});
