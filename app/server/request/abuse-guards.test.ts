/*
 * Drives the guards directly with a context whose clock the tests set, so that hours pass at once.
 * Accepted calls leave records in the context, and later calls are judged by them; the order of
 * calls and clock steps within a test therefore matters. Each test opens its own context.
 */
import type { IncomingMessage } from "node:http";
import { expect, test, vi } from "vitest";
import { getOrCreateRanking } from "../accounts/accounts.ts";
import type { SoloRankingEntry } from "../rankings/ranking-tables.ts";
import { openContext } from "../testing.ts";
import { checkExclusiveSession, checkScoreSubmission, isPseudoAvailable } from "./abuse-guards.ts";

/**
 * The address is not that of this machine, so it is used as it is and no header is needed.
 */
const school = { headers: {}, socket: { remoteAddress: "203.0.113.9" } } as IncomingMessage;

vi.spyOn(console, "warn").mockReturnValue();

const MINUTE = 60_000;

test("a clock that was ahead and is corrected locks nobody out", () => {
  const { server, clock } = openContext();
  checkExclusiveSession(server, "lea", "tablet", school);
  checkScoreSubmission(server, "lea", 5, school);
  // The stored times now lie two hours in the future. Without `Math.abs` their age would be
  // negative, thus below every limit, and both calls would be refused.
  clock.time -= 2 * 60 * MINUTE;
  expect(checkExclusiveSession(server, "lea", "phone", school).ok).toBe(true);
  expect(checkScoreSubmission(server, "lea", 5, school).ok).toBe(true);
});

test("accepts scores that a child can reach, as often as a child can play", () => {
  const { server, clock } = openContext();
  const submit = (score: unknown) => {
    const result = checkScoreSubmission(server, "lea", score, school);
    return result.ok ? 200 : result.status;
  };
  // Refused scores are not recorded, so the valid one below is accepted although the clock has not
  // moved.
  expect([10_001, -1, Number.NaN, "12", null, { toString: 1 }].map(submit)).toEqual([400, 400, 400, 400, 400, 400]);
  expect(submit(10_000)).toBe(200);
  clock.time += 4000;
  expect(submit(5)).toBe(429);
  // Now 5000 ms after the accepted score. The refused attempt in between did not restart the wait.
  clock.time += 1000;
  expect(submit(0)).toBe(200);
  // With the two accepted above, these make 120 submissions in less than ten minutes, which fills
  // the hourly quota.
  for (let i = 0; i < 118; i++) {
    clock.time += 5000;
    expect(submit(5)).toBe(200);
  }
  clock.time += 5000;
  expect(submit(5)).toBe(429);
  // Now exactly one hour after the second accepted submission. The first two no longer count,
  // which leaves 118.
  clock.time += 3_600_000 - 119 * 5000;
  expect(submit(5)).toBe(200);
});

test("a player can play on one device at a time", () => {
  const { server, clock } = openContext();
  const play = (device?: string) => checkExclusiveSession(server, "lea", device, school).ok;
  expect(play(" tablet ")).toBe(true);
  clock.time += 5 * MINUTE - 1;
  expect(play("phone")).toBe(false);
  // A client may send no device id.
  expect(play()).toBe(true);
  // The call without a device id has renewed the session and kept it for the tablet, so the phone
  // is refused almost ten minutes after the tablet's own call.
  clock.time += 5 * MINUTE - 1;
  expect(play("phone")).toBe(false);
  expect(play("tablet")).toBe(true);
  clock.time += 5 * MINUTE;
  expect(play("phone")).toBe(true);
  expect(play("tablet")).toBe(false);
});

test("a name belongs to the player who has it, in any table", () => {
  const { server } = openContext();
  getOrCreateRanking(server, "lea", "Léa");
  // Tom exists only in the solo table, so his name is found only if both tables are searched.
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
