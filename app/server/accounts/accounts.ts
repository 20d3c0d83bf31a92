// The accounts and the devices that may use them.
import type { IncomingMessage } from "node:http";
import { trackAnalytics } from "../operator/analytics.ts";
import { ELO_DEFAULT } from "../rankings/elo.ts";
import { countForSender } from "../request/request-rates.ts";
import { isSafePlayerId, loggable } from "../request/sanitize.ts";
import { markRankingsDirty, type ServerContext } from "../server-context.ts";
import { MAX_DEVICE_TOKENS, MAX_FORMER_DEVICES, MAX_RANKINGS_ENTRIES } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { HASH_LABELS, hashToken, hashTokenLegacy, safeTokenCompare, verifyToken } from "../state/server-secret.ts";
import { syncDevices } from "./account-devices.ts";

/** Entries with credentials can only be authenticated, not registered. Those without are only rows of a rating table. */
export const hasAccountCredentials = (entry: AccountEntry | undefined): boolean =>
  Boolean(
    entry?.tokenHash || entry?.tokenHashes?.length || entry?.accountToken || entry?.recoveryHash || entry?.recoveryCode,
  );

/** The entry in `deletedAccountIds` for one device of a deleted account. An entry without a device counts for all devices. */
export const deletedAccountKey = (server: ServerContext, playerId: string, deviceHash = ""): string =>
  hashToken(server, HASH_LABELS.deletedAccount + playerId + (deviceHash && `:${deviceHash}`));

/**
 * Whether the device with this token belonged to a deleted account. Other devices may register the same id again: otherwise
 * anybody who knows a player's id could register and delete it first, and lock him out for good.
 */
export function isDeletedAccount(server: ServerContext, playerId: string, token = ""): boolean {
  const { deletedAccountIds: deleted } = server;
  if (!deleted.size) return false;
  const isKept = (deviceHash?: string) => deleted.has(deletedAccountKey(server, playerId, deviceHash));
  return isKept() || (token !== "" && (isKept(hashToken(server, token)) || isKept(hashTokenLegacy(token))));
}

// Devices

/** The earliest registration comes first. */
export const authorizedDeviceHashes = ({ tokenHash, tokenHashes = [] }: AccountEntry): string[] =>
  [...new Set([tokenHash, ...tokenHashes])].filter((hash) => typeof hash === "string" && hash !== "") as string[];

/** Withdraws the access of a device. It returns only if somebody types the recovery code on it. */
export function disconnectDevice(entry: AccountEntry, hash: string): void {
  entry._disconnectedDevices = [...(entry._disconnectedDevices ?? []), hash].slice(-MAX_FORMER_DEVICES);
  if (entry.tokenHash === hash) delete entry.tokenHash;
  entry.tokenHashes = entry.tokenHashes?.filter((other) => other !== hash);
}

/**
 * A page sends its stored recovery code without asking the player. This restores devices that were replaced by newer ones, but
 * not disconnected devices.
 */
export const isDisconnected = (
  server: ServerContext,
  { _disconnectedDevices: disconnected = [] }: AccountEntry,
  token: string,
): boolean =>
  disconnected.length > 0 &&
  [hashToken(server, token), hashTokenLegacy(token)].some((hash) => disconnected.includes(hash));

/** If there are too many devices, those registered earliest lose their access. */
function authorize(entry: AccountEntry, hashes: string[]): void {
  const devices = [...new Set(hashes)];
  const former = [...new Set([...(entry._formerDevices ?? []), ...devices.slice(0, -MAX_DEVICE_TOKENS)])];
  if (former.length) entry._formerDevices = former.slice(-MAX_FORMER_DEVICES);
  entry.tokenHashes = devices.slice(-MAX_DEVICE_TOKENS);
  delete entry.tokenHash;
  delete entry.accountToken;
}

/**
 * The stored hash that belongs to the token. `hash` is the token's hash with the server's key; the stored one may have none.
 */
function deviceHashOf(server: ServerContext, entry: AccountEntry, token: string, hash: string): string | undefined {
  const hashes = authorizedDeviceHashes(entry);
  return (
    hashes.find((stored) => safeTokenCompare(stored, hash)) ??
    hashes.find((stored) => verifyToken(server, token, stored).match)
  );
}

/** Updates the last visit of a device. */
function touchAccountDevice(
  server: ServerContext,
  entry: AccountEntry,
  currentHash: string,
  request?: IncomingMessage,
  aliases?: ReadonlyMap<string, string>,
): void {
  syncDevices(entry, {
    hashes: authorizedDeviceHashes(entry),
    currentHash,
    userAgent: request?.headers["user-agent"],
    now: server.now(),
    aliases,
  });
  markRankingsDirty(server);
}

export function registerDeviceToken(
  server: ServerContext,
  entry: AccountEntry,
  token: string,
  request?: IncomingMessage,
): void {
  if (!token) return;
  const hash = hashToken(server, token);
  const known = deviceHashOf(server, entry, token, hash);
  const hashes = authorizedDeviceHashes(entry);
  authorize(entry, known ? hashes.map((other) => (other === known ? hash : other)) : [...hashes, hash]);
  touchAccountDevice(server, entry, hash, request, known ? new Map([[known, hash]]) : undefined);
}

/** Called before a recovery registers another device, so that a device whose token is stored in plain text keeps its access. */
export function preserveLegacyDevice(server: ServerContext, entry: AccountEntry): void {
  if (!entry.accountToken) return;
  authorize(entry, [hashToken(server, entry.accountToken), ...authorizedDeviceHashes(entry)]);
  syncDevices(entry, { hashes: authorizedDeviceHashes(entry), now: server.now() });
  markRankingsDirty(server);
}

/** An entry may contain its secrets in plain text. */
function hashPlainSecrets(server: ServerContext, entry: AccountEntry): void {
  if (entry.accountToken && !entry.tokenHash) {
    entry.tokenHash = hashToken(server, entry.accountToken);
    delete entry.accountToken;
    markRankingsDirty(server);
  }
  if (entry.recoveryCode && !entry.recoveryHash) {
    entry.recoveryHash = hashToken(server, entry.recoveryCode);
    delete entry.recoveryCode;
    markRankingsDirty(server);
  }
}

const MAX_PROVEN_TOKENS = 10_000;
/** Tokens of clients are shorter. Longer ones are not cached, so that they cannot fill the memory. */
const MAX_PROVEN_LENGTH = 200;

/** Caches the hash of a valid token: clients repeat it every few seconds, and hashing takes most of the time of a check. */
function noteProof({ provenTokens }: ServerContext, token: string, hash: string, playerId: string): void {
  if (provenTokens.has(token) || token.length > MAX_PROVEN_LENGTH) return;
  if (provenTokens.size >= MAX_PROVEN_TOKENS) provenTokens.clear();
  provenTokens.set(token, { hash, playerId });
}

/**
 * Whether the token belongs to a device of the account. With `request`, the device's name is updated, and the request is
 * counted for the account in the rate limits.
 */
export function validateAccount(
  server: ServerContext,
  playerId: string,
  token: string,
  request?: IncomingMessage,
): boolean {
  const entry = isSafePlayerId(playerId) && token ? server.rankings.get(playerId) : undefined;
  if (!entry || isDeletedAccount(server, playerId)) return false;
  hashPlainSecrets(server, entry);
  const hash = server.provenTokens.get(token)?.hash ?? hashToken(server, token);
  const known = deviceHashOf(server, entry, token, hash);
  if (!known) return false;
  noteProof(server, token, hash, playerId);
  if (request) countForSender(server, request, `account ${playerId}`);
  const isOldForm = known !== hash;
  if (isOldForm) {
    if (entry.tokenHash === known) entry.tokenHash = hash;
    entry.tokenHashes = entry.tokenHashes?.map((other) => (other === known ? hash : other));
  }
  touchAccountDevice(server, entry, hash, request, isOldForm ? new Map([[known, hash]]) : undefined);
  return true;
}

// Entries

const isEmpty = ({ wins, losses, _syncedProfile: profile }: AccountEntry): boolean =>
  !wins && !losses && !profile?.xp && !profile?.totalParties;

/** Evicts accounts without progress first, so that registering many accounts does not remove those of pupils. */
export function evictOldestRanking(server: ServerContext): void {
  const owners = new Set<string>();
  for (const { teacherId, parentIds = [] } of server.teacherClasses.values())
    for (const id of [teacherId, ...parentIds]) owners.add(id);
  let evicted: string | undefined;
  let lowest = Number.POSITIVE_INFINITY;
  for (const [id, entry] of server.rankings) {
    const isFree = !entry || (isEmpty(entry) && !owners.has(id));
    const rank = (Date.parse(entry?.lastPlayedAt) || 0) + (isFree ? 0 : Number.MAX_SAFE_INTEGER / 2);
    if (rank >= lowest || server.academy?.hasPlayer(id)) continue;
    evicted = id;
    lowest = rank;
  }
  if (evicted === undefined) return;
  for (const table of [server.rankings, server.weeklyScores, server.dailyScores, server.soloRankings])
    table.delete(evicted);
  console.log(`[Tallyfox] LRU eviction: ${loggable(evicted)} (rankings cap hit)`);
}

/** Limited, because rankings show this text to everybody. */
const MAX_NATIONALITY_LENGTH = 200;

function createEntry(server: ServerContext, playerId: string, playerName: string): AccountEntry {
  if (server.rankings.size >= MAX_RANKINGS_ENTRIES) evictOldestRanking(server);
  trackAnalytics(server, "new_player");
  const entry: AccountEntry = {
    playerName,
    elo: ELO_DEFAULT,
    wins: 0,
    losses: 0,
    lastPlayedAt: new Date(server.now()).toISOString(),
    tokenHash: "",
    recoveryHash: "",
    nationality: "",
  };
  server.rankings.set(playerId, entry);
  return entry;
}

/** Stores credentials only if the entry has none. An entry with credentials must be authenticated before. */
export function getOrCreateRanking(
  server: ServerContext,
  playerId: string,
  playerName = "",
  accountToken = "",
  recoveryCode = "",
  nationality = "",
): AccountEntry {
  const entry = server.rankings.get(playerId) ?? createEntry(server, playerId, playerName);
  if (playerName) entry.playerName = playerName;
  if (nationality) entry.nationality = nationality.slice(0, MAX_NATIONALITY_LENGTH);
  hashPlainSecrets(server, entry);
  if (!hasAccountCredentials(entry)) entry.tokenHash = hashToken(server, accountToken);
  if (!entry.recoveryHash) entry.recoveryHash = hashToken(server, recoveryCode);
  markRankingsDirty(server);
  return entry;
}
