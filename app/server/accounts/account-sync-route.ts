// A device registers its account and brings the progress of its player; the answer holds what all his devices reached.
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
  /** None: the device only registers. */
  snapshot?: UnknownRecord;
}

/** The request, or why it is refused. */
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

/** A player who registers an id that nobody owned does not inherit its school. */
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
  // A deposit at the school's market must be in the room that the merge chooses.
  await server.academy?.flush();
  await waitForDeviceWrite(server, playerId);
  if (isDeleted()) return refuse(410, "Compte supprimé", "account_deleted");

  const lengthBefore = server.rankings.stored.lengthOf(playerId);
  const change = server.rankings.atOnce(() => applySync(exchange, sync));
  if (!change) return true;
  // The request is released before the write. Held for so long, its objects would slow the garbage collector down.
  sync.snapshot = body.profileData = undefined;
  if (!(await server.saveRankings())) {
    // Nobody has learnt the code drawn for this account: the next attempt must draw one again.
    const entry = server.rankings.get(playerId);
    if (change.newRecoveryCode && entry?.recoveryHash === hashToken(server, change.newRecoveryCode))
      entry.recoveryHash = "";
    markRankingsDirty(server);
    return refuse(503, SAVING_FAILS);
  }
  countGrowth(exchange, playerId, server.rankings.stored.lengthOf(playerId) - lengthBefore);
  await myTurn();
  // An empty profile would clear the device's.
  if (isDeleted()) return refuse(410, "Compte supprimé", "account_deleted");
  const stored = change.entry._syncedProfile ?? {};
  const profile = server.academy?.effectiveProfile(playerId, stored) ?? stored;
  // A device asks for the games of the others when it is opened: they are most of what an account holds.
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

/** The whole change of the account. Nothing here may wait, and nothing changes before everything is accepted. */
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
  // A new account takes nothing over from an entry without an owner.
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
  // The length with the change, which may also make the account shorter.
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
  // `validateAccount` has noted every other device already.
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
  // Taken before the write, so that total and acknowledgements match even if another synchronisation arrives meanwhile.
  const xpLedger =
    experience?.xpLedger ?? (entry._xpLedger ? ExperienceLedger.snapshotServer(entry._xpLedger) : undefined);
  return { entry, newRecoveryCode: choice.replacement, xpLedger };
}

/** The league gets what was earned since the last synchronisation. */
function creditLeague(server: ServerContext, playerId: string, entry: AccountEntry): void {
  const xp = entry._syncedProfile?.xp as number;
  submitXpToLeague(server, playerId, xp - (entry._lastSyncedXp ?? 0), entry.playerName);
  entry._lastSyncedXp = xp;
}

export const accountSyncRoute = routes({ "POST /api/account/sync": synchronise });
