/*
 * Checks over HTTP what the public rating lists and the page of one player reveal, how many rows
 * they return and when weekly and daily ratings expire. The tests share one prepared rankings
 * file, which is written before the server starts and loads it. The clock stands still until a
 * test moves it.
 */
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { expect, it } from "vitest";
import { emptyFolder, startServer } from "../testing.ts";

const DAY = 86_400_000;
/**
 * Months count from zero, so this is 14 April 2026 at noon UTC. The week keys below name the
 * Monday before it, the 13th.
 */
const TUESDAY = Date.UTC(2026, 3, 14, 12);

async function startWithRatings() {
  const dataDir = emptyFolder();
  const entry = (elo: number, more = {}) => ({ playerName: `P${elo}`, elo, wins: 1, losses: 0, ...more });
  // None of these fields may appear in a reply; the exact comparisons below would fail on an extra
  // one.
  const secrets = { tokenHash: "x", recoveryHash: "y", _devices: [], accountToken: "t" };
  const profile = { _syncedProfile: { activeTitle: "title_genie", avatarId: "avatar_a01", school: "Jules Ferry" } };
  // a and c tie at 1000 points, and d is a broken row. With the 120 low ratings the table has 124
  // entries, and the totals below include d.
  const rankings = {
    a: entry(1000, secrets),
    b: entry(1300, { ...secrets, ...profile, nationality: "FR" }),
    c: entry(1000),
    d: null,
    ...Object.fromEntries(Array.from({ length: 120 }, (_, i) => [`low${i}`, entry(900 - i)])),
  };
  const weekly = { b: entry(1100, { weekStart: "2026-04-13" }), a: entry(1200, { weekStart: "2026-04-13" }) };
  const daily = { b: entry(1050, { dayStart: "2026-04-14" }) };
  writeFileSync(join(dataDir, "rankings.json"), JSON.stringify({ rankings, weekly, daily }));
  let now = TUESDAY;
  const server = await startServer({ dataDir, now: () => now });
  return { ...server, wait: (ms: number) => (now += ms) };
}

it("shows the ratings and nothing else of an account", async () => {
  const { ask } = await startWithRatings();
  const { body } = await ask("/api/rankings?limit=3&playerId=b");
  const rank = { min: 1300, label: "Or", icon: "🥇", color: "#ffd700", elo: 1300 };
  const shown = { playerName: "P1300", elo: 1300, wins: 1, losses: 0, nationality: "FR" };
  const [first, ...others] = body.rankings as { playerId: string; position: number }[];
  expect(first).toEqual({
    playerId: "b",
    ...shown,
    rank,
    activeTitle: "title_genie",
    avatarId: "avatar_a01",
    position: 1,
  });
  // With the id of another player somebody could enter a lesson under that name, so all other ids are replaced.
  expect(others.map(({ playerId }) => playerId)).toEqual(["place_2", "place_3"]);

  expect((await ask("/api/rankings/b")).body).toEqual({
    ok: true,
    playerId: "b",
    ...shown,
    rank,
    position: 1,
    totalPlayers: 124,
    weekly: expect.objectContaining({ weeklyElo: 1100, position: 2, totalPlayers: 2 }),
    daily: expect.objectContaining({ dailyElo: 1050, position: 1, totalPlayers: 1 }),
  });
  // a and c have the same rating, and a stands first in the file, so c comes third after b and a.
  expect((await ask("/api/rankings/c")).body).toMatchObject({ position: 3, weekly: null });
  expect((await ask("/api/rankings/nobody")).status).toBe(404);
});

// The limit is held between 1 and 100, text after the digits is ignored, and 50 is used when there
// is no number. An unknown period is echoed but lists the ratings of all time.
it.each([
  ["", 50],
  ["?limit=0", 1],
  ["?limit=500", 100],
  ["?limit=12abc", 12],
  ["?limit=all&period=monthly", 50],
])("lists as many rows as requested: %s", async (query, count) => {
  const { ask } = await startWithRatings();
  const { body } = await ask(`/api/rankings${query}`);
  expect(body.rankings).toHaveLength(count);
  expect(body.period).toBe(query.includes("monthly") ? "monthly" : "total");
});

it("ignores the ratings of an ended period", async () => {
  const { ask, wait } = await startWithRatings();
  expect((await ask("/api/rankings?period=weekly")).body.rankings).toHaveLength(2);
  wait(7 * DAY);
  // The old rows are still stored, so they count in totalPlayers although none is listed.
  expect((await ask("/api/rankings?period=weekly")).body).toMatchObject({ rankings: [], totalPlayers: 2 });
  expect((await ask("/api/rankings/b")).body).toMatchObject({ weekly: null, daily: null });
});
