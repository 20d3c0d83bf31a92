// What the operator of the server sees: analytics, online counts, connection log, error journal, notices.

export interface DailyAnalytics {
  /** UTC day. */
  date: string;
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
  totalPartiesReported: number;
  avgXp: number;
  avgLevel: number;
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

export interface OnlineSample {
  t: number;
  n: number;
}

export interface OnlineDayBucket {
  max: number;
  sum: number;
  count: number;
}

export interface ConnectionEvent {
  timestamp: string;
  type: string;
  ip: string;
  playerId: string;
  playerName: string;
  details: string;
}

export interface ServerErrorEntry {
  ts: string;
  type: string;
  message: string;
  stack: string | null;
  context: string | null;
}

export interface ReleaseNotice {
  active: boolean;
  minVersion: string;
  title: string;
  message: string;
  ctaUrl: string;
  ctaLabel: string;
  updatedAt: string;
}

export interface BetaSignup {
  email: string;
  name: string;
  role: string;
  date: string;
  ipHash: string;
  consent: true;
  consentDate: string;
}

export interface ParentalConsent {
  childPlayerId: string;
  parentEmail: string;
  childPseudo: string;
  status: string;
  createdAt: string;
  confirmedAt: string | null;
}

/** A count that starts again when its window is over. */
export interface WindowCount {
  count: number;
  windowStart: number;
}

/** Nothing once its window is over. One from before the clock was set back would last until the clock is there again. */
export const runningCount = <Entry extends WindowCount>(
  entry: Entry | undefined,
  windowMs: number,
  now: number,
): Entry | undefined => (entry && Math.abs(now - entry.windowStart) <= windowMs ? entry : undefined);

export interface RateLimitEntry extends WindowCount {
  /** Requests that the page makes by itself; `count` holds the others. */
  pageCount: number;
  /** 0: no ban. */
  bannedUntil: number;
}

export interface BlockedOrigin {
  count: number;
  firstSeen: number;
  lastSeen: number;
}

export interface ActiveSession {
  deviceId: string;
  timestamp: number;
  ip: string;
}
