// The account must not learn that a bonus was claimed before it has received the experience. Otherwise a device that lost its
// record would find the bonus claimed and the experience missing.
import { DAY_MS } from "../../core/durations.ts";
import { isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";

/**
 * The bonus in the ledger, and the setting that marks it as claimed. The day in the cycle of login rewards is not held back:
 * the account stores it with the date of the confirmed bonus, so that the next device continues the cycle.
 */
const MARKERS = [
  ["daily-objectives", "_dailyObjAwarded"],
  ["daily-challenge", "_dailyChallengeAwarded"],
  ["daily-login", "lastDailyRewardDate"],
  ["weekly-challenge", "_weeklyAwarded"],
] as const;

/** The Monday of an ISO week. Returns any other value unchanged. */
function mondayOf(week: string): string {
  const [, year, number] = /^(\d{4})-W(\d{1,2})$/.exec(week) ?? [];
  if (!year) return week;
  // 4 January is always in the first ISO week.
  const fourth = Date.parse(`${year}-01-04T00:00:00Z`);
  const firstMonday = fourth - ((new Date(fourth).getUTCDay() + 6) % 7) * DAY_MS;
  return new Date(firstMonday + (Number(number) - 1) * 7 * DAY_MS).toISOString().slice(0, 10);
}

/** The settings to hold back until the server has confirmed the experience of their bonus. */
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
