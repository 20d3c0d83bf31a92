/*
 * Runs the recovery limiter on a real file in an empty folder, with a clock that stands still
 * until a test moves it. `start` may be called repeatedly: each new limiter reads the same file
 * again, which acts as a restart. `attempt` reduces one begin and finish to a number, 0 when
 * admitted or else the seconds to wait, so a whole series can be compared with an array of exact
 * values.
 */
import { mkdirSync, readdirSync, readFileSync, rmdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import type { RecoveryLimiter } from "../server-context.ts";
import { emptyFolder } from "../testing.ts";
import { createRecoveryLimiter } from "./recovery-limiter.ts";

const MINUTE_MS = 60_000;
const HOUR_MS = 3_600_000;

/**
 * The folder `private` does not exist yet, so the first limiter starts empty and creates the
 * folder with its first write.
 */
function open(limits?: Record<string, number>) {
  const filePath = join(emptyFolder(), "private", "limits.json");
  const clock = { time: Date.UTC(2026, 2, 4) };
  const start = () => createRecoveryLimiter({ filePath, secret: "key", clock: () => clock.time, limits });
  return { filePath, clock, start };
}

function attempt(limiter: RecoveryLimiter, address: string, success = false): number {
  const result = limiter.begin(address);
  if (!result.ok) return result.retryAfterSeconds;
  limiter.finish(result.ticket, success);
  return 0;
}

/** Returns the waiting time in seconds for each attempt. */
const attempts = (limiter: RecoveryLimiter, address: string, times: number, success = false) =>
  Array.from({ length: times }, () => attempt(limiter, address, success));

test("blocks a guesser for a minute at a time, even after a restart", () => {
  const { clock, start, filePath } = open();
  let limiter = start();
  for (let hour = 0; hour < 3; hour++) {
    // All 30 failures have the same time, so attempt 31 must wait until that time plus a full
    // minute.
    expect(attempts(limiter, "2001:db8::1", 31)).toEqual([...Array(30).fill(0), 60]);
    limiter = start();
    // Another /64 network of the same household.
    expect(attempt(limiter, "2001:db8:0:1::1")).toBe(60);
    // A failure that is exactly one minute old no longer counts, so this step frees all 30 places.
    clock.time += MINUTE_MS;
  }
  // With fewer wrong attempts per minute, the right code is accepted at any time.
  for (let minute = 0; minute < 60; minute++) {
    attempts(limiter, "2001:db8::1", 29);
    expect(attempt(limiter, "2001:db8::1", true)).toBe(0);
    clock.time += MINUTE_MS;
  }
  attempt(limiter, "2001:db8::1");
  expect(readFileSync(filePath, "utf8")).not.toContain("2001:");
});

test("successful attempts do not count, and a teacher's attempts are counted separately", () => {
  const { start } = open();
  const limiter = start();
  // All pupils of a school send valid codes on the same morning.
  expect(attempts(limiter, "10.0.0.1", 300, true)).toEqual(Array(300).fill(0));
  expect(attempt(limiter, "10.0.0.3")).toBe(0);

  // A teacher at the same address as a guesser.
  const link = (teacher: string) => {
    // These tickets are never finished. An open attempt counts as failed, so the 31st is refused.
    const result = limiter.begin("10.0.0.3", teacher);
    return result.ok ? 0 : result.retryAfterSeconds;
  };
  attempts(limiter, "10.0.0.3", 30);
  expect(Array.from({ length: 31 }, () => link("roy"))).toEqual([...Array(30).fill(0), 60]);
  expect(link("ada")).toBe(0);
});

test("limits all networks together", () => {
  const { clock, start } = open();
  const limiter = start();
  const all = (count: number) => Array.from({ length: count }, (_, i) => attempt(limiter, `10.0.0.${i}`));
  // Each address fails once, which is below even the lowered limit of 3 per network, so only the
  // common limit of 120 can refuse.
  expect(all(121)).toEqual([...Array(120).fill(0), 60]);
  clock.time += MINUTE_MS;
  expect(all(1)).toEqual([0]);
});

test("a few guessing networks cannot use up the common limit", () => {
  const limiter = open().start();
  // The first two addresses reach 30 failures each. From 60, half the common limit, a network gets
  // only 3, so the other three add 9 and the total is 69.
  for (const address of ["10.0.0.1", "10.0.0.2", "10.0.0.3", "10.0.0.4", "10.0.0.5"]) attempts(limiter, address, 40);
  // Counted separately, these 256 addresses would fill the remaining 51 places. The expectation
  // below holds only if they are grouped into larger networks.
  for (let network = 0; network < 256; network++) attempt(limiter, `2001:db8:0:${network.toString(16)}00::1`);
  expect(attempts(limiter, "10.0.0.6", 3)).toEqual([0, 0, 0]);
});

test("reads a file that also contains requests", () => {
  const { clock, start, filePath } = open();
  attempts(start(), "10.0.0.1", 30);
  const stored = JSON.parse(readFileSync(filePath, "utf8"));
  const at = clock.time;
  for (const network of Object.values<{ requests: number[] }>(stored.networks)) network.requests = Array(60).fill(at);
  writeFileSync(filePath, JSON.stringify(stored));
  expect(attempt(start(), "10.0.0.1")).toBe(60);
});

test("when the clock is set back, failures still count, but for no longer than a minute", () => {
  const { clock, start } = open();
  clock.time += 365 * 24 * HOUR_MS;
  const before = start();
  attempts(before, "10.0.0.1", 30);
  // Loading moves the future times to the present. Left as they are, they would block the network
  // for a year.
  clock.time -= 365 * 24 * HOUR_MS;
  const limiter = start();
  expect(attempt(limiter, "10.0.0.1")).toBe(60);
  clock.time += MINUTE_MS;
  expect(attempt(limiter, "10.0.0.1")).toBe(0);
});

test("refuses a damaged file and does not change it", () => {
  const { start, filePath } = open();
  attempt(start(), "10.0.0.1");
  const good = JSON.parse(readFileSync(filePath, "utf8"));
  const [digest] = Object.keys(good.networks);
  // Some cases fail a check of the parser, others such as the empty text or the null network throw
  // while being read. Both must end in the same error.
  for (const bad of [
    "",
    "[]",
    { ...good, schema: 2 },
    { ...good, globalRequests: [-1] },
    { ...good, globalRequests: Array(121).fill(1) },
    { ...good, networks: [] },
    { ...good, networks: { "10.0.0.1": good.networks[digest!] } },
    { ...good, networks: { [digest!]: { requests: [], failures: [{ id: "x", at: 1 }] } } },
    { ...good, networks: { [digest!]: null } },
  ]) {
    const text = typeof bad === "string" ? bad : JSON.stringify(bad);
    writeFileSync(filePath, text);
    expect(start, text).toThrow("Recovery protection persistence is unavailable");
    expect(readFileSync(filePath, "utf8")).toBe(text);
  }
});

test("refuses the attempt if it cannot be written to disk", () => {
  const { start, filePath } = open({ failuresPerMinute: 1 });
  const limiter = start();
  // A folder in the place of the temporary file makes opening it fail, before the new state is
  // taken over in memory.
  mkdirSync(`${filePath}.tmp`, { recursive: true });
  expect(() => limiter.begin("10.0.0.1")).toThrow();
  rmdirSync(`${filePath}.tmp`);
  // With a limit of 1, this attempt is admitted only if the refused one left no failure behind.
  expect(attempt(limiter, "10.0.0.1")).toBe(0);
  expect(readdirSync(join(filePath, ".."))).toEqual(["limits.json"]);
});
