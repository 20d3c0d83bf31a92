// Live rooms: classroom rooms, duels, battle royale, permanent rooms, co-operative bosses. Memory only.
import type { ServerResponse } from "node:http";
import type { Niveau } from "../../core/catalogue/tables.ts";
import type { TeacherChallenge } from "../../core/record/saved-data-types.ts";
import type { CoopTeamworkState } from "../matches/coop-teamwork.ts";
import type { getEloRank } from "../rankings/elo.ts";

export type EventStream = ServerResponse;

export interface WrongAnswer {
  question: string;
  expected: string;
  given: string;
}

export interface RoomScoreEntry {
  playerId: string;
  studentName: string;
  teamName: string;
  roomName: string;
  score: number;
  accuracy: number;
  level: string;
  updatedAt: string;
  wrongAnswers: WrongAnswer[];
}

export interface PresenceEntry {
  playerId: string;
  studentName: string;
  teamName: string;
  roomName: string;
  isTeacher: boolean;
  /** As sent; the server itself writes "host", "connected", "finished", "left" and "idle". */
  status: string;
  lastScore: number;
  updatedAt: string;
}

export interface RoundResult {
  playerId: string;
  studentName: string;
  teamName: string;
  score: number;
  accuracy: number;
  level: string;
  wrongAnswers: WrongAnswer[];
}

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
}

export interface DuelResult {
  playerId: string;
  score: number;
  accuracy: number;
  _abandoned?: boolean;
}

/** Fields that begin with an underscore never leave the server. */
export interface DuelStanding {
  elo: number;
  rank: ReturnType<typeof getEloRank>;
  wins: number;
  losses: number;
}

/** An invitation to play again, after the end. */
export interface RematchOffer {
  /** Player id → with which device he accepted, and when he last asked. */
  accepted: Map<string, { hash: string; seenAt: number }>;
  expiresAt: number;
  nextRoomCode: string | null;
}

/** Fields that begin with an underscore never leave the server. */
export interface DuelRecord {
  player1: string;
  player2: string;
  seed: number;
  level: string;
  status: "active" | "finished";
  friendly: boolean;
  rematchSupported: boolean;
  startsAt: string;
  results?: Record<string, DuelResult>;
  finishedAt?: string;
  eloChanges?: Record<string, number>;
  winner?: string | null;
  cardReward?: { winnerId: string; rarity: string | null; reason: string; accuracy: number };
  rankings?: Record<string, DuelStanding>;
  _finishTimeout?: NodeJS.Timeout;
  _finishDeadline?: number;
  _disconnectTimers?: Map<string, NodeJS.Timeout>;
  /** Who has no points because his device was silent, and gets them back with it. */
  _lost?: Set<string>;
  _rematch?: RematchOffer;
}

export interface SharedRoom {
  roomCode: string;
  mode: "classroom" | "duel";
  adminKey: string;
  /** Player id → keyed hash of the member's access token. A duel has none. */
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
  duel?: DuelRecord;
}

/** As whom an open stream reads a room. */
export type RoomReader = { teacher: true } | { teacher: false; playerId: string; tokenHash: string };

export interface DuelProgressEntry {
  score: number;
  question: number;
  total: number;
}

export interface MatchmakingEntry {
  playerId: string;
  playerName: string;
  level: string;
  supportsFriendlyRematch: boolean;
  joinedAt: number;
  lastSeenAt: number;
}

export interface PendingMatch {
  /** The MatchedEvent as JSON text. */
  payload: string;
  createdAt: number;
}

export interface BrResult {
  playerId: string;
  playerName: string;
  score: number;
  accuracy: number;
}

export interface BrRound {
  id: string;
  seed: number;
  level: string;
  operation: string;
  style: string;
  startsAt: string;
  status: "active" | "finished";
  results: Record<string, BrResult>;
  submittedPlayerIds: string[];
}

export interface BrLobby {
  id: string;
  host: string;
  status: "waiting" | "playing" | "finished";
  visibility: "public" | "private";
  startMode: "automatic" | "manual";
  players: { playerId: string; playerName: string; elo: number }[];
  eliminatedIds: string[];
  roundNum: number;
  currentRound: BrRound | null;
  level: string;
  operation: string;
  createdAt: string;
  _roundTimeout?: NodeJS.Timeout;
  _nextRoundScheduled?: boolean;
  _nextRoundTimeout?: NodeJS.Timeout;
}

export interface PermanentResult {
  playerId: string;
  playerName: string;
  score: number;
  accuracy: number;
}

export interface PermanentRoom {
  level: Niveau;
  phase: "joining" | "playing" | "results";
  roundNum: number;
  operation: string;
  style: string;
  seed: number;
  joinDeadline: string;
  roundEndsAt: string | null;
  players: Map<string, { playerId: string; playerName: string; joinedAt: string }>;
  results: Map<string, PermanentResult>;
  submittedPlayerIds: string[];
  lastResults: {
    roundNum: number;
    operation: string;
    style: string;
    players: (PermanentResult & { rank: number })[];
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
  /** The lowest application version that may see and play it. */
  minClientVersion?: string;
}

export interface CoopPlayerStats {
  score: number;
  correct: number;
  wrong: number;
  damageDealt: number;
}

export interface CoopRoom {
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
  playerStats: Map<string, CoopPlayerStats>;
  _teamworkCapabilities: Map<string, boolean>;
  _answerReceipts: Map<string, Set<number>>;
  _revision: number;
  _teamwork?: CoopTeamworkState;
  createdAt: string;
  startedAt: string | null;
  finishedAt: string | null;
}
