// Validates a fusion expedition that was stored on this device between two guardians. Any violation of the rules makes it
// invalid.

import { isNiveau, type Niveau } from "../../../core/catalogue/tables.ts";
import { WEEK_MS } from "../../../core/durations.ts";
import { offer } from "../../../core/page.ts";
import { isStorageRecord, isWhole, listOf } from "../../../core/record/record-shapes.ts";
import type { SavedData } from "../../../core/record/saved-data-types.ts";
import { viewData } from "../../../core/record/storage.ts";
import { type FusionSession, fusionRules } from "../../../rules/puzzles/fusion-rules.ts";

/**
 * The session fields that survive a reload. The selection, the message, the active power and the
 * hint are absent, because a resumed expedition starts without them.
 */
type Kept =
  | "id"
  | "difficulty"
  | "mode"
  | "companionId"
  | "board"
  | "preparedTiles"
  | "phase"
  | "phaseHits"
  | "hits"
  | "phaseChoice"
  | "movesLeft"
  | "lives"
  | "answeredCount"
  | "correctes"
  | "errors"
  | "score"
  | "combo"
  | "bestStreak"
  | "target"
  | "powers"
  | "shielded"
  | "assisted"
  | "targetAssisted"
  | "lastAttackOperation";

export interface FusionSavedRun extends Pick<FusionSession, Kept> {
  schema: 1;
  ownerId: string;
  niveau: Niveau;
  playedMs: number;
  /**
   * Counts the saves. A window whose session carries another number than the stored run must not
   * overwrite it.
   */
  checkpointRevision: number;
}

/**
 * Saving caps the played time at this value, so a very long expedition stays valid.
 */
export const LONGEST_EXPEDITION = WEEK_MS;
/**
 * The most points one move can earn: an attack gives 20 plus at most 4 times 5 for the combo.
 */
const BEST_MOVE = 40;
const MOST_SAVES = 1_000_000;
const MOST_CHARGES = 3;

const isFlag = (value: unknown): boolean => typeof value === "boolean";

/** Returns the expedition of that player, or null. */
export function normalizeFusionSavedRun(stored: unknown, ownerId: string): FusionSavedRun | null {
  // Without a player nothing can be read, and the owner must match exactly. The cast below proves
  // nothing; every field is still unchecked there.
  if (!isStorageRecord(stored) || !ownerId || stored["ownerId"] !== ownerId || stored["schema"] !== 1) return null;
  const run = stored as unknown as FusionSavedRun;
  const { id, niveau, difficulty, mode, companionId, phase, phaseHits, phaseChoice } = run;
  // Must come before the rules are fetched, since they are looked up by these two values and
  // supply the limits for all later checks.
  if (!isNiveau(niveau) || !["decouverte", "defi"].includes(difficulty)) return null;
  const { moves, lives, maxValue, targetCaps, operations } = fusionRules(niveau, difficulty);
  const { board, preparedTiles, powers, answeredCount, correctes, errors, hits, combo, lastAttackOperation } = run;

  // Either a guardian was beaten and a power is to be chosen, or the next guardian has just appeared.
  const isBetweenGuardians = phaseChoice ? phase <= 1 && phaseHits === 3 : phase >= 1 && phaseHits === 0;
  // The order of the conditions matters. The lengths are tested before the lists are walked
  // through, and `phase` is proved to be 0 to 2 before it picks a target cap. Some conditions tie
  // fields together: in phase 1 with no hit on the current guardian, `hits` must be 3 * 1 + 0 = 3,
  // and answers plus remaining moves must give all moves. At least one move and one life must be
  // left, so an expedition that is over cannot be resumed.
  const holds =
    typeof id === "string" &&
    /^[\w.:@/-]{1,200}$/.test(id) &&
    ["strategie", "entrainement"].includes(mode) &&
    listOf(board).length === 16 &&
    board.every((tile) => tile === null || isWhole(tile, 0, maxValue)) &&
    listOf(preparedTiles).length === 16 &&
    preparedTiles.every((prepared, cell) => isFlag(prepared) && !(prepared && board[cell] === null)) &&
    isWhole(phase, 0, 2) &&
    isFlag(phaseChoice) &&
    isBetweenGuardians &&
    hits === 3 * phase + phaseHits &&
    isWhole(run.movesLeft, 1, moves) &&
    isWhole(run.lives, 1, lives) &&
    isWhole(answeredCount, 1, moves) &&
    answeredCount + run.movesLeft === moves &&
    isWhole(correctes, 0, answeredCount) &&
    isWhole(errors, 0, answeredCount) &&
    correctes + errors === answeredCount &&
    isWhole(run.score, 0, BEST_MOVE * moves) &&
    isWhole(combo, 0, hits) &&
    isWhole(run.bestStreak, combo, hits) &&
    isWhole(run.target, 1, targetCaps[phase]!) &&
    isWhole(run.playedMs, 0, LONGEST_EXPEDITION) &&
    isWhole(run.checkpointRevision, 1, MOST_SAVES) &&
    isStorageRecord(powers) &&
    [powers.clear, powers.replace, powers.shield].every((charges) => isWhole(charges, 0, MOST_CHARGES)) &&
    [run.shielded, run.assisted, run.targetAssisted].every(isFlag) &&
    (lastAttackOperation === undefined || operations.includes(lastAttackOperation));
  if (!holds) return null;

  const { movesLeft, score, bestStreak, target, playedMs, checkpointRevision, shielded, assisted, targetAssisted } =
    run;
  // Built field by field, so unknown fields are not carried along. The lists and the powers are
  // copied, so playing on does not change the stored object. The companion is the only field that
  // is replaced when unusable.
  return {
    schema: 1,
    ownerId,
    id,
    niveau,
    difficulty,
    mode,
    companionId: /^[\w-]{1,40}$/.test(String(companionId)) ? companionId : "starter",
    board: [...board],
    preparedTiles: [...preparedTiles],
    powers: { clear: powers.clear, replace: powers.replace, shield: powers.shield },
    phase,
    phaseHits,
    hits,
    phaseChoice,
    movesLeft,
    lives: run.lives,
    answeredCount,
    correctes,
    errors,
    score,
    combo,
    bestStreak,
    target,
    playedMs,
    checkpointRevision,
    shielded,
    assisted,
    targetAssisted,
    ...(lastAttackOperation && { lastAttackOperation }),
  };
}

/**
 * The caller can pass data it has just loaded, as saving does to compare revisions; otherwise the
 * current view is read.
 */
export const getFusionSavedRun = ({ profile }: Readonly<SavedData> = viewData()): FusionSavedRun | null =>
  normalizeFusionSavedRun(profile.fusionRun, profile.playerId);

offer({ getFusionSavedRun });
