// The one record that every function of the room server takes first.
import type { IncomingMessage, Server, ServerResponse } from "node:http";
import type { ServerTables } from "./server-state.ts";
import type { AccountEntry, SyncedProfile } from "./state/account-records.ts";
import type { MatchmakingEntry, SharedRoom } from "./state/room-records.ts";

export type JsonBody = Record<string, unknown>;

/** Answers the request and says so, or leaves it to the next family. */
export type RouteHandler = (request: IncomingMessage, response: ServerResponse, url: URL) => Promise<boolean>;
export type RouteFamily = (server: ServerContext) => RouteHandler;

export interface ServerContext extends ServerTables {
  readonly port: number;
  readonly hostname: string;
  readonly dataDir: string;
  /** Where the program lies; the site and the downloads lie beside it. */
  readonly programDir: string;
  readonly http: Server;
  readonly hooks: ServerHooks;
  /** The key of every stored hash. Never logged, never sent. */
  readonly secret: string;
  /** Milliseconds since the epoch; every rule asks this clock. */
  now(): number;
  /** The state has changes that its file lacks. Set it through `markRankingsDirty`. */
  stateChanged: boolean;
  /** The same for the error journal. */
  journalChanged: boolean;
  /** Writes the state file; false when that failed (and was logged). A route that promises durability awaits it. */
  saveRankings(): Promise<boolean>;
  /** Null: its file cannot be used, and every attempt is refused. */
  recoveryLimiter: RecoveryLimiter | null;
  conquest: ConquestService | null;
  academy: AcademyService | null;
}

/** Call it after every change of a table that the state file keeps. */
export const markRankingsDirty = (server: ServerContext): void => {
  server.stateChanged = true;
};

/** What the rooms, the conquest and the academy will do. `server-hooks.ts` names the functions. */
export interface ServerHooks {
  /** Sends everybody who reads the room its present state. */
  broadcastRoom(server: ServerContext, room: SharedRoom): void;
  initPermanentRooms(server: ServerContext): void;
  /** Makes the room of two players and announces it to both. Null until there are duels: everybody stays in the queue. */
  createDuel: ((server: ServerContext, first: MatchmakingEntry, second: MatchmakingEntry) => unknown) | null;

  /** Null until the service exists. */
  createConquestService: ((options: ConquestTransport & Record<string, unknown>) => ConquestService) | null;
  createAcademyService: ((options: AcademyOptions) => AcademyService) | null;
}

export interface RecoveryLimiterOptions {
  filePath: string;
  secret: string;
  clock?: () => number;
  limits?: Record<string, number>;
  platform?: string;
}

export interface RecoveryLimiter {
  begin(address: string): { ok: true; ticket: string } | { ok: false; retryAfterSeconds: number };
  finish(ticket: string, success: boolean): boolean;
}

/** What the server lends to a service that answers its own paths. */
export interface ServiceTransport<Identity> {
  readJsonBody(request: IncomingMessage, response: ServerResponse): Promise<JsonBody | undefined>;
  sendJson(response: ServerResponse, status: number, payload: object): unknown;
  /** Nothing: the request has been answered. */
  authenticate(
    request: IncomingMessage,
    response: ServerResponse,
    url: URL,
    body?: JsonBody,
  ): Identity | undefined | Promise<Identity | undefined>;
}

export type ConquestTransport = ServiceTransport<{ id: string; name: string }>;

export interface ConquestService {
  handle: RouteHandler;
  removePlayer(playerId: string): void;
  close(): void;
}

export interface AcademyOptions extends ServiceTransport<{ id: string; isCurrent(): boolean }> {
  dataDir: string;
  getProfile(playerId: string): SyncedProfile | undefined;
}

export interface AcademyService {
  handle: RouteHandler;
  hasPlayer(playerId: string): boolean;
  removePlayer(playerId: string, options?: { purge?: boolean }): Promise<unknown>;
  resolveRoom(playerId: string, candidates: unknown[]): unknown;
  effectiveProfile(playerId: string, profile: AccountEntry["_syncedProfile"] | null): SyncedProfile | null | undefined;
  flush(): Promise<void>;
  close(): void;
}
