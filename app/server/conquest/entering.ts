// Entering and leaving a room. A player can only be in one room at a time.
import { randomBytes } from "node:crypto";
import { createBoard } from "../../rules/conquest/board.ts";
import { LEVELS } from "../../rules/conquest/conquest-levels.ts";
import type { ConquestMode } from "../../rules/conquest/room-view.ts";
import { byTeam } from "../../rules/conquest/round.ts";
import { problem } from "../request/problem.ts";
import { countFrom, leavesShare } from "../rooms/network-share.ts";
import { generateRoomCode } from "../rooms/room-codes.ts";
import type { JsonBody } from "../server-context.ts";
import { activePlayers, bump, type ConquestHall, type ConquestRoom, emptyTurns, teamOfSeat } from "./conquest-room.ts";
import { advance, deleteRoom, finish, schedule } from "./timeline.ts";

export interface Identity {
  id: string;
  name: string;
}

const CODE = /^[A-Z2-9]{6}$/;
const MASCOT = /^[\w-]{1,48}$/;
const CAPACITIES: ReadonlyMap<unknown, number> = new Map([
  ["1v1", 2],
  ["2v2", 4],
]);

export const newMatchId = (): string => randomBytes(16).toString("hex");

export function getRoom(hall: ConquestHall, sent: unknown): ConquestRoom {
  const code = typeof sent === "string" ? sent.trim().toUpperCase() : "";
  if (!CODE.test(code)) throw problem(400, "Le code comporte six lettres ou chiffres.");
  const room = hall.rooms.get(code);
  if (!room) throw problem(404, "Cette salle n’existe plus. Crée ou rejoins une nouvelle partie.");
  advance(hall, room);
  return room;
}

/** For a page that does not know the code, because another device of the player has opened the room. */
export function ownRoom(hall: ConquestHall, playerId: string): ConquestRoom {
  const room = roomOf(hall, playerId);
  if (!room) throw problem(404, "Cette salle n’existe plus. Crée ou rejoins une nouvelle partie.");
  advance(hall, room);
  return room;
}

function roomOf({ rooms, memberships }: ConquestHall, playerId: string): ConquestRoom | undefined {
  return rooms.get(memberships.get(playerId) ?? "");
}

/** Leaves a finished match automatically. The player has to leave a running one first. */
function assertFreeMembership(hall: ConquestHall, playerId: string, wanted?: ConquestRoom): void {
  const room = roomOf(hall, playerId);
  if (!room || room === wanted) return;
  advance(hall, room);
  if (room.status !== "finished") throw problem(409, "Quitte d’abord ton autre salle de Conquête.");
  leaveRoom(hall, room, playerId);
}

/** Rooms without a request for this time are considered abandoned. */
const ABANDONED_MS = 600_000;

function makePlace(hall: ConquestHall, network: string): void {
  const { rooms, maxRooms, maxRoomsPerAddress: most, now } = hall;
  if (rooms.size >= maxRooms || countFrom(rooms, network) >= most)
    for (const room of rooms.values()) if (now() - room.updatedAt > ABANDONED_MS) deleteRoom(hall, room);
  const isUnused = ({ status }: ConquestRoom) => status === "lobby" || status === "finished";
  const close = (room: ConquestRoom) => deleteRoom(hall, room);
  if (rooms.size >= maxRooms || !leavesShare(hall, rooms, most, network, isUnused, close))
    throw problem(503, "Toutes les salles sont occupées. Réessaie dans un instant.");
}

function makeCode({ rooms }: ConquestHall): string {
  let code: string;
  do code = generateRoomCode();
  while (rooms.has(code));
  return code;
}

function takeSeat(hall: ConquestHall, room: ConquestRoom, { id, name }: Identity, seat: number, mascot: unknown): void {
  const mascotId = typeof mascot === "string" && MASCOT.test(mascot) ? mascot : "";
  const team = teamOfSeat(seat, room.teamOffset);
  room.players.set(id, { id, name, team, seat, mascotId, ready: true, left: false, lastSeen: hall.now() });
  hall.memberships.set(id, room.code);
  room.away.delete(id);
}

export function createRoom(
  hall: ConquestHall,
  player: Identity,
  { level, mode, mascotId }: JsonBody,
  network: string,
): ConquestRoom {
  if (!LEVELS.includes(level as string)) throw problem(400, "Choisis un niveau scolaire valide.");
  const capacity = CAPACITIES.get(mode);
  if (!capacity) throw problem(400, "Choisis une partie 1 contre 1 ou 2 contre 2.");
  const own = roomOf(hall, player.id);
  if (own) advance(hall, own);
  // The reply to the first request may have been lost.
  if (own?.hostId === player.id && own.status !== "finished" && own.level === level && own.mode === mode) return own;
  assertFreeMembership(hall, player.id);
  makePlace(hall, network);

  const time = hall.now();
  const room: ConquestRoom = {
    _openedFrom: network,
    code: makeCode(hall),
    matchId: newMatchId(),
    mode: mode as ConquestMode,
    level: level as string,
    capacity,
    hostId: player.id,
    status: "lobby",
    round: 0,
    teamOffset: 0,
    deadline: null,
    createdAt: time,
    updatedAt: time,
    revision: 1,
    players: new Map(),
    teams: emptyTurns(),
    board: createBoard(level as string),
    scores: byTeam(() => 0),
    alignmentBonus: byTeam(() => false),
    stats: new Map(),
    roundPlayers: [],
    away: new Set(),
    lastRound: null,
    result: null,
    previousMatch: null,
  };
  hall.rooms.set(room.code, room);
  takeSeat(hall, room, player, 0, mascotId);
  return room;
}

/** A player who already has a seat gets it again, even in a running match. */
export function joinRoom(hall: ConquestHall, room: ConquestRoom, player: Identity, { mascotId }: JsonBody): void {
  const players = activePlayers(room);
  if (players.some(({ id }) => id === player.id)) return;
  if (room.status !== "lobby") throw problem(409, "La partie a déjà commencé.");
  assertFreeMembership(hall, player.id, room);
  if (players.length >= room.capacity) throw problem(409, "Cette salle est complète.");
  const taken = new Set(players.map(({ seat }) => seat));
  let seat = 0;
  while (taken.has(seat)) seat++;
  for (const [id, former] of room.players) if (former.left && former.seat === seat) room.players.delete(id);
  takeSeat(hall, room, player, seat, mascotId);
  bump(hall, room);
}

export function leaveRoom(hall: ConquestHall, room: ConquestRoom, playerId: string): void {
  const player = room.players.get(playerId);
  if (!player || player.left) return;
  player.left = true;
  player.ready = false;
  room.away.delete(playerId);
  if (hall.memberships.get(playerId) === room.code) hall.memberships.delete(playerId);
  const [first] = activePlayers(room);
  if (!first) {
    deleteRoom(hall, room);
    return;
  }
  if (room.hostId === playerId) room.hostId = first.id;
  const isRunning = room.status === "playing" || room.status === "reveal";
  if (isRunning && !activePlayers(room, player.team).length) finish(hall, room, player.team === "red" ? "blue" : "red");
  else bump(hall, room);
  schedule(hall, room);
}

/** More than a minute, because a page in the background may poll only once a minute. */
const GONE_MS = 70_000;

/**
 * Frees the seats of closed pages in a lobby, and replaces a host whose page is closed. Only a player who was never silent
 * (`asking`) can cause this: when a whole class loses its network, the first one back must not shut out the others.
 */
export function freeSeats(hall: ConquestHall, room: ConquestRoom, asking: string): void {
  const players = activePlayers(room);
  const there = players.filter(({ lastSeen }) => hall.now() - lastSeen < GONE_MS);
  if (room.deadline !== null || there.length === players.length || !there.some(({ id }) => id === asking)) return;
  if (!there.some(({ id }) => id === room.hostId)) {
    room.hostId = there[0]!.id;
    bump(hall, room);
  }
  if (room.status !== "lobby") return;
  for (const player of players) {
    if (there.includes(player)) continue;
    leaveRoom(hall, room, player.id);
    room.away.add(player.id);
  }
}

/** A player who returns gets the former seat again, unless it was taken. */
export function returnToSeat(hall: ConquestHall, room: ConquestRoom, playerId: string): void {
  const player = room.players.get(playerId);
  if (!player?.left || !room.away.has(playerId) || hall.memberships.has(playerId)) return;
  player.left = false;
  room.away.delete(playerId);
  hall.memberships.set(playerId, room.code);
  bump(hall, room);
}

/** Removes every trace of a player whose account was deleted. */
export function removePlayer(hall: ConquestHall, playerId: string): void {
  for (const room of hall.rooms.values()) {
    leaveRoom(hall, room, playerId);
    room.players.delete(playerId);
    room.stats.delete(playerId);
    room.roundPlayers = room.roundPlayers.filter((id) => id !== playerId);
    room.away.delete(playerId);
    for (const { contributors } of Object.values(room.teams)) contributors.delete(playerId);
    delete room.result?.playerStats[playerId];
    delete room.previousMatch?.teams[playerId];
    delete room.previousMatch?.result.playerStats[playerId];
  }
  hall.memberships.delete(playerId);
  hall.rates.delete(playerId);
}
