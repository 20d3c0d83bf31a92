// Two players against one boss: the effect of each answer on the boss and on the shared lives.

import type { CoopPlayerStats } from "../../rules/replies/live-replies.ts";
import { dateNow } from "../date-now.ts";
import { broadcastCoop } from "../request/event-streams.ts";
import type { ServerContext } from "../server-context.ts";
import { COOP_ROOM_TTL_MS, LOBBY_GRACE_MS } from "../server-limits.ts";
import type { CoopRoom } from "../state/room-records.ts";
import { addContribution, spendGuard, teamworkSnapshot } from "./coop-teamwork.ts";
import { awaitReturn, endAllSilence } from "./presence.ts";

/** How long a player who has finished waits for the next answer of the partner, whose device may be off. */
const SILENCE_MS = 120_000;
/** How long a finished room stays after its host has left, for a partner who polls. */
const END_MS = 30_000;
export const COOP_QUESTIONS = 20;

export const noStats = (): CoopPlayerStats => ({ score: 0, correct: 0, wrong: 0, damageDealt: 0 });

const statsOf = ({ playerStats }: CoopRoom) =>
  Object.fromEntries(Array.from(playerStats, ([playerId, stats]) => [playerId, { ...stats }]));

/** `playerId` is the reader, if the view is for one player only. */
export function sanitizeCoopRoom(room: CoopRoom, playerId?: string) {
  const { code, bossId, bossName, bossIcon, bossImage, bossBadgeId, bossHp, bossMaxHp } = room;
  const { sharedLives, sharedLivesMax, niveau, operation, hostId, hostName, guestId, guestName } = room;
  const { status, winner, leftBy, startedAt, finishedAt, _revision: revision, _teamwork: teamwork } = room;
  return {
    code,
    bossId,
    bossName,
    bossIcon,
    bossImage,
    bossBadgeId,
    bossHp,
    bossMaxHp,
    sharedLives,
    sharedLivesMax,
    niveau,
    operation,
    hostId,
    hostName,
    guestId,
    guestName,
    status,
    winner,
    leftBy,
    playerStats: statsOf(room),
    ...(playerId && { iAmHost: playerId === hostId }),
    startedAt,
    finishedAt,
    revision,
    ...(teamwork && { teamwork: teamworkSnapshot(teamwork) }),
  };
}

/** Sends an event with the current view of the room to both players. */
export const announceCoop = (server: ServerContext, type: `coop_${string}`, room: CoopRoom, fields?: object): void =>
  broadcastCoop(server, room.code, { type, ...fields, room: sanitizeCoopRoom(room) });

export function finishCoopRoom(server: ServerContext, room: CoopRoom, winner: "team" | "boss"): void {
  if (room.status === "finished") return;
  clearTimeout(room._silence);
  room.status = "finished";
  room.winner = winner;
  room.finishedAt = dateNow(server);
  room._revision++;
  announceCoop(server, "coop_finished", room, { winner });
}

/** Half as much again for an answer within five seconds. */
export function computeCoopDamage(score: number, responseTimeMs: number): number {
  const base = Math.min(30, Math.max(1, Math.round(score)));
  return Math.round(base * (responseTimeMs > 0 && responseTimeMs < 5000 ? 1.5 : 1));
}

export const teamAttackDamage = ({ bossMaxHp }: CoopRoom): number =>
  Math.min(50, Math.max(10, Math.round(bossMaxHp * 0.08)));

export function damageBoss(room: CoopRoom, damage: number): void {
  room.bossHp = Math.max(0, room.bossHp - damage);
}

/** Clients without question numbers are counted by their answers. */
export function hasAnsweredAll(
  { _teamworkCapabilities, _answerReceipts, playerStats }: CoopRoom,
  playerId: string,
): boolean {
  if (_teamworkCapabilities.get(playerId)) return _answerReceipts.get(playerId)?.has(COOP_QUESTIONS) === true;
  const { correct, wrong } = playerStats.get(playerId) ?? noStats();
  return correct + wrong >= COOP_QUESTIONS;
}

interface CoopAnswer {
  correct: boolean;
  score: number;
  responseTimeMs: number;
}

export function applyCoopAnswer(
  server: ServerContext,
  room: CoopRoom,
  playerId: string,
  { correct, score, responseTimeMs }: CoopAnswer,
): void {
  const teamwork = room._teamwork!;
  const stats = room.playerStats.get(playerId) ?? noStats();
  room.playerStats.set(playerId, stats);
  room._revision++;
  const report = (type: string, fields: object) =>
    broadcastCoop(server, room.code, {
      type,
      ...fields,
      by: playerId,
      stats: statsOf(room),
      teamwork: teamworkSnapshot(teamwork),
      revision: room._revision,
    });

  if (correct) {
    const damage = computeCoopDamage(score, responseTimeMs);
    damageBoss(room, damage);
    stats.score += score;
    stats.correct++;
    stats.damageDealt += damage;
    addContribution(teamwork, playerId);
    report("coop_boss_damaged", { damage, bossHp: room.bossHp, bossMaxHp: room.bossMaxHp });
    if (!room.bossHp) finishCoopRoom(server, room, "team");
  } else {
    const isProtected = spendGuard(teamwork);
    if (!isProtected) room.sharedLives = Math.max(0, room.sharedLives - 1);
    stats.wrong++;
    const { sharedLives, sharedLivesMax } = room;
    report("coop_life_lost", { sharedLives, sharedLivesMax, protected: isProtected });
    if (!sharedLives) finishCoopRoom(server, room, "boss");
  }
  clearTimeout(room._silence);
  const busy = [room.hostId, room.guestId].filter((id) => id !== null && !hasAnsweredAll(room, id)) as string[];
  // Both players have answered all their questions and the boss is not beaten.
  if (!busy.length) finishCoopRoom(server, room, "boss");
  if (busy.length === 1 && room.status === "playing")
    room._silence = setTimeout(() => goFrom(server, room, busy[0]!), SILENCE_MS).unref();
}

function deleteRoom({ coopRooms, coopSseClients }: ServerContext, room: CoopRoom): void {
  endAllSilence(room);
  coopRooms.delete(room.code);
  coopSseClients.delete(room.code);
}

export function cleanupExpiredCoopRooms(server: ServerContext): void {
  for (const room of server.coopRooms.values())
    if (server.now() - Date.parse(room.createdAt) > COOP_ROOM_TTL_MS) deleteRoom(server, room);
}

export function leaveAsGuest(server: ServerContext, room: CoopRoom, playerId: string): void {
  if (room.status !== "waiting") return;
  room.guestId = null;
  room.guestName = null;
  room.playerStats.delete(playerId);
  announceCoop(server, "coop_player_left", room);
}

/** Deletes the room. After a fight it is kept for a while, so that the partner can still read the result. */
function leaveAsHost(server: ServerContext, room: CoopRoom): void {
  if (room.status === "finished") {
    setTimeout(() => {
      if (server.coopRooms.get(room.code) === room) deleteRoom(server, room);
    }, END_MS).unref();
    return;
  }
  const streams = server.coopSseClients.get(room.code);
  if (room.guestId !== null) {
    broadcastCoop(server, room.code, { type: "coop_room_closed", reason: "host_left" });
    for (const stream of streams ?? []) stream.end();
  }
  deleteRoom(server, room);
}

/** Waits for a host without a stream. The room is closed only if a guest is waiting. */
export function awaitHost(server: ServerContext, room: CoopRoom): void {
  awaitReturn(room, room.hostId, LOBBY_GRACE_MS, () => {
    if (server.coopRooms.get(room.code) !== room || room.status !== "waiting") return;
    if (room.guestId !== null) goFrom(server, room, room.hostId);
  });
}

export function goFrom(server: ServerContext, room: CoopRoom, playerId: string): void {
  if (room.status === "playing") {
    room.leftBy = playerId;
    // The player who stays wins.
    finishCoopRoom(server, room, "team");
  }
  if (room.hostId === playerId) leaveAsHost(server, room);
  else leaveAsGuest(server, room, playerId);
}
