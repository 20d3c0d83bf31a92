// The one record that every function of the room server takes first.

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
 * One request and its answer: all that a route needs. It may be taken apart: `({ server, body, reply }) => …`. A route
 * names its line, `Exchange<"POST /api/coop/leave">`, or the fields that it replies with when our page never asks it.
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
  /** What the client sent; empty until it has been read. A POST route of a table finds it read. */
  readonly body: Record<Sent, unknown>;
  /** Nothing: it could not be read, and the request has been answered. */
  readBody(): Promise<JsonBody | undefined>;

  // Each gives true, "answered", which is what a route hands back.

  /** Status 200 and `ok`, with these fields beside it. */
  readonly reply: (fields: Fields) => true;
  /** `error`: a French sentence for the person in front of the client. `code`: what the client acts on. */
  refuse(status: number, error: string, code?: string): true;

  // The account's credential comes from the header, the address or the body that has been read.

  /** False after a refusal. */
  requirePlayer(playerId: string): boolean;
  /** For routes that also serve strangers: false without any credential, null after a refusal. */
  optionalPlayer(playerId: string): boolean | null;
}

/** Answers the request and says so, or leaves it to the next family. */
export interface RouteFamily<Lines extends Line = never> {
  (exchange: Exchange<object>): boolean | Promise<boolean>;
  /** Only the type check reads it: what of the page's requests is answered here. */
  readonly lines?: Lines;
}

export interface StateWriter {
  /** True: everything until now is on the disk; a route that promises so awaits it. False: it is not, as the log says. */
  saveRankings(): Promise<boolean>;
  /** The same for the end of the program: writes nothing when the disk holds everything. */
  saveChanges(): Promise<boolean>;
  /** The same, and all of it stands in `rankings.json` itself, for whoever reads or copies that file. */
  writeRankingsSnapshot(): Promise<boolean>;
  /** Whether something is on the disk that `rankings.json` lacks; `forLong`: and should go there by now. */
  isSnapshotBehind(forLong?: boolean): boolean;
  /** Why the last write failed, and what the operator can do; empty when it did not. */
  writeFailure(): string;
  /** Looks for rows that were changed without having been taken from their table: the next write holds them then. */
  findUntaken(): Promise<void>;
}

export interface ServerContext extends ServerTables, StateWriter {
  readonly port: number;
  readonly hostname: string;
  /** With which the desktop window proves itself; the server of an operator has none. */
  readonly windowKey?: string | undefined;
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
  /** The list of deleted accounts, in its own file; true: it holds them all. */
  saveDeletions(): Promise<boolean>;
  /** Null: its file cannot be used, and every attempt is refused. */
  recoveryLimiter: RecoveryLimiter | null;
  conquest: ConquestService | null;
  academy: AcademyService | null;
}

/** Call it after every change of a table that the state file keeps. */
export const markRankingsDirty = (server: ServerContext): void => {
  server.stateChanged = true;
};

/** `server-hooks.ts` names the functions. */
export interface ServerHooks {
  /** Sends everybody who reads the room its present state. */
  broadcastRoom(server: ServerContext, room: SharedRoom): void;
  initPermanentRooms(server: ServerContext): void;
  /** Makes the room of two players and announces it to both. */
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

/** What the server lends to a service that answers its own paths. */
export interface ServiceTransport<Identity> {
  /** Whom the body, or else the address, names. Nothing: the request has been answered. */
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
  /** Whether what has had its time may go: not while the clock is in doubt. */
  mayEnd(): boolean;
  /** To look at only. */
  getProfile(playerId: string): SyncedProfile | undefined;
  /** When he last used the program, on any device; 0: nobody knows. */
  lastActivity(playerId: string): number;
  /** Why the schools could not be written. */
  reportFailure(reason: string): void;
}

export interface AcademyService {
  handle: RouteFamily<keyof AcademyReplies>;
  hasPlayer(playerId: string): boolean;
  /** Everybody whom it knows. */
  players(): string[];
  removePlayer(playerId: string, options?: { purge?: boolean }): Promise<unknown>;
  resolveRoom(playerId: string, candidates: unknown[]): unknown;
  effectiveProfile(playerId: string, profile: AccountEntry["_syncedProfile"] | null): SyncedProfile | null | undefined;
  flush(): Promise<void>;
  /** Everything into the one file that is copied every day. */
  writeWhole(): Promise<void>;
  close(): void;
}
