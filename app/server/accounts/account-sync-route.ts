// A device registers its account and sends the player's progress. The answer contains the merged progress of all devices.
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { ExperienceLedger, type LedgerSnapshot } from "../../core/record/xp-ledger.ts";
import { containsProfanity } from "../../rules/player-names.ts";
import { trackPlayerSync } from "../operator/analytics.ts";
import { logConnection } from "../operator/connection-log.ts";
import { submitXpToLeague } from "../rankings/leagues.ts";
import { getClientIp } from "../request/client-address.ts";
import { logSuspiciousActivity } from "../request/refusal-log.ts";
import { routes } from "../request/routes.ts";
import { isSafePlayerId, sanitizeText } from "../request/sanitize.ts";
import { myTurn } from "../request/turns.ts";
import { type Exchange, type JsonBody, markRankingsDirty, type ServerContext } from "../server-context.ts";
import { MAX_ACCOUNT_BYTES } from "../server-limits.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { hasRoomForAccounts, SERVER_IS_FULL } from "../state/capacity.ts";
import { countGrowth, mayGrow } from "../state/growth-share.ts";
import { hashToken } from "../state/server-secret.ts";
import { waitForDeviceWrite } from "./account-devices.ts";
import { type AccountExperience, acceptExperience } from "./account-experience.ts";
import {
  getOrCreateRanking,
  hasAccountCredentials,
  isDeletedAccount,
  registerDeviceToken,
  validateAccount,
} from "./accounts.ts";
import { clearIdentity } from "./identity-purge.ts";
import { checkAccountCreationRate, countAccountCreation } from "./new-accounts.ts";
import { guardedUniqueRecoveryCode } from "./recovery-codes.ts";
import { nameRefusal, syncedName } from "./synced-name.ts";
import { buildSyncedProfile, buildSyncReply } from "./synced-profile.ts";

const SAVING_FAILS =
  "La sauvegarde serveur est temporairement indisponible. Réessaie sans effacer tes données locales.";

interface SyncRequest {
  playerId: string;
  accountToken: string;
  playerName: string;
  nationality: string;
  recoveryCode: unknown;
  /** Missing when the device only registers. */
  snapshot?: UnknownRecord;
}

/** Returns the validated request, or the reason for refusing it. */
function readSyncRequest(body: JsonBody): SyncRequest | string {
  const { profileData: snapshot, recoveryCode } = body;
  if (Object.hasOwn(body, "profileData") && !isStorageRecord(snapshot)) return "Profil de sauvegarde invalide";
  const playerId = sanitizeText(body.playerId);
  const accountToken = sanitizeText(body.accountToken);
  const playerName = sanitizeText(body.playerName).slice(0, 200);
  const nationality = sanitizeText(body.nationality);
  if (!playerId || !accountToken) return "playerId et accountToken requis";
  if (playerName && containsProfanity(playerName)) return "Le pseudo contient un mot inapproprié";
  if (!isSafePlayerId(playerId)) return "Identifiant invalide";
  return { playerId, accountToken, playerName, nationality, recoveryCode, snapshot: snapshot as UnknownRecord };
}

/** If the id has no account yet, a new player is about to register it and must not inherit its academy school. */
async function leaveFormerSchool({ academy, rankings }: ServerContext, playerId: string): Promise<boolean> {
  if (!academy?.hasPlayer(playerId)) return true;
  if (rankings.atOnce(() => hasAccountCredentials(rankings.get(playerId)))) return true;
  try {
    await academy.removePlayer(playerId, { purge: true });
    return true;
  } catch {
    return false;
  }
}

async function synchronise(exchange: Exchange<"POST /api/account/sync">): Promise<true> {
  const { server, body, reply, refuse } = exchange;
  const sync = readSyncRequest(body);
  if (typeof sync === "string") return refuse(400, sync);
  await myTurn();
  const { playerId, accountToken } = sync;
  const isDeleted = () => isDeletedAccount(server, playerId, accountToken);
  if (isDeleted()) {
    const advice = "Compte supprimé. Crée une nouvelle identité pour te réinscrire.";
    return refuse(410, advice, "account_deleted");
  }
  if (!(await leaveFormerSchool(server, playerId)))
    return refuse(503, "L’ancienne école n’a pas pu être détachée. Réessaie l’inscription.");
  // Deposits at the school's market must be written first, because the merge of the academy room takes them into account.
  await server.academy?.flush();
  await waitForDeviceWrite(server, playerId);
  if (isDeleted()) return refuse(410, "Compte supprimé", "account_deleted");

  const lengthBefore = server.rankings.stored.lengthOf(playerId);
  const change = server.rankings.atOnce(() => applySync(exchange, sync));
  if (!change) return true;
  // Frees the data of the request before the write. Objects that live that long slow down the garbage collector.
  sync.snapshot = body.profileData = undefined;
  if (!(await server.saveRankings())) {
    // The new recovery code was never sent, so the next attempt must create another one.
    const entry = server.rankings.get(playerId);
    if (change.newRecoveryCode && entry?.recoveryHash === hashToken(server, change.newRecoveryCode))
      entry.recoveryHash = "";
    markRankingsDirty(server);
    return refuse(503, SAVING_FAILS);
  }
  countGrowth(exchange, playerId, server.rankings.stored.lengthOf(playerId) - lengthBefore);
  await myTurn();
  // After a deletion, the empty profile would erase the device's data.
  if (isDeleted()) return refuse(410, "Compte supprimé", "account_deleted");
  const stored = change.entry._syncedProfile ?? {};
  const profile = server.academy?.effectiveProfile(playerId, stored) ?? stored;
  // The games of other devices are the largest part of an account, so a device only asks for them when it is opened.
  const withGames = body.games === true;
  return reply({
    ...buildSyncReply(profile, change.newRecoveryCode, change.xpLedger, withGames),
    nameRefusal: nameRefusal(change.entry.playerName, sanitizeText(stored.onlinePseudo) || sync.playerName),
  });
}

interface SyncChange {
  entry: AccountEntry;
  newRecoveryCode: string | null;
  xpLedger?: LedgerSnapshot;
}

/** Applies the whole change synchronously. Nothing is changed until everything has been validated. */
function applySync(
  exchange: Exchange,
  { playerId, accountToken, playerName, nationality, recoveryCode, snapshot }: SyncRequest,
): SyncChange | undefined {
  const { server, request, refuse } = exchange;
  const known = server.rankings.get(playerId);
  const isNew = !hasAccountCredentials(known);
  if (!isNew && !validateAccount(server, playerId, accountToken, request)) {
    refuse(403, "Token invalide");
    return;
  }
  if (isNew && !checkAccountCreationRate(server, getClientIp(request))) {
    logSuspiciousActivity("new_accounts", request);
    refuse(429, "Trop de créations de comptes depuis ton adresse. Réessaie dans une heure.");
    return;
  }
  if (isNew && !hasRoomForAccounts(server)) {
    refuse(503, SERVER_IS_FULL);
    return;
  }
  // A new account takes nothing over from an entry without credentials.
  const account: Partial<AccountEntry> = isNew ? {} : known!;
  let experience: AccountExperience | undefined;
  try {
    if (snapshot) experience = acceptExperience(playerId, account, snapshot, server.now());
  } catch {
    const advice = "Conserve tes données locales et réessaie avec une version compatible.";
    refuse(400, `Journal d’expérience invalide. ${advice}`);
    return;
  }
  const progress = snapshot && {
    _xpLedger: experience?.ledger ?? account._xpLedger,
    _syncedProfile: buildSyncedProfile(server, playerId, account._syncedProfile ?? {}, snapshot, experience),
  };
  // The size after the change, which may also make the account smaller.
  const lengthAfter = () => Buffer.byteLength(JSON.stringify({ ...account, ...progress }));
  if (progress && server.rankings.overfull.has(playerId) && lengthAfter() > MAX_ACCOUNT_BYTES) {
    refuse(413, "Payload too large");
    return;
  }
  if (progress && !mayGrow(exchange, playerId, () => lengthAfter() - server.rankings.stored.lengthOf(playerId))) {
    refuse(503, SAVING_FAILS);
    return;
  }
  const hasCode = known?.recoveryHash || known?.recoveryCode;
  const choice = hasCode
    ? { code: "", replacement: null }
    : guardedUniqueRecoveryCode(exchange, playerId, recoveryCode);
  if (!choice) return;

  if (isNew) clearIdentity(server, playerId);
  const chosen = sanitizeText((progress?._syncedProfile ?? account._syncedProfile)?.onlinePseudo) || playerName;
  const shownName = syncedName(server, playerId, isNew ? undefined : known, chosen);
  const entry = getOrCreateRanking(server, playerId, shownName, accountToken, choice.code, nationality);
  // For other devices, `validateAccount` has already updated the list.
  if (isNew || entry.tokenHash) registerDeviceToken(server, entry, accountToken, request);
  if (isNew) countAccountCreation(server, getClientIp(request));
  entry.lastPlayedAt = new Date(server.now()).toISOString();
  if (progress) {
    Object.assign(entry, progress);
    trackPlayerSync(server, playerId, progress._syncedProfile);
    creditLeague(server, playerId, entry);
  }
  markRankingsDirty(server);
  logConnection(exchange, "account_sync", { playerId, playerName });
  // Read before the write, so that total and acknowledged events match even if another synchronisation arrives meanwhile.
  const xpLedger =
    experience?.xpLedger ?? (entry._xpLedger ? ExperienceLedger.snapshotServer(entry._xpLedger) : undefined);
  return { entry, newRecoveryCode: choice.replacement, xpLedger };
}

/** Credits the league with the experience since the last synchronisation. */
function creditLeague(server: ServerContext, playerId: string, entry: AccountEntry): void {
  const xp = entry._syncedProfile?.xp as number;
  submitXpToLeague(server, playerId, xp - (entry._lastSyncedXp ?? 0), entry.playerName);
  entry._lastSyncedXp = xp;
}

export const accountSyncRoute = routes({ "POST /api/account/sync": synchronise });
