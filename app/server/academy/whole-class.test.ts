/*
 * Checks that a whole class can act at the same moment on one revision without refusing each
 * other, and that a request is still refused when the thing it concerns has changed. `openClass`
 * fills a school with 30 members. `press` sends one action with the revision last stored by
 * `look`, and only `look` moves that revision forward.
 */
import { expect, test } from "vitest";
import { startServer } from "../testing.ts";
import { enrol, fullRoom } from "./testing.ts";

/** 30 members of a school who all act on the same revision. */
async function openClass() {
  const server = await startServer();
  const players = Array.from({ length: 30 }, (_, i) => `player-${i}`);
  const rooms = new Map<string, unknown>(players.map((id) => [id, fullRoom(id, 9)]));
  const sends = await Promise.all(players.map((id) => enrol(server.post, id, fullRoom(id, 9))));
  const seen = { schoolId: "", schoolRevision: 0 };
  let requests = 0;
  const press = async (player: number, action: string, body: object = {}) => {
    const id = players[player]!;
    const reply = await sends[player]!(action, { ...seen, requestId: `r${++requests}`, room: rooms.get(id), ...body });
    // Keeps the former room when a reply has none, as a refusal may.
    rooms.set(id, reply.marketRoom ?? rooms.get(id));
    return reply;
  };
  const look = async (player = 0) => {
    // Used only to receive the current school, as there is no application to cancel.
    const { school } = await press(player, "guild-cancel");
    Object.assign(seen, { schoolId: school!.id, schoolRevision: school!.revision });
    return school!;
  };
  const { school } = await press(0, "create", { name: "Une", alias: "Ada" });
  for (let player = 1; player < 30; player++) await press(player, "join", { code: school!.code, alias: "Ami" });
  await look();
  return { press, look };
}

test("30 members vote, sell, deposit and build at once, each with one request", async () => {
  const { press, look } = await openClass();
  // Two orders are sold, the third can be sold, and a quest waits for votes.
  for (const isSold of [true, true, false]) {
    // Looks again in each round, because the next order and its requirements change with each
    // sale.
    const { requirements } = (await look()).market.nextOrder!;
    for (const [recipeId, quantity] of Object.entries(requirements))
      await press(1, "market-deposit", { recipeId, quantity });
    if (isSold) await press(1, "market-fulfill");
  }
  const exhibition = { questId: "exhibition" };
  await press(2, "quest-contribute", { ...exhibition, recipeId: "compass", quantity: 2 });
  await press(2, "quest-contribute", { ...exhibition, recipeId: "abacus", quantity: 1 });
  // The last look before the rush: everything below is sent with this revision until the test
  // looks again.
  const { revision, projects, grandQuests } = await look();
  expect(grandQuests.quests[0]).toMatchObject({ status: "vote" });

  const presses: [action: string, body: object][] = [
    ["market-upgrade", { kind: "counter" }],
    ["market-buy", { itemId: "fern" }],
    ["market-fulfill", {}],
  ];
  // Players 0 to 2 take the three single actions, 3 to 8 deposit, 9 to 14 open a challenge and 15
  // to 29 vote, 8 for the stars and 7 for the garden.
  const others = (player: number): [action: string, body: object] =>
    player < 9
      ? ["market-deposit", { recipeId: "compass", quantity: 1 }]
      : player < 15
        ? ["challenge", { projectId: "library", level: "ce1" }]
        : ["quest-vote", { ...exhibition, choice: player % 2 ? "stars" : "garden" }];
  // All 30 requests start before any reply is awaited, so they really overlap.
  const replies = await Promise.all(
    Array.from({ length: 30 }, (_, player) => press(player, ...(presses[player] ?? others(player)))),
  );
  expect(replies.filter(({ status }) => status !== 200)).toEqual([]);

  // Only a request whose own aspect has changed is refused.
  expect(await press(3, "market-fulfill")).toMatchObject({
    status: 409,
    error: "Cette commande vient d’être vendue. Voici la suivante.",
  });
  // Still accepted with the old revision, because the role of player 7 had not changed since. This
  // very change then makes the transfer to player 7 outdated.
  expect(await press(0, "guild-role", { targetId: "player-7", role: "officer" })).toMatchObject({ status: 200 });
  expect(await press(0, "guild-transfer", { targetId: "player-7" })).toMatchObject({ status: 409 });
  expect(await press(0, "quest-resolve", exhibition)).toMatchObject({ questEvent: { phase: 2 } });
  expect(await press(3, "quest-vote", { ...exhibition, choice: "stars" })).toMatchObject({
    status: 409,
    error: "Cette grande quête vient de passer à l’étape suivante. La voici.",
  });
  // Two sales before the rush and one during it make 3, and the votes of players 15 to 29 make 15.
  // `projects` is unchanged, since opening a challenge contributes nothing until it is solved.
  expect(await look()).toMatchObject({
    market: { completed: 3, level: 1 },
    grandQuests: { quests: [{ votesTotal: 15 }, {}] },
    projects,
  });
  // A lower bound, so that the test does not depend on exactly which actions raise the revision.
  expect((await look()).revision).toBeGreaterThan(revision + 20);
});
