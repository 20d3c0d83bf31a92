/*
 * Checks when `mayPurge` and `mayEnd` trust a clock that jumps, stays wrong or is put right. The
 * first test moves a context's clock in steps of days and asks after each one, since days in doubt
 * are counted only by these calls. The second restarts a whole server on one data folder and looks
 * at what is left there.
 */
import { existsSync, readdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { emptyFolder, openContext, startServer } from "../testing.ts";
import { backupRankings } from "./state-file.ts";
import { mayEnd, mayPurge } from "./trusted-clock.ts";

const DAY = 86_400_000;

test.each([
  ["runs on", [1, 1, 30], "purges"],
  ["was switched off during the holidays", [70], "waits"],
  ["is four years ahead, on its first day", [4 * 365], "waits"],
  ["stays four years ahead for a day", [4 * 365, 1], "ends weeks"],
  ["stays four years ahead for a week", [4 * 365, 1, 1, 1, 1, 1, 1, 1], "purges"],
  ["is corrected after a day", [4 * 365, 1, -4 * 365], "purges"],
  ["falls back by twenty years", [-20 * 365], "waits"],
  ["jumps at every start", [4 * 365, 365, 365, 365, 365, 365, 365, 365, 365], "waits"],
])("a clock that %s", (_, steps, expected) => {
  const { server, clock } = openContext();
  // Takes the starting day as the trusted one. Without it, the day after the first jump would be
  // taken instead.
  mayPurge(server);
  for (const days of steps) {
    clock.time += days * DAY;
    // A day counts once, however often it is asked about. With steps 1460 and 1, the count goes
    // from 1 to 2: enough for `mayEnd`, which needs more than 1, but not for `mayPurge`, which
    // needs more than 7.
    mayPurge(server);
  }
  expect(mayPurge(server) ? "purges" : mayEnd(server) ? "ends weeks" : "waits").toBe(expected);
});

test("a clock set four years ahead deletes neither accounts nor the latest backups", async () => {
  const dataDir = emptyFolder();
  const start = Date.parse("2026-03-10T12:00:00Z");
  const copies = () => (existsSync(join(dataDir, "backups")) ? readdirSync(join(dataDir, "backups")) : []);
  const player = { playerId: "lea", accountToken: "t", playerName: "Léa" };
  // The server runs for one day at a time, with long pauses. Then the clock jumps ahead and is corrected.
  const days = [0, 20, 40, 60, 80, 100, 120, 4 * 365, 121];
  // Copies of damaged files are deleted with the backups of their time.
  const unreadable = [10, 50].map((day) => `rankings.json.corrupted.${start + day * DAY}`);
  for (const name of unreadable) writeFileSync(join(dataDir, name), "{");
  // Pauses of 20 days stay within the 31 that count as near. From day 120 to 1460 is too far,
  // while 121 is near 120 again.
  for (const [i, day] of days.entries()) {
    const server = await startServer({ dataDir, now: () => start + day * DAY });
    if (!i) expect((await server.post("/api/account/sync", player)).status).toBe(200);
    await server.ask("/api/rankings");
    expect([...server.context.rankings.keys()]).toEqual(["lea"]);
    await backupRankings(server.context);
    await server.close();
  }
  expect(readdirSync(dataDir).filter((name) => name.includes("corrupted"))).toEqual(unreadable.slice(1));
  expect(copies().filter((name) => name.startsWith("rankings"))).toEqual(
    [20, 40, 60, 80, 100, 120, 121].map(
      (day) => `rankings-${new Date(start + day * DAY).toISOString().slice(0, 10)}.json`,
    ),
  );
});
