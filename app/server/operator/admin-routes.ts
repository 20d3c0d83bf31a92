// The routes of the operator's page.
import { stat } from "node:fs/promises";
import { join } from "node:path";
import { askedLimit } from "../rankings/standings.ts";
import { unaskedRoutes } from "../request/routes.ts";
import type { Exchange } from "../server-context.ts";
import { BACKUP_RETENTION_DAYS, MAX_LOG_ENTRIES, SERVER_ERRORS_MAX } from "../server-limits.ts";
import { saveState } from "../server-timers.ts";
import type { ConnectionEvent, ServerErrorEntry } from "../state/operation-records.ts";
import { backupFolder, backupRankings, listBackups } from "../state/state-file.ts";
import { requireOperator } from "./admin-token.ts";
import { type Dashboard, dashboard } from "./dashboard.ts";
import { saveServerErrorsToDisk } from "./error-journal.ts";
import { type ServerResources, serverResources } from "./server-resources.ts";

/**
 * A route may answer at once or later. `withBackups` relies on this, because it wraps its route in
 * an async function.
 */
type Route<Fields extends object> = (exchange: Exchange<Fields>) => true | Promise<true>;

/** Runs the route only for the authenticated operator. */
const forOperator =
  <Fields extends object>(route: Route<Fields>): Route<Fields> =>
  (exchange) =>
    !requireOperator(exchange) || route(exchange);

/** The newest entries first. Without a `limit` in the query, there are `usual` ones. */
function latest<Entry>(entries: readonly Entry[], query: URLSearchParams, usual: number, max: number): Entry[] {
  // The lists grow at the end, so the last entries are taken and reversed; `slice` copies, which
  // leaves the stored list in its order. With 60 errors and no limit, the reply runs from the 60th
  // down to the 11th. If the query has a limit, `max` takes the place of `usual` as the fallback.
  return entries.slice(-askedLimit(query, query.has("limit") ? max : usual, max)).reverse();
}

function clearErrors({ server, reply }: Exchange<{ cleared: number }>): true {
  // Empties the array in place, so that other code holding the same array sees it empty too, and
  // counts what was removed.
  const cleared = server.serverErrors.splice(0).length;
  server.journalChanged = true;
  // The reply does not wait for the disk. The flag is set first, so the journal already counts as
  // changed when the save starts.
  void saveServerErrorsToDisk(server);
  return reply({ cleared });
}

interface BlockedOrigin {
  origin: string;
  count: number;
  /** ISO time. */
  firstSeen: string;
  /**
   * ISO time, like `firstSeen`. The server's own record is converted for the reply.
   */
  lastSeen: string;
}

/**
 * `total` counts different origins, not blocked requests: one origin blocked five times adds 1 to
 * the total and has a `count` of 5.
 */
function blockedOrigins({ server, reply }: Exchange<{ total: number; blocked: BlockedOrigin[] }>): true {
  const blocked = Array.from(server.blockedCorsOrigins, ([origin, { count, firstSeen, lastSeen }]) => ({
    origin,
    count,
    firstSeen: new Date(firstSeen).toISOString(),
    lastSeen: new Date(lastSeen).toISOString(),
  }));
  // The most frequent origin comes first. Origins with equal counts stay in the order in which
  // they were recorded.
  blocked.sort((a, b) => b.count - a.count);
  return reply({ total: blocked.length, blocked });
}

/** Answers with the reason if the backups cannot be read or written, because the operator can solve the problem. */
const withBackups = <Fields extends object>(route: Route<Fields>): Route<Fields> =>
  forOperator<Fields>(async (exchange) => {
    try {
      // The `await` is needed: without it, a rejected promise would leave the function before
      // `catch` could turn it into a reply.
      return await route(exchange);
    } catch (error) {
      // The operator's token has been checked before this point, so nobody else gets to see the
      // message.
      return exchange.refuse(500, (error as Error).message);
    }
  });

async function backUp({ server, reply }: Exchange<{ backups: string[]; dir: string }>): Promise<true> {
  // The current state is saved first, and no backup is made if that fails. The thrown reason
  // becomes the 500 reply of `withBackups`.
  if (!(await saveState(server))) throw new Error(server.writeFailure());
  await backupRankings(server);
  return reply({ backups: await listBackups(server), dir: backupFolder(server) });
}

/**
 * The size is in bytes and `mtime` is an ISO time, both read from the file itself.
 */
interface Backups {
  backups: { name: string; size: number; mtime: string }[];
  retentionDays: number;
  dir: string;
}

async function describeBackups({ server, reply }: Exchange<Backups>): Promise<true> {
  const dir = backupFolder(server);
  const names = (await listBackups(server)).reverse();
  // The files are examined at the same time, and `Promise.all` keeps their order. If one cannot be
  // read, for example because it has just been deleted, the whole request fails with that reason.
  const backups = names.map(async (name) => {
    const { size, mtime } = await stat(join(dir, name));
    return { name, size, mtime: mtime.toISOString() };
  });
  return reply({ backups: await Promise.all(backups), retentionDays: BACKUP_RETENTION_DAYS, dir });
}

/**
 * Every route here is wrapped in `forOperator`, directly or through `withBackups`, and a new one
 * needs the same. In the logs and errors, `total` is the number of stored entries, which can
 * exceed the number returned.
 */
export const adminRoutes = unaskedRoutes({
  "GET /api/admin/resources": forOperator<ServerResources>(async ({ server, reply }) =>
    reply(await serverResources(server)),
  ),
  "GET /api/admin/logs": forOperator<{ logs: ConnectionEvent[]; total: number }>(
    ({ server: { connectionLogs }, query, reply }) =>
      reply({
        logs: latest(connectionLogs, query, 100, MAX_LOG_ENTRIES),
        total: connectionLogs.length,
      }),
  ),
  "GET /api/admin/errors": forOperator<{ errors: ServerErrorEntry[]; total: number }>(
    ({ server: { serverErrors }, query, reply }) =>
      reply({
        errors: latest(serverErrors, query, 50, SERVER_ERRORS_MAX),
        total: serverErrors.length,
      }),
  ),
  "POST /api/admin/errors/clear": forOperator(clearErrors),
  "GET /api/admin/cors-blocked": forOperator(blockedOrigins),
  "GET /api/admin/dashboard": forOperator<Dashboard>(({ server, reply }) => reply(dashboard(server))),
  "POST /api/admin/backup-now": withBackups(backUp),
  "GET /api/admin/backups": withBackups(describeBackups),
});
