// Brings the player's progress to his account and back, after every change worth keeping. Nobody waits for it: it fails
// silently, and the next change or the button of the status tries again.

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

/** A call that goes on where another one ended. */
interface Batch extends Owner {
  generation: number;
  /** The account has forgotten the player: it gets everything, whatever was agreed. */
  whole?: boolean;
  /** The account has refused the state of the ledger, which may be damaged here: it gets the ledger as a new device's. */
  afresh?: boolean;
}

/** What one request needs until its answer has been dealt with. */
interface Attempt extends Batch {
  sent: Readonly<SavedData>;
  /** All of it, and the part that travels. */
  snapshot: AccountSyncSnapshot;
  request: AccountSyncSnapshot;
  ticket: AccountSyncTicket | null;
}

/** Raised by every call, even by one that then does nothing: only the answer to the latest counts. */
let _accountSyncGeneration = 0;

/** Milliseconds: when the games of the other devices came last. */
let gamesAt = 0;

/**
 * True when the account has confirmed all that this device holds. Never rejects. Callers pass nothing; a long list of
 * gains travels in several requests, which pass their batch on.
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

/** With a stored ledger: its gains keep their names whatever happens to the request. Nothing when it cannot be stored. */
function recordToSend(): Readonly<SavedData> | undefined {
  if (isStorageRecord(viewData().stats.xpLedger)) return viewData();
  const data = loadData();
  ExperienceLedger.ensureClient(data);
  return saveData(data) ? viewData() : undefined;
}

/** Its balance and its gains; nothing of what the account had said to them. */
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

/** More than a lesson has. */
const GAMES_AT_CLOSE = 20;

/**
 * For a page that is being closed. Nobody hears the answer, and the next synchronisation says it all again. What a browser lets
 * out then is less than years of play: the account keeps what it is not told of.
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
      // Either way: the clock may have been set back.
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
    // It may have other reasons, which the second answer gives again.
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

/** The only write of an answer is made from what is stored at that moment. */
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

/** The two parts of the answer as one. It does not say when the player last played, but on which days he did. */
function readAnswer({ serverStats, serverProfile }: SyncReply): UnknownRecord {
  const remote: UnknownRecord = { ...serverStats, ...serverProfile };
  const tomorrow = new Date(Date.parse(String(remote["syncedAt"])) + DAY_MS);
  if (Number.isNaN(tomorrow.getTime())) return remote;
  // A device whose clock was wrong may have played in another year.
  const latest = tomorrow.toISOString().slice(0, 10);
  const days = listOf(remote.activityDays).filter((day): day is string => isProgressDateKey(day) && day <= latest);
  return { lastPlayedDate: days.sort().at(-1), ...remote };
}

offer({ syncAccountInBackground });
