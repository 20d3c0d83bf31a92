// What the server keeps about players: accounts, ratings, rankings, leagues.

/**
 * An account, or, without any credential, only a public rating row that gives no right to anybody. Fields that nobody
 * names here come from other versions and are written back as they were read.
 */
export interface AccountEntry {
  playerName: string;
  elo: number;
  wins: number;
  losses: number;
  /** ISO time. */
  lastPlayedAt: string;
  /** The one device of an older entry; gone once devices are registered. */
  tokenHash?: string;
  recoveryHash?: string;
  nationality: string;
  /** One per authorised device, earliest registration first. */
  tokenHashes?: string[];
  _devices?: AccountDeviceRow[];
  _syncedProfile?: SyncedProfile;
  _xpLedger?: unknown;
  _lastSyncedXp?: number;
  /** UTC day. */
  _lastDuelCardDate?: string;
  /** Plain text of very old entries: converted on sight, never written. */
  accountToken?: string;
  recoveryCode?: string;
  lastActiveAt?: string;
  createdAt?: string;
}

export interface AccountDeviceRow {
  deviceId: string;
  tokenHash: string;
  label: string;
  createdAt: string | null;
  lastSeenAt: string | null;
}

/** The cloud copy of a player's saved data. */
export interface SyncedProfile {
  [field: string]: unknown;
}

/** A row of the weekly (`weekStart`) or daily (`dayStart`) rating table. */
export interface EloPeriodEntry {
  playerName: string;
  elo: number;
  wins: number;
  losses: number;
  weekStart?: string;
  dayStart?: string;
}

export interface SoloRankingEntry {
  playerName: string;
  totalScore: number;
  weeklyScore: number;
  dailyScore: number;
  gamesPlayed: number;
  nationality: string;
  school: string;
  lastPlayedAt: string;
  weekStart: string;
  dayStart: string;
}

export interface AscensionEntry {
  allTimeScore: number;
  allTimeMaxLevel: number;
  allTimeMaxLevelLabel: string;
  gamesPlayed: number;
  weeklyScore: number;
  weeklyMaxLevel: number;
  weeklyMaxLevelLabel: string;
  /** Local week key. */
  weekStart: string;
  playerName: string;
  lastPlayedAt: string;
}

export interface LeagueMember {
  playerId: string;
  playerName: string;
  xp: number;
  lastActiveAt: string;
}

export interface League {
  id: string;
  tier: string;
  category: string;
  weekKey: string;
  players: Map<string, LeagueMember>;
}

export interface LeagueData {
  weekKey: string;
  leagues: Map<string, League>;
}

export interface PairingGrant {
  playerId: string;
  scope: "family" | "class";
  /** Milliseconds. */
  expiresAt: number;
  deviceHash: string;
}
