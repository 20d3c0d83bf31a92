/*
 * Follows pairing codes from typing to expiry, mostly by direct calls on a context and once
 * through the route. A code is issued for a player, a scope and a device, and is then looked up by
 * its text and scope. Each lookup or new code first prunes the table, so the tests change the
 * clock, the token hashes or the ranking and simply ask again. Tables are filled with copies of a
 * valid grant, because pruning would remove invented ones.
 */
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import { MAX_PAIRING_CODES, MAX_PAIRING_CODES_PER_ADDRESS } from "../server-limits.ts";
import { hashTokenLegacy } from "../state/server-secret.ts";
import { emptyFolder, openContext, startServer } from "../testing.ts";
import { getOrCreateRanking, registerDeviceToken } from "./accounts.ts";
import { issuePairingCode, normalizedPairingCode, pairingGrant } from "./pairing-grants.ts";

// The alphabet has neither 0 nor I. The text with 29 spaces has 41 characters, one more than may
// be typed, although 12 would remain without them.
test.each([
  ["abcd-efgh-jklm", "ABCDEFGHJKLM"],
  [" ABCD EFGH\tJKLM ", "ABCDEFGHJKLM"],
  ["ABCD-EFGH-JKL0", ""],
  ["ABCD-EFGH-JKLI", ""],
  ["ABCDEFGHJKL", ""],
  [`ABCDEFGHJKLM${" ".repeat(29)}`, ""],
  [["ABCDEFGHJKLM"], ""],
])("reads the code %j as %j", (typed, code) => {
  expect(normalizedPairingCode(typed)).toBe(code);
});

test("a code expires after fifteen minutes, and with its player or device", () => {
  const { server, clock } = openContext();
  const entry = getOrCreateRanking(server, "lea", "Léa", "tablet");
  registerDeviceToken(server, entry, "phone");
  const issue = (scope: "class" | "family", device = "tablet") => issuePairingCode(server, "lea", scope, device)!.code;
  const holder = (code: string, scope: "class" | "family") => pairingGrant(server, code, scope)?.playerId;

  const first = issue("class");
  const family = issue("family", "phone");
  // The table is keyed by a hash, so the code itself can't be read from it.
  expect(JSON.stringify([...server.accountPairingCodes])).not.toContain(first);
  expect(holder(first, "family")).toBeUndefined();
  expect(holder(first, "class")).toBe("lea");
  // A new class code replaces the previous class code, but leaves the family code alone.
  const second = issue("class");
  expect([holder(first, "class"), holder(second, "class"), holder(family, "family")]).toEqual([
    undefined,
    "lea",
    "lea",
  ]);

  // Keeps the hash of the tablet and drops that of the phone, which had issued the family code.
  entry.tokenHashes = entry.tokenHashes!.slice(0, 1);
  expect([holder(second, "class"), holder(family, "family")]).toEqual(["lea", undefined]);
  clock.time += 900_000 - 1;
  expect(holder(second, "class")).toBe("lea");
  // A code must expire later than the current time, so it is already gone at exactly 900,000 ms.
  clock.time += 1;
  expect(holder(second, "class")).toBeUndefined();

  const own = issue("class");
  server.rankings.delete("lea");
  expect(holder(own, "class")).toBeUndefined();
});

test("when the table is full, a player can still replace his own code", () => {
  const { server } = openContext();
  getOrCreateRanking(server, "lea", "Léa", "tablet");
  getOrCreateRanking(server, "tom", "Tom", "phone");
  issuePairingCode(server, "lea", "class", "tablet");
  const [grant] = server.accountPairingCodes.values();
  // The copies have the family scope, so that replacing the class code of the same player frees
  // just one place.
  for (let i = 1; i < MAX_PAIRING_CODES; i++) server.accountPairingCodes.set(`${i}`, { ...grant!, scope: "family" });
  expect(issuePairingCode(server, "tom", "class", "phone")).toBeUndefined();
  expect(issuePairingCode(server, "lea", "class", "tablet")).toBeDefined();
});

test("only the player himself can create a code", async () => {
  const dataDir = emptyFolder();
  const rankings = { lea: { playerName: "Léa", tokenHashes: [hashTokenLegacy("tablet")] } };
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings }));
  const server = await startServer({ dataDir });
  const ask = (body: object) => server.post("/api/account/pairing-code", { playerId: "lea", scope: "class", ...body });
  expect((await ask({ accountToken: "stranger" })).status).toBe(403);
  expect((await ask({ accountToken: "tablet", scope: "recovery" })).status).toBe(400);
  const { body } = await ask({ accountToken: "tablet" });
  expect(body).toMatchObject({ ok: true, scope: "class", permissions: { recovery: false } });
  expect(body.pairingCode).toMatch(/^(\w{4}-){2}\w{4}$/);
  expect((await ask({ accountToken: "tablet", revoke: true })).body).toEqual({ ok: true, revoked: true });
});

test("one address cannot use up all codes: its oldest code is replaced", () => {
  const { server } = openContext();
  getOrCreateRanking(server, "lea", "Léa", "tablet");
  const issue = (network: string) => issuePairingCode(server, "lea", "class", "tablet", network);
  issue("school");
  const [grant] = server.accountPairingCodes.values();
  for (let i = 0; i < MAX_PAIRING_CODES_PER_ADDRESS; i++)
    server.accountPairingCodes.set(`${i}`, { ...grant!, scope: "family" });
  getOrCreateRanking(server, "tom", "Tom", "phone");
  const tom = (network: string) => issuePairingCode(server, "tom", "class", "phone", network);
  // A Map keeps the order of insertion even for keys like "0", so the first key is the code issued
  // first.
  const [oldest, next] = server.accountPairingCodes.keys();
  expect(tom("school")).toBeDefined();
  expect([oldest, next].map((key) => server.accountPairingCodes.has(key!))).toEqual([false, true]);
  // The address held one code more than its limit. One was removed and one added, so the size is
  // unchanged.
  expect(server.accountPairingCodes.size).toBe(MAX_PAIRING_CODES_PER_ADDRESS + 1);
  expect(tom("elsewhere")).toBeDefined();
});
