// The record that every function of the room server gets as its first parameter.

import type { IncomingMessage, Server, ServerResponse } from "node:http";
import type { AcademyReplies } from "../rules/replies/academy-replies.ts";
import type { ConquestReplies } from "../rules/replies/conquest-replies.ts";
import type { Line, Replies } from "../rules/replies/replies.ts";
import type { Asker, SentField, SentLine } from "../rules/replies/requests.ts";
import type { ServerTables } from "./server-state.ts";
import type { AccountEntry, SyncedProfile } from "./state/account-records.ts";
import type { MatchmakingEntry, SharedRoom } from "./state/room-records.ts";

export type JsonBody = Record<string, unknown>;

/**
 * A request with the functions to answer it. It can be destructured: `({ server, body, reply }) => …`. Routes of the page name
 * their line, `Exchange<"POST /api/coop/leave">`, other routes the fields of their reply.
 */
export type Exchange<Asked extends Line | object = never> = ExchangeWith<
  Asked extends Line ? Replies[Asked] : Asked,
  [Asked] extends [never] ? string : Asked extends SentLine ? SentField<Asked> | Asker : string
>;

interface ExchangeWith<Fields, Sent extends string> {
  readonly server: ServerContext;
  readonly request: IncomingMessage;
  readonly response: ServerResponse;
  readonly method: string;
  readonly path: string;
  readonly query: URLSearchParams;
  /** The parsed body. POST routes in a table get it already read; otherwise it is empty until `readBody` was called. */
  readonly body: Record<Sent, unknown>;
  /** Undefined when the body could not be read. The request has then been answered. */
  readBody(): Promise<JsonBody | undefined>;

  // These functions return true, which means "answered" in route families.

  /** Sends status 200 with `ok` and these fields. */
  readonly reply: (fields: Fields) => true;
  /** `error` is a French text for the player, `code` is for the client program. */
  refuse(status: number, error: string, code?: string): true;

  // The credential comes from the header, the query or the body.

  /** False when a refusal was sent. */
  requirePlayer(playerId: string): boolean;
  /** For routes that also answer without an account: false when no credential was sent, null after a refusal. */
  optionalPlayer(playerId: string): boolean | null;
}

/** Answers the request and returns true, or returns false for the next family. */
export interface RouteFamily<Lines extends Line = never> {
  (exchange: Exchange<object>): boolean | Promise<boolean>;
  /** Only for the type check: the requests of the page that this family answers. */
  readonly lines?: Lines;
}

export interface StateWriter {
  /** True when all changes are on disk, which a route must await before it confirms them. Failures are logged. */
  saveRankings(): Promise<boolean>;
  /** Like `saveRankings`, for the end of the program: writes nothing if the disk is up to date. */
  saveChanges(): Promise<boolean>;
  /** Like `saveRankings`, but writes the complete state into `rankings.json`, for reading or copying that file. */
  writeRankingsSnapshot(): Promise<boolean>;
  /** Whether `rankings.json` lacks changes that are in the journal. `forLong`: whether it should have them by now. */
  isSnapshotBehind(forLong?: boolean): boolean;
  /** The reason of the last failed write, with advice for the operator; "" after a success. */
  writeFailure(): string;
  /** Searches for rows that were changed without having been handed out, so that the next write includes them. */
  findUntaken(): Promise<void>;
}

export interface ServerContext extends ServerTables, StateWriter {
  readonly port: number;
  readonly hostname: string;
  /** Identifies the desktop window. Public servers have none. */
  readonly windowKey?: string | undefined;
  readonly dataDir: string;
  /** The folder of the program. The site and the downloads are next to it. */
  readonly programDir: string;
  readonly http: Server;
  readonly hooks: ServerHooks;
  /** The key of all stored hashes. It must never be logged or sent. */
  readonly secret: string;
  /** Milliseconds since 1970. All rules use this clock. */
  now(): number;
  /** Whether there are changes that are not in the state file. Set by `markRankingsDirty`. */
  stateChanged: boolean;
  /** Like `stateChanged`, for the error journal. */
  journalChanged: boolean;
  /** Writes the list of deleted accounts to its own file. True when it is complete on disk. */
  saveDeletions(): Promise<boolean>;
  /** Null when its file cannot be used. Every attempt is then refused. */
  recoveryLimiter: RecoveryLimiter | null;
  conquest: ConquestService | null;
  academy: AcademyService | null;
}

/** Must be called after every change of a table that is stored in the state file. */
export const markRankingsDirty = (server: ServerContext): void => {
  server.stateChanged = true;
};

/** The functions are set in `server-hooks.ts`. */
export interface ServerHooks {
  /** Sends the current state of the room to all its readers. */
  broadcastRoom(server: ServerContext, room: SharedRoom): void;
  initPermanentRooms(server: ServerContext): void;
  /** Creates the room of two players and informs both. */
  createDuel(server: ServerContext, first: MatchmakingEntry, second: MatchmakingEntry): unknown;
  createConquestService(options: ConquestTransport & Record<string, unknown>): ConquestService;
  createAcademyService(options: AcademyOptions): AcademyService;
}

export interface RecoveryLimiterOptions {
  filePath: string;
  secret: string;
  clock?: () => number;
  limits?: Record<string, number>;
  platform?: string;
}

export interface RecoveryLimiter {
  begin(address: string, apart?: string): { ok: true; ticket: string } | { ok: false; retryAfterSeconds: number };
  finish(ticket: string, success: boolean): boolean;
}

/** Functions that the server provides to services, which handle their paths themselves. */
export interface ServiceTransport<Identity> {
  /** Authenticates the player named in the body or the query. Undefined when a refusal was sent. */
  authenticate(exchange: Exchange): Identity | undefined;
}

export type ConquestTransport = ServiceTransport<{ id: string; name: string }>;

export interface ConquestService {
  handle: RouteFamily<keyof ConquestReplies>;
  removePlayer(playerId: string): void;
  close(): void;
}

export interface AcademyOptions extends ServiceTransport<{ id: string; isCurrent(): boolean }> {
  dataDir: string;
  now(): number;
  /** Whether expired data may be deleted. False while the clock is not trusted. */
  mayEnd(): boolean;
  /** For reading only. */
  getProfile(playerId: string): SyncedProfile | undefined;
  /** When the player last used the program on any device, in milliseconds; 0 when unknown. */
  lastActivity(playerId: string): number;
  /** Reports why the schools could not be written. */
  reportFailure(reason: string): void;
}

export interface AcademyService {
  handle: RouteFamily<keyof AcademyReplies>;
  hasPlayer(playerId: string): boolean;
  /** All players with academy data. */
  players(): string[];
  removePlayer(playerId: string, options?: { purge?: boolean }): Promise<unknown>;
  resolveRoom(playerId: string, candidates: unknown[]): unknown;
  effectiveProfile(playerId: string, profile: AccountEntry["_syncedProfile"] | null): SyncedProfile | null | undefined;
  flush(): Promise<void>;
  /** Writes everything into the file that is copied for the daily backup. */
  writeWhole(): Promise<void>;
  close(): void;
}
