// Calculates the account's experience after a synchronisation. The account itself is not changed here, so that it stays as it
// was when the request is refused.
import { isStorageRecord, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import {
  ExperienceLedger,
  type LedgerPayload,
  type LedgerSnapshot,
  type ServerLedger,
} from "../../core/record/xp-ledger.ts";
import type { AccountEntry } from "../state/account-records.ts";
import { legacyExperienceBonusKeys, mergeAccountDailyRewards } from "./reward-markers.ts";

export interface AccountExperience {
  /** Missing if only devices without a ledger have used the account. */
  ledger?: ServerLedger;
  /** The part of the ledger that is sent to the device, with the ids of the events that it may delete. */
  xpLedger?: LedgerSnapshot;
}

type Account = Pick<AccountEntry, "_xpLedger" | "_syncedProfile">;

/** Throws when the ledger of the device is damaged or does not belong to this account's ledger. */
export function acceptExperience(
  playerId: string,
  account: Account,
  snapshot: UnknownRecord,
  now: number,
): AccountExperience {
  const { _xpLedger: known, _syncedProfile: stored = {} } = account;
  if (!Object.hasOwn(snapshot, "xpLedger")) {
    if (!known) return {};
    const ledger = raiseToTotals(known as ServerLedger, stored, snapshot);
    return { ledger, xpLedger: ExperienceLedger.snapshotServer(ledger) };
  }

  const options = { ownerId: playerId, legacyXp: stored.xp ?? 0 };
  let prior = rememberWithDevice(playerId, account, snapshot, now);
  const bonusKeys = prior ? {} : legacyExperienceBonusKeys(stored.dailyRewards);
  if (Object.keys(bonusKeys).length) {
    // The old total already contains these bonuses. Bonuses that only the device knows still have to be counted.
    const upload = isStorageRecord(snapshot.xpLedger) ? { ...snapshot.xpLedger, events: [] } : snapshot.xpLedger;
    prior = { ...ExperienceLedger.acceptServer(null, upload, options).ledger, bonusKeys };
  }
  const { ledger, snapshot: xpLedger } = ExperienceLedger.acceptServer(prior, snapshot.xpLedger, options);
  return { ledger, xpLedger };
}

/**
 * The server may have lost what it has confirmed: after a change of the data folder, with an older backup, or because the
 * account was evicted. The device still has the balance and its epoch, and it rejects answers of another epoch or of a lower
 * revision. The current time is used as the revision, because it is higher than any revision reached by counting.
 */
function rememberWithDevice(
  ownerId: string,
  { _xpLedger, _syncedProfile }: Account,
  { xpLedger, dailyRewards }: UnknownRecord,
  now: number,
): ServerLedger | undefined {
  const known = _xpLedger as ServerLedger | undefined;
  const { epoch, baseXp } = recordOf(xpLedger) as unknown as LedgerPayload;
  const hasForgotten = epoch && (!known || (known.epoch === epoch && known.xp < baseXp));
  if (!hasForgotten) return known;
  // The balance contains the bonuses marked here. A device does not send the markers of bonuses that still have to be counted.
  const rewards = mergeAccountDailyRewards(_syncedProfile?.dailyRewards, dailyRewards);
  const bonusKeys = { ...known?.bonusKeys, ...legacyExperienceBonusKeys(rewards) };
  return { schema: 1, ownerId, receipts: {}, ...known, epoch, bonusKeys, xp: baseXp, revision: now };
}

/** A device may send totals only. A total is not a gain, but the account never falls below it. */
function raiseToTotals(ledger: ServerLedger, stored: UnknownRecord, snapshot: UnknownRecord): ServerLedger {
  const sent: UnknownRecord = { ...stored, ...snapshot };
  const totals = [sent.xp, stored.xp].filter((total) => Number.isSafeInteger(total)) as number[];
  const xp = Math.max(ledger.xp, ...totals);
  const rewards = mergeAccountDailyRewards(stored.dailyRewards, sent.dailyRewards);
  const bonusKeys = { ...ledger.bonusKeys, ...legacyExperienceBonusKeys(rewards) };
  const isHigher = xp > ledger.xp || Object.keys(bonusKeys).length > Object.keys(ledger.bonusKeys).length;
  return isHigher ? { ...ledger, bonusKeys, xp, revision: ledger.revision + 1 } : ledger;
}
