// The account must not learn that a bonus was claimed before it has got the experience: a device that lost its record
// would find the bonus gone and the experience missing.
import { DAY_MS } from "../../core/durations.ts";
import { isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/**
 * The bonus in the ledger, and the setting that marks it as claimed. The place in the cycle of login rewards travels at
 * once: the account puts it beside the date that it takes from the confirmed bonus, and the next device goes on from there.
 */
const MARKERS = [
  ["daily-objectives", "_dailyObjAwarded"],
  ["daily-challenge", "_dailyChallengeAwarded"],
  ["daily-login", "lastDailyRewardDate"],
  ["weekly-challenge", "_weeklyAwarded"],
] as const;

/** The Monday of an ISO week; the value itself when it names none. */
function mondayOf(week: string): string {
  const [, year, number] = /^(\d{4})-W(\d{1,2})$/.exec(week) ?? [];
  if (!year) return week;
  // The fourth of January always lies in the first week.
  const fourth = Date.parse(`${year}-01-04T00:00:00Z`);
  const firstMonday = fourth - ((new Date(fourth).getUTCDay() + 6) % 7) * DAY_MS;
  return new Date(firstMonday + (Number(number) - 1) * 7 * DAY_MS).toISOString().slice(0, 10);
}

/** The settings that wait until the server has confirmed what they stand for. */
export function accountPendingXpBonusMarkers({ stats, settings }: Readonly<SavedData>): ReadonlySet<string> {
  const ledger = stats.xpLedger;
  const events = isStorageRecord(ledger) ? listOf(ledger["pending"]).filter(isStorageRecord) : [];
  const waiting = new Set(events.map(({ bonusKey }) => bonusKey));
  const withheld = MARKERS.filter(([bonus, marker]) => {
    const claimed = String(settings[marker] ?? "");
    return waiting.has(`${bonus}:${marker === "_weeklyAwarded" ? mondayOf(claimed) : claimed}`);
  });
  return new Set(withheld.map(([, marker]) => marker));
}
