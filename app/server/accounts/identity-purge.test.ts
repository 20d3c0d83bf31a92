/*
 * Checks that a purge takes one player out of the server's data and leaves the others as they
 * were. A context is filled with rows for "lea" and for "leandre", whose id begins with hers, so
 * that matching a part of an id would show. The purge runs once, then the tables are compared as
 * text and by their remaining keys, and the streams by whether they were ended. A last test purges
 * ids that are ordinary words.
 */
import { expect, test, vi } from "vitest";
import { trackPlayerSync } from "../operator/analytics.ts";
import type { ConquestService, ServerContext } from "../server-context.ts";
import { serverHooks } from "../server-hooks.ts";
import type { EventStream } from "../state/room-records.ts";
import { openContext } from "../testing.ts";
import { getOrCreateRanking } from "./accounts.ts";
import { purgeIdentityReferences } from "./identity-purge.ts";
import { issuePairingCode } from "./pairing-grants.ts";

const people = (...ids: string[]) => ids.map((playerId) => ({ playerId }));
const byId = <Value>(value: Value, ...ids: string[]) => new Map(ids.map((id) => [id, value]));
const set = (table: { set(key: string, value: unknown): unknown }, entries: Record<string, unknown>) => {
  for (const [key, value] of Object.entries(entries)) table.set(key, value);
};
const stream = () => ({ end: vi.fn() }) as unknown as EventStream & { end: ReturnType<typeof vi.fn> };

/** Fills every table and room with "lea", who will be deleted, and "leandre", who stays. */
function fill(server: ServerContext, streams: Record<string, EventStream>) {
  // A new list for each call, because the purge takes ids out of such lists in place, and one
  // shared list would hide a place that it forgot.
  const both = () => ["lea", "leandre"];
  // The total is 5 + 7 = 12, and Tom has no score, so 7 must remain without her.
  const team = () => ({
    players: new Map([
      ["lea", { bestScore: 5 }],
      ["leandre", { bestScore: 7 }],
      ["tom", {}],
    ]),
    weeklyTotal: 12,
  });
  const round = () => ({ results: byId({}, ...both()), submittedPlayerIds: both() });

  trackPlayerSync(server, "lea", {});
  const event = (playerId: string, details: string) => ({ playerId, details }) as never;
  // One event of her own, one that names her as a whole word beside the class "lea2", and one
  // without a player that names both.
  server.connectionLogs.push(event("lea", ""), event("leandre", "class=lea2 student=lea"), event("", "lea → leandre"));
  const tables = [
    server.rankings,
    server.soloRankings,
    server.weeklyScores,
    server.dailyScores,
    server.ascensionRankings,
    server.schoolWarData.champions,
    server.schoolWarData.victories,
    server.teacherResetMonthlyCount,
    server.activeSessionMap,
    server.lastSubmitMap,
    server.submitHistoryMap,
  ] as Map<string, unknown>[];
  for (const table of tables) set(table, { lea: {}, leandre: {} });
  getOrCreateRanking(server, "tom", "Tom", "t");
  issuePairingCode(server, "tom", "class", "t");
  // Copies Tom's grant under another key and gives the copy to her, so the table holds one of
  // each.
  for (const grant of [...server.accountPairingCodes.values()])
    server.accountPairingCodes.set("other", { ...grant, playerId: "lea" });

  server.matchmakingQueue.push(...(people("tom", "lea") as never[]));
  set(server.pendingMatches, { lea: {} });
  set(server.matchmakingWaiters, { lea: streams.waiter });

  // Her own class and the family without another parent go with her. "his class" only loses a
  // pupil, "their family" passes to Tom, and "old family" has no parent list at all, which the
  // purge must cope with.
  set(server.teacherClasses, {
    "her class": { teacherId: "lea", students: people("tom") },
    "his class": { teacherId: "tom", students: people(...both()) },
    "her family": { type: "family", teacherId: "lea", parentIds: ["lea"], parentLabels: { lea: "M" }, students: [] },
    "their family": {
      type: "family",
      teacherId: "lea",
      parentIds: ["lea", "tom"],
      parentLabels: { lea: "M", tom: "P" },
      students: people("leandre"),
    },
    "old family": { type: "family", teacherId: "zoe", students: people("leandre") },
  });
  const homework = (teacherId: string, classId: string, targetStudents: string[]) => ({
    teacherId,
    classId,
    targetStudents,
    submissions: byId({}, ...both()),
  });
  // "for her class" goes only because that class is deleted. "for her" must go rather than keep an
  // empty list, since an empty list is how "for all" is written.
  set(server.homeworks, {
    "by her": homework("lea", "his class", []),
    "for her class": homework("tom", "her class", []),
    "for her": homework("tom", "his class", ["lea"]),
    "for some": homework("tom", "his class", both()),
    "for all": homework("tom", "his class", []),
  });
  const code = (playerId: string, teacherId: string, classId: string) => ({ playerId, teacherId, classId });
  // Codes 1 to 3 lead to her as the player, as the teacher and through her deleted family; 4 has
  // nothing to do with her.
  set(server.teacherResetCodes, {
    1: code("lea", "tom", "his class"),
    2: code("tom", "lea", "x"),
    3: code("tom", "zoe", "her family"),
    4: code("leandre", "tom", "his class"),
  });
  set(server.tournaments, {
    with: { teacherId: "tom", classId: "his class", players: people("lea") },
    without: { teacherId: "tom", classId: "his class", players: people("leandre") },
  });
  // Her own archives go by their key; of Tom's two, the one whose report lists her goes whole.
  set(server.teacherBattleArchives, {
    lea: [],
    tom: [{ report: { players: [{ playerId: "lea" }] } }, { report: { players: [{ playerId: "leandre" }] } }],
  });
  set(server.homeworkRequests, {
    1: { studentId: "tom", recipientId: "lea", classId: "x" },
    2: { studentId: "tom", recipientId: "zoe", classId: "her family" },
    3: { studentId: "leandre", recipientId: "tom", classId: "his class" },
  });
  set(server.parentalConsents, { 1: { childPlayerId: "lea" } });
  server.leagueData.leagues.set("l", { players: byId({}, ...both()) } as never);
  set(server.schoolWarData.scores, { school: team() });
  set(server.classBattleData.battles, {
    hers: { teacherId: "lea" },
    "of her class": { teacherId: "tom", class1Id: "x", class2Id: "her class" },
    his: { teacherId: "tom", class1Id: "a", class2Id: "b", scores: new Map([["a", team()]]) },
  });

  const room = (more: object) => ({
    memberAccess: byId("hash", ...both()),
    players: byId({}, ...both()),
    participants: byId({}, ...both()),
    currentRound: round(),
    roundHistory: [round()],
    ...more,
  });
  // A duel cannot go on without her, so its room is deleted whole, while the classroom only loses
  // her places.
  const duel = { player1: "tom", player2: "lea", status: "active" };
  set(server.sharedRooms, { CLASS: room({}), DUEL: room({ memberAccess: undefined, duel }) });
  set(server.duelProgress, { DUEL: byId({}, "lea") });
  set(server.sseClients, { DUEL: new Set([streams.opponent]) });
  // She hosts both: "shared" gets the next player as its host, "alone" is left empty and is
  // deleted.
  set(server.brLobbies, {
    shared: {
      host: "lea",
      players: people(...both()),
      eliminatedIds: both(),
      currentRound: { results: { lea: {}, leandre: {} }, submittedPlayerIds: both() },
    },
    alone: { host: "lea", players: people("lea"), eliminatedIds: [], currentRound: null },
  });
  set(server.brSsePlayerMap, {
    shared: new Map([
      [streams.arena, "lea"],
      [streams.stays, "leandre"],
    ]),
  });
  set(server.brSseClients, { shared: new Set([streams.arena, streams.stays]) });
  set(server.coopRooms, { COOP: { hostId: "tom", guestId: "lea" }, OTHER: { hostId: "tom", guestId: null } });
  set(server.coopSseClients, { COOP: new Set([streams.coop]) });
  set(server.permanentRooms, {
    cm1: {
      players: byId({}, ...both()),
      results: byId({}, ...both()),
      submittedPlayerIds: both(),
      lastResults: { players: people(...both()) },
    },
  });
}

/**
 * JSON writes a Map or a Set as {}, so both are turned into arrays. Map keys then appear as quoted
 * strings, and a search for "lea" with its quotes finds keys and values but not "leandre".
 */
const toText = (value: unknown): string =>
  JSON.stringify(value, (_, item) =>
    item instanceof Map ? [...item] : item instanceof Set ? [...item] : typeof item === "function" ? undefined : item,
  );

test("removes every trace of a deleted player and nothing of the others", () => {
  const removePlayer = vi.fn();
  const broadcastRoom = vi.fn();
  const { server } = openContext({
    conquest: { removePlayer } as Partial<ConquestService> as ConquestService,
    hooks: { ...serverHooks, broadcastRoom },
  });
  const streams = { waiter: stream(), opponent: stream(), arena: stream(), coop: stream(), stays: stream() };
  fill(server, streams);
  // The hooks and the conquest service are mocks, not data. The remaining tables are the same
  // objects that the purge changes, so timesNamed can be called again afterwards.
  const { hooks, conquest, ...tables } = server;
  const timesNamed = () => toText(tables).match(/"leandre"/g)!.length;
  const before = timesNamed();

  expect(purgeIdentityReferences(server, "lea")).toEqual([
    "classements",
    "relations famille et classe",
    "devoirs et codes",
    "sessions de jeu",
  ]);
  expect(toText(tables)).not.toContain('"lea"');
  // The search above needs quotes on both sides of the id, so mentions inside a longer text are
  // checked here.
  expect(server.connectionLogs.map(({ details }) => details)).toEqual(["class=lea2 student=", " → leandre"]);
  // Removed with her: three homeworks with his submission, and six places in the room of her duel. Her arena is now his.
  expect(before - timesNamed()).toBe(3 + 6 - 1);

  expect(removePlayer).toHaveBeenCalledWith("lea");
  // Classrooms are handled last and duels are skipped there, so only CLASS is sent out again.
  expect(broadcastRoom.mock.calls.map(([, room]) => room)).toEqual([server.sharedRooms.get("CLASS")]);
  const { stays, ...ended } = streams;
  for (const { end } of Object.values(ended)) expect(end).toHaveBeenCalledOnce();
  expect(stays.end).not.toHaveBeenCalled();

  const keys = (table: ReadonlyMap<string, unknown>) => [...table.keys()];
  expect(keys(server.teacherClasses)).toEqual(["his class", "their family", "old family"]);
  expect(server.teacherClasses.get("their family")).toMatchObject({ teacherId: "tom", parentIds: ["tom"] });
  expect(keys(server.homeworks)).toEqual(["for some", "for all"]);
  expect([keys(server.teacherResetCodes), keys(server.homeworkRequests)]).toEqual([["4"], ["3"]]);
  expect([keys(server.tournaments), keys(server.classBattleData.battles)]).toEqual([["without"], ["his"]]);
  expect(server.teacherBattleArchives.get("tom")).toHaveLength(1);
  expect(server.schoolWarData.scores.get("school")!.weeklyTotal).toBe(7);
  expect([keys(server.sharedRooms), keys(server.coopRooms), keys(server.brLobbies)]).toEqual([
    ["CLASS"],
    ["OTHER"],
    ["shared"],
  ]);
  expect(server.brLobbies.get("shared")!.host).toBe("leandre");
});

// The ids equal a property name, an inner id, a leader's name and a week. None stands in the
// archive as a player, so a plain search through its text would delete the row and fail here.
test("deleting a player whose id is a word in the battle archives removes no archive", () => {
  const { server } = openContext();
  const report = { today: { id: "multiplication" }, leader: "CM2 A" };
  server.teacherBattleArchives.set("tom", [{ week: "2026-W10", report }] as never);
  for (const word of ["report", "multiplication", "CM2 A", "2026-W10"]) purgeIdentityReferences(server, word);
  expect(server.teacherBattleArchives.get("tom")).toHaveLength(1);
});
