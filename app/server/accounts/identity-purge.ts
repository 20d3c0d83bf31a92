// Removes a player from all data that refers to him, when his account is deleted or when somebody registers his unowned id.
// Stored tables declare with `forget` what happens to their rows; data that is only in memory is handled here.

import { endAllSilence, endSilence, nextHost } from "../matches/presence.ts";
import { removeFromMatchmakingQueue } from "../rankings/matchmaking-queue.ts";
import { closePublicObserver } from "../request/event-streams.ts";
import { loggable } from "../request/sanitize.ts";
import type { ServerContext } from "../server-context.ts";
import { type Departure, removeKeys, removeWhere } from "../state/departures.ts";
import type { EventStream, RoomRound } from "../state/room-records.ts";
import { sectionsOf } from "../state/state-texts.ts";
import { isTracked, type StoredTable } from "../state/stored-table.ts";
import { deletePairingGrants } from "./pairing-grants.ts";

type Purge = (server: ServerContext, playerId: string) => void;

function deleteWhere<Value>(table: Map<string, Value>, isGone: (value: Value) => boolean): void {
  for (const [key, value] of table) if (isGone(value)) table.delete(key);
}

function end(stream: EventStream | undefined): void {
  try {
    stream?.end();
  } catch {
    // The stream is already closed.
  }
}

// Stored data, and data of classes

function forgetIn(content: object, departure: Departure): void {
  if (!isTracked(content)) {
    for (const inner of Object.values(content)) if (typeof inner === "object" && inner) forgetIn(inner, departure);
    return;
  }
  const { forget } = content.form;
  if (forget === "own rows") removeKeys(content, departure);
  else if (forget !== "nobody") {
    const table = content as StoredTable<unknown>;
    table.changeEach((row, key) => {
      const fate = forget(row, departure, key);
      return fate === "gone" ? table.delete(key) : fate;
    });
  }
}

function forgetStored(server: ServerContext, departure: Departure): void {
  let known: number;
  do {
    known = departure.classIds.size;
    forgetIn(sectionsOf(server), departure);
    // Deleting a class may affect tables that were already processed, so the loop runs until no further class is deleted.
  } while (departure.classIds.size > known);
}

function depart(server: ServerContext, departure: Departure): void {
  forgetStored(server, departure);
  const { playerIds, classIds } = departure;
  const isTheirs = ({ teacherId, classId }: { teacherId: string; classId: string }) =>
    playerIds.has(teacherId) || classIds.has(classId);
  deleteWhere(server.teacherResetCodes, (code) => playerIds.has(code.playerId) || isTheirs(code));
  for (const [id, tournament] of server.tournaments) {
    if (!isTheirs(tournament) && !tournament.players?.some(({ playerId }) => playerIds.has(playerId))) continue;
    clearTimeout(server.tournamentTimers.get(id));
    server.tournamentTimers.delete(id);
    server.tournaments.delete(id);
  }
}

// Other data in memory

/** "class=CM2 A student=lea" → "class=CM2 A student=". */
function forgetInLog({ connectionLogs }: ServerContext, playerId: string): void {
  removeWhere(connectionLogs, (event) => event.playerId === playerId);
  const word = loggable(playerId).replace(/[$()*+.?[\\\]^{|}]/g, "\\$&");
  const mention = new RegExp(`(?<![^\\s=])${word}(?!\\S)`, "g");
  for (const event of connectionLogs) event.details = event.details.replace(mention, "");
}

const purgeRecords: Purge = (server, playerId) => {
  server.conquest?.removePlayer(playerId);
  forgetInLog(server, playerId);
  for (const table of [
    server.teacherResetMonthlyCount,
    server.activeSessionMap,
    server.lastSubmitMap,
    server.submitHistoryMap,
  ])
    table.delete(playerId);
  deleteWhere(server.parentalConsents, ({ childPlayerId }) => childPlayerId === playerId);
  deletePairingGrants(server, playerId);
};

const purgeMatchmaking: Purge = (server, playerId) => {
  removeFromMatchmakingQueue(server, playerId);
  server.pendingMatches.delete(playerId);
  end(server.matchmakingWaiters.get(playerId));
  server.matchmakingWaiters.delete(playerId);
};

// Live rooms

function leaveRound(round: RoomRound | null, playerId: string): void {
  round?.results.delete(playerId);
  removeWhere(round?.submittedPlayerIds, (id) => id === playerId);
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
    endAllSilence(duel);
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
    removeWhere(lobby.players, (player) => player.playerId === playerId);
    removeWhere(lobby.eliminatedIds, (eliminated) => eliminated === playerId);
    delete lobby.currentRound?.results[playerId];
    removeWhere(lobby.currentRound?.submittedPlayerIds, (submitted) => submitted === playerId);
    endSilence(lobby, playerId);
    if (lobby.host === playerId) lobby.host = nextHost(lobby)?.playerId ?? "";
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
  for (const room of server.permanentRooms.values()) {
    const { players, results, submittedPlayerIds, lastResults } = room;
    endSilence(room, playerId);
    players.delete(playerId);
    results.delete(playerId);
    removeWhere(submittedPlayerIds, (id) => id === playerId);
    removeWhere(lastResults?.players, (result) => result.playerId === playerId);
  }
};

const STEPS: readonly Purge[] = [
  purgeRecords,
  purgeMatchmaking,
  purgeDuels,
  purgeLobbies,
  purgeCoopRooms,
  purgePermanentRooms,
];

function forget(server: ServerContext, playerIds: readonly string[], steps: readonly Purge[]): void {
  depart(server, { playerIds: new Set(playerIds), classIds: new Set() });
  for (const playerId of playerIds) for (const purge of steps) purge(server, playerId);
}

/**
 * Called before an unowned id is registered, so that the new player inherits nothing. Classroom rooms are not changed: they
 * identify each pupil by a token of his device, and a classmate must not be able to remove him by registering his id.
 */
export const clearIdentity = (server: ServerContext, playerId: string): void => forget(server, [playerId], STEPS);

/** Removes players with their accounts. Synchronous, so that no request sees a half-deleted player. Skips the academy. */
export const forgetPlayers = (server: ServerContext, playerIds: readonly string[]): void =>
  forget(server, playerIds, [...STEPS, purgeClassrooms]);

/** Returns the kinds of deleted data, as the page lists them for the player. */
export function purgeIdentityReferences(server: ServerContext, playerId: string): string[] {
  forgetPlayers(server, [playerId]);
  return ["classements", "relations famille et classe", "devoirs et codes", "sessions de jeu"];
}
