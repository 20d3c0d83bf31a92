// The records of a conquest and what is asked of them everywhere. Rooms live in memory only: a match lasts five minutes.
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

/** What a camp does in the present round. */
export interface ConquestTeamTurn {
  selectedCell: number | null;
  calculation: ConquestCalculation | null;
  /** Grows with each command of the camp. A command that names an older version is refused. */
  calculationVersion: number;
  committed: boolean;
  /** Who made a step of the calculation. */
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
  /** End of the running phase. */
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
  /** Who was there when the round began. */
  roundPlayers: string[];
  /**
   * Players whose pages no longer ask. During a round the partner makes both steps until the next round. In a lobby the seat
   * is free, and the player gets it back if nobody has taken it.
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
  /** Idle time after which a room is deleted. */
  roomTtlMs: number;
  maxRooms: number;
  /** Forty players of a school may each open one; nobody takes them all. */
  maxRoomsPerAddress: number;
  /** Off: a room moves on only when somebody reads it. */
  timers: boolean;
}

/** All rooms of one server. */
export interface ConquestHall extends ConquestOptions {
  readonly rooms: Map<string, ConquestRoom>;
  /** Player → code of the one room he is in. */
  readonly memberships: Map<string, string>;
  /** Player → his actions since `start`. The earliest window stands first. */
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

/** A page asks every second. After a short fault of its network it may wait for ten. */
const AWAY_MS = 12_000;

/**
 * Nobody waits for a partner who is not there. `asking` has been there all the time: when a whole class loses its network,
 * the first one back does not shut out the others.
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

/** Partners take turns at the steps, and the first step falls to the other one in the next round. */
export function currentActor(room: ConquestRoom, team: ConquestTeam): ConquestPlayer | undefined {
  const members = activePlayers(room, team).filter(({ id }) => !room.away.has(id));
  const steps = room.teams[team].calculation?.steps.length ?? 0;
  return members[(room.round - 1 + steps) % members.length];
}

export function bump(hall: ConquestHall, room: ConquestRoom): void {
  room.revision++;
  room.updatedAt = hall.now();
}
