/*
 * Checks how weekly leagues fill up, limit experience and move their players when a week ends. The
 * tests share one clock, `now`, which they shift by hand, and a server that starts with new tables
 * on a Monday. Reading through getPlayerLeagueView checks the reset by itself, so shifting the
 * clock and then reading is enough to end a week.
 */
import { beforeEach, describe, expect, it, vi } from "vitest";
import { computeXpGain } from "../../core/catalogue/levels.ts";
import type { ServerContext } from "../server-context.ts";
import { createServerTables } from "../server-state.ts";
import { mayEnd } from "../state/trusted-clock.ts";
import {
  checkLeagueReset,
  ensurePlayerInLeague,
  getPlayerLeagueView,
  getTimeUntilLeagueReset,
  submitXpToLeague,
} from "./leagues.ts";

const DAY = 86_400_000;
const MONDAY = Date.UTC(2026, 3, 13);

let now: number;
let server: ServerContext;
beforeEach(() => {
  vi.spyOn(console, "log").mockReturnValue();
  now = MONDAY;
  server = { ...createServerTables(), now: () => now } as ServerContext;
  // No week is stored yet, so this call just records the current one.
  checkLeagueReset(server);
});

const tierOf = (id: string) => getPlayerLeagueView(server, id)?.tier;
/** The first player earns the most. */
const earn = (count: number, tier = "bronze") => {
  // The gains run from 499 downwards and stay below the credit of 1000, so none is cut and the
  // number in the id equals the rank.
  for (let i = 1; i <= count; i++) submitXpToLeague(server, `p${i}`, 500 - i, `Name ${i}`);
  server.leagueData.leagues.changeEach((league) => {
    league.tier = tier;
    return true;
  });
};

describe("the new week", () => {
  // Each list holds pairs of a player and the tier expected after the reset. Of 25 players, ranks
  // 1 to 10 rise, 11 to 20 stay and the rest fall. Bronze and diamond have no tier beyond them,
  // and an unknown tier such as platinum leads to bronze in both directions.
  it.each([
    [25, "silver", ["p1", "gold", "p10", "gold", "p11", "silver", "p20", "silver", "p21", "bronze", "p25", "bronze"]],
    [25, "bronze", ["p10", "silver", "p11", "bronze", "p25", "bronze"]],
    [25, "diamond", ["p1", "diamond", "p21", "ruby"]],
    [25, "platinum", ["p1", "bronze", "p11", "platinum", "p21", "bronze"]],
    [8, "bronze", ["p8", "silver"]],
  ])("moves %i players of tier %s", (count, tier, expected) => {
    earn(count, tier);
    now += 7 * DAY;
    // Every second word is replaced by the real tier of the player named before it.
    const moved = expected.map((word, i) => (i % 2 ? tierOf(expected[i - 1]!) : word));
    expect(moved).toEqual(expected);
    expect(getPlayerLeagueView(server, "p1")).toMatchObject({ myXp: 0, weekKey: "2026-W17" });
  });

  it("relegates an absent player once, whatever the rank", () => {
    earn(3, "gold");
    now += 15 * DAY;
    expect(["p1", "p2"].map(tierOf)).toEqual(["silver", "silver"]);
    // The reset gave p1 a new activity date. Just one idle week counts now, so the first rank
    // leads from silver back to gold.
    now += 7 * DAY;
    expect(tierOf("p1")).toBe("gold");
  });

  it("a clock that jumps does not end the week, and experience earned meanwhile is kept", () => {
    // Every request does this.
    mayEnd(server);
    earn(3, "gold");
    const xp = () => getPlayerLeagueView(server, "p1")?.myXp;
    now += 1461 * DAY;
    expect(xp()).toBeUndefined();
    submitXpToLeague(server, "p1", 40);
    now -= 1461 * DAY;
    // The 40 points lie in a league of the distant week, so the old league still shows 499.
    expect([xp(), tierOf("p1")]).toEqual([499, "gold"]);
    // After the holidays the old week ends on the second day.
    now += 71 * DAY;
    // Day 71 falls in a new week that is not accepted yet, so these points go to a league beside
    // the old one. A day later the reset keeps the 30 points and takes the tier from the idle
    // weeks in gold.
    submitXpToLeague(server, "p1", 30);
    now += DAY;
    expect([xp(), tierOf("p1"), tierOf("p3")]).toEqual([30, "silver", "silver"]);
  });

  it("begins on Monday at 00:00 UTC", () => {
    now = MONDAY + 7 * DAY - 30_000;
    earn(1);
    expect([tierOf("p1"), getTimeUntilLeagueReset(server)]).toEqual(["bronze", 29_000]);
    // Now 30 seconds of the new week have passed, and its last second does not count: 31 seconds
    // less than seven days.
    now += 60_000;
    expect([tierOf("p1"), getTimeUntilLeagueReset(server)]).toEqual(["silver", 7 * DAY - 31_000]);
  });

  it("keeps every player", () => {
    for (let i = 0; i < 100; i++) submitXpToLeague(server, `p${i}`, 10);
    now += 7 * DAY;
    checkLeagueReset(server);
    const leagues = [...server.leagueData.leagues.values()];
    expect(new Set(leagues.flatMap(({ players }) => [...players.keys()])).size).toBe(100);
    // Ten players of each league are promoted, and ten of each full one relegated, except from bronze.
    expect(leagues.map(({ tier, players }) => [tier, players.size])).toEqual([
      ["silver", 30],
      ["bronze", 30],
      ["bronze", 30],
      ["silver", 10],
    ]);
  });
});

describe("a league", () => {
  it("holds thirty players of one age group; equal ones are sorted by their arrival", () => {
    server.rankings.set("adult", { playerName: "Ada", _syncedProfile: { age: "18 ans" } } as never);
    for (let i = 1; i <= 31; i++) ensurePlayerInLeague(server, `p${i}`);
    submitXpToLeague(server, "adult", 10);
    const sizes = Array.from(server.leagueData.leagues.values(), ({ category, players }) => [category, players.size]);
    expect(sizes).toEqual([
      ["junior", 30],
      ["junior", 1],
      ["adult", 1],
    ]);
    expect(getPlayerLeagueView(server, "p30")).toMatchObject({ myRank: 30, players: { 29: { willRelegate: true } } });
    expect(getPlayerLeagueView(server, "adult")?.players[0]).toMatchObject({ playerName: "Ada", willPromote: true });
    expect(getPlayerLeagueView(server, "stranger")).toBeNull();
  });

  it("limits the experience by the time that has passed", () => {
    for (let call = 0; call < 20; call++) submitXpToLeague(server, "p1", 1000);
    expect(getPlayerLeagueView(server, "p1")?.myXp).toBe(1000);
    // The best possible player: ten rounds in a row.
    const best = computeXpGain({ correctes: 100, total: 100, score: 3000, meilleurCombo: 100 });
    for (let round = 0; round < 10; round++) {
      now += 120_000;
      submitXpToLeague(server, "p1", best);
    }
    expect(getPlayerLeagueView(server, "p1")?.myXp).toBe(1000 + 10 * best);
  });

  it.each([
    [5000, 1000],
    [0.4, 0],
    [-5, undefined],
    [Number.NaN, undefined],
  ])("takes a gain of %d as %s", (gain, xp) => {
    // A gain of 0.4 is rounded to 0 but still brings the player into a league; negative gains and
    // NaN are dropped before that.
    submitXpToLeague(server, "p1", gain);
    expect(getPlayerLeagueView(server, "p1")?.myXp).toBe(xp);
  });
});
