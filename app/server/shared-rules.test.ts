/*
 * Checks the results of shared rules: cleaning of client values, names, addresses, ratings,
 * calendar weeks and versions. The functions are called directly with literal values and without a
 * server. Since the dates are fixed too, the results do not depend on the day of the run.
 */
import { expect, test } from "vitest";
import { isPseudoAvailableForPlayer } from "./accounts/player-names.ts";
import { prioritizeLocalIps } from "./operator/online-counts.ts";
import { getCurrentLeagueWeekKey, getWeekStart } from "./period-keys.ts";
import { computeEloChange, getEloRank } from "./rankings/elo.ts";
import { sanitizeNumber, sanitizeText } from "./request/sanitize.ts";
import { compareSimpleVersions, sanitizeTeacherChallenge, sanitizeTeams } from "./rooms/room-rules.ts";
import { getWeekKey } from "./week-keys.ts";

// The number 0 is treated as missing although 12 becomes text, and an object is refused even if it
// has a `toString`.
test.each([
  ["  a\0b\nc ", "a b c"],
  [0, "?"],
  ["\t\n ", "?"],
  [12, "12"],
  [{ toString: () => "x" }, "?"],
])("cleans the text %j", (value, text) => {
  expect(sanitizeText(value, "?")).toBe(text);
});

test("sanitises values of clients, and replaces invalid ones by the default", () => {
  // An empty text and null count as 0, not as invalid. "0x10" and [7] get the default, although
  // `Number` would convert them to 16 and 7.
  expect([" 1.5e1 ", "", null, true, "0x10", "x", Number.NaN, [7]].map((value) => sanitizeNumber(value, 9))).toEqual([
    15, 0, 0, 1, 9, 9, 9, 9,
  ]);
  expect(sanitizeTeams("A, B,,A")).toEqual(["A", "B"]);
  expect(sanitizeTeams([])).toEqual(["Équipe 1", "Équipe 2"]);
  expect(
    [{ targetScore: 2 }, { targetScore: "x" }, null].map((sent) => sanitizeTeacherChallenge(sent).targetScore),
  ).toEqual([5, 40, 40]);
});

// "Tom" is free for "me", who already has that name, even though "another" is called "tom". " LÉA
// " is taken, because spaces and case do not distinguish it from "Léa".
test.each([
  ["Joueur123456", true],
  ["ÉLÈVE", true],
  [" LÉA ", false],
  ["Tom", true],
  ["Zoé", true],
])("says whether the name %j is free", (name, free) => {
  const players = new Map([
    ["other", { playerName: "Léa" }],
    ["another", { playerName: "tom" }],
    ["me", { playerName: "Tom" }],
  ]);
  expect(isPseudoAvailableForPlayer(name, "me", players)).toBe(free);
});

test("shows pupils the address that they can reach", () => {
  expect(prioritizeLocalIps(["172.17.0.1", "10.0.0.5", "192.168.1.20", "172.20.3.4"])).toEqual([
    "192.168.1.20",
    "10.0.0.5",
    "172.20.3.4",
  ]);
  expect(prioritizeLocalIps(["172.17.0.1"])).toEqual(["172.17.0.1"]);
});

test("calculates ratings after duels", () => {
  // The values fit the Elo formula with a factor of 32: at 1200 against 1000 the expected score is
  // about 0.76, so a win brings 32 × 0.24 ≈ 8 and a loss costs 32 × 0.76 ≈ 24.
  expect([computeEloChange(1200, 1000, 1), computeEloChange(1200, 1000, 0), computeEloChange(1500, 1000, 1)]).toEqual([
    8, -24, 2,
  ]);
  expect([1799, 1800, -5, Number.NaN].map((elo) => getEloRank(elo).label)).toEqual([
    "Diamant",
    "Légende",
    "Bronze",
    "Bronze",
  ]);
});

test("each period starts on the right day", () => {
  const utc = (date: string) => Date.parse(`${date}T12:00:00Z`);
  // Weeks start on Monday: 1 March 2026 is a Sunday and belongs to 23 February, while Monday 2
  // March starts its own week.
  expect(["2026-03-01", "2026-01-01", "2026-03-02"].map((date) => getWeekStart(utc(date)))).toEqual([
    "2026-02-23",
    "2025-12-29",
    "2026-03-02",
  ]);
  // A week belongs to the year of its Thursday. That of 29 December 2025 is 1 January 2026, hence
  // 2026-W01; that of 3 January 2027 is 31 December 2026, hence 2026-W53.
  expect(
    ["2026-01-01", "2025-12-29", "2027-01-03", "2027-01-04"].map((date) => getCurrentLeagueWeekKey(utc(date))),
  ).toEqual(["2026-W01", "2026-W01", "2026-W53", "2027-W01"]);
  // Without the "Z" the date is read in local time, so these cases hold in the time zone of any
  // machine.
  const local = (date: string) => new Date(`${date}T12:00:00`).getTime();
  expect(
    ["2026-03-08", "2026-03-09", "2026-12-28", "2027-01-03", "2027-01-04"].map((date) => getWeekKey(local(date))),
  ).toEqual(["2026-W10", "2026-W11", "2026-W53", "2026-W53", "2027-W01"]);
});

test.each([
  ["0.4.5", "0.4.4", 1],
  ["0.4", "0.4.0", 0],
  ["", "0.0.1", -1],
  ["5-beta", "5", 0],
  ["0.4.10", "0.4.9", 1],
])("compares version %j with %j", (a, b, sign) => {
  expect(Math.sign(compareSimpleVersions(a, b))).toBe(sign);
});
