// Synchronises the player's progress with his account in the background, after every change that matters. A failure shows no
// message: the next change or the button in the sync status tries again.

import { DAY_MS, HOUR_MS } from "../../core/durations.ts";
import { offer } from "../../core/page.ts";
import { isCurrentOwner, type Owner } from "../../core/record/owner.ts";
import { isProgressDateKey, isStorageRecord, listOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { normalizeData } from "../../core/record/saved-data.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData, viewData } from "../../core/record/storage.ts";
import { asUnanswered, type ClientLedger, ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { ONLINE_SERVER_URL } from "../../core/sharing/addresses.ts";
import { isOfflineMode } from "../../core/sharing/network-policy.ts";
import { addressOf } from "../../rules/replies/request-address.ts";
import { comeBack } from "../account/taken-id.ts";
import { markRemoteAccountDeleted } from "../client/deleted-account.ts";
import { type SyncReply, syncAccount } from "../client/identity.ts";
import type { RoomRequestError } from "../client/request-error.ts";
import { _beaconPost } from "../client/transport.ts";
import { noteNameRefusal } from "../home/online-name.ts";
import { type AccountSyncSnapshot, buildAccountSnapshot, sentEvents } from "./account-snapshot.ts";
import { preserveEdits } from "./edits.ts";
import { mergeAccountSnapshot } from "./merge-snapshot.ts";
import { agree, forgetAgreement, hasForgotten, withoutAgreed, withoutChoices } from "./own-choices.ts";
import { showNews } from "./show-news.ts";
import {
  type AccountSyncTicket,
  accountSyncHasNewerChanges,
  beginAccountSyncStatus,
  failAccountSyncStatus,
  finishAccountSyncStatus,
  ownerTag,
} from "./sync-journal.ts";
import { tellGains } from "./unsent-gains.ts";
import { accountWorkshopSyncConfirmed } from "./workshop-confirmed.ts";

/** The identity and options that one request passes on to the next. */
interface Batch extends Owner {
  generation: number;
  /** The account has lost the player's data: send everything, even fields that device and account have agreed on. */
  whole?: boolean;
  /** The account has refused the state of the ledger, which may be damaged here: send the ledger like that of a new device. */
  afresh?: boolean;
}

/** The data of one request, needed until its answer has been handled. */
interface Attempt extends Batch {
  sent: Readonly<SavedData>;
  /** `snapshot` is complete; `request` is the part that is sent. */
  snapshot: AccountSyncSnapshot;
  request: AccountSyncSnapshot;
  ticket: AccountSyncTicket | null;
}

/** Increased by every call, even one that then does nothing. Only the answer to the latest call is used. */
let _accountSyncGeneration = 0;

/** When the games of the other devices were last received, in milliseconds. */
let gamesAt = 0;

/**
 * True when the account has confirmed everything on this device. Never rejects. Callers pass no argument: `batch` is for
 * further requests of the same synchronisation, for example when there are too many gains for one.
 */
export async function syncAccountInBackground(batch?: Batch): Promise<boolean> {
  const generation = batch?.generation ?? ++_accountSyncGeneration;
  let ticket: AccountSyncTicket | null = null;
  try {
    const { playerId, accountToken } = viewData().profile;
    if (!playerId || !accountToken || !isCurrent({ generation, playerId, accountToken, ...batch })) return false;
    const sent = recordToSend();
    if (!sent) return false;
    ticket = beginAccountSyncStatus(sent);
    tellGains(sent);
    const snapshot = buildAccountSnapshot(batch?.afresh ? withFreshLedger(sent) : sent);
    const request = batch?.whole ? snapshot : withoutAgreed(snapshot, ownerTag(sent));
    const { afresh = false } = batch ?? {};
    return await exchange({ generation, playerId, accountToken, afresh, sent, snapshot, request, ticket });
  } catch {
    failAccountSyncStatus(ticket);
    return false;
  }
}

/** Saves a new ledger first, so that its events keep their ids if the request fails. Undefined when it cannot be saved. */
function recordToSend(): Readonly<SavedData> | undefined {
  if (isStorageRecord(viewData().stats.xpLedger)) return viewData();
  const data = loadData();
  ExperienceLedger.ensureClient(data);
  return saveData(data) ? viewData() : undefined;
}

/** The ledger with its balance and events, but without anything that the account has confirmed. */
const withFreshLedger = (data: Readonly<SavedData>): Readonly<SavedData> => ({
  ...data,
  stats: { ...data.stats, xpLedger: asUnanswered(data.stats.xpLedger) },
});

const isCurrent = (batch: Batch): boolean =>
  batch.generation === _accountSyncGeneration &&
  !isOfflineMode() &&
  !viewData().profile.remoteAccountDeleted &&
  isCurrentOwner(batch);

const requestOf = ({ profile }: Readonly<SavedData>, profileData: object) => {
  const { playerId, accountToken = "", recoveryCode, onlinePseudo, nationality } = profile;
  const playerName = onlinePseudo || "Joueur";
  return { playerId, accountToken, recoveryCode, playerName, nationality: nationality || "", profileData };
};

/** More games than one lesson has. */
const GAMES_AT_CLOSE = 20;

/**
 * Sends the progress when the page is being closed. Nothing handles the answer, so the next synchronisation sends everything
 * again. Browsers limit the size of a beacon: if the whole progress is too large, the largest fields are omitted, which the
 * account then keeps as they are.
 */
export function syncAtClose(): void {
  const sent = isOfflineMode() ? undefined : recordToSend();
  if (!sent?.profile.accountToken || sent.profile.remoteAccountDeleted) return;
  const { historique, ...progress } = withoutAgreed(buildAccountSnapshot(sent), ownerTag(sent));
  const { records, cards, badges, learningReceipts, claimedLearningChests, pendingLearningChests, ...news } = progress;
  const games = listOf(historique).slice(-GAMES_AT_CLOSE);
  const url = addressOf(ONLINE_SERVER_URL, "POST /api/account/sync", {});
  const send = (told: object) => _beaconPost(url, requestOf(sent, { ...told, historique: games }));
  if (!send(progress)) send(news);
}

async function exchange(attempt: Attempt): Promise<boolean> {
  const { playerId, sent, request, ticket } = attempt;
  const { onlinePseudo } = sent.profile;
  try {
    const answer = await syncAccount(ONLINE_SERVER_URL, {
      ...requestOf(sent, request),
      // `Math.abs`: the clock may have been set back.
      games: Math.abs(Date.now() - gamesAt) > HOUR_MS || undefined,
    });
    if (isCurrent(attempt)) {
      noteNameRefusal(String(answer.serverProfile["onlinePseudo"] || onlinePseudo), answer.nameRefusal);
      return await takeOver(attempt, answer);
    }
    failAccountSyncStatus(ticket, true);
  } catch (error) {
    const { status, message } = error as RoomRequestError;
    if (status === 410 && isCurrent(attempt)) markRemoteAccountDeleted(playerId);
    if (status === 403 && isCurrent(attempt) && (await comeBack(attempt).catch(() => false))) {
      failAccountSyncStatus(ticket, true);
      return syncAccountInBackground();
    }
    // Status 400 may also have another cause. The second request then fails with the same reason.
    if (status === 400 && attempt.snapshot.xpLedger.epoch && isCurrent(attempt)) {
      failAccountSyncStatus(ticket, true);
      return syncAccountInBackground({ ...attempt, afresh: true });
    }
    failAccountSyncStatus(ticket, !isCurrent(attempt), {
      isLockedOut: status === 403,
      refusal: status === 400 || status === 413 ? message : "",
    });
  }
  return false;
}

/** Merges the answer into the record as it is stored now, and saves it once. */
async function takeOver(attempt: Attempt, answer: SyncReply): Promise<boolean> {
  const { sent, snapshot, request, ticket } = attempt;
  const owner = ownerTag(sent);
  const current = viewData();
  const isWorkshopConfirmed = accountWorkshopSyncConfirmed(sent.profile, answer);
  const hasNewerChanges = accountSyncHasNewerChanges(ticket, current);
  let remote = readAnswer(answer);
  if (!isWorkshopConfirmed) {
    delete remote.academyRoom;
    delete remote.academyRun;
  }
  const isForgotten = hasForgotten(request, remote);
  if (isForgotten) remote = withoutChoices(remote);

  const merged = mergeAccountSnapshot(attempt.afresh ? withFreshLedger(current) : current, remote);
  const agreed = buildAccountSnapshot(merged);
  preserveEdits(merged, current, sent);
  if (answer.newRecoveryCode) merged.profile.recoveryCode = answer.newRecoveryCode;
  normalizeData(merged);
  if (!isCurrent(attempt)) {
    failAccountSyncStatus(ticket, true);
    return false;
  }
  if (!hasNewerChanges) tellGains(merged);
  if (!saveData(merged)) {
    failAccountSyncStatus(ticket);
    return false;
  }
  if (Object.hasOwn(remote, "historique")) gamesAt = Date.now();
  if (isForgotten) forgetAgreement(owner);
  else agree(owner, snapshot, agreed, remote);

  const { pending, epoch } = merged.stats.xpLedger as ClientLedger;
  const waiting = new Set(pending.map(({ id }) => id));
  const events = sentEvents(snapshot);
  const isConfirmed = !pending.length && epoch !== "" && merged._xpLedgerMerged;
  const isProgress = merged._xpLedgerMerged && (!events.length || events.some((id) => !waiting.has(id)));
  const afresh = !merged._xpLedgerMerged && !attempt.afresh && isStorageRecord(remote["xpLedger"]);
  const goesOn = isForgotten || afresh || (pending.length > 0 && isProgress);
  if (!isWorkshopConfirmed || !(isConfirmed || goesOn)) failAccountSyncStatus(ticket);
  else if (!goesOn) finishAccountSyncStatus(ticket, merged, hasNewerChanges);
  showNews(merged, current);
  if (goesOn && isCurrent(attempt)) return syncAccountInBackground({ ...attempt, whole: isForgotten, afresh });
  return isWorkshopConfirmed && isConfirmed;
}

/** Joins both parts of the answer. The server does not send the date of the last game, so it is taken from the days played. */
function readAnswer({ serverStats, serverProfile }: SyncReply): UnknownRecord {
  const remote: UnknownRecord = { ...serverStats, ...serverProfile };
  const tomorrow = new Date(Date.parse(String(remote["syncedAt"])) + DAY_MS);
  if (Number.isNaN(tomorrow.getTime())) return remote;
  // Days after tomorrow come from a device with a wrong clock.
  const latest = tomorrow.toISOString().slice(0, 10);
  const days = listOf(remote.activityDays).filter((day): day is string => isProgressDateKey(day) && day <= latest);
  return { lastPlayedDate: days.sort().at(-1), ...remote };
}

offer({ syncAccountInBackground });
