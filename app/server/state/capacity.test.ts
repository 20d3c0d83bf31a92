import { expect, test } from "vitest";
import { startServer } from "../testing.ts";
import { describeShortage, serverLoad } from "./capacity.ts";

test("a server that fills up warns, then takes no new accounts, and keeps the old ones", async () => {
  const { context, post } = await startServer();
  const { stored } = context.rankings;
  stored.bytes = 1e12;
  const full = stored.bytes / serverLoad(context);
  const sync = async (playerId: string) =>
    (await post("/api/account/sync", { playerId, accountToken: playerId, profileData: { xp: 1 } })).status;
  const seen = [];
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
