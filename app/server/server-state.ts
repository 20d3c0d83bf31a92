// All tables of a room server. Keys are texts of users, such as a school named "constructor", so they are Maps.
import { randomBytes } from "node:crypto";
import type { DuelProgress } from "../rules/replies/live-replies.ts";
import type { PairingGrant } from "./state/account-records.ts";
import type { TeacherResetCode, Tournament } from "./state/class-records.ts";
import type {
  ActiveSession,
  BlockedOrigin,
  ConnectionEvent,
  OnlineSample,
  ParentalConsent,
  RateLimitEntry,
  ServerErrorEntry,
  WindowCount,
} from "./state/operation-records.ts";
import type {
  BrLobby,
  CoopRoom,
  EventStream,
  MatchmakingEntry,
  PendingMatch,
  PermanentRoom,
  RoomReader,
  SharedRoom,
} from "./state/room-records.ts";
import type { RowHolds } from "./state/row-holds.ts";
import { createStoredTables, type StoredTables, storedSections } from "./stored-sections.ts";

/** Lists that all servers of the process share. */
const processLists = {
  betaSignups: storedSections.betaSignups.create(),
  homeworkRequests: storedSections.homeworkRequests.create(),
  parentalConsents: new Map<string, ParentalConsent>(),
};

type Tables = ReturnType<typeof createServerTables>;
/** The state writer keeps references to the stored tables, so they must never be replaced, only changed. */
export type ServerTables = StoredTables & Omit<Tables, keyof StoredTables>;

export const createServerTables = () => ({
  ...createStoredTables(),
  ...processLists,

  rowHolds: new Set() as RowHolds,

  // Rate limits and abuse guards, by network address or player id
  rateLimitMap: new Map<string, RateLimitEntry>(),
  checkPseudoAttempts: new Map<string, WindowCount>(),
  newAccountsByIp: new Map<string, WindowCount>(),
  /** The bytes that an address or account has added within an hour. */
  growth: new Map<string, WindowCount>(),
  wrongFamilyCodes: new Map<string, WindowCount>(),
  blockedCorsOrigins: new Map<string, BlockedOrigin>(),
  lastSubmitMap: new Map<string, number>(),
  submitHistoryMap: new Map<string, number[]>(),
  activeSessionMap: new Map<string, ActiveSession>(),
  classroomJoinFailures: new Map<string, { count: number; until: number }>(),
  lastCounterSweep: 0,
  lastRoomSweep: 0,

  // Accounts
  /** Recently validated tokens, with their hashes and players. */
  provenTokens: new Map<string, { hash: string; playerId: string }>(),
  accountDeviceWrites: new Map<string, Promise<unknown>>(),
  /** When the next deletion of inactive players may begin, and the running one. */
  nextRankingCleanup: 0,
  rankingCleanupInProgress: null as Promise<void> | null,
  /** By keyed hash of the code. */
  accountPairingCodes: new Map<string, PairingGrant>(),

  // The operator's records
  onlineSamples: [] as OnlineSample[],
  connectionLogs: [] as ConnectionEvent[],
  serverErrors: [] as ServerErrorEntry[],
  /** Never stored, so that nobody can compute a visitor's pseudonym after the server has ended. */
  IP_HASH_SALT: randomBytes(16).toString("hex"),

  // Classroom rooms and duels, by room code
  sharedRooms: new Map<string, SharedRoom>(),
  sseClients: new Map<string, Set<EventStream>>(),
  sharedRoomReaders: new WeakMap<EventStream, RoomReader>(),
  duelSsePlayers: new Map<string, Map<EventStream, string>>(),
  duelProgress: new Map<string, Map<string, DuelProgress>>(),

  // Public observers, by player id, room code and lobby id
  matchmakingObservers: new Map<string, Set<EventStream>>(),
  duelObservers: new Map<string, Set<EventStream>>(),
  brObservers: new Map<string, Set<EventStream>>(),
  observerCleanups: new Map<EventStream, () => void>(),

  // Matchmaking, by player id
  matchmakingQueue: [] as MatchmakingEntry[],
  matchmakingWaiters: new Map<string, EventStream>(),
  pendingMatches: new Map<string, PendingMatch>(),

  // Battle royale by lobby id, permanent rooms by level, co-operative rooms by code
  brLobbies: new Map<string, BrLobby>(),
  brSseClients: new Map<string, Set<EventStream>>(),
  brSsePlayerMap: new Map<string, Map<EventStream, string>>(),
  permanentRooms: new Map<string, PermanentRoom>(),
  permanentRoomSseClients: new Map<string, Map<EventStream, string>>(),
  permanentPhaseTimers: new Map<string, NodeJS.Timeout>(),
  coopRooms: new Map<string, CoopRoom>(),
  coopSseClients: new Map<string, Set<EventStream>>(),
  coopSsePlayerMap: new Map<string, Map<EventStream, string>>(),

  // Tournaments and help codes
  tournaments: new Map<string, Tournament>(),
  tournamentTimers: new Map<string, NodeJS.Timeout>(),
  teacherResetCodes: new Map<string, TeacherResetCode>(),
  teacherResetMonthlyCount: new Map<string, { count: number; month: string }>(),
});
