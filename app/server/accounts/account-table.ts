/*
 * Declares two sections of the stored server state: the table of accounts by player id, and the
 * set of keys for deleted accounts. OPEN names the members that the account table is told to keep
 * open.
 */
import { MAX_ACCOUNT_BYTES } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import type { OpenMembers } from "../state/packed-rows.ts";
import { createStoredSet, createStoredTable, section } from "../state/stored-table.ts";

/** The fields that lists, searches and checks read from every account. */
const OPEN: OpenMembers = {
  playerName: true,
  elo: true,
  wins: true,
  losses: true,
  nationality: true,
  lastPlayedAt: true,
  lastActiveAt: true,
  createdAt: true,
  tokenHash: true,
  tokenHashes: true,
  _devices: true,
  recoveryHash: true,
  recoveryCode: true,
  accountToken: true,
  _syncedProfile: {
    studentName: true,
    onlinePseudo: true,
    nationality: true,
    gender: true,
    age: true,
    school: true,
    classe: true,
    defaultLevel: true,
    xp: true,
    level: true,
    totalParties: true,
    badges: true,
    avatarId: true,
    activeTitle: true,
    lastPlayedDate: true,
    schoolWarConsent: true,
  },
};

/** Accounts in `overfull` have reached `maxBytes` and must not grow. */
export const rankings = section("rankings", () =>
  createStoredTable<AccountEntry>({ forget: "own rows", maxBytes: MAX_ACCOUNT_BYTES, open: OPEN }),
);

/**
 * Holds the hashes built by deletedAccountKey, not player ids. A lookup must therefore build its
 * key from the same player id and the same device mark.
 */
export const deletedAccountIds = section("deletedAccountIds", () => createStoredSet({ forget: "nobody" }));
