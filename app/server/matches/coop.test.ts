/*
 * Drives the co-op routes over HTTP against a server whose clock the tests move by hand, and
 * checks how rooms fill, how fights run and how both end. A fight needs three requests in order:
 * the host creates a room, the guest joins with its code, and the host starts it, which yields the
 * run id that later answers carry. Results are read back from the replies, from the room route and
 * from the event stream. Time limits are tested by passing slightly less than the limit, then the
 * rest.
 */
import { beforeEach, expect, test } from "vitest";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import { MAX_COOP_ROOMS_PER_ADDRESS } from "../server-limits.ts";
import { listen, startTimedServer } from "../testing.ts";
import { computeCoopDamage } from "./coop-rooms.ts";

type Fields = Record<string, unknown>;

let server: Awaited<ReturnType<typeof startTimedServer>>;
// A new server for each test keeps rooms and clocks apart. The accounts get the same tokens that
// `send` derives from the player id.
beforeEach(async () => {
  server = await startTimedServer();
  for (const id of ["host", "guest", "third"]) getOrCreateRanking(server.context, id, id, `token-${id}`);
});

/**
 * `more` is spread last, so a test can replace a default field, for example `accountToken` to
 * provoke a 403.
 */
const send = (action: string, playerId: string, more: Fields = {}) =>
  server.post(`/api/coop/${action}`, { playerId, playerName: playerId, accountToken: `token-${playerId}`, ...more });
const roomOf = ({ body }: { body: Fields }) => body["room"] as Fields;
const able = { capabilities: { teamwork: 1 } };

/**
 * `fields` goes into both create and join, so the two players declare the same capabilities. The
 * start time in the last reply serves as the run id.
 */
async function openFight(bossId: string, fields: Fields = able) {
  const { code } = roomOf(await send("create", "host", { bossId, clientVersion: "0.5", ...fields }));
  await send("join", "guest", { code, ...fields });
  const runId = roomOf(await send("start", "host", { code }))["startedAt"];
  // One counter serves both players, so their default question numbers do not collide: after 1 to
  // 3 from the host, the guest sends 4 to 6. It also advances when `more` replaces the number.
  let asked = 0;
  const answer = (playerId: string, correct: boolean, more: Fields = {}) =>
    send("submit", playerId, {
      ...{ code, runId, questionId: ++asked, correct, score: 10, responseTimeMs: 9000 },
      ...more,
    });
  return {
    code,
    runId,
    answer,
    choose: (playerId: string, choice: string, cycle: number) =>
      send("teamwork", playerId, { code, runId, choice, cycle }),
    read: async () => roomOf(await server.ask(`/api/coop/room/${code}`)),
  };
}

test("two players beat a boss, with a shield and a joint attack", async () => {
  const fight = await openFight("orbelle");
  const screen = await listen(`${server.url}/api/coop/events/${fight.code}`);
  expect(await screen.next()).toMatchObject({ type: "coop_snapshot", room: { bossHp: 600, operation: "complement" } });
  // Three correct answers from each player make a joint move available. The vote before the first
  // charge is therefore refused.
  const charge = async () => {
    for (const id of ["host", "guest"]) for (let i = 0; i < 3; i++) await fight.answer(id, true);
  };
  expect((await fight.choose("host", "guard", 0)).status).toBe(409);
  await charge();
  // Different votes activate nothing. Once the host changes to guard, the votes agree and the move
  // is used up, so the next votes name cycle 1.
  expect((await fight.choose("host", "attack", 0)).body).toMatchObject({ activated: null });
  expect((await fight.choose("guest", "guard", 0)).body).toMatchObject({ activated: null });
  expect((await fight.choose("host", "guard", 0)).body).toMatchObject({ activated: "guard" });
  // The reply was lost, and the player votes again.
  expect((await fight.choose("host", "guard", 0)).body).toMatchObject({ duplicate: true, activated: null });

  // The counter does not reach 99 in this test, so the number is repeated only by the second
  // request, which must be recognised as a duplicate.
  await fight.answer("guest", false, { questionId: 99 });
  expect((await fight.answer("guest", false, { questionId: 99 })).body["duplicate"]).toBe(true);
  expect(await screen.next(({ type }) => type === "coop_life_lost")).toMatchObject({ sharedLives: 2, protected: true });
  await charge();
  await fight.choose("host", "attack", 1);
  // Twelve correct answers and the joint attack have taken 168 together, which leaves 432 for the
  // loop below.
  expect(roomOf(await fight.choose("guest", "attack", 1))).toMatchObject({ bossHp: 600 - 120 - 48, iAmHost: false });
  expect((await fight.answer("host", true, { runId: "earlier" })).status).toBe(409);

  // Ten answers of 45 make 450, more than the 432 that are left, so the health must stop at 0
  // instead of falling to -18.
  for (let left = 432; left > 0; left -= 45) await fight.answer("host", true, { score: 100, responseTimeMs: 1000 });
  expect(await screen.next(({ type }) => type === "coop_finished")).toMatchObject({
    winner: "team",
    room: { bossHp: 0 },
  });
  expect((await fight.answer("host", true)).status).toBe(400);
});

// Both rows send question numbers with the answers. They differ in whether create and join declare
// the teamwork capability.
test.each([
  ["with question numbers", able],
  ["without question numbers", {}],
])("ends when nobody has a question left: players %s", async (_, fields) => {
  const fight = await openFight("dragon", fields);
  // Both players use the numbers 1 to 20, so duplicates must be judged per player. The read before
  // each answer shows that the fight lasts until the fortieth, and the score of 1 keeps the boss
  // alive.
  for (const id of ["host", "guest"])
    for (let questionId = 1; questionId <= 20; questionId++) {
      expect(await fight.read()).toMatchObject({ status: "playing" });
      await fight.answer(id, true, { questionId, score: 1 });
    }
  expect(await fight.read()).toMatchObject({ status: "finished", winner: "boss", bossHp: 160 });
});

test("admits one partner, and closes when its host leaves", async () => {
  expect((await send("create", "host", { bossId: "tessaly" })).status).toBe(426);
  const { code } = roomOf(await send("create", "host", { niveau: "<script>" }));
  expect((await send("join", "guest", { code, accountToken: "wrong" })).status).toBe(403);
  expect((await send("start", "host", { code })).body["error"]).toBe("Il faut un 2e joueur pour lancer");
  expect(roomOf(await send("join", "guest", { code }))).toMatchObject({ niveau: "cm1", guestName: "guest" });
  expect((await send("join", "third", { code })).body["error"]).toBe("Salle déjà pleine (2 joueurs max)");
  // A host who joins with their own code gets the host's view back and does not take the guest's
  // seat.
  expect(roomOf(await send("join", "host", { code }))).toMatchObject({ iAmHost: true, guestId: "guest" });
  const screen = await listen(`${server.url}/api/coop/events/${code}`);
  // A leaving guest only frees the seat, so the same player can join again. A leaving host closes
  // the room and ends the stream.
  await send("leave", "guest", { code });
  expect(await screen.next(({ type }) => type === "coop_player_left")).toMatchObject({ room: { guestId: null } });
  await send("join", "guest", { code });
  await send("leave", "host", { code });
  expect(await screen.next(({ type }) => type === "coop_room_closed")).toMatchObject({ reason: "host_left" });
  expect(await screen.next()).toBeUndefined();
  expect((await send("join", "guest", { code })).status).toBe(404);

  // The partner only polls every three seconds, and must still see the result.
  const fight = await openFight("dragon");
  await send("leave", "host", { code: fight.code });
  // The finished room stays readable for 30 seconds: after 29 it still shows the result, one
  // second later it is gone.
  await server.pass(29_000);
  expect(await fight.read()).toMatchObject({ status: "finished", winner: "team" });
  await server.pass(1000);
  expect((await server.ask(`/api/coop/room/${fight.code}`)).status).toBe(404);
});

test("nobody waits for ever for a partner whose device is off", async () => {
  const fight = await openFight("dragon");
  const answerAll = async (playerId: string, first: number, last: number) => {
    for (let questionId = first; questionId <= last; questionId++)
      await fight.answer(playerId, true, { questionId, score: 1 });
  };
  await answerAll("host", 1, 20);
  // However slow the partner is, the fight goes on while answers arrive.
  for (let questionId = 1; questionId <= 3; questionId++) {
    // Three waits of 110 seconds add up to 330, but the answer after each one restarts the limit
    // of 120.
    await server.pass(110_000);
    await answerAll("guest", questionId, questionId);
    expect(await fight.read()).toMatchObject({ status: "playing" });
  }
  await server.pass(120_000);
  expect(await fight.read()).toMatchObject({ status: "finished", winner: "team", leftBy: "guest" });
});

test("a guest does not wait for ever for a host who is silent in the lobby", async () => {
  const { code } = roomOf(await send("create", "host"));
  const path = `/api/coop/room/${code}`;
  // Opens the host's stream and drops it, then waits until the server has noticed, so that the
  // clock does not move before that.
  const follow = async () => {
    const stream = await listen(`${server.url}/api/coop/events/${code}?playerId=host`);
    await stream.next();
    stream.leave();
    await expect.poll(() => server.context.coopSseClients.size).toBe(0);
  };
  await follow();
  // The host sends the code, and the friend joins late. The grace time starts when the guest joins.
  await server.pass(170_000);
  await send("join", "guest", { code });
  await server.pass(170_000);
  await follow();
  await server.pass(170_000);
  await server.ask(`${path}?playerId=host`);
  await server.pass(170_000);
  // The waits of 170 seconds stay under a limit of 180 because the host's stream or a request with
  // the host's id falls between them. This request carries no player id and renews nothing, so ten
  // more seconds close the room.
  expect((await server.ask(path)).status).toBe(200);
  await server.pass(10_000);
  expect((await server.ask(path)).status).toBe(404);
});

test("a host who opens another room leaves the last one", async () => {
  const waiting = roomOf(await send("create", "host"))["code"];
  const fight = await openFight("dragon");
  expect((await server.ask(`/api/coop/room/${waiting}`)).status).toBe(404);
  await send("create", "host");
  expect(await fight.read()).toMatchObject({ status: "finished", winner: "team" });
  await server.pass(30_000);
  expect(server.context.coopRooms.size).toBe(1);
});

test("opening one room after the other does not close the rooms of others", async () => {
  const { coopRooms } = server.context;
  const { code } = roomOf(await send("create", "host"));
  const room = coopRooms.get(String(code))!;
  // The copies keep the fields of the real room but name another host. Together with it they make
  // one room less than the limit.
  for (let i = 2; i < MAX_COOP_ROOMS_PER_ADDRESS; i++) coopRooms.set(`R${i}`, { ...room, hostId: "another" });
  // Each new room of the guest replaces the last one, so the count stays at the limit and no other
  // room has to go.
  for (let i = 0; i < 3; i++) expect((await send("create", "guest")).status).toBe(200);
  expect((await send("create", "third", { accountToken: "wrong" })).status).toBe(403);
  expect(coopRooms.has(String(code))).toBe(true);
  // The third player's page has no stream and polls instead.
  await server.ask(`/api/coop/room/${code}`);
  expect((await send("create", "third")).status).toBe(200);
  // The third player's room exceeds the limit. The real room is the oldest, but the poll has just
  // renewed it, so R2 goes instead.
  expect([code, "R2", "R3"].map((name) => coopRooms.has(String(name)))).toEqual([true, false, true]);
});

// An answer without points still takes 1 or 2. For 100 points the boss loses 30 at 5000 ms and
// half as much again, 45, at 10 ms.
test.each([
  [0, 1000, 2],
  [0, 0, 1],
  [3, 4999, 5],
  [100, 5000, 30],
  [100, 10, 45],
])("an answer worth %i points after %i ms takes %i from the boss", (score, time, damage) => {
  expect(computeCoopDamage(score, time)).toBe(damage);
});
