// What the operator's page asks.
import { stat } from "node:fs/promises";
import { join } from "node:path";
import { askedLimit } from "../rankings/standings.ts";
import { routes } from "../request/routes.ts";
import type { Exchange } from "../server-context.ts";
import { BACKUP_RETENTION_DAYS, MAX_LOG_ENTRIES, SERVER_ERRORS_MAX } from "../server-limits.ts";
import { saveState } from "../server-timers.ts";
import { backupFolder, backupRankings, listBackups } from "../state/state-file.ts";
import { requireOperator } from "./admin-token.ts";
import { dashboard } from "./dashboard.ts";
import { saveServerErrorsToDisk } from "./error-journal.ts";
import { serverResources } from "./server-resources.ts";

/** What it finds goes to the operator alone. */
const forOperator =
  (work: (exchange: Exchange) => object | Promise<object>) =>
  async (exchange: Exchange): Promise<true> =>
    requireOperator(exchange) ? exchange.reply<object>(await work(exchange)) : true;

/** The newest first. Without a number they are all asked for. */
function latest<Entry>(entries: readonly Entry[], query: URLSearchParams, usual: number, max: number): Entry[] {
  return entries.slice(-askedLimit(query, query.has("limit") ? max : usual, max)).reverse();
}

function clearErrors({ server }: Exchange) {
  const cleared = server.serverErrors.splice(0).length;
  server.journalChanged = true;
  void saveServerErrorsToDisk(server);
  return { cleared };
}

function blockedOrigins({ server }: Exchange) {
  const blocked = Array.from(server.blockedCorsOrigins, ([origin, { count, firstSeen, lastSeen }]) => ({
    ...{ origin, count, firstSeen: new Date(firstSeen).toISOString(), lastSeen: new Date(lastSeen).toISOString() },
  }));
  return { total: blocked.length, blocked: blocked.sort((a, b) => b.count - a.count) };
}

/** What keeps the copies from being written or read is the operator's to mend, so he learns why. */
const withBackups =
  (work: (exchange: Exchange, dir: string) => Promise<object>) =>
  async (exchange: Exchange): Promise<true> => {
    if (!requireOperator(exchange)) return true;
    try {
      const dir = backupFolder(exchange.server);
      return exchange.reply<object>({ ...(await work(exchange, dir)), dir });
    } catch (error) {
      return exchange.refuse(500, (error as Error).message);
    }
  };

async function backUp({ server }: Exchange) {
  if (!(await saveState(server))) throw new Error(server.writeFailure());
  await backupRankings(server);
  return { backups: await listBackups(server) };
}

async function describeBackups({ server }: Exchange, dir: string) {
  const names = (await listBackups(server)).reverse();
  const backups = names.map(async (name) => {
    const { size, mtime } = await stat(join(dir, name));
    return { name, size, mtime: mtime.toISOString() };
  });
  return { backups: await Promise.all(backups), retentionDays: BACKUP_RETENTION_DAYS };
}

export const adminRoutes = routes({
  "GET /api/admin/resources": forOperator(({ server }) => serverResources(server)),
  "GET /api/admin/logs": forOperator(({ server: { connectionLogs }, query }) => ({
    logs: latest(connectionLogs, query, 100, MAX_LOG_ENTRIES),
    total: connectionLogs.length,
  })),
  "GET /api/admin/errors": forOperator(({ server: { serverErrors }, query }) => ({
    errors: latest(serverErrors, query, 50, SERVER_ERRORS_MAX),
    total: serverErrors.length,
  })),
  "POST /api/admin/errors/clear": forOperator(clearErrors),
  "GET /api/admin/cors-blocked": forOperator(blockedOrigins),
  "GET /api/admin/dashboard": forOperator(({ server }) => dashboard(server)),
  "POST /api/admin/backup-now": withBackups(backUp),
  "GET /api/admin/backups": withBackups(describeBackups),
});
