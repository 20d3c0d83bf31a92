// Daily statistics for the operator. Visitors are counted by a pseudonym that changes every day.

import { getDayKey } from "../period-keys.ts";
import { networkKey } from "../request/client-address.ts";
import { sanitizeNumber } from "../request/sanitize.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { MAX_ANALYTICS_DAYS } from "../server-limits.ts";
import type { SyncedProfile } from "../state/account-records.ts";
import { HASH_LABELS, hmac } from "../state/server-secret.ts";
import { type DailyAnalytics, type DownloadCounts, noDownloads } from "./analytics-table.ts";

/**
 * The day is part of the hashed text, so one address has the same pseudonym all day and a
 * different one the next day. The separator keeps the parts apart, so that different parts cannot
 * join into the same text.
 */
const hashDailyAnalyticsIp = (server: { secret: string }, address: string, day: string): string =>
  `ipd1:${hmac(server, [HASH_LABELS.analyticsVisitor, day, networkKey(address)].join("\0"))}`;

/**
 * Tells finished pseudonyms from older entries, so that the migration does not hash them again.
 */
const isVisitorId = (text: string) => /^ipd1:[\da-f]{64}$/.test(text);

const newDay = (date: string): DailyAnalytics => ({
  date,
  connections: 0,
  uniqueIps: new Set(),
  newPlayers: 0,
  gamesPlayed: 0,
  duels: 0,
  brGames: 0,
  siteVisits: 0,
  siteUniqueIps: new Set(),
  downloads: noDownloads(),
  activePlayers: new Set(),
  totalPartiesReported: 0,
  avgXp: 0,
  avgLevel: 0,
  _xpSum: 0,
  _levelSum: 0,
  _syncCount: 0,
});

/**
 * Creates the record on the first event of a UTC day, so callers can change the result directly.
 */
export function getTodayAnalytics({ dailyAnalytics, now }: ServerContext): DailyAnalytics {
  const date = getDayKey(now());
  const known = dailyAnalytics.get(date);
  if (known) return known;
  const today = newDay(date);
  dailyAnalytics.set(date, today);
  // The size is checked again for each key, so deletion stops as soon as the limit is met. One day
  // too many removes just the first key.
  for (const day of dailyAnalytics.keys()) if (dailyAnalytics.size > MAX_ANALYTICS_DAYS) dailyAnalytics.delete(day);
  return today;
}

const COUNTERS = {
  new_player: "newPlayers",
  game: "gamesPlayed",
  duel: "duels",
  br: "brGames",
  site_visit: "siteVisits",
} as const;

/**
 * `hasOwn` keeps inherited names such as "constructor" from being taken for a counter.
 */
const isCounted = (type: string): type is keyof typeof COUNTERS => Object.hasOwn(COUNTERS, type);

export function trackAnalytics(server: ServerContext, type: string, address = ""): void {
  const today = getTodayAnalytics(server);
  today.connections++;
  if (address) {
    // Uses the date of the record, not a new reading of the clock, so the pseudonym belongs to the
    // day it is stored under.
    const visitor = hashDailyAnalyticsIp(server, address, today.date);
    today.uniqueIps.add(visitor);
    if (type === "site_visit") today.siteUniqueIps.add(visitor);
  }
  // A stored day may lack a counter.
  if (isCounted(type)) today[COUNTERS[type]] = (today[COUNTERS[type]] || 0) + 1;
  // "download_apk" becomes "apk" and raises that counter. A type without the prefix stays
  // unchanged and is skipped, as is an unknown kind.
  const kind = type.replace(/^download_/, "");
  if (kind !== type && Object.hasOwn(today.downloads, kind)) today.downloads[kind as keyof DownloadCounts]++;
  markRankingsDirty(server);
}

/** The caller must mark the state as changed. */
export function trackPlayerSync(server: ServerContext, playerId: string, profile: SyncedProfile): void {
  const today = getTodayAnalytics(server);
  // A stored day may lack these fields, and adding to a missing number would give NaN from then
  // on.
  if (!today._syncCount) Object.assign(today, { _syncCount: 0, _xpSum: 0, _levelSum: 0, totalPartiesReported: 0 });
  today.activePlayers.add(playerId);
  today._syncCount++;
  today._xpSum += sanitizeNumber(profile.xp ?? 0);
  today._levelSum += sanitizeNumber(profile.level ?? 1, 1);
  today.avgXp = Math.round(today._xpSum / today._syncCount);
  // Rounded to one decimal: the levels 2, 3 and 3 give 8 / 3, which becomes 2.7. A profile without
  // a level counts as 1.
  today.avgLevel = Math.round((today._levelSum / today._syncCount) * 10) / 10;
  today.totalPartiesReported = Math.max(today.totalPartiesReported, sanitizeNumber(profile.totalParties ?? 0));
}

/**
 * Replaces stored addresses by pseudonyms and tells whether anything changed. A second run finds
 * only pseudonyms and changes nothing.
 */
export function migrateStoredAddresses(server: ServerContext): boolean {
  const migrate = (day: DailyAnalytics, field: "uniqueIps" | "siteUniqueIps"): boolean => {
    // Drops empty and non-text entries. The size comparison below notices this, so the day is
    // rewritten even if the rest are pseudonyms.
    const texts = [...day[field]].filter((text) => typeof text === "string" && text !== "");
    if (texts.length === day[field].size && texts.every(isVisitorId)) return false;
    // An old address is hashed with the day of its record, which gives the pseudonym it would have
    // received then.
    day[field] = new Set(
      texts.map((text) => (isVisitorId(text) ? text : hashDailyAnalyticsIp(server, text, day.date))),
    );
    return true;
  };
  let changed = false;
  server.dailyAnalytics.changeEach((day) => {
    // The array makes both calls run. With `||`, a change in the first field would skip the
    // second.
    const isOld = [migrate(day, "uniqueIps"), migrate(day, "siteUniqueIps")].includes(true);
    changed ||= isOld;
    return isOld;
  });
  return changed;
}
