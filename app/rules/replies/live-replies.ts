// Replies about duels, arenas, permanent rooms and co-operative bosses, as their players may read them.
import type { Done, Stream } from "./done.ts";

interface Opponent {
  playerId: string;
  playerName: string;
  elo: number;
}

/** A duel that is about to begin. */
export interface DuelMatch {
  roomCode: string;
  seed: number;
  level: string;
  /** ISO time. */
  startsAt: string;
  /** Whether the duel leaves the players' ratings as they are. */
  friendly: boolean;
  opponent: Opponent;
}

/** Sent in the stream of a waiting player, and in the reply when the page asks for its place instead. */
export type MatchmakingNews =
  | ({ type: "matched" } & DuelMatch)
  /** `position`: place in the queue, from 1; 0: not in the queue. */
  | { type: "waiting" | "not_queued"; position: number; queueSize: number };

export interface DuelProgress {
  score: number;
  question: number;
  total: number;
}

export interface DuelResult {
  playerId: string;
  score: number;
  accuracy: number;
}

export interface NamedResult extends DuelResult {
  playerName: string;
}

export interface DuelRank {
  label: string;
  icon: string;
  color: string;
  min: number;
  elo: number;
}

export interface DuelStanding {
  elo: number;
  rank: DuelRank;
  wins: number;
  losses: number;
}

/** The records in it have the ids of the players as keys. */
export interface DuelView {
  player1: string;
  player2: string;
  seed: number;
  level: string;
  status: "active" | "finished";
  friendly: boolean;
  rematchSupported: boolean;
  startsAt: string;
  finishedAt?: string;
  results?: Record<string, DuelResult>;
  eloChanges?: Record<string, number>;
  /** The id of the winner; null: a draw. */
  winner?: string | null;
  /** `rarity` is null when the winner has already had the card of the day. */
  cardReward?: { winnerId: string; rarity: string | null; reason: string; accuracy: number };
  rankings?: Record<string, DuelStanding>;
}

export interface RematchNews {
  status: "expired" | "waiting" | "matched";
  /** Ids of the players who have accepted. */
  accepted: string[];
  expiresAt?: string;
  match?: DuelMatch;
}

export interface ArenaLobby {
  id: string;
  host: string;
  status: "waiting" | "playing" | "finished";
  visibility: "public" | "private";
  startMode: "automatic" | "manual";
  players: Opponent[];
  eliminatedIds: string[];
  roundNum: number;
  currentRound: {
    id: string;
    seed: number;
    level: string;
    operation: string;
    style: string;
    startsAt: string;
    status: "active" | "finished";
    results: Record<string, NamedResult>;
    submittedPlayerIds: string[];
  } | null;
  /** School level of the questions. */
  level: string;
  /** School level that the players chose and read. The questions may be of the next one. */
  shownLevel: string;
  operation: string;
}

export interface LevelRoom {
  level: string;
  phase: "joining" | "playing" | "results";
  roundNum: number;
  operation: string;
  style: string;
  seed: number;
  joinDeadline: string;
  roundEndsAt: string | null;
  playerCount: number;
  players: { playerId: string; playerName: string }[];
  submittedPlayerIds: string[];
  submittedCount: number;
  lastResults: {
    roundNum: number;
    operation: string;
    style: string;
    players: (NamedResult & { rank: number })[];
  } | null;
}

export interface CoopBoss {
  id: string;
  name: string;
  icon: string;
  image: string;
  hp: number;
  lives: number;
  niveauMin: string;
  theme: string;
  bossBadgeId: string;
  description: string;
  minClientVersion?: string;
}

export type TeamAction = "guard" | "attack";

/** The records in it have the ids of the players as keys. */
export interface CoopTeamwork {
  /** Present in rooms that number their questions. */
  schema?: number;
  enabled: boolean;
  /** Number of the shared action that is being charged. A vote names it, so that it cannot count for the next one. */
  cycle: number;
  guard: boolean;
  perPlayer: number;
  contributions: Record<string, number>;
  votes: Record<string, TeamAction>;
  used: Record<TeamAction, number>;
  charge: number;
  target: number;
}

export interface CoopPlayerStats {
  score: number;
  correct: number;
  wrong: number;
  damageDealt: number;
}

export interface CoopRoomView {
  code: string;
  bossId: string;
  bossName: string;
  bossIcon: string;
  bossImage: string | null;
  bossBadgeId: string | null;
  bossHp: number;
  bossMaxHp: number;
  sharedLives: number;
  sharedLivesMax: number;
  niveau: string;
  operation: string;
  hostId: string;
  hostName: string;
  guestId: string | null;
  guestName: string | null;
  status: "waiting" | "playing" | "finished";
  winner: "team" | "boss" | null;
  /** The id of the player who left before the end or was silent for too long. */
  leftBy?: string;
  playerStats: Record<string, CoopPlayerStats>;
  /** Missing in streams, which tell both players the same. */
  iAmHost?: boolean;
  /** ISO time. The page sends it back as the `runId` of its answers. */
  startedAt: string | null;
  finishedAt: string | null;
  revision: number;
  teamwork?: CoopTeamwork;
}

export interface LiveReplies {
  "POST /api/matchmaking/join": { position: number; queueSize: number };
  "DELETE /api/matchmaking/cancel/:playerId": Done;
  /** A stream of `MatchmakingNews`. */
  "GET /api/matchmaking/wait/:playerId": Stream;
  "GET /api/matchmaking/status/:playerId": MatchmakingNews;
  "POST /api/rooms/:code/duel-progress": { ignored?: boolean; progress: Record<string, DuelProgress> };
  "POST /api/rooms/:code/duel-finish": { duel: DuelView; rankings?: Record<string, DuelStanding> | null };
  /** `ignored`: nothing was done, because the request did not say who sent it. */
  "POST /api/rooms/:code/duel-abandon": { duel?: DuelView; ignored?: true };
  "GET /api/rooms/:code/events/poll": { type: string; duel?: DuelView; progress?: Record<string, DuelProgress> };
  "GET /api/rooms/:code/duel-rematch": RematchNews;
  "POST /api/rooms/:code/duel-rematch": RematchNews;

  "POST /api/battle-royale/create": { lobby: ArenaLobby };
  "POST /api/battle-royale/:id/join": { lobby: ArenaLobby };
  /** `ignored`: nothing was done, because the request did not say who sent it. */
  "POST /api/battle-royale/:id/start": { lobby: ArenaLobby; ignored?: true };
  "POST /api/battle-royale/:id/leave": Done;
  "GET /api/battle-royale/:id/events": Stream;
  "GET /api/battle-royale/:id/status": { lobby: ArenaLobby };
  "POST /api/battle-royale/:id/submit": { lobby: ArenaLobby };
  "GET /api/battle-royale/list": { lobbies: ArenaLobby[] };

  "GET /api/permanent-rooms/list": { rooms: LevelRoom[] };
  "POST /api/permanent-rooms/:level/join": { room: LevelRoom };
  "POST /api/permanent-rooms/:level/submit": { room: LevelRoom };
  "POST /api/permanent-rooms/:level/leave": Done;
  "GET /api/permanent-rooms/:level/events": Stream;

  "GET /api/coop/bosses": { bosses: CoopBoss[] };
  "POST /api/coop/create": { room: CoopRoomView };
  "POST /api/coop/join": { room: CoopRoomView };
  "POST /api/coop/start": { room: CoopRoomView };
  /** `duplicate`: the question had already been answered. */
  "POST /api/coop/submit": { room: CoopRoomView; duplicate?: boolean };
  "POST /api/coop/teamwork": { room: CoopRoomView; activated: TeamAction | null; duplicate: boolean };
  "POST /api/coop/leave": { alreadyGone?: boolean };
  "GET /api/coop/room/:code": { room: CoopRoomView };
  "GET /api/coop/events/:code": Stream;
}
