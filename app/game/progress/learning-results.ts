// Saves the result of every activity except the classic game. The figures are checked, converted to a game record and saved
// once. The chest stays closed until the player opens it.

import { CHEST_TIERS } from "../../core/catalogue/chest-tables.ts";
import { isNiveau } from "../../core/catalogue/tables.ts";
import type { UiValues } from "../../core/language/localisation.ts";
import { keyedText } from "../../core/language/text-pack.ts";
import { page } from "../../core/page.ts";
import { playClock } from "../../core/play-clock.ts";
import { RECOVERY_ALPHABET, secureRandomChars } from "../../core/record/ids-dates.ts";
import { LEARNING_ACTIVITY_LABELS } from "../../core/record/learning-activities.ts";
import { isStorageRecord, isText, recordOf, type UnknownRecord } from "../../core/record/record-shapes.ts";
import type { GameRecord, SavedData } from "../../core/record/saved-data-types.ts";
import { loadData } from "../../core/record/storage.ts";
import { cardRewardOwnerMatches } from "../cards/card-state.ts";
import { type EarnedChest, type GameEarnings, sauvegarderPartie } from "./game-save.ts";
import { keptFacts, obeysItsRules } from "./learning-rules.ts";
import "../neighbours.ts";

/** The result of an activity. Without `metadata`, the facts are read from the result itself. */
export interface SpecialGameResult {
  /** A key of `LEARNING_ACTIVITY_LABELS`. */
  operation: string;
  total: number;
  correctes?: number;
  score?: number;
  niveau?: string;
  style?: string;
  bestStreak?: number;
  completed?: boolean;
  /** False if the game does not count for challenges and objectives. */
  allowChallengeProgress?: boolean;
  resultId?: string;
  metadata?: Record<string, unknown>;
  [fact: string]: unknown;
}

/** The fields of an activity's session that are used here. */
export interface ProgressionSession {
  niveau?: string | null;
  style?: string | null;
  /** In the time of `playClock`. */
  startTime?: number;
  bestStreak?: number;
  _progressionKey?: string;
  _learningProgressId?: string;
  _progressionResult?: ProgressionResult | null;
  _specialOwnerInvalidated?: boolean;
}

export interface ProgressionResult extends Omit<GameEarnings, "persisted"> {
  /** Null if the result was recorded before. */
  partie: GameRecord | null;
  /** The id under which the closed chest is stored. */
  rewardId?: string;
  /** False if the storage failed. Recording the same session again is safe. */
  persisted?: boolean;
  /** Set after the new badges were shown with their animation. */
  _trophiesPresented?: boolean;
}

interface PendingLearningChest {
  id: string;
  chest: EarnedChest;
  date: string;
}

const RECEIPTS_KEPT = 200;
const NEVER_FOR_CHALLENGES = ["sudoku", "fusion_glimmerkins", "forge_nombres", "academie_savoirs", "trachtenberg"];

/** Thrown inside the save to cancel it, and caught here. */
const OWNER_CHANGED = new Error("Le profil a changé.");

const learningInteger = (value: unknown, most = 10_000): number =>
  Math.min(Math.max(Math.floor(Number(value)) || 0, 0), most);

const isOwned = (session: ProgressionSession, data: SavedData): boolean =>
  !session._specialOwnerInvalidated && page.specialModeSessionOwned?.(session, data) !== false;

/**
 * Saves the result of an activity once, however often it is called. Returns null if the result was refused because of another
 * player, an unknown activity or invalid figures.
 */
export function recordSpecialGameResult(
  session: ProgressionSession | null | undefined,
  result: SpecialGameResult,
  options: { beforeSave?: (data: SavedData) => void } = {},
): ProgressionResult | null {
  if (!session) return null;
  const before = loadData();
  if (!isOwned(session, before)) return null;
  if (session._progressionResult && session._progressionResult.persisted !== false) return session._progressionResult;
  const facts = isStorageRecord(result.metadata) ? result.metadata : result;
  const total = learningInteger(result.total);
  if (!Object.hasOwn(LEARNING_ACTIVITY_LABELS, result.operation) || total === 0 || !obeysItsRules(result, facts))
    return null;

  const receipts = before.stats.learningReceipts ?? [];
  const key = receiptKey(session, result);
  session._learningProgressId = key;
  if (receipts.includes(key)) {
    const nothing = { partie: null, newBadges: [], newUnlocks: [], chest: null };
    // The page was reloaded in the meantime.
    const xpGain = Number(before.historique.findLast(({ rewardId }) => rewardId === key)?.xpGain) || 0;
    session._progressionResult = { savedData: before, ...nothing, xpGain, alreadyRecorded: true };
    return session._progressionResult;
  }

  const partie = gameRecordOf(session, result, facts, total);
  let earned: GameEarnings;
  try {
    earned = sauvegarderPartie(partie, {
      rewardId: key,
      beforeSave(record, { chest, xpGain }) {
        if (!cardRewardOwnerMatches(before.profile, record) || !isOwned(session, record)) {
          session._specialOwnerInvalidated = true;
          throw OWNER_CHANGED;
        }
        options.beforeSave?.(record);
        // Needed to show the results again after the page was reloaded.
        partie.xpGain = xpGain;
        record.stats.learningReceipts = [...receipts, key].slice(-RECEIPTS_KEPT);
        if (!chest) return;
        const pending: PendingLearningChest = { id: key, chest, date: partie.date! };
        record.profile.pendingLearningChests = [...(record.profile.pendingLearningChests ?? []), pending];
      },
    });
  } catch (error) {
    if (error === OWNER_CHANGED) return null;
    throw error;
  }

  const { alreadyRecorded, persisted } = earned;
  const chest = persisted ? earned.chest : null;
  session._progressionResult = {
    ...earned,
    partie: alreadyRecorded ? null : partie,
    chest,
    rewardId: chest ? key : "",
  };
  // The result is synchronised, even if the player does not open the chest.
  if (persisted) page.syncAccountInBackground?.();
  return session._progressionResult;
}

function receiptKey(session: ProgressionSession, { resultId }: SpecialGameResult): string {
  const chosen = resultId || session._progressionKey || session._learningProgressId;
  return String(chosen || `learning-${Date.now()}-${secureRandomChars(RECOVERY_ALPHABET, 10)}`).slice(0, 200);
}

function gameRecordOf(
  session: ProgressionSession,
  result: SpecialGameResult,
  facts: Record<string, unknown>,
  total: number,
): GameRecord {
  const { operation } = result;
  const niveau = result.niveau || session.niveau;
  const elapsed = session.startTime === undefined ? 0 : playClock() - session.startTime;
  return {
    activityId: operation,
    operation,
    niveau: isNiveau(niveau) ? niveau : "ce1",
    style: String(result.style || session.style || "calme"),
    total,
    correctes: Math.min(learningInteger(result.correctes), total),
    score: learningInteger(result.score, 1_000_000),
    tempsMoyen: elapsed / 1000 / total,
    meilleurCombo: Math.min(learningInteger(result.bestStreak ?? session.bestStreak), total),
    reponsesRapides: 0,
    miroirReussies: 0,
    bossReussies: 0,
    completed: Boolean(result.completed),
    allowChallengeProgress: !NEVER_FOR_CHALLENGES.includes(operation) && result.allowChallengeProgress !== false,
    metadata: keptFacts(operation, facts),
  };
}

/** The closed chests of activities, oldest first. */
export function getPendingLearningChests({ profile }: SavedData = loadData()): PendingLearningChest[] {
  const claimed = profile.claimedLearningChests ?? [];
  return (profile.pendingLearningChests ?? []).filter(isPendingChest).filter(({ id }) => !claimed.includes(id));
}

export function isPendingChest(entry: unknown): entry is PendingLearningChest & UnknownRecord {
  const { id, chest } = recordOf(entry);
  const { tier, reward } = recordOf(chest);
  return isText(id) && id !== "" && Object.hasOwn(CHEST_TIERS, String(tier)) && isStorageRecord(reward);
}

/** A text of the results screens. It is French if no table contains the key. */
export const learningUiText = (key: string, french: string, values?: UiValues): string =>
  keyedText(`cards.${key}`, french, values);
