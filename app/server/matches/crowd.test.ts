/*
 * Puts a server under a random but seeded load of players and checks that no player holds two
 * places in one kind of game and that nothing stays in memory afterwards. Each simulated client
 * keeps its open streams and a list of leave requests, and runs its own actions one after the
 * other while other clients act at the same time. After each step the clock moves on and the
 * places are compared. At the end all streams close, hours pass, and the live tables and the timer
 * count must be back where they began.
 */
import { expect, test, vi } from "vitest";
import { isPlayingDuel } from "../rankings/matchmaking.ts";
import type { ServerContext } from "../server-context.ts";
import { listen, startTimedServer } from "../testing.ts";

type Fields = Record<string, unknown>;

/**
 * The client number is the last part of an IPv4 address, so this must not exceed 256.
 */
const CLIENTS = 200;
const STEPS = 25;

/** Lists every place that a player takes in a running game, with the kind of game. */
function takenPlaces(server: ServerContext): string[] {
  // The queue and a running duel share the label "duel", so a player who searches while playing
  // shows up twice. Places in different kinds of game may overlap.
  const places = server.matchmakingQueue.map(({ playerId }) => `duel ${playerId}`);
  for (const room of server.sharedRooms.values())
    for (const playerId of [room.duel?.player1, room.duel?.player2])
      if (playerId && isPlayingDuel(room, playerId)) places.push(`duel ${playerId}`);
  for (const { status, players, eliminatedIds } of server.brLobbies.values())
    for (const { playerId } of players)
      if (status !== "finished" && !eliminatedIds.includes(playerId)) places.push(`arena ${playerId}`);
  for (const { players } of server.permanentRooms.values())
    for (const playerId of players.keys()) places.push(`salon ${playerId}`);
  // Only the guest of a waiting room counts; hosts and running fights are left out.
  for (const { status, guestId } of server.coopRooms.values())
    if (status === "waiting" && guestId) places.push(`coop ${guestId}`);
  return places;
}

/**
 * The tables that must be empty at the end. A new table for live games or streams belongs here
 * too, or a leak in it goes unnoticed.
 */
const LIVE_TABLES = [
  ...["sharedRooms", "sseClients", "duelSsePlayers", "duelProgress", "duelObservers"],
  ...["matchmakingQueue", "matchmakingWaiters", "matchmakingObservers", "pendingMatches", "observerCleanups"],
  ...["brLobbies", "brSseClients", "brSsePlayerMap", "brObservers"],
  ...["coopRooms", "coopSseClients", "permanentRoomSseClients", "classroomJoinFailures"],
] as (keyof ServerContext)[];

const sizeOf = (table: unknown) => (Array.isArray(table) ? table.length : (table as Map<string, unknown>).size);

test("two hundred clients join, leave, vanish and return, and leave nothing behind", async () => {
  const server = await startTimedServer();
  const { context, url } = server;
  /** Waits first, so that the timers of the last requests have run out. */
  const countTimers = async () => {
    await server.pass(100_000);
    return vi.getTimerCount();
  };
  // The count before any client exists is the baseline for the last check: a higher number there
  // means that a timer was left behind.
  const timers = await countTimers();
  let seed = 7;
  // A Lehmer generator, so the sequence of numbers is the same in each run. The seed 7 becomes 7 *
  // 48271 = 337897, and the first result is about 0.00016. The products stay far below 2 ** 53 and
  // are therefore exact.
  const random = () => {
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647;
  };
  // `random` stays below 1, so the index stays below the length. An empty list would give
  // undefined despite the `!`, which is why `arena` checks the length first.
  const pick = <Item>(items: readonly Item[]): Item => items[Math.floor(random() * items.length)]!;
  const faults: string[] = [];

  function createClient(i: number) {
    const playerId = `p${i}`;
    const access = { playerId, playerName: `Nom${i}`, accountToken: `token-${i}`, deviceId: `d${i}` };
    const address = { "x-real-ip": `10.0.0.${i}` };
    // Repeats the player id up to 24 bytes: "p7" becomes "7037" twelve times, 48 hex digits.
    const token = Buffer.alloc(24, playerId).toString("hex");
    const streams: Awaited<ReturnType<typeof listen>>[] = [];
    // The requests that leave the games entered so far. They wait here until `leave` runs them.
    const left: (() => Promise<unknown>)[] = [];

    const post = async (path: string, more: Fields = {}) => {
      const { status, body } = await server.post(path, { ...access, ...more }, address);
      // Refusals are normal here, since clients compete for seats and act on old state. Only
      // server errors count as faults.
      if (status >= 500) faults.push(`${path}: ${status}`);
      return body as Fields & { room?: Fields; lobby?: Fields };
    };
    const follow = async (path: string, query: object = {}) => {
      const stream = await listen(`${url}${path}?${new URLSearchParams({ playerId, ...query })}`, address);
      if (stream.status === 200) streams.push(stream);
    };
    const account = { accountToken: access.accountToken };
    const score = () => ({ score: Math.floor(random() * 100), accuracy: 50, correct: random() < 0.5 });

    const games = {
      async duel() {
        await post("/api/matchmaking/join", { level: pick(["cm1", "cm2"]), capabilities: { friendlyRematch: 1 } });
        await follow(`/api/matchmaking/wait/${playerId}`, account);
        left.push(() =>
          server.ask(`/api/matchmaking/cancel/${playerId}?accountToken=token-${i}`, { method: "DELETE" }),
        );
      },
      async play() {
        const path = `/api/matchmaking/status/${playerId}?accountToken=token-${i}`;
        // A room code exists only if the search in `duel` has found an opponent; otherwise this
        // turn does nothing.
        const { roomCode } = (await server.ask(path, { headers: address })).body;
        if (!roomCode) return;
        const duel = `/api/rooms/${roomCode}`;
        await follow(`${duel}/events`, account);
        await post(`${duel}/duel-progress`, score());
        // Listing the finish twice makes it twice as likely as giving up.
        await post(`${duel}/${pick(["duel-finish", "duel-finish", "duel-abandon"])}`, score());
        await post(`${duel}/duel-rematch`, { action: "accept" });
      },
      async arena() {
        const open = (await server.ask("/api/battle-royale/list", { headers: address })).body["lobbies"] as Fields[];
        // Joins a listed arena nine times out of ten, so that arenas fill up, and opens a new one
        // otherwise.
        const known = open.length && random() < 0.9 ? pick(open) : undefined;
        const { lobby } = await post(`/api/battle-royale/${known ? `${known["id"]}/join` : "create"}`);
        if (!lobby) return;
        await follow(`/api/battle-royale/${lobby["id"]}/events`, account);
        await post(`/api/battle-royale/${lobby["id"]}/submit`, score());
        left.push(() => post(`/api/battle-royale/${lobby["id"]}/leave`));
      },
      async coop() {
        // The room is chosen before the requests are sent, so another client may take the seat
        // first, or it may be this client's own room.
        const waiting = [...context.coopRooms.values()].find(({ guestId }) => !guestId);
        const code = waiting?.code ?? (await post("/api/coop/create")).room?.["code"];
        if (waiting) await post("/api/coop/join", { code });
        await follow(`/api/coop/events/${code}`);
        if (waiting)
          await server.post(
            "/api/coop/start",
            { code, playerId: waiting.hostId, accountToken: `token-${waiting.hostId.slice(1)}` },
            address,
          );
        await post("/api/coop/submit", { code, ...score() });
        left.push(() => post("/api/coop/leave", { code }));
      },
      // Neither this game nor `lesson` adds a leave request, so the server has to free the place
      // after the stream closes.
      async salon() {
        const path = `/api/permanent-rooms/${pick(["ce1", "cm1"])}`;
        await post(`${path}/join`);
        await follow(`${path}/events`);
        await post(`${path}/submit`, score());
      },
      async lesson() {
        const room = `/api/rooms/${pick(lessons)}`;
        const member = { roomAccessToken: token };
        await post(`${room}/join`, member);
        await follow(`${room}/events`, member);
        await post(`${room}/presence`, { ...member, status: pick(["playing", "left"]) });
        await post(`${room}/submit`, { ...member, ...score() });
      },
    };
    const vanish = () => {
      // `splice(0)` empties the list while handing out its items, so no stream is closed twice.
      for (const stream of streams.splice(0)) stream.leave();
    };
    const leave = async () => {
      for (const go of left.splice(0)) await go();
      vanish();
    };
    /** Like the page: before another game is opened, the last one is left, or at least its stream is closed. */
    const enter = async () => {
      // In half of the cases the old game is not left properly. Its leave request stays in `left`
      // and is sent by a later `leave`.
      if (random() < 0.5) await leave();
      vanish();
      // `play` is in the list twice, so it gets two chances in seven and more duels are played to
      // their end.
      await pick([...Object.values(games), games.play])();
    };
    let last: Promise<unknown> = Promise.resolve();
    const act = () => {
      // Chaining keeps the actions of one client in order, even when a step picks the same client
      // several times.
      last = last.then(pick([enter, enter, enter, leave, vanish]));
      return last;
    };
    return { act, vanish };
  }

  const lessons: unknown[] = [];
  for (let i = 0; i < 3; i++) lessons.push((await server.post("/api/rooms/create", {})).body.roomCode);
  const clients = Array.from({ length: CLIENTS }, (_, i) => createClient(i));
  for (let step = 0; step < STEPS; step++) {
    await Promise.all(Array.from({ length: 60 }, () => pick(clients).act()));
    // Repeats the comparison for a while, because the server may notice closed streams only after
    // the replies.
    await vi.waitFor(() => {
      const places = takenPlaces(context);
      expect(places.toSorted()).toEqual([...new Set(places)].toSorted());
    });
    await server.pass(random() * 30_000);
  }
  expect(context.serverErrors).toEqual([]);
  expect(faults).toEqual([]);

  for (const { vanish } of clients) vanish();
  await vi.waitFor(() =>
    expect(context.sseClients.size + context.brSseClients.size + context.coopSseClients.size).toBe(0),
  );
  // An arena of 32 players without any answers ends by its time limits.
  await server.pass(3_600_000);
  const unfinished = [...context.sharedRooms.values()].filter(({ duel }) => duel?.status === "active");
  const arenas = [...context.brLobbies.values()].filter(({ status }) => status === "playing");
  expect([unfinished, arenas]).toEqual([[], []]);
  expect(takenPlaces(context).filter((place) => place.startsWith("salon"))).toEqual([]);

  // After nine hours in all, one last player uses the queue and the co-op rooms and leaves both,
  // before the tables are compared.
  await server.pass(8 * 3_600_000);
  await server.post("/api/matchmaking/join", { playerId: "last", playerName: "Dernier", accountToken: "t" });
  await server.ask("/api/matchmaking/cancel/last?accountToken=t", { method: "DELETE" });
  await server.post("/api/coop/create", { playerId: "last", accountToken: "t" });
  const { body } = await server.post("/api/coop/create", { playerId: "last", accountToken: "t" });
  // Leaves whatever rooms are still listed. A Map allows its entries to be deleted during the
  // loop.
  for (const code of context.coopRooms.keys())
    await server.post("/api/coop/leave", { code, playerId: "last", accountToken: "t" });
  expect(body["ok"]).toBe(true);
  expect(LIVE_TABLES.filter((name) => sizeOf(context[name]))).toEqual([]);
  expect(await countTimers()).toBe(timers);
});
