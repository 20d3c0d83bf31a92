// What the server keeps about players.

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
  tokenHashes?: readonly string[];
  _devices?: readonly AccountDeviceRow[];
  /** Hashes of devices that had to make room for others, the latest last. */
  _formerDevices?: readonly string[];
  /** Hashes of devices that the player has disconnected, the latest last. Some stand in the other list too. */
  _disconnectedDevices?: readonly string[];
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
  school?: string;
  classe?: string;
  level?: number;
  xp?: number;
  streakDays?: number;
  bestStreak?: number;
  activeTitle?: string;
  avatarId?: string;
  syncedAt?: string;
  academyRoom?: unknown;
  academyRun?: unknown;
  [field: string]: unknown;
}

export interface PairingGrant {
  /** The network of who asked for it. */
  _openedFrom?: string | undefined;
  playerId: string;
  scope: "family" | "class";
  /** Milliseconds. */
  expiresAt: number;
  deviceHash: string;
}
