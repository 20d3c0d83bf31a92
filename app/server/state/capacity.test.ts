/*
 * Tests what the server still accepts as its load rises. Filling the memory for real would take
 * gigabytes, so the tests overwrite the byte count of one stored table, from which `serverLoad`
 * computes the load, and then send real sync requests.
 */
import { expect, test } from "vitest";
import { startServer } from "../testing.ts";
import { describeShortage, serverLoad } from "./capacity.ts";

test("a server that is filling up first warns, then refuses new accounts, and keeps the existing ones", async () => {
  const { context, post } = await startServer();
  // Any table can use up the memory.
  const { stored } = context.classBattleData.battles;
  stored.bytes = 1e12;
  // The byte count at which the load is 1. With so large a count the texts outweigh the other
  // measures, so the load grows in proportion to it.
  const full = stored.bytes / serverLoad(context);
  const sync = async (playerId: string) =>
    (await post("/api/account/sync", { playerId, accountToken: playerId, profileData: { xp: 1 } })).status;
  const seen = [];
  // One load below the warning at 0.8, one above it, one past 1, where new accounts end, and one
  // past 1.3, where growth ends for existing accounts too.
  for (const [load, newcomer] of [
    [0.7, "a"],
    [0.85, "b"],
    [1.1, "c"],
    [1.6, "d"],
  ] as const) {
    stored.bytes = load * full;
    seen.push([
      describeShortage(context) !== undefined,
      await sync(newcomer),
      await sync("a"),
      context.rankings.has("a"),
    ]);
  }
  expect(seen).toEqual([
    [false, 200, 200, true],
    [true, 200, 200, true],
    [true, 503, 200, true],
    [true, 503, 503, true],
  ]);
});

test("a player who fills the server does not prevent others from saving, not even at his own address", async () => {
  const { context, post } = await startServer();
  const { stored } = context.teacherBattleArchives;
  stored.bytes = 1e12;
  stored.bytes *= 0.9 / serverLoad(context);
  const save = async (playerId: string, length: number, address: string) => {
    const profileData = { xp: 1, collections: { seen: "x".repeat(length) } };
    const account = { playerId, accountToken: playerId, profileData };
    return (await post("/api/account/sync", account, { "x-real-ip": address })).status;
  };
  expect(await save("a", 100_000, "203.0.113.9")).toBe(200);
  const grown = context.growth.get("v4:203.0.113.9")!;
  expect(grown.count).toBeGreaterThan(100_000);
  // As if this address had used up its share. A small new account still gets in from there, a
  // larger one does not.
  grown.count = 1e12;
  const [much, little] = [30_000, 10_000];
  expect(await save("b", much, "203.0.113.9")).toBe(503);
  expect(await save("b", much, "203.0.113.10")).toBe(200);
  expect([await save("c", little, "203.0.113.9"), await save("c", 2 * little, "203.0.113.9")]).toEqual([200, 503]);
  // Data that does not grow can always be saved.
  expect(await save("b", much, "203.0.113.9")).toBe(200);

  // The hourly share gets smaller, so that a single address never reaches the limit for new accounts.
  stored.bytes *= 1.01 / serverLoad(context);
  // An address without any growth so far. Account "a" holds 100,000 characters: 100,000 more are
  // refused, 5,000 more are accepted.
  const elsewhere = "203.0.113.11";
  expect([await save("a", 200_000, elsewhere), await save("a", 105_000, elsewhere)]).toEqual([503, 200]);
});
