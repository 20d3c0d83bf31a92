// Removes a player from everything that refers to him: his account is deleted, or somebody registers anew under his id.

import type { TeacherClass } from "../classes/class-table.ts";
import type { ArchivedBattle } from "../contests/class-battle-table.ts";
import { removeFromMatchmakingQueue } from "../rankings/matchmaking-queue.ts";
import { closePublicObserver } from "../request/event-streams.ts";
import type { ServerContext } from "../server-context.ts";
import type { EventStream, RoomRound } from "../state/room-records.ts";
import { deletePairingGrants } from "./pairing-grants.ts";

type Purge = (server: ServerContext, playerId: string) => void;

function end(stream: EventStream | undefined): void {
  try {
    stream?.end();
  } catch {
    // It is gone already.
  }
}

/** Whether anything went. */
function remove<Item>(list: Item[] | undefined, isGone: (item: Item) => boolean): boolean {
  if (!list?.some(isGone)) return false;
  list.splice(0, list.length, ...list.filter((item) => !isGone(item)));
  return true;
}

function deleteWhere<Value>(table: Map<string, Value>, isGone: (value: Value) => boolean): void {
  for (const [key, value] of table) if (isGone(value)) table.delete(key);
}

const purgeRecords: Purge = (server, playerId) => {
  server.conquest?.removePlayer(playerId);
  server.dailyAnalytics.changeEach(({ activePlayers }) => activePlayers?.delete(playerId));
  remove(server.connectionLogs, (event) => event.playerId === playerId);
  for (const table of [
    server.soloRankings,
    server.weeklyScores,
    server.dailyScores,
    server.ascensionRankings,
    server.teacherResetMonthlyCount,
    server.teacherBattleArchives,
    server.activeSessionMap,
    server.lastSubmitMap,
    server.submitHistoryMap,
  ])
    table.delete(playerId);
  server.leagueData.leagues.changeEach(({ players }) => players?.delete(playerId));
  deletePairingGrants(server, playerId);
};

const purgeMatchmaking: Purge = (server, playerId) => {
  removeFromMatchmakingQueue(server, playerId);
  server.pendingMatches.delete(playerId);
  end(server.matchmakingWaiters.get(playerId));
  server.matchmakingWaiters.delete(playerId);
};

// Classes and families

const isMember = ({ teacherId, parentIds, students }: TeacherClass, playerId: string) =>
  teacherId === playerId ||
  parentIds?.includes(playerId) ||
  students?.some((student) => student?.playerId === playerId);

/** False: nobody is left to whom it belongs. */
export function leaveClass(entry: TeacherClass, playerId: string): boolean {
  remove(entry.students, (student) => student?.playerId === playerId);
  const wasOwner = entry.teacherId === playerId;
  if (entry.type !== "family") return !wasOwner;
  if (!wasOwner && !entry.parentIds?.includes(playerId)) return true;
  remove(entry.parentIds, (id) => id === playerId);
  delete entry.parentLabels?.[playerId];
  const [heir] = entry.parentIds ?? [];
  if (heir && wasOwner) entry.teacherId = heir;
  return heir !== undefined;
}

/** Fields that hold a player's id; older versions stored some of these. */
const PEOPLE = new Set(["playerId", "studentId", "teacherId", "parentId", "recipientId", "senderId"]);

/**
 * Whether the player stands anywhere in the record. Only those fields count: a stranger may register under any text, and
 * as "report" or "multiplication" he would take every archive with him.
 */
function mentions(record: unknown, playerId: string): boolean {
  if (typeof record !== "object" || record === null) return false;
  for (const key in record) {
    const value = (record as Record<string, unknown>)[key];
    if (value === playerId ? PEOPLE.has(key) : mentions(value, playerId)) return true;
  }
  return false;
}

interface Team {
  players: Map<string, { bestScore: number }>;
  weeklyTotal: number;
}

function leaveTeam(team: Team, playerId: string): boolean {
  if (!team.players?.delete(playerId)) return false;
  team.weeklyTotal = [...team.players.values()].reduce((sum, { bestScore }) => sum + (bestScore || 0), 0);
  return true;
}

const purgeClasses: Purge = (server, playerId) => {
  const removed = new Set<string>();
  server.teacherClasses.changeEach((entry, id) => {
    if (!isMember(entry, playerId)) return false;
    if (!leaveClass(entry, playerId)) {
      server.teacherClasses.delete(id);
      removed.add(id);
    }
    return true;
  });
  const isHis = ({ teacherId, classId }: { teacherId: string; classId: string }) =>
    teacherId === playerId || removed.has(classId);

  server.homeworks.changeEach((homework, homeworkId) => {
    const { submissions, targetStudents } = homework;
    const wasAmongSome = remove(targetStudents, (id) => id === playerId);
    // An empty list means the whole class: homework for him alone must not become that.
    if (isHis(homework) || (wasAmongSome && !targetStudents.length)) return server.homeworks.delete(homeworkId);
    return submissions?.delete(playerId) || wasAmongSome;
  });
  deleteWhere(server.teacherResetCodes, (code) => code.playerId === playerId || isHis(code));
  for (const [id, tournament] of server.tournaments) {
    if (!isHis(tournament) && !tournament.players?.some((player) => player.playerId === playerId)) continue;
    clearTimeout(server.tournamentTimers.get(id));
    server.tournamentTimers.delete(id);
    server.tournaments.delete(id);
  }
  server.teacherBattleArchives.changeEach((archive) =>
    remove<ArchivedBattle>(archive, (entry) => mentions(entry, playerId)),
  );
  deleteWhere(server.homeworkRequests, (request) => removed.has(request.classId) || mentions(request, playerId));
  deleteWhere(server.parentalConsents, ({ childPlayerId }) => childPlayerId === playerId);

  const { battles } = server.classBattleData;
  deleteWhere(
    battles,
    ({ teacherId, class1Id, class2Id }) => teacherId === playerId || removed.has(class1Id) || removed.has(class2Id),
  );
  battles.changeEach(({ scores }) =>
    Array.from(scores?.values() ?? [], (team) => leaveTeam(team, playerId)).includes(true),
  );
  server.schoolWarData.scores.changeEach((team) => leaveTeam(team, playerId));
};

// Live rooms

function leaveRound(round: RoomRound | null, playerId: string): void {
  round?.results.delete(playerId);
  remove(round?.submittedPlayerIds, (id) => id === playerId);
}

const purgeClassrooms: Purge = (server, playerId) => {
  for (const room of server.sharedRooms.values()) {
    if (room.duel) continue;
    const wasMember = room.memberAccess.delete(playerId);
    room.players.delete(playerId);
    room.participants.delete(playerId);
    for (const round of [room.currentRound, ...room.roundHistory]) leaveRound(round, playerId);
    if (wasMember) server.hooks.broadcastRoom(server, room);
  }
};

const purgeDuels: Purge = (server, playerId) => {
  for (const [code, { duel }] of server.sharedRooms) {
    if (duel?.player1 !== playerId && duel?.player2 !== playerId) continue;
    duel.status = "finished";
    clearTimeout(duel._finishTimeout);
    for (const timer of duel._disconnectTimers?.values() ?? []) clearTimeout(timer);
    server.sharedRooms.delete(code);
    server.duelProgress.delete(code);
    for (const stream of server.sseClients.get(code) ?? []) end(stream);
    server.sseClients.delete(code);
    server.duelSsePlayers.delete(code);
    for (const observer of [...(server.duelObservers.get(code) ?? [])]) closePublicObserver(server, observer);
  }
};

const purgeLobbies: Purge = (server, playerId) => {
  for (const [id, lobby] of server.brLobbies) {
    remove(lobby.players, (player) => player.playerId === playerId);
    remove(lobby.eliminatedIds, (eliminated) => eliminated === playerId);
    delete lobby.currentRound?.results[playerId];
    remove(lobby.currentRound?.submittedPlayerIds, (submitted) => submitted === playerId);
    if (lobby.host === playerId) lobby.host = lobby.players[0]?.playerId ?? "";
    const streams = server.brSsePlayerMap.get(id);
    for (const [stream, owner] of streams ?? []) {
      if (owner !== playerId) continue;
      end(stream);
      streams?.delete(stream);
      server.brSseClients.get(id)?.delete(stream);
    }
    if (lobby.players.length) continue;
    clearTimeout(lobby._roundTimeout);
    clearTimeout(lobby._nextRoundTimeout);
    server.brLobbies.delete(id);
  }
};

const purgeCoopRooms: Purge = (server, playerId) => {
  for (const [code, room] of server.coopRooms) {
    if (room.hostId !== playerId && room.guestId !== playerId) continue;
    room.status = "finished";
    server.coopRooms.delete(code);
    for (const stream of server.coopSseClients.get(code) ?? []) end(stream);
    server.coopSseClients.delete(code);
    server.coopSsePlayerMap.delete(code);
  }
};

const purgePermanentRooms: Purge = (server, playerId) => {
  for (const { players, results, submittedPlayerIds, lastResults } of server.permanentRooms.values()) {
    players.delete(playerId);
    results.delete(playerId);
    remove(submittedPlayerIds, (id) => id === playerId);
    remove(lastResults?.players, (result) => result.playerId === playerId);
  }
};

const STEPS: readonly Purge[] = [
  purgeRecords,
  purgeMatchmaking,
  purgeClasses,
  purgeDuels,
  purgeLobbies,
  purgeCoopRooms,
  purgePermanentRooms,
];

/**
 * For whoever registers under an id: he inherits nothing. Rooms of classes need no account, and know each pupil by a token of
 * his device: there he stays who he is. Otherwise a classmate could put him out by registering as him.
 */
export function clearIdentity(server: ServerContext, playerId: string): void {
  for (const purge of STEPS) purge(server, playerId);
}

/** Waits for nothing, so that nobody meets half a player. The account itself is left to the caller. */
export function purgeIdentityReferences(server: ServerContext, playerId: string): string[] {
  clearIdentity(server, playerId);
  purgeClassrooms(server, playerId);
  return ["classements", "relations famille et classe", "devoirs et codes", "sessions de jeu"];
}
