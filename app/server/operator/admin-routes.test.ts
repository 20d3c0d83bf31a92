/*
 * Tests the operator's routes, and the routes on which a server describes itself, through real
 * HTTP requests. The first test is one long scenario whose order matters: the expected numbers of
 * logs, errors and backups result from the requests made before. The second follows one room from
 * its creation until it is no longer listed, asking with no key, a wrong key and the right key.
 */
import { mkdirSync, readdirSync, readFileSync, rmdirSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { type Fields, startSchool } from "../classes/testing.ts";

test("only the operator can read the logs and statistics", async () => {
  vi.stubEnv("ADMIN_TOKEN", "operator");
  const { ask, context, server, dataDir, openClass, url } = await startSchool(["roy"]);
  const paths = ["resources", "logs", "errors", "cors-blocked", "dashboard", "backups"];
  // Six paths with three wrong tokens give 18 refusals, and each is logged. The tokens are an
  // empty one, one that differs only in case, and one that is too long.
  for (const path of paths)
    for (const token of ["", "operatoR", "operator2"])
      expect((await ask(`/api/admin/${path}?token=${token}`)).status).toBe(403);
  // The scheme is in lower case on purpose, because the header must be accepted in any case.
  // `order` below uses the query instead, so both ways are covered.
  const look = async (path: string) =>
    (await ask(`/api/admin/${path}`, { headers: { authorization: "bearer operator" } })).body;
  const order = async (path: string) =>
    (await ask(`/api/admin/${path}?token=operator`, { method: "POST", body: "{}" })).body;

  await openClass("roy", []);
  const logs = await look("logs?limit=1");
  // The total is the 18 refusals plus the creation of the class. Requests with the right token add
  // no entry.
  expect(logs).toMatchObject({ logs: [{ type: "class_create", playerId: "roy" }], total: 19 });
  // A limit that is not a number does not fail and does not empty the list.
  expect((await look("logs?limit=x"))["logs"]).toHaveLength(19);
  // This is the common beginning of the right token and both wrong ones, so one search finds any
  // of them.
  expect(JSON.stringify(logs)).not.toContain("operato");

  // Sixty errors exceed the usual 50 of a reply. The reply must hold the newest, while clearing
  // must remove all 60.
  for (let i = 0; i < 60; i++) server.recordServerError("test", `error ${i}`);
  const { errors } = await look("errors");
  expect(errors).toHaveLength(50);
  expect((errors as Fields[])[0]).toMatchObject({ message: "error 59" });
  expect(await order("errors/clear")).toEqual({ ok: true, cleared: 60 });
  // The route replies without waiting for the file, so the write has to finish before the file is
  // read.
  await server.flushPersistence();
  expect(readFileSync(join(dataDir, "server-errors.json"), "utf8")).toBe("[]");

  await fetch(url, { headers: { origin: "https://elsewhere.example" } });
  expect(await look("cors-blocked")).toMatchObject({ total: 1, blocked: [{ origin: "https://elsewhere.example" }] });

  const { memory, disk, network, cpu } = (await look("resources")) as Record<string, Fields>;
  expect(memory!["processRss"]).toBeGreaterThan(1e6);
  expect(disk).toMatchObject({ path: dataDir, percentUsed: expect.any(Number) });
  expect(cpu!["cores"]).toBeGreaterThan(0);
  expect(network!["requestsLastMinute"]).toBeGreaterThan(20);

  // Today's record already exists and the older one is added after it, so the expected order shows
  // that the dashboard sorts by date.
  context.dailyAnalytics.set("2026-01-01", { ...context.dailyAnalytics.find(() => true)!, date: "2026-01-01" });
  const { analytics, last1h, totals } = (await look("dashboard")) as Record<string, Fields>;
  expect(totals).toMatchObject({ accounts: 1, rooms: 0 });
  expect(last1h).toEqual({ events: 19, uniqueIps: 1 });
  expect((analytics as unknown as Fields[]).map(({ date }) => date)).toEqual([
    "2026-01-01",
    new Date().toISOString().slice(0, 10),
  ]);

  await order("backup-now");
  await openClass("roy", []);
  // The second backup of the day replaces the first: one file remains, and it contains the class
  // opened between the two.
  const { backups, dir } = await order("backup-now");
  expect([".token-secret", ...(backups as string[])]).toEqual(readdirSync(String(dir)));
  const copy = JSON.parse(readFileSync(join(String(dir), (backups as string[])[0]!), "utf8"));
  expect(copy.teacherClasses).toHaveLength(2);
  expect(await look("backups")).toMatchObject({ backups: [{ name: (backups as string[])[0] }], retentionDays: 7 });

  // A directory with the name of the temporary file makes the next save fail. The reason must
  // reach both the reply and the error journal.
  mkdirSync(join(dataDir, "rankings.json.tmp"));
  await openClass("roy", []);
  expect(await order("backup-now")).toMatchObject({ ok: false, error: expect.stringContaining("rankings.json.tmp") });
  expect(((await look("errors"))["errors"] as Fields[])[0]).toMatchObject({ type: "state" });
  rmdirSync(join(dataDir, "rankings.json.tmp"));
});

test("a server describes itself to pages, and tells a teacher which rooms are his", async () => {
  const { ask, post, port, skip } = await startSchool([]);
  const { body: room } = await post("/api/rooms/create", { teacherName: "Mme Roy" });
  const facts = async (key?: unknown) =>
    (await ask("/api/meta", key ? { headers: { "X-Room-Admin-Key": String(key) } } : {})).body;
  expect(await facts()).toMatchObject({ port, rooms: [], features: { conquest: true } });
  // A wrong key is not refused. It gets the same empty list as no key.
  expect((await facts("guessed"))["rooms"]).toEqual([]);
  expect((await facts(room.adminKey))["rooms"]).toMatchObject([{ roomCode: room.roomCode, playerCount: 0 }]);
  // Once the clock has moved on, the room without players is gone even for the right key.
  skip(300_000);
  expect((await facts(room.adminKey))["rooms"]).toEqual([]);
  expect((await ask("/api/stats")).body).toEqual({
    ...{ ok: true, totalOnline: 0, matchmaking: 0, matchmakingByLevel: {}, duels: 0 },
    ...{ battleRoyale: 0, salons: 0, classroom: 0, totalAccounts: 0 },
  });
});
