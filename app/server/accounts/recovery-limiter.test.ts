import { mkdirSync, readdirSync, readFileSync, rmdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test } from "vitest";
import type { RecoveryLimiter } from "../server-context.ts";
import { emptyFolder } from "../testing.ts";
import { createRecoveryLimiter } from "./recovery-limiter.ts";

const MINUTE_MS = 60_000;
const HOUR_MS = 3_600_000;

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

test("stops a guesser for a minute, lets him try less and less, and a restart does not help him", () => {
  const { clock, start, filePath } = open();
  let limiter = start();
  const guess = () => attempt(limiter, "2001:db8::1");
  expect(attempt(limiter, "2001:db8::1", true)).toBe(0);
  for (const most of [5, 5, 5, 5, 5, 5, 1, 1, 1]) {
    expect([0, 0, 0, 0, 0, 0].map(guess)).toEqual([...Array(most).fill(0), ...Array(6 - most).fill(60)]);
    limiter = start();
    expect(attempt(limiter, "2001:db8::2")).toBe(60);
    clock.time += MINUTE_MS;
  }
  expect(attempt(limiter, "2001:db8:0:1::1")).toBe(0);
  expect(readFileSync(filePath, "utf8")).not.toContain("2001:");
  clock.time += HOUR_MS;
  expect([0, 0, 0, 0, 0, 0].map(guess)).toEqual([0, 0, 0, 0, 0, 60]);
});

test("leaves the attempts of all to those who need them", () => {
  const { start } = open();
  const limiter = start();
  // Two who send their own valid code for ever
  for (const address of ["10.0.0.1", "10.0.0.2"])
    expect(Array.from({ length: 61 }, () => attempt(limiter, address, true))).toEqual([...Array(60).fill(0), 60]);
  expect(attempt(limiter, "10.0.0.3")).toBe(0);

  // A teacher behind the address of a guesser
  const link = (teacher: string) => {
    const result = limiter.begin("10.0.0.3", teacher);
    return result.ok ? 0 : result.retryAfterSeconds;
  };
  for (let i = 0; i < 6; i++) attempt(limiter, "10.0.0.3");
  expect([0, 0, 0, 0, 0, 0].map(() => link("roy"))).toEqual([0, 0, 0, 0, 0, 60]);
  expect(link("ada")).toBe(0);
});

test("limits everybody together, and the networks it can remember", () => {
  const { clock, start } = open({ maxNetworks: 130 });
  const limiter = start();
  const all = (from: number, count: number) =>
    Array.from({ length: count }, (_, i) =>
      attempt(limiter, `10.0.${Math.floor((from + i) / 100)}.${(from + i) % 100}`),
    );
  expect(all(0, 120).every((wait) => wait === 0)).toBe(true);
  expect(all(120, 1)).toEqual([60]);
  clock.time += MINUTE_MS;
  expect(all(120, 11)).toEqual([...Array(10).fill(0), 59 * 60]);
  expect(all(0, 1)).toEqual([0]);
});

test("forgives nothing when the clock is set back, but blocks nobody for longer than its windows", () => {
  const { clock, start } = open();
  clock.time += 365 * 24 * HOUR_MS;
  const before = start();
  for (let i = 0; i < 5; i++) attempt(before, "10.0.0.1");
  clock.time -= 365 * 24 * HOUR_MS;
  const limiter = start();
  expect(attempt(limiter, "10.0.0.1")).toBe(60);
  clock.time += MINUTE_MS;
  expect(attempt(limiter, "10.0.0.1")).toBe(0);
});

test("refuses a file that it does not understand, and leaves it alone", () => {
  const { start, filePath } = open();
  attempt(start(), "10.0.0.1");
  const good = JSON.parse(readFileSync(filePath, "utf8"));
  const [digest] = Object.keys(good.networks);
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

test("makes no attempt that it could not write down", () => {
  const { start, filePath } = open({ failuresPerMinute: 1 });
  const limiter = start();
  mkdirSync(`${filePath}.tmp`, { recursive: true });
  expect(() => limiter.begin("10.0.0.1")).toThrow();
  rmdirSync(`${filePath}.tmp`);
  expect(attempt(limiter, "10.0.0.1")).toBe(0);
  expect(readdirSync(join(filePath, ".."))).toEqual(["limits.json"]);
});
