// The records of a conquest and the functions that many files need. Rooms are kept in memory only, because a match lasts five
// minutes.
import type { ByTeam, ConquestCell, ConquestTeam } from "../../rules/conquest/board.ts";
import type { ConquestCalculation } from "../../rules/conquest/calculation.ts";
import type {
  ConquestMode,
  ConquestPlayerStats,
  ConquestPreviousMatch,
  ConquestResult,
  ConquestRound,
  ConquestSeat,
  ConquestStatus,
} from "../../rules/conquest/room-view.ts";
import { byTeam } from "../../rules/conquest/round.ts";
import type { Opened } from "../state/room-records.ts";

export interface ConquestPlayer extends Omit<ConquestSeat, "present" | "away"> {
  lastSeen: number;
}

/** The state of a camp in the current round. */
export interface ConquestTeamTurn {
  selectedCell: number | null;
  calculation: ConquestCalculation | null;
  /** Increases with each command of the camp. Commands that name an older version are refused. */
  calculationVersion: number;
  committed: boolean;
  /** The players who have made a step of the calculation. */
  contributors: Set<string>;
}

export interface ConquestRoom extends Opened {
  readonly code: string;
  matchId: string;
  readonly mode: ConquestMode;
  readonly level: string;
  readonly capacity: number;
  hostId: string;
  status: ConquestStatus;
  round: number;
  teamOffset: number;
  /** The end of the current phase. */
  deadline: number | null;
  readonly createdAt: number;
  updatedAt: number;
  revision: number;
  readonly players: Map<string, ConquestPlayer>;
  teams: ByTeam<ConquestTeamTurn>;
  board: ConquestCell[];
  scores: ByTeam<number>;
  alignmentBonus: ByTeam<boolean>;
  readonly stats: Map<string, ConquestPlayerStats>;
  /** The players who were present when the round began. */
  roundPlayers: string[];
  /**
   * Players whose pages do not poll any more. During a round the partner makes both steps until the next round. In a lobby the
   * seat is free, and the player gets it back if nobody has taken it.
   */
  readonly away: Set<string>;
  lastRound: ConquestRound | null;
  result: ConquestResult | null;
  previousMatch: ConquestPreviousMatch | null;
  timer?: NodeJS.Timeout;
}

export interface ConquestOptions {
  now: () => number;
  roundMs: number;
  revealMs: number;
  /** The idle time after which a room is deleted. */
  roomTtlMs: number;
  maxRooms: number;
  /** The limit for one address. Forty pupils of a school can each open a room, but one address cannot use up all rooms. */
  maxRoomsPerAddress: number;
  /** If false, a room only advances when somebody reads it. */
  timers: boolean;
}

/** All rooms of one server. */
export interface ConquestHall extends ConquestOptions {
  readonly rooms: Map<string, ConquestRoom>;
  /** For each player, the code of the room that the player is in. */
  readonly memberships: Map<string, string>;
  /** For each player, the number of actions since `start`. Sorted by `start`, the earliest first. */
  readonly rates: Map<string, { start: number; count: number }>;
  isClosed: boolean;
}

export const emptyTurns = (): ByTeam<ConquestTeamTurn> =>
  byTeam(() => ({
    selectedCell: null,
    calculation: null,
    calculationVersion: 0,
    committed: false,
    contributors: new Set(),
  }));

export const teamOfSeat = (seat: number, teamOffset: number): ConquestTeam =>
  (seat + teamOffset) % 2 === 0 ? "red" : "blue";

const bySeat = (first: ConquestPlayer, second: ConquestPlayer) => first.seat - second.seat;

export const everybody = ({ players }: ConquestRoom): ConquestPlayer[] => [...players.values()].sort(bySeat);

export const activePlayers = (room: ConquestRoom, team?: ConquestTeam): ConquestPlayer[] =>
  everybody(room).filter((player) => !player.left && (!team || player.team === team));

const PRESENT_MS = 30_000;

export const isPresent = ({ now }: ConquestHall, { left, lastSeen }: ConquestPlayer): boolean =>
  !left && now() - lastSeen < PRESENT_MS;

/** A page polls every second, but may wait for ten seconds after a network error. */
const AWAY_MS = 12_000;

/**
 * Marks silent partners as away, so that nobody waits for them. Only a player who was never silent (`asking`) can cause this:
 * when a whole class loses its network, the first one back must not shut out the others.
 */
export function leaveOutAbsent(hall: ConquestHall, room: ConquestRoom, asking: string): void {
  const isSilent = ({ lastSeen }: ConquestPlayer) => hall.now() - lastSeen > AWAY_MS;
  const player = room.players.get(asking);
  if (room.status !== "playing" || !player || isSilent(player) || room.away.has(asking)) return;
  for (const partner of activePlayers(room, player.team)) {
    if (room.away.has(partner.id) || !isSilent(partner)) continue;
    room.away.add(partner.id);
    bump(hall, room);
  }
}

/** Partners make the steps in turn. In the next round the other partner begins. */
export function currentActor(room: ConquestRoom, team: ConquestTeam): ConquestPlayer | undefined {
  const members = activePlayers(room, team).filter(({ id }) => !room.away.has(id));
  const steps = room.teams[team].calculation?.steps.length ?? 0;
  return members[(room.round - 1 + steps) % members.length];
}

export function bump(hall: ConquestHall, room: ConquestRoom): void {
  room.revision++;
  room.updatedAt = hall.now();
}
