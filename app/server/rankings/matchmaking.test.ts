/*
 * Checks how waiting players are paired, first by calling tryMatchmaking on a hand-filled queue,
 * then over HTTP against a started server. The table test swaps the createDuel hook for a
 * recorder, so it sees only who is paired with whom. The server tests share a helper that gives
 * them a clock they move by hand and functions to join, authenticate and listen. Their requests
 * build on one another, so the order within a test matters.
 */
import { expect, test, vi } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { serverHooks } from "../server-hooks.ts";
import type { MatchmakingEntry } from "../state/room-records.ts";
import { listen, openContext, startServer } from "../testing.ts";
import { tryMatchmaking } from "./matchmaking.ts";

// A queue text lists players as level and seconds waited, and the expected pairs name them by
// index. In the second row ce1 has waited 15 seconds and may take ce2, while 5eme with 14 seconds
// may not yet take 4eme.
test.each([
  ["the same level at once", "cm2 0, cm2 0", ["0+1"]],
  ["neighbours after fifteen seconds", "ce1 15, ce2 0, 5eme 14, 4eme 0", ["0+1"]],
  ["never two levels apart", "ce1 110, cm1 110", []],
  ["an unknown level as cm1", "xyz 0, cm1 0", ["0+1"]],
  ["the longest waiting player with the next one who fits", "cm1 20, cm2 1, cm1 0", ["0+1"]],
  ["as many players as possible", "cm1 0, 3eme 0, cm1 0, 3eme 0, cm1 0", ["0+2", "1+3"]],
  ["no player who has gone", "cm1 121, cm1 0", []],
])("pairs %s", (_, queue, expected) => {
  const pairs: string[] = [];
  const createDuel = (_server: ServerContext, ...pair: MatchmakingEntry[]) =>
    pairs.push(pair.map(({ playerId }) => playerId).join("+"));
  const { server, clock } = openContext({ hooks: { ...serverHooks, createDuel } });
  for (const [i, text] of queue.split(", ").entries()) {
    const [level, waited] = text.split(" ");
    const joinedAt = clock.time - Number(waited) * 1000;
    // lastSeenAt equals joinedAt and nobody has a stream, so the player with 121 seconds is purged
    // before any pairing.
    server.matchmakingQueue.push({ playerId: `${i}`, level, joinedAt, lastSeenAt: joinedAt } as MatchmakingEntry);
  }
  tryMatchmaking(server);
  expect(pairs).toEqual(expected);
});

async function open() {
  const clock = { time: Date.now() };
  const server = await startServer({ now: () => clock.time });
  const join = (playerId: string, more = {}) =>
    server.post("/api/matchmaking/join", { playerId, playerName: playerId, accountToken: `t-${playerId}`, ...more });
  const as = (playerId: string) => ({ headers: { authorization: `Bearer t-${playerId}` } });

  // Without headers this opens the public stream that needs no credential; with them it is the
  // player's own stream.
  const watch = (playerId: string, { headers }: { headers?: Record<string, string> } = {}) =>
    listen(`${server.url}/api/matchmaking/wait/${playerId}`, headers);
  return { ...server, clock, join, as, watch };
}

test("pairs two players, by stream and by polling", async () => {
  const { join, ask, as, watch } = await open();
  expect((await join("lea")).body).toEqual({ ok: true, position: 1, queueSize: 1 });
  expect((await join("lea")).body).toEqual({ ok: true, position: 1, queueSize: 1 });
  const waits = { ok: true, type: "waiting", position: 1, queueSize: 1 };
  const streams = [await watch("lea", as("lea")), await watch("lea")] as const;
  for (const { next } of streams) expect(await next()).toEqual(waits);

  expect((await join("tom")).body).toEqual({ ok: true, position: 0, queueSize: 0 });
  const matched = (name: string) => ({
    ...{ ok: true, type: "matched", level: "cm1", friendly: false },
    ...{ roomCode: expect.stringMatching(/^[A-Z2-9]{6}$/), seed: expect.any(Number), startsAt: expect.any(String) },
    opponent: { playerId: name, playerName: name, elo: 1000 },
  });
  for (const { next } of streams) expect(await next()).toEqual(matched("tom"));
  // The public stream ends after the match, while the player's own stream stays open until the
  // client leaves it.
  expect(await streams[1].next()).toBeUndefined();
  await streams[0].leave();
  // Asked twice, because reading the stored message must not use it up.
  for (let i = 0; i < 2; i++)
    expect((await ask("/api/matchmaking/status/tom", as("tom"))).body).toEqual(matched("lea"));

  // Tom is still in an active duel, so joining again does not queue him.
  expect((await join("tom")).body).toEqual({ ok: true, position: 0, queueSize: 0 });
  expect(await (await watch("tom", as("tom"))).next()).toEqual(matched("lea"));
});

test("keeps a player's place while the page listens or polls, and nobody else can take it", async () => {
  const { join, ask, as, watch, clock } = await open();
  const place = async (init?: RequestInit) => (await ask("/api/matchmaking/status/lea", init)).body;
  const gone = { ok: true, type: "not_queued", position: 0, queueSize: 0 };
  await join("lea");
  expect((await join("tom", { playerName: "LEA" })).status).toBe(409);
  expect((await join("lea", { accountToken: "stranger" })).status).toBe(403);
  expect((await ask("/api/matchmaking/cancel/lea", { method: "DELETE", ...as("tom") })).status).toBe(403);
  expect((await ask("/api/matchmaking/wait/lea", as("tom"))).status).toBe(403);

  const { leave } = await watch("lea", as("lea"));
  // The open stream alone holds the place for ten minutes without a poll.
  clock.time += 600_000;
  expect(await place(as("lea"))).toMatchObject({ position: 1 });
  await leave();
  clock.time += 119_000;
  expect(await place(as("lea"))).toMatchObject({ position: 1 });
  clock.time += 121_000;
  // The last poll was 121 seconds ago, but a request without the credential neither removes lea
  // nor renews her place. It must come before the next request, whose token belongs to lea and
  // which finds her gone.
  expect(await place()).toMatchObject({ position: 1 });
  expect(await place(as("lea"))).toEqual(gone);
  expect(await place()).toEqual({ ...gone, type: "waiting" });

  await join("lea");
  const body = JSON.stringify({ accountToken: "t-lea" });
  expect((await ask("/api/matchmaking/cancel/lea", { method: "DELETE", body })).status).toBe(200);
  expect(await place(as("lea"))).toEqual(gone);
});

test("limits streams without a credential", async () => {
  const { watch } = await open();
  const watchers = [];
  for (let i = 0; i < 5; i++) watchers.push(await watch("lea"));
  // MAX_PER_PLAYER is 4, so the fifth stream for the same player is refused.
  expect(watchers.map(({ status }) => status)).toEqual([200, 200, 200, 200, 429]);
  await watchers[0]!.leave();
  // The server may notice the closed stream a little later, so the attempt is repeated until a
  // place is free.
  await vi.waitFor(async () => expect((await watch("lea")).status).toBe(200));
  expect((await watch("__proto__")).status).toBe(400);
});
