// The account's experience after a synchronisation. Nothing here changes the account: a refusal must leave it as it was.
import { isStorageRecord, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { ExperienceLedger, type LedgerSnapshot, type ServerLedger } from "../../core/record/xp-ledger.ts";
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
  { _xpLedger: known, _syncedProfile: stored = {} }: Account,
  snapshot: UnknownRecord,
): AccountExperience {
  if (!Object.hasOwn(snapshot, "xpLedger")) {
    if (!known) return {};
    const ledger = raiseToTotals(known as ServerLedger, stored, snapshot);
    return { ledger, xpLedger: ExperienceLedger.snapshotServer(ledger) };
  }

  const options = { ownerId: playerId, legacyXp: stored.xp ?? 0 };
  let prior = known as ServerLedger | undefined;
  const bonusKeys = prior ? {} : legacyExperienceBonusKeys(stored.dailyRewards);
  if (Object.keys(bonusKeys).length) {
    // The old total contains these bonuses already. Those that only the device knows are still to be counted.
    const upload = isStorageRecord(snapshot.xpLedger) ? { ...snapshot.xpLedger, events: [] } : snapshot.xpLedger;
    prior = { ...ExperienceLedger.acceptServer(null, upload, options).ledger, bonusKeys };
  }
  const { ledger, snapshot: xpLedger } = ExperienceLedger.acceptServer(prior, snapshot.xpLedger, options);
  return { ledger, xpLedger };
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
