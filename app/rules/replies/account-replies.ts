import type { DuelRank } from "./live-replies.ts";

export interface RecoveredAccount {
  playerId: string;
  playerName: string;
  nationality: string;
  elo: number;
  rank: DuelRank;
  /** The synchronised progress; null when no device has ever sent any. */
  profile: Record<string, unknown> | null;
}

export interface AccountDevice {
  deviceId: string;
  /** Browser and system, such as "Chrome · Windows". */
  label: string;
  /** ISO times; null when the server has not recorded them. */
  createdAt: string | null;
  lastSeenAt: string | null;
  /** Whether this is the device that sent the request. */
  current: boolean;
}

interface Devices {
  maxDevices: number;
  devices: AccountDevice[];
}

export interface PairingGrant {
  /** True in the reply to a withdrawal, which has no other field. */
  revoked?: boolean;
  pairingCode?: string;
  scope?: "family" | "class";
  /** ISO time by the server's clock. */
  expiresAt?: string;
  ttlSeconds?: number;
  permissions?: Record<string, boolean>;
}

export interface AccountReplies {
  "POST /api/account/sync": {
    /** Replaces the recovery code that the device sent, because another account has that one; null: the code stays. */
    newRecoveryCode: string | null;
    /** Why others do not read the name that the player has chosen; "" when they do. */
    nameRefusal: string;
    /** The account's merged progress in two parts. `record-fields.ts` says how each field joins the record of the device. */
    serverStats: Record<string, unknown>;
    serverProfile: Record<string, unknown>;
  };
  /** What was deleted, in French, such as "compte". */
  "POST /api/account/delete": { deleted: string[] };
  "POST /api/account/recover": RecoveredAccount;
  /** `newRecoveryCode` replaces the old recovery code, which is no longer valid. */
  "POST /api/account/redeem-reset-code": RecoveredAccount & { newRecoveryCode: string };
  "GET /api/account/devices": Devices;
  "POST /api/account/devices/revoke": Devices;
  "POST /api/account/pairing-code": PairingGrant;
  /** A help code that the adult reads out to the pupil. `remaining`: how many more the adult may ask for this month. */
  "POST /api/classes/reset-code-request": {
    resetCode: string;
    playerName: string;
    expiresAt: string;
    remaining: number;
  };
}
