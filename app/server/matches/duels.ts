// Duels: two players answer the same questions.
import { LEVELS } from "../../core/catalogue/tables.ts";
import { dateNow } from "../date-now.ts";
import { announceDuel } from "../rankings/matchmaking.ts";
import { levelIndex } from "../rankings/matchmaking-queue.ts";
import { broadcast, publishPublicObservers } from "../request/event-streams.ts";
import { getUniqueRoomCode, makePlace } from "../rooms/room-codes.ts";
import { generateAdminKey, publicDuel, randomSeed } from "../rooms/room-rules.ts";
import type { ServerContext } from "../server-context.ts";
import { DUEL_DISCONNECT_GRACE_MS, DUEL_FINISH_TIMEOUT } from "../server-limits.ts";
import type { DuelResult, DuelRoom, MatchmakingEntry, SharedRoom } from "../state/room-records.ts";
import { byPlayer, settleDuel } from "./duel-outcome.ts";
import { awaitReturn, endAllSilence, endSilence, isLost } from "./presence.ts";

export const START_DELAY_MS = 5000;
const LONGEST_MS = 270_000;

export const isDuelRoom = (room: SharedRoom | undefined): room is DuelRoom =>
  room?.mode === "duel" && room.duel !== undefined;

const playersOf = ({ duel }: DuelRoom) => [duel.player1, duel.player2];

const hasFinished = ({ duel }: DuelRoom): boolean => duel.status === "finished";

/** `gone`: players who have left or whose grace time has run out. */
export const progressNews = ({ duelProgress }: ServerContext, { roomCode, duel }: DuelRoom) => ({
  ok: true,
  type: "duel_progress",
  progress: Object.fromEntries(duelProgress.get(roomCode) ?? []),
  gone: Object.values(duel.results ?? {}).flatMap(({ playerId, _abandoned }) => (_abandoned ? [playerId] : [])),
});

/** The result of a finished duel, otherwise the progress of both players. */
export const duelNews = (server: ServerContext, room: DuelRoom) =>
  room.duel.status === "finished"
    ? { ok: true, type: "duel_finished", duel: publicDuel(room.duel), rankings: room.duel.rankings }
    : progressNews(server, room);

export function broadcastDuel(server: ServerContext, roomCode: string, news: object): void {
  const message = JSON.stringify(news);
  broadcast(server.sseClients.get(roomCode), message);
  publishPublicObservers(server, server.duelObservers, roomCode, message);
}

/** Does nothing while a result is missing. */
function finishDuelIfReady(server: ServerContext, room: DuelRoom): void {
  const { duel } = room;
  if (duel.status === "finished" || !playersOf(room).every((id) => duel.results?.[id])) return;
  duel.status = "finished";
  duel.finishedAt = dateNow(server);
  clearTimeout(duel._finishTimeout);
  endAllSilence(duel);
  // A pending match is kept if it already announces the next duel.
  for (const id of playersOf(room))
    if (server.pendingMatches.get(id)?.payload.includes(room.roomCode)) server.pendingMatches.delete(id);
  settleDuel(server, duel);
  broadcastDuel(server, room.roomCode, duelNews(server, room));
}

const NOTHING = { score: 0, accuracy: 0 };

/** Ends the duel at the deadline; a missing result counts as 0. An earlier deadline stays. */
function scheduleDuelTimeout(server: ServerContext, room: DuelRoom, delayMs = DUEL_FINISH_TIMEOUT): void {
  const { duel } = room;
  const deadline = server.now() + delayMs;
  if (duel._finishDeadline !== undefined && duel._finishDeadline <= deadline) return;
  clearTimeout(duel._finishTimeout);
  duel._finishDeadline = deadline;
  duel._finishTimeout = setTimeout(() => {
    duel.results ??= byPlayer();
    for (const playerId of playersOf(room)) duel.results[playerId] ??= { playerId, ...NOTHING };
    finishDuelIfReady(server, room);
  }, delayMs).unref();
}

/** The first result sets the other player a time limit; the second ends the duel. */
export function recordResult(server: ServerContext, room: DuelRoom, result: DuelResult): void {
  const { duel } = room;
  duel.results ??= byPlayer();
  duel.results[result.playerId] = result;
  endSilence(duel, result.playerId);
  if (Object.keys(duel.results).length === 1) scheduleDuelTimeout(server, room);
  finishDuelIfReady(server, room);
  if (result._abandoned && !hasFinished(room)) broadcastDuel(server, room.roomCode, duelNews(server, room));
}

export const abandonedBy = (playerId: string): DuelResult => ({ playerId, ...NOTHING, _abandoned: true });

/** Waits for a player whose last stream has closed. After the grace time the result counts as 0. */
export function handleDuelPlayerDisconnect(server: ServerContext, room: DuelRoom, playerId: string): void {
  const { duel } = room;
  if (hasFinished(room) || duel.results?.[playerId] || !playersOf(room).includes(playerId)) return;
  awaitReturn(duel, playerId, DUEL_DISCONNECT_GRACE_MS, () => {
    // Another page of the player may still follow the duel.
    if ([...(server.duelSsePlayers.get(room.roomCode)?.values() ?? [])].includes(playerId)) {
      endSilence(duel, playerId);
      return;
    }
    duel.results ??= byPlayer();
    duel.results[playerId] = abandonedBy(playerId);
    finishDuelIfReady(server, room);
    if (!hasFinished(room)) broadcastDuel(server, room.roomCode, duelNews(server, room));
  });
}

/** If the duel is still running, the player can go on, even after the grace time. */
export function handleDuelPlayerReturn(server: ServerContext, room: DuelRoom, playerId: string): void {
  const { duel } = room;
  const wasLost = isLost(duel, playerId);
  endSilence(duel, playerId);
  if (hasFinished(room) || !wasLost) return;
  delete duel.results![playerId];
  broadcastDuel(server, room.roomCode, duelNews(server, room));
}

type Opponent = Pick<MatchmakingEntry, "playerId" | "playerName" | "level" | "supportsFriendlyRematch">;

/** Creates the room and tells both players. A `friendly` duel does not change any rating. */
export function createDuel(
  server: ServerContext,
  first: Opponent,
  second: Opponent,
  { friendly = false }: { friendly?: boolean } = {},
): DuelRoom {
  // The duel is created even if there is no place: its players have waited for it.
  makePlace(server);
  const now = dateNow(server);
  const room: DuelRoom = {
    roomCode: getUniqueRoomCode(server),
    mode: "duel",
    adminKey: generateAdminKey(),
    memberAccess: new Map(),
    teacherName: "Duel",
    roomName: `Duel ${first.playerName} vs ${second.playerName}`,
    className: "En ligne",
    duel: {
      player1: first.playerId,
      player2: second.playerId,
      seed: randomSeed(),
      level: LEVELS[Math.min(levelIndex(first.level), levelIndex(second.level))]!,
      status: "active",
      friendly,
      rematchSupported: first.supportsFriendlyRematch && second.supportsFriendlyRematch,
      startsAt: new Date(server.now() + START_DELAY_MS).toISOString(),
    },
    teacherChallenge: { title: "Duel", operation: "melange", style: "contre_montre", targetScore: 0, active: false },
    teams: [first.playerName, second.playerName],
    session: { title: "Duel", startedAt: now },
    createdAt: now,
    updatedAt: now,
    players: new Map(),
    participants: new Map(),
    currentRound: null,
    roundHistory: [],
  };
  server.sharedRooms.set(room.roomCode, room);
  server.duelProgress.set(room.roomCode, new Map());
  announceDuel(server, first.playerId, room, second);
  announceDuel(server, second.playerId, room, first);
  scheduleDuelTimeout(server, room, LONGEST_MS);
  return room;
}
