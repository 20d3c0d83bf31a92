/*
 * Sends real HTTP requests to a started server to check recovery by code, the list and withdrawal
 * of devices, and the deletion of an account. `start` writes a rankings file before the server
 * starts, and a second server on the same folder shows what survives a restart. Device tokens are
 * plain words such as "phone": a recovery that sends one registers it for the account, and later
 * requests identify the device with it, in a bearer header or in the body.
 */
import { mkdirSync, readFileSync, rmdirSync, writeFileSync } from "node:fs";
import { request } from "node:http";
import { join } from "node:path";
import { expect, test } from "vitest";
import { hashTokenLegacy } from "../state/server-secret.ts";
import { emptyFolder, startServer } from "../testing.ts";

const entry = { elo: 1310, wins: 1, losses: 0, lastPlayedAt: "2026-03-04T12:00:00.000Z" };

/** Starts with accounts whose secrets are hashed without the server's key. */
function start(options = {}) {
  // The null entry checks that the search through all accounts tolerates a record without content.
  // The account "other" holds its code as an unkeyed hash and "lea" holds it as plain text, so
  // both kinds of comparison in `recoveryCodeTest` are used.
  const dataDir = emptyFolder();
  const rankings = {
    broken: null,
    other: { ...entry, playerName: "Tom", recoveryHash: hashTokenLegacy("TOMTOM22") },
    lea: { ...entry, playerName: "Léa", accountToken: "old", recoveryCode: "ABC-DEF2", _syncedProfile: { xp: 7 } },
  };
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings }));
  return startServer({ dataDir, ...options });
}

const agent = { "user-agent": "Firefox/1 (Android)" };
const bearer = (token: string) => ({ headers: { authorization: `Bearer ${token}`, ...agent } });
const devicesOf = (body: Record<string, unknown>) => body.devices as Record<string, unknown>[];

test("the recovery code opens the account on a new device, and the old device keeps its access", async () => {
  const server = await start();
  const recover = (recoveryCode: unknown, accountToken?: string) =>
    server.post("/api/account/recover", { recoveryCode, accountToken }, agent);

  expect((await recover("abc-d")).status).toBe(400);
  expect((await recover("ABCDEF22")).status).toBe(404);
  expect((await recover(" abc-def2 ")).body).toEqual({
    ok: true,
    playerId: "lea",
    playerName: "Léa",
    nationality: "",
    elo: 1310,
    rank: { min: 1300, label: "Or", icon: "🥇", color: "#ffd700", elo: 1310 },
    profile: { xp: 7 },
  });
  expect((await recover("tomtom22", "new")).body).toMatchObject({ playerId: "other", profile: null });
  expect((await recover("ABC-DEF2", "new")).status).toBe(200);

  // The answered changes are on disk, and the file contains no secret that would open an account.
  const stored = readFileSync(join(server.dataDir, "rankings.json"), "utf8");
  // The quotes limit the match to whole JSON strings, because a short word like "old" could also
  // occur inside other text. The unkeyed hash must be gone too, so a recovery has to replace it.
  for (const secret of ['"old"', '"new"', "ABC-DEF2", hashTokenLegacy("TOMTOM22")])
    expect(stored).not.toContain(secret);

  // The recovery without a token registered no device, so the list contains only "old" from the
  // file and "new".
  const { body } = await server.ask("/api/account/devices?playerId=lea", bearer("new"));
  expect(devicesOf(body).map(({ label, current, lastSeenAt }) => [label, current, lastSeenAt === null])).toEqual([
    ["Application", false, true],
    ["Firefox · Android", true, false],
  ]);
  expect((await server.ask("/api/account/devices?playerId=lea", bearer("old"))).status).toBe(200);
});

test("a class at one address can recover its accounts at the same time, even over slow connections", async () => {
  const server = await start();
  const send = (text: string) =>
    new Promise((resolve) => {
      const sent = request(`${server.url}/api/account/recover`, { method: "POST" }, (response) => {
        response.resume();
        resolve(response.statusCode);
      });
      // Sends the headers at once and the body 100 ms later, so that the twelve requests overlap.
      // Even if all their attempts are open together, they stay below the limit of 30.
      sent.flushHeaders();
      setTimeout(() => sent.end(text), 100);
    });
  const statuses = await Promise.all(Array(12).fill('{"recoveryCode":"TOMTOM22"}').map(send));
  expect(statuses).toEqual(Array(12).fill(200));
});

test("refuses more than thirty wrong codes a minute, even after a restart", async () => {
  // A fixed time, so that the minute does not end while the test runs.
  const now = () => Date.UTC(2026, 2, 4, 12);
  const first = await start({ now });
  const statuses: number[] = [];
  // Requests without a code count as failures too. These 26 and the first four below make 30, so
  // the right code at the end gets 429 without being checked.
  for (let i = 0; i < 26; i++) await first.post("/api/account/recover", {});
  for (const body of ["{", "{}", "[]", '{"recoveryCode":"ZZZZZZ22"}', '{"recoveryCode":"ABC-DEF2"}'])
    statuses.push((await first.ask("/api/account/recover", { method: "POST", body })).status);
  expect(statuses).toEqual([400, 400, 400, 404, 429]);
  await first.close();

  const again = await startServer({ dataDir: first.dataDir, now });
  const reply = await fetch(`${again.url}/api/account/recover`, { method: "POST", body: "{}" });
  const { code, retryAfterSeconds } = (await reply.json()) as Record<string, unknown>;
  expect([code, reply.headers.get("retry-after")]).toEqual(["recovery_rate_limited", String(retryAfterSeconds)]);
  expect(retryAfterSeconds).toBeGreaterThan(50);
});

test("withdraws the access of a lost device, or changes nothing if the write fails", async () => {
  const server = await start();
  for (const accountToken of ["phone", "lost"])
    await server.post("/api/account/recover", { recoveryCode: "ABC-DEF2", accountToken });
  const list = (token: string) => server.ask("/api/account/devices?playerId=lea", bearer(token));
  const revoke = (deviceId: unknown, accountToken = "phone") =>
    server.post("/api/account/devices/revoke", { playerId: "lea", deviceId, accountToken });

  const before = devicesOf((await list("phone")).body);
  expect(before).toHaveLength(3);
  const [, phone, lost] = before.map(({ deviceId }) => deviceId);
  expect((await revoke(phone)).body.code).toBe("current_device");
  expect((await revoke("")).body.code).toBe("device_not_found");
  expect((await revoke(lost, "stranger")).status).toBe(403);

  // A folder with the name of the temporary file makes writing the rankings fail until it is
  // removed.
  const obstacle = join(server.dataDir, "rankings.json.tmp");
  mkdirSync(obstacle);
  // The read is sent together with the two withdrawals and must fail as well, since its answer
  // would depend on a change that is not on disk.
  const failures = await Promise.all([revoke(lost), revoke(lost), list("lost")]);
  expect(failures.map(({ status }) => status)).toEqual([503, 503, 503]);
  rmdirSync(obstacle);
  // The lost device can read the list again and all three devices are on it, so the failed
  // withdrawal was undone in memory too.
  expect(devicesOf((await list("lost")).body).map(({ deviceId }) => deviceId)).toEqual(
    before.map(({ deviceId }) => deviceId),
  );

  expect(devicesOf((await revoke(lost)).body)).toHaveLength(2);
  expect((await list("lost")).status).toBe(403);
  await server.close();
  const again = await startServer({ dataDir: server.dataDir });
  expect((await again.ask("/api/account/devices?playerId=lea", bearer("lost"))).status).toBe(403);
  expect((await again.ask("/api/account/devices?playerId=lea", bearer("phone"))).status).toBe(200);
});

test("a replaced device returns with its code, a disconnected one only with a typed code, and none into a deleted account", async () => {
  const server = await start();
  const { post } = server;
  const recover = async (accountToken: string) =>
    (await post("/api/account/recover", { recoveryCode: "ABC-DEF2", accountToken })).status;
  // "old" is already registered, so the fifth new device exceeds the limit.
  for (const token of ["1", "2", "3", "4", "5"]) expect(await recover(token)).toBe(200);
  const { body } = await server.ask("/api/account/devices?playerId=lea", bearer("5"));
  // The fifth recovery displaced "old", so the list runs from "1" to "5" and index 1 is the device
  // "2".
  const { deviceId } = devicesOf(body)[1]!;
  await post("/api/account/devices/revoke", { playerId: "lea", deviceId, accountToken: "5" });
  expect(await recover("2")).toBe(403);
  // "old" takes the place freed by "2". The returns after it displace other devices, among them
  // "3", which may therefore no longer delete the account below. The withdrawn "2" stays refused
  // even with the right code.
  expect([await recover("old"), await recover("typed"), await recover("1"), await recover("2")]).toEqual([
    ...[200, 200, 200, 403],
  ]);

  const send = async (path: string, accountToken: string) =>
    (await post(`/api/account/${path}`, { playerId: "lea", accountToken, profileData: { school: "Ferry" } })).status;
  expect([await send("delete", "2"), await send("delete", "3"), await send("delete", "typed")]).toEqual([
    403, 403, 200,
  ]);
  const tokens = ["old", "1", "2", "3", "4", "5", "typed"];
  // The deleted account still recognises each token it has had, even "2" and "3", which got 403
  // while it existed.
  expect(await Promise.all(tokens.map((token) => send("sync", token)))).toEqual(tokens.map(() => 410));
  // A token that the account never had may sync under the same id. This comes last, because the id
  // is then in use again.
  expect([await send("delete", "old"), await send("sync", "somebody else's")]).toEqual([410, 200]);
});
