import type { DuelRank } from "./live-replies.ts";

export interface RecoveredAccount {
  playerId: string;
  playerName: string;
  nationality: string;
  elo: number;
  rank: DuelRank;
  /** The progress that the server holds; null when no device has ever brought some. */
  profile: Record<string, unknown> | null;
}

export interface AccountDevice {
  deviceId: string;
  /** "Chrome · Windows". */
  label: string;
  /** ISO times; null: the server has never seen it itself. */
  createdAt: string | null;
  lastSeenAt: string | null;
  /** The one that asks. */
  current: boolean;
}

interface Devices {
  maxDevices: number;
  devices: AccountDevice[];
}

export interface PairingGrant {
  /** Only after a withdrawal; nothing else is there then. */
  revoked?: boolean;
  pairingCode?: string;
  scope?: "family" | "class";
  /** By the server's clock. */
  expiresAt?: string;
  ttlSeconds?: number;
  permissions?: Record<string, boolean>;
}

export interface AccountReplies {
  "POST /api/account/sync": {
    /** Another account had the old one. */
    newRecoveryCode: string | null;
    /** Why others do not read the name that the player has chosen; "" when they do. */
    nameRefusal: string;
    /** What all devices of the player reached, in two parts: `record-fields.ts` says how each field joins the device's. */
    serverStats: Record<string, unknown>;
    serverProfile: Record<string, unknown>;
  };
  /** What of him is gone. */
  "POST /api/account/delete": { deleted: string[] };
  "POST /api/account/recover": RecoveredAccount;
  /** The old recovery code opens nothing any more. */
  "POST /api/account/redeem-reset-code": RecoveredAccount & { newRecoveryCode: string };
  "GET /api/account/devices": Devices;
  "POST /api/account/devices/revoke": Devices;
  "POST /api/account/pairing-code": PairingGrant;
  /** The help code that the adult reads out; `remaining` more this month. */
  "POST /api/classes/reset-code-request": {
    resetCode: string;
    playerName: string;
    expiresAt: string;
    remaining: number;
  };
}
