// The statistics of the last hours and weeks for the operator's page.
import { DAY_MS, HOUR_MS } from "../../core/durations.ts";
import type { ServerContext } from "../server-context.ts";
import type { ConnectionEvent } from "../state/operation-records.ts";
import { schoolsSummary, schoolWarSummary } from "./admin-summaries.ts";
import { getTodayAnalytics } from "./analytics.ts";
import { noDownloads } from "./analytics-table.ts";
import { computeTotalOnline } from "./online-counts.ts";

const SHOWN_LOGS = 20;
const SHOWN_DAYS = 30;

/**
 * Empty or missing values are dropped first, so events without a player do not count as one more
 * player.
 */
const distinct = (texts: string[]): number => new Set(texts.filter(Boolean)).size;

/**
 * Counts in a Map, because on a plain object a type such as "constructor" would find an inherited
 * member instead of starting at 0.
 */
function countTypes(events: ConnectionEvent[]): Record<string, number> {
  const counts = new Map<string, number>();
  for (const { type } of events) counts.set(type, (counts.get(type) ?? 0) + 1);
  return Object.fromEntries(counts);
}

/**
 * Both periods are filtered from the same log, so they cover only the events that it still holds.
 */
function activity({ connectionLogs, now }: ServerContext) {
  // An event exactly `ms` old is already out. A timestamp that cannot be parsed gives NaN, which
  // fails the comparison, so that event is left out as well.
  const since = (ms: number) => connectionLogs.filter(({ timestamp }) => now() - Date.parse(timestamp) < ms);
  const count = (events: ConnectionEvent[]) => ({
    events: events.length,
    uniqueIps: distinct(events.map(({ ip }) => ip)),
  });
  const day = since(DAY_MS);
  return {
    last1h: count(since(HOUR_MS)),
    last24h: { ...count(day), uniquePlayers: distinct(day.map(({ playerId }) => playerId)), byType: countTypes(day) },
    recentLogs: connectionLogs.slice(-SHOWN_LOGS).reverse(),
  };
}

function analytics(server: ServerContext) {
  // Creates today's entry if there is none yet, so that it is listed too.
  getTodayAnalytics(server);
  // The dates sort correctly as text because they are written year first. The slice then keeps the
  // newest SHOWN_DAYS, still in ascending order.
  const days = [...server.dailyAnalytics.values()].sort((a, b) => (a.date < b.date ? -1 : 1)).slice(-SHOWN_DAYS);
  return days.map((day) => ({
    date: day.date,
    connections: day.connections,
    uniqueIps: day.uniqueIps.size,
    newPlayers: day.newPlayers,
    gamesPlayed: day.gamesPlayed,
    duels: day.duels,
    brGames: day.brGames,
    siteVisits: day.siteVisits || 0,
    siteUniqueIps: day.siteUniqueIps.size,
    activePlayers: day.activePlayers.size,
    avgXp: day.avgXp || 0,
    avgLevel: day.avgLevel || 0,
    totalPartiesReported: day.totalPartiesReported || 0,
    downloads: { ...noDownloads(), ...day.downloads },
  }));
}

function onlinePlayers(server: ServerContext) {
  // Each entry is a pair of day and bucket. The average is made only here: a sum of 10 over 4
  // samples gives 2.5, shown as 3, and a bucket without samples gives 0.
  const days = [...server.onlineDailyBuckets].sort(([a], [b]) => (a < b ? -1 : 1)).slice(-SHOWN_DAYS);
  return {
    current: computeTotalOnline(server).total,
    hourly: server.onlineSamples,
    daily: days.map(([date, { max, sum, count }]) => ({ date, max, avg: count ? Math.round(sum / count) : 0, count })),
  };
}

/**
 * Building this is not purely a read: the analytics part can add today's entry to the daily table.
 */
export const dashboard = (server: ServerContext) => ({
  server: { uptime: process.uptime(), memory: process.memoryUsage(), runtimeVersion: process.version },
  ...activity(server),
  totals: {
    accounts: server.rankings.size,
    soloPlayers: server.soloRankings.size,
    rooms: server.sharedRooms.size,
    brLobbies: server.brLobbies.size,
  },
  schoolWar: schoolWarSummary(server),
  schools: schoolsSummary(server),
  analytics: analytics(server),
  onlinePlayers: onlinePlayers(server),
});

export type Dashboard = ReturnType<typeof dashboard>;
