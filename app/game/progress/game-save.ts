// The end of every game: one read of the player's record, all that the game earned, one save. Either everything is
// stored or nothing is.
import { type ChestTier, DAILY_CHEST_LIMIT, getChestTier } from "../../core/catalogue/chest-tables.ts";
import { type LevelReward, syncCosmeticsWithLevel } from "../../core/catalogue/cosmetics-catalog.ts";
import { computeXpGain, creditStoredExperience, getLevelInfo, type LevelInfo } from "../../core/catalogue/levels.ts";
import { page } from "../../core/page.ts";
import { computeCollections, incrementCollectionProgress } from "../../core/record/collection-progress.ts";
import { createExperienceRewardId, getTodayKey } from "../../core/record/ids-dates.ts";
import { askToKeepRecord } from "../../core/record/keep-record.ts";
import { collectionCounter, isStorageRecord, listOf } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData, SavedProfile, TeacherChallenge } from "../../core/record/saved-data-types.ts";
import { loadData, saveData } from "../../core/record/storage.ts";
import { updateStreak } from "../../core/record/streaks.ts";
import { ExperienceLedger } from "../../core/record/xp-ledger.ts";
import { type CardChest, prepareChestCardsReward } from "../cards/card-state.ts";
import { verifierBadges } from "../rewards/badge-awards.ts";
import { addBadges, type BadgeDef } from "../rewards/badge-catalog.ts";
import { type ChestReward, resetBonusChests, rollChestReward } from "../rewards/chest-rewards.ts";
import {
  awardDailyObjectivesXp,
  awardWeeklyChallengeXp,
  type DailyChallengeView,
  getDailyChallenge,
  getWeeklyChallenge,
  type WeeklyChallengeView,
} from "./challenges.ts";
import "../neighbours.ts";

/** Chest of a saved game. The cards of a classic game are in it; those of an activity are drawn when it is opened. */
export interface EarnedChest extends CardChest {
  id: string;
  /** Already given to the player by the save. */
  reward: ChestReward;
}

declare module "../../core/game-state.ts" {
  interface GameState {
    /** What the game brought, once it is saved. */
    _classicChest?: EarnedChest | null | undefined;
  }
}

/** Why a game did not earn the chest of its own tier. */
interface ChestSkip {
  tier: ChestTier;
  comboKey: string;
  /** "lowerTier": it earned the next lower one instead. */
  reason: "pendingLimit" | "dailyLimit" | "alreadyEarned" | "lowerTier";
  dailyLimit?: number;
  bonusBoost?: number;
}

/** What the game earned. Stored with the record until the next game replaces it, all but `_saveSucceeded`. */
export type GameResult = {
  /** Without the experience found in the chest. */
  _xpGain: number;
  _dailyObjXp: number;
  _weeklyXp: number;
  _dailyChallenge: DailyChallengeView & { justCompleted: boolean };
  _weeklyChallenge: WeeklyChallengeView;
  _teacherChallenge: TeacherChallenge;
  _chest?: EarnedChest | null;
  _chestSkipped?: ChestSkip;
  _newBadges: BadgeDef[];
  _levelInfo: LevelInfo;
  _levelUp: boolean;
  _newCosmetics: LevelReward[];
  _alreadyRecorded?: boolean;
  _saveSucceeded: boolean;
};

export type SavedGame = SavedData & GameResult;

interface GameSaveOptions {
  /** Names the game, so that a retry never counts it twice. */
  rewardId?: string;
  /** Sees the result before it is written and may add to it. When it throws, nothing is written. */
  beforeSave?: (data: SavedGame) => void;
}

const GAMES_KEPT = 200;
const DAILY_CHALLENGE_XP = 20;
const MAX_PENDING_CHESTS = 50;

export function sauvegarderPartie(partie: GameRecord, options: GameSaveOptions = {}): SavedGame {
  const data = loadData() as SavedGame;
  const { stats, settings, profile } = data;
  const rewardId = [options.rewardId, partie.rewardId].find((id) => id && typeof id === "string")?.slice(0, 240);
  if (rewardId && ExperienceLedger.hasEvent(data, `game:${rewardId}`)) return alreadyRecorded(data);

  partie.rewardId = rewardId ?? createExperienceRewardId("result");
  const levelBefore = getLevelInfo(stats.xp).level;
  const challengeBefore = getDailyChallenge(data);
  partie.date = new Date().toISOString();
  updateStreak(data, partie.date);
  partie.streakDays = stats.streakDays || 1;
  partie.classChallengeSuccess = checkTeacherChallenge(partie, profile);

  incrementCollectionProgress(data, partie);
  data.historique = [...data.historique, partie].slice(-GAMES_KEPT);
  keepBestRecord(data, partie);
  countGame(data, partie);

  let xp = creditStoredExperience(data, computeXpGain(partie), { id: `game:${partie.rewardId}` });
  const challenge = getDailyChallenge(data);
  let challengeXp = 0;
  if (challenge.completed) {
    const bonusKey = `daily-challenge:${challenge.dateKey}`;
    if (!challengeBefore.completed) challengeXp = creditStoredExperience(data, DAILY_CHALLENGE_XP, { bonusKey });
    settings._dailyChallengeAwarded = challenge.dateKey;
  }
  computeCollections(data);
  verifierBadges(data, partie);
  data._dailyObjXp = awardDailyObjectivesXp(data);
  // After the badges: those that count completed weeks see this one at the next game.
  data._weeklyXp = awardWeeklyChallengeXp(data);
  xp += challengeXp + data._dailyObjXp + data._weeklyXp;
  data._xpGain = xp;
  data._dailyChallenge = { ...challenge, justCompleted: challengeXp > 0 };
  data._weeklyChallenge = getWeeklyChallenge(data);
  data._teacherChallenge = profile.teacherChallenge;
  delete data._alreadyRecorded;
  giveChest(data, partie);

  options.beforeSave?.(data);
  // What this game has just added to the story counts, and so does what was reached before there were badges for it.
  data._newBadges.push(...addBadges(data, page.storyBadges?.(data) ?? []));
  page.advanceWeeklyGameMission?.(data, partie);

  // Last, since chest and bonuses may have crossed a threshold too.
  data._levelInfo = getLevelInfo(stats.xp);
  stats.levelInfo = data._levelInfo;
  data._newCosmetics = syncCosmeticsWithLevel(data);
  data._levelUp = data._levelInfo.level > levelBefore;
  const saved = saveData(data);
  if (saved) askToKeepRecord();
  return withOutcome(data, saved);
}

/** The outcome belongs to the caller's object alone, so it must not travel with a later save of it. */
const withOutcome = (data: SavedGame, saved: boolean): SavedGame =>
  Object.defineProperty(data, "_saveSucceeded", { value: saved, enumerable: false, configurable: true });

function alreadyRecorded(data: SavedGame): SavedGame {
  const nothing = { _xpGain: 0, _newCosmetics: [], _newBadges: [], _levelUp: false, _chest: null };
  Object.assign(data, nothing, { _levelInfo: getLevelInfo(data.stats.xp), _alreadyRecorded: true });
  return withOutcome(data, true);
}

/** Whether the game meets the challenge that the teacher set for the class. */
function checkTeacherChallenge(partie: GameRecord, { teacherChallenge }: SavedProfile): boolean {
  if (partie.activityId || partie.dailyPractice || !teacherChallenge?.active) return false;
  const { operation, style, targetScore } = teacherChallenge;
  return (
    (operation === "melange" || operation === partie.operation) &&
    (style === "any" || style === partie.style) &&
    partie.score >= (Number(targetScore) || 0)
  );
}

/** Games of these styles ask all their questions, whatever is answered. */
const ALL_ASKED = ["calme", "normal", "endurant", "examen"];

function keepBestRecord({ records }: SavedData, partie: GameRecord): void {
  const { niveau, operation, style, score, correctes, total, date = "" } = partie;
  const key = `${niveau}_${operation}_${style}`;
  const best = records[key];
  // The stored best is also replaced by a later one that equals it.
  // More questions bring more points: five of a practice are easily beaten by ten.
  const isAlike = !ALL_ASKED.includes(style) || (best?.total ?? 0) >= total;
  if (best && score > best.score && isAlike) partie.beatsRecord = true;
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
  // A climb has no mean time: the mean of the others stays as it is.
  stats.tempsMoyenTotal = Number.isFinite(partie.tempsMoyen) ? (mean * (games - 1) + partie.tempsMoyen!) / games : mean;
}

const TIERS_DOWN: readonly ChestTier[] = ["gold", "silver", "bronze"];

/**
 * One chest for each tier, level and operation a day, and so many a day in all. Whoever has won his own already gets the
 * next lower one: a good game must not bring less than a poor one.
 */
function giveChest(data: SavedGame, partie: GameRecord): void {
  const { settings, profile } = data;
  const today = getTodayKey();
  if (settings.chestTiersEarnedDate !== today)
    Object.assign(settings, { chestTiersEarned: {}, chestTiersEarnedDate: today });
  if (settings.dailyChestDate !== today) Object.assign(settings, { dailyChestCount: 0, dailyChestDate: today });
  resetBonusChests(settings, today);
  if (!isStorageRecord(settings.chestTiersEarned)) settings.chestTiersEarned = {};

  const ownTier = getChestTier(partie);
  const comboKey = `${partie.niveau}_${partie.operation}`;
  const tiersEarned = settings.chestTiersEarned as Record<string, ChestTier[] | undefined>;
  const earned = [tiersEarned[comboKey] ?? []].flat();
  const count = Number(settings.dailyChestCount) || 0;
  const bonusBoost = Number(settings.bonusChestsEarnedToday) || 0;
  const dailyLimit = DAILY_CHEST_LIMIT + bonusBoost;
  const pending = listOf(profile.pendingLearningChests).length;
  const tier = TIERS_DOWN.slice(TIERS_DOWN.indexOf(ownTier)).find((lower) => !earned.includes(lower));
  const skip = { tier: ownTier, comboKey };

  data._chest = null;
  if (partie.activityId && pending >= MAX_PENDING_CHESTS) data._chestSkipped = { ...skip, reason: "pendingLimit" };
  else if (count >= dailyLimit) data._chestSkipped = { ...skip, reason: "dailyLimit", dailyLimit, bonusBoost };
  else if (!tier) data._chestSkipped = { ...skip, reason: "alreadyEarned" };
  else {
    const reward = rollChestReward(data, tier, { id: `chest:${partie.rewardId}` });
    data._chest = { tier, reward, id: `classic:${partie.rewardId}` };
    if (!partie.activityId) {
      data._chest.cards = prepareChestCardsReward(data, tier);
      data._chest.cardsGranted = true;
    }
    tiersEarned[comboKey] = [...earned, tier];
    settings.dailyChestCount = count + 1;
    if (tier === ownTier) delete data._chestSkipped;
    else data._chestSkipped = { ...skip, reason: "lowerTier" };
  }
}
