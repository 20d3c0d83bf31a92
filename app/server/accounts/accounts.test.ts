/*
 * Exercises account credentials, device limits, eviction and the route guards on new tables for
 * each test. Most entries come from getOrCreateRanking and are then altered to represent older or
 * special forms. Checks of a token also change state: validateAccount rewrites old hashes and
 * updates devices, so the order of calls within a test matters.
 */
import { expect, test, vi } from "vitest";
import type { TeacherClass } from "../classes/class-table.ts";
import type { AcademyService, ServerContext } from "../server-context.ts";
import { serverHooks } from "../server-hooks.ts";
import { createServerTables } from "../server-state.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hashToken, hashTokenLegacy } from "../state/server-secret.ts";
import { pretendExchange } from "../testing.ts";
import {
  authorizedDeviceHashes,
  deletedAccountKey,
  evictOldestRanking,
  getOrCreateRanking,
  preserveLegacyDevice,
  registerDeviceToken,
  validateAccount,
} from "./accounts.ts";
import { _getAccountToken } from "./auth-guards.ts";

function open() {
  // The server reads clock.time at each call of now(), so time stands still until a test advances
  // it.
  const clock = { time: Date.UTC(2026, 2, 4, 12) };
  const server = { ...createServerTables(), secret: "key", now: () => clock.time, hooks: serverHooks } as ServerContext;
  return { server, clock };
}

test("accepts the tokens of an account's devices and no others", () => {
  const { server } = open();
  const add = (id: string, entry: Partial<AccountEntry>) =>
    server.rankings.set(id, { ...getOrCreateRanking(server, id, id), ...entry });
  add("row", {});
  add("code only", { recoveryHash: hashToken(server, "CODE") });
  add("current", { tokenHash: hashToken(server, "t") });
  // The hash without the server's key sits between two others, which shows that its replacement
  // keeps its position and thus the order of registration.
  add("legacy", { tokenHashes: [hashToken(server, "other"), hashTokenLegacy("t"), hashToken(server, "third")] });
  // hashPlainSecrets converts accountToken only while tokenHash is empty, so the hash set by
  // getOrCreateRanking has to be cleared.
  add("plain", { tokenHash: "", accountToken: "t" });
  add("deleted", { tokenHash: hashToken(server, "t") });
  // A key without a device hash blocks the account for every token, even though its entry still
  // holds a matching hash.
  server.deletedAccountIds.add(deletedAccountKey(server, "deleted"));

  const ids = [...server.rankings.keys(), "unknown", "__proto__"];
  expect(ids.filter((id) => validateAccount(server, id, "t"))).toEqual(["current", "legacy", "plain"]);
  expect(ids.filter((id) => validateAccount(server, id, ""))).toEqual([]);
  // A stored hash is not a token: it is hashed again before the comparison, so knowing it gives no
  // access.
  expect(ids.filter((id) => validateAccount(server, id, hashToken(server, "t")))).toEqual([]);

  // The accepted checks above have already rewritten the entries: "legacy" now holds the keyed
  // hash at index 1, and "plain" holds a hash instead of its text.
  const current = hashToken(server, "t");
  expect(server.rankings.get("legacy")!.tokenHashes?.[1]).toBe(current);
  expect(server.rankings.get("plain")).toMatchObject({ tokenHash: current });
  expect(server.rankings.get("plain")).not.toHaveProperty("accountToken");
});

test("a token sent with a game never replaces the token of an account", () => {
  const { server } = open();
  getOrCreateRanking(server, "lea", "Léa", "", "CODE1234");
  // The recovery hash from the first call already counts as a credential, so this call leaves the
  // tokens alone.
  getOrCreateRanking(server, "lea", "Léa", "stranger");
  expect(validateAccount(server, "lea", "stranger")).toBe(false);
});

test("a sixth device replaces the one registered earliest", () => {
  const { server, clock } = open();
  const entry = getOrCreateRanking(server, "lea", "Léa", "1");
  const tokens = ["1", "2", "3", "4", "5", "6"];
  for (const token of tokens.slice(0, 5)) registerDeviceToken(server, entry, token);
  const rows = entry._devices;
  clock.time += 1000;
  // Registering a known token replaces its hash in place. Device 2 therefore stays second and
  // gains no later turn for removal.
  registerDeviceToken(server, entry, "2");
  expect(entry._devices?.map(({ deviceId }) => deviceId)).toEqual(rows?.map(({ deviceId }) => deviceId));
  // A recent visit does not protect a device. The order is 1, 2, 3, 4, 5 by registration, so token
  // 6 still pushes out 1.
  validateAccount(server, "lea", "1");
  registerDeviceToken(server, entry, "6");
  expect(tokens.filter((token) => validateAccount(server, "lea", token))).toEqual(["2", "3", "4", "5", "6"]);
  expect(entry._devices?.map(({ tokenHash }) => tokenHash)).toEqual(authorizedDeviceHashes(entry));
});

test("the device of a very old entry keeps its access when another device recovers the account", () => {
  const { server } = open();
  const entry = Object.assign(getOrCreateRanking(server, "lea", "Léa"), { accountToken: "old" });
  // Must run before the new token is registered, because authorize deletes accountToken and the
  // old device would lose its only proof.
  preserveLegacyDevice(server, entry);
  registerDeviceToken(server, entry, "new");
  expect(["old", "new"].every((token) => validateAccount(server, "lea", token))).toBe(true);
  // The quotes limit the search to a complete JSON string, so the letters may still occur inside
  // longer text.
  expect(JSON.stringify(entry)).not.toContain('"old"');
});

test("a full table evicts accounts without progress first", () => {
  vi.spyOn(console, "log").mockReturnValue();
  const { server, clock } = open();
  // Each entry is one second newer than the one before, so the order of insertion is also the
  // order of lastPlayedAt.
  const add = (id: string, entry: Partial<AccountEntry> = {}) => {
    Object.assign(getOrCreateRanking(server, id), entry);
    clock.time += 1000;
  };
  add("academy");
  add("pupil", { _syncedProfile: { xp: 40 } });
  add("duellist", { losses: 1 });
  add("teacher", { _syncedProfile: { xp: 0 } });
  add("stranger 1", { _syncedProfile: { xp: 0 } });
  add("stranger 2");
  server.academy = { hasPlayer: (id: string) => id === "academy" } as Partial<AcademyService> as AcademyService;
  // Owning a class protects the teacher's entry like progress does, although its xp is 0.
  server.teacherClasses.set("class", { teacherId: "teacher" } as TeacherClass);
  const left = () => {
    evictOldestRanking(server);
    return [...server.rankings.keys()].slice(1).join();
  };
  // Stranger 1 and stranger 2 go first as empty entries without a class. Then the large offset in
  // the rank no longer matters, and the oldest of the rest goes: pupil, then duellist. The
  // academy's player is the oldest of all but is skipped, and slice(1) leaves it out of the lists.
  expect([left(), left(), left(), left()]).toEqual([
    "pupil,duellist,teacher,stranger 2",
    "pupil,duellist,teacher",
    "duellist,teacher",
    "teacher",
  ]);
});

test("reads the token from header, query and body, and answers with the reason of a refusal", () => {
  const { server } = open();
  getOrCreateRanking(server, "lea", "Léa", "a b");
  server.deletedAccountIds.add(deletedAccountKey(server, "gone"));

  function ask(playerId: string, authorization?: string, query = "", body?: Record<string, unknown>) {
    const { exchange, answered } = pretendExchange(server, { headers: { authorization }, query, body });
    // requirePlayer gives the status even without a credential, whereas optionalPlayer then
    // returns false without checking anything.
    const passed = exchange.requirePlayer(playerId);
    const known = exchange.optionalPlayer(playerId);
    expect(passed).toBe(answered.status === 200);
    return [answered.status, known, _getAccountToken(exchange)];
  }
  const body = { accountToken: "a b" };
  expect(ask("lea", "Bearer  a\nb ")).toEqual([200, true, "a b"]);
  expect(ask("lea", undefined, "accountToken=a%0Ab")).toEqual([200, true, "a b"]);
  expect(ask("lea", undefined, "", body)).toEqual([200, true, ""]);
  // An empty accountToken in the query already counts as supplied, so the valid token in the body
  // is not used.
  expect(ask("lea", undefined, "accountToken=", body)).toEqual([403, null, ""]);
  // The guard refuses because of the foreign scheme, while _getAccountToken skips that header and
  // still reads the query.
  expect(ask("lea", "Basic x", "accountToken=a+b")).toEqual([403, null, "a b"]);
  expect(ask("lea", "bearer a b")).toEqual([403, null, ""]);
  expect(ask("lea")).toEqual([403, false, ""]);
  expect(ask("unknown", "Bearer a b")).toEqual([403, null, "a b"]);
  expect(ask("gone", "Bearer a b")).toEqual([410, null, "a b"]);
});
