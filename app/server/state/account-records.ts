// The records that the server keeps about players.

/**
 * An account. Without credentials it is only a public rating row, and nobody can log in to it. Unknown fields come from other
 * versions and are written back unchanged.
 */
export interface AccountEntry {
  playerName: string;
  elo: number;
  wins: number;
  losses: number;
  /** ISO time. */
  lastPlayedAt: string;
  /** A single device. Moved into `tokenHashes` when devices are registered. */
  tokenHash?: string;
  recoveryHash?: string;
  nationality: string;
  /** One per authorised device, earliest registration first. */
  tokenHashes?: readonly string[];
  _devices?: readonly AccountDeviceRow[];
  /** Hashes of devices that were replaced by newer ones, the latest last. */
  _formerDevices?: readonly string[];
  /** Hashes of devices that the player has disconnected, the latest last. Some are also in `_formerDevices`. */
  _disconnectedDevices?: readonly string[];
  _syncedProfile?: SyncedProfile;
  _xpLedger?: unknown;
  _lastSyncedXp?: number;
  /** A UTC day. */
  _lastDuelCardDate?: string;
  /** A secret in plain text. It is hashed when the entry is used, and never written. */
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

/** The server's copy of a player's saved data. */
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
  /** The network address that the grant was requested from. */
  _openedFrom?: string | undefined;
  playerId: string;
  scope: "family" | "class";
  /** In milliseconds. */
  expiresAt: number;
  deviceHash: string;
}
