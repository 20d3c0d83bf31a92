// An arena: 3 to 32 players answer the same questions, and each round eliminates the weakest until one is left.
import type { IncomingMessage } from "node:http";
import { levelOfRound } from "../../core/catalogue/round-levels.ts";
import type { NamedResult } from "../../rules/replies/live-replies.ts";
import { playsAtAddressOf } from "../request/abuse-guards.ts";
import { publishPublicObservers, writeEvent } from "../request/event-streams.ts";
import { randomSeed } from "../rooms/room-rules.ts";
import { aliasOf } from "../rooms/shown-pupils.ts";
import type { ServerContext } from "../server-context.ts";
import {
  BR_LOBBY_TTL_MS,
  BR_ROUND_TIMEOUT,
  DUEL_DISCONNECT_GRACE_MS,
  LOBBY_GRACE_MS,
  MAX_BR_LOBBIES,
} from "../server-limits.ts";
import type { BrLobby } from "../state/room-records.ts";
import { rateArena } from "./arena-ratings.ts";
import { byPlayer } from "./duel-outcome.ts";
import { awaitReturn, endSilence, isLost, isSilent, nextHost } from "./presence.ts";

const START_DELAY_MS = 5000;
const PAUSE_MS = 5000;

const aliveIn = ({ players, eliminatedIds }: BrLobby) =>
  players.filter(({ playerId }) => !eliminatedIds.includes(playerId));

type IsOwn = (playerId: string) => boolean;

/** The view for one reader. It contains the reader's own id, and aliases instead of all other ids. */
export function sanitizeBrLobby(lobby: BrLobby, isOwn: IsOwn) {
  const { id, host, status, visibility, startMode, players, eliminatedIds, roundNum, currentRound, level, operation } =
    lobby;
  const idOf = (playerId: string) => (isOwn(playerId) ? playerId : aliasOf(lobby, playerId));
  return {
    id,
    host: idOf(host),
    status,
    visibility,
    startMode,
    players: players.map((player) => ({
      ...player,
      playerId: idOf(player.playerId),
      eliminated: eliminatedIds.includes(player.playerId),
    })),
    playerCount: players.length,
    aliveCount: players.length - eliminatedIds.length,
    eliminatedIds: eliminatedIds.map(idOf),
    roundNum,
    currentRound: currentRound && {
      ...currentRound,
      results: Object.fromEntries(
        Object.values(currentRound.results).map((result) => {
          const playerId = idOf(result.playerId);
          return [playerId, { ...result, playerId }];
        }),
      ),
      submittedPlayerIds: currentRound.submittedPlayerIds.map(idOf),
    },
    level: levelOfRound(level, operation),
    shownLevel: level,
    operation,
  };
}

export const lobbyNews = (lobby: BrLobby, isOwn: IsOwn) => ({
  ok: true,
  type: "br_update",
  lobby: sanitizeBrLobby(lobby, isOwn),
});

/** The view for a reader without a credential. */
export const observerNews = (server: ServerContext, lobby: BrLobby, request: IncomingMessage) =>
  lobbyNews(lobby, (playerId) => playsAtAddressOf(server, request, playerId));

export function broadcastBrLobby(server: ServerContext, id: string): void {
  const lobby = server.brLobbies.get(id);
  if (!lobby) return;
  publishPublicObservers(server, server.brObservers, id, ({ req }) => JSON.stringify(observerNews(server, lobby, req)));
  for (const [stream, reader] of server.brSsePlayerMap.get(id) ?? [])
    writeEvent(stream, JSON.stringify(lobbyNews(lobby, (playerId) => playerId === reader)));
}

/** Whether one more arena may open. At the limit, finished arenas whose result is no longer looked at are deleted. */
export function makeArenaPlace({ brLobbies, brSseClients, brSsePlayerMap, now }: ServerContext): boolean {
  if (brLobbies.size < MAX_BR_LOBBIES) return true;
  const isOld = (date: string) => now() - Date.parse(date) > BR_LOBBY_TTL_MS;
  for (const [id, { status, currentRound, createdAt }] of brLobbies)
    if (status === "finished" && isOld(currentRound?.startsAt ?? createdAt))
      for (const table of [brLobbies, brSseClients, brSsePlayerMap]) table.delete(id);
  return brLobbies.size < MAX_BR_LOBBIES;
}

/** Counted from the announcement of the round, since pages start then and not at `startsAt`. */
export const roundAge = ({ now }: ServerContext, { startsAt }: { startsAt: string }): number =>
  now() - Date.parse(startsAt) + START_DELAY_MS;

const isHeld = ({ brLobbies }: ServerContext, lobby: BrLobby) => brLobbies.get(lobby.id) === lobby;

/** Starts the next round, or ends the game when nobody is left to play against. */
export function brStartNextRound(server: ServerContext, lobby: BrLobby): void {
  lobby.roundNum++;
  if (aliveIn(lobby).length <= 1) {
    lobby.status = "finished";
    rateArena(server, lobby);
    broadcastBrLobby(server, lobby.id);
    return;
  }
  const round = {
    id: `br_round_${lobby.roundNum}`,
    seed: randomSeed(),
    level: levelOfRound(lobby.level, lobby.operation),
    operation: lobby.operation,
    style: "contre_montre",
    startsAt: new Date(server.now() + START_DELAY_MS).toISOString(),
    status: "active" as const,
    results: byPlayer<NamedResult>(),
    submittedPlayerIds: [],
  };
  lobby.currentRound = round;
  lobby.status = "playing";
  // Players who are silent when the first round starts get the shorter grace time of a round.
  if (lobby.roundNum === 1)
    for (const playerId of [...(lobby._silent?.keys() ?? [])]) brAwaitReturn(server, lobby, playerId);
  broadcastBrLobby(server, lobby.id);
  clearTimeout(lobby._roundTimeout);
  lobby._roundTimeout = setTimeout(() => {
    if (!isHeld(server, lobby) || lobby.currentRound !== round) return;
    for (const { playerId, playerName } of aliveIn(lobby))
      recordBrResult(lobby, { playerId, playerName, score: 0, accuracy: 0 });
    brCheckRoundComplete(server, lobby);
  }, BR_ROUND_TIMEOUT).unref();
}

/** The first result of a player counts. */
export function recordBrResult({ currentRound: round }: BrLobby, result: NamedResult): void {
  if (!round || round.submittedPlayerIds.includes(result.playerId)) return;
  round.submittedPlayerIds.push(result.playerId);
  round.results[result.playerId] = result;
}

const eliminatedOf = (alive: number) => Math.max(1, Math.min(Math.floor(alive / 3), alive - 1));

/** Ends the round once all remaining players have a result. */
export function brCheckRoundComplete(server: ServerContext, lobby: BrLobby): void {
  const { currentRound: round } = lobby;
  if (!round || round.status === "finished") return;
  const alive = aliveIn(lobby);
  if (alive.length > 1) {
    const ids = new Set(alive.map(({ playerId }) => playerId));
    // Taken in the order of arrival, which `results` does not keep for ids that look like numbers.
    const results = round.submittedPlayerIds.filter((id) => ids.has(id)).map((id) => round.results[id]!);
    if (results.length < alive.length) return;
    // The weakest is eliminated first. Of equal results the earlier one is eliminated.
    results.sort((a, b) => a.score - b.score || a.accuracy - b.accuracy);
    lobby.eliminatedIds.push(...results.slice(0, eliminatedOf(alive.length)).map(({ playerId }) => playerId));
  }
  clearTimeout(lobby._roundTimeout);
  round.status = "finished";
  broadcastBrLobby(server, lobby.id);
  if (lobby._nextRoundScheduled) return;
  lobby._nextRoundScheduled = true;
  lobby._nextRoundTimeout = setTimeout(() => {
    lobby._nextRoundScheduled = false;
    if (isHeld(server, lobby)) brStartNextRound(server, lobby);
  }, PAUSE_MS).unref();
}

/** Called when the last stream of a player has closed without the player leaving. */
export function brAwaitReturn(server: ServerContext, lobby: BrLobby, playerId: string): void {
  if (!lobby.players.some((player) => player.playerId === playerId)) return;
  const grace = lobby.status === "waiting" ? LOBBY_GRACE_MS : DUEL_DISCONNECT_GRACE_MS;
  awaitReturn(lobby, playerId, grace, () => isHeld(server, lobby) && dropLost(server, lobby));
}

/** A lobby without any present player keeps all of them, because a friend may still join with the code. */
export function dropLost(server: ServerContext, lobby: BrLobby): void {
  const { id, status, players } = lobby;
  if (status === "waiting" && players.every(({ playerId }) => isSilent(lobby, playerId))) return;
  for (const { playerId } of [...players]) if (isLost(lobby, playerId)) brHandlePlayerDisconnect(server, id, playerId);
}

export function brHearPlayer(server: ServerContext, lobby: BrLobby, playerId: string): void {
  if (!isSilent(lobby, playerId)) return;
  endSilence(lobby, playerId);
  dropLost(server, lobby);
}

/** Removes the player from a lobby, or eliminates the player from a game. */
export function brHandlePlayerDisconnect(server: ServerContext, id: string, playerId: string): void {
  const lobby = server.brLobbies.get(id);
  const place = lobby?.players.findIndex((player) => player.playerId === playerId) ?? -1;
  if (!lobby || place < 0) return;
  endSilence(lobby, playerId);
  if (lobby.status === "waiting") {
    lobby.players.splice(place, 1);
    const heir = nextHost(lobby);
    if (heir) {
      if (lobby.host === playerId) lobby.host = heir.playerId;
      broadcastBrLobby(server, id);
    } else for (const table of [server.brLobbies, server.brSseClients, server.brSsePlayerMap]) table.delete(id);
  } else if (lobby.status === "playing" && !lobby.eliminatedIds.includes(playerId)) {
    lobby.eliminatedIds.push(playerId);
    if (lobby.currentRound?.status !== "active") return;
    broadcastBrLobby(server, id);
    brCheckRoundComplete(server, lobby);
  }
}
