// Saves a finished game: the record is read once, everything that the game earned is added, and the record is saved once. So
// either everything is stored or nothing.
import { type ChestTier, DAILY_CHEST_LIMIT, getChestTier } from "../../core/catalogue/chest-tables.ts";
import { type LevelReward, syncCosmeticsWithLevel } from "../../core/catalogue/cosmetics-catalog.ts";
import { computeXpGain, creditStoredBonus, creditStoredExperience, getLevelInfo } from "../../core/catalogue/levels.ts";
import { page } from "../../core/page.ts";
import { computeCollections, incrementCollectionProgress } from "../../core/record/collection-progress.ts";
import { createExperienceRewardId, getTodayKey } from "../../core/record/ids-dates.ts";
import { askToKeepRecord } from "../../core/record/keep-record.ts";
import { collectionCounter } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData, SavedProfile } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { updateStreak } from "../../core/record/streaks.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { type DrawnCard, prepareChestCardsReward } from "../cards/card-state.ts";
import { verifierBadges } from "../rewards/badge-awards.ts";
import { addBadges, BADGE_DEFS, type BadgeDef, earnedIds } from "../rewards/badge-catalog.ts";
import { type ChestReward, resetBonusChests, rollChestReward } from "../rewards/chest-rewards.ts";
import { countInLifetime } from "./all-games.ts";
import { awardDailyObjectivesXp, awardWeeklyChallengeXp, getDailyChallenge } from "./challenges.ts";
import "../neighbours.ts";

/** The chest of a saved game. */
export interface EarnedChest {
  id: string;
  tier: ChestTier;
  /** Set when a classic game is saved. The cards of an activity are drawn when its chest is opened. */
  cards?: DrawnCard[];
  /** The save has already given the content to the player. */
  reward: ChestReward;
}

declare module "../../core/game-state.ts" {
  interface GameState {
    /** What the saved game earned. */
    _earned?: GameEarnings | undefined;
  }
}

/** Why a game did not earn a chest. */
interface ChestSkip {
  tier: ChestTier;
  comboKey: string;
  reason: "pendingLimit" | "dailyLimit" | "alreadyEarned";
  dailyLimit?: number;
  bonusBoost?: number;
}

/** What a game earned. It is returned to the caller and not stored. */
export interface GameEarnings {
  /** The record after the game was added. */
  savedData: SavedData;
  /** Without the experience in the chest. */
  xpGain: number;
  /** Included in `xpGain`, like `weeklyChallengeXp`. */
  dailyObjectivesXp?: number;
  weeklyChallengeXp?: number;
  dailyChallengeWon?: boolean;
  newBadges: BadgeDef[];
  newUnlocks: LevelReward[];
  chest: EarnedChest | null;
  chestSkipped?: ChestSkip | undefined;
  /** The game was counted by an earlier save, so nothing was earned now. */
  alreadyRecorded: boolean;
  /** False if the storage failed. Saving the game again with the same id is safe. */
  persisted: boolean;
}

interface GameSaveOptions {
  /** The id of the game. With it, a repeated save does not count the game twice. */
  rewardId?: string;
  /**
   * Called with the record before it is saved, and may change it. Badges that it adds count as earned by the game. If it
   * throws, nothing is saved.
   */
  beforeSave?: (data: SavedData, earned: Pick<GameEarnings, "chest" | "xpGain">) => void;
}

export const GAMES_KEPT = 200;
const DAILY_CHALLENGE_XP = 20;
const MAX_PENDING_CHESTS = 50;

export function sauvegarderPartie(partie: GameRecord, options: GameSaveOptions = {}): GameEarnings {
  const data = loadData();
  const { stats, settings, profile } = data;
  const rewardId = [options.rewardId, partie.rewardId].find((id) => id && typeof id === "string")?.slice(0, 240);
  if (rewardId && ExperienceLedger.hasEvent(data, `game:${rewardId}`)) return alreadyRecorded(data);

  partie.rewardId = rewardId ?? createExperienceRewardId("result");
  const badgesBefore = earnedIds(data);
  const challengeBefore = getDailyChallenge(data);
  partie.date = new Date().toISOString();
  updateStreak(data, partie.date);
  partie.streakDays = stats.streakDays || 1;
  partie.classChallengeSuccess = checkTeacherChallenge(partie, profile);

  incrementCollectionProgress(data, partie);
  countInLifetime(data, partie);
  data.historique = [...data.historique, partie].slice(-GAMES_KEPT);
  keepBestRecord(data, partie);
  countGame(data, partie);

  const gameXp = creditStoredExperience(data, computeXpGain(partie), { id: `game:${partie.rewardId}` });
  const challenge = getDailyChallenge(data);
  let challengeXp = 0;
  if (challenge.completed) {
    const bonusKey = `daily-challenge:${challenge.dateKey}`;
    if (!challengeBefore.completed) challengeXp = creditStoredBonus(data, DAILY_CHALLENGE_XP, bonusKey);
    settings._dailyChallengeAwarded = challenge.dateKey;
  }
  computeCollections(data);
  verifierBadges(data, partie);
  const dailyObjectivesXp = awardDailyObjectivesXp(data);
  // This must come after the badges: the badge for completed weeks counts this week only from the next game on.
  const weeklyChallengeXp = awardWeeklyChallengeXp(data);
  const xpGain = gameXp + challengeXp + dailyObjectivesXp + weeklyChallengeXp;
  const { chest, chestSkipped } = giveChest(data, partie);

  options.beforeSave?.(data, { chest, xpGain });
  // This must come after `beforeSave`, which adds the game to the story's progress.
  addBadges(data, page.storyBadges?.(data) ?? []);
  page.advanceWeeklyGameMission?.(data, partie);

  // This must come last, because the chest and the bonuses may have raised the level too.
  stats.levelInfo = getLevelInfo(stats.xp);
  const newUnlocks = syncCosmeticsWithLevel(data);
  const persisted = saveData(data);
  if (persisted) askToKeepRecord();
  return {
    savedData: data,
    xpGain,
    dailyObjectivesXp,
    weeklyChallengeXp,
    dailyChallengeWon: challengeXp > 0,
    newBadges: badgesSince(badgesBefore, data),
    newUnlocks,
    chest,
    chestSkipped,
    alreadyRecorded: false,
    persisted,
  };
}

/** In the order in which the badges were given. */
const badgesSince = (before: ReadonlySet<string>, { badges }: SavedData): BadgeDef[] =>
  badges.flatMap(({ id }) => (before.has(id) ? [] : BADGE_DEFS.filter((badge) => badge.id === id)));

const alreadyRecorded = (savedData: SavedData): GameEarnings => ({
  savedData,
  xpGain: 0,
  newBadges: [],
  newUnlocks: [],
  chest: null,
  alreadyRecorded: true,
  persisted: true,
});

/** Whether the game completes the challenge that the teacher set for the class. */
function checkTeacherChallenge(partie: GameRecord, { teacherChallenge }: SavedProfile): boolean {
  if (partie.activityId || partie.dailyPractice || !teacherChallenge?.active) return false;
  const { operation, style, targetScore } = teacherChallenge;
  return (
    (operation === "melange" || operation === partie.operation) &&
    (style === "any" || style === partie.style) &&
    partie.score >= (Number(targetScore) || 0)
  );
}

function keepBestRecord({ records }: SavedData, partie: GameRecord): void {
  const { niveau, operation, style, score, correctes, total, date = "" } = partie;
  const key = `${niveau}_${operation}_${style}`;
  const best = records[key];
  // With an equal score, the later game becomes the best one.
  if (best && (score < best.score || (score === best.score && date <= best.date))) return;
  records[key] = { score, date, niveau, operation, style, correctes, total };
}

function countGame({ stats }: SavedData, partie: GameRecord): void {
  const games = collectionCounter(stats.totalParties) + 1;
  stats.totalParties = games;
  stats.totalQuestions = collectionCounter(stats.totalQuestions) + partie.total;
  stats.totalCorrectes = collectionCounter(stats.totalCorrectes) + partie.correctes;
  stats.meilleurCombo = Math.max(collectionCounter(stats.meilleurCombo), partie.meilleurCombo || 0);
  const mean = Number(stats.tempsMoyenTotal) || 0;
  // A climb has no average time, so the average does not change.
  stats.tempsMoyenTotal = Number.isFinite(partie.tempsMoyen) ? (mean * (games - 1) + partie.tempsMoyen!) / games : mean;
}

/** Gives one chest per day for each combination of tier, level and operation, up to a daily limit. */
function giveChest(data: SavedData, partie: GameRecord): Pick<GameEarnings, "chest" | "chestSkipped"> {
  const { settings, profile } = data;
  const today = getTodayKey();
  if (settings.chestTiersEarnedDate !== today)
    Object.assign(settings, { chestTiersEarned: {}, chestTiersEarnedDate: today });
  if (settings.dailyChestDate !== today) Object.assign(settings, { dailyChestCount: 0, dailyChestDate: today });
  resetBonusChests(settings, today);
  settings.chestTiersEarned ??= {};

  const tier = getChestTier(partie);
  const comboKey = `${partie.niveau}_${partie.operation}`;
  const tiersEarned = settings.chestTiersEarned as Record<string, ChestTier[] | undefined>;
  const earned = [tiersEarned[comboKey] ?? []].flat();
  const count = settings.dailyChestCount ?? 0;
  const bonusBoost = settings.bonusChestsEarnedToday ?? 0;
  const dailyLimit = DAILY_CHEST_LIMIT + bonusBoost;
  const pending = profile.pendingLearningChests?.length ?? 0;
  const skip = { tier, comboKey };

  if (partie.activityId && pending >= MAX_PENDING_CHESTS)
    return { chest: null, chestSkipped: { ...skip, reason: "pendingLimit" } };
  if (count >= dailyLimit)
    return { chest: null, chestSkipped: { ...skip, reason: "dailyLimit", dailyLimit, bonusBoost } };
  if (earned.includes(tier)) return { chest: null, chestSkipped: { ...skip, reason: "alreadyEarned" } };

  const reward = rollChestReward(data, tier, { id: `chest:${partie.rewardId}` });
  const chest: EarnedChest = { tier, reward, id: `classic:${partie.rewardId}` };
  if (!partie.activityId) chest.cards = prepareChestCardsReward(data, tier);
  tiersEarned[comboKey] = [...earned, tier];
  settings.dailyChestCount = count + 1;
  return { chest };
}
