/*
 * Tests a round trip of the server's tables through `rankings.json`. `open` plays the start of a
 * server: it loads what the folder holds and returns the tables with a `save` function, so a
 * second call with the same folder imitates a restart. The other tests save while accounts change,
 * or start on damaged files. The clock stands still at `NOW`, which decides what counts as
 * current.
 */
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeEach, expect, test, vi } from "vitest";
import type { AccountEntry } from "./account-records.ts";
import type { ServerContext } from "./server-context.ts";
import { createServerTables } from "./server-state.ts";
import { createStateWriter, loadRankingsFromDisk } from "./state-file.ts";
import { emptyFolder } from "./testing.ts";

const NOW = Date.UTC(2026, 2, 4, 12);
const DAY_MS = 86_400_000;

beforeEach(() => {
  vi.spyOn(console, "log").mockReturnValue();
});

const open = (dataDir = emptyFolder()) => {
  const server = { ...createServerTables(), dataDir, now: () => NOW } as ServerContext;
  loadRankingsFromDisk(server);
  return { server, save: createStateWriter(server), file: join(dataDir, "rankings.json") };
};
const account = (playerName: string): AccountEntry => ({
  playerName,
  elo: 1000,
  wins: 0,
  losses: 0,
  lastPlayedAt: new Date(NOW).toISOString(),
  nationality: "fr",
});
const period = { playerName: "Léa", elo: 1000, wins: 1, losses: 0 };

test("gives back after a restart what must survive it", async () => {
  const { server, save, file } = open();
  // An id that plain objects inherit as a property, and a name that needs escaping and has more
  // bytes than characters.
  server.rankings.set("constructor", account('Léa "€"\n'));
  server.rankings.set("b", account("Tom"));
  server.deletedAccountIds.add("v2:x");
  // `NOW` is a Wednesday. Its week began on Monday, 2 March, so the rows of "a" are current, while
  // those of "b" belong to the week and the day before and must be gone after the restart.
  server.weeklyScores.set("a", { ...period, weekStart: "2026-03-02" });
  server.weeklyScores.set("b", { ...period, weekStart: "2026-02-23" });
  server.dailyScores.set("a", { ...period, dayStart: "2026-03-04" });
  server.dailyScores.set("b", { ...period, dayStart: "2026-03-03" });
  const pupil = { playerName: "Léa", classe: "cm1", bestScore: 9, attempts: 1, lastDate: "" };
  server.schoolWarData = {
    week: "2026-W10",
    scores: new Map([
      [
        "École constructor",
        {
          category: "primaire",
          weeklyTotal: 9,
          players: new Map([["a", { ...pupil, dailyAttempts: 1, dailyDate: "2026-03-04" }]]),
        },
      ],
    ]),
    history: [],
  };
  const member = { playerId: "a", playerName: "Léa", xp: 5, lastActiveAt: "" };
  const league = { id: "l", tier: "gold", category: "junior", weekKey: "2026-W10", players: new Map([["a", member]]) };
  server.leagueData = { weekKey: "2026-W10", leagues: new Map([["l", league]]) };
  const student = { playerId: "a", playerName: "Léa", addedAt: "", accountToken: "secret" };
  const classe = { id: "c", teacherId: "t", className: "CM1", niveau: "cm1", students: [student], createdAt: "" };
  server.teacherClasses.set("c", classe);
  const request = {
    studentId: "a",
    studentName: "",
    recipientType: "",
    recipientId: "",
    classId: "",
    dismissedAt: null,
  };
  // One request on either side of an age limit of about a month: 31 days is dropped from the file,
  // 29 days is kept.
  server.homeworkRequests.set("old", { ...request, id: "old", createdAt: NOW - 31 * DAY_MS });
  server.homeworkRequests.set("new", { ...request, id: "new", createdAt: NOW - 29 * DAY_MS });

  expect(await save()).toBe(true);
  expect(readFileSync(file, "utf8")).not.toContain("secret");
  expect(JSON.parse(readFileSync(file, "utf8")).homeworkRequests.map(({ id }: { id: string }) => id)).toEqual(["new"]);

  const { server: again } = open(server.dataDir);
  // Compared as arrays, so the order of the accounts counts too.
  expect([...again.rankings]).toEqual([...server.rankings]);
  expect([...again.weeklyScores.keys(), ...again.dailyScores.keys()]).toEqual(["a", "a"]);
  expect(again.schoolWarData).toEqual(server.schoolWarData);
  expect(again.leagueData).toEqual(server.leagueData);
  expect(again.deletedAccountIds).toEqual(server.deletedAccountIds);
});

test("writes every account as it is at that moment", async () => {
  const { server, save, file } = open();
  for (let i = 0; i < 5000; i++) server.rankings.set(`p${i}`, account("x".repeat(2000)));
  await save();
  const stored = () => JSON.parse(readFileSync(file, "utf8")).rankings;

  // The test keeps this object and changes its fields directly. No `set` announces those changes,
  // so the writer has to find them by itself.
  const first = server.rankings.get("p1")!;
  const writing = save();
  // While the file is being written: a change, a deletion, an arrival.
  first.playerName = "changed";
  server.rankings.delete("p2");
  server.rankings.set("new", account("new"));
  await writing;
  // The write above may have read the accounts before or after the three changes. This one starts
  // after them, so it must contain them all.
  await save();
  expect(stored().p1.playerName).toBe("changed");
  expect(stored().p2).toBeUndefined();
  // 5000, less the deleted "p2", plus "new".
  expect(Object.keys(stored())).toHaveLength(5000);

  // Taken before a write and changed after it.
  first.playerName = "later";
  await save();
  expect(stored().p1.playerName).toBe("later");
});

// The damage moves inwards: the text, the outermost value, a section, a single row. Each reason is
// a part of the expected message.
test.each([
  ["no JSON", '{"rankings":{', "JSON illisible"],
  ["a list", "[]", "doit contenir un objet"],
  ["a section of another form", '{"rankings":[]}', "section rankings invalide"],
  ["a list that holds anything", '{"teacherClasses":[3]}', "conservées"],
])("refuses a state file with %s, and leaves it alone", (_, text, reason) => {
  const dataDir = emptyFolder();
  writeFileSync(join(dataDir, "rankings.json"), text);
  expect(() => open(dataDir)).toThrow(reason);
  expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).toBe(text);
  expect(readdirSync(dataDir)).toContain(`rankings.json.corrupted.${NOW}`);
});
