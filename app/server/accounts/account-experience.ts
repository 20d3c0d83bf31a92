// The account's experience after a synchronisation. Nothing here changes the account: a refusal must leave it as it was.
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
  /** None for an account that only older devices have used. */
  ledger?: ServerLedger;
  /** What the device gets of it, with the events that it may forget. */
  xpLedger?: LedgerSnapshot;
}

type Account = Pick<AccountEntry, "_xpLedger" | "_syncedProfile">;

/** Throws when the device's ledger is damaged or belongs to another history. */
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
    // The old total contains these bonuses already. Those that only the device knows are still to be counted.
    const upload = isStorageRecord(snapshot.xpLedger) ? { ...snapshot.xpLedger, events: [] } : snapshot.xpLedger;
    prior = { ...ExperienceLedger.acceptServer(null, upload, options).ledger, bonusKeys };
  }
  const { ledger, snapshot: xpLedger } = ExperienceLedger.acceptServer(prior, snapshot.xpLedger, options);
  return { ledger, xpLedger };
}

/**
 * The server may have forgotten what it confirmed: a new data folder, an older backup, an account that had to make room.
 * The device still has the balance and its epoch, and takes no answer of another epoch or of a lower revision. No number
 * of synchronisations reaches the revision of a present time.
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
  // The balance contains these. A device holds back the markers of bonuses that are still to be counted.
  const rewards = mergeAccountDailyRewards(_syncedProfile?.dailyRewards, dailyRewards);
  const bonusKeys = { ...known?.bonusKeys, ...legacyExperienceBonusKeys(rewards) };
  return { schema: 1, ownerId, receipts: {}, ...known, epoch, bonusKeys, xp: baseXp, revision: now };
}

/** An older device sends totals only. They are no gain of their own, but the account never falls below them. */
function raiseToTotals(ledger: ServerLedger, stored: UnknownRecord, snapshot: UnknownRecord): ServerLedger {
  const sent: UnknownRecord = { ...stored, ...snapshot };
  const totals = [sent.xp, stored.xp].filter((total) => Number.isSafeInteger(total)) as number[];
  const xp = Math.max(ledger.xp, ...totals);
  const rewards = mergeAccountDailyRewards(stored.dailyRewards, sent.dailyRewards);
  const bonusKeys = { ...ledger.bonusKeys, ...legacyExperienceBonusKeys(rewards) };
  const isHigher = xp > ledger.xp || Object.keys(bonusKeys).length > Object.keys(ledger.bonusKeys).length;
  return isHigher ? { ...ledger, bonusKeys, xp, revision: ledger.revision + 1 } : ledger;
}
