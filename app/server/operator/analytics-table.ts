/*
 * Defines the statistics of one day and the stored table that holds them by date. In memory,
 * visitors and players are sets, so a repeated visit counts once. JSON cannot represent sets, so
 * they become arrays when written and sets again when read.
 */
import { removeKeys } from "../state/departures.ts";
import { createStoredTable, section } from "../state/stored-table.ts";

export interface DailyAnalytics {
  /** A UTC day. */
  date: string;
  /**
   * Goes up with every tracked event, whatever its type.
   */
  connections: number;
  uniqueIps: Set<string>;
  newPlayers: number;
  gamesPlayed: number;
  duels: number;
  brGames: number;
  siteVisits: number;
  siteUniqueIps: Set<string>;
  downloads: DownloadCounts;
  activePlayers: Set<string>;
  /**
   * The highest total that a single synced profile has reported that day, not a sum over players.
   */
  totalPartiesReported: number;
  avgXp: number;
  avgLevel: number;
  /**
   * The sums and the count behind the averages. They count syncs, so a player who syncs twice
   * weighs twice.
   */
  _xpSum: number;
  _levelSum: number;
  _syncCount: number;
}

export interface DownloadCounts {
  exe: number;
  dmg: number;
  apk: number;
  appimage: number;
  deb: number;
  ios: number;
}

export const noDownloads = (): DownloadCounts => ({ exe: 0, dmg: 0, apk: 0, appimage: 0, deb: 0, ios: 0 });

type SetField = "uniqueIps" | "siteUniqueIps" | "activePlayers";
/**
 * The lists are optional, because a stored day may lack them; it then gets empty sets.
 */
type StoredDay = Omit<DailyAnalytics, SetField> & { [field in SetField]?: string[] };

/** The keys are UTC days. */
export const dailyAnalytics = section("dailyAnalytics", () =>
  createStoredTable<DailyAnalytics, StoredDay>({
    // Written less often, because the list of visitors changes with every new one.
    isLate: true,
    // Only this set contains player ids. The other two hold pseudonyms of addresses, which do not
    // lead to a player.
    forget: ({ activePlayers }, departure) => removeKeys(activePlayers, departure),
    keyOf: ({ date }) => date,
    write: (day) => ({
      ...day,
      uniqueIps: [...day.uniqueIps],
      siteUniqueIps: [...day.siteUniqueIps],
      activePlayers: [...day.activePlayers],
      downloads: day.downloads ?? noDownloads(),
    }),
    read: (day) => ({
      ...day,
      uniqueIps: new Set(day.uniqueIps),
      siteUniqueIps: new Set(day.siteUniqueIps),
      activePlayers: new Set(day.activePlayers),
      downloads: day.downloads ?? noDownloads(),
    }),
  }),
);
