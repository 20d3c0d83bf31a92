/*
 * Tests what the operator's records keep and what they drop: errors, daily statistics, logged
 * events and counts of online players. The error test starts a server twice on one folder, while
 * the others work on a context whose clock they move by hand. Most expectations follow from
 * limits, so the loops write slightly more entries than fit and then check which one is now the
 * oldest. The clock begins on 2026-03-04, on which the expected day keys depend.
 */
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { emptyFolder, openContext, pretendExchange, startServer } from "../testing.ts";
import { migrateStoredAddresses, trackAnalytics, trackPlayerSync } from "./analytics.ts";
import type { DailyAnalytics } from "./analytics-table.ts";
import { logConnection } from "./connection-log.ts";
import { computeTotalOnline, sampleOnlinePlayers } from "./online-counts.ts";

const DAY = 86_400_000;

test("the last hundred errors can still be read after a crash", async () => {
  const dataDir = emptyFolder();
  const file = join(dataDir, "server-errors.json");
  // Valid JSON that is not a list must be ignored at the start instead of stopping the server.
  writeFileSync(file, '{"not":"a list"}');
  const first = await startServer({ dataDir });
  // Writes 101 errors, 0 to 100. With "late" there are 102, so the limit of 100 drops the first
  // two and "error 2" becomes the oldest. These errors are plain strings, hence the null stack.
  for (let i = 0; i <= 100; i++) first.server.recordServerError("launcher", `error ${i}`);
  // An empty type is stored as "error", and the long context is cut to 200 characters.
  first.server.recordServerError("", new TypeError("late"), `GET /${"x".repeat(300)}`);
  // An object without a prototype cannot be converted to text. The call must neither throw nor
  // leave an entry, which is why "late" is still the last one.
  first.server.recordServerError("odd", Object.create(null));
  await first.close();

  const again = await startServer({ dataDir });
  await again.server.flushPersistence();
  const entries = JSON.parse(readFileSync(file, "utf8"));
  expect(entries).toHaveLength(100);
  expect(entries[0]).toMatchObject({ type: "launcher", message: "error 2", stack: null, context: null });
  expect(entries[99]).toMatchObject({ type: "error", message: "late" });
  expect(entries[99].stack.split("\n").length).toBeLessThanOrEqual(12);
  expect(entries[99].context).toHaveLength(200);
});

test("visitors can be told apart within a day, but not recognised on the next one", () => {
  const { server, clock } = openContext();
  const visit = (address: string) => trackAnalytics(server, "site_visit", address);
  visit("203.0.113.9");
  visit("203.0.113.9");
  // Three addresses of one IPv6 network count as one visitor. With the IPv4 address that makes 2
  // unique visitors for 5 visits.
  for (const host of ["1", "2", "3"]) visit(`2001:db8::${host}`);
  trackAnalytics(server, "download_apk", "2001:db8::4");
  trackAnalytics(server, "download_android", "2001:db8::4");
  // The name of an inherited object member must not become a download counter. The event still
  // counts as a connection: 5 visits and 3 downloads make 8.
  trackAnalytics(server, "download_toString");
  trackPlayerSync(server, "lea", { xp: 100, level: 2, totalParties: 7 });
  // The text "51" is read as a number, so the average is 75.5, rounded to 76. The missing level
  // counts as 1, which gives 1.5. The lower number of games neither replaces the 7 nor adds to it.
  trackPlayerSync(server, "lea", { xp: "51" as never, totalParties: 3 });
  clock.time += DAY;
  visit("203.0.113.9");
  const [day, next] = [...server.dailyAnalytics.values()];
  expect(day).toMatchObject({ connections: 8, siteVisits: 5, avgXp: 76, avgLevel: 1.5, totalPartiesReported: 7 });
  expect(day!.downloads).toEqual({ exe: 0, dmg: 0, apk: 1, appimage: 0, deb: 0, ios: 0 });
  expect([day!.siteUniqueIps.size, day!.activePlayers.size, next!.siteUniqueIps.size]).toEqual([2, 1, 1]);
  // Two hashes of the first day and one of the next make three different values: the same address
  // gets a new hash on a new day.
  expect(new Set([...day!.siteUniqueIps, ...next!.siteUniqueIps]).size).toBe(3);

  // These 90 days follow the 2 already recorded. Only 90 are kept, so the first two go and
  // 2026-03-06 is the oldest.
  for (let i = 0; i < 90; i++) {
    clock.time += DAY;
    visit("203.0.113.9");
  }
  expect([server.dailyAnalytics.size, [...server.dailyAnalytics.keys()][0]]).toEqual([90, "2026-03-06"]);
});

test("replaces stored network addresses by hashes", () => {
  const { server } = openContext();
  trackAnalytics(server, "site_visit", "203.0.113.9");
  const today = server.dailyAnalytics.find(() => true);
  const [known] = today!.uniqueIps;
  // False means that nothing had to be replaced.
  expect(migrateStoredAddresses(server)).toBe(false);
  // The plain address turns into the hash already known for today, so both merge into one entry,
  // and the empty text disappears.
  today!.uniqueIps = new Set(["203.0.113.9", known!, ""]);
  const before = { date: "2026-03-03", uniqueIps: new Set(["::1"]), siteUniqueIps: new Set() } as DailyAnalytics;
  server.dailyAnalytics.set(before.date, before);
  expect(migrateStoredAddresses(server)).toBe(true);
  expect([...today!.uniqueIps]).toEqual([known]);
  // Addresses of an earlier day get a hash with a prefix of its own.
  expect([...before.uniqueIps][0]).toMatch(/^ipd1:[\da-f]{64}$/);
});

test("logs events without network addresses", () => {
  const { server, clock } = openContext();
  const { exchange } = pretendExchange(server);
  // Not logged at all, so the first entry below is the account_sync.
  logConnection(exchange, "admin_access");
  logConnection(exchange, "account_sync", { playerId: "lea" });
  logConnection(exchange, "admin_access_denied", { extra: `/api\n${"x".repeat(300)}` });
  clock.time += DAY;
  logConnection(exchange, "account_sync");
  const [first, second, third] = server.connectionLogs;
  expect(first).toMatchObject({ type: "account_sync", playerId: "lea", playerName: "", details: "" });
  expect(first!.ip).toMatch(/^[\da-f]{12}$/);
  // The hash is stable within a day and changes with the next one.
  expect([second!.ip === first!.ip, third!.ip === first!.ip]).toEqual([true, false]);
  expect(second!.details).toHaveLength(200);
  // With the 3 earlier entries this makes 503. The limit of 500 pushes out those three, so the
  // oldest one left has no player.
  for (let i = 0; i < 500; i++) logConnection(exchange, "account_sync");
  expect([server.connectionLogs.length, server.connectionLogs[0]!.playerId]).toEqual([500, ""]);
});

test("counts each player once", () => {
  const { server, clock } = openContext();
  const now = new Date(clock.time).toISOString();
  // Exactly at the limit of five minutes, which no longer counts as recent.
  const before = new Date(clock.time - 300_000).toISOString();
  const ids = (...list: string[]) => list.map((playerId) => ({ playerId }));
  const set = (table: { set(id: string, entry: unknown): unknown }, entries: Record<string, unknown>) => {
    for (const [id, entry] of Object.entries(entries)) table.set(id, entry);
  };
  // "waits" is also in a duel and in the rankings below, but counts only here, in the first group.
  // The empty level is listed as "inconnu".
  server.matchmakingQueue.push({ playerId: "waits", level: "cm1" } as never, { playerId: "also", level: "" } as never);
  const participants = [
    { playerId: "in class", status: "playing", updatedAt: now },
    { playerId: "idle", status: "idle", updatedAt: now },
    { playerId: "silent", status: "playing", updatedAt: before },
  ];
  set(server.sharedRooms, {
    duel: { mode: "duel", duel: { status: "active", player1: "duel 1", player2: "waits" } },
    over: { mode: "duel", duel: { status: "finished", player1: "x", player2: "y" } },
    class: { mode: "classroom", participants: new Map(participants.map((entry) => [entry.playerId, entry])) },
  });
  set(server.brLobbies, {
    open: { status: "waiting", players: ids("arena", "duel 1") },
    over: { status: "finished", players: ids("x") },
  });
  set(server.permanentRooms, {
    cm1: { phase: "playing", players: new Map([["salon", {}]]) },
    cm2: { phase: "joining", players: new Map([["x", {}]]) },
  });
  // "away" is not counted, because its old game date takes precedence over the newer activity. The
  // null entry must not cause an error.
  set(server.rankings, {
    waits: { lastPlayedAt: now },
    solo: { lastPlayedAt: "", lastActiveAt: now },
    away: { lastPlayedAt: before, lastActiveAt: now },
    malformed: null,
  });
  // "solo" is in both tables and counts once, so the solo count is 2.
  set(server.soloRankings, { solo: { lastPlayedAt: now }, "solo 2": { lastPlayedAt: now } });
  expect(computeTotalOnline(server)).toEqual({
    matchmakingCount: 2,
    matchmakingByLevel: { cm1: 1, inconnu: 1 },
    duelCount: 1,
    brCount: 1,
    salonCount: 1,
    classroomCount: 1,
    soloCount: 2,
    total: 8,
  });

  // One sample on each of 61 days: the first day is dropped, because 60 buckets are kept.
  for (let day = 0; day < 61; day++) {
    sampleOnlinePlayers(server);
    clock.time += DAY;
  }
  expect([server.onlineDailyBuckets.size, [...server.onlineDailyBuckets.keys()][0]]).toEqual([60, "2026-03-05"]);
  // The last sample and the one exactly a day before it, which is just within the limit.
  expect(server.onlineSamples).toHaveLength(2);
});
