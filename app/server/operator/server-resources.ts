// The state of the machine for the operator.
import { statfs } from "node:fs/promises";
import { availableParallelism, cpus, freemem, hostname, loadavg, platform, release, totalmem, uptime } from "node:os";
import type { ServerContext } from "../server-context.ts";
import { RATE_LIMIT_WINDOW_MS } from "../server-limits.ts";
import { serverLoad } from "../state/capacity.ts";
import { getTodayAnalytics } from "./analytics.ts";

/**
 * Gives 0 for an empty whole, where the division would give NaN or Infinity.
 */
const percent = (part: number, whole: number): number => (whole ? Math.round((100 * part) / whole) : 0);

/**
 * A failure becomes an `error` field instead of an exception, so the rest of the report still
 * reaches the operator.
 */
async function readDisk({ dataDir: path }: ServerContext) {
  try {
    // `bavail` counts the blocks open to ordinary users, so blocks reserved for the system count
    // as used. With 1000 blocks and 250 available, 75 percent are used.
    const { bsize, blocks, bavail } = await statfs(path);
    const [total, available] = [bsize * blocks, bsize * bavail];
    return { path, total, available, used: total - available, percentUsed: percent(total - available, total) };
  } catch (error) {
    return { error: (error as Error).message || "impossible de lire le disque" };
  }
}

/**
 * All sizes are in bytes. The system figures cover the whole machine, the process figures only
 * this server.
 */
function readMemory() {
  const { rss, heapUsed, heapTotal } = process.memoryUsage();
  const [systemTotal, systemFree] = [totalmem(), freemem()];
  const systemUsed = systemTotal - systemFree;
  return {
    systemTotal,
    systemFree,
    systemUsed,
    systemPercentUsed: percent(systemUsed, systemTotal),
    processRss: rss,
    processHeapUsed: heapUsed,
    processHeapTotal: heapTotal,
  };
}

function readProcessors() {
  const cores = availableParallelism();
  // Rounded to two decimals. On Windows Node.js reports 0 for all three.
  const [load1 = 0, load5 = 0, load15 = 0] = loadavg().map((load) => Math.round(load * 100) / 100);
  // A load equal to the number of cores is 100 percent: on 4 cores, 3 gives 75, and 6 would give
  // 150 but is capped at 100.
  const busy = (load: number) => Math.min(percent(load, cores), 100);
  return {
    cores,
    model: cpus()[0]?.model || "unknown",
    loadAvg1: load1,
    loadAvg5: load5,
    loadAvg15: load15,
    percent1min: busy(load1),
    percent5min: busy(load5),
    percent15min: busy(load15),
  };
}

/**
 * Adds up the request counters of the windows that began within the last window length. Older
 * windows are left out whole, so the figure is an approximation.
 */
function countTraffic(server: ServerContext) {
  const start = server.now() - RATE_LIMIT_WINDOW_MS;
  // Creates today's entry if there is none yet, so this report can change the daily table.
  const today = getTodayAnalytics(server);
  let requestsLastMinute = 0;
  for (const { windowStart, count, accountCount, pageCount, fileCount } of server.rateLimitMap.values())
    if (windowStart > start) requestsLastMinute += count + accountCount + pageCount + fileCount;
  let sseClients = 0;
  // The outer map holds a group of streams per key, so its own size would be too low.
  for (const streams of server.sseClients.values()) sseClients += streams.size;
  return { requestsLastMinute, requestsToday: today.connections, uniqueIpsToday: today.uniqueIps.size, sseClients };
}

/**
 * Only the disk is waited for. Memory and processor are read before that, the traffic after it.
 * `percentUsed` of the accounts comes from `serverLoad`, not from the count beside it.
 */
export const serverResources = async (server: ServerContext) => ({
  memory: readMemory(),
  cpu: readProcessors(),
  disk: await readDisk(server),
  accounts: {
    count: server.rankings.size,
    bytes: server.rankings.stored.bytes,
    percentUsed: Math.round(serverLoad(server) * 100),
  },
  network: countTraffic(server),
  uptime: { process: Math.round(process.uptime()), system: Math.round(uptime()) },
  os: { platform: platform(), release: release(), hostname: hostname(), runtimeVersion: process.version },
});

export type ServerResources = Awaited<ReturnType<typeof serverResources>>;
