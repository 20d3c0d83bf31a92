import { afterEach, expect, test, vi } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { serverHooks } from "../server-hooks.ts";
import type { DuelRecord, MatchmakingEntry, SharedRoom } from "../state/room-records.ts";
import { openContext, startServer } from "../testing.ts";
import { announceDuel, tryMatchmaking } from "./matchmaking.ts";

test.each([
  ["the same level at once", "cm2 0, cm2 0", ["0+1"]],
  ["neighbours after fifteen seconds", "ce1 15, ce2 0, 5eme 14, 4eme 0", ["0+1"]],
  ["never two levels apart", "ce1 110, cm1 110", []],
  ["an unknown level as cm1", "xyz 0, cm1 0", ["0+1"]],
  ["the oldest with the oldest that fits", "cm1 20, cm2 1, cm1 0", ["0+1"]],
  ["everybody who can be", "cm1 0, 3eme 0, cm1 0, 3eme 0, cm1 0", ["0+2", "1+3"]],
  ["nobody who has gone", "cm1 121, cm1 0", []],
])("pairs %s", (_, queue, expected) => {
  const pairs: string[] = [];
  const createDuel = (_server: ServerContext, ...pair: MatchmakingEntry[]) =>
    pairs.push(pair.map(({ playerId }) => playerId).join("+"));
  const { server, clock } = openContext({ hooks: { ...serverHooks, createDuel } });
  for (const [i, text] of queue.split(", ").entries()) {
    const [level, waited] = text.split(" ");
    const joinedAt = clock.time - Number(waited) * 1000;
    server.matchmakingQueue.push({ playerId: `${i}`, level, joinedAt, lastSeenAt: joinedAt } as MatchmakingEntry);
  }
  tryMatchmaking(server);
  expect(pairs).toEqual(expected);
});

afterEach(() => {
  serverHooks.createDuel = null;
});

async function open() {
  const clock = { time: Date.now() };
  const server = await startServer({ now: () => clock.time });
  serverHooks.createDuel = (context, first, second) => {
    const duel = { player1: first.playerId, player2: second.playerId, status: "active", seed: 7, level: "cm1" };
    const room = { roomCode: "DUEL22", mode: "duel", duel, createdAt: new Date(clock.time).toISOString() };
    const shared = { ...room, participants: new Map() } as unknown as SharedRoom & { duel: DuelRecord };
    context.sharedRooms.set("DUEL22", shared);
    announceDuel(context, first.playerId, shared, second, false);
    announceDuel(context, second.playerId, shared, first, false);
  };
  const join = (playerId: string, more = {}) =>
    server.post("/api/matchmaking/join", { playerId, playerName: playerId, accountToken: `t-${playerId}`, ...more });
  const as = (playerId: string) => ({ headers: { authorization: `Bearer t-${playerId}` } });

  /** Gives the messages of a stream one by one, then nothing. */
  async function listen(playerId: string, init: RequestInit = {}) {
    const response = await fetch(`${server.url}/api/matchmaking/wait/${playerId}`, init);
    const reader = response.body!.pipeThrough(new TextDecoderStream()).getReader();
    const next = async () => {
      const { value } = await reader.read();
      return value && JSON.parse(value.replace(/^data: /, ""));
    };
    return { status: response.status, next, leave: () => reader.cancel() };
  }
  return { ...server, clock, join, as, listen };
}

test("brings two players together, however they wait", async () => {
  const { join, ask, as, listen } = await open();
  expect((await join("lea")).body).toEqual({ ok: true, position: 1, queueSize: 1 });
  expect((await join("lea")).body).toEqual({ ok: true, position: 1, queueSize: 1 });
  const waits = { ok: true, type: "waiting", position: 1, queueSize: 1 };
  const streams = [await listen("lea", as("lea")), await listen("lea")] as const;
  for (const { next } of streams) expect(await next()).toEqual(waits);

  expect((await join("tom")).body).toEqual({ ok: true, position: 0, queueSize: 0 });
  const matched = (name: string) => ({
    ...{ ok: true, type: "matched", roomCode: "DUEL22", seed: 7, level: "cm1", friendly: false },
    opponent: { playerId: name, playerName: name, elo: 1000 },
  });
  for (const { next } of streams) expect(await next()).toEqual(matched("tom"));
  expect(await streams[1].next()).toBeUndefined();
  await streams[0].leave();
  for (let i = 0; i < 2; i++)
    expect((await ask("/api/matchmaking/status/tom", as("tom"))).body).toEqual(matched("lea"));

  const { friendly, ...again } = matched("lea");
  expect((await join("tom")).body).toEqual({ ok: true, position: 0, queueSize: 0 });
  expect(await (await listen("tom", as("tom"))).next()).toEqual(again);
});

test("keeps a player's place while he listens or asks, and lets nobody else take it", async () => {
  const { join, ask, as, listen, clock } = await open();
  const place = async (init?: RequestInit) => (await ask("/api/matchmaking/status/lea", init)).body;
  const gone = { ok: true, type: "not_queued", position: 0, queueSize: 0 };
  await join("lea");
  expect((await join("tom", { playerName: "LEA" })).status).toBe(409);
  expect((await join("lea", { accountToken: "stranger" })).status).toBe(403);
  expect((await ask("/api/matchmaking/cancel/lea", { method: "DELETE", ...as("tom") })).status).toBe(403);
  expect((await ask("/api/matchmaking/wait/lea", as("tom"))).status).toBe(403);

  const { leave } = await listen("lea", as("lea"));
  clock.time += 600_000;
  expect(await place(as("lea"))).toMatchObject({ position: 1 });
  await leave();
  clock.time += 119_000;
  expect(await place(as("lea"))).toMatchObject({ position: 1 });
  clock.time += 121_000;
  expect(await place()).toMatchObject({ position: 1 });
  expect(await place(as("lea"))).toEqual(gone);
  expect(await place()).toEqual({ ...gone, type: "waiting" });

  await join("lea");
  const body = JSON.stringify({ accountToken: "t-lea" });
  expect((await ask("/api/matchmaking/cancel/lea", { method: "DELETE", body })).status).toBe(200);
  expect(await place(as("lea"))).toEqual(gone);
});

test("limits those who watch without a credential", async () => {
  const { listen } = await open();
  const watchers = [];
  for (let i = 0; i < 5; i++) watchers.push(await listen("lea"));
  expect(watchers.map(({ status }) => status)).toEqual([200, 200, 200, 200, 429]);
  await watchers[0]!.leave();
  await vi.waitFor(async () => expect((await listen("lea")).status).toBe(200));
  expect((await listen("__proto__")).status).toBe(400);
});
