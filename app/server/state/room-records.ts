// Live rooms: classroom rooms, duels, arenas, permanent rooms and co-operative bosses. They are kept in memory only. The fields
// that players receive are typed in `rules/replies/`; fields that begin with an underscore never leave the server.
import type { ServerResponse } from "node:http";
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { TeacherChallenge } from "../../core/record/field-kinds.ts";
import type {
  ArenaLobby,
  CoopPlayerStats,
  CoopRoomView,
  DuelView,
  LevelRoom,
  NamedResult,
  DuelResult as ShownDuelResult,
} from "../../rules/replies/live-replies.ts";
import type { RoomPresence, RoomScore } from "../../rules/replies/room-replies.ts";
import type { CoopTeamworkState } from "../matches/coop-teamwork.ts";
import type { FollowedRoom } from "../matches/presence.ts";

export type EventStream = ServerResponse;

type RoomScoreEntry = Required<Omit<RoomScore, "rank">>;

/** `status` comes from the page, or is set by the server: "host", "connected", "finished", "left" or "idle". */
export type PresenceEntry = RoomPresence;

export type RoundResult = Omit<RoomScoreEntry, "roomName" | "updatedAt">;

export interface RoomRound {
  id: string;
  title: string;
  level: string;
  operation: string;
  style: string;
  startsAt: string;
  createdAt: string;
  status: "pending" | "active" | "finished";
  seed: number;
  teams: string[];
  results: Map<string, RoundResult>;
  submittedPlayerIds: string[];
  finishedAt?: string;
  /** The host has ended the round, and later results no longer count. */
  isClosed?: boolean;
  /** Totals of a round that was restored after a restart. Its single results are lost. */
  totals?: { playerCount: number; teams: TeamTotal[] };
}

export interface TeamTotal {
  teamName: string;
  score: number;
  players: number;
  accuracyTotal: number;
  accuracy: number;
}

export interface DuelResult extends ShownDuelResult {
  _abandoned?: boolean;
}

/** The offer of a rematch after a duel. */
export interface RematchOffer {
  /** By player id: the keyed hash of the token that accepted, and the time of its latest request. */
  accepted: Map<string, { hash: string; seenAt: number }>;
  expiresAt: number;
  nextRoomCode: string | null;
}

export interface DuelRecord extends DuelView, FollowedRoom {
  results?: Record<string, DuelResult>;
  _finishTimeout?: NodeJS.Timeout;
  _finishDeadline?: number;
  _rematch?: RematchOffer;
}

/**
 * `_openedFrom` is the network address of the creator: each address may open a limited number of such rooms. Duels have none,
 * because they are limited by account.
 */
export interface Opened {
  _openedFrom?: string | undefined;
}

export interface SharedRoom extends Opened {
  roomCode: string;
  mode: "classroom" | "duel";
  adminKey: string;
  /** By player id: the keyed hash of the member's access token. Empty in a duel. */
  memberAccess: Map<string, string>;
  teacherName: string;
  roomName: string;
  className: string;
  teacherChallenge: TeacherChallenge;
  teams: string[];
  session: { title: string; startedAt: string } | null;
  createdAt: string;
  updatedAt: string;
  players: Map<string, RoomScoreEntry>;
  participants: Map<string, PresenceEntry>;
  currentRound: RoomRound | null;
  roundHistory: RoomRound[];
  /** Set when the host has ended the lesson. Nobody can join the room afterwards. */
  endedAt?: string;
  duel?: DuelRecord;
}

export type DuelRoom = SharedRoom & { duel: DuelRecord };

/** The reader of an open event stream of the room. */
export type RoomReader = { teacher: true } | { teacher: false; playerId: string; tokenHash: string };

export interface MatchmakingEntry {
  playerId: string;
  playerName: string;
  level: string;
  supportsFriendlyRematch: boolean;
  joinedAt: number;
  lastSeenAt: number;
}

export interface PendingMatch {
  /** The message for the matched players, as JSON. */
  payload: string;
  createdAt: number;
}

export interface BrLobby extends Omit<ArenaLobby, "shownLevel">, Opened, FollowedRoom {
  createdAt: string;
  _roundTimeout?: NodeJS.Timeout;
  _nextRoundScheduled?: boolean;
  _nextRoundTimeout?: NodeJS.Timeout;
}

export interface PermanentRoom
  extends FollowedRoom,
    Omit<LevelRoom, "level" | "playerCount" | "players" | "submittedCount"> {
  level: Niveau;
  players: Map<string, { playerId: string; playerName: string; joinedAt: string }>;
  results: Map<string, NamedResult>;
}

export interface CoopRoom
  extends Opened,
    FollowedRoom,
    Omit<CoopRoomView, "playerStats" | "iAmHost" | "revision" | "teamwork"> {
  playerStats: Map<string, CoopPlayerStats>;
  _teamworkCapabilities: Map<string, boolean>;
  _answerReceipts: Map<string, Set<number>>;
  _revision: number;
  _teamwork?: CoopTeamworkState;
  _hostStreams: Set<EventStream>;
  _silence?: NodeJS.Timeout;
  createdAt: string;
}
