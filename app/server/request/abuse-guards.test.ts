import type { IncomingMessage } from "node:http";
import { beforeEach, expect, test, vi } from "vitest";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import type { SoloRankingEntry } from "../rankings/ranking-tables.ts";
import { openContext } from "../testing.ts";
import {
  checkExclusiveSession,
  checkScoreSubmission,
  isPseudoAvailable,
  isRateLimited,
  logSuspiciousActivity,
} from "./abuse-guards.ts";

const from = (remoteAddress: string, url = "/api/rankings", method = "GET", headers = {}) =>
  ({ url, method, headers, socket: { remoteAddress } }) as Partial<IncomingMessage> as IncomingMessage;
const school = from("203.0.113.9");

const warn = vi.spyOn(console, "warn").mockReturnValue();
beforeEach(() => void warn.mockClear());

const MINUTE = 60_000;

test("refuses an address after 600 requests a minute, and for an hour after 1000", () => {
  const { server, clock } = openContext();
  const passing = (times: number, request = school) =>
    Array.from({ length: times }, () => isRateLimited(server, request)).filter((limited) => !limited).length;
  expect(passing(999)).toBe(600);
  expect(warn).not.toHaveBeenCalled();
  clock.time += 30_000;
  expect(passing(1)).toBe(0);
  expect(warn.mock.lastCall).toEqual(["[SECURITY] ip_autoban IP=203.0.113.9 count=1000 windowSec=30 banMin=60"]);
  expect(passing(5, from("203.0.113.10"))).toBe(5);
  clock.time += 60 * MINUTE - 1;
  expect(passing(2000)).toBe(0);
  clock.time += 1;
  expect(passing(700)).toBe(600);
});

test("counts a network as one, whichever of its addresses asks", () => {
  const { server } = openContext();
  const requests = Array.from({ length: 700 }, (_, i) => from(`2001:db8:0:1::${i.toString(16)}`));
  expect(requests.filter((request) => !isRateLimited(server, request))).toHaveLength(600);
  expect(server.rateLimitMap.size).toBe(1);
});

test.each([
  ["GET", "/api/conquest/state?code=ABCDEF&playerId=lea"],
  ["POST", "/api/conquest/step"],
  ["GET", "/api/matchmaking/status/lea"],
  ["GET", "/api/rooms/ABCDEF/events/poll"],
  ["GET", "/api/rooms/ABCDEFGH"],
  ["POST", "/api/rooms/ABCDEFGH/presence"],
  ["GET", "/api/permanent-rooms/list"],
  ["GET", "/assets/avatars/avatar-h01.png"],
])("lets a whole school play behind one address: %s %s", (method, url) => {
  const { server } = openContext();
  const poll = from("203.0.113.9", url, method);
  // Two classes, each pupil once every 1.2 seconds
  for (let i = 0; i < 60 * 50; i++) expect(isRateLimited(server, poll)).toBe(false);
  expect(isRateLimited(server, school)).toBe(false);
  for (let i = 0; i < 60 * 50; i++) isRateLimited(server, poll);
  expect(isRateLimited(server, poll)).toBe(true);
  expect(isRateLimited(server, school)).toBe(false);
});

test.each(["/assets/../api/rankings", "/%2e/api/rankings", "//x/api/rankings", "/api/rooms/x\\..\\..\\rankings"])(
  "counts a request by where it leads: %s",
  (url) => {
    const { server } = openContext();
    for (let i = 0; i < 600; i++) isRateLimited(server, from("203.0.113.9", url));
    expect(isRateLimited(server, school)).toBe(true);
  },
);

test("shuts nobody out until a clock that was ahead gets there again", () => {
  const { server, clock } = openContext();
  for (let i = 0; i < 700; i++) isRateLimited(server, school);
  checkExclusiveSession(server, "lea", "tablet", school);
  checkScoreSubmission(server, "lea", 5, school);
  clock.time -= 2 * 60 * MINUTE;
  expect(isRateLimited(server, school)).toBe(false);
  expect(checkExclusiveSession(server, "lea", "phone", school).ok).toBe(true);
  expect(checkScoreSubmission(server, "lea", 5, school).ok).toBe(true);
});

test("accepts scores that a child can reach, as often as a child can play", () => {
  const { server, clock } = openContext();
  const submit = (score: unknown) => {
    const result = checkScoreSubmission(server, "lea", score, school);
    return result.ok ? 200 : result.status;
  };
  expect([10_001, -1, Number.NaN, "12", null, { toString: 1 }].map(submit)).toEqual([400, 400, 400, 400, 400, 400]);
  expect(submit(10_000)).toBe(200);
  clock.time += 4000;
  expect(submit(5)).toBe(429);
  clock.time += 1000;
  expect(submit(0)).toBe(200);
  for (let i = 0; i < 118; i++) {
    clock.time += 5000;
    expect(submit(5)).toBe(200);
  }
  clock.time += 5000;
  expect(submit(5)).toBe(429);
  clock.time += 3_600_000 - 119 * 5000;
  expect(submit(5)).toBe(200);
});

test("lets a player play on one device at a time", () => {
  const { server, clock } = openContext();
  const play = (device?: string) => checkExclusiveSession(server, "lea", device, school).ok;
  expect(play(" tablet ")).toBe(true);
  clock.time += 5 * MINUTE - 1;
  expect(play("phone")).toBe(false);
  // An older client, which names no device
  expect(play()).toBe(true);
  clock.time += 5 * MINUTE - 1;
  expect(play("phone")).toBe(false);
  expect(play("tablet")).toBe(true);
  clock.time += 5 * MINUTE;
  expect(play("phone")).toBe(true);
  expect(play("tablet")).toBe(false);
});

test("keeps a name for its holder, whichever table he is in", () => {
  const { server } = openContext();
  getOrCreateRanking(server, "lea", "Léa");
  server.soloRankings.set("tom", { playerName: "Tom" } as SoloRankingEntry);
  const isFree = (name: string, id = "me") => isPseudoAvailable(server, name, id);
  expect([" LÉA ", "tom", "Élève", "joueur123456", "Max"].map((name) => isFree(name))).toEqual([
    false,
    false,
    true,
    true,
    true,
  ]);
  expect([isFree("léa", "lea"), isFree("Tom", "tom")]).toEqual([true, true]);
});

test("writes one line whatever a stranger calls himself", () => {
  const device = `x\n[SECURITY] ip_autoban IP=192.0.2.1${"y".repeat(500)}`;
  logSuspiciousActivity("concurrent_device", school, { device, gap: 0, object: { toString: 1 } });
  const line = String(warn.mock.lastCall);
  expect(line).toMatch(
    /^\[SECURITY\] concurrent_device IP=203\.0\.113\.9 device=x \[SECURITY\].{0,200} gap=0 object=$/,
  );
});
