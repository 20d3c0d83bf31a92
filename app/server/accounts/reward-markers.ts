// The dates on which a player last received each daily or weekly reward. A date only moves forward, so that no device can clear
// a reward claimed on another one. Rewards confirmed by the experience ledger count as claimed.
import { DAY_MS } from "../../core/durations.ts";
import { isProgressDateKey, recordOf, textOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import { getCurrentLeagueWeekKey, isStillToCome } from "../period-keys.ts";
import { sanitizeNumber } from "../request/sanitize.ts";
import { accountIds, MAX_NAMES, namesIn } from "./progress-merge.ts";

const MARKERS = [
  "lastDailyRewardDate",
  "_dailyObjAwarded",
  "_dailyChallengeAwarded",
  "_weeklyAwarded",
  "lastDefiDuJour",
  "lastDefiHebdo",
  "chestTiersEarnedDate",
];

const DATED_COUNTS = [
  ["dailyChestDate", "dailyChestCount"],
  ["bonusChestsDate", "bonusChestsEarnedToday"],
] as const;

const DATES = [...MARKERS, ...DATED_COUNTS.map(([date]) => date)];

/** Maps the type of a bonus in the ledger (before the colon and the date) to its marker. */
const BONUS_MARKERS = new Map([
  ["daily-challenge", "_dailyChallengeAwarded"],
  ["daily-objectives", "_dailyObjAwarded"],
  ["daily-login", "lastDailyRewardDate"],
  ["weekly-challenge", "_weeklyAwarded"],
]);

/** Removes dates in the future, from a clock that was ahead: until then, today's rewards could be claimed repeatedly. */
export function reachedRewards(dailyRewards: unknown, now: number): UnknownRecord {
  const rewards = { ...recordOf(dailyRewards) };
  for (const marker of DATES) if (isStillToCome(textOf(rewards[marker]), now)) delete rewards[marker];
  return rewards;
}

export function mergeAccountDailyRewards(existing: unknown, incoming: unknown): UnknownRecord {
  const stored = recordOf(existing);
  const sent = recordOf(incoming);
  const all = { ...stored, ...sent };
  const merged: UnknownRecord = namesIn(all) > MAX_NAMES ? { ...stored } : all;
  const isLater = (marker: string) => textOf(stored[marker]) > textOf(sent[marker]);

  for (const marker of MARKERS) if (isLater(marker)) merged[marker] = stored[marker];
  if (isLater("lastDailyRewardDate")) merged.dailyLoginDay = stored.dailyLoginDay;
  // On the same day, the device with the smaller number did not know the previous days and has started a new cycle.
  else if (textOf(stored.lastDailyRewardDate) === textOf(sent.lastDailyRewardDate))
    merged.dailyLoginDay = Math.max(sanitizeNumber(stored.dailyLoginDay), sanitizeNumber(sent.dailyLoginDay));
  for (const [date, count] of DATED_COUNTS) {
    if (isLater(date)) {
      merged[date] = stored[date];
      merged[count] = stored[count];
    } else if (textOf(stored[date]) === textOf(sent[date]))
      merged[count] = Math.max(sanitizeNumber(stored[count]), sanitizeNumber(sent[count]));
  }
  merged.bonusGrantedHomeworks = accountIds(stored.bonusGrantedHomeworks, sent.bonusGrantedHomeworks);
  return merged;
}

const isoWeekOf = (monday: string) => getCurrentLeagueWeekKey(Date.parse(monday));
const isMonday = (date: string) => new Date(date).getUTCDay() === 1;

/** Undefined for a week that does not exist in its year. */
function mondayOf(weekKey: string): string | undefined {
  const [, year, week] = /^([1-9]\d{3})-W(\d{2})$/.exec(weekKey) ?? [];
  if (!year) return;
  const fourth = new Date(`${year}-01-04`);
  const firstMonday = fourth.getTime() - ((fourth.getUTCDay() + 6) % 7) * DAY_MS;
  const monday = new Date(firstMonday + (Number(week) - 1) * 7 * DAY_MS).toISOString().slice(0, 10);
  return isoWeekOf(monday) === weekKey ? monday : undefined;
}

/** The bonuses that are marked as claimed by markers from before the ledger existed. */
export function legacyExperienceBonusKeys(dailyRewards: unknown): Record<string, true> {
  const markers = recordOf(dailyRewards);
  const keys: Record<string, true> = {};
  for (const [bonus, marker] of BONUS_MARKERS) {
    const value = textOf(markers[marker]);
    const date = bonus === "weekly-challenge" ? (mondayOf(value) ?? value) : value;
    if (isProgressDateKey(date)) keys[`${bonus}:${date}`] = true;
  }
  return keys;
}

export function confirmedExperienceRewards(
  existing: unknown,
  incoming: unknown,
  now: number,
  ledger?: { bonusKeys: Record<string, true> },
): UnknownRecord {
  const merged = mergeAccountDailyRewards(existing, incoming);
  const loginDay = recordOf(incoming).dailyLoginDay;
  for (const key in ledger?.bonusKeys) {
    const [bonus = "", date = ""] = key.split(":");
    const marker = BONUS_MARKERS.get(bonus);
    if (!marker || key !== `${bonus}:${date}`) continue;
    const isWeekly = bonus === "weekly-challenge";
    const known = textOf(merged[marker]);
    // Checked first, because the ledger contains every day on which the player has ever claimed a reward.
    if (!isWeekly && date <= known) continue;
    if (!isProgressDateKey(date) || (isWeekly && !isMonday(date)) || isStillToCome(date, now)) continue;
    const claimed = isWeekly ? isoWeekOf(date) : date;
    if (claimed <= known) continue;
    merged[marker] = claimed;
    // While a login reward is unconfirmed, the device does not send its date, but it sends the day in the cycle.
    if (bonus === "daily-login" && Number.isFinite(loginDay)) merged.dailyLoginDay = loginDay;
  }
  return merged;
}
