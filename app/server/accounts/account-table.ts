import { MAX_ACCOUNT_BYTES } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import type { OpenMembers } from "../state/packed-rows.ts";
import { createStoredSet, createStoredTable, section } from "../state/stored-table.ts";

/** What lists, searches and checks ask of every account. */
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

/** An account in `overfull` must not grow any more. */
export const rankings = section("rankings", () =>
  createStoredTable<AccountEntry>({ forget: "own rows", maxBytes: MAX_ACCOUNT_BYTES, open: OPEN }),
);

export const deletedAccountIds = section("deletedAccountIds", () => createStoredSet({ forget: "nobody" }));
