/*
 * Checks the summaries of the schools by calling them directly on a context whose clock the test
 * can move. It then checks the release notice over HTTP, with two servers started one after the
 * other on the same data folder. The names and tokens are chosen for edge cases, such as names
 * that every plain object already has.
 */
import { expect, test, vi } from "vitest";
import { openContext, startServer } from "../testing.ts";
import { schoolsSummary, schoolWarSummary } from "./admin-summaries.ts";

const DAY = 86_400_000;

test("summarises the schools, after starting a new week", () => {
  const { server, clock } = openContext();
  // Two attempts per player make the expected sums easy to follow: six players of today give 12
  // attempts.
  const player = (bestScore: number, dailyDate = "2026-03-04") => ({ bestScore, dailyAttempts: 2, dailyDate });
  const school = (scores: number[], dailyDate?: string) => ({
    category: "primaire",
    players: new Map(scores.map((score, i) => [`${i}`, player(score, dailyDate)])),
    weeklyTotal: scores.reduce((a, b) => a + b),
  });
  // Called once before the scores are added, so that the current week has already started and they
  // count for it.
  schoolWarSummary(server);
  const { scores } = server.schoolWarData;
  // "larger" has four players, but the one with 0 points is not counted. "too few" has the highest
  // total, 200, yet only two players with points, so it does not qualify. Only "larger" played on
  // the day before, which leaves 3 + 3 players for today.
  for (const [name, entry] of Object.entries({
    constructor: school([10, 20, 30]),
    larger: school([10, 20, 31, 0], "2026-03-03"),
    "too few": school([100, 100, 0]),
  }))
    scores.set(name, entry as never);
  expect(schoolWarSummary(server)).toMatchObject({
    week: "2026-W10",
    totalSchools: 3,
    qualifiedSchools: 2,
    todayPlayers: 6,
    todayAttempts: 12,
    topSchools: [
      { school: "larger", category: "primaire", weeklyTotal: 61, playerCount: 3 },
      { school: "constructor", category: "primaire", weeklyTotal: 60, playerCount: 3 },
    ],
  });
  // One week later the scores are empty and the old week is in the history, where the school that
  // did not qualify is listed too.
  clock.time += 7 * DAY;
  expect(schoolWarSummary(server)).toMatchObject({ week: "2026-W11", totalSchools: 0, topSchools: [] });
  expect(server.schoolWarData.history.map(({ week, schools }) => [week, schools.map((entry) => entry.school)])).toEqual(
    [["2026-W10", ["too few", "larger", "constructor"]]],
  );

  // The spaces around the first name must not create a second school. The entry without a school,
  // and the account without a profile added below, must not appear.
  const profiles = [
    { school: " École A " },
    { school: "__proto__", classe: "cm1" },
    { school: "École A", classe: "cm2" },
    {},
  ];
  for (const [i, _syncedProfile] of profiles.entries()) server.rankings.set(`${i}`, { _syncedProfile } as never);
  server.rankings.set("row", {} as never);
  expect(schoolsSummary(server)).toEqual([
    { name: "École A", players: 2, levels: { inconnu: 1, cm2: 1 } },
    { name: "__proto__", players: 1, levels: { cm1: 1 } },
  ]);
});

test("every page gets the notice that the operator has set", async () => {
  vi.stubEnv("ADMIN_TOKEN", "operator");
  const first = await startServer();
  const set = (notice: object) => first.post("/api/admin/release-notice", notice);
  // Besides wrong texts, the token may be an object or be missing. Both must be refused like a
  // wrong token, not cause an error.
  for (const token of ["", "operatoR", "operator2", { toString: 1 }, undefined])
    expect((await set({ token, active: true })).status).toBe(403);
  expect((await first.ask("/api/release-notice")).body.notice).toMatchObject({ active: false, updatedAt: "" });

  await set({ token: "operator", active: true, message: "gone", minVersion: "0.4.5" });
  // The second notice replaces the first completely, so the old message and version become empty.
  // The number 1 becomes `true`, and the title loses its leading space and is cut from 250 to 200
  // characters.
  await set({ token: "operator", active: 1, title: ` ${"é".repeat(250)}` });
  const notice = { active: true, title: "é".repeat(200), message: "", minVersion: "", ctaUrl: "", ctaLabel: "" };
  await first.close();
  // A new server on the same folder shows that the notice was stored on disk.
  const again = await startServer({ dataDir: first.dataDir });
  expect((await again.ask("/api/release-notice")).body.notice).toMatchObject(notice);
});
