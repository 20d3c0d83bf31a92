// Creates a room server: its tables, stored state, services, timers and HTTP server.
import { createServer, type Server } from "node:http";
import { homedir } from "node:os";
import { join } from "node:path";
import { createDeletionWriter, forgetDeletedAccounts, forgetDeletedMembers } from "./accounts/deleted-accounts.ts";
import { createRecoveryLimiter } from "./accounts/recovery-limiter.ts";
import { endAllSilence } from "./matches/presence.ts";
import { migrateStoredAddresses } from "./operator/analytics.ts";
import { loadServerErrorsFromDisk, recordServerError, saveServerErrorsToDisk } from "./operator/error-journal.ts";
import { sampleOnlinePlayers } from "./operator/online-counts.ts";
import { closePublicObserver } from "./request/event-streams.ts";
import { createRequestHandler } from "./request/request-frame.ts";
import { markRankingsDirty, type RecoveryLimiterOptions, type ServerContext } from "./server-context.ts";
import { serverHooks } from "./server-hooks.ts";
import { createServerTables } from "./server-state.ts";
import { startTimers } from "./server-timers.ts";
import { academyOptions, conquestTransport } from "./services.ts";
import { claimFolder } from "./state/folder-claim.ts";
import type { SharedRoom } from "./state/room-records.ts";
import { holdRows } from "./state/row-holds.ts";
import { loadServerSecret } from "./state/server-secret.ts";
import { sweepAtStart } from "./state/start-sweep.ts";
import { loadRankingsFromDisk, noticeCopies } from "./state/state-file.ts";
import { createStateWriter } from "./state/state-writer.ts";

export interface RoomServerOptions {
  port?: number;
  /** By default all IPv4 interfaces, so that pupils on a school's network can reach a teacher's computer. */
  hostname?: string;
  /** If set, requests from pages opened as files on this computer must contain this key. */
  windowKey?: string;
  dataDir?: string;
  /** The site and the downloads are in this folder or the one above it. */
  programDir?: string;
  conquestOptions?: Record<string, unknown>;
  recoveryLimiterOptions?: Partial<RecoveryLimiterOptions>;
  now?: () => number;
}

export interface RoomServer extends Server {
  start(): Promise<RoomServer>;
  saveRankings(): Promise<boolean>;
  recordServerError(type: string, error: unknown, context?: string): void;
  /** Writes all pending changes. Must be awaited before the process ends, because closing the server does not wait for it. */
  flushPersistence(): Promise<void>;
  /** The live classroom rooms and duels. */
  roomState: Map<string, SharedRoom>;
}

function findDataDir(): string {
  if (process.env.TALLYFOX_DATA_DIR) return process.env.TALLYFOX_DATA_DIR;
  try {
    return join(homedir(), ".tallyfox-server");
  } catch {
    // Thrown for users without an entry in the system's list, such as service accounts.
    throw new Error(
      "Ce compte n'a pas de dossier personnel : choisissez un dossier de données avec TALLYFOX_DATA_DIR.",
    );
  }
}

function createLimiter(dataDir: string, secret: string, options?: Partial<RecoveryLimiterOptions>) {
  try {
    return createRecoveryLimiter({ ...options, filePath: join(dataDir, "recovery-limits.json"), secret });
  } catch {
    console.warn(
      "[Tallyfox] Protection de récupération indisponible ; les demandes de code seront refusées sans modifier son fichier.",
    );
    return null;
  }
}

/** Stops the timers of rooms, duels, lobbies and tournaments. */
function stopGameTimers(server: ServerContext): void {
  for (const timer of server.permanentPhaseTimers.values()) clearTimeout(timer);
  for (const timer of server.tournamentTimers.values()) clearTimeout(timer);
  for (const { duel } of server.sharedRooms.values()) {
    clearTimeout(duel?._finishTimeout);
    endAllSilence(duel);
  }
  for (const lobby of server.brLobbies.values()) {
    clearTimeout(lobby._roundTimeout);
    clearTimeout(lobby._nextRoundTimeout);
  }
}

function closeServices({ academy, conquest }: ServerContext): void {
  academy?.close();
  conquest?.close();
}

/**
 * Pupils' pages send a request every ten to fifteen seconds. With a shorter time, each request would need a new connection, and
 * whole classes would connect in the same second.
 */
const KEEP_ALIVE_MS = 75_000;
/** The number of connections that may wait while the server is busy. Further ones would be delayed by seconds. */
const BACKLOG = 4096;

export function createRoomServer(options: RoomServerOptions = {}): RoomServer {
  const {
    port = 31845,
    hostname = "0.0.0.0",
    dataDir = findDataDir(),
    programDir = import.meta.dirname,
    now = Date.now,
  } = options;
  // Called first, because a new secret would not fit a restored backup.
  noticeCopies(dataDir);
  const secret = loadServerSecret(dataDir);
  claimFolder(dataDir);
  const http = createServer({ keepAliveTimeout: KEEP_ALIVE_MS });
  const server: ServerContext = {
    ...createServerTables(),
    port,
    hostname,
    windowKey: options.windowKey,
    dataDir,
    programDir,
    http,
    secret,
    now,
    hooks: serverHooks,
    stateChanged: false,
    journalChanged: false,
    saveRankings: () => writer.saveRankings(),
    writeRankingsSnapshot: () => writer.writeRankingsSnapshot(),
    isSnapshotBehind: (forLong) => writer.isSnapshotBehind(forLong),
    saveChanges: () => writer.saveChanges(),
    findUntaken: () => writer.findUntaken(),
    writeFailure: () => writer.writeFailure(),
    saveDeletions: () => saveDeletions(),
    recoveryLimiter: createLimiter(dataDir, secret, { clock: now, ...options.recoveryLimiterOptions }),
    conquest: null,
    academy: null,
  };
  const { hooks } = server;

  loadServerErrorsFromDisk(server);
  const writer = createStateWriter(server, loadRankingsFromDisk(server));
  const saveDeletions = createDeletionWriter(server);
  forgetDeletedAccounts(server);
  sweepAtStart(server);
  if (migrateStoredAddresses(server))
    void server.saveRankings().then((written) => written || markRankingsDirty(server));

  // If something fails from here on, all timers and services must be stopped.
  let stopTimers = () => {};
  try {
    server.conquest = hooks.createConquestService({ now, ...options.conquestOptions, ...conquestTransport(server) });
    server.academy = hooks.createAcademyService(academyOptions(server));
    void forgetDeletedMembers(server);
    hooks.initPermanentRooms(server);
    sampleOnlinePlayers(server);
    stopTimers = startTimers(server);
  } catch (error) {
    closeServices(server);
    stopGameTimers(server);
    throw error;
  }

  http.on("request", createRequestHandler(server));
  http.once("close", () => {
    closeServices(server);
    stopTimers();
    for (const observer of [...server.observerCleanups.keys()]) closePublicObserver(server, observer);
    stopGameTimers(server);
    // Only if there are changes: a server that did not get its port must not overwrite the files of the running one.
    if (server.stateChanged) void server.saveChanges();
    if (server.journalChanged) void saveServerErrorsToDisk(server);
  });

  const roomServer: RoomServer = Object.assign(http, {
    roomState: server.sharedRooms,
    saveRankings: server.saveRankings,
    recordServerError: (type: string, error: unknown, context?: string) =>
      recordServerError(server, type, error, context),
    flushPersistence: () =>
      holdRows(server.rowHolds, async () => {
        // If writing the academy fails, the accounts must still be written.
        await server.academy?.flush().catch((error) => recordServerError(server, "academy", error));
        server.stateChanged = false;
        if (!(await server.saveChanges())) markRankingsDirty(server);
        await saveServerErrorsToDisk(server);
      }),
    start: () =>
      new Promise<RoomServer>((resolve, reject) => {
        http.once("error", reject);
        http.listen(port, hostname, BACKLOG, () => {
          http.off("error", reject);
          resolve(roomServer);
        });
      }),
  });
  return roomServer;
}
