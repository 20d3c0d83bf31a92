/*
 * Tests saving and loading the server state with real files. `open` loads a data folder and
 * attaches a writer to the result, so opening the same folder again stands for a restart, and the
 * first server stays in memory for comparison. Tests change rows and fields directly, call `save`,
 * and then check the JSON text or a reopened server. With 1 as `journalFrom`, saves after the
 * first go to a journal beside rankings.json. The last tests kill a separate process during its
 * writes and load what it left behind.
 */
import { spawn } from "node:child_process";
import { mkdirSync, readdirSync, readFileSync, renameSync, rmdirSync, symlinkSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { beforeEach, expect, test, vi } from "vitest";
import type { ServerContext } from "../server-context.ts";
import { createServerTables } from "../server-state.ts";
import { emptyFolder } from "../testing.ts";
import type { AccountEntry } from "./account-records.ts";
import { sweepAtStart } from "./start-sweep.ts";
import { loadRankingsFromDisk } from "./state-file.ts";
import { createStateWriter } from "./state-writer.ts";

/**
 * Noon UTC on Wednesday 4 March 2026, since months count from 0. The current week therefore starts
 * on Monday 2 March and is ISO week 10, and the dates in the rows below are chosen to match.
 */
const NOW = Date.UTC(2026, 2, 4, 12);

beforeEach(() => {
  vi.spyOn(console, "log").mockReturnValue();
});

/**
 * The argument `loadRankingsFromDisk(server)` is evaluated before `createStateWriter` runs. The
 * tables are therefore filled and the stored size and digest known when the writer starts, and a
 * refused file throws before there is a writer that could overwrite it. The clock stands still at
 * `now`.
 */
const open = (dataDir = emptyFolder(), now = NOW, journalFrom?: number) => {
  const server = { ...createServerTables(), dataDir, now: () => now } as ServerContext;
  const writer = createStateWriter(server, loadRankingsFromDisk(server), journalFrom);
  return { server, ...writer, save: writer.saveRankings, file: join(dataDir, "rankings.json") };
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

test("restores everything that must survive a restart", async () => {
  const { server, save, file } = open();
  // `constructor` is also a property that plain objects inherit, so a careless lookup would take
  // it for a stored key. The name needs JSON escapes and contains characters of two and three
  // bytes in UTF-8.
  server.rankings.set("constructor", account('Léa "€"\n'));
  server.rankings.set("b", account("Tom"));
  server.deletedAccountIds.add("v2:x");
  server.weeklyScores.set("a", { ...period, weekStart: "2026-03-02" });
  // The `b` rows belong to the previous week and the previous day. `sweepAtStart` must drop them
  // and keep both `a` rows.
  server.weeklyScores.set("b", { ...period, weekStart: "2026-02-23" });
  server.dailyScores.set("a", { ...period, dayStart: "2026-03-04" });
  server.dailyScores.set("b", { ...period, dayStart: "2026-03-03" });
  const pupil = { playerName: "Léa", classe: "cm1", bestScore: 9, attempts: 1, lastDate: "" };
  server.schoolWarData.week = "2026-W10";
  server.schoolWarData.scores.set("École constructor", {
    category: "primaire",
    weeklyTotal: 9,
    players: new Map([["a", { ...pupil, dailyAttempts: 1, dailyDate: "2026-03-04" }]]),
  });
  const member = { playerId: "a", playerName: "Léa", xp: 5, lastActiveAt: "" };
  const league = { id: "l", tier: "gold", category: "junior", weekKey: "2026-W10", players: new Map([["a", member]]) };
  server.leagueData.weekKey = "2026-W10";
  server.leagueData.leagues.set("l", league);
  // The token is present in memory but must not reach the file, which is checked as raw text after
  // the save.
  const student = { playerId: "a", playerName: "Léa", addedAt: "", accountToken: "secret" };
  const classe = { id: "c", teacherId: "t", className: "CM1", niveau: "cm1", students: [student], createdAt: "" };
  server.teacherClasses.set("c", classe);
  const request = {
    studentId: "a",
    studentName: "",
    recipientType: "school" as const,
    recipientId: "",
    classId: "",
    dismissedAt: null,
  };
  // The only class has the id `c`, which this request does not name, so the sweep must remove it.
  server.homeworkRequests.set("stray", { ...request, id: "stray", createdAt: NOW });

  expect(await save()).toBe(true);
  expect(readFileSync(file, "utf8")).not.toContain("secret");

  const { server: again } = open(server.dataDir);
  sweepAtStart(again);
  expect(again.homeworkRequests.size).toBe(0);
  // Spreading the tables into lists compares the order of the rows as well as their contents.
  expect([...again.rankings]).toEqual([...server.rankings]);
  expect([...again.weeklyScores.keys(), ...again.dailyScores.keys()]).toEqual(["a", "a"]);
  expect(again.schoolWarData).toEqual(server.schoolWarData);
  expect(again.leagueData).toEqual(server.leagueData);
  expect(again.deletedAccountIds).toEqual(server.deletedAccountIds);
});

test("writes every account in its current state", async () => {
  const { server, save, file } = open();
  for (let i = 0; i < 5000; i++) server.rankings.set(`p${i}`, account("x".repeat(2000)));
  await save();
  const stored = () => JSON.parse(readFileSync(file, "utf8")).rankings;

  const first = server.rankings.get("p1")!;
  // No await stands between this call and the changes below, so they happen before the test sees
  // the write finish.
  const writing = save();
  // Change, delete and add accounts while the file is being written.
  first.playerName = "changed";
  server.rankings.delete("p2");
  server.rankings.set("new", account("new"));
  await writing;
  // The first write may have caught only some of the changes, so a second one has to pick up the
  // rest.
  await save();
  expect(stored().p1.playerName).toBe("changed");
  expect(stored().p2).toBeUndefined();
  // 5000 accounts, less `p2`, plus `new`.
  expect(Object.keys(stored())).toHaveLength(5000);

  // The row was handed out before the write and changed after it.
  first.playerName = "later";
  await save();
  expect(stored().p1.playerName).toBe("later");
});

test("writes changes made with `atOnce`, even during a write", async () => {
  const { server, save, file } = open();
  for (let i = 0; i < 2000; i++) server.rankings.set(`p${i}`, account("x".repeat(2000)));
  await save();
  // Forgets which rows were handed out, so that the renames below have to be noticed through
  // `atOnce` itself.
  server.rankings.handedOut.clear();
  const rename = (id: string, name: string) =>
    server.rankings.atOnce(() => {
      server.rankings.get(id)!.playerName = name;
    });
  rename("p1", "first");
  const writing = save();
  // `p1` changes a second time after its first change went into the write. When that write
  // finishes, it must not count the newer name as stored.
  rename("p1", "second");
  rename("p2", "second");
  await writing;
  await save();
  const { p1, p2 } = JSON.parse(readFileSync(file, "utf8")).rankings;
  expect([p1.playerName, p2.playerName]).toEqual(["second", "second"]);
  // Nothing may stay pending: rows changed with `atOnce` are neither left as changed nor kept as
  // handed out.
  expect(server.rankings.changed.size + server.rankings.handedOut.size).toBe(0);
});

test("eventually writes changes made while iterating over a table", async () => {
  const { server, save, file } = open();
  for (const id of ["a", "b", "c"]) server.rankings.set(id, account("before"));
  for (let i = 0; i < 4; i++) await save();
  server.rankings.handedOut.clear();
  // The cast lifts the read-only type of the rows. No `set` or `get` announces these changes, and
  // four saves are allowed for finding them, so the test does not demand that the first one does.
  for (const entry of server.rankings.values() as Iterable<AccountEntry>) entry.playerName = "after";
  for (let i = 0; i < 4; i++) await save();
  expect(readFileSync(file, "utf8")).not.toContain("before");
});

// `loadRankingsFromDisk` puts the cause at the end of its own message, so each reason may match
// any part of the whole. "conservées" comes from the part that it adds to every failure.
test.each([
  ["no JSON", '{"rankings":{', "JSON illisible"],
  ["a list", "[]", "doit contenir un objet"],
  ["text after its end", '{"rankings":{}}}', "JSON illisible"],
  ["a broken account", '{"rankings":{"a":{"elo":1,}}}', "JSON illisible"],
  ["two accounts run together", '{"rankings":{"a":{} "b":{}}}', "JSON illisible"],
  ["a section with the wrong structure", '{"rankings":[]}', "section rankings invalide"],
  ["a list with invalid rows", '{"teacherClasses":[3]}', "conservées"],
])("refuses a state file with %s, and leaves it alone", (_, text, reason) => {
  const dataDir = emptyFolder();
  writeFileSync(join(dataDir, "rankings.json"), text);
  expect(() => open(dataDir)).toThrow(reason);
  expect(readFileSync(join(dataDir, "rankings.json"), "utf8")).toBe(text);
  // Simulates a service that is restarted again and again.
  expect(() => open(dataDir, NOW + 1)).toThrow(reason);
  // The second attempt runs one millisecond later and would give its copy another name. `keepCopy`
  // finds a copy of the same size and makes none, so only the one from `NOW` exists.
  expect(readdirSync(dataDir).sort()).toEqual(["rankings.json", `rankings.json.corrupted.${NOW}`]);
});

test("reads a state file that was edited by hand", () => {
  const dataDir = emptyFolder();
  // Quotes, a backslash and brackets inside strings must not be taken for the end of a row.
  // `savedAt` comes first here, although the writer puts it last, so the order of members must not
  // matter.
  const state = { savedAt: "", rankings: { 'a "b\\': { ...account("}],{"), list: [[], {}, "]"] }, c: account("") } };
  writeFileSync(join(dataDir, "rankings.json"), `\n${JSON.stringify(state, null, "\t")}\r\n`);
  expect(Object.fromEntries(open(dataDir).server.rankings)).toEqual(state.rankings);
});

test.skipIf(process.platform !== "linux")("keeps the last file on a full disk, and says what to do", async () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const { server, save, file } = open();
  await save();
  const before = readFileSync(file, "utf8");
  // The writer fills the `.tmp` file before it replaces rankings.json. Writes to /dev/full fail as
  // on a full disk, so the link makes the save fail before the replacement.
  symlinkSync("/dev/full", `${file}.tmp`);
  server.rankings.set("a", account("after"));
  expect(await save()).toBe(false);
  expect(warn.mock.lastCall?.join(" ")).toContain("libérez de la place");
  expect(readFileSync(file, "utf8")).toBe(before);
});

test("keeps the last file when writing fails, and continues when writing is possible again", async () => {
  vi.spyOn(console, "warn").mockReturnValue();
  const { server, save, file } = open();
  server.rankings.set("a", account("before"));
  await save();
  // A folder with the name of the temporary file makes opening that file for writing fail.
  mkdirSync(`${file}.tmp`);
  server.rankings.get("a")!.playerName = "after";
  expect(await save()).toBe(false);
  expect(readFileSync(file, "utf8")).toContain("before");
  rmdirSync(`${file}.tmp`);
  // Nothing has changed since the failed save, so this passes only if the failure left the change
  // pending.
  expect(await save()).toBe(true);
  expect(readFileSync(file, "utf8")).toContain("after");
});

const journals = (dataDir: string) => readdirSync(dataDir).filter((name) => name.endsWith(".journal"));

/** Opens a state with a journal that contains a changed, a deleted and a new row, and a changed field. */
async function openWithJournal() {
  // The first save has no file to continue and writes rankings.json as a whole. The two later
  // saves must leave that file untouched, which the check before the return confirms.
  const opened = open(emptyFolder(), NOW, 1);
  const { server, save, file } = opened;
  for (const id of ["a", "b"]) server.rankings.set(id, account("before"));
  server.leagueData.leagues.set("l", { id: "l", tier: "gold", category: "", weekKey: "", players: new Map() });
  await save();
  const before = readFileSync(file, "utf8");
  server.rankings.get("a")!.playerName = "after";
  server.rankings.delete("b");
  server.leagueData.leagues.delete("l");
  server.deletedAccountIds.add("v2:b");
  await save();
  server.rankings.set("c", account("new"));
  server.leagueData.weekKey = "2026-W10";
  await save();
  expect(readFileSync(file, "utf8")).toBe(before);
  return { ...opened, before };
}
/**
 * Reduces a state to what the journal tests change. Each name is the id joined to the player name,
 * so `a` with "after" becomes "aafter".
 */
const stateOf = ({ rankings, leagueData, deletedAccountIds }: ServerContext) => ({
  names: Array.from(rankings, ([id, { playerName }]) => id + playerName),
  league: [leagueData.weekKey, leagueData.leagues.size],
  deleted: [...deletedAccountIds],
});
const AFTER = { names: ["aafter", "cnew"], league: ["2026-W10", 0], deleted: ["v2:b"] };
const BEFORE = { names: ["abefore", "bbefore"], league: ["", 1], deleted: [] };

test("writes only the changes of a large state, and merges them into the file later", async () => {
  const { server, writeRankingsSnapshot } = await openWithJournal();
  const { dataDir } = server;
  const again = open(dataDir, NOW, 1);
  expect(stateOf(again.server)).toEqual(AFTER);

  // Continues the journal of the first server, even while the whole file is being written.
  const writing = again.writeRankingsSnapshot();
  again.server.rankings.get("a")!.playerName = "last";
  await again.save();
  await writing;
  // The change was saved while the whole file was being replaced. It must be found after a
  // restart, whichever of the two files holds it.
  expect(stateOf(open(dataDir).server).names).toEqual(["alast", "cnew"]);
  await again.writeRankingsSnapshot();
  expect(journals(dataDir)).toEqual([]);
  expect(stateOf(open(dataDir).server).names).toEqual(["alast", "cnew"]);
  // The first writer's journal has been removed by the other server, yet it must still manage to
  // write the whole file.
  expect(await writeRankingsSnapshot()).toBe(true);
});

test("ignores the journal when another state file was restored", async () => {
  const { server, before, file, writeRankingsSnapshot } = await openWithJournal();
  const { dataDir } = server;
  const [journal] = journals(dataDir);
  const lines = readFileSync(join(dataDir, journal!));
  await writeRankingsSnapshot();
  // Puts the old journal back beside the newer file. The path of a journal depends on the digest
  // of its state file, so this one no longer belongs to it, and the expected state comes from the
  // file alone.
  writeFileSync(join(dataDir, journal!), lines);
  expect(stateOf(open(dataDir).server)).toEqual(AFTER);
  // "ruby" is as long as "gold", so the size of the file stays the same and only the digest tells
  // the two apart.
  writeFileSync(file, before.replace("gold", "ruby"));
  const restored = open(dataDir);
  expect(stateOf(restored.server)).toEqual(BEFORE);
  await restored.save();
  expect(journals(dataDir)).toEqual([]);
});

test("accepts an incomplete last line in the journal, but no other damage", async () => {
  const { server } = await openWithJournal();
  const { dataDir } = server;
  const journal = join(dataDir, journals(dataDir)[0]!);
  const lines = readFileSync(journal, "utf8");
  // Adds the start of a line and some zero bytes, as an interrupted append can leave them. The
  // complete lines before them must still count.
  writeFileSync(journal, `${lines}${lines.slice(0, 90)}\n\0\0\0`);
  const again = open(dataDir, NOW, 1);
  expect(stateOf(again.server)).toEqual(AFTER);
  // Saving after such a tail must continue from the valid part; otherwise the new line would
  // follow the damage and be lost at the next start.
  again.server.rankings.get("a")!.playerName = "later";
  await again.save();
  expect(stateOf(open(dataDir).server).names[0]).toBe("alater");

  // Changes only the first match and keeps the length. The damaged line is followed by an intact
  // one, so it cannot pass for an interrupted append.
  writeFileSync(journal, lines.replace("after", "other"));
  expect(() => open(dataDir)).toThrow("endommagé");
  expect(readFileSync(journal, "utf8")).toContain("other");
});

test.skipIf(process.platform !== "linux")("continues a journal after the disk was full", async () => {
  const warn = vi.spyOn(console, "warn").mockReturnValue();
  const { server, save } = await openWithJournal();
  const journal = join(server.dataDir, journals(server.dataDir)[0]!);
  renameSync(journal, `${journal}.aside`);
  symlinkSync("/dev/full", journal);
  server.rankings.get("a")!.playerName = "later";
  expect(await save()).toBe(false);
  expect(warn.mock.lastCall?.join(" ")).toContain("libérez de la place");
  // Renaming replaces the link itself, not /dev/full. The next save must store the change that
  // failed as well as the new deletion.
  renameSync(`${journal}.aside`, journal);
  server.rankings.delete("c");
  expect(await save()).toBe(true);
  expect(stateOf(open(server.dataDir).server).names).toEqual(["alater"]);
});

/**
 * Runs as a module given on the command line, so its imports are relative to the working
 * directory. Logging is switched off because standard output may carry only the numbers of
 * finished saves. Every twentieth round starts a snapshot without waiting, so that it overlaps
 * with the saves.
 */
const CHILD = `
  import { createServerTables } from "./app/server/server-state.ts";
  import { loadRankingsFromDisk } from "./app/server/state/state-file.ts";
  import { createStateWriter } from "./app/server/state/state-writer.ts";
  console.log = () => {};
  const server = { ...createServerTables(), dataDir: process.env.DATA, now: Date.now };
  const journalFrom = Number(process.env.JOURNAL_FROM);
  const { saveRankings, writeRankingsSnapshot } = createStateWriter(server, loadRankingsFromDisk(server), journalFrom);
  for (let i = 0; ; i++) {
    server.rankings.set("p" + (i % 500), { playerName: String(i), text: "x".repeat(3000) });
    if (i % 20 === 0) void writeRankingsSnapshot();
    if (await saveRankings()) process.stdout.write(i + "\\n");
  }`;

/**
 * Runs a writer in a process of its own and kills it at a random moment after a number of writes. Returns the last change that
 * it has reported as written.
 */
function writeUntilKilled(dataDir: string, writes: number, journalFrom: number): Promise<number> {
  const child = spawn(process.execPath, ["--import", "tsx", "--input-type=module", "-e", CHILD], {
    env: { ...process.env, DATA: dataDir, JOURNAL_FROM: String(journalFrom) },
    stdio: ["ignore", "pipe", "inherit"],
  });
  let said = "";
  child.stdout.on("data", (data) => {
    said += data;
    // Text with n complete lines splits into n + 1 parts, so the timer starts once `writes` lines
    // have arrived. SIGKILL leaves the process no chance to finish or clean up.
    if (said.split("\n").length > writes) setTimeout(() => child.kill("SIGKILL"), Math.random() * 17);
  });
  // The last part is empty or an unfinished number, so the one before it is the last complete
  // report: "0\n1\n2" gives 1. `close` comes after the output has ended, so no report is missed.
  return new Promise((resolve) => child.on("close", () => resolve(Number(said.split("\n").at(-2)))));
}

test.each([
  ["to the whole file", Number.POSITIVE_INFINITY],
  ["to a journal", 1],
])("a killed process loses no change that it has reported as written %s", async (_, journalFrom) => {
  // Twenty processes run side by side and are killed after 1, 3, 5 and so on up to 39 reports.
  const kills = Array.from({ length: 20 }, async (_, i) => {
    const dataDir = emptyFolder();
    const written = await writeUntilKilled(dataDir, 1 + 2 * i, journalFrom);
    const { server } = open(dataDir);
    // The stored number may be higher than the reported one, because the process can die between a
    // write and its report. Report 510 is looked up in `p10`, where 510 or a later round such as
    // 1010 is correct.
    expect(Number(server.rankings.get(`p${written % 500}`)?.playerName)).toBeGreaterThanOrEqual(written);
  });
  await Promise.all(kills);
});
