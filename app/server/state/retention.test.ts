/*
 * Checks what `cleanupExpiredRooms` deletes and what it leaves, by calling it on a server context
 * whose clock moves only when a test moves it. Each test opens its own context and fills the
 * tables with records just before and just after a limit. It then runs a cleanup and compares the
 * keys that are left. The records hold only the fields that the cleanup reads, hence the many
 * casts.
 */
import { expect, test, vi } from "vitest";
import type { AcademyService } from "../server-context.ts";
import { openContext } from "../testing.ts";
import type { AccountEntry } from "./account-records.ts";
import { cleanupExpiredRooms } from "./retention.ts";
import type { BrLobby, SharedRoom } from "./room-records.ts";

const HOUR = 3_600_000;
const YEARS = 3 * 365 * 24 * HOUR;

// A purge logs how many profiles it deleted, which would clutter the test output.
vi.spyOn(console, "log").mockReturnValue();

function open() {
  const { server, clock } = openContext();
  server.clock.day = Math.floor(clock.time / (24 * HOUR));
  const ago = (ms: number) => new Date(clock.time - ms).toISOString();
  // By default the player has been away one hour longer than three years, so a pass deletes the
  // entry.
  const add = (id: string, entry: Partial<AccountEntry> = { lastPlayedAt: ago(YEARS + HOUR) }) =>
    server.rankings.set(id, entry as AccountEntry);
  // Moves the clock only after the cleanup, so that the next call finds a new pass due.
  const pass = async () => {
    await cleanupExpiredRooms(server);
    clock.time += 300_000;
    return [...server.rankings.keys()];
  };
  return { server, clock, ago, add, pass };
}

test("deletes players who have been away for three years, and no others", async () => {
  const { server, ago, add, pass } = open();
  const old = ago(YEARS + HOUR);
  const device = { deviceId: "", tokenHash: "", label: "", createdAt: null, lastSeenAt: ago(24 * HOUR) };
  add("away");
  add("just here", { lastPlayedAt: ago(YEARS - HOUR) });
  // The latest known date counts, so a device seen yesterday outweighs the old game.
  add("synchronised", { lastPlayedAt: old, _devices: [device] });
  // This row and the next two give no usable date. Their latest activity is 0, which means
  // unknown, not long ago, so they stay.
  add("without dates", {});
  add("unreadable", { lastPlayedAt: "yesterday" });
  server.rankings.set("malformed", null as unknown as AccountEntry);
  server.soloRankings.set("away", { lastPlayedAt: old } as never);
  // Has no account and is found through this table alone.
  server.ascensionRankings.set("only here", { lastPlayedAt: old } as never);
  server.leagueData.leagues.set("l", { players: new Map([["away", {}]]) } as never);
  const pupils = (addedAt: string, ...ids: string[]) => ids.map((playerId) => ({ playerId, addedAt }));
  const classOf = (teacherId: string, students: object[]) => ({ teacherId, createdAt: old, students }) as never;
  // "nameless" has no account any more, but is still in the class.
  server.teacherClasses.set("kept", classOf("just here", pupils(old, "away", "nameless", "synchronised")));
  // The teacher is purged, so the class goes too, although its pupil stays.
  server.teacherClasses.set("of nobody", classOf("away", pupils(old, "synchronised")));
  // Both homeworks belong to a teacher who stays, so the second can only disappear along with its
  // class.
  const homework = (classId: string) =>
    ({ teacherId: "just here", classId, deadline: old, submissions: new Map([["away", {}]]) }) as never;
  for (const classId of ["kept", "of nobody"]) server.homeworks.set(classId, homework(classId));
  for (const days of [31, 29])
    server.homeworkRequests.set(`${days} days`, { createdAt: Date.parse(ago(days * 24 * HOUR)) } as never);
  expect(await pass()).toEqual(["just here", "synchronised", "without dates", "unreadable", "malformed"]);
  expect([server.soloRankings.size, server.ascensionRankings.size]).toEqual([0, 0]);
  expect(server.leagueData.leagues.get("l")!.players.size).toBe(0);
  expect([...server.teacherClasses.keys(), ...server.homeworks.keys()]).toEqual(["kept", "kept"]);
  expect(server.teacherClasses.get("kept")!.students.map(({ playerId }) => playerId)).toEqual(["synchronised"]);
  expect(server.homeworks.get("kept")!.submissions.size).toBe(0);
  expect([...server.homeworkRequests.keys()]).toEqual(["29 days"]);
  expect(server.stateChanged).toBe(true);
});

test("continues with the next fifty players five minutes later", async () => {
  const { server, add, pass } = open();
  for (let i = 0; i < 120; i++) add(`player ${i}`);
  const left = [];
  for (let i = 0; i < 3; i++) {
    left.push((await pass()).length);
    // One millisecond before the next pass is due, a call must delete nobody. If it did, the
    // counts would be 70, 0, 0.
    server.nextRankingCleanup += 1;
    await cleanupExpiredRooms(server);
    server.nextRankingCleanup -= 1;
  }
  expect(left).toEqual([70, 20, 0]);
});

test("waits for the academy, and keeps players who have returned or whose school data cannot be removed", async () => {
  const { server, add, pass, clock } = open();
  for (const id of ["gone", "back", "registered anew", "stuck"]) add(id);
  const removePlayer = vi.fn(async (id: string) => {
    await Promise.resolve();
    // Changes the same entry object, so only the second check of the dates can save this player.
    if (id === "back") server.rankings.get(id)!.lastPlayedAt = new Date(clock.time).toISOString();
    // The new entry has the same old date. It is kept because it is a different object from the
    // one found before the wait.
    if (id === "registered anew") add(id);
    if (id === "stuck") throw new Error("disk");
  });
  server.academy = { hasPlayer: () => true, removePlayer } as Partial<AcademyService> as AcademyService;
  // The second call joins the running pass, hence four removals and not eight.
  const both = await Promise.all([
    cleanupExpiredRooms(server),
    cleanupExpiredRooms(server)?.then(() => server.rankings.size),
  ]);
  expect(both[1]).toBe(3);
  expect(removePlayer).toHaveBeenCalledTimes(4);
  // The clock has not moved since, so no new pass starts and this only lists who is left.
  expect(await pass()).toEqual(["back", "registered anew", "stuck"]);
});

test("deletes expired rooms and lobbies", async () => {
  const { server, ago } = open();
  const participant = (status: string, silence: number) => [status, { status, updatedAt: ago(silence) }];
  const room = (createdAt: string, participants: unknown[] = []) =>
    ({ createdAt, participants: new Map(participants as []) }) as unknown as SharedRoom;
  server.sharedRooms.set("old", room(ago(8 * HOUR + 1000)));
  // An unreadable date deletes a room, but keeps a lobby, as "undated" shows in both tables.
  server.sharedRooms.set("undated", room("soon"));
  // No round is running, so the shorter limit for silence applies: 31 seconds make a participant
  // idle, 29 do not.
  const class5 = room(ago(7 * HOUR), [
    participant("playing", 31_000),
    participant("connected", 29_000),
    participant("finished", HOUR),
    participant("left", HOUR),
  ]);
  server.sharedRooms.set("class", class5);
  for (const code of ["old", "class"]) server.duelProgress.set(code, new Map());
  const lobby = (status: string, createdAt: string) => ({ status, createdAt }) as BrLobby;
  server.brLobbies.set("waited", lobby("waiting", ago(600_001)));
  server.brLobbies.set("waits", lobby("waiting", ago(599_999)));
  // The ten minutes apply only to waiting lobbies; a started one may live as long as a room.
  server.brLobbies.set("plays", lobby("playing", ago(7 * HOUR)));
  server.brLobbies.set("undated", lobby("waiting", "soon"));

  await cleanupExpiredRooms(server);
  expect([...server.sharedRooms.keys(), ...server.duelProgress.keys()]).toEqual(["class", "class"]);
  expect(Array.from(class5.participants.values(), ({ status }) => status)).toEqual([
    "idle",
    "connected",
    "finished",
    "left",
  ]);
  expect([...server.brLobbies.keys()]).toEqual(["waits", "plays", "undated"]);
});
