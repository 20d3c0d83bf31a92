/*
 * Exercises the limit on new accounts per address, first by direct calls on a context with an
 * adjustable clock, then by requests to a started server. Checking and counting are separate
 * calls, so the tests must count each account themselves when they bypass the route. The last test
 * compares the work that the page computes with the number the server reads from it.
 */
import { expect, test } from "vitest";
import { worksFor } from "../../online/client/work.ts";
import { serverLoad } from "../state/capacity.ts";
import { openContext, startServer } from "../testing.ts";
import { checkAccountCreationRate, countAccountCreation, triesFor } from "./new-accounts.ts";

test("invented accounts hold up nobody at their address, and never take all places", () => {
  const { server, clock } = openContext();
  // Returns how many of the attempts were let in. Refused ones are not counted against the
  // address.
  const register = (times: number, address = "203.0.113.9") =>
    Array.from({ length: times }, () => {
      const passes = checkAccountCreationRate(server, address);
      if (passes) countAccountCreation(server, address);
      return passes;
    }).filter(Boolean).length;
  const pass = (ms: number) => {
    clock.time += ms;
  };
  // Two a second, for an hour: whoever comes meanwhile is let in.
  for (let minute = 0; minute < 60; minute++) {
    expect(register(121)).toBe(121);
    pass(60_001);
  }
  // On a server with little room, only the first thousand of an hour come quickly.
  server.rankings.stored.bytes = 1e12;
  // Scales the stored size so that the load becomes 0.95, whatever the capacity: at a load of 4,
  // the factor is 0.2375.
  server.rankings.stored.bytes *= 0.95 / serverLoad(server);
  pass(3_600_000);
  const minutes = Array.from({ length: 59 }, () => {
    const created = register(500);
    pass(60_001);
    return created;
  });
  // 300 + 300 + 300 + 100 makes the first thousand, then ten a minute remain. The 59 steps stay
  // within one hour.
  expect(minutes).toEqual([300, 300, 300, 100, ...Array(55).fill(10)]);
  expect(register(90, "203.0.113.10")).toBe(90);
});

test("a new device works its way past somebody who invents accounts beside it, and he pays more and more", async () => {
  const server = await startServer();
  const sync = async (playerId: string, more = {}) => {
    const sent = { playerId, accountToken: `token-${playerId}`, ...more };
    return (await server.post("/api/account/sync", sent, { "x-real-ip": "203.0.113.9" })).status;
  };
  // Of the first 300 each gets his account. After 600 requests nobody unknown is heard at all.
  for (let i = 0; i < 700; i += 50) await Promise.all(Array.from({ length: 50 }, (_, k) => sync(`junk${i + k}`)));
  const profileData = { historique: Array(500).fill({ operation: "addition", niveau: "cm2" }) };
  expect(await sync("lea", { profileData })).toBe(429);
  const { value: work } = await worksFor("lea").next();
  // Work found for one player is worthless for another.
  expect(await sync("tom", { work, profileData })).toBe(429);
  expect(await sync("lea", { work, profileData })).toBe(200);

  const { context } = server;
  const address = "203.0.113.9";
  const price = (tries: number) => checkAccountCreationRate(context, address, tries);
  expect([price(200_000), price(400_000)]).toEqual([false, true]);
  // With 99 more accounts, the work required rises from at most 400,000 tries to more than
  // 4,000,000.
  for (let i = 0; i < 99; i++) countAccountCreation(context, address);
  expect([price(4_000_000), price(4_200_000)]).toEqual([false, true]);
});

test("the page finds what the server asks for, and takes no number for another", async () => {
  const found: number[] = [];
  for await (const work of worksFor("player_abc")) {
    found.push(triesFor("player_abc", work));
    if (found.length === 2) break;
  }
  expect(found[0]).toBeGreaterThanOrEqual(400_000);
  expect(found[1]).toBeGreaterThanOrEqual(1_600_000);
  // Number() would turn "0x10" into 16 and [7] into 7.
  for (const work of [undefined, "", "-1", "1.5", "x", 2 ** 32, {}, [7], "0x10"])
    expect([work, triesFor("player_abc", work) < 400_000]).toEqual([work, true]);
});
