// A reward for each calendar day on which the page is opened. It increases during a week without a missed day.
import type { ChestTier } from "../../core/catalogue/chest-tables.ts";
import { syncCosmeticsWithLevel } from "../../core/catalogue/cosmetics-catalog.ts";
import { creditStoredExperience } from "../../core/catalogue/levels.ts";
import { toLocalDateString } from "../../core/record/ids-dates.ts";
import { collectionCounter } from "../../core/record/record-shapes.ts";
import type { SavedData } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { daysBetween } from "../../core/record/streak-days.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { type DrawnCard, prepareChestCardsReward } from "../cards/card-state.ts";
import { type ChestReward, rollChestReward } from "./chest-rewards.ts";

export type DailyLoginReward =
  | { day: number; type: "xp"; bonusXp: number; label: string }
  | { day: number; type: "chest"; tier: ChestTier; label: string };

export interface DailyLoginClaim {
  day: number;
  reward:
    | Extract<DailyLoginReward, { type: "xp" }>
    | (Extract<DailyLoginReward, { type: "chest" }> & {
        chestReward: ChestReward;
        cards: DrawnCard[];
        cardsGranted: true;
      });
}

export const DAILY_LOGIN_REWARDS: readonly DailyLoginReward[] = [
  { day: 1, type: "xp", bonusXp: 10, label: "+10 XP" },
  { day: 2, type: "xp", bonusXp: 15, label: "+15 XP" },
  { day: 3, type: "xp", bonusXp: 25, label: "+25 XP" },
  { day: 4, type: "xp", bonusXp: 40, label: "+40 XP" },
  { day: 5, type: "chest", tier: "bronze", label: "Coffre Bronze" },
  { day: 6, type: "xp", bonusXp: 60, label: "+60 XP" },
  { day: 7, type: "chest", tier: "gold", label: "Coffre Or" },
];

/**
 * Adds and saves today's reward with a single save, before anything is shown. Returns null if it was already given or could not
 * be saved. `snapshot` is not changed.
 */
export function computeDailyLoginReward(snapshot: SavedData = loadData()): DailyLoginClaim | null {
  const data: SavedData = JSON.parse(JSON.stringify(snapshot));
  const today = toLocalDateString(new Date());
  const last = data.settings.lastDailyRewardDate || "";
  const bonusKey = `daily-login:${today}`;
  // The account may return an older date before the server has confirmed the reward, so the ledger is checked too.
  if (last === today || ExperienceLedger.exportClient(data).pending.some((event) => event.bonusKey === bonusKey))
    return null;

  const followsYesterday = last !== "" && daysBetween(last, today) === 1;
  const day = followsYesterday ? (collectionCounter(data.settings.dailyLoginDay) % 7) + 1 : 1;
  const reward = give(data, DAILY_LOGIN_REWARDS[day - 1]!, bonusKey);

  data.settings.lastDailyRewardDate = today;
  data.settings.dailyLoginDay = day;
  syncCosmeticsWithLevel(data);
  return saveData(data) ? { day, reward } : null;
}

function give(data: SavedData, row: DailyLoginReward, bonusKey: string): DailyLoginClaim["reward"] {
  if (row.type === "xp") return { ...row, bonusXp: creditStoredExperience(data, row.bonusXp, { bonusKey }) };
  const chestReward = rollChestReward(data, row.tier, { bonusKey });
  // The server only counts the first gain with a key, so another device cannot get the reward of the same day again.
  if (chestReward.type !== "xp") creditStoredExperience(data, 0, { bonusKey });
  return { ...row, chestReward, cards: prepareChestCardsReward(data, row.tier), cardsGranted: true };
}
