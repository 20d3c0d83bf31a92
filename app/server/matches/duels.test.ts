/*
 * Plays whole duels against a server whose clock the tests move by hand. The helpers build on one
 * another: search queues a player, meet pairs two of them and reads the room code from the first
 * one's status, and duelAt binds that code to the calls of the duel. From there the tests finish,
 * abandon or wait, and compare replies, streams and rankings. The order of clock steps matters,
 * because start, grace time and deadlines depend on it.
 */
import { beforeEach, expect, test } from "vitest";
import { listen, startTimedServer } from "../testing.ts";

type Fields = Record<string, unknown>;

let server: Awaited<ReturnType<typeof startTimedServer>>;
beforeEach(async () => {
  server = await startTimedServer();
});

const tokenOf = (playerId: string) => `token-${playerId}`;
const as = (playerId: string) => ({ headers: { authorization: `Bearer ${tokenOf(playerId)}` } });

const search = (playerId: string, more: Fields = {}) =>
  server.post("/api/matchmaking/join", {
    ...{ playerId, playerName: playerId.toUpperCase(), accountToken: tokenOf(playerId), level: "cm2" },
    ...{ capabilities: { friendlyRematch: 1 }, ...more },
  });

const matchOf = async (playerId: string) =>
  (await server.ask(`/api/matchmaking/status/${playerId}`, as(playerId))).body as Fields & { roomCode: string };

function duelAt(roomCode: string) {
  const path = `/api/rooms/${roomCode}`;
  const send = (action: string, playerId: string, more: Fields = {}) =>
    server.post(`${path}/${action}`, { playerId, accountToken: tokenOf(playerId), ...more });
  return {
    path,
    send,
    finish: async (playerId: string, score: number, accuracy = 90) =>
      (await send("duel-finish", playerId, { score, accuracy })).body as Fields & { duel: Fields },
    poll: async () => (await server.ask(`${path}/events/poll`)).body as Fields & { duel: Fields },
    follow: (playerId: string) =>
      listen(`${server.url}${path}/events?${new URLSearchParams({ playerId, accountToken: tokenOf(playerId) })}`),
  };
}

async function meet(first = "lea", second = "tom", more: Fields = {}) {
  await search(first, more);
  await search(second, more);
  return duelAt((await matchOf(first)).roomCode);
}

test("two players duel with one seed for rating and card, then again without a rating", async () => {
  const duel = await meet();
  const [leas, toms] = [await matchOf("lea"), await matchOf("tom")];
  expect(leas).toMatchObject({ type: "matched", level: "cm2", opponent: { playerName: "TOM" } });
  expect(toms).toMatchObject({ seed: leas["seed"], startsAt: leas["startsAt"], opponent: { playerName: "LEA" } });

  // Lea's stream belongs to a player; the other carries no credential and only observes. Both must
  // get the same news below.
  const screens = [await duel.follow("lea"), await listen(`${server.url}${duel.path}/events`)];
  // A result is refused before the start, and when the questions cannot have given that many points.
  expect((await duel.send("duel-finish", "tom", { score: 0 })).body["error"]).toBe("Duel not started");
  await server.pass(6000);
  expect((await duel.send("duel-finish", "tom", { score: 10_000 })).body["error"]).toBe("Score invalide");
  expect((await duel.send("duel-progress", "tom", { score: "12", question: 3 })).body).toEqual({
    ok: true,
    progress: { tom: { score: 12, question: 3, total: 20 } },
  });
  expect((await server.post(`${duel.path}/duel-progress`, { playerId: "tom", score: 99 })).body["ignored"]).toBe(true);
  expect((await duel.send("duel-progress", "tom", { accountToken: "wrong" })).status).toBe(403);
  await search("eve", { level: "ce1" });
  expect((await duel.send("duel-finish", "eve", { score: 1 })).body["error"]).toBe("Joueur non autorisé dans ce duel");

  expect((await duel.finish("lea", 120, 80))["rankings"]).toBeNull();
  // A player who waits for the opponent's result can search for another duel, and is not sent back to this one.
  await search("lea", { level: "ce2" });
  expect(await matchOf("lea")).toMatchObject({ type: "waiting" });
  await server.ask("/api/matchmaking/cancel/lea", { method: "DELETE", ...as("lea") });
  const end = await duel.finish("tom", 80);
  // Both begin with equal ratings of 1000, so 120 against 80 moves 16 points: 1000 + 16 = 1016 and
  // 1000 - 16 = 984.
  const outcome = {
    ...{ status: "finished", winner: "lea", eloChanges: { lea: 16, tom: -16 } },
    cardReward: { winnerId: "lea", rarity: "rare", reason: "duel_won", accuracy: 80 },
  };
  const rankings = { lea: { elo: 1016, wins: 1, rank: { label: "Bronze" } }, tom: { elo: 984, losses: 1 } };
  expect(end).toMatchObject({ duel: outcome, rankings });
  expect(JSON.stringify(end)).not.toContain('"_');
  for (const { next } of screens) {
    // Skips ahead to Tom's progress. The next event must already be the end, since Lea's first
    // result is not broadcast: recordResult announces an unfinished duel only after an abandon.
    await next(({ progress }) => (progress as Fields | undefined)?.["tom"]);
    expect(await next()).toMatchObject({ type: "duel_finished", duel: outcome, rankings });
  }
  const rating = { elo: 1016, weekly: { weeklyElo: 1016 }, daily: { dailyElo: 1016, dailyWins: 1 } };
  expect((await server.ask("/api/rankings/lea")).body).toMatchObject(rating);

  const answer = (playerId: string, action: string) => duel.send("duel-rematch", playerId, { action });
  const look = (playerId: string) => server.ask(`${duel.path}/duel-rematch?playerId=${playerId}`, as(playerId));
  expect((await answer("lea", "later")).status).toBe(400);
  expect((await answer("lea", "accept")).body).toMatchObject({ status: "waiting", accepted: ["lea"] });
  // Lea's yes lapses within these 11 s, so Tom's answer stands alone in accepted instead of
  // completing the pair.
  await server.pass(11_000);
  expect((await answer("tom", "accept")).body).toMatchObject({ status: "waiting", accepted: ["tom"] });
  await search("lea", { level: "ce2" });
  expect((await answer("lea", "accept")).body["error"]).toBe("Termine d’abord ton autre recherche ou duel.");
  await server.ask("/api/matchmaking/cancel/lea", { method: "DELETE", ...as("lea") });
  const { body } = await answer("lea", "accept");
  expect(body).toMatchObject({ status: "matched", match: { friendly: true, opponent: { playerId: "tom", elo: 984 } } });
  await server.pass(100_000);
  expect((await look("tom")).body).toMatchObject({ status: "matched", match: { opponent: { playerName: "LEA" } } });

  const again = duelAt((body["match"] as { roomCode: string }).roomCode);
  // 100 s have passed, more than the start delay and less than the 270 s limit, so the rematch can
  // be played. Tom wins 50 to 40, yet a friendly duel leaves both ratings as they were.
  await again.finish("tom", 50);
  const last = await again.finish("lea", 40);
  expect(last).toMatchObject({ duel: { winner: "tom", eloChanges: { lea: 0, tom: 0 } }, rankings });
  expect(last.duel["cardReward"]).toBeUndefined();
  expect((await server.ask("/api/rankings/lea")).body).toMatchObject(rating);
});

test("a player who vanishes gets time to return, then the duel ends", async () => {
  const duel = await meet();
  const phone = await duel.follow("tom");
  const tab = await duel.follow("tom");
  // Counts open streams, not people: the map is keyed by response, so Tom's phone and tab make 2.
  // The room code is the last six characters of the path.
  const players = () => server.context.duelSsePlayers.get(duel.path.slice(-6))?.size ?? 0;
  const leave = async (stream: typeof tab) => {
    const before = players();
    stream.leave();
    // The server notices a closed connection only later, so this waits until the stream has left
    // the map. Otherwise the clock could move before the grace time begins.
    while (players() === before) await new Promise(setImmediate);
  };
  // The phone still follows, so 20 s without the tab cost nothing. After the phone closes, Tom
  // returns at 14 s, just inside the 15 s of grace.
  await leave(tab);
  await server.pass(20_000);
  await leave(phone);
  await server.pass(14_000);
  const back = await duel.follow("tom");
  await back.next();
  await server.pass(20_000);
  expect(await duel.poll()).toMatchObject({ type: "duel_progress" });
  const gone = async () => (await duel.poll())["gone"];
  await leave(back);
  await server.pass(15_000);
  expect(await gone()).toEqual(["tom"]);
  // The phone was only asleep, so its player can go on.
  await duel.send("duel-progress", "tom", { score: 30, question: 4 });
  expect(await gone()).toEqual([]);
  await duel.send("duel-abandon", "tom", { mayReturn: true });
  await server.pass(15_000);
  expect(await gone()).toEqual(["tom"]);
  // Both scores are 0, so nobody wins and equal ratings do not move, although Tom has abandoned.
  expect(await duel.finish("lea", 0)).toMatchObject({
    ...{ duel: { winner: null, results: { tom: { score: 0, _abandoned: true } }, eloChanges: { lea: 0, tom: 0 } } },
  });
});

// The numbers are the second of Lea's result, 0 for none, and the second of the end. 100 + 135 =
// 235 comes before 270; 200 + 135 = 335 would come after it, so the earlier deadline stays.
test.each([
  ["270 s after the start when nobody plays", 0, 270],
  ["135 s after the first result", 100, 235],
  ["no later than without a result", 200, 270],
])("ends by itself %s", async (_, played, end) => {
  // Ordinary objects inherit a toString, so a lookup by this id in a plain results object would
  // find a function and take the missing result as present.
  const duel = await meet("lea", "toString");
  await server.pass(played * 1000);
  if (played) await duel.finish("lea", 10);
  await server.pass((end - played) * 1000 - 1);
  expect((await duel.poll())["type"]).toBe("duel_progress");
  await server.pass(1);
  expect(await duel.poll()).toMatchObject({ type: "duel_finished", duel: { winner: played ? "lea" : null } });
});

test("rewards one victory a day, and no rating falls below 100", async () => {
  const { rankings } = server.context;
  const rarities = [];
  // 79 lies just under the 80 that earned a rare card above, so it gives commune. The win with 95
  // comes second on the same day and gives null.
  for (const [accuracy, loser] of [
    [79, "tom"],
    [95, "eve"],
  ] as const) {
    const duel = await meet("lea", loser);
    // Equal ratings keep the change at 16. 105 - 16 = 89 is raised to 100, while eloChanges still
    // reports the full -16.
    rankings.get("lea")!.elo = rankings.get(loser)!.elo = 105;
    await duel.send("duel-abandon", loser);
    await server.pass(5000);
    const end = await duel.finish("lea", 5, accuracy);
    rarities.push((end.duel["cardReward"] as Fields)["rarity"]);
    expect(end).toMatchObject({ duel: { eloChanges: { [loser]: -16 } }, rankings: { [loser]: { elo: 100 } } });
    await server.pass(5000);
  }
  expect(rarities).toEqual(["commune", null]);
  // Lea's card of the day does not count for Tom.
  const revenge = await meet();
  await revenge.send("duel-abandon", "lea");
  await server.pass(5000);
  expect((await revenge.finish("tom", 5)).duel["cardReward"]).toMatchObject({ winnerId: "tom", rarity: "rare" });
});
